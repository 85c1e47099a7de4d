#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "network/QtHttpClient.h"

class CookingInfo;
struct IngredientItemInfo;

// Tells the server what happens to recipes and dishes on both floors. Nothing is applied here: each caller
// changes its own things when the server agrees.
//
// `cooking` is read at once and not kept. `floor` is 0 or 1; a request that has none exists for each floor.
class CookingManager : public QtHttpClient {
 public:
  // --- Cooking. `gold` is what the player pays or gets back. ---
  Request* CookingCreate(const CookingInfo* cooking, int gold, int discount, const std::string& chefName);
  // With what was taken out of the pantry for it.
  Request* CafeCookingCreate(const CookingInfo* cooking, const std::string& chefName, int gold, int discount,
                             const std::vector<IngredientItemInfo>& ingredients);
  // Before its time, for viroru, a magic potion (1) or a rewarded video.
  Request* CookingComplete(const CookingInfo* cooking, const std::string& chefName, int cash, int potion,
                           std::int64_t videoAdRewardId);
  Request* CafeCookingComplete(const CookingInfo* cooking, const std::string& chefName, int cash, int potion,
                               std::int64_t videoAdRewardId);
  // At the end of its time.
  Request* CookingCheckComplete(const CookingInfo* cooking, int floor);
  Request* CookingDelete(const CookingInfo* cooking, const std::string& chefName, int gold, int floor);

  // --- Dishes on their way. Each of these also reports what the restaurant has earned. ---
  // From the oven to a food table.
  Request* CookingMove(const CookingInfo* cooking, int exp, int foodCnt, int foodLevel, int bonusExp);
  // `pantryItem` is what the move happens to bring, 0 for nothing.
  Request* CafeCookingMove(const CookingInfo* cooking, int exp, int foodCnt, int pantryItem, int bonusExp);
  Request* CookingMoveFromStorage(int floor);
  // From a food table into the food storage, or to another table.
  Request* FoodMove(bool withStorage, int floor);
  // Into the bin.
  Request* FoodRemove(int floor, int category, int foodId, int foodCnt);

  // --- Ovens and recipes ---
  Request* upgradeCookingSlot(int chefId, int floor);
  // To `foodLevel`, for one of the three currencies.
  Request* FoodUpgrade(int floor, int chefId, int foodId, int foodLevel, int diamond, int cash, int gold);
  // `type` is the seasonal set.
  Request* HalloweenRecipeBuy(int type, int foodId, int minVersion);
  Request* HalloweenRecipeOn(int type, int foodId, bool on);

 private:
  Request* sendComplete(int opCode, int floor, const CookingInfo& cooking, const std::string& chefName,
                        int cash, int potion, std::int64_t videoAdRewardId);
};
