/*
 * Redeems a code from the news, checks that its 10 cash is paid once, even across a restart in
 * another language, and measures the font of an event's page on a larger frame.
 */
#include "engine/system/NativeViews.h"
#include "tests/play/Fixture.h"

namespace {

class EventPlayTest : public PlayTest {
 protected:
  int viroru() const { return std::stoi(state("cash")); }
};

TEST_F(EventPlayTest, ANewPlayerTypesTheCodeFromTheNews) {
  now = 1'800'705'600;  // the Saturday of a coupon
  startGame();
  playFile("new_player.play");
  const int before = viroru();
  playFile("events.play");
  EXPECT_EQ(viroru(), before + 10);

  // The server keeps running and the profile stays, so this start sees what the first one stored.
  startGame("ko");
  play("wait btnGold 20\nframes 20");
  EXPECT_EQ(viroru(), before + 10);
  play("press btnEvent\nframes 10\nexpect sprCheck\nexpect-not btnEnter#2");
}

TEST_F(EventPlayTest, ItsDetailsAreLegibleOnAFineScreen) {
  frameSize = {2400, 1080};
  startGame();
  playFile("new_player.play");
  play("press btnEvent\nframes 10\npress btnView#1\nframes 5");
  const engine::NativeViews::View* page = host->nativeViews().find("web");
  ASSERT_TRUE(page);
  EXPECT_EQ(page->fontSize, 30);
}

}  // namespace
