/*
 * Moves cooked dishes from ovens and tables to tables and the food storage. Entering FoodMove
 * starts a mode of the restaurant, which fails at once if no place can take the dish. With false
 * the next tap chooses the place; with true the dish already hangs under the finger and is dropped
 * where that finger is lifted. The mode ends with the tap, the drop, the way back or a lost
 * finger, and tests that enter it repeatedly rely on that end. The later tests cover the tutorial,
 * a full storage and emptying all ovens at once.
 */
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/FoodMove.h"
#include "deco/FoodMoveFromFoodTable.h"
#include "deco/FoodTableInfoPopup.h"
#include "foodStorage/FoodStorageManager.h"
#include "network/Constants.h"
#include "shop/MapView.h"
#include "tests/engine/Responder.h"
#include "tests/game/RestaurantFixture.h"
#include "tutorial/TutorialManager.h"

namespace {

// An oven with 60 portions of the first dish, a food table for 500, and the food storage.
class FoodMoveTest : public RestaurantTest {
 protected:
  FoodMoveTest() {
    game->foodStorageManager = engine::make<FoodStorageManager>();
    game->foodStorageManager->Init();
    oven = place(shop->ovenList, OVEN, {2, 2});
    cook(*oven, 60);
    table = place(shop->foodTableList, FOOD_TABLE, {5, 5});
  }

  // The slot is the index that the dish is about to get, so it must be read before the dish is
  // added. Such a dish counts as done unless a test sets another status.
  static void cook(OvenDeco& in, int portions) {
    auto* cooking = engine::make<CookingInfo>();
    cooking->chefId = in.itemId;
    cooking->slotId = static_cast<int>(in.cookings.size());
    cooking->quantity = portions;
    in.cookings.emplace_back(cooking);
  }
  FoodInfo* dish(int id, int portions) {
    // A clone, so that the quantity set here doesn't change the cookbook's own entry.
    FoodInfo* made = game->userManager->cookBookInfoManager->getFoodInfoById(0, id, 0)->clone();
    made->quantity = portions;
    return made;
  }
  // Tests tap {6, 6} to reach it. The shop knows the storage both as one of its floor accessories
  // and through foodStorage.
  void addStorage() {
    auto* storage = engine::make<FloorAcc>(0, FLOOR_ACC, FloorAcc::FOOD_STORAGE);
    storage->tileX = storage->tileY = 6;
    shop->floorAccList.emplace_back(storage);
    shop->foodStorage = storage;
  }
  int stored(int id = 0) { return game->foodStorageManager->getQuantity(0, id, 0); }

  // A finger on the middle of that tile, somewhat above the floor, which then goes on.
  void tapTile(Tile tile, engine::Vec2 way = {}, float low = 20) {
    // The place is worked out anew on each call, so it is right even after the map has been moved.
    // A larger low means further down.
    const engine::Vec2 middle = shop->getTileXY(tile.x, tile.y) + engine::Vec2{Shop::TILE_WIDTH, -low};
    engine::Touch finger;
    finger.position = finger.start = shop->shopLayer()->toScreen(middle);
    shop->touchesBegan({{finger}});
    // Start and position differ only by way, which decides whether this is a tap or a pan.
    finger.position = finger.start + way;
    shop->touchesMoved({{finger}});
    shop->touchesEnded({{finger}});
  }

