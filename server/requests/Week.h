#pragma once

#include <cstdint>
#include <string>

namespace server {

// The value that holds a player's best score of the current week. A new week simply has a new name.
inline std::string weekScore(std::int64_t now) {
  constexpr std::int64_t WEEK = 604'800;
  constexpr std::int64_t FIRST_MONDAY = 345'600;
  return "weekScore:" + std::to_string((now - FIRST_MONDAY) / WEEK);
}

}  // namespace server
