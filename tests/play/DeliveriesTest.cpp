/*
 * Sends vehicles out, comes back hours later and checks that the gold is exact and that the next
 * start finds everything as it was left. join makes a player and gives out the riches, and reopen
 * moves the time on between two starts. Each test runs once for each language, at a different time
 * of day.
 */
#include <cmath>

#include "tests/play/Deliveries.h"

#include "Kelpmoor.h"
#include "cookbook/CookBookInfoManager.h"
#include "tests/play/Cook.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

struct Trip {
  const char* language;
  double time;  // at which the player comes
};

void PrintTo(const Trip& trip, std::ostream* out) {
  *out << trip.language;
}

// Guests find empty tables, so all gold is from deliveries.
class DeliveriesTest : public PlayTest, public testing::WithParamInterface<Trip> {
 protected:
  static constexpr double FOUR_HOURS = 4 * 3600;

  void join(const std::map<std::string, std::string>& riches) {
    now = GetParam().time;
    startGame(GetParam().language);
    playFile("new_player.play");
    changeRecord(playersFile(), player().userId, riches);
    reopen(0);
  }
  // The seconds count from the moment of leaving, because the clock is read after leave. The
  // calendar is closed only if this day's attendance hasn't been checked yet, as a second start on
  // the same day shows none.
  void reopen(double seconds) {
    leave();
    now = host->clock().now() + seconds;
    startGame(GetParam().language);
    play("wait btnMain 20\nframes 60");
    if (state("attendanceCheck") == "0") closeCalendar();
  }
  void expectTheSameAtTheNextStart() {
    const auto before = deliveries();
    const std::string viroru = state("cash");
    const double gold = Cook::gold();
    reopen(1);
    EXPECT_EQ(deliveries(), before);
    EXPECT_EQ(state("cash"), viroru);
    EXPECT_EQ(Cook::gold(), gold);
  }
};

TEST_P(DeliveriesTest, TheFirstOneIsPaidToTheCoin) {
  std::map<std::string, std::string> riches = richesForDeliveries();
  // Leaves only foodInfo and foodStorageInfo. "cafe.foodStorageInfo" goes too, since it starts
  // with "cafe". This has to come before the insert, which doesn't replace a key that is there:
  // the gold would stay at 30000000.
  std::erase_if(riches, [](const auto& value) { return !value.first.starts_with("food"); });
  riches.insert({{"bestScore", "800"}, {"gold", "20000"}});
  join(riches);
  playFile("bike.play");
  double worth = 0;
  for (std::size_t i = 0; i < player().bikeFoodCnt.size(); ++i) {
    const FoodInfo* food = m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(
        player().bikeChefId[i], player().bikeFoodId[i], 0);
    worth += player().bikeFoodCnt[i] * food->getPrice();
  }
  EXPECT_GE(worth, 36 * 20);
  play("press btnConfirm\nframes 100");
  // Tips are cut to whole gold: 750 with a bonus of 5 percent gives 37.5, so 787 is expected.
  worth += std::floor(worth * player().bikeBonus / 100);  // whoever buys a bike gets more tips on that day
  const double gold = Cook::gold();

  reopen(FOUR_HOURS);
  play("pinch 540 428 600 60\nframes 5\npress btnBike\nframes 100");
  EXPECT_EQ(Cook::gold(), gold + worth);
  play("press btnBike\nframes 5\nexpect btnConfirm");
  expectTheSameAtTheNextStart();
}

TEST_P(DeliveriesTest, EverythingGoesOutComesBackAndIsRaised) {
  join(richesForDeliveries());

  playFile("deliveries.play");
  expectTheSameAtTheNextStart();
  reopen(FOUR_HOURS);
  playFile("returned.play");
  // The boat is still being raised when the others are done. The comma after "level 2" makes sure
  // that no further upgrade is running.
  for (const auto& [vehicle, told] : deliveries())
    EXPECT_TRUE(told.starts_with(vehicle == "boat" ? "level 1 and more" : "level 2,")) << vehicle << told;
  expectTheSameAtTheNextStart();
}

INSTANTIATE_TEST_SUITE_P(Players, DeliveriesTest,
                         testing::Values(Trip{"en", 1'800'000'000}, Trip{"ko", 1'800'050'000}),
                         [](const auto& test) { return std::string(test.param.language); });

}  // namespace
