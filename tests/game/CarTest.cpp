/*
 * Follows one delivery car from its purchase through packing, departure and return to the payment,
 * and checks that a cafe with too low a score is offered none. The constructor stores the player
 * and calls open(), which logs in and builds shop, cafe and car anew. The tests call open() again
 * in mid-course, so the checks after it see what has survived a new start. They compare the
 * objects on the screen with record(), the cafe manager's own state.
 */
#include "cafe/Cafe.h"
#include "cafe/CafeManager.h"
#include "carOrder/CarOrder.h"
#include "delivery/DeliveringPopup.h"
#include "tests/game/CourierFixture.h"

namespace {

// A player with a cafe that may have a car, and 150 portions of a dessert on each of three tables.
class CarTest : public CourierTest {
 protected:
  CarTest() {
    become(
        {{"level", "100"},
         {"gold", "2000000"},
         {"upgradeInfo", levels({{20, 1}})},
         {"cafe.bestScore", "700"},
         {"cafe.decoInfo", sent("<di h='7' v='7'><ov i='0' h='0' v='0' d='3'/><ov i='1' h='2' v='0' d='3'/>"
                                "<ov i='2' h='4' v='0' d='3'/><ft i='0' f='1' h='0' v='4'/>"
                                "<ft i='0' f='2' h='1' v='4'/><ft i='0' f='3' h='2' v='4'/></di>")},
         {"cafe.foodInfo", sent("<fi><o c='0' i='0' q='150' f='1'/><o c='0' i='0' q='150' f='2'/>"
                                "<o c='1' i='1' q='100' f='3'/></fi>")}});
    open();
  }
  void open() {
    login();
    shop = openShop();
    car = shop->thing<CarOrder>();
    // The cafe's data must have arrived before Cafe::open(). A failure throws because open() also
    // runs in the constructor, where the ASSERT macros can't be used.
    if (!agreesTo(*game->cafeManager, [&] { game->cafeManager->getCafeInfo(); }))
      throw std::runtime_error(game->cafeManager->getErrMsg());
    cafe = Cafe::open(shop);
    step(2);
  }
  CafeManager& record() const { return *game->cafeManager; }

  MyShop* shop = nullptr;
  Cafe* cafe = nullptr;
  CarOrder* car = nullptr;
};

TEST_F(CarTest, TakesWhatIsPackedAndComesBackWithTheMoney) {
  const int reputation = cafe->getSpecialPoint();
  // The restaurant has a reputation of its own: the car's 158 points must reach the cafe's and
  // leave this one alone.
  const int downstairs = player.specialPoint;
  tapBalloon(car);
  buyNextLevel();
  ASSERT_EQ(car->upgradeLevel, 1);
  shop->InitChars();
  EXPECT_EQ(car->getState(), Courier::PARKED) << "guests come, not the car";
  EXPECT_EQ(player.gold, 1'000'000);
  EXPECT_EQ(cafe->getSpecialPoint(), reputation + 158);
  EXPECT_EQ(record().specialPoint, cafe->getSpecialPoint());
  EXPECT_EQ(player.specialPoint, downstairs);

  tapBalloon(car);
  fill("btnBox1");
  fill("btnBox3");
  open();
  EXPECT_EQ(record().specialPoint, cafe->getSpecialPoint());
  EXPECT_EQ(record().carFoodCnt, (std::array{100, 0, 100}));
  // The second box was left out, and -1 rather than 0 marks a box without food.
  EXPECT_EQ(record().carFoodCategory[1], -1);
  tapBalloon(car);
  fill("btnBox2");
  // Read with all three boxes full and before the car leaves; the same sum must stay in carGold
  // until it is collected.
  const int gold = car->getGold();
  listGoals();
  press("btnDeliver");
  ASSERT_EQ(car->getState(), Courier::LEAVING);
  EXPECT_EQ(record().carGold, gold);

  expectCounted({{QUEST + QUEST_CAR, 1}, {-CHALLENGE_CAR, 1}}, [this] { open(); });
  EXPECT_EQ(car->getState(), Courier::AWAY);
  EXPECT_EQ(record().carGold, gold);
  EXPECT_NEAR(car->getSecondsLeft(), 14400, 5);
  // One second beyond the time left, so that the return is due.
  pass(car->getSecondsLeft() + 1);
  waitFor(car, Courier::PARKED);
  login();
  listGoals();
  const double before = player.gold;
  tapBalloon(car);
  expectCounted({{ACHIEVEMENT_CAR, 1}}, [this] { open(); });
  EXPECT_EQ(player.gold, before + gold);
  EXPECT_EQ(record().carGold, 0);
  EXPECT_EQ(record().carFoodCategory, (std::array{-1, -1, -1}));
  EXPECT_EQ(record().carWhere, 1) << "the next customer waits";
}

TEST_F(CarTest, ASmallerCafeHasNone) {
  // The constructor's 700 is enough for a car and 699 must not be, which pins the limit to the
  // point.
  become({{"cafe.bestScore", "699"}});
  open();
  tapBalloon(car);
  EXPECT_FALSE(openedPopup<VehicleUpgrade>());
}

}  // namespace
