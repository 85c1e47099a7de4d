/*
 * Runs a small restaurant frame by frame and checks what its guests do: the order of a visit, the
 * way through the door, what is eaten and paid, queues at the tills, angry departures and clothes.
 * Tests place furniture on tiles and hire a server, then open the restaurant, which turns
 * reputation points into guests. From there tick() drives the game, mostly through framesUntil(),
 * which watches the first guest's status. Furniture, staff and guests live in lists of the one
 * shop, so tests that furnish it several times in a loop empty it at the start of each round.
 */
#include <cmath>
#include <set>

#include "character/guest/GuestInfo.h"
#include "character/server/ServerInfo.h"
#include "common/Option.h"
#include "deco/FloorTile.h"
#include "engine/skeleton/Skeleton.h"
#include "social/FriendManager.h"
#include "tests/game/RestaurantFixture.h"

namespace {

class GuestTest : public RestaurantTest {
 protected:
  // With as many guests as the reputation draws.
  void open(int guests) {
    // Guests grow with the square root of the points, so 1 guest takes 10 points, 8 take 640 and
    // 12 take 1440. The points have to be set before the restaurant opens with them.
    player.specialPoint = guests * guests * 10;
    RestaurantTest::open();
  }

  void hire() {
    auto* server = engine::make<ServerInfo>();
    server->shop = shop;
    shop->serverList.emplace_back(server);
  }

  // A table with one chair above it, which looks down at it.
  ChairInfo* addSeat(Tile table) {
    // A table on {5, 2} gets its chair on {5, 1}. Tests that wall in the seat count on this
    // offset.
    place(shop->tableList, TABLE, table);
    return place(shop->chairList, CHAIR, {table.x, table.y - 1}, 3);
  }

  FoodTable* serveFood(Tile tile, int portions) {
    FoodTable* table = place(shop->foodTableList, FOOD_TABLE, tile);
    auto* dish = engine::make<FoodInfo>();
    // With 0 portions the dish stands there but nobody can be served from it.
    dish->quantity = portions;
    // The gold and payment checks of the tests below expect this price for one portion.
    dish->setPrice(25);
    table->food = dish;
    return table;
  }

  GuestInfo& guest(int number = 0) { return *shop->guestList[number]; }

  // Frames until the guest does that; all of `most` when it never comes.
  int framesUntil(int status, int most = 4000) {
    // The status is compared before the first tick, so a guest who is already there gives 0. A
    // result equal to `most` means failure, which is why callers ask for less than their limit.
    int frames = 0;
    for (; frames < most && guest().status != status; ++frames) tick();
    return frames;
  }

