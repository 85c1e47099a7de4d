/*
 * Checks that the grade reached in a restaurant's test survives new starts, lost connections and
 * foreign pages, and that a refused result leaves the restaurant usable. Most tests play 3590
 * frames of the grade test, which brings them to within twenty frames of its end, and only then
 * restart the server with a rule that spoils the report (1013) or the result (1074). The scripts
 * then check what the player is shown, and grade() what the game believes.
 */
#include "Kelpmoor.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

class GradePlayTest : public PlayTest {
 protected:
  void begin(const std::string& language = "en") {
    startGame(language);
    playFile("new_player.play");
    play("wait btnGold 20\nframes 20");
  }
  void comeBack(const std::string& language = "en") {
    // The new start takes its time from `now`, so the clock is carried over; otherwise the game
    // would go back to an earlier moment.
    now = host->clock().now();
    startGame(language);
    play("wait btnGold 20\nframes 20");
  }
  static int grade() { return m_kelpmoor->shopInfoManager->getGrade(); }
};

class FirstGradeTest : public GradePlayTest, public testing::WithParamInterface<const char*> {};

TEST_P(FirstGradeTest, OpensWithATestAndStays) {
  begin(GetParam());
  EXPECT_EQ(grade(), 0);
  playFile("grade.play");
  const int reached = grade();
  EXPECT_GE(reached, 1);
  comeBack(GetParam());
  EXPECT_EQ(grade(), reached);
}

INSTANTIATE_TEST_SUITE_P(Languages, FirstGradeTest, testing::Values("ko", "en"));

// The server has counted it, but the game doesn't know.
TEST_F(GradePlayTest, TheResultOutlivesALostConnection) {
  begin();
  play("press btnGrade\nframes 5\npress btnStart\nwait labelCurrent\nframes 3590");
  // The rule holds for one request, so the result is cut once and gets through when it is asked
  // for again.
  restartServer({"cut 1074 x1"});
  play("frames 20\nexpect \"Retry\"");
  EXPECT_EQ(grade(), 0);
  // Going back from the question doesn't give the result up: another btnConfirm follows, and that
  // one brings it.
  play("back\nframes 5\npress btnConfirm\nframes 5\nexpect-not \"Retry\"\nexpect labelGradeResult");
  EXPECT_GE(grade(), 1);
  play("press btnConfirm\nframes 5\nexpect-not labelGradeResult");
}

// Sent again, it would be refused again. After a server's error the game begins anew.
TEST_F(GradePlayTest, ARefusedResultLeavesAWayOut) {
  begin();
  // Both refusals must end alike. The second round starts in the restaurant that the first has
  // left, so one that stayed busy would fail there, too.
  for (const char* refusal : {"refuse 1074 7005", "refuse 1074 7103"}) {
    play("press btnGrade\nframes 5\npress btnStart\nwait labelCurrent\nframes 3590");
    restartServer({refusal});
    play(
        "frames 20\nexpect-not \"Retry\"\nexpect \"Refused for a test.\"\npress btnConfirm\nframes 20\nwait "
        "btnGold 20");
    play("expect-not labelGradeResult\nexpect-not labelCurrent");
    EXPECT_FALSE(m_kelpmoor->myShop->restaurant->isBusy());
    EXPECT_EQ(grade(), 0);
  }
}

// The report before the result is sent again, and the server knows what was sold.
TEST_F(GradePlayTest, TheResultOutlivesALostReport) {
  begin();
  play("press btnGrade\nframes 5\npress btnStart\nwait labelCurrent\nframes 3590");
  restartServer({"cut 1013 x1"});
  // Unlike the result, a lost report is sent again without asking the player.
  play("frames 30\nexpect-not \"Retry\"\nexpect labelGradeResult");
  EXPECT_GE(grade(), 1);
}

// Somebody else's page isn't an answer, either.
TEST_F(GradePlayTest, TheResultOutlivesForeignPages) {
  begin();
  play("press btnGrade\nframes 5\npress btnStart\nwait labelCurrent\nframes 3590");
  restartServer({"foreign 1013 x1", "foreign 1074 x1"});
  // The foreign page for the report passes unnoticed; the one for the result brings the question,
  // so a single btnConfirm is enough.
  play("frames 30\nexpect \"Retry\"\npress btnConfirm\nframes 5\nexpect labelGradeResult");
  EXPECT_GE(grade(), 1);
}

TEST_F(GradePlayTest, WhatATestHasPutAwayIsBackHoweverItEnds) {
  begin();
  changeRecord(playersFile(), player().userId, {{"treasureCnt", "1"}});
  const auto start = [this] {
    play("press btnGrade\nframes 5\npress btnStart\nwait labelCurrent\nframes 100\nexpect-not btnBalloon01");
    EXPECT_TRUE(m_kelpmoor->myShop->treasureList.empty());
  };
  const auto expectAll = [this] {
    EXPECT_EQ(m_kelpmoor->myShop->treasureList.size(), 1U);
    EXPECT_FALSE(m_kelpmoor->myShop->restaurant->isBusy());
    play("expect btnMission\nexpect btnMain\nexpect btnBalloon01\nexpect-not labelCurrent");
  };
  comeBack();
  // Three ends are tried in turn: the player stops the test, the game starts again in the middle
  // of it, and the server refuses to begin it.
  start();
  play("press btnClose\nframes 5\npress btnConfirm\nframes 5");
  expectAll();
  start();
  comeBack();
  expectAll();
  restartServer({"refuse 1025 7103"});
  play(
      "press btnGrade\nframes 5\npress btnStart\nframes 5\npress btnConfirm\nframes 5\npress "
      "btnClose\nframes 5");
  expectAll();
}

// The test goes on while the player is asked.
TEST_F(GradePlayTest, TheQuestionWhetherToStopGoesWithTheTest) {
  begin();
  const std::string question = "\"Do you want to cancel the test?\"";
  // The question opens after 3500 frames and stays for 150 more. That makes 3655 with the five in
  // between, past the end that the other tests meet between 3590 and 3610.
  play(
      "press btnGrade\nframes 5\npress btnStart\nwait labelCurrent\nframes 3500\npress btnClose\nframes "
      "5\nexpect " +
      question + "\nframes 150\nexpect labelGradeResult\nexpect-not " + question);
}

}  // namespace
