/*
 * Ties the missions to the shop: a button that opens their list, a badge for the status bar, and
 * the request that asks which ones are paid.
 */
#include "Kelpmoor.h"
#include "common/Option.h"
#include "mission/Mission.h"
#include "mission/MissionManager.h"
#include "shop/Feature.h"
#include "shop/StatusBar.h"

namespace {

void drawBadge() {
  const StatusBar* bar = statusBar();
  const MissionManager& missions = *m_kelpmoor->missionManager;
  // Before the server has told what is paid, missions paid long ago still count as open and the
  // numbers would be too high.
  if (!bar || !missions.knowsPaid()) return;
  const int open = missions.getCnt();
  bar->show("layerMission", open >= 1);
  // The option holds how many the player has seen: 5 open and 4 seen show the sign.
  bar->show("sprMissionNew", open > m_kelpmoor->option->mission);
  bar->drawBadge("layerMissionNumber", "sprMission", missions.getCompleteCnt());
}

}  // namespace

const Feature& missionFeature() {
  static constexpr MenuButton buttons[] = {
      {.selector = "missionClicked", .pressed = [] { openPopup<Mission>(); }, .inGradeTest = false}};
  static constexpr Feature feature{.buttons = buttons, .drawBadge = drawBadge, .ask = [] {
                                     return m_kelpmoor->missionManager->getMissionList();
                                   }};
  return feature;
}
