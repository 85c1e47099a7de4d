#include "Kelpmoor.h"
#include "common/Option.h"
#include "dailyQuest/DailyQuest.h"
#include "dailyQuest/DailyQuestManager.h"
#include "network/Request.h"
#include "shop/Feature.h"
#include "shop/StatusBar.h"

namespace {

void drawBadge() {
  const StatusBar* bar = statusBar();
  if (!bar) return;
  const DailyQuestManager& quests = *m_kelpmoor->dailyQuestManager;
  bar->find("sprQuestNew")->setVisible(m_kelpmoor->option->questId < quests.getMaxQuestId());
  bar->drawBadge("layerQuest", "sprQuest", quests.getCompleteCnt());
}

void begin() {
  askServer(m_kelpmoor->dailyQuestManager->getQuestList(), statusBar(), &StatusBar::drawCnt, Wait::GOING_ON);
}

}  // namespace

const Feature& dailyQuestFeature() {
  static constexpr MenuButton buttons[] = {
      {.selector = "questClicked", .pressed = [] { openPopup<DailyQuest>(); }, .inGradeTest = false}};
  static constexpr Feature feature{.buttons = buttons, .drawBadge = drawBadge, .begin = begin};
  return feature;
}
