/*
 * Compares two pictures of the game: one taken right after the player did something, the other
 * after a fresh start or after the screen was closed and opened again. The constructor prepares a
 * record with goals to claim, then each test walks through a table of deeds. For each deed it
 * collects a Look, comes back, collects another and expects no difference between them.
 */
#include "cipher/Base64.h"
#include "tests/play/Fixture.h"
#include "tests/play/random/Look.h"
#include "tests/server/Record.h"

// What the player has done shows at once, and not only when they look again: at home as after the next start,
// and on a screen as when it is opened anew.

namespace {

class AtOnceTest : public PlayTest {
 protected:
  // The first goals of each kind are reached, and a puppy lives in the restaurant.
  AtOnceTest() {
    startGame();
    playFile("new_player.play");
    leave();
    std::string floor = cipher::base64_decode(server::Store(playersFile()).load(1).text("decoInfo"));
    // The puppy goes in just before the closing tag. The layout must contain that tag, or insert
    // throws for a position past the end.
    floor.insert(floor.find("</di>"), "<ph i='0' h='2' v='4' d='3'/>");
    changeRecord(playersFile(), 1,
                 {{"decoInfo", cipher::base64_encode(floor)},
                  {"level", "12"},
                  {"done.cookingCnt", "12"},
                  {"done.treasureCnt", "9"}});
    comeBack();
  }
  void comeBack() {
    leave();
    // The next game begins at the time at which this one stopped, so no time away can change what
    // is seen.
    now = host->clock().now();
    startGame();
    play("wait btnMain 20\nframes 20");
  }
  Look look() {
    Look seen;
    // Ten glances, 20 frames apart, go into one Look, so that things which move are seen at
    // several moments and don't count as differences by chance.
    for (int i = 0; i < 10; ++i) {
      play("frames 20");
      seen.glance(*host->runningScene());
    }
    return seen;
  }
  static std::string difference(const Look& before, const Look& after) {
    std::string all;
    // One line for each place that changed; an empty text means that both looks agree, and
    // otherwise the failure names the places.
    for (const auto& [place, change] : before.changesTo(after)) all += place + ": " + change + "\n";
    return all;
  }
};

TEST_F(AtOnceTest, HomeLooksAsAfterTheNextStart) {
  const struct {
    const char* name;
    std::string script;
    const char* open;  // what else shows it
  } deeds[] = {
      {"a free draw", app::readNamedFile(SOURCE_DIR + "/tests/play/lottery.play"), ""},
      {"reading of the events", "press btnEvent\nframes 20\npress btnClose", ""},
      {"serving a dish", R"(
        press balloon01Clicked
        wait btnCook
        press btnCook
        frames 10
        press btnClose
        frames 1210
        press balloon02Clicked
        wait btnLeft
        press btnLeft
        frames 5
        tap 751 515)",
       ""},
      {"choosing the other language",
       "press btnLevel\nframes 5\npress btnSettings\nframes 5\npress btnKorean\nframes 5\npress btnClose",
       "press btnOpen"},
  };
  // The deeds share one game and one record, so each begins with what those before it left behind.
  for (const auto& [name, script, open] : deeds) {
    play(script + "\nframes 200\n" + open);
    const Look before = look();
    comeBack();
    play(open);
    EXPECT_EQ(difference(before, look()), "") << "after " << name;
  }
}

TEST_F(AtOnceTest, AScreenLooksAsWhenItIsOpenedAnew) {
  const std::pair<std::string, const char*> deeds[] = {
      {"press btnQuest", "press btnClaim"},
      {"press btnAchievement", "press btnClaim"},
      {"press btnMain\nframes 10\npress btnDeco\nframes 10\npress btnShelf5",
       "press btnBack#1\nframes 10\ntap 240 554\ntype \"Bori\\n\"\nframes 5\npress btnClose"},
  };
  for (const auto& [way, deed] : deeds) {
    play(way + "\nframes 10\n" + deed + "\nframes 150");
    const Look before = look();
    play("press btnClose\nframes 10");
    // tryToPlay gives something back just when the script fails, so the negation means that the
    // button is there. The main menu has to be closed too, or the way couldn't be walked again
    // from its beginning.
    if (!tryToPlay("expect btnMainClose")) play("press btnMainClose\nframes 10");
    play(way + "\nframes 150");
    EXPECT_EQ(difference(before, look()), "") << way << "\n" << deed;
    play("press btnClose\nframes 10");
  }
}

}  // namespace
