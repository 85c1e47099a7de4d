/*
 * Checks that a finger reaches what the player sees. furnish() fills a room from a plan with
 * pieces of the catalogue, answering() finds the picture that reacts at a point, and missed()
 * draws that picture alone to see whether it is painted there. The test walks a grid over the
 * screen and collects points by picture, so that each picture is drawn once. A second test puts a
 * pile of trash beside a table and expects the table to keep its touch.
 */
#include <map>
#include <string_view>
#include <vector>

#include "deco/Cleaner.h"
#include "deco/PetHouse.h"
#include "deco/TableInfo.h"
#include "deco/TogoTable.h"
#include "deco/WallAccInfo.h"
#include "engine/draw/Canvas.h"
#include "tests/game/RestaurantFixture.h"
#include "treasure/Treasure.h"

namespace {

// Ovens with their chefs behind them, food tables, accessories, tables with chairs, counters, a cleaner, a
// takeout table and a pet house.
constexpr std::string_view PLAN[] = {
    "        ",  //
    " OAOAOAO",  //
    "A       ",  //
    "FACTCACT",  //
    "AFCACTAC",  //
    "FCTACACA",  //
    "ANGKAPKA",  //
    "A A A A ",  //
};

// Rooms that are full of what the catalogue has.
class TouchTest : public RestaurantTest {
 protected:
  TouchTest() {
    game->option->interiorTouch = game->option->serverTouch = 1;
    shop->map()->setPosition({-995, -1130});
  }

  // Each room has other pieces of a kind.
  void furnish(int room) {
    shop->removePlaced();
    // These point to single pieces of the room that has just been removed. m_pieces holds plain
    // pointers as well and is cleared for the same reason.
    shop->lotteryMachine = shop->foodStorage = shop->pantry = nullptr;
    m_pieces.clear();
    m_next.clear();
    m_room = room;
    for (int y = 0; y < shop->sizeV; ++y) {
      for (int x = 0; x < shop->sizeH; ++x) put(PLAN[y][x], {x, y});
    }
    // Places run on from one wall to the other, with every second one left free.
    for (int place = 0; place < shop->sizeH + shop->sizeV; place += 2)
      add(shop->wallAccList, WALL_ACC, {place, 0});
    open();
    step(2);
  }

  // The picture of the piece that a finger there presses, or the balloon's button; none where nobody answers.
  const engine::Node* answering(engine::Vec2 point) {
    const engine::Node* taker = host.input().takerAt(point);
    // A node inside the map that takes touches itself, such as a balloon's button, is the answer.
    // Otherwise the shop has to find the piece, and the result is read from which picture has been
    // scaled as pressed.
    if (taker && taker->isBelow(shop->map())) return taker;
    engine::Touch finger;
    finger.position = finger.start = point;
    shop->touchesBegan({{finger}});
    const engine::Node* found = nullptr;
    for (const ItemInfo* piece : m_pieces) {
      if (isPressed(piece->shownPicture())) found = piece->shownPicture();
    }
    for (const CharacterInfo* person : staff()) {
      const engine::Node* figure = (person->front.isVisible() ? person->front : person->back).layer;
      if (isPressed(figure)) found = figure;
    }
    // Lets go again, so that the next point doesn't find this piece still pressed.
    shop->dropTouch();
    return found;
  }

  // Of these places, how many have nothing of it within a finger's breadth.
  static int missed(const engine::Node& node, const std::vector<engine::Vec2>& points) {
    constexpr int near = 8;
    engine::Canvas alone(1080, 720);
    alone.clear({engine::BLACK, 0});
    // Drawn with its parent's transform, the picture lands where it is on the screen, but with
    // nothing in front of it or behind it. visit() isn't const, hence the cast.
    const_cast<engine::Node&>(node).visit(&alone, engine::host().toPixels() * node.parent()->toScreen());
    const engine::Pixels& pixels = alone.pixels();
    const auto isPainted = [&](engine::Vec2 point) {
      const int middleX = static_cast<int>(point.x);
      // Rows of pixels count from the top, points from the bottom: y = 5 is row 715 of 720.
      const int middleY = pixels.height - static_cast<int>(point.y);
      // The window is 16 pixels wide and high and is cut off at the edges, so that no row or
      // column outside the canvas is read.
      for (int y = std::max(middleY - near, 0); y < std::min(middleY + near, pixels.height); ++y) {
        for (int x = std::max(middleX - near, 0); x < std::min(middleX + near, pixels.width); ++x)
          if (pixels.row(y)[x] != 0) return true;
      }
      return false;
    };
    return static_cast<int>(std::ranges::count_if(points, std::not_fn(isPainted)));
  }

