#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>

#include "bench/FullRestaurant.h"
#include "bench/Scrolling.h"
#include "deco/DecoShop.h"
#include "engine/draw/Canvas.h"

namespace {

// Every shelf of the shop, each seen for the first time, and the longest one from end to end. The slowest
// frame is what the player would notice; it is the processor's time, on a machine with other work, too.
void shopVisited(benchmark::State& state) {
  FullRestaurant restaurant;
  engine::Host& host = restaurant.host;
  host.picture();  // which the player has seen before
  double slowestOpening = 0;
  double slowestScroll = 0;
  int cards = 0;
  const auto step = [&](double& slowest, const auto& act) {
    const std::clock_t start = std::clock();
    act();
    restaurant.step(1);
    benchmark::DoNotOptimize(host.picture());
    slowest = std::max(slowest, 1000.0 * static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC);
  };
  constexpr int shelves[] = {8, 7, 5, 5, 16, 12};
  for (auto _ : state) {
    DecoShop* shop = nullptr;
    step(slowestOpening, [&] { shop = openPopup<DecoShop>(); });
    std::pair<int, int> longest;
    for (int tab = 0; tab < std::ssize(shelves); ++tab) {
      for (int shelf = 0; shelf < shelves[tab]; ++shelf) {
        if (tab == DecoShop::CURRENCIES && shelf == DecoShop::GIFT_CARDS) continue;  // it has a popup
        step(slowestOpening, [&] { shop->open(tab, shelf); });
        if (shop->cellCount(nullptr) <= cards) continue;
        cards = shop->cellCount(nullptr);
        longest = {tab, shelf};
      }
    }
    shop->open(longest.first, longest.second);
    engine::ListView& list = listOf(*shop);
    for (float x = 0; x > list.minOffset().x; x -= SPEED)
      step(slowestScroll, [&] { list.setOffset({x, 0}); });
    shop->closeClicked();
    restaurant.step(3);
  }
  state.counters["slowestOpeningMs"] = slowestOpening;
  state.counters["slowestScrollMs"] = slowestScroll;
  state.counters["cards"] = cards;
}
BENCHMARK(shopVisited)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
