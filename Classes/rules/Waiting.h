#pragma once

#include <cstdint>

// What it costs to have at once what would come by itself.
namespace rules {

// In viroru or diamonds: less for each second the longer it takes.
constexpr std::int64_t priceOfWaiting(std::int64_t seconds) {
  constexpr std::int64_t hour = 3600;
  constexpr std::int64_t day = 24 * hour;
  if (seconds <= 60) return 1;
  if (seconds <= hour) return (19 * seconds - 1140) / 3540 + 1;
  if (seconds <= day) return (240 * seconds - 864000) / 82800 + 20;
  return (740 * seconds - 63936000) / 518400 + 260;
}

}  // namespace rules
