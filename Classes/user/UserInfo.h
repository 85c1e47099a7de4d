#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/base/Object.h"
#include "rules/Goods.h"
#include "user/EventFoodInfo.h"

namespace engine {
struct HttpResponse;
struct Picture;
}  // namespace engine

class InteriorInfo;

// Where gold was earned. The base prices (1 and 4) are only reported, they are no gold that the player holds.
enum EarnSource {
  EARN_FOOD = 0,
  EARN_FOOD_BASE = 1,
  EARN_TIP = 2,
  EARN_FOOD_2 = 3,
  EARN_FOOD_BASE_2 = 4,
  EARN_TIP_2 = 5,
  EARN_TRUCK = 6,
  EARN_SOURCES = 7,
};

inline constexpr int FLOORS = 2;
inline constexpr int RECIPE_LINES = 9;
inline constexpr int RECIPES_PER_LINE = 10;

// The state record of a player: the one who plays, and as a base also a friend or a club member.
//
// The login answer fills it; every feature reads and changes its fields. Only what carries a rule is an
// operation. Times are seconds of the server's clock, gold is a double.
class UserInfo : public engine::Object {
 public:
  UserInfo();
  ~UserInfo() override;

  // Identity, session and profile.
  int userId = 0;  // 0: no account yet
  std::string nickName;
  int shopNumber = 0;
  std::string creDate;
  std::string sessionId;  // signs what changes the player's state
  std::string accountCode;
  double accountCodeEndTime = 0;
  std::string facebookId, kakaoId, googleId, appleId;
  std::string sdk, model;
  int loginCnt = 0;
  int newVersion = 0;
  int review = 0;
  bool photo = false;
  int iconBg = -1;
  int icon = -1;
  // The emblem that the server has; the logo editor changes only the two above.
  std::pair<int, int> savedLogo{-1, -1};
  int profile = 0;
  std::string greeting;
  std::string helpUrl, helpUrl2;

  // Currencies and items.
  double gold = 0;
  int cash = 0;  // "viroru" to the player
  int diamond = 0;
  int giftCard = 0;
  int gacha = 0;
  int freeGacha = 0;
  int scroll = 0, potion = 0, book = 0;
  int cookingMasterCoupon = 0;
  std::array<int, RECIPE_LINES> coupon{};
  int specialPoint = 0;
  std::array<int, 3> truckItem{};
  std::array<int, 3> droneItem{};
  std::array<int, 10> boatItem{};
  int buyCnt = 0;

  // Levels and scores.
  int level = 0, exp = 0;
  int socialLevel = 0, socialExp = 0;
  int foodBankLevel = 0, foodBankExp = 0;
  int vipExp = 0;
  int vipLevelPopup = 0;  // 1: the level is new, and advertised
  int bestScore = 0, bestScoreThisWeek = 0;
  int rankingScore = 0;
  int foodStorageSkill = 0;
  int foodStorageSkin = 0;

  // Layouts, by floor: 0 the first, 1 the second.
  std::array<int, FLOORS> storageIndex{};
  std::array<int, FLOORS> savedStorageIndex{};
  std::array<int, FLOORS> storageCnt{};
  std::array<int, FLOORS> sizeIndex{};
  std::array<int, FLOORS> friendStorage{-1, -1};
  // Per layout slot.
  std::array<int, 3> bgId{};         // first floor
  std::array<int, 3> outerWallId{};  // second floor
  std::array<std::array<int, 3>, FLOORS> floorId{};
  std::array<std::array<int, 3>, FLOORS> wallId{};

  // Kitchen, staff and boosts.
  std::array<int, RECIPE_LINES> cookingSlot{};
  int socialCookingSlot = 0, truckCookingSlot = 0;
  std::array<int, FLOORS> cashierGold{};
  std::array<int, 17> itemDiscount{};

  // Deliveries.
  double bikeTime = 0;
  int bikeGold = 0, bikeBonus = 0;
  int bikeWait = 14400;
  int bikeWhere = -1;  // -1: no order
  std::array<int, 3> bikeChefId{}, bikeFoodId{}, bikeFoodCnt{};
  double droneTime = 0;
  int droneWhere = 0, droneGold = 0;
  std::array<int, 3> droneItemBuy{};
  std::array<int, 4> droneFoodCategory{}, droneFoodId{}, droneFoodCnt{}, droneFoodGold{};

  // Takeout, treasure, food bank, pets and helpers.
  std::array<double, 9> togoGuestTime{};
  int togoGuestWait = 3600;
  double treasureTime = 0;
  int treasureCnt = 0;
  int treasureWait;
  std::array<double, 6> foodBankTime{};
  std::array<int, 6> foodBankCnt{};
  int petId = -1;
  double petTime = 0;
  double strayTime = 0;  // when the last one was fed, by the server's clock
  double helperTime = 0;
  int helperCnt = 0;

