/*
 * Covers decorating: how each kind of furniture snaps to a legal tile, what a selection does with
 * the maps and buttons, and how things are sold, stored and paid for. Tests place items on a floor
 * of 8 by 8 and call open(), then move an item directly or through a DecoSelection. That selection
 * reports each deed to a small recorder instead of the real mode. The results are read from the
 * shop's lists, its map of taken tiles and its touch map, which have to agree with each other.
 */
#include "deco/DecoSelection.h"
#include "deco/FloorTile.h"
#include "deco/WallAccInfo.h"
#include "engine/node/Label.h"
#include "engine/node/Shapes.h"
#include "shop/ShopTags.h"
#include "shop/StorageManager.h"
#include "tests/game/RestaurantFixture.h"
#include "tutorial/TutorialManager.h"
#include "user/UserManager.h"

namespace {

// What the player may do with things while they decorate, and what becomes of it.
class PlacingTest : public RestaurantTest {
 protected:
  PlacingTest() { game->storageManager = engine::make<StorageManager>(); }

  // The middle of a tile on the map.
  engine::Vec2 on(Tile tile) const {
    return shop->getTileXY(tile.x, tile.y) + engine::Vec2{Shop::TILE_WIDTH, -Shop::TILE_HEIGHT};
  }

  engine::Node* map() { return shop->getShopLayer(0); }

  // As the mode does: one thing at a time, and it hears what becomes of it.
  void select(ItemInfo* item, bool isNew = false) {
    // The old selection has to let go first, because that puts its item back on the map before the
    // next one is lifted off.
    if (selection) selection->deselect();
    selection = engine::make<DecoSelection>(item, isNew,
                                            engine::Callback<DecoSelection::Deed>(mode.get(), &Mode::hear));
  }
  // Plays one whole drag. The position comes from shop->touch() and not from the empty event, so
  // it must be set before each call. The drag has to begin on the item's own tile, or the
  // selection wouldn't take it.
  void drag(Tile to) {
    shop->touch(on(selection->getItem()->getTile()));
    ASSERT_TRUE(selection->shopTouchBegan({}));
    // The buttons are out of the way while the finger is down.
    EXPECT_FALSE(find("btnCheck"));
    shop->touch(on(to));
    selection->shopTouchMoved({});
    selection->shopTouchEnded({});
  }

  std::string told() { return find<engine::Label>("ttf")->text(); }

