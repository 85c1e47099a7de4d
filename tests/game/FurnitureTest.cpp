/*
 * Checks single pieces of furniture: what a tip pays, how a chair faces its table, how dishes move
 * and which piece takes a finger. The tests place pieces into the shop's lists, open the
 * restaurant and then mostly call the pieces directly. Fingers made here go straight to the shop's
 * touch methods and not through the host's input, so a press, its drags and its release have to be
 * given in that order.
 */
#include "character/server/ServerInfo.h"
#include "common/Option.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/PetHouse.h"
#include "network/Constants.h"
#include "tests/engine/Responder.h"
#include "tests/game/RestaurantFixture.h"

namespace {

// What stands on the floor, under the player's finger and in the guests' hands.
class FurnitureTest : public RestaurantTest {
 protected:
  // A finger on the middle of that tile, somewhat above the floor.
  engine::Touch finger(Tile tile, engine::Vec2 way = {}) {
    // The way is added after the conversion, so drags are measured on the screen and not on the
    // map.
    const engine::Vec2 middle = shop->getTileXY(tile.x, tile.y) + engine::Vec2{Shop::TILE_WIDTH, -20};
    engine::Touch touch;
    touch.position = shop->shopLayer()->toScreen(middle) + way;
    return touch;
  }
  void press(Tile tile) { shop->touchesBegan({{finger(tile)}}); }
  void drag(Tile tile, engine::Vec2 way) { shop->touchesMoved({{finger(tile, way)}}); }
  void release(Tile tile) { shop->touchesEnded({{finger(tile)}}); }
  // A pressed picture is drawn larger. The sign is dropped because a mirrored picture has a
  // negative scale.
  bool isPressed(std::string_view picture) { return std::abs(find(picture)->scaleX()) > 1; }