  // Social, notes and news.
  int likeCnt = 0, likePress = 0;
  int socialActCnt = 0;
  int friendCnt = 0;
  int maxFriend;
  double lastPublicNoteId = 0, lastSocialNoteId = 0, lastPrivateNoteId = 0;
  double lastNewsId = 0, lastLikeId = 0, lastEventId = 0;
  struct {
    int publicNote = 0, like = 0, privateNote = 0, friendRequest = 0, present = 0, event = 0, news = 0,
        event2 = 0;
  } newCnt;

  // Franchise: the building's skin and which are owned.
  int frShop = 0;
  std::array<int, 5> frShopBuy{};
  int warMemberCnt = 5;

  // Day, period and timing.
  double tomorrow = 0;
  int themeOffset = 0;
  int month = 1;
  double startTime = 0, endTime = 0;
  std::int64_t duration = 0;  // seconds away
  double changeNameTime = 0;
  int attendanceCheck = 0, attendance = 0;
  double timeDiff = 0;  // server clock minus device clock

  // Rewarded videos.
  int videoAdCntPerDay = 10;
  int videoAdCnt = 0;
  int videoAdCookingFinishCntPerDay = 3;
  int videoAdCookingFinishCnt = 0;
  int videoAdBlock = 0;

  std::vector<engine::Ref<EventFoodInfo>> eventFood;

  // What the player has of it; 0 for what isn't a number.
  double getBalance(rules::Good good) const;
  void addBalance(rules::Good good, int amount);

  // Accessors that other features call by name.
  double getGold() const { return gold; }
  void setGold(double value) { gold = value; }
  double addGold(double amount) { return gold += amount; }
  double minusGold(double amount) { return gold -= amount; }
  int getCash() const { return cash; }
  void setCash(int value) { cash = value; }
  int addCash(int amount) { return cash += amount; }
  int minusCash(int amount) { return cash -= amount; }
  int getDiamond() const { return diamond; }
  void setDiamond(int value) { diamond = value; }
  int addDiamond(int amount) { return diamond += amount; }
  int minusDiamond(int amount) { return diamond -= amount; }
  int getSpecialPoint() const { return specialPoint; }
  void setSpecialPoint(int value) { specialPoint = value; }
  int addSpecialPoint(int amount) { return specialPoint += amount; }
  int subSpecialPoint(int amount) { return specialPoint -= amount; }
  int getCookingMasterCoupon() const { return cookingMasterCoupon; }
  void setCookingMasterCoupon(int value) { cookingMasterCoupon = value; }
  int addCookingMasterCoupon(int amount) { return cookingMasterCoupon += amount; }
  int getBestScore() const { return bestScore; }
  void setBestScore(int value) { bestScore = value; }
  int getFoodStorageSkill() const { return foodStorageSkill; }
  void setFoodStorageSkill(int value) { foodStorageSkill = value; }
  int getVipExp() const { return vipExp; }
  void setVipExp(int value) { vipExp = value; }
  void setProfile(int value) { profile = value; }
  double getTimeDiff() const { return timeDiff; }
  // How long a boost lasts.
  static int getBoostSec();

  // Earned and not yet reported.
  double earnGold(int source, int amount);
  int getEarnGold() const;
  int getEarnGold(int source) const { return m_earnedGold[source]; }
  void setEarnGold(int source, int value);
  void resetEarnGold(int source);
  int getSaleCnt(int source) const { return m_saleCount[source]; }
  void resetSaleCnt() { m_saleCount = {}; }
  // The gold that the server has already confirmed.
  double getNetGold() const { return gold - getEarnGold(); }
  void addFoodCnt(int line, int index, int count);
  int getFoodCntSum() const;
  int getSoldOf(int line, int index) const { return m_foodSellCount.at(line).at(index); }
  // The dishes sold, as text; clears the table.
  std::string getFoodCnt();

