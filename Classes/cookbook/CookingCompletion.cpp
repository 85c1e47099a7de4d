#include "cookbook/CookingCompletion.h"

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "common/QtUtil.h"
#include "cookbook/CookingManager.h"
#include "deco/FloorAcc.h"
#include "deco/OvenDeco.h"
#include "effect/NumberInfo.h"
#include "network/Request.h"
#include "shop/MyShop.h"
#include "shop/ShopInfoManager.h"
#include "user/Payment.h"
#include "user/UserManager.h"

void CookingCompletion::send(const std::string& chefName, int cash, int potion,
                             std::int64_t videoAdRewardId) {
  CookingManager& server = *m_kelpmoor->cookingManager;
  const bool isEarly = cash > 0 || potion == 1 || videoAdRewardId > 0;
  if (!isEarly) {
    askServer(server.CookingCheckComplete(m_cooking, m_recipe->floor), this,
              &CookingCompletion::onCookingCheckCompleteCompleted, Wait::GOING_ON);
    return;
  }
  m_cash = cash;
  m_potion = potion;
  askServer(m_recipe->floor == 0
                ? server.CookingComplete(m_cooking, chefName, cash, potion, videoAdRewardId)
                : server.CafeCookingComplete(m_cooking, chefName, cash, potion, videoAdRewardId),
            this, &CookingCompletion::onCookingCompleteCompleted);
}

void CookingCompletion::onCookingCompleteCompleted() {
  if (m_cash > 0) {
    pay({{rules::VIRORU, m_cash}});
  } else if (m_potion > 0) {
    pay({{rules::POTION, m_potion}});
  } else {
    ++m_kelpmoor->userManager->userInfo->videoAdCookingFinishCnt;
    NumberInfo::show(m_kelpmoor->myShop, rules::VIDEO, -1);
  }
  finish();
  onCookingCheckCompleteCompleted();
}

void CookingCompletion::finish() const {
  OvenDeco* cookedIn = oven();
  if (!cookedIn) return;
  if (const int index = cookedIn->indexOf(m_cooking); index >= 0) cookedIn->changeEndTime(index);
  m_cooking->status = CookingInfo::DONE;
  m_cooking->endTime = m_kelpmoor->userManager->getServerTimeSecs();
  cookedIn->drawCookingInfo();
}

OvenDeco* CookingCompletion::oven() const {
  const MyShop* restaurant = m_kelpmoor->myShop;
  const Shop* shop = restaurant && m_recipe->floor != 0 ? restaurant->cafe() : restaurant;
  return ShopInfoManager::getOvenDeco(shop, m_cooking->chefId);
}

void CookingCompletion::onCookingCheckCompleteCompleted() {
  MyShop* restaurant = m_kelpmoor->myShop;
  FoodInfo& recipe = *m_recipe;
  const int gradeBefore = recipe.grade;
  ++recipe.cookingCnt;
  recipe.setGrade();
  m_kelpmoor->qtUtil->playEffect("cook_done");
  count(Action::COOK, {.floor = recipe.floor});
  const bool isMastered = gradeBefore < MASTER_GRADE && recipe.grade == MASTER_GRADE;
  if (isMastered) countMastery();

  Shop* shop = restaurant && recipe.floor != 0 ? restaurant->cafe() : restaurant;
  if (!shop) return;
  if (FloorAcc* storage = shop->foodStorage) storage->setStorageBalloon();
  // A mastered seasonal recipe has a notice of its own.
  if (recipe.grade > gradeBefore && !(isMastered && recipe.isSeasonal())) {
    shop->addFoodLevelUp(m_cooking->chefId, recipe.category, recipe.id);
  }
}

void CookingCompletion::countMastery() {
  MyShop* restaurant = m_kelpmoor->myShop;
  count(Action::MASTER_RECIPE, {.floor = m_recipe->floor});
  if (!restaurant || m_recipe->floor != 0) return;
  if (m_recipe->isSeasonal()) {
    restaurant->halloweenCheckPending = true;
    return;
  }
  const OvenDeco* cookedIn = oven();
  if (!cookedIn || !cookedIn->chef->checkMasterRecipeOpen()) return;
  count(Action::OPEN_MASTERS_RECIPE);
  restaurant->addMasterRecipeOpen(m_recipe->category);
}
