/*
 * Sends the delivery bike through its round: parked with an order, leaving, away, arriving and
 * parked again with the money. The tests work on the shop's bike node and on the order in the
 * player's data, and move the clock instead of waiting. They log in or open the shop anew to check
 * what the server holds; open() replaces both shop and bike, so pointers from before it are out of
 * date.
 */
#include "bikeOrder/BikeOrder.h"

#include <set>

#include "bikeOrder/BikeOrderManager.h"
#include "deco/OvenDeco.h"
#include "delivery/DeliveringPopup.h"
#include "tests/game/CourierFixture.h"

namespace {

// A player with the silver grade.
class BikeTest : public CourierTest {
 protected:
  BikeTest() {
    become({{"bestScore", "200000"}, {"gold", "2000000"}, {"cash", "100"}});
    open();
  }

  // All that is ordered stands on the tables.
  void cookTheOrder() {
    // Both dishes get exactly the ordered amount, each on its own table.
    std::string dishes = "<fi>";
    for (int i = 0; i < 2; ++i) {
      dishes += "<o c='" + std::to_string(player.bikeChefId[i]) + "' i='" +
                std::to_string(player.bikeFoodId[i]) + "' q='" + std::to_string(player.bikeFoodCnt[i]) +
                "' f='" + std::to_string(i + 1) + "'/>";
    }
    become({{"foodInfo", sent(dishes + "</fi>")}});
  }
  void open() {
    login();
    shop = openShop();
    bike = shop->thing<BikeOrder>();
    step(2);
  }

  // Of a bike that is away for five minutes more.
  void askForReturn() {
    become({{"bikeTime", std::to_string(static_cast<std::int64_t>(host.clock().now()) + 300)},
            {"bikeGold", "500"},
            {"upgradeInfo", levels({{6, 1}})}});
    open();
    tapBalloon(bike);
    // The question stays unanswered, so that a test can decide what happens in the meantime.
    press("btnFinish");
  }

  MyShop* shop = nullptr;
  BikeOrder* bike = nullptr;
};

TEST_F(BikeTest, TakesAnOrderAndComesBackWithTheMoney) {
  tapBalloon(bike);
  buyNextLevel();
  ASSERT_EQ(bike->upgradeLevel, 1);
  EXPECT_EQ(player.gold, 2'000'000 - 10'000);
  ASSERT_GE(player.bikeFoodCnt[0], 36);
  const auto order = player.bikeFoodCnt;

  cookTheOrder();
  open();
  EXPECT_EQ(player.bikeFoodCnt, order) << "the same one hangs there after a restart";
  // Dish and chef are swapped together, so the pairs stay as they were and just their places in
  // the order differ from what the server knows.
  std::swap(player.bikeFoodId[0], player.bikeFoodId[1]);
  std::swap(player.bikeChefId[0], player.bikeChefId[1]);
  EXPECT_FALSE(agreesTo(*game->bikeOrderManager, [&] { game->bikeOrderManager->bikeOrderSet(); }))
      << "nobody chooses what is ordered";
  // Logging in brings back the server's order in place of the swapped one.
  login();
  listGoals();
  tapBalloon(bike);
  press("btnConfirm");
  ASSERT_EQ(bike->getState(), Courier::LEAVING);
  // The reward is settled on leaving but paid on the tap after the return. Until then it waits in
  // bikeGold and outlasts a restart.
  const int gold = player.bikeGold;
  EXPECT_GT(gold, 0);
  EXPECT_EQ(player.bikeFoodCnt[0], 0);
  waitFor(bike, Courier::AWAY);

  expectCounted({{QUEST + QUEST_BIKE, 1}, {-CHALLENGE_BIKE, 1}}, [this] { open(); });
  EXPECT_EQ(bike->getState(), Courier::AWAY);
  EXPECT_EQ(player.bikeGold, gold);
  pass(bike->getSecondsLeft() + 2);
  waitFor(bike, Courier::PARKED);
  step(40);
  login();
  listGoals();
  const double before = player.gold;
  tapBalloon(bike);
  expectCounted({{ACHIEVEMENT_BIKE, 1}}, [this] { login(); });
  EXPECT_EQ(player.gold, before + gold);
  EXPECT_EQ(player.bikeGold, 0);
  EXPECT_GT(player.bikeFoodCnt[0], 0) << "the next customer waits";
}

TEST_F(BikeTest, IsOrderedFromTheChefsWhoAreThere) {
  shop->ovenList.front()->itemId = 4;  // and not the first one
  // The old order goes first, so that the new one is drawn from the ovens as they are now.
  game->bikeOrderManager->clearOrder();
  game->bikeOrderManager->bikeOrderSet();
  EXPECT_EQ(std::set(player.bikeChefId.begin(), player.bikeChefId.begin() + 2), (std::set{1, 4}));
  EXPECT_GT(player.bikeFoodCnt[1], 0);
}

TEST_F(BikeTest, CostsLessTheNearerItIs) {
  become({{"bikeTime", std::to_string(static_cast<std::int64_t>(host.clock().now()) + 3000)},
          {"bikeGold", "500"},
          {"upgradeInfo", levels({{6, 2}})}});
  open();
  shop->InitChars();  // the floor fills, with whom the street brings
  ASSERT_EQ(bike->getState(), Courier::AWAY);
  tapBalloon(bike);
  ASSERT_TRUE(openedPopup<DeliveringPopup>());
  press("btnFinish");
  press("btnConfirm");
  // The 3000 seconds left cost 10 viroru.
  EXPECT_EQ(player.cash, 90);
  EXPECT_FALSE(openedPopup<DeliveringPopup>());
  waitFor(bike, Courier::PARKED);
}

TEST_F(BikeTest, CostsNothingOnceItIsBack) {
  askForReturn();
  ASSERT_TRUE(find<engine::Node>("btnConfirm")) << "the question";
  pass(400);
  waitFor(bike, Courier::PARKED);
  EXPECT_FALSE(find<engine::Node>("btnConfirm")) << "it isn't asked any more";
  // The server refuses the paid return too, so neither the cash nor the waiting 500 gold changes.
  EXPECT_FALSE(agreesTo(*game->bikeOrderManager, [&] { game->bikeOrderManager->getBike(1); }));
  login();
  EXPECT_EQ(player.cash, 100);
  EXPECT_EQ(player.bikeGold, 500);
}

// The countdown runs out while the server still answers.
TEST_F(BikeTest, ComesOnceThoughItIsDueWhileItsReturnIsPaid) {
  askForReturn();
  holdAnswers();
  tap("btnConfirm");
  // One second past the 300 that were left, with the answer still held back. The bike has to wait
  // for it, or it could arrive once for the clock and once for the payment.
  host.clock().set(host.clock().now() + 301);
  step();
  EXPECT_EQ(bike->getState(), Courier::AWAY);
  settle();
  step();
  EXPECT_EQ(bike->getState(), Courier::ARRIVING);
  EXPECT_EQ(shop->textList.size(), 1U) << "the news of it";
}

}  // namespace