  std::string nameOf(const engine::Node* picture) const {
    for (const ItemInfo* piece : m_pieces)
      if (piece->shownPicture() == picture) return piece->getName();
    // Figures of the staff and buttons aren't among the pieces and go by the name of their node.
    return picture->name();
  }

  // Who always stands at the same place.
  std::vector<const CharacterInfo*> staff() const {
    std::vector<const CharacterInfo*> people;
    for (const auto& oven : shop->ovenList) people.push_back(oven->chef);
    for (const auto& counter : shop->cashierList) people.push_back(counter->cashier);
    return people;
  }

 private:
  static bool isPressed(const engine::Node* node) {
    if (!node) return false;
    if (std::abs(node->scaleY() - ItemInfo::PRESSED_SCALE) < 0.001F) return true;
    // The scale may sit on a node further down, so the whole branch is searched.
    return std::ranges::any_of(node->children(), [](const auto& child) { return isPressed(child); });
  }

  template <class Item>
  Item* add(std::vector<engine::Ref<Item>>& list, DecoKind kind, Tile tile, int direction = 3) {
    const auto& sold = game->shopInfoManager->items(0, kind);
    // Counts by kind, so pieces of one kind differ within a room. The key stays unique while a
    // category is below 10.
    const int next = m_next[10 * kind.group + kind.category]++;
    // Room 2 starts at entry 22 and wraps round: in a list of 30, its ninth piece is (8 + 22) % 30
    // = 0.
    const auto& entry = sold[(next + 11 * m_room) % std::size(sold)];
    auto* item = engine::make<Item>(0, kind, entry->itemId);
    // Types differ in whether Init() takes the shop, so the form that compiles is called.
    if constexpr (requires { item->Init(); }) item->Init();
    if constexpr (requires { item->Init(shop); }) item->Init(shop);
    item->tileX = tile.x;
    item->tileY = tile.y;
    item->direction = direction;
    // The list's reference keeps the piece alive. m_pieces only borrows it.
    list.emplace_back(item);
    m_pieces.push_back(item);
    return item;
  }

  void put(char what, Tile tile) {
    if (what == 'O') add(shop->ovenList, OVEN, tile);
    if (what == 'A') add(shop->floorAccList, FLOOR_ACC, tile);
    if (what == 'F') add(shop->foodTableList, FOOD_TABLE, tile, 0);
    // Direction 0 in even columns and 2 in odd ones.
    if (what == 'C') add(shop->chairList, CHAIR, tile, 2 * (tile.x % 2));
    if (what == 'T') add(shop->tableList, TABLE, tile);
    if (what == 'K') add(shop->cashierList, CASHIER, tile, 1);
    if (what == 'N') add(shop->cleanerList, CLEANER, tile);
    if (what == 'G') add(shop->togoTableList, TOGO_TABLE, tile);
    if (what == 'P') add(shop->petHouseList, PET_HOUSE, tile);
  }

  std::vector<ItemInfo*> m_pieces;
  std::map<int, int> m_next;  // by kind
  int m_room = 0;
};

TEST_F(TouchTest, WhateverAnswersIsPaintedThere) {
  constexpr int every = 10;
  for (const int room : {0, 1, 2}) {
    SCOPED_TRACE(room);
    furnish(room);
    std::map<const engine::Node*, std::vector<engine::Vec2>> answers;
    // Starting at 5, the grid has 108 by 72 points, none of them on the edge.
    for (int x = every / 2; x < 1080; x += every) {
      for (int y = every / 2; y < 720; y += every) {
        const engine::Vec2 point{static_cast<float>(x), static_cast<float>(y)};
        if (const engine::Node* node = answering(point)) answers[node].push_back(point);
      }
    }
    // Guards against a room in which hardly anything answers, where the loop below would prove
    // little.
    EXPECT_GT(answers.size(), 40U);
    for (const auto& [node, points] : answers)
      EXPECT_EQ(missed(*node, points), 0) << nameOf(node) << " of " << points.size();
  }
}

// The ground around a pile leads to it as well.
TEST_F(TouchTest, WhatIsSeenComesBeforeThePileOfTrashBesideIt) {
  furnish(0);
  const ItemInfo& table = *shop->tableList.front();
  const engine::Vec2 onTable = table.shownPicture()->toScreen(engine::Vec2{100, 45});
  ASSERT_EQ(answering(onTable), table.shownPicture());
  // The first table stands on tile (3, 3), so the pile lies on (3, 2), which the plan leaves free.
  const auto pile = engine::make<Treasure>(shop, Tile{table.tileX, table.tileY - 1});
  shop->treasureList.emplace_back(pile);
  EXPECT_EQ(answering(onTable), table.shownPicture());
}

}  // namespace
