#include "Classes/rules/Cooking.h"

#include <algorithm>

namespace rules {

double endOfWork(double start, std::int64_t seconds, double boostEnd) {
  if (start >= boostEnd || seconds <= 0) return start + static_cast<double>(seconds);
  // The boost does so much more than its length. Only whole seconds count.
  const auto boost = static_cast<std::int64_t>(boostEnd - start);
  const std::int64_t saved = seconds < BOOST * boost ? seconds * (BOOST - 1) / BOOST : (BOOST - 1) * boost;
  return start + static_cast<double>(seconds - saved);
}

double workLeft(double now, double end, double boostEnd) {
  return end - now + (BOOST - 1) * std::max(std::min(end, boostEnd) - now, 0.0);
}

void moveUp(std::span<Cooking> queue, std::size_t place, double now, double boostEnd) {
  const Cooking& ended = queue[place];
  if (ended.isDone) return;
  // The next one begins when the one before has ended, or now.
  double start = place > 0 && !queue[place - 1].isDone ? queue[place - 1].end : now;
  double startBefore = ended.end;
  for (Cooking& dish : queue.subspan(place + 1)) {
    const auto work = static_cast<std::int64_t>(workLeft(startBefore, dish.end, boostEnd));
    startBefore = dish.end;
    start = dish.end = std::min(endOfWork(start, work, boostEnd), dish.end);
  }
}

}  // namespace rules
