#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "engine/base/Listener.h"
#include "engine/skeleton/Skeleton.h"
#include "grade/GradeTest.h"
#include "shop/HudNodes.h"
#include "shop/IMapTouch.h"
#include "shop/Shop.h"
#include "user/UserManager.h"

class CookBook;
class CookingInfoPopup;
class FoodPlacing;
class FoodTableInfoPopup;
class Report;
struct UpgradeInfo;

// Where the player left an oven's cook book.
struct CookBookPlace {
  int recipe = 0;  // chosen, by its place among the oven's own
  engine::Vec2 offset;
};

// The player's own restaurant: the game's main scene. It is the first floor's world itself, and around it the
// status bar, the menus, the touches and the screens that open over it.
//
// Its operations are grouped by task in several files; what only one task needs stands with that task.
class MyShop : public Shop {
 public:
  MyShop();
  ~MyShop() override;
  // None when the restaurant can't be opened; an error popup then tells why.
  static engine::Scene* scene();
  bool init();

  // The second floor; none until it is built.
  Shop* cafe() const override { return nullptr; }

  // Every figure is made from these two.
  engine::Ref<engine::Skeleton> charFront;
  engine::Ref<engine::Skeleton> charBack;

  // --- Rebuilding the floor (MyShopReload.cpp) ---
  // Another saved layout takes the place of this one; false when one of its texts can't be read.
  bool loadShop(const ShopTexts& saved);
  // Everything keeps its place on the grown grid.
  void expandShop(int h, int v);
  // Saves the layout; `checkDeco` is the server's word for the occasion.
  void updateDeco(int checkDeco);
  void onUpdateDecoCompleted(bool ok);
  void TreasureInit();
  // Shows the warning that more guests would come than there are chairs, on request with the numbers.
  void checkChairs(bool showAlert);
  // What guests haven't paid yet is the player's before they are taken off the floor.
  void collectGuestsGold();
  // Everybody leaves, with what they had on the tables.
  void clearNpcs();
  void calculateSpecialPoint();
  void onSetSpecialPointCompleted(bool ok);
  // A line whose recipe pieces aren't complete, from 1; 0 for none. The next one is given when this one has
  // been collected.
  int getRandomCoupon();
  static const char* getBoatItemName(int part);
  static const char* getCouponColor(int color);
  // Changed since the last save, which then carries the layout or the decoration storage.
  bool decoChanged = false;
  bool storageChanged = false;

  // --- Counters, badges and captions (MyShopHud.cpp) ---
  void drawLevel();
  void drawGold();
  void drawCash();
  void drawDiamond();
  void drawGacha();
  void drawGiftCard();
  void drawSp();
  void drawLogo();
  void onPhotoDownloadCompleted(engine::Sprite* photo, int number);
  void setGrade(int grade);
  void setStairBtn();
  void setLabel();
  void drawFreeViroru();
  void drawVipLevel();
  void drawDiscount();
  // What waits in the lists and the mailbox.
  void drawMissionCnt();
  void drawAchievementCnt();
  void drawQuestCnt();
  void drawCnt();
  void drawNewsCnt();
  void drawEventCnt();
  const HudNodes& hud() const { return m_hud; }

  // --- The first requests and popups (MyShopOpening.cpp) ---
  void getMissionList();
  void onMissionListCompleted(bool ok);
  void onAchievementListCompleted(bool ok);
  void onChallengeListCompleted(bool ok);
  void getQuestList();
  void onQuestListCompleted(bool ok);
  void getNewCnt();
  void onNewCntCompleted(bool ok);
  void gotoReport();
  void onSalesReportCompleted(bool ok);
  // The report has closed; what it shows is the player's.
  void closeReport(int gold);
  void changeBackground();
  void startSnow();
  void stopSnow();

  // --- One frame (MyShopTick.cpp) ---
  void update(float seconds) override;
  // The first frame has been.
  bool isReady() const { return m_firstTickDone; }
  // A save failed while a popup was up; the next quiet frame tells.
  void showErrorLater() { m_errorPopupPending = true; }
  void setLegendRecipeOpen(int line);
  void addMasterRecipeOpen(int line);
  void showSocialLevelup() override;

