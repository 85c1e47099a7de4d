#include <algorithm>

#include "Kelpmoor.h"
#include "character/guest/GuestInfo.h"
#include "foodTruck/FoodTruck.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tests/play/Cook.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

struct Start {
  const char* language;
  double time;
};

void PrintTo(const Start& start, std::ostream* out) {
  *out << start.language;
}

// Guests find empty tables, so all gold is from the truck.
class TruckPlayTest : public PlayTest, public testing::WithParamInterface<Start> {
 protected:
  void reopen() {
    leave();
    now = host->clock().now();
    startGame(GetParam().language);
    play("wait btnMain 20");
  }
  static FoodTruck& truck() { return *ownFloor()->thing<FoodTruck>(); }
  // Until so many portions are sold.
  void sell(int portions) {
    for (int minute = 0; minute < 30 && truck().getTouchCnt() < portions; ++minute) play("frames 100");
    ASSERT_GE(truck().getTouchCnt(), portions);
  }
};

TEST_P(TruckPlayTest, EarnsToTheCoinAndReachesTheSecondLevel) {
  now = GetParam().time;
  startGame(GetParam().language);
  playFile("new_player.play");
  changeRecord(playersFile(), player().userId,
               {{"bestScore", "100"}, {"gold", "500000"}, {"cash", "1000"}, {"foodInfo", ""}});
  reopen();
  playFile("truck.play");
  constexpr double repairAndDish = 50'000 + 20 * 45;
  sell(7);
  const auto isQueued = [] { return std::ranges::any_of(ownFloor()->guestList, &GuestInfo::isAtTruck); };
  for (int i = 0; i < 500 && !isQueued(); ++i) play("frames 5");
  play("frames 20\nshot queue.png");
  const int sold = truck().getTouchCnt();
  EXPECT_EQ(Cook::gold(), 500'000 - repairAndDish + sold * 150);

  reopen();
  EXPECT_EQ(truck().getTouchCnt(), sold);
  EXPECT_EQ(Cook::gold(), 500'000 - repairAndDish + sold * 150);
  sell(20);
  playFile("truck_upgrade.play");
  EXPECT_EQ(truck().upgradeLevel, 2);
  EXPECT_TRUE(truck().cookings.empty());
  const double gold = 500'000 - repairAndDish + 20 * 150 - 70'000;
  EXPECT_EQ(Cook::gold(), gold);
  const std::string viroru = state("cash");

  reopen();
  EXPECT_EQ(truck().upgradeLevel, 2);
  EXPECT_EQ(Cook::gold(), gold);
  EXPECT_EQ(state("cash"), viroru);
}

INSTANTIATE_TEST_SUITE_P(Players, TruckPlayTest,
                         testing::Values(Start{"en", 1'800'000'000}, Start{"ko", 1'800'050'000}),
                         [](const auto& test) { return std::string(test.param.language); });

}  // namespace
