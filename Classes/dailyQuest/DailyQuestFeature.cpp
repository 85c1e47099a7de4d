#include "Kelpmoor.h"
#include "dailyQuest/DailyQuest.h"
#include "dailyQuest/DailyQuestManager.h"
#include "network/Request.h"
#include "shop/Feature.h"
#include "shop/StatusBar.h"

namespace {

// For the badge; their window asks anew.
void begin() {
  askServer(m_kelpmoor->dailyQuestManager->getQuestList(), statusBar(), &StatusBar::drawCnt, Wait::UNNOTICED);
}

}  // namespace

const Feature& dailyQuestFeature() {
  static constexpr MenuButton buttons[] = {
      {.selector = "questClicked", .pressed = [] { openPopup<DailyQuest>(); }, .inGradeTest = false}};
  static constexpr Feature feature{
      .buttons = buttons, .drawBadge = [] { m_kelpmoor->dailyQuestManager->drawBadge(); }, .begin = begin};
  return feature;
}
