/*
 * Opens the album in a furnished restaurant, scrolls its pages to the end and closes it again. It
 * reports the slowest single frame, and the memory and textures beyond those that the restaurant
 * held before.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "bench/FullRestaurant.h"
#include "bench/Scrolling.h"
#include "cookbook/Album.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Pictures.h"

namespace {

// Through the first floor's 90 pages, none of whose pictures is in memory yet. The slowest frame is what the
// player would notice.
void albumLeafing(benchmark::State& state) {
  FullRestaurant restaurant;
  engine::Host& host = restaurant.host;
  double slowest = 0;
  int frames = 0;
  const auto step = [&] {
    const auto start = std::chrono::steady_clock::now();
    restaurant.step(1);
    benchmark::DoNotOptimize(host.picture());
    const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - start;
    slowest = std::max(slowest, took.count());
    ++frames;
  };
  const std::size_t texturesBefore = host.pictures().textures();
  const double memoryBefore = memoryInMegabytes();
  double memoryOpen = 0;
  for (auto _ : state) {
    auto* album = openPopup<Album>();
    step();
    engine::ListView& pages = listOf(*album);
    for (float x = 0; x > pages.minOffset().x; x -= SPEED) {
      pages.setOffset({x, 0});
      step();
    }
    memoryOpen = memoryInMegabytes();
    album->closeClicked();
    // Not through the timed lambda, so closing doesn't count as a frame; keptMB and keptTextures
    // are read after it.
    restaurant.step(3);
  }
  state.counters["slowestMs"] = slowest;
  state.counters["frames"] = frames;
  state.counters["openMB"] = memoryOpen - memoryBefore;
  state.counters["keptMB"] = memoryInMegabytes() - memoryBefore;
  // Converted before subtracting, since an unsigned difference would wrap if there were fewer
  // textures than before.
  state.counters["keptTextures"] =
      static_cast<double>(host.pictures().textures()) - static_cast<double>(texturesBefore);
}
// Once, as a second round would find pictures that the first has loaded.
BENCHMARK(albumLeafing)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
