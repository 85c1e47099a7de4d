#include "cookbook/FoodInfo.h"

#include <algorithm>
#include <array>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "deco/PetHouse.h"
#include "shop/MyShop.h"
#include "shop/ShopInfoManager.h"

namespace {

// The pet that helps in the kitchen, and what it adds at each level.
constexpr int KITCHEN_PET = 1;
constexpr int PERCENT_PER_LEVEL = 5;

int kitchenBonus() {
  const PetHouse* house =
      m_kelpmoor->myShop ? ShopInfoManager::getPetHouse(m_kelpmoor->myShop, KITCHEN_PET) : nullptr;
  return house ? (house->pet->upgradeLevel + 1) * PERCENT_PER_LEVEL : 0;
}

}  // namespace

void FoodInfo::drawSmallFood(int x, int y, engine::Node* layer, bool) const {
  if (!layer) return;
  m_kelpmoor->qtGraphics->drawImage(picture + "_S_00.png", static_cast<float>(x), static_cast<float>(y),
                                    layer, 0.5F, 0.5F, {0.5F, 0});
}

int gradeOfCookings(std::int64_t count) {
  // Where each grade begins.
  constexpr std::array<std::int64_t, 6> begins{0, 10, 40, 90, 160, 250};
  return static_cast<int>(std::ranges::upper_bound(begins, count) - begins.begin());
}

FoodInfo* FoodInfo::clone() const {
  auto* dish = engine::make<FoodInfo>();
  static_cast<DishValues&>(*dish) = *this;
  return dish;
}

void FoodInfo::setGrade() {
  grade = gradeOfCookings(cookingCnt);
}

int FoodInfo::getAddedQuantity() const {
  return floor == 0 ? quantity * (100 + kitchenBonus()) / 100 : quantity;
}
