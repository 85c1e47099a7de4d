#include <array>

#include "Kelpmoor.h"
#include "cafe/Stair.h"
#include "character/guest/GuestInfo.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopTags.h"

// Guests of the second floor go up the stair beside the house, on behind the first floor's wall and over the
// roof to the opening in the second floor's wall; and back beside that way.

namespace {

// A frame's way: as long as inside.
constexpr float STRIDE = 5.6F;
constexpr int LOOK_AROUND = 20;  // frames, behind the opening

constexpr int Z_BEHIND_WALL = Z_WALL - 1;  // of either floor

}  // namespace

struct GuestInfo::Way {
  // Its stops, as somebody's `place` is while they are seen on the first floor's map.
  std::array<engine::Vec2, 5> stops;
  Tile landing;  // on the second floor
};

GuestInfo::Way GuestInfo::getWay(bool isUp) const {
  // In the stair's picture. Who comes down keeps to the right.
  constexpr engine::Vec2 street{478, -81};
  constexpr engine::Vec2 top[] = {{185, 353}, {178, 364}};
  constexpr engine::Vec2 turnFromRoof{56, 28};
  constexpr engine::Vec2 edgeOfTile{Shop::TILE_WIDTH / 2, Shop::TILE_HEIGHT / 2};
  constexpr engine::Vec2 middle{Shop::TILE_WIDTH, Shop::FLOOR_HEIGHT - Shop::TILE_HEIGHT};

  int first = 0;
  int second = 0;
  shop->getDoorIndex(first, second);
  const Shop& below = *shop->restaurant->floor(0);
  const Tile landing = shop->getPointFromIndex(isUp ? first : second);
  const engine::Vec2 stair = Stair::positionBeside(below);
  const engine::Vec2 roof =
      below.getTileXY(below.sizeH - 1, landing.y + below.sizeV - shop->sizeV) + middle + edgeOfTile;
  Way way{.stops = {stair + street, stair + top[isUp], roof + turnFromRoof, roof,
                    shop->getTileXY(landing.x, landing.y) + middle},
          .landing = landing};
  for (engine::Vec2& point : way.stops) point.y = static_cast<float>(Kelpmoor::SHOP_HEIGHT) - point.y;
  return way;
}

bool GuestInfo::usesStair() const {
  return shop->number() == 1;
}

// They have come as far as its line, from one side or the other.
bool GuestInfo::checkStairsRect() const {
  const auto stops = getWay(true).stops;
  const engine::Vec2 steps = stops[TOP] - stops[STREET];
  const float onLine = stops[TOP].x + (place.y - stops[TOP].y) * steps.x / steps.y;
  return (direction == 2 && place.x >= onLine) || (direction == 0 && place.x <= onLine);
}

void GuestInfo::processClimbing() {
  const Way way = getWay(true);
  if (!stepOn(way)) return;
  if (m_nextStop == ROOF) changeTo(1);
  if (m_nextStop++ < INSIDE) return;
  placeOn(way.landing);
  m_wait = LOOK_AROUND;
  status = ENTERED;
}

void GuestInfo::processDescending() {
  const bool isThere = stepOn(getWay(false));
  if (m_nextStop == STREET) return joinStreet(true);
  if (!isThere) return;
  if (m_nextStop == ROOF) changeTo(0);
  --m_nextStop;
}

// A frame's way to the next stop; true when they are there.
bool GuestInfo::stepOn(const Way& way) {
  const engine::Vec2 up{0, static_cast<float>(floor * Shop::FLOOR_HEIGHT)};
  const engine::Vec2 left = way.stops[m_nextStop] + up - place;
  const bool isThere = left.length() <= STRIDE;
  if (!isThere) direction = left.x < 0 ? (left.y < 0 ? 1 : 0) : (left.y < 0 ? 2 : 3);
  place = place + (isThere ? left : left * (STRIDE / left.length()));

  const int lane = getDiff();
  const bool isOnLowerSteps = m_nextStop <= TOP && lane > -Shop::TILE_WIDTH;
  const bool isInOpening = floor == 1 && place.x <= way.stops[INSIDE].x + Shop::TILE_WIDTH / 2;
  m_sortIndex = isOnLowerSteps ? lane + Z_STREET
                : isInOpening  ? shop->getSortIndex(way.landing.x, way.landing.y)
                               : Z_BEHIND_WALL;
  return isThere;
}

void GuestInfo::changeTo(int level) {
  const Shop* on = shop->restaurant->floor(level);
  engine::Node* layer = on ? on->shopLayer() : nullptr;
  if (!layer) return;
  for (const Figure* figure : {&front, &back}) {
    const engine::Ref<engine::Node> node = figure->node.get();
    if (!node || node->parent() == layer) continue;
    node->removeFromParent();
    layer->addChild(node);
  }
  if (level == floor) return;
  place.y += static_cast<float>((level - floor) * Shop::FLOOR_HEIGHT);
  floor = level;
  setRelaxed();
}
