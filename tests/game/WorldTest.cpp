/*
 * Checks the restaurant's floor: which tile a point belongs to, what is drawn over what, which
 * tiles furniture takes and what guests can reach. Tests put furniture into the shop's lists, and
 * resetMap turns the lists into the map of taken tiles, so it has to run again after each change
 * before the map or the paths are looked at. A tile is written as x and y, while getMap takes the
 * row y first.
 */
#include "deco/PetHouse.h"
#include "deco/TableInfo.h"
#include "tests/game/RestaurantFixture.h"
#include "treasure/Treasure.h"

namespace {

class WorldTest : public RestaurantTest {
 protected:
  void setSize(int h, int v) {
    shop->sizeH = h;
    shop->sizeV = v;
    // Comes after both sizes, so that the position is worked out for the new floor.
    shop->resetShopPos();
  }
  // The floor as those who walk see it: "." free, "#" taken, "D" the door; the back wall's row first.
  std::string plan() {
    shop->resetMap();
    std::string text;
    for (int y = 0; y < shop->sizeV; ++y) {
      // The map's value picks the letter: 0 is "#", 1 is "." and 2 is "D".
      for (int x = 0; x < shop->sizeH; ++x) text += "#.D"[shop->getMap(y, x)];
      text += '\n';
    }
    return text;
  }
};

TEST_F(WorldTest, ATouchFindsTheTileThatIsDrawnThere) {
  for (const auto& [h, v] : {std::pair(4, 4), std::pair(5, 9), std::pair(16, 16)}) {
    setSize(h, v);
    for (int cell = 0; cell < h * v; ++cell) {
      const Tile tile = shop->getPointFromIndex(cell);
      // The middle of a drawn tile lies one TILE_WIDTH to the right of the point that getTileXY
      // gives, and one TILE_HEIGHT below it.
      const engine::Vec2 middle =
          shop->getTileXY(tile.x, tile.y) + engine::Vec2{Shop::TILE_WIDTH, -Shop::TILE_HEIGHT};
      EXPECT_EQ(shop->getTilePos(static_cast<int>(middle.x), static_cast<int>(middle.y)), tile);
    }
    // Only a floor with two odd sides has a tile in its very middle: of these three it is 5 by 9,
    // with {2, 4}.
    if (h % 2 == 1 && v % 2 == 1) {
      const engine::Vec2 middle = shop->getFloorMiddle();
      EXPECT_EQ(shop->getTilePos(static_cast<int>(middle.x), static_cast<int>(middle.y)),
                (Tile{h / 2, v / 2}));
    }
  }
  // Relies on the loop's last size, 16 by 16, being still set.
  EXPECT_EQ(shop->getTileXY(0, 0), (engine::Vec2{414, 1709})) << "of the largest floor";
}

// The fence would hide it there.
TEST_F(WorldTest, APileLiesAtAFrontEdgeOnlyWhenNoOtherTileIsFree) {
  shop->resetMap();
  shop->InitTreasure(7 * 7);
  ASSERT_EQ(shop->treasureList.size(), 7 * 7);
  // The 49 piles all keep off the edges x = 0 and y = 7; one more still finds a place.
  for (const auto& pile : shop->treasureList) EXPECT_TRUE(pile->tile().x > 0 && pile->tile().y < 7);
  EXPECT_EQ(shop->addTreasure(), 1);
}

// Right behind a tall machine it can't be seen, and beside that place only in part.
TEST_F(WorldTest, APileLiesBehindFurnitureOnlyWhenNoOtherTileIsFree) {
  const engine::Ref<ItemInfo> machine = engine::make<FloorAcc>(0, FLOOR_ACC, 0);
  shop->resetMap();
  shop->setTouchMap({3, 4}, machine);
  constexpr int inSight = 7 * 7 - 4;  // one has the machine, three lie behind it
  // Two piles more than there are tiles in full sight: they go to the two places beside, {4, 4}
  // and {3, 3}, while {4, 3}, right behind the machine, stays empty.
  shop->InitTreasure(inSight + 2);
  const auto countAt = [this](Tile tile) {
    return std::ranges::count_if(shop->treasureList,
                                 [tile](const auto& pile) { return pile->tile() == tile; });
  };
  EXPECT_EQ(countAt({4, 4}) + countAt({3, 3}), 2);
  EXPECT_EQ(countAt({4, 3}), 0);
}

TEST_F(WorldTest, APointOnTheFloorBelongsToOneTile) {
  setSize(5, 9);
  struct {
    engine::Vec2 point;
    // Tiles are counted row by row: {2, 1.5} on a floor five wide is 1 * 5 + 2 = 7. The sides' own
    // lengths are already outside, and -0.5 must not be cut to 0.
    int index;
  } const cases[] = {{{0, 0}, 0},  {{4.9F, 8.9F}, 44}, {{2, 1.5F}, 7},  {{5, 0}, -1},
                     {{0, 9}, -1}, {{-0.5F, 3}, -1},   {{3, -0.5F}, -1}};
  for (const auto& each : cases) EXPECT_EQ(shop->getIndexFromPoint(each.point), each.index);
}

TEST_F(WorldTest, OfTwoWaysTheShorterOneIsTaken) {
  shop->resetMap();
  PathWrapper& ways = shop->pathWrapper();
  const auto way = [&](int start) { return ways.getRandomPath(shop, 0, false, start); };
  // Starting tiles. Whichever order the two come in, the shorter way wins; in the tie the one
  // named first is taken, and a start outside loses to any way at all.
  constexpr int far = 7, near = 2, across = 16, outside = -1;
  EXPECT_EQ(ways.getShortestPath2(shop, 0, false, far, near), way(near));
  EXPECT_EQ(ways.getShortestPath2(shop, 0, false, near, far), way(near));
  EXPECT_EQ(ways.getShortestPath2(shop, 0, false, near, across), way(near)) << "both are as long";
  EXPECT_EQ(ways.getShortestPath2(shop, 0, false, outside, far), way(far));
}

TEST_F(WorldTest, WhatIsNearerCoversWhatIsFurther) {
  EXPECT_EQ(shop->getSortIndex(16, 0), 370);
  EXPECT_EQ(shop->getSortIndex(0, 16), 658);
  for (int x = 1; x <= 16; ++x) {
    // The bounds leave room for y + 1 and x - 1 within 0 to 16. The index grows with y and falls
    // with x.
    for (int y = 0; y < 16; ++y) {
      EXPECT_LT(shop->getSortIndex(x, y), shop->getSortIndex(x, y + 1));
      EXPECT_LT(shop->getSortIndex(x, y), shop->getSortIndex(x - 1, y));
    }
  }
}

TEST_F(WorldTest, TheGroundIsCountedFromTheRight) {
  setSize(5, 9);
  EXPECT_EQ(shop->getFloorTileSortIndex(4, 0), 10);
  // One column to the left adds nine, the number of tiles in a column.
  EXPECT_EQ(shop->getFloorTileSortIndex(3, 0), 10 + 9);
  EXPECT_EQ(shop->getFloorTileSortIndex(0, 8), 10 + shop->getMaxSortIndex());
}

TEST_F(WorldTest, FurnitureTakesItsTiles) {
  setSize(4, 4);
  EXPECT_EQ(plan(), "D...\n....\n....\n....\n") << "a floor without a door gets one";
  EXPECT_EQ(shop->getPetHouseMap(1), Shop::TAKEN) << "nobody builds before the door";
  EXPECT_EQ(shop->getPetHouseMap(2), Shop::FREE);

  place(shop->floorAccList, FLOOR_ACC, {2, 1})->values.type = 2;
  place(shop->cashierList, CASHIER, {3, 1}, 3);
  place(shop->tableList, TABLE, {40, 1});
  // The accessory of type 2 takes two by two tiles, x 1 to 2 and y 1 to 2. The cashier takes {3,
  // 0} besides its own {3, 1}. The table at x = 40 is off the floor and takes nothing.
  EXPECT_EQ(plan(), "D..#\n.###\n.##.\n....\n");
}

TEST_F(WorldTest, AnOvenMakesRoomForItsChefButStaysOnTheFloor) {
  setSize(4, 4);
  auto* oven = place(shop->ovenList, OVEN, {1, 0}, 3);
  EXPECT_EQ(plan(), "D#..\n.#..\n....\n....\n") << "the chef stood in the wall";
  EXPECT_EQ(oven->getTile(), (Tile{1, 1}));

  // In the corner, with a table on the tile before it, the oven must stay where it is. The plan is
  // made twice because resetMap itself may move an oven, and a second run starts from what the
  // first one left.
  oven->tileX = oven->tileY = 3;
  place(shop->tableList, TABLE, {3, 2});
  plan();
  plan();
  EXPECT_EQ(oven->getTile(), (Tile{3, 3}));
}

TEST_F(WorldTest, GuestsCanUseWhatTheyReach) {
  setSize(4, 4);
  auto* table = place(shop->tableList, TABLE, {1, 1});
  auto* chair = place(shop->chairList, CHAIR, {2, 1}, 0);
  auto* second = place(shop->chairList, CHAIR, {2, 1}, 0);
  // This table stands beyond the last column, x = 3, so the chair at {3, 0} gets no table from it.
  place(shop->tableList, TABLE, {4, 0});
  auto* turnedAway = place(shop->chairList, CHAIR, {3, 0}, 2);
  auto* food = place(shop->foodTableList, FOOD_TABLE, {3, 3});
  const auto check = [this] {
    shop->resetMap();
    shop->checkPath();
  };
  check();
  EXPECT_EQ(chair->table, table);
  EXPECT_TRUE(second->overlaps);
  EXPECT_FALSE(turnedAway->table);
  // Of three chairs one counts: the second shares its tile with the first, and the third has no
  // table.
  EXPECT_EQ(shop->getValidChairCnt(), 1);
  EXPECT_FALSE(food->noPath);

  // These two tables fill both tiles next to the food table's corner, {3, 3}, and so cut it off,
  // while the chair can still be reached.
  place(shop->tableList, TABLE, {2, 3});
  place(shop->tableList, TABLE, {3, 2});
  check();
  EXPECT_TRUE(food->noPath);
  EXPECT_FALSE(chair->noPath);
  EXPECT_TRUE(second->overlaps) << "that it can be reached doesn't help it";
}

}  // namespace
