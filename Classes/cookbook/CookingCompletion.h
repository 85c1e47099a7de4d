#pragma once

#include "cookbook/CookingInfo.h"
#include "cookbook/FoodInfo.h"

class OvenDeco;
class Shop;

// The report that a cooking is done, or shall be done early: then the player pays, and the dish is ready,
// when the server has agreed. It holds the cooking that long: the player may throw the dish away before.
class CookingCompletion : public engine::Object {
 public:
  CookingCompletion(FoodInfo* recipe, CookingInfo* cooking) : m_recipe(recipe), m_cooking(cooking) {}

  void send(const std::string& chefName, int cash, int potion, std::int64_t videoAdRewardId);

 private:
  void onCookingCompleteCompleted();
  void onCookingCheckCompleteCompleted();
  void finish() const;
  Shop* floor() const;
  OvenDeco* oven() const;
  void countMastery();

  engine::Ref<FoodInfo> m_recipe;
  engine::Ref<CookingInfo> m_cooking;
  // For finishing early; both 0 when a video paid.
  int m_cash = 0, m_potion = 0;
};
