/*
 * Completes a cooking with the server and books the results. A cooking finished early is paid for
 * once the server has answered, then ended in its oven, and then joins the path of one that was
 * simply due. That shared path raises the recipe's count and grade, reports achievements and
 * updates the floor if it is open. Only the early path calls m_done.
 */
#include "cookbook/CookingCompletion.h"

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "common/QtUtil.h"
#include "cookbook/CookingManager.h"
#include "deco/FloorAcc.h"
#include "deco/OvenDeco.h"
#include "deco/SeasonalRecipeHelp.h"
#include "effect/LegendRecipeOpen.h"
#include "engine/system/Log.h"
#include "network/Request.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "user/Payment.h"
#include "user/UserManager.h"

void CookingCompletion::send(const std::string& chefName, int cash, int potion,
                             std::int64_t videoAdRewardId) {
  CookingManager& server = *m_kelpmoor->cookingManager;
  // Viroru, a potion or a watched video makes it early; with 0, 0 and 0 the server is only asked
  // to check that the cooking is done.
  const bool isEarly = cash > 0 || potion == 1 || videoAdRewardId > 0;
  if (!isEarly) {
    askServer(server.CookingCheckComplete(m_cooking, m_recipe->floor), this,
              &CookingCompletion::onCookingCheckCompleteCompleted, Wait::GOING_ON);
    return;
  }
  engine::trace("yoskakelpmoor2. CookBook::cookingComplete");
  // The reply comes without arguments, so what is to be paid has to be kept until then.
  m_cash = cash;
  m_potion = potion;
  askServer(m_recipe->floor == 0
                ? server.CookingComplete(m_cooking, chefName, cash, potion, videoAdRewardId)
                : server.CafeCookingComplete(m_cooking, chefName, cash, potion, videoAdRewardId),
            this, &CookingCompletion::onCookingCompleteCompleted);
}

void CookingCompletion::onCookingCompleteCompleted() {
  engine::trace("yoskakelpmoor2. CookBook::onCookingCompleteCompleted");
  if (m_cash > 0) {
    pay({{rules::VIRORU, m_cash}});
  } else if (m_potion > 0) {
    pay({{rules::POTION, m_potion}});
  } else {
    // send comes this way only for viroru, a potion or a video, so with neither of the first two
    // it was the video.
    ++player().videoAdCookingFinishCnt;
  }
  finish();
  onCookingCheckCompleteCompleted();
  m_done();
}

void CookingCompletion::finish() const {
  OvenDeco* cookedIn = oven();
  if (!cookedIn) return;
  // This comes before the status and end time are overwritten, so the oven still works with the
  // old ones. A negative index means that the oven doesn't hold this cooking.
  if (const int index = cookedIn->indexOf(m_cooking); index >= 0) cookedIn->changeEndTime(index);
  m_cooking->status = CookingInfo::DONE;
  m_cooking->endTime = m_kelpmoor->userManager->getServerTimeSecs();
  cookedIn->drawCookingInfo();
}

// Null while the restaurant isn't open, which oven() passes on.
Shop* CookingCompletion::floor() const {
  const Restaurant* restaurant = m_recipe->restaurant();
  return restaurant ? restaurant->floor(m_recipe->floor) : nullptr;
}

OvenDeco* CookingCompletion::oven() const {
  const Shop* shop = floor();
  return shop ? ShopInfoManager::getOvenDeco(shop, m_cooking->chefId) : nullptr;
}

// Runs as the reply to the check and is also called directly after an early finish, so each
// completed cooking is counted once on either path.
void CookingCompletion::onCookingCheckCompleteCompleted() {
  FoodInfo& recipe = *m_recipe;
  const int gradeBefore = recipe.grade;
  ++recipe.cookingCnt;
  recipe.setGrade();
  m_kelpmoor->qtUtil->playEffect("cook_done");
  count(Action::COOK, {.floor = recipe.floor});
  // Only the step up to MASTER_GRADE counts; cooking a recipe that already had it leaves this
  // false.
  const bool isMastered = gradeBefore < MASTER_GRADE && recipe.grade == MASTER_GRADE;
  if (isMastered) countMastery();

  Shop* shop = floor();
  // Count, grade and achievements are settled by now, so they don't depend on the floor being
  // open. Only its balloon and notice do.
  if (!shop) return;
  if (FloorAcc* storage = shop->foodStorage) storage->setStorageBalloon();
  // A mastered seasonal recipe has a notice of its own.
  if (recipe.grade > gradeBefore && !(isMastered && recipe.isSeasonal())) {
    shop->addFoodLevelUp(m_cooking->chefId, recipe.category, recipe.id);
  }
}

// The cafe stops after the first action, and a seasonal recipe goes on to its own reward. For the
// rest the chef is asked after setGrade has run, so the new grade is already in place.
void CookingCompletion::countMastery() {
  count(Action::MASTER_RECIPE, {.floor = m_recipe->floor});
  if (m_recipe->floor != 0) return;
  if (m_recipe->isSeasonal()) return expectSeasonalReward();
  // The last of those that open the master's. That one itself and the legend may be mastered later.
  const OvenDeco* cookedIn = oven();
  if (!rules::isLearned(m_recipe->id) || !cookedIn || !cookedIn->chef->checkMasterRecipeOpen()) return;
  count(Action::OPEN_MASTERS_RECIPE);
  addMasterRecipeOpen(m_recipe->category);
}
