/*
 * Offers two server lists of possible friends under two tabs, and leads the tutorial's hand
 * through the friendship step. The tab index is also the index into LISTS: categoryClicked hands
 * it to showList, and ask and rowOf turn it into a category. The hand is led first to the right
 * tab, then to a row's visit button, and during the visit to the invite button of the friend bar.
 */
#include "social/FriendRecommend.h"

#include "Kelpmoor.h"
#include "shop/Feature.h"
#include "social/FriendBar.h"
#include "social/FriendShop.h"
#include "social/NeighborItemInfo.h"
#include "tutorial/TutorialManager.h"

namespace {

// In the order of the buttons given to Tabs in init; a new list needs a button at the same index.
constexpr NeighborItemInfo::Category LISTS[] = {NeighborItemInfo::LATEST_LOGIN, NeighborItemInfo::SAME_LEVEL};
// An index into LISTS and not the category of the same name, which has to be written with
// NeighborItemInfo.
constexpr int SAME_LEVEL = 1;

bool isInTutorial() {
  return m_kelpmoor->tutorialManager->checkTutorial(rules::ASK_FOR_FRIENDSHIP);
}

}  // namespace

const Feature& friendRecommendFeature() {
  static constexpr MenuButton buttons[] = {{.selector = "socialRecommendClicked",
                                            .pressed = [] { openPopup<FriendRecommend>(); },
                                            .firstStep = rules::ASK_FOR_FRIENDSHIP,
                                            .lastStep = rules::ASK_FOR_FRIENDSHIP}};
  static constexpr Feature feature{.buttons = buttons};
  return feature;
}

bool FriendRecommend::init() {
  if (!read("ccb/social/friendRecommend.ccbi")) return false;
  m_tabs = engine::make<Tabs>(std::vector{button("btnRecentLogin"), button("btnSameLevel")},
                              engine::Callback<int>(this, &FriendRecommend::categoryClicked));
  return true;
}

void FriendRecommend::show(engine::Node* over) {
  NeighborList::show(over);
  // The tutorial starts on tab 1, where taught() wants the player, and everybody else on tab 0.
  categoryClicked(isInTutorial() ? SAME_LEVEL : 0);
}

// The visit is checked first, since this popup goes on teaching while the friend's restaurant is
// in front. There the hand shows nothing once the invite button is missing or disabled.
HandPlace FriendRecommend::taught() {
  if (!isInTutorial()) return {};
  if (const FriendShop* visited = m_kelpmoor->friendShop) {
    const auto* invite = visited->bar->find<engine::Button>("btnInvite");
    return invite && invite->isEnabled() ? visited->bar->wayTo("btnInvite") : HandPlace();
  }
  if (shownList() != SAME_LEVEL) return button("btnSameLevel");
  const auto shown = rows<NeighborItemInfo>();
  if (shown.empty()) return {};
  shown.front()->setZ(1);  // the hand reaches over the next row
  return shown.front()->placeToVisit();
}

HandPlace FriendRecommend::wayOut() {
  const FriendShop* visited = m_kelpmoor->friendShop;
  return visited ? visited->bar->wayTo("btnHome") : NeighborList::wayOut();
}

void FriendRecommend::categoryClicked(int tab) {
  m_tabs->choose(tab);
  showList(tab);
}

Request* FriendRecommend::ask(int which) {
  return m_kelpmoor->friendManager->getNeighborList(0, LISTS[which]);
}

engine::ListCell* FriendRecommend::rowOf(FriendInfo* player) {
  return engine::create<NeighborItemInfo>(player, LISTS[shownList()]);
}
