/*
 * Checks that what was done without a server is accepted three days later and costs the player no
 * gold. come writes a record for a regular player and starts the game at a chosen moment, when the
 * boat or the bike is there. expectKept then plays the last step with the server stopped, ends the
 * game, and starts both again at the later time.
 */
#include "Classes/cipher/Base64.h"
#include "tests/play/Cook.h"
#include "tests/play/Fixture.h"
#include "tests/play/Regular.h"
#include "tests/server/Record.h"

namespace {

// The power fails while a report is under way. The server hears of it at the next start, when what it tells
// of isn't possible any more.
class LateReportTest : public PlayTest {
 protected:
  void come(std::map<std::string, std::string> record, double when) {
    startGame();
    playFile("new_player.play");
    leave();
    becomeRegular(playersFile(), 60);
    record["foodStorageInfo"] = cipher::base64_encode("<fi><o c='0' i='1' q='2000'/></fi>");
    changeRecord(playersFile(), 1, record);
    now = when;
    startGame();
    play("wait btnGold 20\nframes 20");
    // Popups may lie over one another after the start. tryToPlay passes over a button that isn't
    // there, so their number doesn't matter.
    for (const char* button : {"btnClose", "btnConfirm", "btnClose", "btnConfirm"})
      tryToPlay(std::string("press ") + button + "\nframes 5");
  }
  void expectKept(const std::string& lost) {
    // The server has to stop before the step is played, or its report would arrive in time.
    stopServer();
    play(lost);
    const double gold = Cook::gold();
    // That is 259,200 seconds, far beyond the boat's departure 3000 seconds after the start.
    now = host->clock().now() + 3 * 86'400;
    endGame();
    startServer();
    startGame();
    play("wait btnMain 20");
    EXPECT_EQ(serverLog().find("refused"), std::string::npos) << serverLog();
    // Gold may have grown since, but must not have shrunk.
    EXPECT_GE(Cook::gold(), gold);
  }
};

TEST_F(LateReportTest, TheBoatHasLeft) {
  constexpr std::int64_t when = 1'805'137'854;
  // The boat came 100 seconds before the game starts and stays for 3000 more, so it is there when
  // the script looks for it.
  std::map<std::string, std::string> visit{{"boatArrivalTime", std::to_string(when - 100)},
                                           {"boatDepartureTime", std::to_string(when + 3000)}};
  // Each row adds four keys of its own, such as boatCnt1 with 100. merge skips keys that are there
  // already, but no two rows share one.
  for (const std::string row : {"1", "2", "3", "4"})
    visit.merge(std::map<std::string, std::string>{{"boatChefId" + row, "0"},
                                                   {"boatFoodId" + row, "1"},
                                                   {"boatCnt" + row, "100"},
                                                   {"boatStatus" + row, "0"}});
  come(visit, when);
  play(
      "frames 6000\ndrag 300 300 700 600 10\ndrag 500 200 500 600 10\ndrag 800 150 800 650 10\nframes 30\n"
      "press btnBoat\nframes 5\npress btnBox11\nframes 3");
  expectKept("press btnLoad\nframes 60");
}

TEST_F(LateReportTest, TheBikesEventIsOver) {
  constexpr double event = 1'805'457'600;
  come({{"bikeGold", "0"},
        {"bikeTime", "0"},
        {"bikeWhere", "1"},
        {"bikeChefId1", "0"},
        {"bikeFoodId1", "1"},
        {"bikeFoodCnt1", "20"},
        {"bikeFoodCnt2", "0"},
        {"bikeFoodCnt3", "0"}},
       event);
  play("frames 600\npinch 540 428 600 60\nframes 10\npress btnBike\nframes 10");
  expectKept("press btnConfirm\nframes 60");
}

}  // namespace
