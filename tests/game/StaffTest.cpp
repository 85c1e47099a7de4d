/*
 * Runs the staff of an open restaurant frame by frame and checks what they do with guests, food,
 * tables and training. A test places its furniture and people first and then calls open(), after
 * which tick() moves everybody on. Serving is followed from the reserved portion to the guest who
 * eats, including the cases where food, guest or furniture disappears on the way. The other tests
 * cover cleaning, cooking times, the cashier's sounds and level, taps on a character and the end
 * of a training.
 */
#include <cmath>

#include "character/guest/GuestInfo.h"
#include "character/server/ServerInfo.h"
#include "engine/system/Sound.h"
#include "tests/game/RestaurantFixture.h"

namespace {

class StaffTest : public RestaurantTest {
 protected:
  ServerInfo* hire(int level = 0) {
    auto* server = engine::make<ServerInfo>();
    server->shop = shop;
    // The id is the server's place in the list, so it has to be set before the server is added.
    server->setId(static_cast<int>(shop->serverList.size()));
    server->upgradeLevel = level;
    shop->serverList.emplace_back(server);
    return server;
  }

  // A chair at a table, with somebody who wants to eat.
  GuestInfo* seatGuest(Tile table, Tile chair, int direction) {
    place(shop->tableList, TABLE, table);
    auto* guest = engine::make<GuestInfo>(shop, 0);
    // The direction has to turn the chair towards the table: a chair one tile below its table, at
    // {3, 2} for {3, 1}, takes 1.
    guest->chair = place(shop->chairList, CHAIR, chair, direction);
    guest->tileX = chair.x;
    guest->tileY = chair.y;
    guest->setStatus(GuestInfo::CALLING);
    shop->guestList.emplace_back(guest);
    return guest;
  }

  FoodTable* serveFood(Tile tile, int portions) {
    FoodTable* table = place(shop->foodTableList, FOOD_TABLE, tile);
    auto* dish = engine::make<FoodInfo>();
    dish->quantity = portions;
    // The price comes back as the guest's payment once the dish is served.
    dish->price = 7;
    table->food = dish;
    return table;
  }

  // Frames until the guest has that status; all of `most` when it never comes.
  int framesUntil(const GuestInfo* guest, int status, int most = 600) {
    int frames = 0;
    for (; frames < most && guest->status != status; ++frames) tick();
    return frames;
  }

