#include <algorithm>
#include <vector>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/FloorAcc.h"
#include "deco/OvenDeco.h"
#include "parts/PartDraw.h"
#include "rules/Cooking.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/Payment.h"
#include "user/Rewards.h"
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
  return getShop()->restaurant->recipes->getFoodInfoById(cooking->category, cooking->foodId, floor);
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
  if (!getCookingInfo(index)) return;
  std::vector<rules::Cooking> times;
  for (const auto& cooking : cookings)
    times.emplace_back(cooking->endTime, cooking->status == CookingInfo::DONE);
  rules::moveUp(times, index, m_kelpmoor->userManager->getServerTimeSecs(), chef->boostEndTime);
  for (std::size_t i = 0; i < times.size(); ++i) cookings[i]->endTime = times[i].end;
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

rules::Good OvenDeco::findPart() const {
  const CookingInfo* served = getCookingInfo(0);
  if (floor == 0 || !served) return rules::NOTHING;
  return drawPart(rules::PANTRY_PART, QtUtil::getFoodCnt(served->chefId, served->foodId, served->quantity));
}

void OvenDeco::addFoodCompleted(const ItemInfo& place, int bonusExpPercent, rules::Good part) {
  const CookingInfo* served = getCookingInfo(0);
  if (!served) return;
  Shop* shop = getShop();
  const bool isFound = part != rules::NOTHING;
  if (isFound)
    give(shop->restaurant->scene(), {{part}}, {.place = shop->amountPlace(place), .by = Giving::BANNER});
  shop->showDelivery(place, served->quantity, served->getExp(), bonusExpPercent,
                     isFound ? AFTER_THE_PRICE : 0);
  removeCookingInfo(0);
}
