/*
 * Serves a boat that is already at the dock and checks that the gold it brings is still there
 * after a restart. The visit is written straight into the player's record between two starts, and
 * the script then does the serving.
 */
#include "Classes/cipher/Base64.h"
#include "Kelpmoor.h"
#include "tests/play/Cook.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

class BoatPlayTest : public PlayTest, public testing::WithParamInterface<const char*> {};

TEST_P(BoatPlayTest, LeavesWithAllThatItWants) {
  startGame(GetParam());
  playFile("new_player.play");
  const auto time = [this](int later) {
    return std::to_string(static_cast<std::int64_t>(host->clock().now()) + later);
  };
  // The boat came 100 seconds ago and stays for another 50,000, so it is there during the whole
  // script. The storage holds 2000 portions, while the four rows below ask for 4 x 100 = 400.
  std::map<std::string, std::string> visit{
      {"upgradeInfo", cipher::base64_encode("<upgradeInfo><upgrade><category>5</category><itemId>0</itemId>"
                                            "<upgradeLevel>2</upgradeLevel></upgrade></upgradeInfo>")},
      {"foodStorageInfo", cipher::base64_encode("<fi><o c='0' i='1' q='2000'/></fi>")},
      {"boatArrivalTime", time(-100)},
      {"boatDepartureTime", time(50'000)}};
  for (const std::string row : {"1", "2", "3", "4"}) {
    visit["boatChefId" + row] = "0";
    visit["boatFoodId" + row] = "1";
    visit["boatCnt" + row] = "100";
  }
  changeRecord(playersFile(), player().userId, visit);
  now = host->clock().now();
  startGame(GetParam());
  playFile("boat.play");
  const double gold = Cook::gold();
  leave();

  now = host->clock().now();
  startGame(GetParam());
  play("wait btnMain 20");
  // Equal and not just at least: the boat must neither pay again nor lose its payment.
  EXPECT_EQ(Cook::gold(), gold);
}

INSTANTIATE_TEST_SUITE_P(Languages, BoatPlayTest, testing::Values("en", "ko"));

}  // namespace
