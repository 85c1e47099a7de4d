#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/FloorAcc.h"
#include "deco/OvenDeco.h"
#include "shop/MyShop.h"
#include "user/UserManager.h"

CookingInfo* OvenDeco::getCookingInfo(int index) const {
  return index >= 0 && index < static_cast<int>(cookings.size()) ? cookings[index].get() : nullptr;
}

int OvenDeco::indexOf(const CookingInfo* cooking) const {
  const auto place = std::ranges::find(cookings, cooking, &engine::Ref<CookingInfo>::get);
  return place == cookings.end() ? -1 : static_cast<int>(place - cookings.begin());
}

FoodInfo* OvenDeco::getFoodInfo(int index) const {
  const CookingInfo* cooking = getCookingInfo(index);
  if (!cooking) return nullptr;
  return CookBookInfoManager::shown().getFoodInfoById(cooking->category, cooking->foodId, floor);
}

int OvenDeco::workStatus() const {
  if (cookings.empty()) return ChefInfo::IDLE;
  const bool cooks = std::ranges::any_of(
      cookings, [](const auto& cooking) { return cooking->status == CookingInfo::COOKING; });
  return cooks ? ChefInfo::COOKING : ChefInfo::READY;
}

// --- Done ---

void OvenDeco::finishCooking(int index) {
  CookingInfo* cooking = cookings[index];
  cooking->status = CookingInfo::DONE;
  if (FoodInfo* recipe = getFoodInfo(index)) recipe->addCookingCnt(cooking, chef->getName());
  if (engine::Node* picture = shownPicture()) m_kelpmoor->qtGraphics->setTwinkle(100, 100, picture);
  if (index == 0) setStatus(chef->status);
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
      // The recipe may take longer by now than what cooks.
      const double latest = cooking->endTime;
      cooking->setCookingEndTime(start, recipe->sec, chef->boostEndTime);
      start = cooking->endTime = std::min(cooking->endTime, latest);
    } else {
      cooking->endTime -= saved;
    }
  }
}

// --- Gone ---

void OvenDeco::removeCookingInfo(int index) {
  if (!getCookingInfo(index)) return;
  cookings.erase(cookings.begin() + index);
  for (; CookingInfo* cooking = getCookingInfo(index); ++index) --cooking->slotId;
  drawCookingInfo();
  if (FloorAcc* storage = m_ownerShop ? m_ownerShop->foodStorage.get() : nullptr)
    storage->setStorageBalloon();
}

void OvenDeco::addFoodCompleted(const ItemInfo& place, int bonusExpPercent) {
  const CookingInfo* served = getCookingInfo(0);
  if (!served) return;
  m_kelpmoor->myShop->showDelivery(place, served->quantity, served->getExp(), bonusExpPercent);
  removeCookingInfo(0);
}
