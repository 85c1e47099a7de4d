#include "bikeOrder/BikeOrder.h"
#include "cipher/Base64.h"
#include "delivery/DeliveringPopup.h"
#include "delivery/VehicleUpgrade.h"
#include "tests/game/ServedFixture.h"

namespace {

// A player with the silver grade.
class BikeTest : public ServedTest {
 protected:
  BikeTest() {
    become({{"bestScore", "200000"}, {"gold", "2000000"}, {"cash", "100"}});
    open();
  }

  // All that is ordered stands on the tables.
  void cookTheOrder() {
    std::string dishes = "<fi>";
    for (int i = 0; i < 2; ++i) {
      dishes += "<o c='" + std::to_string(player.bikeChefId[i]) + "' i='" +
                std::to_string(player.bikeFoodId[i]) + "' q='" + std::to_string(player.bikeFoodCnt[i]) +
                "' f='" + std::to_string(i + 1) + "'/>";
    }
    become({{"foodInfo", cipher::base64_encode(dishes + "</fi>")}});
  }
  void open() {
    login();
    shop = openShop();
    bike = shop->thing<BikeOrder>();
    step(2);
  }
  void press(const char* button) {
    tap(button);
    settle();
    step(3);
  }
  void tapBalloon() {
    step(2);
    bike->balloonClicked();
    settle();
    step(3);
  }
  void pass(double seconds) { setTime(host.clock().now() + seconds); }
  void waitFor(Courier::State state) {
    for (int frame = 0; frame < 2000 && bike->getState() != state; ++frame) step();
    ASSERT_EQ(bike->getState(), state);
  }

  MyShop* shop = nullptr;
  BikeOrder* bike = nullptr;
};

TEST_F(BikeTest, TakesAnOrderAndComesBackWithTheMoney) {
  tapBalloon();
  const engine::Node* price = findIn(openedPopup<VehicleUpgrade>(), "btnGold");
  ASSERT_TRUE(price);
  touch(price->toScreen({10, 10}));
  press("btnConfirm");
  ASSERT_EQ(bike->upgradeLevel, 1);
  EXPECT_EQ(player.gold, 2'000'000 - 10'000);
  ASSERT_GE(player.bikeFoodCnt[0], 36);
  const auto order = player.bikeFoodCnt;

  cookTheOrder();
  open();
  EXPECT_EQ(player.bikeFoodCnt, order) << "the same one hangs there after a restart";
  tapBalloon();
  press("btnConfirm");
  ASSERT_EQ(bike->getState(), Courier::LEAVING);
  const int gold = player.bikeGold;
  EXPECT_GT(gold, 0);
  EXPECT_EQ(player.bikeFoodCnt[0], 0);
  waitFor(Courier::AWAY);

  open();
  EXPECT_EQ(bike->getState(), Courier::AWAY);
  EXPECT_EQ(player.bikeGold, gold);
  pass(bike->getSecondsLeft() + 2);
  waitFor(Courier::PARKED);
  step(40);
  login();
  const double before = player.gold;
  tapBalloon();
  login();
  EXPECT_EQ(player.gold, before + gold);
  EXPECT_EQ(player.bikeGold, 0);
  EXPECT_GT(player.bikeFoodCnt[0], 0) << "the next customer waits";
}

TEST_F(BikeTest, CostsLessTheNearerItIs) {
  become(
      {{"bikeTime", std::to_string(static_cast<std::int64_t>(host.clock().now()) + 3000)},
       {"bikeGold", "500"},
       {"upgradeInfo", cipher::base64_encode("<upgradeInfo><upgrade><category>6</category><itemId>0</itemId>"
                                             "<upgradeLevel>2</upgradeLevel></upgrade></upgradeInfo>")}});
  open();
  shop->InitChars();  // the floor fills, with whom the street brings
  ASSERT_EQ(bike->getState(), Courier::AWAY);
  tapBalloon();
  ASSERT_TRUE(openedPopup<DeliveringPopup>());
  press("btnFinish");
  press("btnConfirm");
  EXPECT_EQ(player.cash, 90);
  EXPECT_FALSE(openedPopup<DeliveringPopup>());
  waitFor(Courier::PARKED);
}

}  // namespace
