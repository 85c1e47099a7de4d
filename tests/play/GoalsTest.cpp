/*
 * Checks that rewards for missions, achievements, quests and challenges are paid once, and that a
 * refused claim or a scrolling finger pays nothing. Progress is written into the player's record
 * on the server with changeRecord, and the game reads it when comeBack starts it again. Scripts
 * then open the screens and press the claim buttons, while balances and Cook::counts, taken before
 * and after, tell what was paid. Where the game's list has to be out of date, the record changes
 * after comeBack.
 */
#include "Kelpmoor.h"
#include "achievement/AchievementManager.h"
#include "app/Sight.h"
#include "challenge/ChallengeManager.h"
#include "common/QtPopup.h"
#include "engine/input/Button.h"
#include "engine/input/Input.h"
#include "event/EventManager2.h"
#include "event/Today.h"
#include "tests/play/Cook.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

// A player who has reached some goals, and claims what they pay on the screens.
class GoalsPlayTest : public PlayTest {
 protected:
  void comeBack(const std::string& language = "en") {
    startGame(language);
    play("wait btnGold 20\nframes 20");
  }
  std::map<std::string, std::string> balances() const {
    std::map<std::string, std::string> values;
    for (const char* name : {"gold", "cash", "diamond", "exp"}) values[name] = state(name);
    return values;
  }
};

class ClaimsTest : public GoalsPlayTest, public testing::WithParamInterface<const char*> {};

TEST_P(ClaimsTest, WhatIsReachedIsClaimedOnceOnEachScreen) {
  startGame(GetParam());
  playFile("new_player.play");
  play("wait btnGold 20\nframes 20");
  changeRecord(playersFile(), player().userId, {{"done.cookingCnt", "12"}, {"done.treasureCnt", "9"}});
  comeBack(GetParam());

  // A new player has the two chefs that the first mission asks for.
  std::map<std::string, std::string> before = balances();
  for (const char* screen : {"btnMission", "btnAchievement", "btnQuest"}) {
    play(std::string("press ") + screen +
         "\nframes 10\npress btnClaim\nframes 150\npress btnClose\nframes 5");
    const auto after = balances();
    // Each screen is compared with what the one before it left, so a screen that pays nothing
    // fails under its own name.
    EXPECT_NE(after, before) << screen;
    before = after;
  }

  const auto counted = Cook::counts();
  // Claiming the quest counts as a quest done, once for the achievement and once for the
  // challenge. Challenges are kept under their negated number, so both fit into one map.
  EXPECT_EQ(counted.at(ACHIEVEMENT_QUEST), 1);
  EXPECT_EQ(counted.at(-CHALLENGE_QUEST), 1);

  comeBack(GetParam());
  EXPECT_EQ(Cook::counts(), counted);
  EXPECT_EQ(balances(), before);
  play("expect-not sprMission\nexpect-not sprAchievement\nexpect-not sprQuest");
  play("press btnMission\nframes 10\nexpect-not btnClaim\nback\nframes 5");
  play("press btnAchievement\nframes 10\nexpect-not btnClaim\nexpect \"(1/96)\"");
}

INSTANTIATE_TEST_SUITE_P(Languages, ClaimsTest, testing::Values("en", "ko"));

// The lists are those of the start. What they offer may have gone meanwhile.
TEST_F(GoalsPlayTest, WhatWasRefusedIsNotOfferedAgain) {
  startGame();
  playFile("new_player.play");
  play("wait btnGold 20\nframes 20");
  // The leading :: is needed, as this local hides the function of the same name from its own
  // declaration on.
  const int player = ::player().userId;
  changeRecord(playersFile(), player, {{"done.cookingCnt", "12"}});
  comeBack();
  const std::map<std::string, std::string> before = balances();
  // What a paid claim leaves in the record. Written while the screen is open, it makes the server
  // refuse a claim that the player still sees.
  const std::pair<const char*, std::map<std::string, std::string>> screens[] = {
      {"btnMission", {{"mission.2", "1"}}},
      {"btnAchievement", {{"claimed.cookingStar", "1"}}},
  };
  for (const auto& [screen, paid] : screens) {
    play(std::string("press ") + screen + "\nframes 10\nexpect btnClaim");
    stopServer();
    changeRecord(playersFile(), player, paid);
    startServer();
    play("press btnClaim\nframes 20\nexpect btnConfirm\npress btnConfirm\nframes 5\nexpect-not btnClaim");
    play("press btnClose\nframes 5");
  }
  EXPECT_EQ(balances(), before);
}

// The lists come anew after a refusal. Somebody quick claims what they still see.
TEST_F(GoalsPlayTest, WhatIsClaimedWhileTheListComesAnewStaysClaimed) {
  startGame();
  playFile("new_player.play");
  play("wait btnGold 20\nframes 20");
  changeRecord(playersFile(), player().userId,
               {{"done.cookingCnt", "12"}, {"done.treasureCnt", "9"}, {"season.cnt.1", "100"}});
  comeBack();
  constexpr int lastQuestion = 3023;
  const auto claimLast = [this] {
    // This needs a claim button that is in sight, so each screen is checked for btnClaim first.
    // The point is worked out once: the finger goes up where it went down, even if the list has
    // changed in between.
    const engine::Vec2 claim = *app::middleInSight(*app::buttonsNamed(*host, "btnClaim").back());
    host->input().fingerDown(1, claim);
    play("rush 1");
    host->input().fingerUp(1, claim);
    play("rush 1");
  };
  for (const char* screen : {"btnMission", "btnAchievement", "btnQuest", "btnChallenge"}) {
    play(std::string("press ") + screen + "\nframes 10\nexpect btnClaim");
    m_kelpmoor->eventManager2->today->lookAgain();
    beforeAnswer(lastQuestion, claimLast);
    play("frames 150");
    // Tries up to five times, 60 frames apart, to press another claim, and stops at the first
    // press that works. It is no failure if none does; what counts is that no popup tells of a
    // refusal.
    for (int others = 0; others < 5 && !tryToPlay("press btnClaim"); ++others) play("frames 60");
    EXPECT_FALSE(openedPopup<QtPopup>()) << screen << ": refused";
    for (int open = 9; open > 0 && !openPopups().empty(); --open) play("back\nframes 5");
  }
}

TEST_F(GoalsPlayTest, AFingerThatScrollsClaimsNothing) {
  startGame();
  playFile("new_player.play");
  play("wait btnGold 20\nframes 20\npress btnMission\nframes 10");
  const auto before = balances();
  // The mission that a new player can claim is on the screen. The finger moves only 30 along y,
  // from 254 to 284, and even that has to count as scrolling.
  play("drag 930 254 930 284 10\nframes 120");
  EXPECT_EQ(balances(), before);
}

TEST_F(GoalsPlayTest, GameAndServerCountTheSameCookings) {
  startGame();
  playFile("new_player.play");
  play("wait btnBalloon01 20\nframes 10\npress balloon01Clicked\nwait btnCook\nframes 10\npress btnCook");
  play(
      "frames 10\npress btnClose\nframes 1230\npress balloon02Clicked\nwait btnLeft\npress btnLeft\nframes "
      "5");
  play("tap 751 515\nframes 20");
  const auto counted = Cook::counts();
  EXPECT_EQ(counted.at(ACHIEVEMENT_COOKING), 1);
  EXPECT_EQ(counted.at(-CHALLENGE_COOKING), 1);
  comeBack();
  // After the new start the counts are those the server has kept, so a cooking that only the game
  // had counted would show here.
  EXPECT_EQ(Cook::counts(), counted);
}

}  // namespace
