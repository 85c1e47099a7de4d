#include "Kelpmoor.h"
#include "app/Sight.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"

namespace {

using engine::Vec2;

// What people do and play scripts don't: they press two things at once, or one twice, and don't wait.
class FingersTest : public PlayTest {
 protected:
  FingersTest() {
    startGame();
    playFile("new_player.play");
    play("wait btnGold 20");
    leave();
    changeRecord(playersFile(), 1, {{"cash", "5000"}, {"level", "12"}});
    now = host->clock().now();
    startGame();
    play("wait btnGold 20\nframes 20");
  }
  Vec2 placeOf(const char* button, std::size_t which = 0) {
    return *app::middleInSight(*app::buttonsNamed(*host, button).at(which));
  }
  engine::Input& hand() { return host->input(); }
};

// The first one is asked for, and the player waits.
TEST_F(FingersTest, TwoOfThemVisitOneFriend) {
  play("press btnSocial\nframes 20\npress btnRecommend\nframes 10\npress btnSameLevel\nframes 5");
  const Vec2 places[] = {placeOf("btnVisit", 0), placeOf("btnVisit", 1)};
  for (const int finger : {0, 1}) hand().fingerDown(finger, places[finger]);
  play("frames 1");
  for (const int finger : {0, 1}) hand().fingerUp(finger, places[finger]);
  play("frames 20\nexpect friendShop\nback\nframes 20\nback\nframes 20");
  EXPECT_FALSE(m_kelpmoor->friendShop);
}

}  // namespace
