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

// Diamonds for a booster before its time: from so many minutes on one more every so many minutes.
constexpr int priceOfBooster(std::int64_t seconds) {
  struct Step {
    std::int64_t from, every;  // minutes
    int diamonds;
  };
  constexpr Step steps[] = {{720, 60, 46}, {540, 30, 40}, {360, 20, 31}, {180, 15, 19}, {0, 10, 1}};
  if (seconds <= 0) return 0;
  const std::int64_t minutes = (seconds - 1) / 60 + 1;
  const Step* step = steps;
  while (minutes < step->from) ++step;
  return static_cast<int>((minutes - step->from) / step->every) + step->diamonds;
}

}  // namespace rules
