#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "achievement/Achievement.h"
#include "achievement/AchievementManager.h"
#include "bench/FullRestaurant.h"
#include "engine/draw/Canvas.h"
#include "engine/input/Input.h"

namespace {

// A finger goes through the whole list, again and again, over the busy restaurant. New rows come into sight
// every few frames; the game has 50 ms for each.
void achievementsScrolled(benchmark::State& state) {
  FullRestaurant restaurant;
  restaurant.game->achievementManager->Init();
  restaurant.host.picture();  // which the player has seen before
  auto* screen = openPopup<Achievement>();
  engine::Input& input = restaurant.host.input();
  constexpr float top = 420;
  constexpr float bottom = 20;
  float finger = top;
  double slowest = 0;
  int frames = 0;
  for (auto _ : state) {
    // From the start again, when the last row has come.
    if (++frames % 100 == 0) {
      screen->closeClicked();
      screen = openPopup<Achievement>();
    }
    const auto start = std::chrono::steady_clock::now();
    if (finger >= top) {
      input.fingerUp(0, {400, finger});
      finger = bottom;
      input.fingerDown(0, {400, finger});
    }
    finger += 40;
    input.fingerMoved(0, {400, finger});
    restaurant.step(1);
    benchmark::DoNotOptimize(restaurant.host.picture());
    const std::chrono::duration<double, std::milli> taken = std::chrono::steady_clock::now() - start;
    slowest = std::max(slowest, taken.count());
  }
  state.counters["slowestMs"] = slowest;
}
BENCHMARK(achievementsScrolled)->Iterations(200)->Unit(benchmark::kMillisecond);

}  // namespace