  UserInfo& player = *game->userManager->userInfo;
};

TEST_F(StaffTest, AServerBringsADishAroundTheFurniture) {
  ServerInfo* server = hire();
  FoodTable* buffet = serveFood({1, 6}, 2);
  // A wall of furniture with one gap stands between food and guest.
  for (int x = 0; x < 7; ++x) place(shop->floorAccList, FLOOR_ACC, {x, 4});
  const engine::Ref<GuestInfo> guest = seatGuest({3, 1}, {3, 2}, 1);
  place(shop->cashierList, CASHIER, {3, 6}, 1);
  open();
  shop->guestList.emplace_back(guest);

  // Accepting the job reserves a portion at once, so nobody else is promised it while the server
  // walks. The quantity drops from 2 to 1 only on the way, and the reservation is then given back.
  ASSERT_TRUE(server->doServing(guest));
  guest->setStatus(GuestInfo::WAITING_FOR_DISH);
  EXPECT_FALSE(server->doServing(guest)) << "one job at a time";
  EXPECT_EQ(buffet->food->reserved, 1);
  for (int frame = 0; frame < 600 && guest->status != GuestInfo::EATING; ++frame) {
    tick();
    EXPECT_NE(shop->getMap(server->tileY, server->tileX), Shop::TAKEN) << "walks through furniture";
  }
  EXPECT_EQ(guest->status, GuestInfo::EATING);
  // The distance is counted in tiles along both axes, so 1 means directly beside the table and not
  // at its corner.
  EXPECT_EQ(std::abs(server->tileX - 3) + std::abs(server->tileY - 1), 1) << "not beside the table";
  EXPECT_EQ(buffet->food->quantity, 1);
  EXPECT_EQ(buffet->food->reserved, 0);
  EXPECT_EQ(guest->payment, 7);
  ASSERT_TRUE(guest->dish);
  // The guest gets a dish of their own, as the one on the buffet still holds the remaining
  // portion.
  EXPECT_NE(guest->dish, buffet->food);
}

TEST_F(StaffTest, AFastServerNeedsLessTime) {
  int frames[2];
  for (const int fast : {0, 1}) {
    // Each round starts from an empty floor, so both servers walk the same way and only the level
    // differs.
    shop->removePlaced();
    shop->serverList.clear();
    ServerInfo* server = hire(fast ? 6 : 0);
    serveFood({1, 6}, 2);
    const engine::Ref<GuestInfo> guest = seatGuest({6, 1}, {6, 2}, 1);
    open();
    ASSERT_TRUE(server->doServing(guest));
    frames[fast] = framesUntil(guest, GuestInfo::EATING);
    const engine::Vec2 tile = shop->getTileXY(server->tileX, server->tileY);
    // Longer steps must not carry a server past the middle of the last tile.
    EXPECT_FLOAT_EQ(server->place.x, tile.x + Shop::TILE_WIDTH) << "lost the tile's middle";
  }
  // The fast one has to stay below 12/14 of the time: if the slow one takes 140 frames, fewer than
  // 120.
  EXPECT_LT(frames[1] * 14, frames[0] * 12);
}

TEST_F(StaffTest, WhatCannotBeServedIsRefused) {
  ServerInfo* server = hire();
  FoodTable* buffet = serveFood({1, 6}, 1);
  const engine::Ref<GuestInfo> guest = seatGuest({3, 1}, {3, 2}, 1);
  open();

  // The only portion is reserved, so nothing is left to promise. This refusal is silent, unlike
  // the next one, where the server can't get to the guest and shows a balloon.
  buffet->food->reserved = 1;
  EXPECT_FALSE(server->doServing(guest)) << "promised to somebody else";
  EXPECT_FALSE(find("btnBalloon"));

  buffet->food->reserved = 0;
  guest->chair->table = nullptr;
  EXPECT_FALSE(server->doServing(guest));
  EXPECT_TRUE(find("btnBalloon")) << "no way to the guest";
  tick(60);
  EXPECT_FALSE(find("btnBalloon"));
  EXPECT_EQ(server->status, 0);
}

// Somebody has furnished the way to the food, which only that balloon tells.
TEST_F(StaffTest, AServerWhoCantReachTheFoodSaysSo) {
  ServerInfo* server = hire();
  serveFood({0, 0}, 1);
  // The food stands in the corner of the map, and these two tiles are the only ones that share a
  // side with it.
  for (const Tile tile : {Tile{0, 1}, Tile{1, 0}}) place(shop->floorAccList, FLOOR_ACC, tile);
  const engine::Ref<GuestInfo> guest = seatGuest({3, 1}, {3, 2}, 1);
  open();
  EXPECT_FALSE(server->doServing(guest));
  EXPECT_TRUE(find("btnBalloon"));
}

TEST_F(StaffTest, AGuestWhoseDishIsGoneAsksAgain) {
  ServerInfo* server = hire();
  FoodTable* buffet = serveFood({1, 6}, 1);
  const engine::Ref<GuestInfo> guest = seatGuest({6, 1}, {6, 2}, 1);
  open();
  ASSERT_TRUE(server->doServing(guest));
  guest->setStatus(GuestInfo::WAITING_FOR_DISH);
  // The food goes after the job has been accepted. The guest must not wait for ever, and the
  // server must be free again.
  buffet->food = nullptr;
  // framesUntil() returns 600 when the status never comes, so less than that means it came.
  EXPECT_LT(framesUntil(guest, GuestInfo::CALLING), 600);
  EXPECT_EQ(server->status, 0);
}

// The layout may change under a server's feet.
TEST_F(StaffTest, AServerOutlivesEverythingOnTheirWay) {
  ServerInfo* server = hire();
  serveFood({1, 6}, 1);
  engine::Ref<GuestInfo> guest = seatGuest({6, 1}, {6, 2}, 1);
  open();
  // The floor is cleared right after the job is accepted, after 30 frames and after 130, to catch
  // the server at different points of the job.
  for (const int frames : {0, 30, 130}) {
    if (frames > 0) {
      serveFood({1, 6}, 1);
      guest = seatGuest({6, 1}, {6, 2}, 1);
      open();
    }
    ASSERT_TRUE(server->doServing(guest)) << frames;
    // The test lets go of its own reference first. Otherwise the guest would live on here, and a
    // server that still needs them would go unnoticed.
    guest = nullptr;
    tick(frames);
    shop->guestList.clear();
    shop->removePlaced();
    tick(400);
  }
  EXPECT_EQ(server->status, 0);
}

TEST_F(StaffTest, UsedTablesAreCleanedUnasked) {
  ServerInfo* server = hire();
  seatGuest({4, 3}, {4, 4}, 1);
  open();
  // A used chair is enough for the server to start by themselves on the next frame, and the chair
  // is free as soon as the cleaning begins.
  shop->chairList[0]->seatState = ChairInfo::USED;
  tick();
  TableInfo* table = shop->tableList[0];
  EXPECT_TRUE(server->checkClean(table));
  EXPECT_EQ(shop->chairList[0]->seatState, ChairInfo::FREE);
  tick(3);
  // The player's touch ends the cleaning early, and the server must still come to rest afterwards.
  server->touchClean();
  EXPECT_FALSE(server->checkClean(table)) << "the player was faster";
  tick(400);
  EXPECT_EQ(server->status, 0);
}

TEST_F(StaffTest, ServersHaveHomesOfTheirOwn) {
  serveFood({4, 4}, 1);
  for (int i = 0; i < 12; ++i) hire();
  // The floor is opened ten times, so that a clash which depends on how the homes are handed out
  // has a chance to appear.
  for (int rebuilt = 0; rebuilt < 10; ++rebuilt) {
    open();
    std::vector<int> homes;
    for (const auto& server : shop->serverList)
      homes.push_back(shop->getIndex({server->tileX, server->tileY}));
    // Sorting brings equal tiles side by side, which is what adjacent_find looks for.
    std::ranges::sort(homes);
    EXPECT_EQ(std::ranges::adjacent_find(homes), homes.end()) << rebuilt;
  }
  // Eight fit around the table.
  const auto besideTable = [&](const auto& server) {
    return std::abs(server->tileX - 4) <= 1 && std::abs(server->tileY - 4) <= 1;
  };
  // Twelve servers compete for the eight tiles around {4, 4}. All eight must be taken, and the
  // other four stand elsewhere.
  EXPECT_EQ(std::ranges::count_if(shop->serverList, besideTable), 8);
}

TEST_F(StaffTest, AChefFinishesOneDishAfterTheOther) {
  OvenDeco* oven = place(shop->ovenList, OVEN, {3, 3}, 3);
  const double now = game->userManager->getServerTimeSecs();
  // The dishes end two seconds apart, so there is a moment when the first is done and the second
  // still cooks.
  for (const int seconds : {2, 4}) {
    auto* cooking = engine::make<CookingInfo>();
    cooking->status = CookingInfo::COOKING;
    cooking->endTime = now + seconds;
    oven->cookings.emplace_back(cooking);
  }
  open();
  EXPECT_EQ(oven->chef->status, ChefInfo::COOKING);
  EXPECT_TRUE(find("btnBalloon02"));
  EXPECT_TRUE(find("layerTimer"));

  // While the player waits for the server, it can't be told.
  game->showSpinner(shop, true);
  tick(60);
  EXPECT_EQ(oven->cookings[0]->status, CookingInfo::COOKING);
  game->showSpinner(shop, false);
  tick();
  // The first dish was due long before. One frame after the spinner is gone it is done, while the
  // chef is still busy with the second.
  EXPECT_EQ(oven->cookings[0]->status, CookingInfo::DONE);
  EXPECT_EQ(oven->chef->status, ChefInfo::COOKING);
  EXPECT_FALSE(find("layerTimer")) << "the first dish is ready";
  tick(30);
  EXPECT_EQ(oven->chef->status, ChefInfo::READY);
}

TEST_F(StaffTest, ABoostedSecondCountsForFour) {
  OvenDeco* oven = place(shop->ovenList, OVEN, {3, 3}, 3);
  auto* cooking = engine::make<CookingInfo>();
  cooking->status = CookingInfo::COOKING;
  cooking->endTime = game->userManager->getServerTimeSecs() + 50;
  oven->cookings.emplace_back(cooking);
  open();
  EXPECT_EQ(oven->getTimeLeft(*cooking), 50);
  // The boost ends 10 seconds before the dish does. Of the 50 seconds, 40 count four times and 10
  // count once: 160 + 10 = 170.
  oven->chef->boostEndTime = cooking->endTime - 10;
  EXPECT_EQ(oven->getTimeLeft(*cooking), 4 * 40 + 10);
  // A boost that outlasts the dish counts only up to its end, so 4 * 50 = 200 and not 4 * 60.
  oven->chef->boostEndTime = cooking->endTime + 10;
  EXPECT_EQ(oven->getTimeLeft(*cooking), 4 * 50);
}

TEST_F(StaffTest, ACashierThanksOnlyWhenThePlayerWantsToHearIt) {
  CashierInfo* cashier = place(shop->cashierList, CASHIER, {3, 3}, 3)->cashier;
  open();
  const auto heard = [&](const char* name) {
    return std::ranges::count(host.sound().played(), std::string("mp3/") + name + ".mp3");
  };
  // The option silences the thanks but not the sound of the calculation.
  game->option->soundCashier = 0;
  cashier->playEffect();
  cashier->playCalc();
  EXPECT_EQ(heard("guest_w_thankyou1"), 0);
  EXPECT_EQ(heard("calculating02"), 1);
  game->option->soundCashier = 1;
  // The option is on now, so the silence comes from the hidden floor alone.
  shop->shopLayer()->setVisible(false);
  cashier->playEffect();
  EXPECT_EQ(heard("guest_w_thankyou1"), 0) << "the floor isn't in view";
  shop->shopLayer()->setVisible(true);
  cashier->playEffect();
  EXPECT_EQ(heard("guest_w_thankyou1"), 1);
}

TEST_F(StaffTest, TheBestCashierCounts) {
  EXPECT_EQ(shop->getCashierLevel(0), 0);
  for (const int id : {0, 1}) {
    CashierInfo* cashier = place(shop->cashierList, CASHIER, {3 + 2 * id, 3}, 3)->cashier;
    cashier->setId(id);
    cashier->upgradeLevel = 2 + id;
  }
  // The levels are 2 and 3, and the answer is the higher one, not their sum. With the argument 1
  // it is one more.
  EXPECT_EQ(shop->getCashierLevel(0), 3);
  EXPECT_EQ(shop->getCashierLevel(1), 4);
  game->userManager->theme.xmas = true;
  // The costume goes to the cashier with the lower level, and the shop's level still rises from 3
  // to 4.
  shop->cashierList[0]->cashier->costume = {.bust = 300, .acc = 300};
  EXPECT_EQ(shop->getCashierLevel(0), 4);
}

TEST_F(StaffTest, APressIsATapUntilTheFingerMoves) {
  class Tapped : public CharacterInfo {
   public:
    Tapped() : CharacterInfo(KIND_SERVER) {}
    void characterClicked() override { ++taps; }
    int taps = 0;
  };
  const engine::Ref<Tapped> who = engine::make<Tapped>();
  who->shop = shop;
  open();
  // The restaurant reads the finger's place on the map.
  const engine::Vec2 body = shop->getTileXY(0, 0) + engine::Vec2{70, 0};
  // The place on the map decides whether the character is hit at all, while the positions passed
  // below only measure how far the finger moves.
  shop->touch(body);
  const auto finger = [](engine::Vec2 way) {
    engine::Touch touch;
    touch.position = engine::Vec2{300, 300} + way;
    return touch;
  };
  // Moving by 9 on both axes is still a tap, so the axes are measured separately, as the straight
  // way is almost 13. Moving by 10 on one axis is none, even though the finger returns, and the
  // count stays at 1.
  for (const auto& [way, taps] : {std::pair{engine::Vec2{9, -9}, 1}, std::pair{engine::Vec2{0, 10}, 1}}) {
    ASSERT_TRUE(who->shopTouchBegan(finger({})));
    who->shopTouchMoved(finger(way));
    who->shopTouchEnded(finger({}));
    EXPECT_EQ(who->taps, taps) << way.x << " " << way.y;
  }
  shop->touch(body + engine::Vec2{200, 0});
  EXPECT_FALSE(who->shopTouchBegan(finger({})));
}

TEST_F(StaffTest, ATrainingThatIsOverRaisesTheLevelOnceTheServerAgrees) {
  CashierInfo* cashier = place(shop->cashierList, CASHIER, {3, 3}, 3)->cashier;
  open();
  cashier->upgrading = true;
  cashier->upgradeEndTime = static_cast<int>(game->userManager->getServerTimeSecs()) + 2;
  tick();
  EXPECT_TRUE(find("layerTimerF"));
  EXPECT_EQ(cashier->getRemainingTime(), 2);
  // The time is up, which ends the training but doesn't raise the level. That is left to
  // setUpgrade(), which also puts a text on the floor.
  tick(41);
  EXPECT_FALSE(cashier->upgrading);
  EXPECT_EQ(cashier->upgradeLevel, 0) << "not before the server has agreed";
  cashier->setUpgrade(0);
  EXPECT_EQ(cashier->upgradeLevel, 1);
  EXPECT_FALSE(shop->textList.empty());
  tick();
  EXPECT_FALSE(find("layerTimerF"));
}

}  // namespace
