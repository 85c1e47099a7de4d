#include "parts/PartDraw.h"

#include <algorithm>
#include <vector>

#include "common/QtUtil.h"
#include "foodStore/StoreParts.h"
#include "rules/Recipes.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/UserInfo.h"

namespace {

// Of a chef who is there. The next one comes when the last one has been collected.
bool needsRecipePiece(int line) {
  const UserInfo& player = *ownRestaurant()->owner;
  const int chefs = std::min<int>(std::ssize(ownFloor()->ovenList), RECIPE_LINES);
  return !player.checkCouponLock() && line < chefs && player.getCouponCnt(line) < rules::LEGEND_PIECES;
}

// Which kinds are still of use, counted from 0; where parts are sold, the trade knows (parts/PartTrade.h).
// Parts without a row are never drawn.
constexpr struct {
  rules::Good part;
  bool (*isUseful)(int kind);
} PARTS[] = {
    {rules::RECIPE_PIECE, needsRecipePiece},
    {rules::STORE_PART, [](int kind) { return storeParts().isUseful(kind); }},
};

}  // namespace

rules::Good drawPart(rules::Good part) {
  std::vector<rules::Good> needed;
  for (const auto& row : PARTS) {
    if (row.part != part) continue;
    for (int kind = 0; kind < rules::namesOf(part).kinds; ++kind)
      if (row.isUseful(kind)) needed.push_back(part + kind);
  }
  if (needed.empty()) return rules::NOTHING;
  if (part == rules::RECIPE_PIECE) ownRestaurant()->owner->lockCoupon(true);
  return needed[QtUtil::MakeRand(0, static_cast<int>(needed.size()) - 1)];
}
