#pragma once

#include <span>

#include "parts/PartTrade.h"
#include "rules/Goods.h"

// What the player collects for one purpose: a page of the collection shop.
struct Collection {
  rules::Good first;
  int kinds;
  // Parts are sold as soon as the thing that takes them has been repaired.
  const PartTrade& (*trade)() = nullptr;
  bool (*isRepaired)() = nullptr;
  Words repairFirst = {};
};

std::span<const Collection> collections();
// That of a part, a recipe piece, a coupon or a magic thing.
const Collection& collectionOf(rules::Good good);
