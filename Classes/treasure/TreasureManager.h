#pragma once

#include "network/QtHttpClient.h"
#include "rules/Restaurant.h"
#include "user/Rewards.h"

class RequestFields;

// What piles hide: experience, gold, and in place of the gold of one of them perhaps something else.
struct TreasureReward {
  Reward found;
  int gold = 0;
  int eventBonus = 0;  // gold on top while an event runs
  int exp = rules::TREASURE_EXP;
};

// Treasures on either floor.
class TreasureManager : public QtHttpClient {
 public:
  // Asks whether one may appear.
  Request* treasureAppear(int floor);
  // Clears one. A side dish already lies in its storage, whose new state goes along.
  Request* treasureClear(int floor, const TreasureReward& reward);
  Request* treasureClearAll(int floor, const TreasureReward& reward, int piles);
  // Names what a pile hid: an amount, or a part's kind from 1 on.
  static void addFound(RequestFields& fields, const Reward& found);
};
