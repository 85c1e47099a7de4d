#pragma once

#include "cookbook/CookingInfo.h"
#include "cookbook/CookingManager.h"
#include "cookbook/FoodInfo.h"

// The report that a cooking is done. It lives until it is answered, and holds the cooking that long: the
// player may throw the dish away before.
class CookingCompletion : public CookingManager {
 public:
  CookingCompletion(FoodInfo* recipe, CookingInfo* cooking) : m_recipe(recipe), m_cooking(cooking) {}

  void send(const std::string& chefName, int cash, int potion, std::int64_t videoAdRewardId);

 private:
  void onCookingCompleteCompleted(bool ok);
  void onCookingCheckCompleteCompleted(bool ok);
  void countMastery();

  engine::Ref<FoodInfo> m_recipe;
  engine::Ref<CookingInfo> m_cooking;
};
