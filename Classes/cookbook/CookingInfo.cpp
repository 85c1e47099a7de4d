#include "cookbook/CookingInfo.h"

#include <algorithm>
#include <cmath>

#include "Kelpmoor.h"
#include "shop/MyShop.h"

void CookingInfo::setCookingEndTime(double start, int sec, double boostEnd) {
  endTime = start + sec;
  if (start >= boostEnd) return;
  // What is left of the boost does four times its length of work.
  const int boost = static_cast<int>(boostEnd - start);
  endTime -= sec < 4 * boost ? sec * 3 / 4 : 3 * boost;
}

int CookingInfo::getInstant(int secondsLeft) const {
  if (secondsLeft < 1) return 0;
  const int minutes = (secondsLeft - 1) / 60 + 1;
  const double work = std::sqrt(static_cast<double>(minutes) * quantity);
  const MyShop* shop = m_kelpmoor->myShop;
  const bool isCafe = shop && shop->getFloor() != 0;
  return std::max(1, static_cast<int>(isCafe ? work * 0.5 : work / 10));
}