  double earned() { return game->userManager->userInfo->getEarnGold(); }
};

TEST_F(FurnitureTest, ATipIsPaidOnceAndByWhoCleans) {
  // The flags stand in the order in which doCleaning takes them; paid is what a tip of 100 brings.
  struct Cleaning {
    bool collect, bonus, extra;
    int paid;
  };
  // The pet's fifth also goes on the player's half: 50 becomes 60. Both together give 120 + 60 =
  // 180.
  constexpr Cleaning cleanings[] = {
      {true, false, false, 120},  // a fifth more for the pet
      {true, true, false, 140},   // the server's clothes help
      {false, false, true, 60},   // the player helped
      {true, false, true, 180},   // both
      {false, false, false, 0},   // the server forgot it
  };
  TableInfo* table = place(shop->tableList, TABLE, {3, 3});
  place(shop->petHouseList, PET_HOUSE, {6, 6})->Init(shop);
  open();
  for (const Cleaning& cleaning : cleanings) {
    const double before = earned();
    table->setTip(100);
    table->doCleaning(cleaning.collect, cleaning.bonus, cleaning.extra);
    EXPECT_EQ(earned() - before, cleaning.paid);
    // With these flags a waiting tip would bring 180, so an unchanged sum shows that none is left,
    // even after a cleaning that paid nothing.
    table->doCleaning(true, false, true);
    EXPECT_EQ(earned() - before, cleaning.paid) << "paid twice";
  }
  table->setTip(100);
  table->setTip(50);
  const double before = earned();
  table->doCleaning(true, false, false);
  // Two tips wait and one cleaning takes one: 100 and a fifth are 120. The later one would have
  // given 60, both 180.
  EXPECT_EQ(earned() - before, 120) << "the oldest tip first";
  // Drops the tip of 50 that still waits, so the next cleaning finds nothing.
  table->removeTip();
  table->doCleaning(true, false, false);
  EXPECT_EQ(earned() - before, 120);
}

TEST_F(FurnitureTest, ThePlayerCleansBeforeTheServerComes) {
  TableInfo* table = place(shop->tableList, TABLE, {3, 3});
  ChairInfo* chair = place(shop->chairList, CHAIR, {3, 4}, 1);
  auto* server = engine::make<ServerInfo>();
  server->shop = shop;
  shop->serverList.emplace_back(server);
  open();
  table->setTip(100);
  chair->seatState = ChairInfo::USED;
  tick();
  ASSERT_TRUE(find("btnClean"));
  tap("btnClean");
  EXPECT_FALSE(find("btnClean"));
  // Half of the tip; no pet house stands here to add its fifth.
  EXPECT_GE(earned(), 50);
  EXPECT_FALSE(server->checkClean(table));
}

TEST_F(FurnitureTest, AChairTurnsToTheTableBesideIt) {
  place(shop->tableList, TABLE, {3, 3});
  // Each tile beside the table with the direction that faces it. The chair starts the opposite
  // way, for instance with 1 where 3 is right, so setDirection always has something to do.
  for (const auto& [tile, direction] :
       {std::pair{Tile{4, 3}, 0}, {Tile{3, 4}, 1}, {Tile{2, 3}, 2}, {Tile{3, 2}, 3}}) {
    shop->chairList.clear();
    step();
    ChairInfo* chair = place(shop->chairList, CHAIR, tile, (direction + 2) % 4);
    open();
    EXPECT_FALSE(chair->isValid());
    // The sign has a version for chairs seen from behind. On the first tile the chair starts with
    // direction 2 and needs that one.
    EXPECT_TRUE(find(chair->direction == 1 || chair->direction == 2 ? "sprNoPathBack" : "sprNoPath"));
    chair->setDirection();
    EXPECT_EQ(chair->direction, direction);
    EXPECT_TRUE(chair->isValid());
    EXPECT_FALSE(find("sprNoPath"));
    EXPECT_FALSE(find("sprNoPathBack"));
    // From behind it has another picture.
    EXPECT_EQ(find("layerBack2") != nullptr, direction == 1 || direction == 2);
  }
}

TEST_F(FurnitureTest, ATableTakesADishUpToItsCapacity) {
  FoodTable* source = place(shop->foodTableList, FOOD_TABLE, {2, 2});
  FoodTable* target = place(shop->foodTableList, FOOD_TABLE, {5, 5});
  // A copy, because the quantity is changed below and the catalogue's entry must keep its own.
  source->food = game->userManager->cookBookInfoManager->getFoodInfoById(0, 0, 0)->clone();
  source->food->quantity = 700;
  open();
  ASSERT_EQ(target->getCapacity(), 500);
  target->addFood(source);
  // Of 700 only 500 fit, and the other 200 have to stay at the source.
  EXPECT_EQ(target->food->quantity, 500);
  EXPECT_EQ(source->food->quantity, 200);
  target->sellFirst = true;
  target->food->quantity = 0;
  // An empty dish goes with the next tick, and the wish to sell it first goes with it.
  tick();
  EXPECT_FALSE(target->food);
  EXPECT_FALSE(target->sellFirst);
  target->grade = 7;
  EXPECT_EQ(target->getCapacity(), 6000);
}

TEST_F(FurnitureTest, AnOvensDishIsReadyForTheTableWhenTheServerAgrees) {
  OvenDeco* oven = place(shop->ovenList, OVEN, {2, 2});
  FoodTable* table = place(shop->foodTableList, FOOD_TABLE, {5, 5});
  for (int slot = 0; slot < 2; ++slot) {
    auto* cooking = engine::make<CookingInfo>();
    cooking->slotId = slot;
    cooking->quantity = 41;
    oven->cookings.emplace_back(cooking);
  }
  open();
  engine::Responder server{{{"/r?lang=1", {engine::Responder::answer(200, "<wabri><header/></wabri>")}}}};
  game->constants->requestUrl = server.address("/r");
  table->addFood(oven);
  // The table has the dish at once, but the oven keeps both cookings until the answer is there.
  EXPECT_EQ(table->food->quantity, 41);
  EXPECT_TRUE(game->isSpinnerEnabled());
  EXPECT_EQ(oven->cookings.size(), 2U);
  settle();
  EXPECT_FALSE(game->isSpinnerEnabled());
  ASSERT_EQ(oven->cookings.size(), 1U);
  // Slot 0 is left, so the dish came from slot 1, the last in the list.
  EXPECT_EQ(oven->cookings[0]->slotId, 0);
}

TEST_F(FurnitureTest, AFingerBelongsToWhatItPressesUntilItMoves) {
  place(shop->ovenList, OVEN, {3, 3}, 1);
  open();
  const engine::Vec2 map{-1000, -1000};
  shop->shopLayer()->setPosition(map);

  press({3, 3});
  EXPECT_TRUE(isPressed("layerItem"));
  // The limit is 10 for each direction by itself: (9, 9) is nearly 13 long and still holds, while
  // (10, 0) lets go.
  drag({3, 3}, {9, 9});
  EXPECT_EQ(shop->shopLayer()->position(), map);
  drag({3, 3}, {10, 0});
  EXPECT_FALSE(isPressed("layerItem"));
  drag({3, 3}, {30, 0});
  EXPECT_EQ(shop->shopLayer()->position(), (engine::Vec2{map.x + 20, map.y})) << "the map follows from there";
  release({3, 3});

  // A second finger neither presses nor taps.
  press({3, 3});
  engine::Touch second = finger({3, 3});
  second.id = 1;
  shop->touchesBegan({{second}});
  shop->touchesEnded({{second}});
  EXPECT_TRUE(isPressed("layerItem"));
}

TEST_F(FurnitureTest, ThePlayerChoosesWhoTakesTouches) {
  place(shop->cashierList, CASHIER, {3, 3});
  place(shop->tableList, TABLE, {6, 6});
  open();
  const auto answers = [&](Tile tile) {
    const engine::Vec2 before = shop->shopLayer()->position();
    press(tile);
    // Less than the 10 at which a pressed piece lets go. So the map moves only if no piece took
    // the finger.
    drag(tile, {-5, 0});
    const bool moved = shop->shopLayer()->position() != before;
    release(tile);
    shop->shopLayer()->setPosition(before);
    return !moved;
  };
  shop->shopLayer()->setPosition({-1000, -1000});
  for (const int on : {0, 1}) {
    game->option->serverTouch = on;
    // One option is always on and the other off, which shows that the cashier heeds only the first
    // and the table only the second.
    game->option->interiorTouch = 1 - on;
    EXPECT_EQ(answers({3, 3}), on == 1);
    EXPECT_EQ(answers({6, 6}), on == 0);
  }
}

TEST_F(FurnitureTest, BalloonsAreOffTheMapWhileItIsBare) {
  OvenDeco* oven = place(shop->ovenList, OVEN, {3, 3}, 1);
  open();
  EXPECT_TRUE(find("btnBalloon01"));
  shop->restaurant->enableBalloons(false);
  EXPECT_FALSE(find("btnBalloon01"));
  // A dish that gets ready meanwhile doesn't bring them back.
  oven->cookings.emplace_back(engine::make<CookingInfo>());
  // Would put up the balloon for the dish, but must wait until balloons are allowed again.
  oven->drawCookingInfo();
  EXPECT_FALSE(find("btnBalloon02"));
  shop->restaurant->enableBalloons(true);
  EXPECT_TRUE(find("btnBalloon02"));
}

}  // namespace
