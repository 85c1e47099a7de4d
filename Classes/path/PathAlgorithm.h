#pragma once

#include <array>
#include <vector>

// The largest floor: 16 x 16 tiles.
inline constexpr int MAX_TILES = 16;

struct Tile {
  int x = 0;
  int y = 0;

  friend bool operator==(Tile a, Tile b) = default;
};

// Whole numbers for each tile, indexed [y][x].
using TileMap = std::array<std::array<int, MAX_TILES>, MAX_TILES>;

// All ways to one tile: each tile that can reach it has a number, and walking to a neighbour with a smaller
// one always ends at the target. It knows tiles and nothing else.
//
// A cell is a tile's index, y * columns + x. A path runs from the target to the start; empty means that there
// is none.
class PathAlgorithm {
 public:
  static constexpr int BLOCKED = -1;
  static constexpr int UNREACHED = 999999;

  // A tile with anything but 0 in the map can be walked on. A target outside the grid reaches nothing.
  PathAlgorithm(const TileMap& map, int rows, int columns, int target);

  int getCost(int cell) const;
  // The next cell toward the target. `vertical` steps are looked at first or last, so that walks vary.
  int FindPrevPos(bool vertical, int cell) const;
  std::vector<int> GetPath(bool vertical, int start) const;
  // Also from a tile that can't be walked on itself: a chair, a counter.
  std::vector<int> GetShortestPath(bool vertical, int start) const;

 private:
  bool isReached(int cell) const;

  int m_columns;
  int m_rows;
  int m_target;
  TileMap m_cost;
};
