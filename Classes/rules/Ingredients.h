#pragma once

#include <cstdint>

// What the cafe bakes with: the store sells it unit by unit and refills its shelves by itself, the pantry
// keeps it.
namespace rules {

inline constexpr int SHELVES = 5;
inline constexpr int INGREDIENTS_PER_SHELF = 8;

// --- The store. The cafe's manager learns to deal with it, up to this skill.

inline constexpr int MANAGER_SKILLS = 10;

// In gift cards, for the level after that one.
constexpr int priceOfManagerSkill(int level) {
  return 5 * (level + 1);
}

// Seconds until a shelf has one more: five percent less for each skill.
constexpr int refillSeconds(int usual, int skill) {
  return usual - usual * skill / 20;
}

// `bonus` comes from the season.
constexpr int largestStock(int shelfLevel, int skill, int bonus) {
  return 4 + shelfLevel + skill + bonus;
}

// What a shelf has of one ingredient, and since when it waits for the next unit (the server's clock).
struct Stock {
  int count = 0;
  double since = 0;
};

// With what has come until now. A unit that is on its way keeps the time that it has waited.
constexpr Stock refilled(Stock stock, double now, int seconds, int most) {
  if (stock.count >= most) return {most, stock.since};
  const auto waited = static_cast<std::int64_t>(now - stock.since);
  const std::int64_t units = seconds > 0 && waited > 0 ? waited / seconds : 0;
  if (stock.count + units >= most) return {most, now};
  if (units == 0) return stock;
  return {stock.count + static_cast<int>(units), now - static_cast<double>(waited % seconds)};
}

// Viroru for units that the shelves don't have yet.
constexpr int priceOfRush(int gold, int units) {
  return gold * units / 50;
}

// Its booster fills all shelves for a quarter of an hour. So long after one has begun the next is free.
inline constexpr int BOOSTER_SECONDS = 15 * 60;
inline constexpr int FREE_BOOSTER_SECONDS = (23 * 60 + 50) * 60;

// --- The pantry holds more for each skill, and for each whale that isn't a baby any more.

constexpr int pantryCapacity(int storage, int skill, int daddyWhales, int mommyWhales) {
  return storage + 5 * skill + 5 * daddyWhales + 10 * mommyWhales;
}

}  // namespace rules
