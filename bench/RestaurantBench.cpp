#include <benchmark/benchmark.h>

#include <cmath>

#include "bench/FullRestaurant.h"
#include "engine/draw/Canvas.h"
#include "engine/system/Workers.h"
#include "network/QtHttpQueue.h"

namespace {

// What a day shows that an hour doesn't: the memory that it leaves behind.
void letHoursPass(benchmark::State& state, FullRestaurant& restaurant) {
  const double gold = restaurant.gold();
  const double memory = memoryInMegabytes();
  for (auto _ : state) restaurant.step(FRAMES_PER_HOUR);
  const auto hours = static_cast<double>(state.iterations());
  state.counters["timesRealTime"] = benchmark::Counter(3600 * hours, benchmark::Counter::kIsRate);
  state.counters["goldPerHour"] = (restaurant.gold() - gold) / hours;
  state.counters["grownMB"] = memoryInMegabytes() - memory;
}

void restaurantHour(benchmark::State& state) {
  FullRestaurant restaurant;
  letHoursPass(state, restaurant);
}
BENCHMARK(restaurantHour)->Iterations(24)->Unit(benchmark::kMillisecond);

// Guests pay for six side dishes on each plate, and queue at the truck on their way.
void bestPlatesHour(benchmark::State& state) {
  FullRestaurant restaurant;
  restaurant.serveTheBest();
  const auto* truck = restaurant.game->myShop->thing<FoodTruck>();
  letHoursPass(state, restaurant);
  state.counters["truckPortionsPerHour"] = truck->getTouchCnt() / static_cast<double>(state.iterations());
}
BENCHMARK(bestPlatesHour)->Iterations(24)->Unit(benchmark::kMillisecond);

// With everybody there who can visit it, and nobody served.
void visitorsHour(benchmark::State& state) {
  FullRestaurant restaurant;
  restaurant.inviteVisitors();
  letHoursPass(state, restaurant);
  state.counters["takeoutGuests"] = restaurant.takeout().getTogoGuestCnt();
}
BENCHMARK(visitorsHour)->Iterations(24)->Unit(benchmark::kMillisecond);

void restaurantTick(benchmark::State& state) {
  FullRestaurant restaurant;
  for (auto _ : state) restaurant.step(1);
}
BENCHMARK(restaurantTick)->Unit(benchmark::kMicrosecond);

// A frame in 4K, with the map at rest or moving. The CPU time is that of all cores.
void drawnRestaurant(benchmark::State& state) {
  FullRestaurant restaurant({3840, 2160});
  engine::Host& host = restaurant.host;
  engine::Node* map = restaurant.game->myShop->shopLayer();
  const float middle = map->x();
  engine::Workers workers;
  engine::Canvas canvas(3840, 2160, &workers);
  canvas.setSharp(true);
  int frame = 0;
  for (auto _ : state) {
    if (state.range(0)) map->setX(middle + 200 * std::sin(static_cast<float>(++frame) / 20));
    restaurant.step(1);
    canvas.clear({engine::BLACK, 255});
    host.runningScene()->visit(&canvas, host.toPixels());
    benchmark::DoNotOptimize(canvas.pixels());
  }
}
BENCHMARK(drawnRestaurant)
    ->ArgName("moving")
    ->Arg(0)
    ->Arg(1)
    ->MeasureProcessCPUTime()
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

// Both floors with all that can stand, drive and visit.
void busiestHour(benchmark::State& state) {
  FullRestaurant restaurant;
  restaurant.serveTheBest();
  restaurant.inviteVisitors();
  restaurant.openCafe();
  restaurant.sendVehicles();
  letHoursPass(state, restaurant);
}
BENCHMARK(busiestHour)->Iterations(24)->Unit(benchmark::kMillisecond);

void bothFloorsTick(benchmark::State& state) {
  FullRestaurant restaurant;
  restaurant.openCafe();
  const double gold = restaurant.gold();
  for (auto _ : state) restaurant.step(1);
  state.counters["goldPerTick"] = (restaurant.gold() - gold) / static_cast<double>(state.iterations());
}
BENCHMARK(bothFloorsTick)->Unit(benchmark::kMicrosecond);

// Against that with both floors.
void deliveriesTick(benchmark::State& state) {
  FullRestaurant restaurant;
  restaurant.openCafe();
  restaurant.sendVehicles();
  for (auto _ : state) restaurant.step(1);
}
BENCHMARK(deliveriesTick)->Unit(benchmark::kMicrosecond);

// What follows each change of the floor: all maps, the ways to the door, and what can be reached from there.
void restaurantMaps(benchmark::State& state) {
  const FullRestaurant restaurant;
  MyShop& shop = *restaurant.game->myShop;
  for (auto _ : state) {
    shop.resetMap();
    shop.checkPath();
  }
}
BENCHMARK(restaurantMaps)->Unit(benchmark::kMicrosecond);

// From the login's texts to both floors as they could be drawn, with no picture in memory yet.
void restaurantStart(benchmark::State& state) {
  FullRestaurant restaurant;
  restaurant.serveTheBest();
  restaurant.openCafe();
  Kelpmoor& game = *restaurant.game;
  const ShopInfoManager& catalogue = *game.shopInfoManager;
  ShopTexts& texts = game.userManager->shopTexts;
  texts[DECO_INFO] = cipher::base64_encode(catalogue.decoInfoToXml2(game.myShop));
  texts[FOOD_INFO] = cipher::base64_encode(catalogue.foodInfoToXml2(game.myShop));
  for (auto _ : state) {
    state.PauseTiming();
    // Nobody answers, and a request keeps the restaurant that asked.
    QtHttpQueue::getInstance()->Init();
    restaurant.host.runScene(engine::create<engine::Scene>());
    restaurant.step(2);
    game.removeUnusedTextures();
    restaurant.step(2);
    state.ResumeTiming();
    if (!MyShop::scene() || !Cafe::open(game.myShop)) state.SkipWithError("A floor didn't open.");
  }
}
BENCHMARK(restaurantStart)->Unit(benchmark::kMillisecond);

}  // namespace
