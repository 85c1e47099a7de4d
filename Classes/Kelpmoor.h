#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "bridge/IMobileAd.h"
#include "common/IQtPopup.h"
#include "common/QtPopup.h"
#include "engine/base/Listener.h"
#include "engine/base/Object.h"

// The managers that live as long as the game. Each is made once, in this order, and is reached as a member of
// the root object whose name is the class's with a small first letter.
#define KELPMOOR_MANAGERS(M)                    \
  M(EventManager2, eventManager2)               \
  M(KakaoLogin, kakaoLogin)                     \
  M(QtUtil, qtUtil)                             \
  M(QtGraphics, qtGraphics)                     \
  M(NoteManager, noteManager)                   \
  M(Option, option)                             \
  M(Constants, constants)                       \
  M(CrcManager, crcManager)                     \
  M(GachaManager, gachaManager)                 \
  M(FoodTruckManager, foodTruckManager)         \
  M(DroneManager, droneManager)                 \
  M(FoodStoreManager, foodStoreManager)         \
  M(PantryManager, pantryManager)               \
  M(AchievementManager, achievementManager)     \
  M(MissionManager, missionManager)             \
  M(DailyQuestManager, dailyQuestManager)       \
  M(CarOrderManager, carOrderManager)           \
  M(BikeOrderManager, bikeOrderManager)         \
  M(CostumeManager, costumeManager)             \
  M(CafeManager, cafeManager)                   \
  M(FriendCafeManager, friendCafeManager)       \
  M(FrManager, frManager)                       \
  M(FrMissionManager, frMissionManager)         \
  M(FriendManager, friendManager)               \
  M(ShopInfoManager, shopInfoManager)           \
  M(ChallengeManager, challengeManager)         \
  M(PetManager, petManager)                     \
  M(TreasureManager, treasureManager)           \
  M(BoatOrderManager, boatOrderManager)         \
  M(CookingManager, cookingManager)             \
  M(TruckCookingManager, truckCookingManager)   \
  M(EventManager, eventManager)                 \
  M(AccountCheckManager, accountCheckManager)   \
  M(SocialHelperManager, socialHelperManager)   \
  M(SocialCookingManager, socialCookingManager) \
  M(NewsManager, newsManager)                   \
  M(PresentManager, presentManager)             \
  M(FoodBankManager, foodBankManager)           \
  M(DecoStorageManager, decoStorageManager)     \
  M(PurchaseManager, purchaseManager)           \
  M(TutorialManager, tutorialManager)           \
  M(CafeTutorialManager, cafeTutorialManager)   \
  M(Notices, notices)

#define KELPMOOR_DECLARE(Class, member) class Class;
KELPMOOR_MANAGERS(KELPMOOR_DECLARE)
#undef KELPMOOR_DECLARE

class AccountImportManager;
class FoodStorageManager;
class FoodstuffStorageManager;
class FriendShop;
class MobileAd;
class MyShop;
class Popup;
class QtHttpQueue;
class QtSpinner;
class Request;
class Shop;
class ShopNameManager;
class StorageManager;
class Title;
class TutorialPointer;
class UserManager;
class VersionManager;
class VideoAd;
class VideoAdManager;
enum class SaveReason : int;

// Heights in a scene, so that what matters more lies above.
inline constexpr int Z_NUMBER = 932;  // small popups, coins and rising amounts
inline constexpr int Z_POPUP = 933;
inline constexpr int Z_ALERT = 9999;  // the spinner and the root's alerts

// The one root object. It owns every long-lived manager and offers what every screen needs: the busy spinner,
// the one alert, the stacks that decide who is on top, pause, resume and restart.
class Kelpmoor : public engine::Object, public IQtPopup, public IMobileAd {
 public:
  Kelpmoor();
  ~Kelpmoor() override;
  // Screen constants and the rewarded-video bridge; right after construction, when the surface exists.
  void startUp();
  // The screen constants, again with every new layout.
  void measureScreen();

