/*
 * Numbers the tiles once, in the constructor, by flooding outward from the target; after that each
 * path is found by stepping to smaller numbers. GetShortestPath is the entry that also copes with
 * a start that has no number: it tries the neighbours and lets GetPath walk from each. The table
 * is a snapshot of the map, so a changed floor needs a new object.
 */
#include "path/PathAlgorithm.h"

#include <algorithm>
#include <set>

namespace {

struct Step {
  int x, y;
};

constexpr Step LEFT{-1, 0};
constexpr Step RIGHT{1, 0};
constexpr Step UP{0, -1};
constexpr Step DOWN{0, 1};
// Only the order differs. FindPrevPos takes the first neighbour that is smaller, so the order
// decides between equally short ways.
constexpr std::array HORIZONTAL_FIRST{LEFT, RIGHT, UP, DOWN};
constexpr std::array VERTICAL_FIRST{UP, DOWN, LEFT, RIGHT};

// Calls `visit(neighbour cell)` for each neighbour inside the grid, until it answers true.
template <class Visit>
void eachNeighbour(int cell, int columns, int rows, const std::array<Step, 4>& order, Visit visit) {
  const int x = cell % columns;
  const int y = cell / columns;
  for (const Step step : order) {
    const int nextX = x + step.x;
    const int nextY = y + step.y;
    if (nextX < 0 || nextX >= columns || nextY < 0 || nextY >= rows) continue;
    if (visit(nextY * columns + nextX)) return;
  }
}

}  // namespace

// Rows and columns may be at most MAX_TILES, the size of both arrays.
PathAlgorithm::PathAlgorithm(const TileMap& map, int rows, int columns, int target)
    : m_columns(columns), m_rows(rows), m_target(target), m_cost{} {
  for (int y = 0; y < rows; ++y) {
    for (int x = 0; x < columns; ++x) m_cost[y][x] = map[y][x] != 0 ? UNREACHED : BLOCKED;
  }
  if (target < 0 || target >= rows * columns) return;

  // A flood from the target, layer by layer. Tiles found from the same tile share a number.
  m_cost[target / columns][target % columns] = 0;
  // The target has its 0 even where the map blocks it, so a way can end at a tile that can't be
  // walked on.
  std::set<int> frontier{target};
  for (int number = 1; !frontier.empty();) {
    std::set<int> next;
    for (const int cell : frontier) {
      eachNeighbour(cell, columns, rows, HORIZONTAL_FIRST, [&](int neighbour) {
        int& cost = m_cost[neighbour / columns][neighbour % columns];
        if (cost == UNREACHED) {
          cost = number;
          next.insert(neighbour);
        }
        return false;
      });
      // Rises with each tile of the frontier, not with each layer, so a cost isn't a distance.
      // From the middle of an open 3 x 3 floor the four sides get 1, but the corners get 2, 2, 3
      // and 4. Later layers still have larger numbers than earlier ones, which is all that the
      // descent needs.
      ++number;
    }
    frontier = std::move(next);
  }
}

int PathAlgorithm::getCost(int cell) const {
  if (cell < 0 || cell >= m_rows * m_columns) return BLOCKED;
  return m_cost[cell / m_columns][cell % m_columns];
}

bool PathAlgorithm::isReached(int cell) const {
  const int cost = getCost(cell);
  return cost != BLOCKED && cost != UNREACHED;
}

int PathAlgorithm::FindPrevPos(bool vertical, int cell) const {
  int found = cell;
  eachNeighbour(cell, m_columns, m_rows, vertical ? VERTICAL_FIRST : HORIZONTAL_FIRST, [&](int neighbour) {
    const int cost = getCost(neighbour);
    // An unreached neighbour drops out here too, as UNREACHED is larger than the numbers of the
    // flood. If nobody is smaller, the cell itself is returned.
    if (cost == BLOCKED || cost >= getCost(cell)) return false;
    found = neighbour;
    return true;
  });
  return found;
}

std::vector<int> PathAlgorithm::GetPath(bool vertical, int start) const {
  if (!isReached(start)) return {};
  std::vector<int> path{start};
  while (path.back() != m_target) {
    const int next = FindPrevPos(vertical, path.back());
    // No step was possible; without this the loop would never end.
    if (next == path.back()) return {};
    path.push_back(next);
  }
  std::ranges::reverse(path);
  return path;
}

std::vector<int> PathAlgorithm::GetShortestPath(bool vertical, int start) const {
  if (start < 0 || start >= m_rows * m_columns || m_target < 0 || m_target >= m_rows * m_columns) return {};
  // Two equal entries, so that a path from here that isn't empty has at least two.
  if (start == m_target) return {m_target, start};
  if (isReached(start)) return GetPath(vertical, start);

  std::vector<int> best;
  // The start is blocked or cut off, so the way begins at the neighbour with the shortest path. On
  // a tie the first one in this fixed order stays, whatever `vertical` says. Nothing beats the
  // target itself, so the search stops there.
  eachNeighbour(start, m_columns, m_rows, VERTICAL_FIRST, [&](int neighbour) {
    if (!isReached(neighbour)) return false;
    std::vector<int> path = GetPath(vertical, neighbour);
    if (!path.empty() && (best.empty() || path.size() < best.size())) best = std::move(path);
    return neighbour == m_target;
  });
  if (!best.empty()) best.push_back(start);
  return best;
}
