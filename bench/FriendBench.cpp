#include <benchmark/benchmark.h>

#include "bench/FullRestaurant.h"
#include "bench/Neighbourhood.h"
#include "cafe/FriendCafeManager.h"
#include "engine/draw/Canvas.h"
#include "network/QtHttpQueue.h"
#include "shop/Restaurant.h"
#include "social/FriendManager.h"
#include "social/FriendShop.h"
#include "social/Visit.h"

namespace {

// As the answers of the server tell it.
void describe(const server::Player& owner, Kelpmoor& game) {
  constexpr std::pair<ShopText, const char*> texts[] = {
      {DECO_INFO, "decoInfo"},       {FOOD_INFO, "foodInfo"},      {FOOD_BASE_INFO, "foodBaseInfo"},
      {COOKING_INFO, "cookingInfo"}, {SERVER_INFO, "serverInfo"},  {CHEF_INFO, "chefInfo"},
      {CASHIER_INFO, "cashierInfo"}, {UPGRADE_INFO, "upgradeInfo"}};
  FriendManager& friends = *game.friendManager;
  friends.friendInfo = engine::make<FriendInfo>();
  friends.friendInfo->confirm = FriendInfo::FRIEND;
  friends.friendInfo->cashier = friends.friendInfo->treasure = 1;
  for (const auto& [text, name] : texts) {
    friends.texts[text] = owner.text(name);
    game.friendCafeManager->texts[text] = owner.text(std::string("cafe.") + name);
  }
}

// The largest one that there is, with both floors, from the server's answers to its first picture. The
// player's own is in memory.
void friendsRestaurantOpened(benchmark::State& state) {
  FullRestaurant restaurant;
  restaurant.openCafe();
  Kelpmoor& game = *restaurant.game;
  describe(Neighbourhood().largest, game);
  restaurant.host.picture();
  for (auto _ : state) {
    game.myShop->restaurant->enter<Visit>(VisitFrom::NEIGHBOURS);
    restaurant.host.pushScene(FriendShop::scene());
    Cafe::open(game.friendShop);
    restaurant.step(1);
    benchmark::DoNotOptimize(restaurant.host.picture());

    state.PauseTiming();
    state.counters["tables"] =
        static_cast<double>(game.friendShop->tableList.size() + game.friendShop->cafe()->tableList.size());
    Visit::current()->goHome();
    // Nobody answers, and a request keeps the restaurant that asked.
    restaurant.host.http().reset();
    QtHttpQueue::getInstance()->Init();
    restaurant.step(2);
    game.removeUnusedTextures();
    restaurant.step(2);
    state.ResumeTiming();
  }
}
BENCHMARK(friendsRestaurantOpened)->Unit(benchmark::kMillisecond);

}  // namespace
