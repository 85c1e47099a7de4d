/*
 * Walks characters along paths of tiles: wayTo or GetRandomPath finds a way, setPath starts it,
 * and each call of moveInShop makes one step at most. A tile takes a fixed number of steps,
 * counted in m_stepsMade; after the last one m_pathIndex moves on to the next tile. The direction,
 * 0 to 3, picks from DIRECTIONS both the neighbouring tile and the movement on the map. On the
 * street walkStreet moves them without a path.
 */
#include "character/MovingCharacter.h"

#include <cmath>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "shop/Shop.h"

namespace {

// By direction: the next tile, and the way there on the map, where y grows downward.
constexpr struct {
  Tile tile;
  engine::Vec2 way;
} DIRECTIONS[] = {{{-1, 0}, {-1, 1}}, {{0, -1}, {-1, -1}}, {{1, 0}, {1, -1}}, {{0, 1}, {1, 1}}};

// The finger has lost who walks so far.
constexpr float WALKED_AWAY = 20;

}  // namespace

void MovingCharacter::setPath(std::vector<Tile> tiles) {
  m_path = std::move(tiles);
  // A path that begins with the same tile twice starts at the second; otherwise a whole tile's
  // steps would be made without a change of tile.
  m_pathIndex = m_path.size() > 1 && m_path[0] == m_path[1] ? 1 : 0;
  m_stepsMade = 0;
}

std::vector<int> MovingCharacter::wayTo(Tile target) const {
  return shop->pathWrapper().getRandomPath(shop, shop->getIndex({tileX, tileY}), QtUtil::MakeRand(0, 1) == 1,
                                           shop->getIndex(target));
}

bool MovingCharacter::walkTo(Tile target, bool stopBefore) {
  std::vector<Tile> tiles;
  for (const int cell : wayTo(target)) tiles.push_back(shop->getPointFromIndex(cell));
  if (tiles.empty()) return false;
  if (stopBefore && tiles.size() > 1) tiles.pop_back();
  // Read once for the whole way: a new pace halfway over a tile would upset the count of steps.
  m_pace = getPace();
  setPath(std::move(tiles));
  return true;
}

bool MovingCharacter::GetRandomPath() {
  const int cells = shop->sizeH * shop->sizeV;
  const int first = QtUtil::MakeRand(0, cells - 1);
  const PathAlgorithm& ways = shop->pathWrapper().getPathAlgorithm(shop, shop->getIndex({tileX, tileY}));
  // Tries each cell once from a random start, wrapping round: of 100 cells with first at 70, it
  // goes 70 to 99 and then 0 to 69.
  for (int i = 0; i < cells; ++i) {
    const int cell = (first + i) % cells;
    const Tile tile = shop->getPointFromIndex(cell);
    const int way = ways.getCost(cell);
    if (way > 0 && way < PathAlgorithm::UNREACHED && shop->getMap(tile.y, tile.x) != Shop::DOOR_TILE)
      return walkTo(tile);
  }
  return false;
}

void MovingCharacter::placeOn(Tile tile) {
  tileX = tile.x;
  tileY = tile.y;
  const engine::Vec2 corner = shop->getTileXY(tileX, tileY);
  place = {corner.x + Shop::TILE_WIDTH, Shop::TILE_HEIGHT - corner.y + Kelpmoor::SHOP_HEIGHT};
}

void MovingCharacter::turnTo(Tile next) {
  const Tile here = m_path[m_pathIndex];
  if (next.x != here.x) {
    direction = next.x < here.x ? 0 : 2;
  } else if (next.y != here.y) {
    direction = next.y < here.y ? 1 : 3;
  }
}

void MovingCharacter::move(engine::Vec2 length) {
  const engine::Vec2 way = DIRECTIONS[direction].way;
  place = place + engine::Vec2{way.x * length.x, way.y * length.y};
}

void MovingCharacter::step() {
  move(m_pace.length);
  if (++m_stepsMade < m_pace.steps) return;
  m_stepsMade = 0;
  ++m_pathIndex;
  // Whole steps may lead a little past the tile.
  const auto steps = static_cast<float>(m_pace.steps);
  // 14 steps of WALK cover 70 by 35. The difference from the tile's size is made up here, so that
  // it doesn't add up over a long way.
  move({Shop::TILE_WIDTH - steps * m_pace.length.x, Shop::TILE_HEIGHT - steps * m_pace.length.y});
}

void MovingCharacter::moveInShop() {
  // Follows them until a press begins, then stays, so that walked is the distance since the finger
  // came down.
  if (!m_press) m_pressedAt = place;
  if (m_pathIndex < m_path.size()) {
    const Tile here = m_path[m_pathIndex];
    if (hasArrived()) {
      m_sortIndex = shop->getSortIndex(here.x, here.y);
      return;
    }
    if (m_stepsMade == 0) {
      turnTo(m_path[m_pathIndex + 1]);
      m_sortIndex = shop->getSortIndex(here.x, here.y);
    } else {
      const Tile next{here.x + DIRECTIONS[direction].tile.x, here.y + DIRECTIONS[direction].tile.y};
      // From the second step on they count as being on the tile ahead, unless that lies outside
      // the shop.
      const Tile entered = shop->isInside(next) ? next : here;
      tileX = entered.x;
      tileY = entered.y;
      m_sortIndex = shop->getSortIndex(tileX, tileY, direction);
    }
    step();
  }
  const engine::Vec2 walked = place - m_pressedAt;
  if (m_press && (std::abs(walked.x) >= WALKED_AWAY || std::abs(walked.y) >= WALKED_AWAY)) dropPress();
}

bool MovingCharacter::walkStreet(engine::Vec2 stride) {
  move(stride);
  const bool comesFromRight = direction == 0 && place.x <= CORNER.x;
  const bool comesFromLeft = direction == 3 && place.x >= CORNER.x;
  if (place.y < CORNER.y || (!comesFromRight && !comesFromLeft)) return false;
  // 0 and 3 come down to the corner; 1 and 2 lead up on the far side.
  direction = comesFromRight ? 1 : 2;
  return true;
}

int MovingCharacter::getDiff() const {
  // The street falls by one for every two to the right, or to the left.
  const bool isToTheRight = direction == 0 || direction == 2;
  const int halfWayBack = static_cast<int>(Kelpmoor::SHOP_WIDTH - place.x) / 2;
  const float fall = isToTheRight ? place.x / 2 : static_cast<float>(halfWayBack);
  return static_cast<int>(std::trunc(place.y - fall) - FIRST_LANE);
}