  // The visible size in design units, whole numbers.
  static inline int SCREEN_WIDTH = 1080;
  static inline int SCREEN_HEIGHT = 720;
  static constexpr int SHOP_WIDTH = 3051;
  static constexpr int SHOP_HEIGHT = 3051;
  // The smallest zoom at which the restaurant's world still covers the screen.
  static inline float MIN_SCR_RATIO = 0;

  // Language and names.
  bool isKorean() const;
  const char* getAppName() const;

  // The busy spinner shows while the player has to wait for an answer of the server, or for something else
  // that switched it on.
  void showSpinner(engine::Node* layer, bool on);
  void drawSpinner();
  bool isSpinnerEnabled() const;

  // The scene's own screen, over which popups open.
  engine::Node* front() const;
  // The popups that are open, the latest last.
  const std::vector<engine::Weak<Popup>>& openPopups() const { return m_popups; }
  void popupOpens(Popup* popup);
  // A frame for each of them.
  void processPopups();

  // The one root popup: an error replaces whatever shows, an alert waits for nobody and is dropped then.
  // The root keeps a handler that was made for the question until it is answered; a screen that answers its
  // own question may close under it.
  void showError(engine::Node* layer, QtPopupType type, std::string_view text, int code);
  void showAlert(engine::Node* layer, QtPopupType type, std::string_view text,
                 engine::Listener<IQtPopup> handler);
  // The server has said no, and the player goes on. What they see may still offer it, so it is drawn anew.
  void tellRefusal(std::string_view reason, int result = 0);
  void closePopup();
  // The question is of no interest any more: it goes, if it is the one that shows, and nobody hears of it.
  void withdraw(const engine::Object* handler);
  void confirmClicked(engine::Object* sender, engine::ButtonEvent event) override;
  void cancelClicked(engine::Object* sender, engine::ButtonEvent event) override;
  void closeClicked(engine::Object* sender, engine::ButtonEvent event) override;

  // Who shows the dark backdrop, and who gets the back key. A layer takes only its own entries off, whatever
  // lies above it; one that died has none.
  void pushBlackObject(QtLayer* layer);
  void popBlackObject(QtLayer* layer);
  void drawBlack(QtLayer* layer) const;
  bool checkBlackObject(QtLayer* layer) const;
  bool isBlackObject() const { return topOf(m_blackStack); }
  void pushBackKeyObject(QtLayer* layer);
  void popBackKeyObject(QtLayer* layer);
  bool checkBackKeyObject(QtLayer* layer) const;
  bool isBackKeyObject() const { return topOf(m_backKeyStack); }
  QtLayer* backKeyObject() const { return topOf(m_backKeyStack); }
  void clearStacks();

  // The first floor of the restaurant in view, the visited one or the player's own, and the floor that shows
  // there. Either may be none.
  Shop* getShop() const;
  Shop* getShop2() const;
  engine::Node* getShopLayer() const;
  engine::Node* getShopLayer(int floor) const;
  bool checkMyShop() const;
  TutorialPointer* tutorialPointer();

  // Life. A shop save of a pause or of the franchise timer holds the lock, so that they never overlap.
  void onPause();
  void onResume();
  bool checkLock() const { return !m_bLock; }
  void onUpdateShopCompleted(const Request& answered);
  void onUpdateFoodStoreCompleted(const Request& answered);
  // Reports what was earned since the last report, whatever is on the screen. None when there is nothing, and
  // after a refusal: the server then still has the sold portions on its tables.
  Request* reportEarnings(SaveReason reason);
  void restartGame(float = 0);
  void startTitle(float = 0);
  void Exit();
  // The same for a player who has time: the server has the last report then, or doesn't answer.
  void leaveGame();
  void removeUnusedTextures();

  // Rewarded videos: the next one is loaded ahead (KelpmoorVideo.cpp).
  void loadVideoAd(float = 0);
  bool isVideoAdLoaded() const { return m_bAdLoaded; }
  // One that was loaded so many seconds ago is worth nothing any more.
  void refreshVideoAd(double oldest, const char* when);
  // Each plays once, and `video` hears of it; the next one is loaded when it has been closed.
  void showVideoAd(VideoAd* video);
  // The player is back in the game, and absences count as usual again.
  void forgetVideoAd() { m_bAdShowing = m_bAdDismissed = false; }
  bool isAdShowing() const { return m_bAdShowing; }
  void onInitializationComplete(const std::string& status) override;
  void onAdLoaded() override;
  void onAdFailedToLoad(const std::string& msg) override;
  void onAdShowedFullScreenContent() override;
  void onAdFailedToShowFullScreenContent(const std::string& /*msg*/) override {}
  void onAdDismissedFullScreenContent() override;
  void onUserEarnedReward(const std::string& type, int amount) override;

