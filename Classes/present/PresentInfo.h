#pragma once

#include <string>

#include "engine/base/Object.h"

// A present in the mailbox: one kind of thing, from a friend or from the game's makers.
class PresentInfo : public engine::Object {
 public:
  int presentId = 0;
  int userId = 0;  // who sent it; 0: the game's makers
  std::string nickName;
  int level = 0;
  int minute = 0;       // how long ago
  std::string message;  // shown instead of the sender

  int cash = 0;
  double gold = 0;
  int exp = 0, socialExp = 0;
  int ticket = 0;
  int cookingMasterCoupon = 0;
  int giftCard = 0;
  int diamond = 0;
  int scroll = 0, potion = 0, book = 0;
  int whale = 0;  // 1 the daddy, 2 the mommy
  // An item, its kind as rewards name it; -1: none.
  int decoId = -1;
  int itemId = 0;
  int itemGrade = 0;
  int itemCnt = 0;

  bool claimed = false;
};
