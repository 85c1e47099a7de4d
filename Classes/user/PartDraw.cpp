#include "user/PartDraw.h"

#include <algorithm>
#include <vector>

#include "common/QtUtil.h"
#include "rules/Recipes.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/UserInfo.h"

namespace {

// Of a chef who is there. The next one comes when the last one has been collected.
bool needsRecipePiece(const Restaurant& restaurant, int line) {
  const UserInfo& player = *restaurant.owner;
  const int chefs = std::min<int>(std::ssize(restaurant.scene()->ovenList), RECIPE_LINES);
  return !player.checkCouponLock() && line < chefs && player.getCouponCnt(line) < rules::LEGEND_PIECES;
}

// Who has parts says here which kinds are still needed, counted from 0. Others are never drawn.
constexpr struct {
  rules::Good part;
  bool (*isNeeded)(const Restaurant& restaurant, int kind);
} PARTS[] = {
    {rules::RECIPE_PIECE, needsRecipePiece},
};

}  // namespace

rules::Good drawPart(rules::Good part) {
  const Restaurant* restaurant = ownRestaurant();
  std::vector<rules::Good> needed;
  for (const auto& row : PARTS) {
    if (row.part != part) continue;
    for (int kind = 0; kind < rules::namesOf(part).kinds; ++kind)
      if (row.isNeeded(*restaurant, kind)) needed.push_back(part + kind);
  }
  if (needed.empty()) return rules::NOTHING;
  if (part == rules::RECIPE_PIECE) restaurant->owner->lockCoupon(true);
  return needed[QtUtil::MakeRand(0, static_cast<int>(needed.size()) - 1)];
}
