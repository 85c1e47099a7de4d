#include "shop/Restaurant.h"

#include "cookbook/CookBookInfoManager.h"
#include "shop/Shop.h"
#include "user/UserInfo.h"

Restaurant::Restaurant(UserInfo* whose, CookBookInfoManager* books, bool ofThePlayer)
    : isOwn(ofThePlayer), owner(whose), recipes(books) {}

Restaurant::~Restaurant() = default;

Shop* Restaurant::floor(int number) const {
  return number >= 0 && number < std::ssize(m_floors) ? m_floors[number].get() : nullptr;
}

void Restaurant::setFloor(int number, Shop* shop) {
  m_floors.at(number) = shop;
}
