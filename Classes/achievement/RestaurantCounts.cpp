#include "achievement/RestaurantCounts.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "achievement/AchievementInfo.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/FloorAcc.h"
#include "deco/OvenDeco.h"
#include "rules/Recipes.h"
#include "rules/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "user/UserManager.h"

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
    open += static_cast<int>(std::ranges::count(set->recipeOn, 1));
  }
  return open;
}

int recipes(const Restaurant& restaurant) {
  int open = seasonalRecipes(restaurant.owner);
  for (const auto& oven : restaurant.shop->ovenList) {
    const bool hasLegend = restaurant.owner.getCouponCnt(oven->chef->getId()) >= rules::LEGEND_PIECES;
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

std::optional<int> countInShop(const Restaurant& restaurant, int achievement) {
  if (!restaurant.shop) return {};
  switch (achievement) {
    case ACHIEVEMENT_SIZE:
      return sides(*restaurant.shop);
    case ACHIEVEMENT_RECIPES:
      return recipes(restaurant);
    case ACHIEVEMENT_CAFE_SIZE:
      return restaurant.cafe ? sides(*restaurant.cafe) : rules::SMALLEST_CAFE;
    case ACHIEVEMENT_CAFE_RECIPES:
      return restaurant.cafe ? cafeRecipes(*restaurant.cafe) : 0;
    case ACHIEVEMENT_PANTRY:
      if (!restaurant.cafe || !restaurant.cafe->pantry) return {};
      return restaurant.cafe->pantry->upgradeLevel + 1;
    case ACHIEVEMENT_MASTER_RECIPES:
      return masterRecipes(*restaurant.shop);
    default:
      return {};
  }
}

}  // namespace

std::optional<int> countIn(const Restaurant& restaurant, int achievement) {
  switch (achievement) {
    case ACHIEVEMENT_GRADE:
      return m_kelpmoor->shopInfoManager->getGrade(restaurant.owner.bestScore);
    case ACHIEVEMENT_LIKES:
      return restaurant.owner.likeCnt;
    case ACHIEVEMENT_MASTERED:
      return m_kelpmoor->userManager->cookBookInfoManager->getMasteredCnt(0);
    case ACHIEVEMENT_CAFE_MASTERED:
      return m_kelpmoor->userManager->cookBookInfoManager->getMasteredCnt(1);
    case ACHIEVEMENT_SEASONAL_RECIPES:
      return seasonalRecipes(restaurant.owner);
    case ACHIEVEMENT_FOOD_BANK:
      return restaurant.owner.foodBankLevel + 1;
    default:
      return countInShop(restaurant, achievement);
  }
}
