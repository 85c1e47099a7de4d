#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "network/QtHttpClient.h"
#include "shop/ShopTexts.h"
#include "user/UserInfo.h"

class GradeTest;
class CookBookInfoManager;
class FoodInfo;
class FrInfo;
class FrWarInfo;
class GachaInfo;
class Gold;
class InteriorInfo;
class SocialCookBookInfoManager;
class TruckCookBookInfoManager;
class Whale;
struct Reward;
enum class SaveReason : int;

// Whose dishes fill the food tables (`getOpenRecipe`).
enum RecipeKind { KITCHEN_RECIPES = 0, CAFE_RECIPES = 1, SEASONAL_RECIPES = 2 };

// The player's side of the game server: one operation for each request, the player's record, and the rules
// that many features share. The title scene makes a new one at every start.
class UserManager : public QtHttpClient {
 public:
  UserManager();
  ~UserManager() override;

  engine::Ref<UserInfo> userInfo;
  engine::Ref<FrInfo> frInfo;        // the player's club
  engine::Ref<FrWarInfo> frWarInfo;  // its current sales mission
  engine::Ref<CookBookInfoManager> cookBookInfoManager;
  engine::Ref<SocialCookBookInfoManager> socialCookBookInfoManager;
  engine::Ref<TruckCookBookInfoManager> truckCookBookInfoManager;

  ShopTexts shopTexts;
  std::string skinInfo;
  int likeLimit = 3;
  int boosterEvent = 0;     // 1 while boosts are cheaper
  int giftCard2xEvent = 0;  // 1 while gift cards count double
  int contentsVersion = 0;
  // The season's theme that runs; none does unless an event starts it.
  struct {
    bool ghost = false, xmas = false, summer = false;
  } theme;
  // Dishes on food tables that the player sold or stored since the last layout save: their number and base
  // price.
  int removedFoodCnt = 0;
  int removedFoodPrice = 0;

  // Keeps the result "no answer": the game then starts again and doesn't offer to end.
  void onHttpRequestFailed(const engine::Callback<bool>& callback) override;

  // Clock, identity and events (UserManager.cpp).
  double getServerTimeSecs() const;
  // Until what is free once a day is free again.
  int secondsOfDayLeft() const { return static_cast<int>(userInfo->tomorrow - getServerTimeSecs()); }
  std::int64_t getServerTimeMillis() const;
  bool isRegistered() const { return userInfo->userId != 0; }
  void checkItemDiscount();
  int getDiscount();
  bool checkBoosterEvent();
  bool checkGiftCard2xEvent();
  void checkThemeEvent() { theme = {}; }
  bool checkGhostEvent() const { return theme.ghost; }
  bool checkXmasEvent() const { return theme.xmas; }
  bool checkSummerEvent() const { return theme.summer; }

  // Currencies and levels (UserManagerCurrency.cpp). Each returns the new amount, the level rules the levels
  // gained.
  double addGold(double amount) { return userInfo->addGold(amount); }
  double minusGold(double amount) { return userInfo->minusGold(amount); }
  int addCash(int amount) { return userInfo->addCash(amount); }
  int minusCash(int amount) { return userInfo->minusCash(amount); }
  int addDiamond(int amount) { return userInfo->addDiamond(amount); }
  int minusDiamond(int amount) { return userInfo->minusDiamond(amount); }
  int addScroll(int amount) { return userInfo->scroll += amount; }
  int addPotion(int amount) { return userInfo->potion += amount; }
  int addBook(int amount) { return userInfo->book += amount; }
  int addGacha(int amount) { return userInfo->gacha += amount; }
  int addGiftCard(int amount) { return userInfo->giftCard += amount; }
  // What the rarer currencies are worth in gold.
  static int getCashGoldRatio();
  static int getDiamondGoldRatio();
  int getNextExp() const;
  int getNextSocialExp() const;
  int getNextFoodBankExp() const;
  int addExpAndCheckLevleUp(int amount);
  int addSocialExpAndCheckLevleUp(int amount);
  int addFoodBankExpAndCheckLevleUp(int amount);

  // Earnings on their way to the server (UserManagerEarnings.cpp).
  void readyForUpdate(int opCode, int type = -1);
  int getEarnGold() const;
  int getEarnGold(int source) const { return m_pendingEarnings[source]; }
  std::string getShopEarningInfo(bool withStorage, int floor = 0);
  // How many recipes of a kind the shown restaurant can sell; each may have a food table.
  int getOpenRecipe(int kind) const;
  // 1 when the floor has room for one more food table, else 0.
  int checkFoodTable() const;