  // --- Menus (MyShopMenus.cpp) ---
  // What the player sees: everything, the map with its balloons, or the bare map.
  enum UiMode { UI_ALL = 0, UI_MAP = 1, UI_BARE = 2 };
  UiMode uiMode() const { return m_uiMode; }
  // Says that a running tutorial has to be finished first.
  bool checkTutorial();
  void setTutorialPointer();
  void mainMenuClose();
  void socialMenuClose();
  void setTopMenuTouchEnabled(bool on);
  // What the things on the map have to say, in balloons and with effects.
  void enableBalloons(bool on);
  // While food is carried, and again after it.
  void hideMenus();
  void showMenus();

  // --- Screens and popups of what stands on the map (MyShopScreens.cpp) ---
  // They read as none while they are closed. An open cook book takes every touch.
  engine::Weak<CookBook> cookBook;
  engine::Weak<CookingInfoPopup> cookingInfoPopup;
  std::map<int, CookBookPlace> cookBookPlaces;  // by oven
  engine::Weak<FoodTableInfoPopup> foodTableInfoPopup;
  // Closes an open one first.
  void openCookbook(OvenDeco* oven);
  // The book tells when it goes, so that the menus come back.
  void cookBookClosed();
  void openCookingInfoPopup(OvenDeco* oven);
  void openFoodTableInfoPopup(FoodTable* table);
  // Closes the small popups; answers whether one was open.
  bool deletePopup();
  // A dish for which the player chooses a place; none at other times.
  engine::Ref<FoodPlacing> foodPlacing;
  // False when nothing can take the dish, which the player has been told then. With `drag` the dish hangs at
  // the finger, else a tap places it.
  bool openFoodMove(OvenDeco* oven, bool drag);
  bool openFoodMoveFromFoodTable(FoodTable* table);

  // --- Currencies, experience, reputation (MyShopCurrency.cpp) ---
  // False, and nothing happens, when the player hasn't got that much.
  bool spendGold(int amount);
  bool spendCash(int amount);
  bool spendDiamond(int amount);
  bool spendGacha(int amount);
  bool spendGiftCard(int amount);
  void addExp(int amount) override;
  // Of the floor that is shown.
  void addSpecialPoint(int amount);
  // A dish has come to that place, with experience for it; an event gives some percent more.
  void showDelivery(const ItemInfo& place, int portions, int exp = 0, int bonusExpPercent = 0);
  // Somebody or something has reached a level, which brings experience and reputation. `news` is a kind of
  // Shop::addText; the amounts show after so many frames.
  void showUpgrade(const UpgradeInfo* before, const UpgradeInfo* now, int news, int level, int delay);
  // The same question, which offers what is missing (MyShopOffers.cpp).
  bool checkGold(engine::Node* layer, int amount);
  bool checkCash(engine::Node* layer, int amount);
  bool checkDiamond(engine::Node* layer, int amount);
  bool checkGacha(engine::Node* layer, int amount);
  bool checkGiftCard(engine::Node* layer, int amount);
  bool checkCoupon(engine::Node* layer, int amount);

  // --- Touches (MyShopTouch.cpp) ---
  void touchesBegan(std::span<const engine::Touch> touches) override;
  void touchesMoved(std::span<const engine::Touch> touches) override;
  void touchesEnded(std::span<const engine::Touch> touches) override;
  void keyReleased(int code) override;

  // --- What the world asks its owner ---
  void checkPath() override;
  int getMaxTreasureCnt() const override;
  int getTipBonus() const override;
  int getSpecialPoint() override;
  engine::Vec2 counterPosition(Counter counter) const override;
  // Portions of the dish that nobody has been promised.
  int getFoodCnt(int category, int foodId) const;

