/*
 * Measures how far guests and waiters have to walk if a piece stands where it is tried. Steps
 * floods the floor from one or more tiles; waysWith does so from the door, the tills and each
 * table with food, and adds up the ways to chairs and tables. The smaller the sum, the better the
 * place, and no value means that something is cut off. The piece must be blocked on the map but
 * not yet be in the floor's lists.
 */
#include "tests/pace/Ways.h"

#include <algorithm>
#include <deque>
#include <vector>

#include "deco/CashierDeco.h"
#include "deco/ChairInfo.h"
#include "deco/FoodTable.h"
#include "deco/TableInfo.h"
#include "shop/Shop.h"

namespace {

constexpr int CUT_OFF = 0;

// How many tiles it is from the nearest of these to each tile that can be reached, also to what stands there.
class Steps {
 public:
  Steps(const Shop& floor, const std::vector<Tile>& starts) : m_steps{} {
    std::deque<Tile> reached;
    for (const Tile start : starts) {
      if (!floor.isInside(start)) continue;
      // Starts count as 1, because 0 means cut off. A neighbour of a start has 2.
      m_steps[start.y][start.x] = 1;
      reached.push_back(start);
    }
    for (; !reached.empty(); reached.pop_front()) {
      const Tile here = reached.front();
      for (const Tile way : {Tile{1, 0}, Tile{-1, 0}, Tile{0, 1}, Tile{0, -1}}) {
        const Tile next{here.x + way.x, here.y + way.y};
        if (!floor.isInside(next) || m_steps[next.y][next.x] != CUT_OFF) continue;
        m_steps[next.y][next.x] = m_steps[here.y][here.x] + 1;
        // A taken tile gets its number but nobody walks on from it. So furniture can be reached
        // without being a way through.
        if (floor.getMap(next.y, next.x) != Shop::TAKEN) reached.push_back(next);
      }
    }
  }
  int to(Tile tile) const {
    return tile.x < 0 || tile.y < 0 || tile.x >= MAX_TILES || tile.y >= MAX_TILES ? CUT_OFF
                                                                                  : m_steps[tile.y][tile.x];
  }

 private:
  TileMap m_steps;
};

}  // namespace

std::optional<int> waysWith(const ItemInfo& piece, Shop& floor) {
  const auto tilesOf = [&piece](const auto& items, DecoKind kind) {
    std::vector<Tile> tiles;
    for (const auto& item : items) tiles.push_back(item->getTile());
    // The floor's lists don't have the piece yet, so it is added to its own kind.
    if (piece.kind == kind) tiles.push_back(piece.getTile());
    return tiles;
  };
  std::vector<Tile> tills;
  for (const auto& till : floor.cashierList) tills.push_back(till->getFrontPos());
  if (piece.kind == CASHIER) tills.push_back(piece.getFrontPos());
  const std::vector<Tile> food = tilesOf(floor.foodTableList, FOOD_TABLE);
  const std::vector<Tile> chairs = tilesOf(floor.chairList, CHAIR);
  const std::vector<Tile> tables = tilesOf(floor.tableList, TABLE);
  int door = -1;
  int second = -1;
  floor.getDoorIndex(door, second);
  const Steps fromDoor(floor, {floor.getPointFromIndex(door)});
  const Steps fromTill(floor, tills);

  const auto isCutOff = [&](Tile tile) { return fromDoor.to(tile) == CUT_OFF; };
  const auto isTaken = [&](Tile tile) { return floor.getMap(tile.y, tile.x) == Shop::TAKEN; };
  // A till's front has to be free as well as reachable, since guests stand there.
  if (std::ranges::any_of(tills, isCutOff) || std::ranges::any_of(tills, isTaken) ||
      std::ranges::any_of(food, isCutOff) || std::ranges::any_of(chairs, isCutOff) ||
      std::ranges::any_of(tables, isCutOff))
    return std::nullopt;
  int sum = 0;
  for (const Tile chair : chairs) sum += fromDoor.to(chair) + fromTill.to(chair);
  // Waiters come from any of the tables with food, go back to another one, and clean between.
  constexpr int waysOfWaiter = 4;
  int ways = 0;
  for (const Tile start : food) {
    const Steps fromFood(floor, {start});
    for (const Tile chair : chairs) ways += fromFood.to(chair);
    for (const Tile table : tables) ways += fromFood.to(table);
  }
  // The waiters' ways are averaged over the tables with food and weigh four times: a sum of 20 and
  // ways of 30 with two such tables make 20 + 4 * 30 / 2 = 80. Without any, the divisor is 1.
  return sum + waysOfWaiter * ways / std::max<int>(1, static_cast<int>(food.size()));
}