  // Session (UserManagerLogin.cpp).
  Request* login();
  Request* registerUser(const std::string& facebookId, const std::string& kakaoId, const std::string& appleId,
                        const std::string& googleId, const std::string& playerId);
  // The new player's block with its signature: the part of the registration that must not be altered.
  std::string getRegisterInfo(const std::string& facebookId, const std::string& kakaoId,
                              const std::string& appleId, const std::string& googleId,
                              const std::string& playerId) const;
  Request* getWeeklyRank();
  // How long the player was away, from an answer that tells it alone.
  bool parseGetDuration(const pugi::xml_node& body);
  // The record is stored by the server alone; there is one to store once the player has an account.
  bool encodeUserInfo() const { return isRegistered(); }
  bool decodeUserInfo() const { return true; }
  bool parseWarInfo(const pugi::xml_node& node, FrWarInfo* record);
  bool isWarActive();

  // Takeout and whales (UserManagerTakeout.cpp).
  Request* togoConfirm(int slot, int cash, int gold, int exp, int truckItem, bool fromStorage);
  Request* togoDecline(int slot);
  Request* togoGet(int floor, int slot, int diamond);
  Request* cafeTogoConfirm(int slot, int gold, int exp, int pantryItem, int foodStoreItem, bool fromStorage);
  Request* cafeTogoDecline(int slot);
  Request* whaleConfirm(Whale* whale, int coupon, int gold, int exp, bool fromStorage);
  Request* whaleDecline(Whale* whale);
  Request* whaleViroru(int kind, bool takeDiamond);

  // Lottery, gifts and gift cards (UserManagerGifts.cpp).
  Request* gacha(const Reward& prize);
  Request* gacha2(const std::vector<Reward>& prizes);
  Request* presentWhale(int kind, int friendId, const std::string& friendNickname);
  Request* presentGiftCard(int count, int friendId, const std::string& friendNickname);
  Request* buyWithGiftCard(int giftCard, int cash, int whaleId, int diamond, int coupon, int magicWand);

  // Expansion, storage and skins (UserManagerStorage.cpp).
  Request* expandShop(int floor, int gold, int cash, int diamond, int exp, int index, int specialPoint);
  Request* updateStorage(int gold, InteriorInfo* sold);
  Request* foodStorageSkillUp(int level, int giftCard, int specialPoint);
  Request* buyFrSkin(int skinId, int diamond);
  Request* setFrSkin(int skinId);
  Request* setFoodStorageSkin(int skinId);
  Request* updateFoodDeco(FoodInfo* recipe, int floor);
  Request* upgradeFoodDeco(FoodInfo* recipe, const char* foodstuff, int floor);
  Request* sidedishSell(int gold, int count, int grade);
  Request* sidedishCompound(int id1, int id2, int id3);
  Request* foodStorageSkin(int skinId);

  // Account and profile (UserManagerAccount.cpp).
  Request* deleteAccount();
  Request* exportAccount();
  Request* restoreAccount(const std::string& kakaoId);
  Request* deleteSnsId(int facebook, int kakao, int apple, int google);
  Request* changeName(const std::string& newName);
  Request* saveGreeting();
  Request* review();
  Request* changeLogo(int iconBg, int icon, int profile);
  Request* setSettings();

  // Saving the restaurant and its sales (UserManagerSave.cpp).
  Request* updateShop(SaveReason reason);
  Request* updateDeco(int checkDeco, int minVersion = 0);
  Request* salesReport(int guestCnt, int guestCnt2, int guestPerMin, long sellTime);
  Request* checkOffSales(int guestCnt, int guestCnt2, int guestPerMin, long sellTime);

  // Purchases (UserManagerPurchases.cpp).
  Request* buyGold(Gold* pack, bool payWithCash);
  Request* buyGacha(GachaInfo* pack, bool payWithCash);
  Request* buyWhale(int chefId, int foodId, int foodCnt);
  Request* buyFriendExpansion(int itemId);
  Request* buyServer(int idx, int price, int exp);
  Request* buyCostume(int characterType, int priceDiamond, int priceCash, int priceGold, int exp, int cnt,
                      int minVersion);
  Request* buyBoatParts();
  Request* buyTruckParts(int item1, int item2, int item3);
  Request* buyDronePartsAll(int item1, int item2, int item3);
  // As many as the player likes; this server sells them one by one (DroneManager).
  Request* buyDroneParts(int item1, int item2, int item3);
  Request* truckCookingSellComplete(int cash, int truckItem, int servings);

  // Grade test (UserManagerGrade.cpp).
  Request* testStart(int floor);
  Request* testResult(int floor, int score, const GradeTest& test);

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  bool parseRegister(const pugi::xml_node& body);
  bool parseLogin(const pugi::xml_node& body);
  void readPlayer(const pugi::xml_node& player);

  std::array<int, EARN_SOURCES> m_pendingEarnings{};
  double m_loginSent = 0;  // device clock, whole seconds
};
