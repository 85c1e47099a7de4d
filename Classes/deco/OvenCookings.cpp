#include <algorithm>

#include "Kelpmoor.h"
#include "deco/FloorAcc.h"
#include "deco/OvenDeco.h"
#include "shop/Shop.h"
#include "user/UserManager.h"

int OvenDeco::indexOf(const CookingInfo* cooking) const {
  const auto place = std::ranges::find(cookings, cooking, &engine::Ref<CookingInfo>::get);
  return place == cookings.end() ? -1 : static_cast<int>(place - cookings.begin());
}

void OvenDeco::changeEndTime(int index) {
  const CookingInfo* ended = getCookingInfo(index);
  if (!ended || ended->status == CookingInfo::DONE) return;
  // The next one begins when the one before has ended, or now.
  const CookingInfo* before = getCookingInfo(index - 1);
  double start = before && before->status == CookingInfo::COOKING
                     ? before->endTime
                     : m_kelpmoor->userManager->getServerTimeSecs();
  const int saved = static_cast<int>(ended->endTime - start);
  for (int next = index + 1; CookingInfo* cooking = getCookingInfo(next); ++next) {
    const FoodInfo* recipe = getFoodInfo(next);
    if (chef->boosted && recipe) {
      cooking->setCookingEndTime(start, recipe->sec, chef->boostEndTime);
      start = cooking->endTime;
    } else {
      cooking->endTime -= saved;
    }
  }
}

void OvenDeco::removeCookingInfo(int index) {
  if (!getCookingInfo(index)) return;
  cookings.erase(cookings.begin() + index);
  for (; CookingInfo* cooking = getCookingInfo(index); ++index) --cooking->slotId;
  drawCookingInfo();
  if (FloorAcc* storage = m_ownerShop ? m_ownerShop->foodStorage.get() : nullptr)
    storage->setStorageBalloon();
}
