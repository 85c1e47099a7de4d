#pragma once

#include <functional>
#include <string>

#include "shop/ShopScene.h"
#include "shop/ShopTexts.h"

class Report;
class Request;
class StatusBar;
enum MapNews : int;
struct UpgradeInfo;

// The player's own restaurant: the game's main scene. It is the first floor's world itself, and around it the
// status bar and the touches.
//
// Its operations are grouped by task in several files; what only one task or feature needs stands there.
class MyShop : public ShopScene {
 public:
  MyShop();
  ~MyShop() override;
  // None when the restaurant can't be opened; an error popup then tells why.
  static engine::Scene* scene();
  bool init();

  engine::Ref<StatusBar> statusBar;
  const bool openedAtNight;  // and stays so, see shop/Light.h

  // --- Rebuilding the floor (MyShopReload.cpp) ---
  bool loadShop(const ShopTexts& saved) override;
  // Saves the layout; `checkDeco` is the server's word for the occasion.
  void updateDeco(int checkDeco);
  void onUpdateDecoCompleted();
  void TreasureInit();
  // On both floors.
  void InitChars() override;
  void collectGuestsGold() override;

  // --- The first requests and popups (MyShopOpening.cpp) ---
  void gotoReport();
  // The report has closed; what it shows is the player's.
  void closeReport(int gold);
  // The calendar, if the player hasn't closed today's yet.
  void gotoAttendance();
  void changeBackground();

  // --- The size of its screen (MyShopResize.cpp) ---
  // The window has had another one for a moment: it is laid out anew once nothing is open over it and it
  // isn't busy.
  void followWindow();

  // --- One frame (MyShopTick.cpp) ---
  void update(float seconds) override;
  // The first frame has been.
  bool isReady() const { return m_firstTickDone; }
  // A save failed while a popup was up; the next quiet frame tells.
  void showErrorLater(const Request& failed);
  void showSocialLevelup() override;

  // --- Experience and reputation (MyShopCurrency.cpp) ---
  void addExp(int amount) override;
  void tellLevel(bool isNew) override;
  // Of the floor that is shown.
  void addSpecialPoint(int amount) override;
  void counterChanged(rules::Good good) override;
  // Somebody or something has reached a level, which brings experience and reputation. The amounts
  // show after so many frames.
  void showUpgrade(const UpgradeInfo* before, const UpgradeInfo* now, MapNews news, int level, int delay);

  void keyReleased(int code) override;

  // --- What the world asks its owner ---
  int getMaxTreasureCnt() const override;
  int getTipBonus() const override;
  engine::Vec2 counterPosition(Counter counter) const override;

 private:
  // The start (MyShopStart.cpp).
  static bool tellDataFault();
  bool checkDataFiles();
  bool readState();
  void drawWorld();

  void getCafeInfo();
  void onGetCafeInfoCompleted();
  void askNext();
  void onSalesReportCompleted(const Request& answered);
  void gotoTutorial();

  bool isCovered() const;
  void layOut();

  // The steps of a frame.
  void showLateError();
  void checkTomorrow();
  void processWorld();
  void drawNeeds();

  std::size_t m_asked = 0;            // features, for what they have to hear first
  engine::Ref<Report> m_report;       // until the server has it
  std::function<void()> m_lateError;  // tells it in a quiet moment
  bool m_firstTickDone = false;
  int m_ticks = 0;
};