  // --- What other features ask, truthfully answered for a restaurant without them ---
  bool hasUnsentShelfPurchases() const { return false; }
  // The grade test that runs now.
  engine::Weak<GradeTest> gradeTest;
  // These screens while they are open: what is new is marked in them.
  engine::Weak<QtLayer> decoShop;
  engine::Weak<QtLayer> storage;
  bool hasFoodTruck() const { return false; }
  int getTruckTouchCnt() const { return 0; }
  // A seasonal recipe was mastered, which may have a reward to be shown.
  bool halloweenCheckPending = false;
  // Whether a screen is open that showed the ad; it claims the reward itself.
  bool videoAdReward() { return false; }
  void onAdDismissed() {}
  // A cooking has been finished early; the screen that showed the ad for it may close.
  void onVideoAdRewardCompleted() {}
  void drawTruckUpgradeIcon() {}
  void drawDroneUpgradeIcon() {}
  // Opens a page of the decoration shop, once there is one.
  bool hasDecoShop() const { return false; }
  void decoShopClicked(int /*tab*/, int /*page*/) {}
  // Open the food storage and the lottery, once they have a window.
  void foodStorageClicked() {}
  void gachaClicked() {}
  // Opens a page of the collection shop, once there is one.
  bool hasCollectionShop() const { return false; }
  void showCollectionShop(int /*category*/) {}
  // 1 or 2 while parts are collected for the boat; 0 without one.
  int getBoatStage() const { return 0; }
  bool isBoatFinished() const { return false; }

  // True for an answer that came whole; else the manager's error is shown.
  bool succeeded(bool ok, const QtHttpClient& asked);

 private:
  // The start (MyShopStart.cpp).
  void addMap();
  bool checkDataFiles();
  bool readState();
  bool readText(ShopText which, const std::string& text);
  void openHud();
  void drawWorld();
  engine::Node* readMenu(const char* layout);
  bool growToBoughtSize();

  // The status bar.
  void drawHud();
  void drawCounter(engine::Button* button, engine::Layer* layer, double value, int hop, int dx, int width);
  static void drawBadge(engine::Layer* layer, engine::Node* badge, int count);
  void showOneOffer();

  // The steps of a frame.
  void showLateError();
  void checkTomorrow();
  void processWorld();
  void showWaitingPopup();
  void showFoodLevelUp();
  void showRecipeOpen(std::vector<int>& lines, int recipe);
  void drawChangedCounters();

  void processScreens();
  template <class Popup, class Item>
  void openSmallPopup(engine::Weak<Popup>& slot, Item* item);

  // False at the steps of the tutorial that lead here.
  bool refusedByTutorial(std::initializer_list<int> allowedSteps);
  void showOfferInMenu();
  void mainOpenClicked(engine::Object* sender, engine::ButtonEvent event);
  void mainCloseClicked(engine::Object* sender, engine::ButtonEvent event);
  void socialOpenClicked(engine::Object* sender, engine::ButtonEvent event);
  void socialCloseClicked(engine::Object* sender, engine::ButtonEvent event);
  void uiClicked(engine::Object* sender, engine::ButtonEvent event);
  void showUi(UiMode mode);
  void showCoupons();

  void setScaledTouchPoint(const engine::Touch& touch);
  // Answers whether somebody takes it.
  bool offerPress(const engine::Touch& touch);

  HudNodes m_hud;
  engine::Weak<engine::Layer> m_menuLayer;  // holds the menus and the events
  engine::Weak<engine::Node> m_topMenu, m_bottomMenu, m_eventMenu, m_leftMenu, m_rightMenu;
  engine::Weak<engine::Node> m_snow;
  bool m_mainMenuOpen = false;
  bool m_socialMenuOpen = false;
  UiMode m_uiMode = UI_ALL;

  engine::Ref<Report> m_report;  // until the server has it

  // The counters that are drawn anew for some more frames.
  struct {
    int level = 0, sp = 0;
  } m_redraw;

  // Popups that wait for a moment in which nothing else is open.
  bool m_firstTickDone = false;
  bool m_errorPopupPending = false;
  bool m_levelUpPending = false;
  bool m_socialLevelUpPending = false;
  std::vector<int> m_legendRecipes, m_masterRecipes;  // recipe lines

  engine::Listener<IMapTouch> m_touched;  // who took the press, for as long as it lasts
};
