#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "bench/FullRestaurant.h"
#include "cookbook/Album.h"
#include "engine/draw/Pictures.h"
#include "engine/input/Input.h"

namespace {

// One flick after the other through the first floor's 90 pages, none of whose pictures is in memory yet. The
// slowest frame is what the player would notice.
void albumLeafing(benchmark::State& state) {
  FullRestaurant restaurant(true);
  engine::Host& host = restaurant.host;
  double slowest = 0;
  int frames = 0;
  const auto step = [&] {
    const auto start = std::chrono::steady_clock::now();
    restaurant.step(1);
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
    const engine::Node* place = engine::namedNode(album, "layerList");
    const auto& pages = dynamic_cast<const engine::ListView&>(*place->children().front());
    while (pages.offset().x > pages.minOffset().x) {
      host.input().fingerDown(0, {1000, 300});
      for (int x = 750; x >= 0; x -= 250) {
        host.input().fingerMoved(0, {static_cast<float>(x), 300});
        step();
      }
      host.input().fingerUp(0, {0, 300});
      for (int i = 0; i < 6; ++i) step();
    }
    memoryOpen = memoryInMegabytes();
    album->closeClicked();
    restaurant.step(3);
  }
  state.counters["slowestMs"] = slowest;
  state.counters["frames"] = frames;
  state.counters["openMB"] = memoryOpen - memoryBefore;
  state.counters["keptMB"] = memoryInMegabytes() - memoryBefore;
  state.counters["keptTextures"] =
      static_cast<double>(host.pictures().textures()) - static_cast<double>(texturesBefore);
}
BENCHMARK(albumLeafing)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
