/*
 * Runs the first floor's tutorial and holds back other parts of the game until it is over.
 * checkTutorial() and refuses() are the gate: they say whether something has to wait, and tell the
 * player so. prepareStep() fits the restaurant to the present step or passes over a step already
 * done, and placeOnMap() finds what the hand points to. While one of the two placed flags is set
 * the hand rests, until endFurnishing() closes the step and clears them.
 */
#include "tutorial/TutorialManager.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "cookbook/CookingInfo.h"
#include "deco/FloorAcc.h"
#include "deco/OvenDeco.h"
#include "rules/Tutorial.h"
#include "shop/MyShop.h"
#include "shop/Notices.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "shop/StatusBar.h"
#include "tutorial/CafeTutorialManager.h"
#include "user/UserManager.h"

namespace {

// Read by the step's number, so a text moved within the table would be shown for another task.
constexpr TutorialSteps::Step STEPS[] = {
    {.title = {"요리 만들기", "Cooking"},
     .text = {"먼저 손님이 오기 전에 요리를 만들어야겠죠?\n조리대를 터치하여 쿡북에서 요리를 선택해 만들어 "
              "볼까요?",
              "First we need to cook some food before customers come.\nWill you tap the oven and choose a "
              "recipe to cook a food?"}},
    {.title = {"요리 진열대로 이동", "Move to the Food Table"},
     .text = {"좋아요!\n이제 완료된 요리를 진열대로 옮겨볼까요?\n요리를 진열대로 직접 드래그 하거나 요리 "
              "선택 후 원하는 진열대를 골라서 옮길 수도 있어요.",
              "Good job~\nNow shall we move the food to a food table?\nDrag the food to a food table or "
              "select the food and tap the food table where you want the food to go."}},
    {.title = {"요리 하나 더 만들기", "Cooking one more"},
     .text = {"이번에는 요리 저장고에 대해서 알려드릴게요.\n요리가 완료되었을 때 진열대가 꽉 찼다면 우선 "
              "저장고에 요리를 넣어두었다가 필요시에 요리를 진열대로 이동시킬 수 있어요.\n자, 그럼 요리를 "
              "하나 더 만들어볼까요?",
              "This time I will let you know about the food storage. The food on the food table will be "
              "served to the customers.\nBut if you move the food to the food storage, you can move it to "
              "the food table whenever you want.\nShall we cook another one?"}},
    {.title = {"요리 저장고로 이동", "Move to the food storage"},
     .text = {"이야~대단해요!\n이제 완료된 요리를 저장고로 이동시켜 볼까요?\n아까 진열대로 요리를 이동시켰던 "
              "방법과 같아요",
              "You are better now.\nNow you can move the food to the food storage.\nThe way how to move the "
              "food to the food storage is the same as you did with the food table."}},
    {.title = {"저장고에서 진열대로 이동", "From the storage to the food table"},
     .text = {"저장고 안의 요리는 팔리지 않아요.\n그럼 저장고에 있는 요리를 진열대로 이동시켜 볼까요?\n먼저 "
              "저장고를 터치하고 이동시킬 요리의 개수를 결정한 후 요리를 진열대로 이동시키면 돼요. 쉽죠?",
              "The food in the food storage will not be sold.\nNow let's move the food in the food "
              "storage\nto the food table.\nFirst, tap the food storage and then decide the amount and move "
              "them to the food table."}},
    {.title = {"사이드 디쉬", "Side dish"},
     .text = {"요리에 사이드 디쉬를 추가하면 보기도 좋고 더 비싼 값에 팔 수 있어요.\n최대 6개까지 추가할 수 "
              "있지만, 그러려면 요리 숙련도를 올려야겠죠?\n자, 개성넘치는 아이디어로 첫번째 사이드 디쉬를 "
              "추가해 봅시다!",
              "If you add side dishes to a food, it looks better and you can sell it with a higher price. "
              "The maximum amount of side dishes is 6. But you need to cook a lot to upgrade the "
              "food.\nOkay, shall we?"}},
    {.title = {"요리사 고용", "Hire a chef"},
     .text = {"휴~ 드디어 요리에 관한 기본적인 내용이 끝났네요.\n어라, 벌써 손님들이 밀려오는데 아무래도 "
              "요리사 혼자서는 힘들것 같아요. 한명 더 고용해볼까요?",
              "Phew~ Finally you finished learning cooking.\nI think it is hard for only one chef to serve "
              "customers. You need to hire another chef now."}},
    {.title = {"매장 꾸미기", "Interior design"},
     .text = {"이제 요리사도 2명이 됐으니 손님만 많이 오면 되겠어요. 그런데 이제 막 오픈해서 그런지 매장이 "
              "좀 썰렁하네요. 매장을 멋지게 꾸미면 손님이 많이 올 것 같아요. 꾸미기 아이템을 하나 구입해서 "
              "설치해 봅시다!",
              "Now we have 2 chefs and we will be happy if we have more customers. But the interior design "
              "is not that good because we just opened the shop. Let's buy and install an interior item!"}},
    {.title = {"행운의 뽑기 (하루 한번은 무료)", "Lucky Lottery (Free once a day)"},
     .text =
         {"다음은 뽑기에 대해서 알려드릴게요.\n뽑기는 매장에 있는 뽑기 머신에서 할 수 있습니다. 뽑기 "
          "머신에서는 골드, 가리비, 사이드 디쉬 또는 전설의 레시피 조각을 얻을 수 있습니다.\n하루 한번은 "
          "공짜로 이용할 수 있다는 걸 잊지 마세요.^^",
          "Now I will tell you about the lottery. You can draw a lot with the lottery machine located in "
          "the shop. You can get some gold, Viroru, side dishes or legendary recipe pieces.\nDon't forget "
          "to use it for free once a day.^^"}},
    {.title = {"매장 등급 테스트", "Restaurant Grade Test"},
     .text = {"모든 요스카 켈프무어 매장에는 등급이 있어요. 매장 등급을 올리면 오토바이 배달도 할 수 있고 "
              "보트에 요리를 공급할 수도 있습니다. 등급을 올리려면 본사가 주최하는 등급 테스트를 받아야만 "
              "해요.\n테스트를 어떻게 하는지 알아볼까요?",
              "All Yoska Kelpmoor restaurants have their grade. If you get higher grades, you can get the "
              "bike delivery and deliver the foods to the boat. If you want to get higher grades, you need "
              "to take the test.\nLet's see how to take the test."}},
    {.title = {"친구 신청", "Friend Request"},
     .text = {"이제 다른 매장을 방문하고 친구신청을 해볼게요.\n친구 매장을 방문하면 하루 한번씩 팁을 줄 수 "
              "있고 매장을 청소할 수 있어요. 매장을 청소하다가 운이 좋으면 가리비나 전설의 레시피 조각도 "
              "얻을 수 있습니다.",
              "Now we are going to visit another shop and make a friend request.\nIf you visit your friends' "
              "shops, you can give a tip and clean the shop once a day.\nIf you are lucky you can get Viroru "
              "or a legendary recipe piece when cleaning the shop."}},
    {.title = {"튜토리얼 완료", "Tutorial completed"},
     .text = {"이제 제가 더 이상 알려드릴 내용은 없는 것 같아요! 이제부터 자유롭게 매장을 운영해 보세요. "
              "혹시 궁금한 내용이 있으시면 세팅 메뉴에 있는 도움말을 이용해주세요.\n그럼 멋진 레스토랑을 "
              "위해, 파이팅!\n ",
              "That's all I know.\nNow you can run your shop as you please.\nIf you have any questions about "
              "running your shop, select the Help from the Setting menu.\nKeep up the good work!\n "}},
};
// Twelve texts for steps 0 to 11, the last of which brings the reward.
static_assert(std::size(STEPS) == rules::LAST_TUTORIAL_STEP + 1);

constexpr TutorialSteps::Course COURSE{.notice = Notice::TUTORIAL,
                                       .opcode = 919,
                                       .layout = "ccb/opening.ccbi",
                                       .welcomed = "welcomed",
                                       .steps = STEPS,
                                       .reward = rules::TUTORIAL_REWARD};

// The chef whom the player learns with.
OvenDeco* basicOven() {
  return ShopInfoManager::getOvenDeco(ownFloor(), 0);
}

// The list also holds things that have a part, and these don't count as decoration.
bool hasDecoration(const Shop& floor) {
  return std::ranges::any_of(floor.floorAccList, [](const auto& one) { return !one->hasPart(); });
}

// So much gold is missing for what the player is sent to buy: the restaurant has to earn it first.
double missingForTask(int step) {
  // Steps that ask for no purchase have no item and miss nothing. The balance is taken in whatever
  // the price is in.
  const ShopInfoManager& catalogue = *m_kelpmoor->shopInfoManager;
  const ItemInfo* task = step == rules::HIRE_CHEF ? catalogue.getItemInfoById(OVEN, 1)
                         : step == rules::BUY_DECORATION
                             ? catalogue.getItemInfoById(FLOOR_ACC, TutorialManager::SHOWN_DECORATION)
                             : nullptr;
  if (!task) return 0;
  const rules::Amount price = task->getPrice();
  // Below zero when the player has more than enough: a price of 3000 with 1200 at hand gives 1800,
  // with 3500 it gives -500. So callers have to test for more than 0.
  return price.count - player().getBalance(price.good);
}

}  // namespace

