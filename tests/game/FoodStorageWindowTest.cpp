/*
 * Plays the way of a dish from the food storage onto a table by touching the restaurant itself.
 * Entering FoodMoveFromStorage puts the restaurant into a mode that waits for a tapped table. The
 * tests watch whether that mode has ended and compare the table's portions with the storage's,
 * since whatever one side gains the other must lose. The last two tests cover how the storage
 * object and its open window follow a changed skin and level.
 */
#include "cookbook/CookBookInfoManager.h"
#include "foodStorage/FoodMoveFromStorage.h"
#include "foodStorage/FoodStorage.h"
#include "foodStorage/FoodStorageManager.h"
#include "tests/game/RestaurantFixture.h"

namespace {

// A food table for 500, and 600 portions of the first dish in the food storage.
class FoodStorageWindowTest : public RestaurantTest {
 protected:
  // The storage gets its tile before it joins the floor list, and the 600 portions are in it
  // before open() shows the restaurant. Table and storage stand on different tiles, so a tap can
  // tell them apart.
  FoodStorageWindowTest() {
    game->foodStorageManager = engine::make<FoodStorageManager>();
    game->foodStorageManager->Init();
    table = place(shop->foodTableList, FOOD_TABLE, {5, 5});
    storage = engine::make<FloorAcc>(0, FLOOR_ACC, FloorAcc::FOOD_STORAGE);
    storage->tileX = storage->tileY = 6;
    shop->floorAccList.emplace_back(storage);
    shop->foodStorage = storage;
    game->foodStorageManager->addFood(recipe(0), 600, 0);
    open();
  }

  const FoodInfo* recipe(int id) { return game->userManager->cookBookInfoManager->getFoodInfoById(0, id, 0); }
  int stored() { return game->foodStorageManager->getQuantity(0, 0, 0); }
  FoodStorageInfo* slot() { return game->foodStorageManager->getFoodStorageInfo(0, 0); }
  // Begins, moves and ends one finger at the same point, so the shop sees a tap and not a drag.
  // The shift from the tile's corner moves the point onto the tile before it is turned into screen
  // coordinates.
  void tapTile(Tile tile) {
    engine::Touch finger;
    finger.position = finger.start =
        shop->shopLayer()->toScreen(shop->getTileXY(tile.x, tile.y) + engine::Vec2{Shop::TILE_WIDTH, -20});
    shop->touchesBegan({{finger}});
    shop->touchesMoved({{finger}});
    shop->touchesEnded({{finger}});
  }

  FoodTable* table;
  engine::Ref<FloorAcc> storage;
};

TEST_F(FoodStorageWindowTest, ATableTakesWhatThereIsRoomFor) {
  // A tap on an empty tile or on the storage itself moves nothing and leaves the player choosing.
  // The tap on the table moves the 30 portions and ends the mode.
  ASSERT_TRUE(shop->restaurant->enter<FoodMoveFromStorage>(storage, slot(), 30));
  tapTile({2, 2});
  EXPECT_TRUE(shop->restaurant->mode()) << "beside the tables";
  tapTile({6, 6});
  EXPECT_TRUE(shop->restaurant->mode()) << "it comes from there";
  tapTile({5, 5});
  EXPECT_FALSE(shop->restaurant->mode());
  EXPECT_EQ(table->food->quantity, 30);
  EXPECT_EQ(stored(), 570);

  // All 570 remaining portions are offered, but the table has 30 of its 500 and takes 470. The
  // other 100 stay in the storage.
  ASSERT_TRUE(shop->restaurant->enter<FoodMoveFromStorage>(storage, slot(), 570));
  tapTile({5, 5});
  EXPECT_EQ(table->food->quantity, 500);
  EXPECT_EQ(stored(), 100);
  // With no table that could take even one portion, the mode isn't entered at all.
  EXPECT_FALSE(shop->restaurant->enter<FoodMoveFromStorage>(storage, slot(), 1)) << "the table is full";
}

TEST_F(FoodStorageWindowTest, AnotherDishHasNoPlaceThere) {
  // One portion of another dish is enough to close the table to this one, however much room is
  // left. The player is told so in a window.
  table->food = recipe(1)->clone();
  table->food->quantity = 1;
  EXPECT_FALSE(shop->restaurant->enter<FoodMoveFromStorage>(storage, slot(), 30));
  EXPECT_TRUE(find("btnConfirm"));
}

// Portions leave the storage when a table is tapped, not when the mode begins. Going back
// therefore has nothing to return, and all 600 are still there when the window opens again.
TEST_F(FoodStorageWindowTest, TheWayBackLeadsIntoTheStorage) {
  shop->restaurant->enter<FoodMoveFromStorage>(storage, slot(), 30);
  ASSERT_TRUE(find("btnBack"));
  tap("btnBack");
  EXPECT_FALSE(shop->restaurant->mode());
  EXPECT_TRUE(openedPopup<FoodStorage>());
  EXPECT_EQ(stored(), 600);
}

TEST_F(FoodStorageWindowTest, EachSkinHasItsPicture) {
  // The skin is read from the user's data at each drawing. Ending with 0 shows that the object
  // also goes back to its first picture.
  for (const int skin : {4, 1, 0}) {
    game->userManager->userInfo->foodStorageSkin = skin;
    storage->drawItem(shop);
    EXPECT_EQ(storage->skin, skin);
  }
}

TEST_F(FoodStorageWindowTest, AnotherLevelShowsInTheOpenWindow) {
  FoodStorage::open(storage);
  auto* window = openedPopup<FoodStorage>();
  ASSERT_TRUE(window);
  EXPECT_EQ(window->cellCount(nullptr), 4);
  // The level is changed on the object while the window is open, and the window picks it up when
  // the popups are processed. Levels count from 0 but are shown from 1, so 2 reads as Level 3.
  storage->upgradeLevel = 2;
  game->processPopups();
  EXPECT_EQ(find<engine::Label>("labelTitle")->text(), "Food Storage(Level 3)");
}

}  // namespace