  // Managers.
#define KELPMOOR_MEMBER(Class, member) engine::Ref<Class> member;
  KELPMOOR_MANAGERS(KELPMOOR_MEMBER)
#undef KELPMOOR_MEMBER

  // Filled by the title scene at each start.
  engine::Ref<UserManager> userManager;
  engine::Ref<StorageManager> storageManager;
  engine::Ref<FoodstuffStorageManager> foodstuffStorageManager;
  engine::Ref<FoodStorageManager> foodStorageManager;
  engine::Ref<VersionManager> versionManager;
  engine::Ref<ShopNameManager> shopNameManager;
  engine::Ref<AccountImportManager> accountImportManager;
  engine::Ref<VideoAdManager> videoAdManager;
  engine::Ref<QtHttpQueue> httpQueue;

  // The scenes that show now. They go with their scene and read as none then.
  engine::Weak<Title> title;
  engine::Weak<MyShop> myShop;
  engine::Weak<FriendShop> friendShop;

  // The store page to open for an update.
  std::string m_downloadUrl;

  // The player is out, also on the way from one friend to the next. Everybody who wants to know that asks
  // here; a Visit sets it.
  bool m_bVisiting = false;
  bool m_bPurchasing = false;
  bool m_bPhotoAlbum = false;
  bool m_bAppleLogin = false;
  bool m_bGoogleLogin = false;
  bool m_bFacebookLogin = false;
  bool m_bKakaoLogin = false;
  bool m_bFlag = false;  // sent in each request's header
  bool m_bExit = false;  // the game stands still: it is ending, or an error popup shows
  bool m_bLock = false;

  // The screen beyond 1080 x 720; layouts stand at half of it.
  struct {
    int width = 0;
    int height = 0;
  } m_screenMargin;

 private:
  using Stack = std::vector<engine::Weak<QtLayer>>;

  static QtLayer* topOf(const Stack& stack);
  static void push(Stack& stack, QtLayer* layer);
  static void remove(Stack& stack, const QtLayer* layer);
  void openPopup(engine::Node* layer, QtPopupType type, std::string_view text,
                 engine::Listener<IQtPopup> handler);
  void removePopup();
  // Takes the alert off the screen, then passes the button's press on to whoever asked.
  void answerAlert(void (IQtPopup::*press)(engine::Object*, engine::ButtonEvent), engine::Object* sender,
                   engine::ButtonEvent event);
  void dropTextures(float);

  engine::Weak<QtPopup> m_popup;
  engine::Listener<IQtPopup> m_popupHandler;
  engine::Ref<engine::Object> m_heldHandler;
  engine::Weak<QtSpinner> m_spinner;
  bool m_isSpinnerOn = false;  // switched on, whatever the server does
  std::vector<engine::Weak<Popup>> m_popups;
  engine::Ref<TutorialPointer> m_tutorialPointer;
  Stack m_backKeyStack;  // the last one is on top
  Stack m_blackStack;

  void onLastReportAnswered(const Request& answered);
  bool wasAwayTooLong();
  void initVideo();

  engine::Ref<MobileAd> m_mobileAd;
  engine::Ref<VideoAd> m_video;  // played last
  bool m_bAdLoading = false;
  bool m_bAdLoaded = false;
  bool m_bAdShowing = false;
  bool m_bAdDismissed = false;  // has just been closed
  double m_adLoadTime = 0;
  int m_retryCnt = 0;

  bool m_bPaused = false;
  double m_pauseTime = 0;     // wall clock, seconds
  double m_pauseElapsed = 0;  // since boot, milliseconds
};

extern Kelpmoor* m_kelpmoor;
