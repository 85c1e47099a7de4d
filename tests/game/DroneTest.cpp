/*
 * Follows the drone from its repair through loading, delivery and return, and then the purchase of
 * the parts that its next level takes. The tests act through balloons and buttons, while open() or
 * login() in between fetches the state from the server, so the numbers compared afterwards are the
 * saved ones. The fixture keeps shop and drone up to date; both are replaced by each open().
 */
#include "drone/Drone.h"

#include "delivery/DeliveringPopup.h"
#include "drone/DroneManager.h"
#include "drone/DroneParts.h"
#include "drone/DroneUpgrade.h"
#include "tests/game/CourierFixture.h"

namespace {

// A player with the star grade, enough of one dish for all boxes, and a drone of that level.
class DroneTest : public CourierTest {
 protected:
  DroneTest() {
    // The 1200 portions are four boxes of 300, so nothing is left over once the drone is full.
    become({{"bestScore", "5000000"},
            {"gold", "5000000"},
            {"cash", "1000"},
            {"foodStorageInfo", sent("<fi><o c='0' i='0' q='1200'/></fi>")}});
    open();
  }
  void open() {
    login();
    shop = openShop();
    drone = shop->thing<Drone>();
    step(2);
  }
  void haveLevel(int level) {
    // The level is written on the server's side, and open() is needed for the game to learn of it.
    become({{"upgradeInfo", levels({{9, level}})}});
    open();
  }

  MyShop* shop = nullptr;
  Drone* drone = nullptr;
};

TEST_F(DroneTest, IsRepairedAndComesBackWithTheMoney) {
  EXPECT_FALSE(agreesTo(*game->droneManager, [&] { game->droneManager->buyDroneCash(0, false); }));
  login();
  tapBalloon(drone);
  buyNextLevel();
  ASSERT_EQ(drone->upgradeLevel, 1);
  EXPECT_EQ(player.cash, 900);
  EXPECT_EQ(player.droneItem, (std::array{0, 0, 0})) << "the repair takes no parts";

  tapBalloon(drone);
  // The third box is left out on purpose. After a new login the gap has to be in the same place:
  // 300, 300, 0, 300, with -1 as the category of the empty one.
  for (const char* box : {"btnBox1", "btnBox2", "btnBox4"}) fill(box);
  open();
  EXPECT_EQ(player.droneFoodCnt, (std::array{300, 300, 0, 300}));
  EXPECT_EQ(player.droneFoodCategory[2], -1);
  tapBalloon(drone);
  fill("btnBox3");
  // Read while the boxes are full, because it is compared with droneGold and the payment after the
  // boxes have been emptied.
  const int gold = drone->getGold();
  listGoals();
  press("btnDeliver");
  ASSERT_EQ(drone->getState(), Courier::LEAVING);
  waitFor(drone, Courier::AWAY);
  expectCounted({{ACHIEVEMENT_DRONE, 1}, {QUEST + QUEST_DRONE, 1}, {-CHALLENGE_DRONE, 1}},
                [this] { open(); });
  EXPECT_EQ(drone->getState(), Courier::AWAY);
  EXPECT_EQ(player.droneGold, gold);

  // Leaves 250 seconds of the trip. Finishing it at that point costs one viroru.
  pass(drone->getSecondsLeft() - 250);
  tapBalloon(drone);
  ASSERT_TRUE(openedPopup<DeliveringPopup>());
  const double viroru = player.cash;
  press("btnFinish");
  press("btnConfirm");
  EXPECT_EQ(player.cash, viroru - 1);
  waitFor(drone, Courier::PARKED);
  login();
  const double before = player.gold;
  tapBalloon(drone);
  // The tap has already credited the gold in the game. This login replaces it with the server's
  // balance, which has to be the same.
  login();
  EXPECT_EQ(player.gold, before + gold);
  EXPECT_EQ(player.droneFoodCategory, (std::array{-1, -1, -1, -1}));
  EXPECT_EQ(player.droneWhere, 1) << "the next customer waits";
}

TEST_F(DroneTest, ItsNextLevelTakesParts) {
  haveLevel(1);
  // The player has 3, 1 and 0 parts and needs three of each kind. So 2 and 3 are missing, and
  // these five cost 30 each, which is 150.
  become({{"droneItem1", "3"}, {"droneItem2", "1"}});
  open();
  // Taken before the upgrade, as the new level has to add 42 to it both in the restaurant and in
  // the player's data.
  const int reputation = shop->getSpecialPoint();
  openPopup<DroneUpgrade>(drone);
  const engine::Node* price = findIn(openedPopup<DroneUpgrade>(), "btnGold");
  ASSERT_TRUE(price);
  touch(price->toScreen({10, 10}));
  step(2);
  auto* missing = openedPopup<PartsPopup>();
  ASSERT_TRUE(missing);
  touch(findIn(missing, "btnCash")->toScreen({10, 10}));
  press("btnConfirm");
  EXPECT_EQ(player.droneItem, (std::array{3, 3, 3}));
  EXPECT_EQ(player.cash, 1000 - 5 * 30);
  buyNextLevel();
  EXPECT_FALSE(agreesTo([&] { user.buyDronePartsAll(500, 0, 0); })) << "nobody needs so many";

  open();
  EXPECT_EQ(drone->upgradeLevel, 2);
  EXPECT_EQ(player.droneItem, (std::array{0, 0, 0}));
  // The 110 are the price of the level itself, paid besides the 150 for the parts: 1000 - 150 -
  // 110 leaves 740.
  EXPECT_EQ(player.cash, 1000 - 5 * 30 - 110);
  EXPECT_EQ(shop->getSpecialPoint(), reputation + 42);
  EXPECT_EQ(player.specialPoint, shop->getSpecialPoint());
}

TEST_F(DroneTest, ADaysPartsAreSoldForGold) {
  haveLevel(1);
  openPopup<DroneBuyParts>(1, engine::Callback<>());
  // Tries six times where five are allowed. The counter stops at 5 and 5 * 300000 gold are paid,
  // so 3500000 remain.
  for (int part = 0; part < 6; ++part) {
    press("btnBuyGold");
    press("btnConfirm");
  }
  ASSERT_TRUE(openedPopup<DroneBuyParts>()) << "the sixth isn't asked for";
  EXPECT_EQ(player.droneItemBuy, (std::array{0, 5, 0}));
  login();
  EXPECT_EQ(player.droneItem, (std::array{0, 5, 0}));
  EXPECT_EQ(player.gold, 5'000'000 - 5 * 300'000);
  // Goes past the popup and asks the server directly, to show that the limit is kept there too and
  // not just in the window.
  const auto buySixth = [&] {
    return agreesTo(*game->droneManager, [&] { game->droneManager->buyDronePartsDaily(1); });
  };
  EXPECT_FALSE(buySixth());
  // A day in seconds. After it the same request is granted.
  pass(86400);
  EXPECT_TRUE(buySixth());
}

}  // namespace
