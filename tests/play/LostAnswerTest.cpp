#include "Kelpmoor.h"
#include "common/Popup.h"
#include "shop/Feature.h"
#include "shop/Restaurant.h"
#include "tests/play/Fixture.h"
#include "tests/server/ClubRecord.h"
#include "tests/server/Record.h"

namespace {

// What the player only looks at may be asked for again, so nobody is led back to the title for it.
TEST_F(PlayTest, WhoeverOpensAScreenWithoutAConnectionStaysInTheRestaurant) {
  startGame();
  playFile("new_player.play");
  leave();
  std::map<std::string, std::string> record = readyForClubs();
  record.insert({{"gold", "9000000"}, {"giftCard", "90"}});
  changeRecord(playersFile(), 1, record);
  now = host->clock().now();
  startGame();
  play("wait btnMain 20\nframes 30");
  playFile("found_club.play");
  stopServer();
  for (const Feature* feature : features()) {
    for (const MenuButton& button : feature->buttons) {
      SCOPED_TRACE(button.selector);
      button.pressed();
      play("frames 10");
      ASSERT_FALSE(m_kelpmoor->m_bExit);
      for (int left = 9; left > 0 && (m_kelpmoor->isBackKeyObject() || ownRestaurant()->mode()); --left)
        play("back\nframes 3");
    }
  }
}

}  // namespace
