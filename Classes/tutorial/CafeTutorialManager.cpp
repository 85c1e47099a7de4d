/*
 * Supplies what is particular to the upper floor's tutorial: its texts, its teacher, a check for a
 * step that is already done, and the place the hand points to. The common course of things lies in
 * TutorialSteps, whose present step the overrides read. The upper floor may not exist yet, so they
 * ask for it before they use anything on it.
 */
#include "tutorial/CafeTutorialManager.h"

#include <iterator>

#include "character/manager/ManagerInfo.h"
#include "deco/FloorAcc.h"
#include "deco/OvenDeco.h"
#include "foodStore/FoodStore.h"
#include "foodStore/FoodStoreShelf.h"
#include "rules/Tutorial.h"
#include "shop/Notices.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "shop/StatusBar.h"

namespace {

// The step's number is the index into this table, so its order has to follow the step numbers in
// the rules.
constexpr TutorialSteps::Step STEPS[] = {
    {.title = {"식재료 구매하기", "Getting Ingredients"},
     .text = {"디저트 카페에서 요리를 하려면 먼저 식재료 상점에서 식재료를 구매해야 해요. 식재료 상점은 "
              "바닷가 오토바이 옆에 있어요.\n식재료 상점에서 밀가루 2개와 우유 2개를 구매해볼까요?",
              "To cook in the dessert cafe, you need to buy some ingredients from the food store by the bike "
              "stand.\nWill you buy 2 bags of flour and 2 packs of milk?"}},
    {.title = {"식재료 저장고", "Pantry(Ingredients Storage)"},
     .text = {"구매한 식재료는 식재료 저장고에 저장됩니다. 식재료 저장고에 식재료가 잘 저장되어 있는지 "
              "확인해보죠.",
              "The ingredients you buy go to the pantry. Go check out if the ingredients are well kept in "
              "the pantry."}},
    {.title = {"요리 만들기", "Cooking"},
     .text = {"이제 식재료가 준비되었으니 요리를 만들어 봅시다.",
              "Now that we have the ingredients, let's cook."}},
    {.title = {"튜토리얼 완료", "Tutorial completed"},
     .text = {"이제 제가 더 이상 알려드릴 내용은 없는 것 같아요! 이제부터 자유롭게 매장을 운영해 보세요. "
              "혹시 궁금한 내용이 있으시면 세팅 메뉴에 있는 도움말을 이용해주세요.\n그럼 멋진 디저트 카페를 "
              "위해, 파이팅!",
              "That's all I know.\nNow you can run your shop as you please.\nIf you have any questions about "
              "running your shop, select the Help from the Setting menu.\nKeep up the good work!"}},
};
// Four texts for steps 0 to 3: a text added or removed without a change to the last step's number
// doesn't compile.
static_assert(std::size(STEPS) == rules::LAST_CAFE_TUTORIAL_STEP + 1);

constexpr TutorialSteps::Course COURSE{.notice = Notice::CAFE_TUTORIAL,
                                       .opcode = 917,
                                       .layout = "ccb/cafe/tutorial.ccbi",
                                       .welcomed = "welcomedToCafe",
                                       .steps = STEPS,
                                       .reward = rules::CAFE_TUTORIAL_REWARD};

// The one of whom the player learns to bake.
OvenDeco* firstOven() {
  return ShopInfoManager::getOvenDeco(ownFloor(1), 0);
}

}  // namespace

CafeTutorialManager::CafeTutorialManager() : TutorialSteps(COURSE) {}

// Without an upper floor there is no teacher, and the popup opens without a portrait.
const CharacterInfo* CafeTutorialManager::teacher() const {
  return ownFloor(1) ? ownFloor(1)->manager.get() : nullptr;
}

// Who has looked around upstairs may have baked by themselves, and the oven has room for one cake.
void CafeTutorialManager::prepareStep() {
  // The floor is checked first because firstOven() looks for its oven there. For steps other than
  // baking the oven stays null and nothing happens.
  const OvenDeco* oven = step == rules::BAKE && ownFloor(1) ? firstOven() : nullptr;
  // A cake in slot 0 counts as baked, whether it is finished or not.
  if (oven && oven->getCookingInfo(0)) stepDone(rules::BAKE);
}

// The ingredients are sold in front of the house, all else is upstairs.
HandPlace CafeTutorialManager::placeOnMap() {
  const Shop* cafe = ownFloor(1);
  if (!cafe) return {};
  // Comes before the check of the shown floor, or the hand would lead upstairs, away from the
  // store. While nothing can be learned at the shelf, it points nowhere.
  if (step == rules::BUY_INGREDIENTS)
    return FoodStoreShelf::canLearn() ? ownFloor()->thing<FoodStore>()->taught() : HandPlace();
  // From here on the target is upstairs, so a player who sees the ground floor is led to the
  // stairs first.
  if (ownRestaurant()->shownFloor == 0) return statusBar()->wayTo("btnStair");
  if (step == rules::SEE_PANTRY) return cafe->pantry ? cafe->pantry->taught() : HandPlace();
  // Whatever step hasn't been dealt with above ends at the oven.
  const OvenDeco* oven = firstOven();
  return oven ? oven->taught() : HandPlace();
}
