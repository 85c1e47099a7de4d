/*
 * Spreads what the player does over achievements, daily quests and season challenges. Code
 * elsewhere names an Action and a floor, and count finds the matching rows in GOALS and passes the
 * amount on to the managers they name. Quests take a detour through countForQuest, as some of them
 * don't go by the amount. seasonTypeOf reads the same table the other way, to tell which challenge
 * an action belongs to. A new action needs a row here, or it counts for nothing.
 */
#include "achievement/Actions.h"

#include <algorithm>
#include <iterator>

#include "Kelpmoor.h"
#include "achievement/AchievementManager.h"
#include "challenge/ChallengeManager.h"
#include "dailyQuest/DailyQuestManager.h"

namespace {

using enum Action;

// It can't be 0, because that is the number of a real achievement, ACHIEVEMENT_COOKING.
constexpr int NO = -1;

// What one action on one floor counts for. An action may have several rows: opening a seasonal
// recipe has two on floor 0, one for seasonal recipes and one for recipes in general.
struct Goals {
  Action action;
  int floor;
  int achievement;
  int quest;
  int season;
};

// clang-format off
constexpr Goals GOALS[] = {
    // action, floor, achievement, quest, season
    {COOK,                 0, ACHIEVEMENT_COOKING,          NO,                  CHALLENGE_COOKING},
    {COOK,                 1, ACHIEVEMENT_CAFE_COOKING,     NO,                  CHALLENGE_CAFE_COOKING},
    {MASTER_RECIPE,        0, ACHIEVEMENT_MASTERED,         NO,                  NO},
    {MASTER_RECIPE,        1, ACHIEVEMENT_CAFE_MASTERED,    NO,                  NO},
    {OPEN_RECIPES,         0, ACHIEVEMENT_RECIPES,          NO,                  NO},
    {OPEN_RECIPES,         1, ACHIEVEMENT_CAFE_RECIPES,     NO,                  NO},
    {CLEAR_TREASURE,       0, ACHIEVEMENT_TREASURE,         QUEST_TREASURE,      CHALLENGE_TREASURE},
    {CLEAR_TREASURE,       1, ACHIEVEMENT_CAFE_TREASURE,    QUEST_CAFE_TREASURE, CHALLENGE_CAFE_TREASURE},
    {SERVE_TAKEOUT,        0, ACHIEVEMENT_TOGO,             QUEST_TOGO,          CHALLENGE_TOGO},
    {SERVE_TAKEOUT,        1, ACHIEVEMENT_CAFE_TOGO,        QUEST_CAFE_TOGO,     CHALLENGE_CAFE_TOGO},
    {EXPAND_FLOOR,         0, ACHIEVEMENT_SIZE,             NO,                  NO},
    {EXPAND_FLOOR,         1, ACHIEVEMENT_CAFE_SIZE,        NO,                  NO},
    {RAISE_GRADE,          0, ACHIEVEMENT_GRADE,            NO,                  NO},
    {RAISE_GRADE,          1, ACHIEVEMENT_CAFE_GRADE,       NO,                  NO},
    {RAISE_REPUTATION,     0, ACHIEVEMENT_REPUTATION,       NO,                  NO},
    {RAISE_REPUTATION,     1, ACHIEVEMENT_CAFE_REPUTATION,  NO,                  NO},
    {OPEN_MASTERS_RECIPE,  0, ACHIEVEMENT_MASTER_RECIPES,   NO,                  NO},
    {OPEN_SEASONAL_RECIPE, 0, ACHIEVEMENT_SEASONAL_RECIPES, NO,                  NO},
    {OPEN_SEASONAL_RECIPE, 0, ACHIEVEMENT_RECIPES,          NO,                  NO},
    {DRAW_LOTTERY,         0, ACHIEVEMENT_LOTTERY,          QUEST_LOTTERY,       CHALLENGE_LOTTERY},
    {FEED_WHALE,           0, NO,                           QUEST_WHALE,         CHALLENGE_WHALE},
    {PET_STREET_PET,       0, ACHIEVEMENT_STREET_PET,       QUEST_STREET_PET,    CHALLENGE_STREET_PET},
    {SEND_BIKE,            0, NO,                           QUEST_BIKE,          CHALLENGE_BIKE},
    {COLLECT_BIKE,         0, ACHIEVEMENT_BIKE,             NO,                  NO},
    {SEND_CAR,             0, NO,                           QUEST_CAR,           CHALLENGE_CAR},
    {COLLECT_CAR,          0, ACHIEVEMENT_CAR,              NO,                  NO},
    {SEND_DRONE,           0, ACHIEVEMENT_DRONE,            QUEST_DRONE,         CHALLENGE_DRONE},
    {COMPLETE_BOAT_ORDER,  0, ACHIEVEMENT_BOAT,             QUEST_BOAT,          CHALLENGE_BOAT},
    {SELL_FROM_TRUCK,      0, ACHIEVEMENT_TRUCK,            QUEST_TRUCK,         CHALLENGE_TRUCK},
    {SELL_AT_SOCIAL_STAND, 0, ACHIEVEMENT_SOCIAL_COOKING,   NO,                  CHALLENGE_SOCIAL_COOKING},
    {UPGRADE_PANTRY,       0, ACHIEVEMENT_PANTRY,           NO,                  NO},
    {DONATE_TO_FOOD_BANK,  0, NO,                           NO,                  CHALLENGE_FOOD_BANK},
    {RAISE_FOOD_BANK,      0, ACHIEVEMENT_FOOD_BANK,        NO,                  NO},
    {TIP_FRIEND,           0, ACHIEVEMENT_FRIEND_TIP,       QUEST_FRIEND_TIP,    CHALLENGE_FRIEND_TIP},
    {LIKE_FRIEND,          0, NO,                           QUEST_LIKE,          CHALLENGE_LIKE},
    {CLAIM_QUEST,          0, ACHIEVEMENT_QUEST,            NO,                  CHALLENGE_QUEST},
    {CLAIM_CLUB_MISSION,   0, ACHIEVEMENT_CLUB_MISSION,     NO,                  CHALLENGE_CLUB_MISSION},
    {CLAIM_CLUB_SALES,     0, ACHIEVEMENT_SALES_MISSION,    NO,                  NO},
    {EARN_SEASON_POINTS,   0, ACHIEVEMENT_SEASON_POINTS,    NO,                  NO},
};
// clang-format on

void countForQuest(const Goals& goals, const Done& done) {
  DailyQuestManager& quests = *m_kelpmoor->dailyQuestManager;
  // A pet quest is told which pet it was, and a truck quest just that there was a sale; other
  // quests get the amount. Selling 5 dishes from the truck thus adds 5 to the achievement and the
  // challenge, but is a single call for the quest.
  if (goals.action == PET_STREET_PET) {
    quests.addCnt(goals.quest, done.pet);
  } else if (goals.action == SELL_FROM_TRUCK) {
    quests.addCnt(goals.quest);  // a sale, however many dishes it was
  } else {
    quests.addCnt2(goals.quest, done.amount);
  }
}

}  // namespace

