#pragma once

#include "cookbook/CookingInfo.h"
#include "cookbook/FoodInfo.h"
#include "engine/base/Callback.h"

class OvenDeco;
class Shop;

// The report that a cooking is done, or shall be done early: then the player pays, and the dish is ready,
// when the server has agreed. It holds the cooking that long: the player may throw the dish away before.
class CookingCompletion : public engine::Object {
 public:
  // `done` follows when the dish is ready.
  CookingCompletion(FoodInfo* recipe, CookingInfo* cooking, engine::Callback<> done = {})
      : m_recipe(recipe), m_cooking(cooking), m_done(done) {}

  void send(const std::string& chefName, int cash, int potion, std::int64_t videoAdRewardId = 0);

 private:
  void onCookingCompleteCompleted();
  void onCookingCheckCompleteCompleted();
  void finish() const;
  Shop* floor() const;
  OvenDeco* oven() const;
  void countMastery();

  engine::Ref<FoodInfo> m_recipe;
  engine::Ref<CookingInfo> m_cooking;
  engine::Callback<> m_done;
  // For finishing early; both 0 when a video paid.
  int m_cash = 0, m_potion = 0;
};
