#pragma once

#include <string>

#include "server/Fields.h"
#include "server/Player.h"
#include "server/Refusal.h"
#include "server/Row.h"

namespace server {

// 1 for the cafe on the second floor. Refuses for one that the player doesn't have yet.
inline int floorOf(const Exchange& exchange) {
  if (exchange.fields.number("floor") != 1) return 0;
  if (exchange.player.text("cafe.decoInfo").empty()) refuseDamaged("floor");
  return 1;
}

// The name under which a player has that floor's value.
inline std::string onFloor(int floor, const std::string& name) {
  return floor == 1 ? "cafe." + name : name;
}

inline std::string onFloor(const Exchange& exchange, const std::string& name) {
  return onFloor(floorOf(exchange), name);
}

}  // namespace server