// Goes through the whole table and doesn't stop at the first match, so that actions with several
// rows reach all of them. An action on a floor without a row does nothing: DRAW_LOTTERY is listed
// for floor 0 only, so the caller has to leave the floor at 0 for it.
void count(Action action, const Done& done) {
  for (const Goals& goals : GOALS) {
    if (goals.action != action || goals.floor != done.floor) continue;
    if (goals.achievement != NO) {
      // The front layer is where the popup appears if a star can be claimed. For RAISE_REPUTATION
      // the amount is the new best and not an increase, since addCnt sets that count.
      m_kelpmoor->achievementManager->addCnt(m_kelpmoor->front(), goals.achievement, done.amount);
    }
    if (goals.quest != NO) countForQuest(goals, done);
    // Clearing trash on floor 1 reaches all three: ACHIEVEMENT_CAFE_TREASURE, QUEST_CAFE_TREASURE
    // and CHALLENGE_CAFE_TREASURE.
    if (goals.season != NO) m_kelpmoor->challengeManager->addCnt(goals.season, done.amount);
  }
}

// Takes the first row that matches. That is enough while no action has two rows with different
// challenges on one floor; the one with two rows has none in either.
int seasonTypeOf(Action action, int floor) {
  const auto* found = std::ranges::find_if(
      GOALS, [&](const Goals& goals) { return goals.action == action && goals.floor == floor; });
  // The result is -1 both for an action without a row and for one that no challenge counts, such
  // as RAISE_GRADE, so callers can't tell these apart.
  return found == std::end(GOALS) ? NO : found->season;
}
