#include "Kelpmoor.h"
#include "cafe/Cafe.h"
#include "cafe/CafeManager.h"
#include "character/guest/TakeoutGuests.h"
#include "character/guest/ToGoGuestInfo.h"
#include "cipher/Base64.h"
#include "cookbook/FoodInfo.h"
#include "deco/FoodTable.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "treasure/Treasure.h"
#include "user/UserManager.h"

namespace {

// Somebody whose cafe has been open for a while.
class CafeGuestsPlayTest : public PlayTest {
 protected:
  CafeGuestsPlayTest() {
    startGame();
    playFile("new_player.play");
    endGame();
    become({{"level", "100"},
            {"sizeIndex", "26"},
            {"decoInfo", cipher::base64_encode("<di h='13' v='13'><ti i='0' h='0' v='4' d='2'/></di>")},
            {"upgradeInfo", cipher::base64_encode("<upgradeInfo><upgrade><category>20</category><itemId>0</itemId>"
                                                     "<upgradeLevel>1</upgradeLevel></upgrade></upgradeInfo>")}});
    open();
    endGame();
  }
  void become(const std::map<std::string, std::string>& values) { changeRecord(playersFile(), 1, values); }
  void open() {
    startGame();
    play("wait btnStair 20\nframes 20");
  }
};

TEST_F(CafeGuestsPlayTest, Look) {
  become({{"cafe.foodInfo", cipher::base64_encode("<fi><o c='0' i='0' q='400' f='1'/></fi>")}});
  open();
  ASSERT_TRUE(ownCafe());
  play("pinch 540 360 500 100\nframes 100");
  for (int i = 0; i < 12; ++i) play("frames 60\nshot /tmp/cg/below" + std::to_string(i) + ".png");
  play("press btnStair\nframes 5");
  for (int i = 0; i < 30; ++i) {
    play("frames 60\nshot /tmp/cg/above" + std::to_string(i) + ".png");
    for (const auto& g : ownCafe()->guestList)
      std::printf("%d(%d %d %d) ", g->status, g->floor, int(g->place.x), int(g->place.y));
    std::printf("\n");
  }
}

}  // namespace
