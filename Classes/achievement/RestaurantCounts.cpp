/*
 * Reads an achievement's progress straight from the state of a restaurant and its owner. countIn
 * answers what the owner's record or the recipe book can tell and hands the rest to countOnFloors,
 * which looks at the scene's floor and at floor 1, the cafe. An empty result means that there is
 * nothing to read here, because the achievement is none of these or because the restaurant or
 * pantry isn't there.
 */
#include "achievement/RestaurantCounts.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "achievement/AchievementInfo.h"
#include "cafe/CafeManager.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/FloorAcc.h"
#include "deco/OvenDeco.h"
#include "rules/Recipes.h"
#include "rules/Restaurant.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "user/UserInfo.h"

namespace {

int sides(const Shop& shop) {
  return shop.sizeH + shop.sizeV;
}

int recipesOf(const ChefInfo& chef) {
  return rules::recipesOfChef(chef.getUpgradeLevel());
}

int seasonalRecipes(const UserInfo& owner) {
  int open = 0;
  for (const auto& set : owner.eventFood) {
    // Only flags equal to 1 count as open.
    open += static_cast<int>(std::ranges::count(set->recipeOn, 1));
  }
  return open;
}

int recipes(const Shop& shop, const UserInfo& owner) {
  int open = seasonalRecipes(owner);
  for (const auto& oven : shop.ovenList) {
    // A chef adds one more recipe once the owner holds LEGEND_PIECES coupons under the chef's id;
    // further coupons add nothing.
    const bool hasLegend = owner.getCouponCnt(oven->chef->getId()) >= rules::LEGEND_PIECES;
    open += recipesOf(*oven->chef) + (hasLegend ? 1 : 0);
  }
  return open;
}

int cafeRecipes(const Shop& cafe) {
  int open = 0;
  for (const auto& oven : cafe.ovenList) open += recipesOf(*oven->chef);
  return open;
}

int masterRecipes(const Shop& shop) {
  return static_cast<int>(std::ranges::count_if(
      shop.ovenList, [](const auto& oven) { return oven->chef->checkMasterRecipeOpen(); }));
}

std::optional<int> countOnFloors(const Restaurant& restaurant, int achievement) {
  const Shop& shop = *restaurant.scene();
  const Shop* cafe = restaurant.floor(1);
  switch (achievement) {
    case ACHIEVEMENT_SIZE:
      return sides(shop);
    case ACHIEVEMENT_RECIPES:
      return recipes(shop, *restaurant.owner);
    case ACHIEVEMENT_CAFE_SIZE:
      // A missing cafe still has a size, the smallest one, while its recipes count as 0.
      return cafe ? sides(*cafe) : rules::SMALLEST_CAFE;
    case ACHIEVEMENT_CAFE_GRADE:
      return m_kelpmoor->shopInfoManager->getGrade(restaurant.cafeRecord().bestScore);
    case ACHIEVEMENT_CAFE_RECIPES:
      return cafe ? cafeRecipes(*cafe) : 0;
    case ACHIEVEMENT_PANTRY:
      if (!cafe || !cafe->pantry) return {};
      // One above the stored level, so a pantry at level 0 counts as 1.
      return cafe->pantry->upgradeLevel + 1;
    case ACHIEVEMENT_MASTER_RECIPES:
      return masterRecipes(shop);
    default:
      return {};
  }
}

}  // namespace

std::optional<int> countIn(const Restaurant* restaurant, const UserInfo& owner, int achievement) {
  switch (achievement) {
    case ACHIEVEMENT_GRADE:
      return m_kelpmoor->shopInfoManager->getGrade(owner.bestScore);
    case ACHIEVEMENT_LIKES:
      return owner.likeCnt;
    case ACHIEVEMENT_MASTERED:
      // The recipe book hangs on the restaurant, so this can't be told from the owner alone.
      return restaurant ? std::optional(restaurant->recipes->getMasteredCnt(0)) : std::nullopt;
    case ACHIEVEMENT_CAFE_MASTERED:
      return restaurant ? std::optional(restaurant->recipes->getMasteredCnt(1)) : std::nullopt;
    case ACHIEVEMENT_SEASONAL_RECIPES:
      return seasonalRecipes(owner);
    case ACHIEVEMENT_FOOD_BANK:
      return owner.foodBankLevel + 1;
    default:
      return restaurant ? countOnFloors(*restaurant, achievement) : std::nullopt;
  }
}
