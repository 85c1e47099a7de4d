#include "server/requests/Trips.h"

#include <algorithm>

#include "Classes/rules/Prices.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Player.h"
#include "server/Refusal.h"
#include "server/requests/Premises.h"
#include "server/requests/Shown.h"

namespace server {

void refuseTrip() {
  throw Refusal{NOT_POSSIBLE, {"지금은 배달할 수 없습니다.", "There is no such delivery now."}};
}

std::int64_t levelOfVehicle(const Player& player, std::int64_t category) {
  const std::int64_t level = Premises(player, 0).level(category, 0);
  if (level < 1) refuseTrip();
  return level;
}

// The game's clock tells when it is back, as the player was told.
void beginTrip(Exchange& exchange, const std::string& vehicle, std::int64_t seconds, std::int64_t gold) {
  Player& player = exchange.player;
  const std::string name = vehicle.substr(vehicle.find('.') + 1);
  const std::int64_t end = exchange.game.now() + seconds;
  player.set(vehicle + "Time",
             std::clamp(exchange.fields.amount(name + "Time"), end - LATENESS, end + LATENESS));
  player.set(vehicle + "Gold", gold);
  player.set(vehicle + "Bonus", 0);
}

void finishTrip(Exchange& exchange, const std::string& vehicle) {
  Player& player = exchange.player;
  const std::int64_t left = player.number(vehicle + "Time") - exchange.game.now();
  if (player.number(vehicle + "Gold") == 0) refuseTrip();
  payShown(exchange, "cash", rules::priceToFinishUpgrade(left - LATENESS));
  player.set(vehicle + "Time", std::min(player.number(vehicle + "Time"), exchange.game.now()));
}

void collectTrip(Exchange& exchange, const std::string& vehicle) {
  Player& player = exchange.player;
  const std::int64_t gold = player.number(vehicle + "Gold");
  if (gold == 0 || player.number(vehicle + "Time") > exchange.game.now() + LATENESS) refuseTrip();
  player.earn("gold", gold + gold * player.number(vehicle + "Bonus") / 100);
  player.set(vehicle + "Gold", 0);
}

}  // namespace server
