#include "Classes/rules/Attendance.h"

#include "server/Features.h"
#include "server/Game.h"
#include "server/Player.h"
#include "server/requests/Calendar.h"
#include "server/requests/Presents.h"

namespace server {
namespace {

// Each day on which the game is open brings a present and a free draw.
void attend(Player& player, Game& game) {
  if (player.number("attendedAt") >= lastMidnight(game.now())) return;
  const auto before = player.number("attendance") % std::ssize(rules::ATTENDANCE);
  const std::string day = std::to_string(before + 1);
  player.set("attendedAt", game.now());
  player.set("attendance", before + 1);
  player.set("freeGacha", 1);
  present(player, game, rules::ATTENDANCE.at(before),
          {.message = {"출석체크 " + day + "일 선물", "A gift for day " + day}});
}

// With the check 0 the game shows the calendar once the restaurant is open. A start may fail before.
void tellCheck(Player& shown, const Game& /*game*/) {
  shown.set("attendanceCheck", shown.number("attendedAt") < shown.number("returnedAt") ? 1 : 0);
}

}  // namespace

const Feature features::attendance = {
    .dayValues = "attendanceCheck attendance",
    .atDay = attend,
    .atLogin = tellCheck,
};

}  // namespace server