TutorialManager::TutorialManager() : TutorialSteps(COURSE) {}

// --- What has to wait ---

bool TutorialManager::checkTutorial() const {
  // Null when there is no restaurant of the player's yet; then only the first floor's tutorial
  // counts.
  const Restaurant* own = ownRestaurant();
  const bool isUpstairs = own && own->shownFloor == 1;
  // The first tutorial holds things back on both floors, the upper one only while its floor is
  // shown.
  const bool waits =
      !isTutorialCompleted() || (isUpstairs && !m_kelpmoor->cafeTutorialManager->isTutorialCompleted());
  // The player gets a message with each call that returns true, so this is no query to be made in
  // passing.
  if (waits) tellToFinish();
  return waits;
}

bool TutorialManager::refuses(int firstStep, int lastStep) const {
  // The order matters, as checkTutorial() speaks to the player: it is reached only once the step's
  // own range has been ruled out. With refuses(2, 4), an active step 3 goes through in silence;
  // step 5, or a step 3 that isn't active, is told to finish first. When the first tutorial is
  // over nothing is refused here, even if the one upstairs isn't.
  return !isTutorialCompleted() && !(active && step >= firstStep && step <= lastStep) && checkTutorial();
}

// --- Its steps ---

const CharacterInfo* TutorialManager::teacher() const {
  // Without the oven there is no teacher, and the popup leaves the portrait out.
  return basicOven() ? basicOven()->chef.get() : nullptr;
}

