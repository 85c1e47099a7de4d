#include "Classes/rules/Attendance.h"

#include "server/Features.h"
#include "server/Game.h"
#include "server/Player.h"
#include "server/requests/Calendar.h"
#include "server/requests/Presents.h"

namespace server {
namespace {

// Each day on which the game is open brings a present and a free draw. Only the first answer of that day has
// the check 0, with which the game shows the calendar.
void attend(Player& player, const Game& game) {
  const std::int64_t today = lastMidnight(game.now());
  const bool isFirst = player.number("attendedAt") < today;
  player.set("attendanceCheck", isFirst ? 0 : 1);
  if (!isFirst) return;
  const auto before = player.number("attendance") % std::ssize(rules::ATTENDANCE);
  const std::string day = std::to_string(before + 1);
  player.set("attendedAt", today);
  player.set("attendance", before + 1);
  player.set("freeGacha", 1);
  present(player, game, rules::ATTENDANCE.at(before),
          {.message = {"출석체크 " + day + "일 선물", "A gift for day " + day}});
}

}  // namespace

const Feature features::attendance = {
    .dayValues = "attendanceCheck attendance",
    .atDay = attend,
};

}  // namespace server
