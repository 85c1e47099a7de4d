#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "network/QtHttpClient.h"
#include "user/UserInfo.h"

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

// The state texts of the login answer, as received: Base64 texts that the main scene reads through the
// catalogue. The order is the one in which the answer's signature joins them.
enum ShopText {
  DECO_INFO,
  FOOD_INFO,
  FOOD_BASE_INFO,
  SOCIAL_FOOD_INFO,
  TRUCK_FOOD_INFO,
  COOKING_INFO,
  SOCIAL_COOKING_INFO,
  TRUCK_COOKING_INFO,
  STORAGE_INFO,
  FOOD_STORAGE_INFO,
  FOODSTUFF_STORAGE_INFO,
  SERVER_INFO,
  CHEF_INFO,
  CASHIER_INFO,
  UPGRADE_INFO,
  PET_INFO,
  WHALE_INFO,
  SHOP_TEXTS,
};
using ShopTexts = std::array<std::string, SHOP_TEXTS>;

// Whose dishes fill the food tables (`getOpenRecipe`).
enum RecipeKind { KITCHEN_RECIPES = 0, CAFE_RECIPES = 1, SEASONAL_RECIPES = 2 };

// The player's side of the game server: one operation for each request, the player's record, and the rules
// that many features share. The title scene makes a new one at every start.
//
// Every request reports through the callback that its caller sets right before it.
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
  std::int64_t getServerTimeMillis() const;
  bool isRegistered() const { return userInfo->userId != 0; }
  // Whose restaurant is shown: the visited friend's record, or the player's.
  const UserInfo& shopOwner() const;
  void checkItemDiscount();
  int getDiscount();
  bool checkBoosterEvent();
  bool checkGiftCard2xEvent();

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
  int getCashGoldRatio() const { return m_cashGoldRatio; }
  int getDiamondGoldRatio() const { return m_diamondGoldRatio; }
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
  void login();
  void registerUser(const std::string& facebookId, const std::string& kakaoId, const std::string& appleId,
                    const std::string& googleId, const std::string& playerId);
  void getWeeklyRank();
  bool parseWarInfo(const pugi::xml_node& node, FrWarInfo* record);
  bool isWarActive();

  // Takeout and whales (UserManagerTakeout.cpp).
  void togoConfirm(int slot, int cash, int gold, int exp, int truckItem, bool fromStorage);
  void togoDecline(int slot);
  void togoGet(int floor, int slot, int diamond);
  void cafeTogoConfirm(int slot, int gold, int exp, int pantryItem, int foodStoreItem, bool fromStorage);
  void cafeTogoDecline(int slot);
  void whaleConfirm(Whale* whale, int coupon, int gold, int exp, bool fromStorage);
  void whaleDecline(Whale* whale);
  void whaleViroru(int kind, bool takeDiamond);

  // Lottery, gifts and gift cards (UserManagerGifts.cpp).
  void gacha(int droneItem, int coupon, int cash, int gold, int boatItem, int diamond, int foodStoreItem,
             int pantryItem, const char* foodstuff);
  void gacha2(int droneItem, int cash, int gold, int coupon, int boatItem, int diamond, int foodStoreItem,
              int pantryItem, const char* foodstuff);
  void presentWhale(int kind, int friendId, const std::string& friendNickname);
  void presentGiftCard(int count, int friendId, const std::string& friendNickname);
  void buyWithGiftCard(int giftCard, int cash, int whaleId, int diamond, int coupon, int magicWand);

  // Expansion, storage and skins (UserManagerStorage.cpp).
  void expandShop(int floor, int gold, int cash, int diamond, int exp, int index, int specialPoint);
  void updateStorage(int gold, InteriorInfo* sold);
  void foodStorageSkillUp(int level, int giftCard, int specialPoint);
  void buyFrSkin(int skinId, int diamond);
  void setFrSkin(int skinId);
  void setFoodStorageSkin(int skinId);
  void updateFoodDeco(FoodInfo* recipe, int floor);
  void upgradeFoodDeco(FoodInfo* recipe, const char* foodstuff, int floor);
  void sidedishSell(int gold, int count, int grade);
  void sidedishCompound(int id1, int id2, int id3);
  void foodStorageSkin(int skinId);

  // Account and profile (UserManagerAccount.cpp).
  void deleteAccount();
  void exportAccount();
  void restoreAccount(const std::string& kakaoId);
  void deleteSnsId(int facebook, int kakao, int apple, int google);
  void changeName(const std::string& newName);
  void saveGreeting();
  void review();
  void changeLogo(int iconBg, int icon, int profile);
  void setSettings();

  // Saving the restaurant and its sales (UserManagerSave.cpp).
  void updateShop(int reason);
  void updateDeco(int checkDeco, int minVersion = 0);
  void salesReport(int guestCnt, int guestCnt2, int guestPerMin, long sellTime);
  void checkOffSales(int guestCnt, int guestCnt2, int guestPerMin, long sellTime);

  // Purchases (UserManagerPurchases.cpp).
  void buyGold(Gold* pack, bool payWithCash);
  void buyGacha(GachaInfo* pack, bool payWithCash);
  void buyWhale(int chefId, int foodId, int foodCnt);
  void buyFriendExpansion(int itemId);
  void buyServer(int idx, int price, int exp);
  void buyCostume(int characterType, int priceDiamond, int priceCash, int priceGold, int exp, int cnt,
                  int minVersion);
  void buyBoatParts();
  void buyTruckParts(int item1, int item2, int item3);
  void buyDroneParts(int item1, int item2, int item3);
  void buyDronePartsAll(int item1, int item2, int item3);
  void truckCookingSellComplete(int cash, int truckItem, int servings);

  // Grade test (UserManagerGrade.cpp).
  void testStart(int floor);
  void testResult(int floor, int score);

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  bool parseRegister(const pugi::xml_node& body);
  bool parseLogin(const pugi::xml_node& body);
  void readPlayer(const pugi::xml_node& player);

  std::array<int, EARN_SOURCES> m_pendingEarnings{};
  double m_loginSent = 0;  // device clock, whole seconds
  int m_cashGoldRatio = 1000;
  int m_diamondGoldRatio = 10000;
};
