#include "cookbook/CookBookInfoManager.h"

#include <algorithm>

FoodInfo* CookBookInfoManager::getFoodInfoById(int category, int id, int floor) const {
  const auto found = std::ranges::find_if(recipes, [&](const auto& recipe) {
    return recipe->category == category && recipe->id == id && recipe->floor == floor;
  });
  return found == recipes.end() ? nullptr : found->get();
}