  // Decorations bought and sold since the last layout save.
  double buyGold(double amount) { return m_buyGold += amount; }
  double sellGold(double amount) { return m_sellGold += amount; }
  int sellCnt(int count) { return m_sellCnt += count; }
  int buyCash(int amount) { return m_buyCash += amount; }
  int buyDiamond(int amount) { return m_buyDiamond += amount; }
  int earnExp(int amount) { return m_earnExp += amount; }
  double getBuyGold() const { return m_buyGold; }
  double getSellGold() const { return m_sellGold; }
  int getSellCnt() const { return m_sellCnt; }
  int getBuyCash() const { return m_buyCash; }
  int getBuyDiamond() const { return m_buyDiamond; }
  int getEarnExp() const { return m_earnExp; }
  void setBuyGold(double value) { m_buyGold = value; }
  void setSellGold(double value) { m_sellGold = value; }
  void setSellCnt(int value) { m_sellCnt = value; }
  void setBuyCash(int value) { m_buyCash = value; }
  void setBuyDiamond(int value) { m_buyDiamond = value; }
  void setEarnExp(int value) { m_earnExp = value; }
  // For the save that tells them: each begins anew.
  int takeSellCnt() { return std::exchange(m_sellCnt, 0); }
  int takeBuyDiamond() { return std::exchange(m_buyDiamond, 0); }
  int takeEarnExp() { return std::exchange(m_earnExp, 0); }
  int takeBuyCash() { return std::exchange(m_buyCash, 0); }
  long takeBuyGold() { return static_cast<long>(std::exchange(m_buyGold, 0)); }
  long takeSellGold() { return static_cast<long>(std::exchange(m_sellGold, 0)); }
  void setBuyItem(int group, int category, int id);
  void setSellItem(int group, int category, int id, int grade, int count);
  std::vector<engine::Ref<InteriorInfo>> boughtItems;
  std::vector<engine::Ref<InteriorInfo>> soldItems;

  // The counter that orders the requests which change the state.
  int addUpdateCnt(int opcode, int type = -1);
  int getUpdateCnt() const { return m_updateCnt; }
  void setUpdateCnt(int value) { m_updateCnt = value; }
  int getPrevCode() const { return m_prevCode; }
  int getPrevType() const { return m_prevType; }

  // Rules.
  void addVipExp(int amount);
  int getVipLevel() const;
  bool checkFreeViroru() const { return videoAdCnt < videoAdCntPerDay; }
  bool checkFreeCookingFinish() const { return videoAdCookingFinishCnt < videoAdCookingFinishCntPerDay; }
  static int getFoodStorageSkillSp(int level);
  int getCouponCnt(int line) const;
  void setCoupon(int line, int count);
  void addCoupon(int line);
  bool checkCoupon() const;
  bool checkCouponLock() const { return m_couponLock; }
  void lockCoupon(bool lock) { m_couponLock = lock; }

  // Parts of the vehicles, by kind.
  int getTruckItem(int kind) const { return truckItem.at(kind); }
  void setTruckItem(int kind, int count) { truckItem.at(kind) = count; }
  void addTruckItem(int kind, int count = 1);
  int getDroneItem(int kind) const { return droneItem.at(kind); }
  void setDroneItem(int kind, int count) { droneItem.at(kind) = count; }
  void addDroneItem(int kind, int count = 1);
  int getBoatItem(int kind) const { return boatItem.at(kind); }
  void setBoatItem(int kind, int count) { boatItem.at(kind) = count; }
  void addBoatItem(int kind, int count = 1);
  int getBoatItem() const;
  bool checkBoatItem() const;
  bool checkBoatItemCnt(int kind) const;
  // What the drone's dishes bring.
  int getDroneFoodGold() const;

  // Seasonal recipes.
  EventFoodInfo* getEventFoodInfoByType(int type) const;
  EventFoodInfo* getEventFoodInfoByCategory(int category) const;
  int getHalloweenRecipeCnt() const;
  void getHalloweenFood(int number, int& category, int& index) const;

  // Names and photo.
  std::string getShopName() const;   // "켈프무어 12호점"
  std::string getShopName2() const;  // "요스카켈프무어 12호점"
  std::string getShopName3() const;  // "12호점"
  int getProfile();
  // As much of the name and the greeting as the game itself takes, whatever a server tells.
  void cutTexts();
  // Whoever has neither a photo nor a logo is shown with the first one.
  void useLogoWithoutPhoto() {
    if (!photo && iconBg < 0) iconBg = icon = 0;
  }
  // The receiver hears once of the photo, or of none where there is none: at once if it is known.
  void getPhoto(engine::Callback<const engine::Picture&> receiver) const;
  // One from the phone's album becomes the player's, if it is a picture, and is sent to the server for the
  // others. The player is told when they won't see it.
  void takePhoto(std::string image);

 private:
  std::string photoAddress() const;
  void onPhotoTaken(const engine::Picture& picture, std::string& image);
  void onPhotoUploaded(const engine::HttpResponse& response);

  std::array<int, EARN_SOURCES> m_earnedGold{};
  std::array<int, EARN_SOURCES> m_saleCount{};
  std::array<std::array<int, RECIPES_PER_LINE>, RECIPE_LINES> m_foodSellCount{};
  double m_buyGold = 0, m_sellGold = 0;
  int m_sellCnt = 0, m_buyCash = 0, m_buyDiamond = 0, m_earnExp = 0;
  int m_updateCnt = 0, m_prevCode = 0, m_prevType = 0;
  bool m_couponLock = false;
};

// The one who plays.
UserInfo& player();