  OvenDeco* oven;
  FoodTable* table;
};

TEST_F(FoodMoveTest, ATableTakesTheWholeDishOrNothing) {
  struct Case {
    int id, portions;
    bool takes;
  };
  place(shop->foodTableList, FOOD_TABLE, {5, 1});  // there always is a place
  open();
  // The table holds 500 and the oven brings 60. So 440 + 60 just fits, 441 + 60 is one too many,
  // and another dish is refused however little of it there is. Nothing is split: a refused dish
  // leaves the table as it was.
  for (const auto& [id, portions, takes] :
       {Case{0, 0, true}, {0, 440, true}, {0, 441, false}, {1, 10, false}}) {
    // No portions stand for an empty table, which has no food at all.
    table->food = portions > 0 ? dish(id, portions) : nullptr;
    ASSERT_TRUE(shop->restaurant->enter<FoodMove>(oven, false));
    tapTile({5, 5});
    EXPECT_EQ(table->food->quantity, takes ? portions + 60 : portions);
    EXPECT_FALSE(shop->restaurant->mode()) << "a tap ends it, wherever it was";
  }
  table->food = nullptr;
  shop->restaurant->enter<FoodMove>(oven, false);
  constexpr float rightBelowTable = 75;
  tapTile({5, 5}, {}, rightBelowTable);
  EXPECT_TRUE(table->food) << "nothing else can be meant";
}

// Though the server hasn't agreed yet.
TEST_F(FoodMoveTest, AServedDishHasLeftItsOven) {
  open();
  // A ready oven shows its balloon. It has to vanish as soon as the dish is served, without
  // waiting for an answer.
  oven->setStatus(ChefInfo::READY);
  ASSERT_TRUE(find("btnBalloon02"));
  shop->restaurant->enter<FoodMove>(oven, false);
  tapTile({5, 5});
  EXPECT_TRUE(table->food);
  EXPECT_FALSE(find("btnBalloon02"));
}

// The only table holds another dish and there is no storage, so a message appears and no mode is
// left behind that would have to be ended.
TEST_F(FoodMoveTest, WithoutAPlaceNothingBegins) {
  table->food = dish(1, 10);
  open();
  EXPECT_FALSE(shop->restaurant->enter<FoodMove>(oven, false));
  EXPECT_FALSE(shop->restaurant->mode());
  EXPECT_TRUE(find("btnConfirm"));
}

TEST_F(FoodMoveTest, TheMapCanBePannedOnTheWay) {
  open();
  ASSERT_TRUE(shop->restaurant->enter<FoodMove>(oven, false));
  // Each way goes 50 along at least one axis and counts as a pan, so the mode goes on. The 9 along
  // both axes further down still count as a tap.
  for (const engine::Vec2 way : {engine::Vec2{50, 50}, {50, 0}, {5, -50}}) {
    tapTile({5, 5}, way);
    EXPECT_TRUE(shop->restaurant->mode()) << way.x << " " << way.y;
  }
  tapTile({1, 1}, {9, -9});
  EXPECT_FALSE(shop->restaurant->mode()) << "a tap beside the table";
  EXPECT_FALSE(table->food);
}

TEST_F(FoodMoveTest, SomePlaceForTheDishIsInSight) {
  open();
  // A point within the table's picture, which stands for the table in the view.
  const auto tableOnScreen = [&] { return table->shownPicture()->toScreen(engine::Vec2{100, 58}); };
  for (const engine::Vec2 farAway : {engine::Vec2{0, 0}, {-1900, -2300}}) {
    shop->map()->setPosition(farAway);
    // Makes sure that the table is out of sight at first, or the check after entering would prove
    // nothing.
    ASSERT_FALSE(isInFreeView(tableOnScreen()));
    shop->restaurant->enter<FoodMove>(oven, false);
    EXPECT_TRUE(isInFreeView(tableOnScreen()));
    shop->keyReleased(engine::KEY_BACK);
  }
  // One that is seen already doesn't have to come nearer.
  shop->map()->setPosition(shop->map()->position() + engine::Vec2{200, 100});
  // The last round has left the table in sight, and this small shift keeps it there. The map must
  // then stay exactly where it is.
  const engine::Vec2 before = shop->map()->position();
  shop->restaurant->enter<FoodMove>(oven, false);
  EXPECT_EQ(shop->map()->position(), before);
}

TEST_F(FoodMoveTest, ItLeadsToTheNearestTable) {
  const FoodTable* other = place(shop->foodTableList, FOOD_TABLE, {0, 7});
  open();
  const auto distance = [](const FoodTable* to) {
    return (to->shownPicture()->toScreen(engine::Vec2{100, 58}) - engine::Vec2{540, 360}).length();
  };
  for (const auto& [near, far] :
       {std::pair<const FoodTable*, const FoodTable*>(table, other), {other, table}}) {
    // Points from the far table to the near one and on beyond it. Scaled to a length of 900, it
    // puts the middle of the screen 900 past the near table, so the far one is further off by the
    // whole gap between them.
    const engine::Vec2 beyond = near->shownPicture()->toScreen({}) - far->shownPicture()->toScreen({});
    bringToMiddle(*shop->map(), near->shownPicture()->toScreen({}) + beyond * (900 / beyond.length()));
    ASSERT_LT(distance(near), distance(far));
    shop->restaurant->enter<FoodMove>(oven, false);
    // The map has moved the nearer table almost to the middle. Each table is once the nearer one,
    // so their order in the list can't decide.
    EXPECT_LT(distance(near), 100);
    shop->keyReleased(engine::KEY_BACK);
  }
}

TEST_F(FoodMoveTest, TheWayBackLeavesTheDishOnItsOven) {
  open();
  shop->restaurant->enter<FoodMove>(oven, false);
  ASSERT_TRUE(shop->restaurant->mode());
  shop->keyReleased(engine::KEY_BACK);
  // The mode also has to give up the back key, or it would go on catching it after its end.
  EXPECT_FALSE(shop->restaurant->mode() || game->isBackKeyObject());
  EXPECT_EQ(oven->cookings.size(), 1U);

  shop->restaurant->enter<FoodMove>(oven, false);
  tap("btnBack");
  EXPECT_FALSE(shop->restaurant->mode() || find("btnBack"));

  // Under the finger it stays.
  shop->restaurant->enter<FoodMove>(oven, true);
  // The back key is ignored while a finger holds the dish; lifting or losing the finger ends that.
  shop->keyReleased(engine::KEY_BACK);
  EXPECT_TRUE(shop->restaurant->mode());
}

TEST_F(FoodMoveTest, OnlyANewcomerReadsWhyADishThatIsDroppedOnAnotherOneGoesBack) {
  // Gives the dish a possible place, so that the mode begins although the other table is taken.
  place(shop->foodTableList, FOOD_TABLE, {5, 1});
  table->food = dish(1, 10);
  open();
  // The step is the same in both rounds; only whether the tutorial is active decides about the
  // message.
  game->tutorialManager->step = rules::FILL_TABLE;
  for (const bool learns : {false, true}) {
    game->tutorialManager->active = learns;
    shop->restaurant->enter<FoodMove>(oven, true);
    tapTile({5, 5});
    EXPECT_FALSE(shop->restaurant->mode());
    EXPECT_EQ(oven->cookings.size(), 1U);
    EXPECT_EQ(find("btnConfirm") != nullptr, learns);
  }
}

// The window may be minimised meanwhile.
TEST_F(FoodMoveTest, ADishWhoseFingerIsLostGoesBack) {
  open();
  shop->restaurant->enter<FoodMove>(oven, true);
  engine::Touch finger;
  // The finger is right above a table that would take the dish, so only the loss can be what sends
  // it back.
  finger.position = finger.start = table->shownPicture()->toScreen({100, 58});
  shop->touchesMoved({{finger}});
  shop->touchesLost({{finger}});
  EXPECT_FALSE(shop->restaurant->mode() || table->food || find("btnConfirm"));
  EXPECT_EQ(oven->cookings.size(), 1U);
}

// Each of the two steps accepts its own target alone: the storage is refused while a table is to
// be filled, and the table while the storage is. A wrong tap also ends the mode, so it is entered
// again.
TEST_F(FoodMoveTest, TheTutorialKnowsWhereItsDishesGo) {
  addStorage();
  open();
  teach(rules::FILL_TABLE);
  ASSERT_TRUE(shop->restaurant->enter<FoodMove>(oven, false));
  tapTile({6, 6});
  EXPECT_EQ(stored(), 0);
  teach(rules::FILL_STORAGE);
  ASSERT_TRUE(shop->restaurant->enter<FoodMove>(oven, false));
  tapTile({5, 5});
  EXPECT_FALSE(table->food);
  ASSERT_TRUE(shop->restaurant->enter<FoodMove>(oven, false));
  tapTile({6, 6});
  EXPECT_EQ(stored(), 60);
}

TEST_F(FoodMoveTest, ATablesDishGoesAsFarAsThereIsRoom) {
  addStorage();
  open();
  // The dish only says what is stored; its own quantity of 0 doesn't count. There is room for 3
  // more, so 3 of the table's 7 go and 4 stay. After that the storage is full and no new move
  // begins.
  game->foodStorageManager->addFood(dish(0, 0), 3997, 0);  // of 4000
  table->food = dish(0, 7);
  ASSERT_TRUE(shop->restaurant->enter<FoodMoveFromFoodTable>(table));
  tapTile({6, 6});
  EXPECT_EQ(stored(), 4000);
  EXPECT_EQ(table->food->quantity, 4);
  EXPECT_FALSE(shop->restaurant->enter<FoodMoveFromFoodTable>(table));
}

TEST_F(FoodMoveTest, TheQuestionMayOutliveTheDish) {
  // The answer takes a minute, so a request that was sent is still open when the spinner is
  // checked.
  const engine::Responder silent({{"/r?lang=1", {"", std::chrono::minutes(1)}}});
  game->constants->requestUrl = silent.address("/r");
  table->food = dish(0, 7);
  open();
  for (const int left : {7, 0}) {
    table->food = dish(0, 7);
    openPopup<FoodTableInfoPopup>(table);
    tap("btnRemove");
    ASSERT_TRUE(find("btnConfirm"));
    // Changes the dish while the question is open. With 7 left the removal is sent; with 0 there
    // is nothing to remove and no request may start.
    table->food->quantity = left;
    if (left == 0) tick();
    tap("btnConfirm");
    EXPECT_EQ(game->isSpinnerEnabled(), left > 0);
    EXPECT_TRUE(!table->food || table->food->quantity == 0);
    // Drops the open request, so that its spinner isn't taken for one of the next round.
    forgetRequests();
  }
}

TEST_F(FoodMoveTest, AllOvensAreEmptiedAsFarAsThereIsRoom) {
  addStorage();
  // Five more ovens, set in two rows away from the first oven, the table and the storage.
  for (int i = 1; i < 6; ++i) place(shop->ovenList, OVEN, {i, 7 * (i % 2)});
  cook(*oven, 41);
  cook(*oven, 5);
  // This third dish is still cooking and has to stay.
  oven->cookings[2]->status = CookingInfo::COOKING;
  OvenDeco& second = *shop->ovenList[1];
  cook(second, 3890);
  cook(second, 10);
  open();
  ASSERT_TRUE(find("btnBalloon"));
  tap("btnBalloon");
  tap("btnConfirm");
  // These make 3,991 of 4,000. The last 10 would make 4,001, so they stay whole on their oven and
  // aren't split.
  EXPECT_EQ(stored(), 60 + 41 + 3890);
  ASSERT_EQ(oven->cookings.size(), 1U);
  // The dish that is left moves up from slot 2 to slot 0, so that slots keep matching the list.
  EXPECT_EQ(oven->cookings[0]->slotId, 0);
  ASSERT_EQ(second.cookings.size(), 1U);
  EXPECT_EQ(second.cookings[0]->quantity, 10);
}

}  // namespace
