#pragma once

#include "network/QtHttpClient.h"
#include "rules/Restaurant.h"

class FoodDecoItemInfo;

// What a pile hides: experience, and one of the others. Items are numbered from 1; 0 is none.
struct TreasureReward {
  int coupon = 0;  // a recipe piece of that line
  int cash = 0;
  int gacha = 0;
  int gold = 0;
  int eventBonus = 0;  // gold on top while an event runs
  FoodDecoItemInfo* sideDish = nullptr;
  int exp = rules::TREASURE_EXP;
};

// Treasures on the floor.
class TreasureManager : public QtHttpClient {
 public:
  // Asks whether one may appear.
  Request* treasureAppear();
  // Clears one. A side dish already lies in its storage, whose new state goes along.
  Request* treasureClear(const TreasureReward& reward);
};
