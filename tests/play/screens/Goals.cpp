/*
 * Registers entries for achievements, missions and daily quests. The achievement entries change
 * the manager's own records through a reference, so their counts and stars remain for whatever
 * opens later.
 */
#include "Kelpmoor.h"
#include "achievement/Achievement.h"
#include "achievement/AchievementManager.h"
#include "achievement/AchievementPopup.h"
#include "dailyQuest/DailyQuest.h"
#include "mission/Mission.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

// The result is dereferenced unconditionally, so the number must be one the manager knows.
AchievementInfo& achievement(int no) {
  return *m_kelpmoor->achievementManager->getAchievementInfo(no);
}

// Some can be claimed, and one has all its stars.
void openAchievements() {
  // With one star held, index 1 is the requirement for the second star; a count exactly equal to
  // it is the lowest that reaches it.
  achievement(ACHIEVEMENT_COOKING).cnt = achievement(ACHIEVEMENT_COOKING).requirement[1];
  achievement(ACHIEVEMENT_COOKING).star = 1;
  achievement(ACHIEVEMENT_TREASURE).cnt = 12345;
  achievement(ACHIEVEMENT_TREASURE).star = AchievementInfo::STARS;
  openPopup<Achievement>();
}

// Over a screen, with which it goes.
void openPopupOfAchievement() {
  // The mission screen is opened as an argument, so it is up before the achievement popup is shown
  // over it.
  AchievementPopup::show(openPopup<Mission>(), achievement(ACHIEVEMENT_COOKING));
}

void openMissions() {
  player().greeting = "Hello!";
  player().level = 30;
  openPopup<Mission>();
}

const Screens GOALS(Screens::RESTAURANT, {
                                             {"Achievement", openAchievements},
                                             {"AchievementPopup", openPopupOfAchievement},
                                             {"Mission", openMissions},
                                             {"DailyQuest", [] { openPopup<DailyQuest>(); }},
                                         });

}  // namespace
