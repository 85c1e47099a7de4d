#include "cookbook/CookingInfo.h"

#include "Kelpmoor.h"
#include "rules/Cooking.h"
#include "rules/Prices.h"
#include "shop/MyShop.h"

void CookingInfo::setCookingEndTime(double start, int sec, double boostEnd) {
  endTime = rules::endOfWork(start, sec, boostEnd);
}

int CookingInfo::getInstant(int secondsLeft) const {
  const MyShop* shop = m_kelpmoor->myShop;
  return static_cast<int>(rules::priceToFinishDish(shop ? shop->getFloor() : 0, secondsLeft, quantity));
}

int CookingInfo::getExp() const {
  return static_cast<int>(rules::expForServing(quantity));
}
