#pragma once

#include <cstddef>
#include <cstdint>
#include <span>

// How long an oven's dishes cook, what a cooking costs and what it gives. Times are seconds of the server's
// clock.
namespace rules {

// --- Boosts: while one lasts, a chef cooks four times as fast

inline constexpr int BOOST = 4;
inline constexpr int BOOST_SECONDS = 2 * 60 * 60;

// When the chef is done who begins then with so many seconds of work. A boost that begins while something
// cooks shortens in the same way what is left of it.
double endOfWork(double start, std::int64_t seconds, double boostEnd);
// The way back: the work that is left of what ends then, in seconds without a boost. Below 0 when it's over.
double workLeft(double now, double end, double boostEnd);

// --- The queue: an oven's dishes cook one after the other

struct Cooking {
  double end = 0;
  bool isDone = false;
};

// The dish in that place is finished early or thrown away, and those behind it begin earlier. Each keeps the
// work that it was begun with, whatever has become of its recipe.
void moveUp(std::span<Cooking> queue, std::size_t place, double now, double boostEnd);

// --- The dish

// Portions that a cooking gives. The recipe says how many, and the bonus on top is in percent.
constexpr int portionsOf(int listed, int bonus) {
  return listed * (100 + bonus) / 100;
}
// In gold, for all portions; `discount` is in percent.
constexpr std::int64_t costOfCooking(std::int64_t portion, std::int64_t portions, std::int64_t discount) {
  return portion * portions - portion * portions * discount / 100;
}
// What comes back for one that is thrown away.
constexpr int refundFor(int cost, bool isDone) {
  return isDone ? 0 : cost;
}
// Experience for carrying it to a table or into the storage.
constexpr std::int64_t expForServing(std::int64_t portions) {
  return (portions + 9) / 10;
}

}  // namespace rules
