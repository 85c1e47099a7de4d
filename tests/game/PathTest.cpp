/*
 * Checks the path search on floors of three by three tiles, drawn as strings of nine characters.
 * Tiles are numbered row by row, so 4 is the middle and 8 the last corner. One test fixes the
 * costs around a target, the other the ways that follow from them.
 */
#include "path/PathAlgorithm.h"

#include <gtest/gtest.h>

#include <string_view>

namespace {

// Three tiles by three; "#" can't be walked on.
PathAlgorithm waysTo(int target, std::string_view plan) {
  TileMap map{};
  for (int cell = 0; cell < 9; ++cell) map[cell / 3][cell % 3] = plan[cell] == '#' ? 0 : 1;
  return {map, 3, 3, target};
}

// The walks of guests and staff hang on these very numbers.
TEST(PathTest, NumbersGrowFromTheTarget) {
  const PathAlgorithm ways = waysTo(0, ".........");
  std::vector<int> numbers;
  for (int cell = 0; cell < 9; ++cell) numbers.push_back(ways.getCost(cell));
  // These aren't plain step counts: tile 8 is four steps away but costs 7.
  EXPECT_EQ(numbers, (std::vector<int>{0, 1, 2, 1, 2, 4, 3, 5, 7}));
}

TEST(PathTest, WaysRunFromTheTargetToTheStart) {
  const struct {
    const char* name;
    const char* plan;
    int target, start;
    bool vertical;
    // Both ends are part of the way, so standing on the target gives it twice. An empty way means
    // that there is none. Start and target may themselves be blocked, but no tile between them
    // may.
    std::vector<int> way;
  } cases[] = {
      {"along x where possible", ".........", 0, 8, false, {0, 3, 6, 7, 8}},
      {"along y where possible", ".........", 0, 8, true, {0, 1, 2, 5, 8}},
      {"around a table", "...##....", 0, 6, false, {0, 1, 2, 5, 8, 7, 6}},
      {"from a chair, by the shorter side", "....#....", 0, 4, false, {0, 1, 4}},
      {"from a chair beside the target", ".#.......", 0, 1, false, {0, 1}},
      {"to a door that something stands on", "#........", 0, 2, false, {0, 1, 2}},
      {"walled in", "...###...", 0, 7, false, {}},
      {"a chair that is walled in", ".#.###...", 8, 1, false, {}},
      {"already there", ".........", 4, 4, false, {4, 4}},
      {"from outside", ".........", 4, 9, false, {}},
      {"to outside", ".........", -1, 4, false, {}},
  };
  for (const auto& each : cases) {
    EXPECT_EQ(waysTo(each.target, each.plan).GetShortestPath(each.vertical, each.start), each.way)
        << each.name;
  }
}

}  // namespace
