/*
 * Takes the player to a friend's restaurant and back. A journey first reports earned gold, then
 * asks for the friend, and opens the friend's scene over the home scene once the answer is there.
 * One Visit mode on the home restaurant lasts for the whole outing, even when the player goes from
 * friend to friend, so the time away is counted from the first departure. When it ends, the home
 * is drawn anew and the sales of that time are settled with the server.
 */
#include "social/Visit.h"

#include <vector>

#include "Kelpmoor.h"
#include "effect/NumberInfo.h"
#include "engine/Host.h"
#include "franchise/FrManager.h"
#include "network/Request.h"
#include "shop/MyShop.h"
#include "shop/Report.h"
#include "shop/Restaurant.h"
#include "shop/StatusBar.h"
#include "social/FriendManager.h"
#include "social/FriendMap.h"
#include "social/FriendShop.h"
#include "user/SaveReason.h"
#include "user/UserManager.h"

namespace {

SaveReason saveReasonOf(VisitFrom from) {
  switch (from) {
    case VisitFrom::FRIEND_MAP:
      return SaveReason::VISIT_FROM_FRIEND_MAP;
    case VisitFrom::REQUESTS:
      return SaveReason::VISIT_FROM_REQUESTS;
    case VisitFrom::BLOCKED:
      return SaveReason::VISIT_FROM_BLOCKED;
    case VisitFrom::SEARCH:
      return SaveReason::VISIT_FROM_SEARCH;
    case VisitFrom::NEIGHBOURS:
      return SaveReason::VISIT_FROM_NEIGHBOURS;
    case VisitFrom::NOTES:
      return SaveReason::VISIT_FROM_NOTES;
    case VisitFrom::CLUB_MEMBERS:
      return SaveReason::VISIT_FROM_CLUB_MEMBERS;
    case VisitFrom::CLUB_CHAT:
      return SaveReason::VISIT_FROM_CLUB_CHAT;
    case VisitFrom::CLUB_REQUESTS:
      return SaveReason::VISIT_FROM_CLUB_REQUESTS;
  }
  // Reached only by a value outside the enumeration. The switch has no default, so a compiler can
  // warn when a new origin is left out.
  return SaveReason::IN_PLAY;
}

// On the way there.
class Journey : public engine::Object {
 public:
  Journey(int userId, VisitFrom from, int index) : m_userId(userId), m_from(from), m_index(index) {}

  void begin() {
    // With less than one gold earned there is nothing to report, and the friend is asked for at
    // once. Otherwise that waits for the answer to the report.
    if (player().getEarnGold() < 1) return getFriendInfo();
    askServer(m_kelpmoor->userManager->updateShop(saveReasonOf(m_from)), this, &Journey::getFriendInfo);
  }

 private:
  void getFriendInfo() {
    askServer(m_kelpmoor->friendManager->getFriendInfo(m_userId), this, &Journey::onFriendInfoCompleted,
              Wait::ASKING);
  }

  // Whoever can't be visited any more, as their account is gone, is no reason to begin anew. The player may
  // be between two friends; then they are back.
  void onFriendInfoCompleted(const Request& answered) {
    if (m_kelpmoor->m_bExit) return;  // the game begins anew, after a long pause
    if (answered.isGranted()) return arrive();
    // A Visit without a friend's shop means that the last friend was left and the next one can't
    // be shown, so the outing ends here.
    if (Visit* visit = Visit::current(); visit && !m_kelpmoor->friendShop) visit->end();
    answered.tellFailure();
  }

  void arrive() {
    m_kelpmoor->friendManager->friendInfo->index = m_index;
    const engine::Ref<Visit> before = Visit::current();
    Restaurant* home = ownRestaurant();
    // Entered only when the player comes from home. On the way from one friend to another the old
    // Visit goes on, with its first origin and leave time.
    if (!before) home->enter<Visit>(m_from);
    if (engine::Scene* there = FriendShop::scene()) {
      engine::host().pushScene(there);
    } else {
      // No scene could be made for the friend, so the visit that was just entered or still went on
      // is ended.
      Visit::current()->end();
    }
  }

  const int m_userId;
  const VisitFrom m_from;
  const int m_index;
};

}  // namespace

void Visit::to(int userId, VisitFrom from, int index) {
  engine::make<Journey>(userId, from, index)->begin();
}

// Null when there is no restaurant yet, or when it is in another mode.
Visit* Visit::current() {
  const Restaurant* home = ownRestaurant();
  return home ? home->mode<Visit>() : nullptr;
}

bool Visit::init(VisitFrom begun) {
  m_kelpmoor->m_bVisiting = true;
  from = begun;
  // The server's clock is used here and in sellMeanwhile, so changing the device's clock doesn't
  // alter the time away.
  m_leaveTime = m_kelpmoor->userManager->getServerTimeSecs();
  m_kelpmoor->frManager->resetWarInterval();
  return true;
}

// Without an open friend's shop this does nothing, so goHome can call it in any case. The gold
// must be settled while the shop is still there, before the pointer is cleared.
void Visit::leaveFriend() {
  if (!m_kelpmoor->friendShop) return;
  // What still flies is the player's.
  m_kelpmoor->friendShop->checkGoldList();
  m_kelpmoor->friendShop = nullptr;
  engine::host().popScene();
}

void Visit::goHome() {
  leaveFriend();
  end();
}

void Visit::end() {
  // Leaving the mode may drop the last other reference to this object, and its members are still
  // needed below.
  const engine::Ref<Visit> untilDone = this;
  m_kelpmoor->m_bVisiting = false;
  leave();
  // What the player has been given there, or has paid.
  statusBar()->draw();
  if (openedPopup<FriendMap>()) {
    FriendMap::playBackground();
  } else {
    ownFloor()->playBackground();
  }
  // The list is taken beforehand and holds weak references, since a popup may close itself or
  // others when it hears of the return.
  const std::vector<engine::Weak<Popup>> waiting = openPopups();
  for (const auto& popup : waiting) {
    if (popup) popup->playerReturns();
  }
  sellMeanwhile();
}

void Visit::sellMeanwhile() {
  constexpr std::int64_t shortest = 60;
  UserManager& users = *m_kelpmoor->userManager;
  player().duration = static_cast<std::int64_t>(users.getServerTimeSecs() - m_leaveTime);
  // The duration is stored even for a short trip, but under 60 seconds nothing is sold: 59 ends
  // here, 60 goes on.
  if (player().duration < shortest) return;
  const auto* sold = engine::create<Report>();
  // Tips from friends are left out: a total of 500 with 80 in tips gives 420.
  m_gold = static_cast<int>(sold->totalGold() - sold->friendTip);
  if (m_gold < 1) return;
  askServer(users.checkOffSales(sold->kitchen.guestCnt, sold->cafe.guestCnt, sold->kitchen.guestPerMin,
                                static_cast<long>(sold->sellTime)),
            this, &Visit::onCheckOffSalesCompleted);
}

// The gold is added only now that the server has answered. The amount waited in m_gold, and the
// floor may be gone in the meantime.
void Visit::onCheckOffSalesCompleted() {
  Shop* home = ownFloor();
  if (!home) return;
  NumberInfo::show(home, rules::GOLD, m_gold);
  home->addGold(m_gold);
}