  UserInfo& player = *game->userManager->userInfo;
  // Stands in for the decorating mode: it only notes the deeds in their order and does nothing
  // about them, so a selection remains until the test ends it.
  struct Mode : engine::Object {
    void hear(DecoSelection::Deed deed) { deeds.push_back(deed); }
    std::vector<DecoSelection::Deed> deeds;
  };
  // Declared before the selection, whose callback holds a plain pointer to it. Members are
  // destroyed in reverse order, so the mode outlives the selection.
  const engine::Ref<Mode> mode = engine::make<Mode>();
  engine::Ref<DecoSelection> selection;
};

TEST_F(PlacingTest, AnOvenKeepsItsChefOnTheGrid) {
  struct Place {
    int direction;
    // The tile under the finger, and the one where the oven ends up. The chef needs the next tile
    // too: x + 1, y + 1, x - 1 and y - 1 for directions 0 to 3. At {7, 3} with direction 0 the
    // chef would be at x = 8, so the oven moves to {6, 3}. In the middle of the floor nothing has
    // to give way.
    Tile under, stands;
  };
  constexpr Place places[] = {
      {0, {7, 3}, {6, 3}}, {1, {3, 7}, {3, 6}}, {2, {0, 3}, {1, 3}}, {3, {3, 0}, {3, 1}}, {3, {4, 4}, {4, 4}},
  };
  OvenDeco* oven = place(shop->ovenList, OVEN, {4, 4});
  open();
  oven->unblock();
  for (const Place& to : places) {
    oven->direction = to.direction;
    oven->movePosition(on(to.under));
    EXPECT_EQ(oven->getTile(), to.stands) << to.direction;
    EXPECT_TRUE(oven->canInstall());
  }
  // Turning it can push the chef off the grid, too.
  oven->direction = 3;
  oven->movePosition(on({7, 4}));
  // Facing 3, the chef stood at {7, 3}. Turned to 0 they would stand at {8, 4}, outside the grid,
  // so the oven gives way to {6, 4} and the chef gets {7, 4}.
  oven->rotate();
  EXPECT_EQ(oven->direction, 0);
  EXPECT_EQ(oven->getTile(), (Tile{6, 4}));
  // The row comes first here, so this is the tile {7, 4}.
  shop->setMap(4, 7, Shop::TAKEN);
  EXPECT_FALSE(oven->canInstall()) << "the chef's tile is taken";
}

TEST_F(PlacingTest, EachKindFindsItsPlace) {
  auto* chair = place(shop->chairList, CHAIR, {5, 5});
  place(shop->tableList, TABLE, {2, 2});
  auto* picture = place(shop->wallAccList, WALL_ACC, {1, 0});
  auto* door = place(shop->floorTileList, FLOOR_TILE, {0, 4});
  open();

  // Right beside the table at {2, 2}, so the chair has to turn by itself.
  chair->movePosition(on({2, 3}));
  EXPECT_EQ(chair->getTile(), (Tile{2, 3}));
  EXPECT_EQ(chair->direction, 1) << "doesn't turn to the table";
  // Far off the map, where the position has to be brought back to a tile inside.
  chair->movePosition({-500, 0});
  EXPECT_TRUE(shop->isInside(chair->getTile()));

  picture->movePosition(shop->getWallAccTileXY(9));
  EXPECT_EQ(picture->tileX, 9);
  picture->movePosition({9000, 0});
  // Places on the two walls are counted through, 8 on each, so 15 is the last one.
  EXPECT_EQ(picture->tileX, 15);

  // The entrance slides along the front edges.
  door->movePosition(on({0, 2}) - engine::Vec2{Shop::TILE_WIDTH, 0});
  EXPECT_EQ(door->getTile(), (Tile{0, 2}));
  door->movePosition({9000, 0});
  // Whatever the position, the entrance stays on an edge; far to the right that is the corner {7,
  // 7}.
  EXPECT_EQ(door->getTile(), (Tile{7, 7}));
  EXPECT_FALSE(door->canSell());
}

TEST_F(PlacingTest, CopiesGoOnInARow) {
  place(shop->foodTableList, FOOD_TABLE, {5, 2});
  auto* first = place(shop->chairList, CHAIR, {2, 2});
  auto* second = place(shop->chairList, CHAIR, {2, 3});
  open();
  // Without an earlier copy there is no direction yet, and the neighbour in x is proposed.
  EXPECT_EQ(first->getBuyOneMorePoint(nullptr), (Tile{3, 2}));
  // From {2, 2} to {2, 3} the row runs in y, so {2, 4} is next. Once that is taken, the proposal
  // turns aside to {3, 3}.
  EXPECT_EQ(second->getBuyOneMorePoint(first), (Tile{2, 4}));
  shop->setMap(4, 2, Shop::TAKEN);
  EXPECT_EQ(second->getBuyOneMorePoint(first), (Tile{3, 3})) << "the row is at its end";
}

// Its chef stands behind it.
TEST_F(PlacingTest, ANewOvenGetsRoomForItsChef) {
  const OvenDeco* oven = place(shop->ovenList, OVEN, {2, 2}, 0);
  open();
  // A chair on {2, 2} has its first copy proposed at {3, 2}, as above. An oven goes to {2, 3}
  // instead, where there is room for both it and its chef.
  EXPECT_EQ(oven->getBuyOneMorePoint(nullptr), (Tile{2, 3}));
}

TEST_F(PlacingTest, WhatIsSoldIsPaidAndGone) {
  FoodTable* table = place(shop->foodTableList, FOOD_TABLE, {4, 4});
  auto* dish = engine::make<FoodInfo>();
  dish->quantity = 12;
  dish->price = 30;
  table->food = dish;
  open();
  const double gold = player.getGold();
  EXPECT_NE(table->getSellQuestion().find("for 225 Gold?\nThe food will be removed!"), std::string::npos);
  table->sell();
  EXPECT_EQ(player.getGold(), gold + 225);
  EXPECT_EQ(game->userManager->removedFoodCnt, 12);
  // The food that is lost is recorded with its full value, 12 portions of 30 each.
  EXPECT_EQ(game->userManager->removedFoodPrice, 360);
  EXPECT_TRUE(shop->foodTableList.empty());
  EXPECT_EQ(shop->getMap(4, 4), Shop::FREE);

  OvenDeco* oven = place(shop->ovenList, OVEN, {3, 3});
  // The oven was placed after the first open(), so the restaurant is opened again before it is
  // used.
  open();
  oven->sell();
  oven->store();
  EXPECT_EQ(shop->ovenList.size(), 1U) << "an oven stays";
}

TEST_F(PlacingTest, WhatIsStoredCanBeInstalledAgain) {
  // The reference keeps the chair alive once store() has taken it out of the shop's list.
  const engine::Ref<ChairInfo> chair = place(shop->chairList, CHAIR, {4, 4});
  open();
  chair->store();
  EXPECT_TRUE(shop->chairList.empty());
  EXPECT_TRUE(chair->checkStorage());
  shop->installItem(chair);
  EXPECT_EQ(shop->chairList.size(), 1U);
  // Installing has to restore the list, the taken tile and the touch map together; with one
  // missing, the chair would be there but could be built over or not be touched.
  EXPECT_EQ(shop->getMap(4, 4), Shop::TAKEN);
  EXPECT_EQ(shop->getTouchMap(4, 4), chair.get());
}

TEST_F(PlacingTest, ASelectedThingFollowsTheFingerAndNeverStandsInAnother) {
  auto* chair = place(shop->chairList, CHAIR, {4, 4});
  place(shop->tableList, TABLE, {2, 2});
  open();

  select(chair);
  // A selected item gives up its tile, or it would be in its own way when it is put back.
  EXPECT_EQ(shop->getMap(4, 4), Shop::FREE);
  drag({2, 2});
  EXPECT_FALSE(find<engine::Button>("btnCheck")->isEnabled());
  drag({5, 5});
  EXPECT_TRUE(find<engine::Button>("btnCheck")->isEnabled());
  tap("btnCheck");
  EXPECT_EQ(mode->deeds, std::vector{DecoSelection::MOVED});
  drag({2, 2});
  // The recorder didn't end the selection after MOVED, so the place to return to is still {4, 4},
  // where the chair stood when it was selected, and not {5, 5}.
  selection->deselect();
  EXPECT_FALSE(find("btnCheck"));
  EXPECT_EQ(chair->getTile(), (Tile{4, 4})) << "the place was taken";
  EXPECT_EQ(shop->getMap(4, 4), Shop::TAKEN);
}

TEST_F(PlacingTest, WhatIsSoldOverAnotherThingLeavesThatOneAlone) {
  auto* chair = place(shop->chairList, CHAIR, {4, 4});
  auto* table = place(shop->tableList, TABLE, {2, 2});
  open();
  select(chair);
  drag({2, 2});
  tap("btnSell");
  tap("btnConfirm");
  EXPECT_EQ(mode->deeds, std::vector{DecoSelection::SOLD});
  EXPECT_TRUE(shop->chairList.empty());
  // The chair was hovering over the table when it was sold. Clearing the tile beneath it would
  // have wiped the table from both maps.
  EXPECT_EQ(shop->getMap(2, 2), Shop::TAKEN);
  EXPECT_EQ(shop->getTouchMap(2, 2), table);
}

TEST_F(PlacingTest, TheFencesGapGoesBackWithTheEntrance) {
  auto* door = place(shop->floorTileList, FLOOR_TILE, {0, 4});
  place(shop->chairList, CHAIR, {0, 2});
  open();
  select(door);
  door->movePosition(on({0, 2}) - engine::Vec2{Shop::TILE_WIDTH, 0});
  // Fence pieces are tagged by their place along the edge, and the one at the entrance is left
  // out. The gap follows the door to 2, and returns to 4 when the move isn't confirmed.
  EXPECT_FALSE(map()->child(TAG_FENCE + 2));
  selection->deselect();
  EXPECT_EQ(door->getTile(), (Tile{0, 4}));
  EXPECT_FALSE(map()->child(TAG_FENCE + 4));
  EXPECT_TRUE(map()->child(TAG_FENCE + 2));
}

TEST_F(PlacingTest, ButtonsFitWhatIsSelected) {
  // High enough that no button is held back by the player's level.
  player.level = 20;
  place(shop->tableList, TABLE, {2, 2});
  open();
  const auto shown = [this] {
    std::string names;
    for (const char* name : {"btnBuy", "btnCheck", "btnRotate", "btnPlus", "btnSell", "btnStorage"}) {
      // Skips the "btn" of the name and marks a disabled button with a minus, so one string tells
      // both which buttons exist and which can be used.
      if (find(name)) names += std::string(name + 3) + (find<engine::Button>(name)->isEnabled() ? " " : "- ");
    }
    return names;
  };
  const engine::Ref<ChairInfo> chair = engine::make<ChairInfo>(0, CHAIR, 0);
  chair->drawItem(shop);
  chair->putAt({4, 4}, 3);
  select(chair, true);
  EXPECT_EQ(shown(), "Buy Rotate ");
  tap("btnBuy");
  EXPECT_EQ(mode->deeds, std::vector{DecoSelection::BOUGHT});
  // Buying here only puts the chair into the shop. It remains unpaid, and so offers neither Sell
  // nor Storage below.
  EXPECT_TRUE(chair->isUnpaid);
  EXPECT_EQ(shop->getTouchMap(4, 4), chair.get());

  select(chair);
  EXPECT_EQ(shown(), "Check Rotate Plus ");
  chair->isUnpaid = false;
  // A paid item with a special value can be stored, but neither sold nor bought again.
  chair->values.special = 1;
  select(chair);
  EXPECT_EQ(shown(), "Check Rotate Plus- Sell- Storage ");
  chair->isUnpaid = true;
  // Since the chair counts as unpaid again, cancelling takes it out of the shop instead of putting
  // it back.
  tap("btnCancel");
  EXPECT_TRUE(shop->chairList.empty()) << "nobody paid for it";
}

TEST_F(PlacingTest, ACoveringIsTriedOnTheMapAndGoesWithoutATrace) {
  open();
  struct {
    DecoKind kind;
    int tag;
  } constexpr pieces[] = {{FLOOR, TAG_FLOOR}, {WALL, TAG_WALL + 1}, {FENCE, TAG_FENCE + 3}};
  for (const auto& [kind, tag] : pieces) {
    // Before C++20 a lambda can't capture a structured binding directly, hence the copy of tag.
    const auto picture = [&, tag = tag] {
      return dynamic_cast<engine::Sprite*>(map()->child(tag))->picture().name;
    };
    const std::string own = picture();
    select(engine::make<ItemInfo>(0, kind, 2), true);
    EXPECT_NE(picture(), own) << kind.group << kind.category;
    selection->deselect();
    EXPECT_EQ(picture(), own) << kind.group << kind.category;
    // Trying something on changes only the pictures; the covering that the shop has recorded must
    // still be the first one.
    EXPECT_EQ(shop->getCovering(kind).id, 0);
  }
}

TEST_F(PlacingTest, AWindowCutsItsHoleIntoAnyWall) {
  auto* window = place(shop->wallAccList, WALL_ACC, {3, 0});
  open();
  const auto hasHole = [this](int at) {
    // A wall piece with a window in it is a ClipNode, any other is not, so the type of the node
    // tells whether there is a hole.
    return dynamic_cast<engine::ClipNode*>(map()->child(TAG_WALL + at)) != nullptr;
  };
  // A new covering replaces the wall pieces, so the hole has to be cut into the new ones as well.
  select(engine::make<ItemInfo>(0, WALL, 2), true);
  EXPECT_TRUE(hasHole(3));
  tap("btnBuy");
  select(window);
  // The wall closes while the window is selected. The hole is cut again, at the new place, once
  // the selection ends.
  EXPECT_FALSE(hasHole(3));
  window->movePosition(shop->getWallAccTileXY(9));
  selection->deselect();
  EXPECT_TRUE(hasHole(9));
  window->sell();
  EXPECT_FALSE(hasHole(9));
}

TEST_F(PlacingTest, TheCoveringThatWasPaidForIsNeverLost) {
  StorageManager& storage = *game->storageManager;
  open();
  const auto install = [this](int id) {
    engine::Ref<ItemInfo> item = engine::make<ItemInfo>(0, WALL, id);
    item->install();
    return item;
  };
  const int reputation = player.getSpecialPoint();
  const auto second = install(2);
  const auto third = install(3);
  // The first wall's 20 points go and the third's 62 come. The second must leave nothing behind.
  EXPECT_EQ(player.getSpecialPoint(), reputation - 20 + 62);
  EXPECT_EQ(shop->wall.id, 3);
  // The id of the last covering that was paid for, which is the one to return to. It stays 0
  // however many unpaid ones are tried on, and that wall waits in the storage meanwhile.
  EXPECT_EQ(shop->wall.paidId, 0);
  EXPECT_EQ(storage.getCnt(WALL, 0), 1);
  EXPECT_EQ(storage.getCnt(WALL, 2), 0) << "nobody paid for it";
  // The second wall has already been replaced, so withdrawing it must not touch the third.
  second->withdraw();
  EXPECT_EQ(shop->wall.id, 3);
  third->withdraw();
  EXPECT_EQ(shop->wall.id, 0);
  // Hanging the old wall again takes it out of the storage, or the player would own it twice.
  EXPECT_EQ(storage.getCnt(WALL, 0), 0);

  const engine::Ref<ItemInfo> bought = install(4);
  bought->pay();
  // After the payment there is nothing left to withdraw.
  bought->withdraw();
  EXPECT_EQ(shop->wall.id, 4);
  EXPECT_EQ(storage.getCnt(WALL, 0), 1) << "the old one is kept";

  storage.add(WALL, 5, 0);
  const auto stored = install(5);
  // A covering from the storage is already the player's, so it is used up there and needs no
  // payment, and the one it replaces goes into the storage.
  EXPECT_FALSE(stored->isUnpaid);
  EXPECT_EQ(shop->wall.paidId, 5);
  EXPECT_EQ(storage.getCnt(WALL, 5), 0);
  EXPECT_EQ(storage.getCnt(WALL, 4), 1);
  stored->sell();
  stored->store();
  EXPECT_EQ(storage.getCnt(WALL, 5), 0) << "it stays on the wall";
}

TEST_F(PlacingTest, TheTutorialSeesWhetherItsOvenStands) {
  open();
  teach(rules::HIRE_CHEF);
  auto* oven = engine::make<OvenDeco>(0, OVEN, 1);
  oven->Init();
  oven->drawItem(shop);
  oven->putAt({4, 4}, 3);
  select(oven, true);
  tap("btnBuy");
  EXPECT_TRUE(game->tutorialManager->tutorialOvenPlaced);
  EXPECT_FALSE(game->tutorialManager->tutorialFloorAccPlaced);
  oven->withdraw();
  // Withdrawing the oven has to take the tutorial's mark back, or the task would pass without an
  // oven.
  EXPECT_FALSE(game->tutorialManager->isTaskPlaced());
}

TEST_F(PlacingTest, AThingBlinksWhileThePlayerReadsAboutIt) {
  auto* chair = place(shop->chairList, CHAIR, {4, 4});
  open();
  const auto* picture = find("sprItem");
  std::vector<int> seen;
  for (int frame = 0; frame < 33; ++frame) {
    chair->blink();
    seen.push_back(picture->color().g);
  }
  // Green falls by 10 a frame from 255 to 105 at frame 15, stays there for one more frame, and is
  // back at 255 at frame 31. Frame 32 begins the next round.
  EXPECT_EQ((std::vector{seen[0], seen[1], seen[15], seen[16], seen[31], seen[32]}),
            (std::vector{255, 245, 105, 105, 255, 255}));
  // One step into the new round the picture is darker again, so stopBlinking() has something to
  // restore.
  chair->blink();
  chair->stopBlinking();
  EXPECT_EQ(picture->color(), engine::WHITE);
}

TEST_F(PlacingTest, APriceIsHalfOfWhatItCost) {
  ItemInfo item(0);
  item.kind = CHAIR;
  EXPECT_EQ(item.getGoldSell(), 0);
  item.values.diamond = 3;
  // A diamond brings 5,000 Gold and one cash 500. Only one price counts: cash goes before
  // diamonds, and gold before both. Half of 131 is rounded down to 65.
  EXPECT_EQ(item.getGoldSell(), 15000);
  item.values.cash = 5;
  EXPECT_EQ(item.getGoldSell(), 2500);
  item.values.gold = 131;
  EXPECT_EQ(item.getGoldSell(), 65);
}

TEST_F(PlacingTest, LevelsAreToldInTheRightWords) {
  ItemInfo chair(0, CHAIR, 5);
  ItemInfo oven(0, OVEN, 5);
  player.level = 3;
  player.socialLevel = 1;
  EXPECT_FALSE(chair.checkLevel());
  EXPECT_EQ(told(),
            "Your shop level must be at least 7\nto buy 'Cat Ear Chair'.\nYour current shop level is 3.");
  game->closePopup();
  // With one in the storage the chair no longer has to be bought, so the message speaks of
  // installing it, and checkLevel2() lets it pass.
  game->storageManager->add(CHAIR, 5, 0);
  EXPECT_FALSE(chair.checkLevel());
  EXPECT_NE(told().find("to install 'Cat Ear Chair'"), std::string::npos);
  EXPECT_TRUE(chair.checkLevel2());
  game->closePopup();
  EXPECT_FALSE(oven.checkLevel());
  EXPECT_NE(told().find("to hire 'Theo Crumbs'"), std::string::npos);
  player.level = 20;
  EXPECT_TRUE(oven.checkLevel());
  EXPECT_FALSE(oven.checkSoldOut(shop));
}

// As a layout does that was saved before several expansions.
TEST_F(PlacingTest, WhatHangsOnTheRightWallStaysAboveTheFurnitureThere) {
  const WallAccInfo& left = *place(shop->wallAccList, WALL_ACC, {3, 0});
  // Place 5 on the second wall, after the 8 of the first, which is level with the chair in row 5.
  const WallAccInfo& right = *place(shop->wallAccList, WALL_ACC, {8 + 5, 0});
  const ChairInfo& below = *place(shop->chairList, CHAIR, {7, 5});
  shop->expandShop(10, 10);
  EXPECT_EQ(left.tileX, 3);
  EXPECT_EQ(below.tileY, 7);
  // Growing by two moves the chair to row 7, so the picture has to go to 10 + 7 = 17. On the left
  // wall the place stays 3.
  EXPECT_EQ(right.tileX - shop->sizeH, below.tileY);
}

}  // namespace
