#include "cafe/CafeManager.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/FoodInfo.h"
#include "deco/OvenDeco.h"
#include "network/Messages.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/UserManager.h"

namespace {

// Each slot takes its dishes from the cook book of the chef with the same number.
int chefLevel(int slot) {
  const Shop* cafe = ownFloor(1);
  if (!cafe) return 0;
  const auto oven =
      std::ranges::find_if(cafe->ovenList, [slot](const auto& one) { return one->chef->getId() == slot; });
  return oven == cafe->ovenList.end() ? 0 : (*oven)->chef->getUpgradeLevel();
}

}  // namespace

void CafeManager::Init() {
  m_foodStoreItem = m_pantryItem = {};
  togoGuest = nextTogoGuest = {};
}

void CafeManager::setToGoGuestNextFood(int slot) {
  constexpr int best = 6;
  constexpr int fewest = 4;
  TogoOrder& next = nextTogoGuest.at(slot);
  next.foodId = QtUtil::MakeRand(0, std::min(chefLevel(slot), best) + 1);
  const FoodInfo* recipe =
      m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(slot, next.foodId, 1);
  const int portions = std::max(recipe ? recipe->quantity / 10 : 0, fewest);
  next.foodCnt = portions + QtUtil::MakeRand(0, 2) * portions / 2;
}

int CafeManager::getSpecialPoint() const {
  return 0;
}

void CafeManager::onHttpRequestFailed(const engine::Callback<bool>& callback) {
  callback(fail(MSG_CONNECTION_ERROR, RESULT_NO_ANSWER));
}