// A player may have what a step is about, or may lack what it takes.
void TutorialManager::prepareStep() {
  // Taken without a check, so the own floor has to exist before a step is prepared.
  const Shop& floor = *ownFloor();
  tutorialOvenPlaced = tutorialFloorAccPlaced = false;  // the game may have begun anew in the middle of it
  // The branches exclude one another, and each stands for a step at which the player could get
  // stuck or would have nothing left to do.
  if (rules::isDishReadyAtOnce(step)) {
    if (CookingInfo* dish = basicOven() ? basicOven()->getCookingInfo(0) : nullptr) {
      // Only ever brought forward: at server time 400 an end of 500 becomes 400, while one of 300
      // stays.
      dish->endTime = std::min(dish->endTime, m_kelpmoor->userManager->getServerTimeSecs());
    } else {
      // Also when the oven itself is missing. The step is set back by one without a word to the
      // server.
      --step;  // it's gone: first another one
    }
  } else if (step == rules::COOK_SECOND_DISH && basicOven() && basicOven()->getEmptySlot() < 0) {
    // With no slot free a second dish can't be cooked, so this step is passed over. The request
    // for the storage step goes out before stepDone() moves on.
    tutorialComplete(rules::FILL_STORAGE);  // or the server would have the player wait for the dish
    stepDone(rules::COOK_SECOND_DISH);
  } else if (step == rules::HIRE_CHEF && floor.ovenList.size() > 1) {
    // The oven that the restaurant begins with is the one; a second means that a chef has been
    // hired already.
    stepDone(rules::HIRE_CHEF);
  } else if (step == rules::BUY_DECORATION && hasDecoration(floor)) {
    stepDone(rules::BUY_DECORATION);
  } else if (step == rules::DRAW_LOT) {
    // Set and not added: there is one free draw for this step, even if the player has used up the
    // day's.
    player().freeGacha = 1;
  }
}

