/*
 * Shows one mission as a row and handles its two buttons. For the go button, wayTo turns the
 * mission's type into an action or into nothing, which decides both whether the button is enabled
 * and what a press does. A claim goes to the server first; only onClaimCompleted marks the mission
 * as paid, has the screen redraw its claim buttons and gives the reward.
 */
#include "mission/MissionItemInfo.h"

#include <functional>

#include "Kelpmoor.h"
#include "cafe/Stair.h"
#include "character/server/ServerInfo.h"
#include "common/Option.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "deco/CashierDeco.h"
#include "deco/DecoShop.h"
#include "deco/OvenDeco.h"
#include "foodStorage/FoodStorage.h"
#include "mission/Mission.h"
#include "mission/MissionManager.h"
#include "network/Request.h"
#include "rules/Goals.h"
#include "setting/Setting.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/StatusBar.h"
#include "user/Rewards.h"

namespace {

using Way = std::function<void()>;

// Goes the way of a button in the status bar by calling its handler as if it had been released
// inside. There is no way without the bar, the button or a handler. The button is held by a plain
// pointer, so use the way at once and don't store it.
Way toButton(const char* name) {
  auto* button = statusBar() ? statusBar()->find<engine::Button>(name) : nullptr;
  if (!button || !button->handler()) return nullptr;
  return [button] { button->handler()(button, engine::ButtonEvent::ReleaseInside); };
}

Way toShelf(DecoShop::Tab tab, int shelf) {
  return [=] { openPopup<DecoShop>(tab, shelf); };
}

Way toTraining(CharacterInfo* who) {
  return [who] { who->characterClicked(); };
}

// Opens what the player needs for it. Nothing while the game has no such screen, and when nobody is there.
Way wayTo(const MissionInfo& mission) {
  const Shop* floor = ownFloor();
  if (!floor) return nullptr;
  switch (mission.type) {
    case rules::MISSION_GREETING:
    case rules::MISSION_PHOTO:
      return toButton("btnLevel");
    case rules::MISSION_LINKED_ACCOUNT:
      return [] { openPopup<Setting>(Setting::ACCOUNT); };
    case rules::MISSION_GRADE_TEST:
      return toButton("btnGrade");
    // One trained character is enough for these missions, so the way leads to the first in the
    // list.
    case rules::MISSION_TRAINED_CHEF:
      return floor->ovenList.empty() ? nullptr : toTraining(floor->ovenList.front()->chef);
    case rules::MISSION_TRAINED_SERVER:
      return floor->serverList.empty() ? nullptr : toTraining(floor->serverList.front());
    case rules::MISSION_TRAINED_CASHIER:
      return floor->cashierList.empty() ? nullptr : toTraining(floor->cashierList.front()->cashier);
    case rules::MISSION_FOOD_STORAGE:
      // The cast gives both branches one type; a lambda with a capture and nullptr have none in
      // common.
      return floor->foodStorage ? Way([storage = floor->foodStorage.get()] { FoodStorage::open(storage); })
                                : nullptr;
    case rules::MISSION_GOOD_FOOD_TABLE:
      return toShelf(DecoShop::KITCHEN, FOOD_TABLE.category);
    case rules::MISSION_CHEFS:
      return toShelf(DecoShop::KITCHEN, OVEN.category);
    case rules::MISSION_CASHIERS:
      return toShelf(DecoShop::KITCHEN, CASHIER.category);
    case rules::MISSION_SERVERS:
      return toShelf(DecoShop::KITCHEN, SERVER.category);
    case rules::MISSION_PET:
      return toShelf(DecoShop::KITCHEN, PET_HOUSE.category);
    case rules::MISSION_GOOD_SEAT:
      return toShelf(DecoShop::ROOM, TABLE.category);
    case rules::MISSION_SIZE:
      return toShelf(DecoShop::SURROUNDINGS, DecoShop::EXPANSIONS);
    // A type without a case, such as the social level, ends here and its row gets a disabled go
    // button.
    default:
      return nullptr;
  }
}

}  // namespace

bool MissionItemInfo::init(Mission* screen, MissionInfo* mission) {
  m_screen = screen;
  m_mission = mission;
  if (!read("ccb/achievement/missionItem.ccbi",
            engine::Bindings()
                .selector("claimClicked", this, &MissionItemInfo::claimClicked)
                .selector("goClicked", this, &MissionItemInfo::goClicked)))
    return false;
  label("labelTitle")->setText(mission->getTitle());
  label("labelDescription")->setText(mission->getDescription());
  // Missions are numbered from 0 but shown from 1, so number 0 reads 1.
  m_kelpmoor->qtGraphics->drawNumber(NumberType::LARGE_WHITE, engine::Align::Center, 63, 68, mission->no + 1,
                                     root());
  drawInfo();
  drawReward();
  return true;
}

void MissionItemInfo::drawInfo() const {
  const bool isDone = m_kelpmoor->missionManager->checkCompleted(m_mission);
  for (const char* claim : {"btnClaim", "labelClaim"}) node(claim)->setVisible(isDone);
  for (const char* go : {"btnGo", "labelGo"}) node(go)->setVisible(!isDone);
  button("btnGo")->setEnabled(wayTo(*m_mission) != nullptr);
}

void MissionItemInfo::drawClaim() const {
  button("btnClaim")->setEnabled(m_mission->claimed == 0);
}

void MissionItemInfo::drawReward() const {
  // Only the sign differs for a social mission; the amount of experience stands in the same place.
  const bool isSocial = m_mission->type == rules::MISSION_SOCIAL_LEVEL;
  node("sprExp")->setVisible(!isSocial);
  node("sprSocialExp")->setVisible(isSocial);
  const int y = static_cast<int>(label("labelRewards")->y());
  for (const auto& [x, amount] :
       {std::pair(690, m_mission->cash), std::pair(775, m_mission->gold), std::pair(955, m_mission->exp)})
    m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Left, x, y, amount,
                                       node("layerNumber"));
}

void MissionItemInfo::claimClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event)) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  askServer(m_kelpmoor->missionManager->missionReward(m_mission), this, &MissionItemInfo::onClaimCompleted);
}

void MissionItemInfo::onClaimCompleted() {
  // The claimed mission leaves the open ones, so the number seen falls with it. From 5 open and 5
  // seen both go to 4; were it left at 5, the next mission to open would make 5 > 5 and not be
  // shown as new.
  --m_kelpmoor->option->mission;
  m_kelpmoor->option->saveOption();
  // Has to be set before the redraw, since drawClaim enables the button by it.
  m_mission->claimed = 1;
  if (m_screen) m_screen->drawClaims();
  m_kelpmoor->qtUtil->playEffect("gift_open");
  const bool isSocial = m_mission->type == rules::MISSION_SOCIAL_LEVEL;
  give(ownFloor(), {{rules::VIRORU, m_mission->cash},
                    {rules::GOLD, m_mission->gold},
                    {isSocial ? rules::SOCIAL_EXP : rules::EXP, m_mission->exp}});
}

void MissionItemInfo::goClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event)) return;
  // Worked out anew, as the floor may have changed since the row was drawn. It is a local copy,
  // because closing the list may take this row away; nothing after that touches its members.
  const Way go = wayTo(*m_mission);
  if (m_screen) m_screen->closeClicked();
  // The list closes even so, but calling an empty function would throw.
  if (!go) return;
  // Missions are about the first floor.
  ownFloor()->thing<Stair>()->goDown();
  go();
}
