/*
 * Keeps a chef in step with their oven. In each frame process takes the boost from it and, while
 * the floor is shown, goes through the cookings, finishes those whose time is up and sets the
 * status that follows. setStatus picks the figure and passes the status on to the oven, while loop
 * callbacks between stand and setCare add the stirring. The id decides gender and voice, and
 * costumes go by the gender, so setId has to come before setCostume.
 */
#include "character/chef/ChefInfo.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "character/chef/UpgradeChef.h"
#include "common/QtUtil.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/OvenDeco.h"
#include "engine/skeleton/Skeleton.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

namespace {

// By id.
constexpr int GENDERS[] = {FEMALE, MALE, FEMALE, MALE, FEMALE, FEMALE, MALE, MALE, FEMALE};
constexpr const char* VOICES[] = {"guest_w_best",     "chef_m_ok",        "chef_w_ok",
                                  "chef_m_yeschef",   "chef_w_ok2",       "guest_w_amazing2",
                                  "guest_m_thankyou", "guest_m_delicious"};
constexpr const char* OTHER_VOICE = "chef_w_ok";
// The second floor has its own fifth chef, and none after.
constexpr int LAST_CAFE_CHEF = 5;
constexpr const char* LAST_CAFE_VOICE = "guest_m_delicious";

}  // namespace

// On the second floor the gender alternates with the number: id 4 gives 1, id 5 gives 0. Elsewhere
// the table decides, and a number outside it, such as 9, gives a man.
void ChefInfo::setId(int number) {
  id = number;
  const bool isKnown = id >= 0 && id < static_cast<int>(std::size(GENDERS));
  gender = getFloor() == 1 ? 1 - id % 2 : isKnown ? GENDERS[id] : MALE;
}

bool ChefInfo::setCostume(const Costume& worn, int) {
  return CharacterInfo::setCostume(worn, gender);
}

bool ChefInfo::checkMasterRecipeOpen() const {
  const CookBookInfoManager& books = *oven->getShop()->restaurant->recipes;
  return books.getMasterStars(getId()) >= CookBookInfoManager::MASTER_STARS;
}

void ChefInfo::setUpgrade(int delay) {
  CharacterInfo::setUpgrade(delay);
  count(Action::OPEN_RECIPES, {.floor = getFloor()});
}

// --- At the oven ---

void ChefInfo::setBoost(double start, double end) {
  boosted = end > 0;
  boostStartTime = start;
  boostEndTime = end;
}

void ChefInfo::resetPosition() {
  if (oven) standOn(oven->getChefPos(), oven->direction);
}

// In a loop, at whose end they may have something else to do.
void ChefInfo::stand() {
  if (engine::TrackEntry* entry = play(shownFigure(), "stand")) entry->onLoop({this, &ChefInfo::setCare});
}

void ChefInfo::setStatus(int next) {
  status = next;
  if (!oven) return;
  makeFigures();
  resetPosition();
  if (status == COOKING) {
    // Before the oven they turn to it, behind it they are seen from the front anyway.
    showFigure(!oven->isChefAtFront());
    stand();
  } else if (!front.isVisible() && !back.isVisible()) {
    // Reached only when neither figure is seen yet. A chef who was cooking is turned to the front
    // by setCare instead, when their loop ends.
    showFigure(true);
    stand();
  }
  oven->setStatus(status);
}

// Once cooking is over, the front figure stands without a callback, which ends the chain until
// stand is called again.
void ChefInfo::setCare() {
  if (status != COOKING) {
    showFigure(true);
    play(front, "stand");
  } else if (QtUtil::MakeRand(0, 3) == 2) {
    if (engine::TrackEntry* after = playOnce("care", "stand")) after->onLoop({this, &ChefInfo::setCare});
    oven->stir();
  }
}

// --- One frame ---

void ChefInfo::process() {
  if (!oven) return;
  boosted = oven->isBoosted();
  oven->drawBoost(boosted);
  if (!isFloorShown()) return;
  processTraining();
  oven->placeBalloons();
  processCookings();
}

// The first cooking still running ends the search and outweighs those finished before it: with one
// just done and the next running, READY is replaced by COOKING. If none is in progress, the status
// stays as it was.
void ChefInfo::processCookings() {
  int next = status;
  for (std::size_t i = 0; i < oven->cookings.size(); ++i) {
    if (oven->cookings[i]->status != CookingInfo::COOKING) continue;
    if (isStillCooking(i)) {
      next = COOKING;
      break;
    }
    oven->finishCooking(static_cast<int>(i));
    next = READY;
  }
  if (next != status) setStatus(next);
}

bool ChefInfo::isStillCooking(std::size_t index) const {
  const int left = oven->getTimeLeft(*oven->cookings[index]);
  // The server is told when a cooking is done, and it can't be while it answers something else.
  if (left <= 0 && !m_kelpmoor->isSpinnerEnabled()) return false;
  if (index > 0) return true;
  const int whole = oven->getWork(0);
  // With 30 left of 120 the progress is 0.75; more left than the whole gives 0, and a whole of 0
  // gives 1.
  oven->drawCookingTimer(
      left, whole > 0 ? std::max(1 - static_cast<float>(left) / static_cast<float>(whole), 0.0F) : 1);
  return true;
}

// --- The player ---

void ChefInfo::playEffect() const {
  const char* voice = id >= 0 && id < static_cast<int>(std::size(VOICES)) ? VOICES[id] : OTHER_VOICE;
  // On the second floor id 5 has a voice of its own, and higher ids are silent.
  if (getFloor() == 1 && id >= LAST_CAFE_CHEF) voice = id == LAST_CAFE_CHEF ? LAST_CAFE_VOICE : nullptr;
  if (voice) m_kelpmoor->qtUtil->playEffect(voice);
}

void ChefInfo::showCharacterInfo(bool show) {
  if (show) playEffect();
  CharacterInfo::showCharacterInfo(show);
}

void ChefInfo::characterClicked() {
  if (!shop->restaurant->isOwn) {
    showCharacterInfo(true);
  } else {
    playEffect();
    openPopup<UpgradeChef>(this);
  }
}
