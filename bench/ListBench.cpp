/*
 * Measures frames of the restaurant while a finger scrolls a long list that lies over it:
 * achievements, a season's rewards, the friend map and a club's chat. Each benchmark fills its
 * list with made-up entries and hands scroll() a way to open it; scroll() then moves the finger,
 * steps the game and draws, once per iteration. Besides the average it reports the slowest frame,
 * which an average would hide.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "achievement/Achievement.h"
#include "achievement/AchievementManager.h"
#include "bench/FullRestaurant.h"
#include "challenge/Challenge.h"
#include "challenge/ChallengeManager.h"
#include "engine/draw/Canvas.h"
#include "engine/input/Input.h"
#include "franchise/FrChat.h"
#include "franchise/FrInfo.h"
#include "network/QtHttpQueue.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "social/FriendMap.h"
#include "user/UserManager.h"

namespace {

// A finger goes through the whole list, again and again, over the busy restaurant. New rows come into sight
// every few frames; the game has 50 ms for each. `begin` shows the list from its start.
template <class Begin>
void scroll(benchmark::State& state, FullRestaurant& restaurant, Begin begin, engine::Vec2 first,
            engine::Vec2 way, int framesToTheEnd = 100) {
  constexpr int steps = 10;
  restaurant.host.picture();  // which the player has seen before
  begin();
  engine::Input& input = restaurant.host.input();
  engine::Vec2 finger = first;
  double slowest = 0;
  int frames = 0;
  for (auto _ : state) {
    // From the start again, when the last row has come.
    if (++frames % framesToTheEnd == 0) begin();
    // The clock for slowestMs starts after begin(), so opening the list again isn't taken for a
    // slow frame, though it does count in the benchmark's own time.
    const auto start = std::chrono::steady_clock::now();
    // A stroke takes ten frames. With a way of {0, 400} the finger moves by 40 a frame; at frame
    // 20 it is lifted 400 from where it began at frame 10, goes back to `first` and is put down
    // again.
    if (frames % steps == 0) {
      input.fingerUp(0, finger);
      finger = first;
      input.fingerDown(0, finger);
    }
    finger = finger + way / steps;
    input.fingerMoved(0, finger);
    restaurant.step(1);
    benchmark::DoNotOptimize(restaurant.host.picture());
    const std::chrono::duration<double, std::milli> taken = std::chrono::steady_clock::now() - start;
    slowest = std::max(slowest, taken.count());
  }
  state.counters["slowestMs"] = slowest;
}

void scrollPopup(benchmark::State& state, FullRestaurant& restaurant, Popup* (*open)(), engine::Vec2 first,
                 engine::Vec2 way) {
  Popup* screen = nullptr;
  // scroll() takes a copy of this, but `screen` is captured by reference, so each call finds the
  // popup of the last one and closes it before the next opens.
  const auto begin = [&] {
    if (screen) screen->closeClicked();
    screen = open();
  };
  scroll(state, restaurant, begin, first, way);
}

void achievementsScrolled(benchmark::State& state) {
  FullRestaurant restaurant;
  restaurant.game->achievementManager->Init();
  scrollPopup(state, restaurant, []() -> Popup* { return openPopup<Achievement>(); }, {400, 20}, {0, 400});
}
BENCHMARK(achievementsScrolled)->Iterations(200)->Unit(benchmark::kMillisecond);

void seasonsRewardsScrolled(benchmark::State& state) {
  FullRestaurant restaurant;
  ChallengeManager& season = *restaurant.game->challengeManager;
  season.premium = 1;
  season.myPoint = 1000;
  // Two tiers of 40 rewards each, at 0, 20, ... 780 points. The player's 1000 points are more than
  // the last one asks for.
  for (const int tier : {1, 0}) {
    for (int i = 0; i < 40; ++i) {
      const auto& reward = season.rewards.emplace_back(engine::make<ChallengeRewardInfo>());
      reward->tier = tier;
      reward->point = 20 * i;
      reward->type = i % 11;
      reward->amount = 5;
    }
  }
  const auto open = []() -> Popup* {
    auto* screen = openPopup<Challenge>();
    screen->InitCategory(Challenge::REWARDS);
    return screen;
  };
  scrollPopup(state, restaurant, open, {1000, 240}, {-900, 0});
}
BENCHMARK(seasonsRewardsScrolled)->Iterations(200)->Unit(benchmark::kMillisecond);

void friendMapScrolled(benchmark::State& state) {
  FullRestaurant restaurant;
  const auto open = []() -> Popup* {
    auto* map = openPopup<FriendMap>();
    // Instead of the server's answer.
    engine::host().http().reset();
    QtHttpQueue::getInstance()->Init();
    FriendManager::Friends& friends = m_kelpmoor->friendManager->friendList;
    // This runs again at frames 100 and 200. Without clearing, the second opening would show 200
    // friends.
    friends.clear();
    for (int i = 0; i < 100; ++i) {
      const auto& one = friends.emplace_back(engine::make<FriendInfo>());
      one->nickName = "Friend " + std::to_string(i);
      one->level = i;
      one->bestScore = 50 * i * i;
      one->iconBg = one->icon = i % 25;
      one->socialActLeft = i % 4;
    }
    map->onGetFriendListCompleted();
    return map;
  };
  scrollPopup(state, restaurant, open, {1000, 300}, {-900, 0});
}
BENCHMARK(friendMapScrolled)->Iterations(200)->Unit(benchmark::kMillisecond);

// As many lines as the game keeps of a club's chat.
void chatScrolled(benchmark::State& state) {
  FullRestaurant restaurant;
  UserManager& users = *m_kelpmoor->userManager;
  // Set before the first chat is made, as begin() makes one right away.
  users.frInfo->frId = 1;
  engine::Ref<FrChat> chat;
  const auto begin = [&] {
    if (chat) chat->removeFromParent();
    chat = engine::create<FrChat>();
    ownFloor()->addChild(chat, 12);
    chat->update(0);
    for (int i = 0; i < 500; ++i) {
      const auto& line = chat->manager->chatList.emplace_back(engine::make<FrChatInfo>());
      // The ids fall from 500 to 1 as the list goes on, and the lines come from twenty members in
      // turn, 1000 to 1019.
      line->chatId = 500 - i;
      line->userId = 1000 + i % 20;
      line->nickName = "Member " + std::to_string(i % 20);
      line->message =
          "Everybody is welcome who cooks each day, and says hello number " + std::to_string(i) + "!";
    }
    chat->manager->newChatCnt = 500;
    chat->openClicked();
    chat->showAnswer();
    for (int i = 0; i < 20; ++i) restaurant.step(1);  // it slides in
  };
  // 1600 is more than the 1500 iterations, so the chat is opened just once and the strokes go on
  // through the same lines.
  scroll(state, restaurant, begin, {860, 20}, {0, 400}, 1600);
  // Counts the lines whose isNew is false by the end.
  state.counters["lines"] =
      static_cast<double>(std::ranges::count(chat->manager->chatList, false, &FrChatInfo::isNew));
}
BENCHMARK(chatScrolled)->Iterations(1500)->Unit(benchmark::kMillisecond);

}  // namespace
