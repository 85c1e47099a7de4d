#include "Kelpmoor.h"
#include "engine/system/Http.h"
#include "tests/play/Cook.h"
#include "tests/play/Fixture.h"

namespace {

// A new restaurant, whose guests eat what stands on the tables.
class EarningsTest : public PlayTest {
 protected:
  EarningsTest() {
    startGame();
    playFile("new_player.play");
  }

  // The program goes, without a word.
  void kill() {
    now = host->clock().now();
    endGame();
  }
  double goldAtTheNextStart() {
    startGame();
    play("wait myShop 20");
    return Cook::gold();
  }
};

TEST_F(EarningsTest, AreSafeAfterThreeMinutes) {
  const double before = Cook::gold();
  play("frames 2000");
  const double safe = Cook::gold();
  EXPECT_GT(safe, before);
  play("frames 3600");
  kill();
  EXPECT_GE(goldAtTheNextStart(), safe);
}

struct Silence {
  const char* name;
  const char* fault;  // none: the server is off
};

void PrintTo(const Silence& silence, std::ostream* out) {
  *out << silence.name;
}

class SilenceTest : public EarningsTest, public testing::WithParamInterface<Silence> {};

// The server has counted the report or not: the game can't know.
TEST_P(SilenceTest, AReportWithoutAnAnswerCountsOnce) {
  play("frames 2000");
  const double gold = Cook::gold();
  stopServer();
  if (GetParam().fault) startServer({GetParam().fault});
  host->enterBackground();
  host->http().waitForAnswer(std::chrono::minutes(1));
  kill();
  if (!GetParam().fault) startServer();
  EXPECT_EQ(goldAtTheNextStart(), gold);
}

INSTANTIATE_TEST_SUITE_P(Earnings, SilenceTest,
                         testing::Values(Silence{"ServerOff", nullptr}, Silence{"AnswerCut", "cut 1013 x1"}),
                         [](const auto& test) { return std::string(test.param.name); });

// At the next start somebody else's page comes in place of the answer.
TEST_F(EarningsTest, AReportOutlivesAForeignPage) {
  play("frames 2000");
  const double gold = Cook::gold();
  stopServer();
  host->enterBackground();
  host->http().waitForAnswer(std::chrono::minutes(1));
  kill();
  startServer({"foreign 1013 x1"});
  startGame();
  play("wait \"Unable to connect\" 20\npress btnConfirm\nwait myShop 20");
  EXPECT_EQ(Cook::gold(), gold);
}

// The portions are still on the server's tables, and no later report takes them away. So they are sold in the
// absence that the restart tells of.
TEST_F(EarningsTest, ARefusedReportLeavesTheDishes) {
  const double before = Cook::worth();
  play("frames 2000");
  restartServer({"refuse 1013 7103 x1"});
  host->enterBackground();
  host->enterForeground();
  play("wait \"Refused for a test.\"\npress btnConfirm\nwait labelComment1 20\npress btnConfirm");
  EXPECT_GE(Cook::worth(), before);
}

// The server's disk is full until the second restart. The tips aren't on any table.
TEST_F(EarningsTest, AReportThatCouldntBeSavedCountsWithTheNextLogin) {
  play("frames 2000");
  const double worth = Cook::worth();
  restartServer({"refuse 1013 7005 x2", "refuse 1075 7005 x1"});
  host->enterBackground();
  host->enterForeground();
  for (int restart = 0; restart < 2; ++restart)
    play("wait \"Refused for a test.\" 20\npress btnConfirm\nframes 20");
  play("wait myShop 20");
  EXPECT_GE(Cook::worth(), worth);
}

// Nobody minimises a closed laptop.
TEST_F(EarningsTest, AStoppedProgramWasAway) {
  play("frames 100");
  host->clock().advance(3600);
  play("frames 1\nwait labelComment1 20\nexpect \"Gold while you were gone.\"");
}

TEST_F(EarningsTest, SalesOfAnAbsenceOutliveAStartThatFails) {
  kill();
  now += 3600;
  restartServer({"refuse 11011 7103 x1"});
  startGame();
  play("wait \"Refused for a test.\" 20\npress btnConfirm\nwait labelComment1 20");
}

}  // namespace