// Tutorial calls this through the base class after giving the reward, so the popup needn't know of
// the piles. They are started after the base class has done its part.
void TutorialManager::completed() {
  TutorialSteps::completed();
  m_kelpmoor->myShop->TreasureInit();
}

bool TutorialManager::isTaskBought() const {
  // Both have to hold: a thing that is the task but still unpaid doesn't count.
  const auto isIt = [](const auto& item) { return item->isTutorialTask() && !item->isUnpaid; };
  const Shop& floor = *ownFloor();
  // One match in either list is enough, whichever of the two steps is the present one.
  return std::ranges::any_of(floor.ovenList, isIt) || std::ranges::any_of(floor.floorAccList, isIt);
}

void TutorialManager::endFurnishing() {
  // Also when the player has sold it again, or given up a second one.
  if (isTaskPlaced() || isTaskBought()) stepDone(step);
  // Cleared whether the step was done or not; a flag left standing would keep the hand away at the
  // next step.
  tutorialOvenPlaced = tutorialFloorAccPlaced = false;
}

// Who has spent it on something else hears once how there will be more, and nothing points to the shop yet.
bool TutorialManager::waitsForGold() {
  const double missing = missingForTask(step);
  // Stores the present state and returns the former one, which makes the message come once for
  // each shortage. If 500 are missing for the first time, the former state is false and the player
  // is told; the next call finds true and is silent. Once there is enough, false is stored, and a
  // later shortage is told again.
  const bool isNew = !std::exchange(m_waitsForGold, missing > 0);
  if (missing > 0 && isNew)
    tell(tr(
        "{}골드가 더 필요합니다.\n\n요리를 만들어 진열대로 옮겨 주세요.\n손님들이 먹은 만큼 골드를 냅니다.",
        "You need {} more Gold.\n\nCook, and carry the dishes to the food tables:\nguests pay for what "
        "they eat.",
        missing));
  return missing > 0;
}

// The tests go from what forbids a hand to what is most particular, and the first that fits wins.
HandPlace TutorialManager::placeOnMap() {
  const Shop& floor = *ownFloor();
  if (isTaskPlaced()) return {};  // and about to be saved
  // Asked after the check for a placed item, so that a player who has already set it up hears
  // nothing of missing gold. This call may open a message.
  if (waitsForGold()) return {};
  // A menu that has something to point at goes before anything on the map; an empty place means
  // that the map's turn has come.
  if (const HandPlace menus = statusBar()->taught(); menus.on) return menus;
  // If the storage isn't there, the hand falls back to the oven below, as it does for a missing
  // lottery machine.
  if (step == rules::SERVE_FROM_STORAGE && floor.foodStorage) return floor.foodStorage->taught();
  if (step == rules::DRAW_LOT && floor.lotteryMachine) return floor.lotteryMachine->taught();
  return basicOven() ? basicOven()->taught() : HandPlace();
}
