#pragma once

#include <array>
#include <string>

#include "network/QtHttpClient.h"
#include "shop/ShopTexts.h"

// What the server tells of a second floor, and the requests about it. A Cafe is the floor itself.
//
// Times are seconds of the server's clock.
class CafeManager : public QtHttpClient {
 public:
  // As before the server has told of a second floor.
  void Init();

  // --- The floor ---
  ShopTexts texts;  // as they came; the floor is built from them
  int specialPoint = 0;
  int bestScore = 0, bestScoreThisWeek = 0;  // its grade
  int rankingScore = 0;                      // among friends
  double treasureTime = 0;
  int treasureCnt = 0;
  int getSpecialPoint() const { return specialPoint; }
  void setSpecialPoint(int points) { specialPoint = points; }
  void addSpecialPoint(int points) { specialPoint += points; }
  void subSpecialPoint(int points) { specialPoint -= points; }
  int getBestScore() const { return bestScore; }
  void setBestScore(int score) { bestScore = score; }

  // --- Kitchen and staff ---
  std::array<int, 6> cookingSlot{};  // slots that were bought, by oven
  int managerSkill = 0;
  int getSkill() const { return managerSkill; }
  static int getSkillSp(int level);  // reputation for it
  // One more: what is for sale in the ingredient store already has a unit more.
  void addSkill();

  // --- The ingredient store's booster ---
  double boostStartTime = 0;  // the next free one
  double boostEndTime = 0;    // of the last one
  // Parts for store and pantry, by kind.
  std::array<int, 3> foodStoreItem{}, pantryItem{};
  int getFoodStoreItem(int kind) const { return foodStoreItem.at(kind); }
  void setFoodStoreItem(int kind, int count) { foodStoreItem.at(kind) = count; }
  void addFoodStoreItem(int kind, int count) { foodStoreItem.at(kind) += count; }
  int getPantryItem(int kind) const { return pantryItem.at(kind); }
  void setPantryItem(int kind, int count) { pantryItem.at(kind) = count; }
  void addPantryItem(int kind, int count) { pantryItem.at(kind) += count; }

  // --- Takeout guests, by slot: what the one who waits has ordered, and what the next one will ---
  struct TogoOrder {
    int foodId = 0;
    int foodCnt = 0;
  };
  std::array<TogoOrder, 6> togoGuest, nextTogoGuest;
  std::array<double, 6> togoGuestTime{};  // when the last one left
  void setToGoGuestNextFood(int slot);
  // Whether somebody is there, or about to come, who wants that dish of the slot's chef.
  bool checkTogo(int slot, int foodId) const;

  // --- The electric car, see delivery/Courier.h and PackedOrder.h ---
  double carTime = 0;
  int carGold = 0, carBonus = 0;
  int carWhere = 0;
  std::array<int, 3> carFoodCategory{-1, -1, -1}, carFoodId{}, carFoodCnt{}, carFoodGold{};
  int getCarFoodGold() const;  // of all its boxes

  static int getElapsedTime(double since);  // whole seconds until now

  // --- Requests ---
  Request* getCafeInfo();
  // `specialPoint` is the reputation that the floor has then.
  Request* managerSkillUp(int level, int giftCard, int specialPointThen);
  // The manager's name and sex alone. The wardrobe sends them with the clothes, see CostumeManager.
  Request* updateManagerInfo(int sex, const std::string& name);

  // Keeps the result "no answer": the game then starts again and doesn't offer to end.
  void onHttpRequestFailed(const engine::Callback<bool>& callback) override;

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  void readPlayer(const pugi::xml_node& player);
};
