#include "social/FriendRecommend.h"

#include <utility>

#include "Kelpmoor.h"
#include "shop/Feature.h"
#include "shop/StatusBar.h"
#include "social/NeighborItemInfo.h"
#include "social/Visit.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/TutorialPointer.h"

namespace {

constexpr int ASK_A_PLAYER = 10;
constexpr int COME_BACK = 11;

constexpr NeighborItemInfo::Category LISTS[] = {NeighborItemInfo::LATEST_LOGIN, NeighborItemInfo::SAME_LEVEL};
constexpr int SAME_LEVEL = 1;

bool isInTutorial(int step) {
  return m_kelpmoor->tutorialManager->checkTutorial(step);
}

}  // namespace

const Feature& friendRecommendFeature() {
  static constexpr MenuButton buttons[] = {{.selector = "socialRecommendClicked",
                                            .pressed = [] { openPopup<FriendRecommend>(); },
                                            .firstStep = ASK_A_PLAYER,
                                            .lastStep = ASK_A_PLAYER}};
  static constexpr Feature feature{.buttons = buttons};
  return feature;
}

bool FriendRecommend::init() {
  if (!read("ccb/social/friendRecommend.ccbi")) return false;
  m_tabs = engine::make<Tabs>(std::vector{button("btnRecentLogin"), button("btnSameLevel")},
                              engine::Callback<int>(this, &FriendRecommend::tabPressed));
  return true;
}

void FriendRecommend::show(engine::Node* over) {
  NeighborList::show(over);
  tabPressed(isInTutorial(ASK_A_PLAYER) ? SAME_LEVEL : 0);
}

void FriendRecommend::closeClicked() {
  StatusBar* bar = statusBar();
  if (bar && isInTutorial(ASK_A_PLAYER)) bar->setTutorialPointer();
  if (isInTutorial(COME_BACK)) m_kelpmoor->tutorialPointer()->hidePointer();
  NeighborList::closeClicked();
}

void FriendRecommend::process() {
  const bool isAway = Visit::current();
  if (std::exchange(m_isAway, isAway) && !isAway) setTutorialPointer();
}

void FriendRecommend::tabPressed(int tab) {
  m_tabs->choose(tab);
  showList(tab);
}

Request* FriendRecommend::ask(int which) {
  return m_kelpmoor->friendManager->getNeighborList(0, LISTS[which]);
}

engine::ListCell* FriendRecommend::rowOf(FriendInfo* player) {
  return engine::create<NeighborItemInfo>(player, LISTS[shownList()]);
}

void FriendRecommend::listed(int /*count*/) {
  setTutorialPointer();
}

void FriendRecommend::setTutorialPointer() const {
  if (isInTutorial(ASK_A_PLAYER) && shownList() == SAME_LEVEL) {
    const auto shown = rows<NeighborItemInfo>();
    if (!shown.empty()) shown.front()->pointToVisit();
  } else if (isInTutorial(COME_BACK)) {
    m_kelpmoor->tutorialPointer()->showPointer(button("btnClose"));
  }
}
