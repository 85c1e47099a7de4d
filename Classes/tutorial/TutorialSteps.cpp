#include "tutorial/TutorialSteps.h"

#include <algorithm>
#include <ranges>

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "engine/Host.h"
#include "engine/input/Input.h"
#include "engine/system/Settings.h"
#include "franchise/FrChat.h"
#include "network/RequestFields.h"
#include "shop/BubblePopup.h"
#include "shop/MapView.h"
#include "shop/Notices.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/StatusBar.h"
#include "tutorial/CafeTutorialManager.h"
#include "tutorial/Tutorial.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/TutorialPointer.h"

namespace {

// The player may have moved the map, so that the place is out of sight or under a bar. Under a finger the map
// stays: it may carry a dish to what it sees there.
void bringIntoView(const HandPlace& place, TutorialPointer& hand) {
  if (engine::host().input().isTouched()) return;
  constexpr int untilBack = 100;  // frames that the player may look around elsewhere
  const engine::Vec2 point = place.on->toScreen(place.at);
  const bool isFree = isInFreeView(point);
  hand.framesAway = isFree ? 0 : hand.framesAway + 1;
  if (isFree || (place.on == hand.target() && hand.framesAway <= untilBack)) return;
  bringIntoFreeView(*ownFloor()->shopLayer(), point);
}

// What lies over it: a small popup closes, and out of the chat the hand shows the way.
HandPlace uncovered(const HandPlace& place) {
  const engine::Node* over = engine::host().input().takerAt(place.on->toScreen(place.at));
  for (; over && over != place.on; over = over->parent()) {
    if (const auto* chat = dynamic_cast<const FrChat*>(over)) return chat->wayOut();
    if (!dynamic_cast<const BubblePopup*>(over)) continue;
    deletePopup();
    break;
  }
  return place;
}

}  // namespace

// --- Its steps ---

void TutorialSteps::awaitPopup(int delay) {
  active = false;
  Notices& notices = *m_kelpmoor->notices;
  if (isTutorialCompleted() || notices.has(course.notice)) return;
  notices.add(course.notice,
              [this] {
                endTutorial();
                if (isWelcomed()) {
                  openPopup<Tutorial>(this);
                } else {
                  openPopup<Opening>(this);
                }
              },
              {.delay = delay});
}

bool TutorialSteps::isWelcomed() const {
  return step > 0 || engine::host().settings().getInt(course.welcomed) != 0;
}

void TutorialSteps::welcomeAnswered() {
  constexpr int untilFirstStep = 10;  // quiet frames
  engine::Settings& saved = engine::host().settings();
  saved.setInt(course.welcomed, 1);
  saved.save();
  awaitPopup(untilFirstStep);
}

void TutorialSteps::startTutorial() {
  active = true;
  m_isDone = false;
  prepareStep();
}

void TutorialSteps::endTutorial() {
  active = m_isDone = false;
  m_kelpmoor->tutorialPointer()->hidePointer();
}

void TutorialSteps::stepDone(int which) {
  constexpr int untilPopup = 20;  // quiet frames
  if (!checkTutorial(which)) return;
  ++step;
  m_isDone = true;
  awaitPopup(untilPopup);
}

void TutorialSteps::tellNext(RequestFields& fields, int which) const {
  if (checkTutorial(which)) fields.add("tutorial", which + 1);
}

Request* TutorialSteps::tutorialComplete(int next) {
  return sendSigned(course.opcode, RequestFields().user().needed().add("tutorial", next));
}

void TutorialSteps::tellToFinish() {
  tell(tr("먼저 튜토리얼을 끝내야 합니다.", "You need to finish the tutorial."));
}

// --- The hand ---

void TutorialSteps::pointHand() {
  const auto isShown = [](const TutorialSteps& one) { return one.active || one.m_isDone; };
  TutorialSteps& first = *m_kelpmoor->tutorialManager;
  TutorialSteps& cafe = *m_kelpmoor->cafeTutorialManager;
  if (!statusBar() || !(isShown(first) || isShown(cafe))) return;
  HandPlace place = (isShown(first) ? first : cafe).nextPlace();
  TutorialPointer& hand = *m_kelpmoor->tutorialPointer();
  if (place.on) {
    const engine::Node* map = ownFloor()->shopLayer();
    if (place.on == map || place.on->isBelow(map)) bringIntoView(place, hand);
    place = uncovered(place);
  }
  hand.showPointer(place);
}

HandPlace TutorialSteps::nextPlace() {
  for (const auto& popup : std::views::reverse(openPopups())) {
    if (!popup) continue;
    const HandPlace place = active ? popup->taught() : HandPlace();
    // A row of a list may be out of sight.
    if (place.on && place.on->isRunning()) return place;
    // A tap anywhere closes a small one.
    if (dynamic_cast<const BubblePopup*>(popup.get())) continue;
    return popup->wayOut();
  }
  if (!active) return {};
  if (Mode* mode = ownRestaurant()->mode()) return mode->taught();
  const StatusBar& bar = *statusBar();
  return bar.uiMode() == StatusBar::UI_ALL ? placeOnMap() : bar.find("btnUi");
}
