#include "server/requests/NeighbourResults.h"

#include <algorithm>

#include "Classes/rules/Upgrades.h"
#include "Classes/rules/Week.h"
#include "server/Player.h"
#include "server/Records.h"
#include "server/requests/Chance.h"
#include "server/requests/Floor.h"

namespace server {
namespace {

// What a neighbour reaches in a week with each hour a day. Two hours are more than a player up to level 30
// has in one, so such a player wins a place only by a good grade test, or with a food truck, which few
// neighbours have.
constexpr std::int64_t FOR_AN_HOUR[2][rules::CONTESTS] = {
    // grade, dishes, piles, orders, strays, truck, donations
    {0, 125'000, 48, 215, 38, 550, 900},
    {0, 40'000, 45, 250, 0, 0, 0},
};

bool takesPart(const Player& neighbour, int floor, rules::Contest contest) {
  if (neighbour.number(HOURS_A_DAY) == 0) return false;
  if (floor == 1) return !neighbour.text("cafe.decoInfo").empty();
  if (contest != rules::TRUCK_CONTEST) return true;
  // Only the levels, because this is asked often.
  const Records levels(neighbour, "upgradeInfo", "upgradeInfo", "upgrade");
  return !levels.find({{"category", rules::UPGRADE_FOOD_TRUCK}, {"itemId", 0}}).empty();
}

}  // namespace

std::int64_t resultOfNeighbour(const Player& neighbour, int floor, rules::Contest contest, std::int64_t week,
                               std::int64_t now) {
  if (!takesPart(neighbour, floor, contest)) return 0;
  const auto luck = [&](std::int64_t range) { return chance(range, {neighbour.id(), week, floor, contest}); };
  const std::int64_t passed = std::clamp<std::int64_t>(now - rules::startOfWeek(week), 0, rules::WEEK);
  if (contest == rules::GRADE_CONTEST) {
    // One test on some day, not quite as good as their best.
    const std::int64_t percent = 85 + luck(16);
    return passed < luck(rules::WEEK) ? 0 : neighbour.number(onFloor(floor, "bestScore")) * percent / 100;
  }
  const std::int64_t percent = 80 + luck(41);
  return FOR_AN_HOUR[floor][contest] * neighbour.number(HOURS_A_DAY) * percent / 100 * passed / rules::WEEK;
}

}  // namespace server
