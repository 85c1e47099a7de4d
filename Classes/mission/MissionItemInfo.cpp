#include "mission/MissionItemInfo.h"

#include <functional>

#include "Kelpmoor.h"
#include "common/Option.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "deco/FloorAcc.h"
#include "foodStorage/FoodStorage.h"
#include "mission/Mission.h"
#include "mission/MissionManager.h"
#include "network/Request.h"
#include "rules/Goals.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/StatusBar.h"
#include "user/Rewards.h"

namespace {

// The button of the status bar behind which a mission can be done.
const char* buttonTo(int missionType) {
  switch (missionType) {
    case rules::MISSION_GREETING:
    case rules::MISSION_PHOTO:
    case rules::MISSION_LINKED_ACCOUNT:
      return "btnLevel";
    case rules::MISSION_GRADE_TEST:
      return "btnGrade";
    case rules::MISSION_GOOD_FOOD_TABLE:
    case rules::MISSION_GOOD_SEAT:
    case rules::MISSION_SIZE:
    case rules::MISSION_CHEFS:
    case rules::MISSION_SERVERS:
    case rules::MISSION_CASHIERS:
    case rules::MISSION_PET:
      return "btnDeco";
    default:
      return nullptr;
  }
}

// Opens what the player needs for it. Nothing while the game has no such screen: that of the training, and
// those whose button is grey.
std::function<void()> wayTo(const MissionInfo& mission) {
  FloorAcc* storage = ownFloor() ? ownFloor()->foodStorage.get() : nullptr;
  if (mission.type == rules::MISSION_FOOD_STORAGE && storage)
    return [storage] { FoodStorage::open(storage); };
  const char* name = buttonTo(mission.type);
  auto* button = name && statusBar() ? statusBar()->find<engine::Button>(name) : nullptr;
  if (!button || !button->handler()) return nullptr;
  return [button] { button->handler()(button, engine::ButtonEvent::ReleaseInside); };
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
  m_kelpmoor->qtGraphics->drawNumber(1, engine::Align::Center, 63, 68, mission->no + 1, root());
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

void MissionItemInfo::drawReward() const {
  const bool isSocial = m_mission->type == rules::MISSION_SOCIAL_LEVEL;
  node("sprExp")->setVisible(!isSocial);
  node("sprSocialExp")->setVisible(isSocial);
  const int y = static_cast<int>(label("labelRewards")->y());
  for (const auto& [x, amount] :
       {std::pair(690, m_mission->cash), std::pair(775, m_mission->gold), std::pair(955, m_mission->exp)})
    m_kelpmoor->qtGraphics->drawNumber(0, engine::Align::Left, x, y, amount, node("layerNumber"));
}

void MissionItemInfo::claimClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event)) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  askServer(m_kelpmoor->missionManager->missionReward(m_mission), this, &MissionItemInfo::onClaimCompleted);
}

void MissionItemInfo::onClaimCompleted() {
  button("btnClaim")->setEnabled(false);
  --m_kelpmoor->option->mission;
  m_mission->claimed = 1;
  m_kelpmoor->qtUtil->playEffect("gift_open");
  const bool isSocial = m_mission->type == rules::MISSION_SOCIAL_LEVEL;
  give(m_kelpmoor->myShop, {{rules::VIRORU, m_mission->cash},
                            {rules::GOLD, m_mission->gold},
                            {isSocial ? rules::SOCIAL_EXP : rules::EXP, m_mission->exp}});
}

void MissionItemInfo::goClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event)) return;
  const std::function<void()> go = wayTo(*m_mission);
  if (m_screen) m_screen->closeClicked();
  if (go) go();
}