  // Bound while the fixture is built, so the base class must have made the game and its user by
  // then.
  UserInfo& player = *game->userManager->userInfo;
};

TEST_F(GuestTest, AGuestEatsPaysAndWalksOff) {
  hire();
  FoodTable* buffet = serveFood({1, 6}, 3);
  ChairInfo* chair = addSeat({5, 2});
  CashierInfo* cashier = place(shop->cashierList, CASHIER, {3, 6}, 1)->cashier;
  // Six pieces from x 2 to 7 lie across row 4, between the seat in row 1 and the till in row 6.
  // The straight way to the till would lead through them.
  for (int x = 2; x < 8; ++x) place(shop->floorAccList, FLOOR_ACC, {x, 4});
  open(1);
  const double gold = player.gold;

  std::vector<int> visit;
  for (int frame = 0; frame < 6000 && visit.size() < 12; ++frame) {
    tick();
    const bool isOnWay = guest().status == GuestInfo::TO_CHAIR || guest().status == GuestInfo::TO_CASHIER;
    const Tile tile{guest().tileX, guest().tileY};
    // getMap takes the row first. The guest's own chair counts as taken too, but has to be stepped
    // on to sit down, so it is exempt.
    const bool isBlocked = shop->getMap(tile.y, tile.x) == Shop::TAKEN && tile != chair->getTile();
    EXPECT_FALSE(isOnWay && isBlocked) << "walks through furniture";
    if (visit.empty() || visit.back() != guest().status) visit.push_back(guest().status);
  }
  using enum GuestInfo::GuestStatus;
  // Only changes of status were recorded, so a long stay counts once, while a skipped or swapped
  // step fails.
  EXPECT_EQ(visit, (std::vector<int>{WALKING, ENTERING, ENTERED, TO_CHAIR, CALLING, WAITING_FOR_DISH, EATING,
                                     TO_CASHIER, QUEUING, PAYING, TO_DOOR, EXITING}));
  EXPECT_EQ(player.gold, gold + 25);
  EXPECT_EQ(player.getEarnGold(EARN_FOOD), 25);
  EXPECT_EQ(buffet->food->quantity, 2);
  EXPECT_EQ(cashier->getGuestCnt(), 0);
  EXPECT_EQ(cashier->status, CashierInfo::IDLE);

  EXPECT_LT(framesUntil(WALKING), 100);
  const float x = guest().place.x;
  // More than 50 in 20 frames means over 2.5 a frame; the direction doesn't matter.
  tick(20);
  EXPECT_GT(std::abs(guest().place.x - x), 50) << "stays at the door";
  EXPECT_LT(framesUntil(CALLING), 4000) << "never comes again";
}

TEST_F(GuestTest, AFriendsRestaurantLivesButEarnsThePlayerNothing) {
  const engine::Ref<UserInfo> owner = engine::make<UserInfo>();
  // Held for the whole test, because the visited restaurant borrows its charFront and charBack and
  // takes over its floor.
  const engine::Ref<Restaurant> own = shop->restaurant;
  auto* visited = engine::make<Restaurant>(owner, game->friendManager->cookBookInfoManager, false);
  visited->charFront = own->charFront;
  visited->charBack = own->charBack;
  visited->setFloor(0, shop);
  game->m_bVisiting = true;
  hire();
  const FoodTable* buffet = serveFood({1, 6}, 3);
  ChairInfo* chair = addSeat({5, 2});
  place(shop->cashierList, CASHIER, {3, 6}, 1);
  // Here the owner's points draw the one guest. The fixture's open(1) would set the player's, so
  // the base version is called directly.
  owner->specialPoint = 10;
  RestaurantTest::open();
  const double gold = player.gold;

  ASSERT_LT(framesUntil(GuestInfo::PAYING), 4000);
  // Sets a tip by hand, so that cleaning has something it could wrongly book. At home it would
  // count as EARN_TIP.
  chair->table->setTip(20);
  chair->table->doCleaning(true, false, false);
  EXPECT_LT(framesUntil(GuestInfo::TO_DOOR), 200);
  EXPECT_EQ(buffet->food->quantity, 2);
  EXPECT_EQ(player.gold, gold);
  EXPECT_EQ(player.getEarnGold() + owner->getEarnGold(), 0);
}

// From either end of the street, through a door in either front wall.
TEST_F(GuestTest, GuestsFindTheDoor) {
  // Three tiles lie on the edge y = 7 and three on x = 0, besides the corner {0, 7} where both
  // meet being one of the first three.
  for (const Tile tile : {Tile{0, 7}, Tile{3, 7}, Tile{7, 7}, Tile{0, 6}, Tile{0, 3}, Tile{0, 0}}) {
    shop->removePlaced();
    place(shop->floorTileList, FLOOR_TILE, tile);
    open(12);
    const engine::Vec2 middle = shop->getTileXY(tile.x, tile.y) + engine::Vec2{70, -35};
    std::set<int> entered, left;
    for (int frame = 0; frame < 2000; ++frame) {
      tick();
      for (const auto& guest : shop->guestList) {
        if (guest->status == GuestInfo::EXITING) left.insert(guest->id);
        // The insert runs only for guests in ENTERED and succeeds once per id, so each position is
        // checked in the first such frame, while the guest is still at the door.
        if (guest->status != GuestInfo::ENTERED || !entered.insert(guest->id).second) continue;
        EXPECT_NEAR(guest->place.x, middle.x, 30) << tile.x << " " << tile.y;
        // The guest's y runs the opposite way to that of getTileXY, hence the subtraction from the
        // height.
        EXPECT_NEAR(Kelpmoor::SHOP_HEIGHT - guest->place.y, middle.y, 15) << tile.x << " " << tile.y;
      }
    }
    EXPECT_EQ(entered.size(), 12) << tile.x << " " << tile.y;
    EXPECT_EQ(left.size(), 12) << "without a chair nobody stays";
  }
}

TEST_F(GuestTest, WhoIsNotServedLeavesAngryAndPaysNothing) {
  hire();
  // A server is hired but there is no portion, so the guest sits and calls until patience runs
  // out.
  serveFood({1, 6}, 0);
  ChairInfo* chair = addSeat({5, 2});
  place(shop->cashierList, CASHIER, {3, 6}, 1);
  open(1);
  const double gold = player.gold;
  ASSERT_LT(framesUntil(GuestInfo::CALLING), 4000);
  EXPECT_EQ(chair->seatState, ChairInfo::TAKEN);
  EXPECT_FALSE(find("sprVein"));
  // Counted exactly from the first frame of CALLING; whoever changes the guests' patience has to
  // change this number too.
  EXPECT_EQ(framesUntil(GuestInfo::TO_DOOR), 1201);
  EXPECT_EQ(chair->seatState, ChairInfo::FREE);
  EXPECT_TRUE(find("sprVein"));
  tick(150);
  EXPECT_FALSE(find("sprVein")) << "calms down on the way";
  EXPECT_LT(framesUntil(GuestInfo::WALKING), 1000);
  EXPECT_EQ(player.gold, gold);
}

// Furniture stands before the till, or around the only seat. Nobody else can say why the money stays away.
TEST_F(GuestTest, TheCashierTellsOfAClosedOffTillOrRoom) {
  for (const bool isTillClosed : {true, false}) {
    SCOPED_TRACE(isTillClosed);
    // Without a way to the till the guest still gets a seat and later makes for the door. Without
    // a way to the seat the guest turns back at the entrance, and EXITING is the status to wait
    // for.
    const int leaving = isTillClosed ? GuestInfo::TO_DOOR : GuestInfo::EXITING;
    shop->removePlaced();
    // Staff is cleared apart from the furniture, so that hire() leaves exactly one server in each
    // round.
    shop->serverList.clear();
    hire();
    serveFood({1, 6}, 9);
    addSeat({5, 2});
    const Tile front = place(shop->cashierList, CASHIER, {3, 6}, 1)->getFrontPos();
    open(1);
    ASSERT_LT(framesUntil(GuestInfo::ENTERED), 4000);
    EXPECT_FALSE(find("btnBalloon"));
    if (isTillClosed) {
      place(shop->floorAccList, FLOOR_ACC, front);
    } else {
      // The chair is on {5, 1}. These are its left, right and upper neighbours, and the table on
      // {5, 2} closes the fourth side.
      for (const Tile tile : {Tile{4, 1}, Tile{6, 1}, Tile{5, 0}}) place(shop->floorAccList, FLOOR_ACC, tile);
    }
    // The furniture came after opening, so the map is rebuilt first and the paths are then
    // searched on it.
    shop->resetMap();
    shop->checkPath();
    ASSERT_LT(framesUntil(leaving), 4000);
    EXPECT_TRUE(find("btnBalloon"));
    tick(60);
    EXPECT_FALSE(find("btnBalloon"));
  }
}

// What was booked and never paid would come as gold after the next start.
TEST_F(GuestTest, WhoFindsNoTillOwesNothingButLeavesATip) {
  hire();
  const FoodTable* buffet = serveFood({1, 6}, 3);
  const ChairInfo* chair = addSeat({5, 2});
  // The inner call runs first: the cashier must stand before its front tile can be asked for and
  // blocked.
  place(shop->floorAccList, FLOOR_ACC, place(shop->cashierList, CASHIER, {3, 6}, 1)->getFrontPos());
  open(1);
  const double gold = player.gold;
  ASSERT_LT(framesUntil(GuestInfo::EATING), 4000);
  EXPECT_EQ(buffet->food->quantity, 2);
  // The portion is gone, yet nothing is owed, as no till can be reached. With an open till an
  // eating guest would owe 25.
  EXPECT_EQ(guest().payment, 0);
  ASSERT_LT(framesUntil(GuestInfo::TO_DOOR), 1000);
  EXPECT_EQ(player.gold, gold);
  EXPECT_EQ(player.getEarnGold(), 0);
  // Earnings were still 0 after the guest left: the tip is booked when the table is cleaned.
  chair->table->doCleaning(true, false, false);
  EXPECT_GT(player.getEarnGold(EARN_TIP), 0);
}

TEST_F(GuestTest, TrainedCashiersAreFaster) {
  // Three levels save 30 frames, from 121 to 91 to 61. Level 9 is no faster than level 6.
  for (const auto& [level, frames] :
       {std::pair{0, 121}, std::pair{3, 91}, std::pair{6, 61}, std::pair{9, 61}}) {
    shop->removePlaced();
    shop->serverList.clear();
    hire();
    serveFood({1, 6}, 1);
    addSeat({5, 2});
    place(shop->cashierList, CASHIER, {3, 6}, 1)->cashier->upgradeLevel = level;
    open(1);
    ASSERT_LT(framesUntil(GuestInfo::PAYING), 4000);
    EXPECT_EQ(framesUntil(GuestInfo::TO_DOOR), frames) << level;
  }
}

TEST_F(GuestTest, GuestsQueueWhereFewerWait) {
  hire();
  serveFood({1, 6}, 9);
  addSeat({5, 2});
  std::vector<CashierInfo*> cashiers;
  for (const int x : {3, 5}) cashiers.push_back(place(shop->cashierList, CASHIER, {x, 6}, 1)->cashier);
  open(1);
  // An extra guest is put at one till, so the real one must go to the other and both count 1.
  // Changing sides shows that the queue decides and not the order in the list.
  for (const int busy : {0, 1, 0}) {
    cashiers[busy]->addGuest();
    ASSERT_LT(framesUntil(GuestInfo::TO_CASHIER), 6000);
    EXPECT_EQ(cashiers[busy]->getGuestCnt(), 1);
    EXPECT_EQ(cashiers[1 - busy]->getGuestCnt(), 1);
    cashiers[busy]->subGuest();
    // Waits for the street again; otherwise the next round would find the guest still in
    // TO_CASHIER and count 0 frames.
    framesUntil(GuestInfo::WALKING);
  }
  // Whoever can't be reached has no guests, however short the queue.
  shop->cashierList[0]->noPath = true;
  // The first till is empty and the second has one guest, so by queue length alone the first would
  // win.
  cashiers[1]->addGuest();
  ASSERT_LT(framesUntil(GuestInfo::TO_CASHIER), 6000);
  EXPECT_EQ(cashiers[0]->getGuestCnt(), 0);
}

TEST_F(GuestTest, WhatDroppedGuestsHadTakenIsFreeAgain) {
  hire();
  FoodTable* buffet = serveFood({1, 6}, 20);
  for (const int x : {2, 4, 6}) addSeat({x, 2});
  place(shop->cashierList, CASHIER, {3, 6}, 1);
  open(8);
  // Some eat by now, some wait, and the first one pays.
  for (int frame = 0; frame < 4000 && shop->cashierList[0]->cashier->status == CashierInfo::IDLE; ++frame)
    tick();
  ASSERT_EQ(shop->cashierList[0]->cashier->status, CashierInfo::BUSY);
  int unpaid = 0;
  for (const auto& one : shop->guestList) unpaid += one->payment;
  ASSERT_GE(unpaid, 25);
  const double gold = player.gold;

  // Must come before InitChars(), which replaces the guests and with them what they owe.
  shop->collectGuestsGold();
  EXPECT_EQ(player.gold, gold + unpaid);
  shop->InitChars();
  EXPECT_EQ(shop->guestList.size(), 8);
  EXPECT_EQ(buffet->food->reserved, 0);
  EXPECT_EQ(shop->cashierList[0]->cashier->status, CashierInfo::IDLE);
  EXPECT_EQ(shop->cashierList[0]->cashier->getGuestCnt(), 0);
  for (const auto& chair : shop->chairList) EXPECT_NE(chair->seatState, ChairInfo::TAKEN);
  const int portions = buffet->food->quantity;
  tick(4000);
  EXPECT_LT(buffet->food->quantity, portions) << "nobody eats any more";
}

// A misspelt picture would leave somebody without a face.
TEST_F(GuestTest, EverybodyIsFullyDressedInEachSeason) {
  constexpr const char* slots[] = {"bust",       "face",       "hair",       "arm_left_1",
                                   "arm_left_2", "leg_left_1", "leg_left_2", "leg_right_1"};
  for (int season = 0; season < 4; ++season) {
    for (const int snow : {0, 1}) {
      game->option->season = season;
      game->option->snow = snow;
      std::set<std::string> busts;
      int mufflers = 0;
      open(40);
      // Five rounds with 40 guests give 200 outfits for each season and snow setting, enough for
      // rare pieces to turn up.
      for (int visit = 0; visit < 5; ++visit) {
        for (const auto& one : shop->guestList) {
          one->Init();
          for (const Figure* figure : {&one->front, &one->back}) {
            for (const char* slot : slots) EXPECT_NE(figure->skeleton->attachment(slot), "") << slot;
          }
          busts.emplace(one->front.skeleton->attachment("bust"));
          if (one->front.skeleton->attachment("muffler").empty()) continue;
          ++mufflers;
          EXPECT_NE(one->back.skeleton->attachment("muffler"), "");
          EXPECT_LT(one->costume.bust, 10) << "over a coat";
        }
      }
      EXPECT_EQ(mufflers > 0, season == 3 && snow == 1);
      EXPECT_GT(busts.size(), 14);
    }
  }
}

}  // namespace
