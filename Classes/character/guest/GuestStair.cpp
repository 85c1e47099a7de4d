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

struct Way {
  // Its stops, as somebody's `place` is while they are seen on the first floor's map.
  std::array<engine::Vec2, 5> stops;
  Tile landing;  // on the second floor
};

Way getWay(Shop& cafe, bool isUp) {
  // In the stair's picture. Who comes down keeps to the right.
  constexpr engine::Vec2 street{478, -81};
  constexpr engine::Vec2 top[] = {{197, 364}, {190, 375}};
  constexpr engine::Vec2 turnFromRoof{75, 37.5F};
  constexpr engine::Vec2 edgeOfTile{Shop::TILE_WIDTH / 2, Shop::TILE_HEIGHT / 2};
  constexpr engine::Vec2 middle{Shop::TILE_WIDTH, Shop::FLOOR_HEIGHT - Shop::TILE_HEIGHT};

  int first = 0;
  int second = 0;
  cafe.getDoorIndex(first, second);
  const Shop& below = *cafe.restaurant->floor(0);
  const Tile landing = cafe.getTile(isUp ? first : second);
  const engine::Vec2 stair = Stair::positionBeside(below);
  const engine::Vec2 roof =
      below.getTileXY(below.sizeH - 1, landing.y + below.sizeV - cafe.sizeV) + middle + edgeOfTile;
  Way way{.stops = {stair + street, stair + top[isUp], roof + turnFromRoof, roof,
                    cafe.getTileXY(landing.x, landing.y) + middle},
          .landing = landing};
  for (engine::Vec2& point : way.stops) point.y = static_cast<float>(Kelpmoor::SHOP_HEIGHT) - point.y;
  return way;
}

}  // namespace

bool GuestInfo::usesStair() const {
  return shop->number() == 1;
}

// They have come as far as its line, from one side or the other.
bool GuestInfo::isAtStair() const {
  const auto stops = getWay(*shop, true).stops;
  const engine::Vec2 steps = stops[TOP] - stops[STREET];
  const float onLine = stops[TOP].x + (place.y - stops[TOP].y) * steps.x / steps.y;
  return (direction == 2 && place.x >= onLine) || (direction == 0 && place.x <= onLine);
}

void GuestInfo::processClimbing() {
  const Way way = getWay(*shop, true);
  const bool isThere = stepTo(way.stops[m_nextStop], m_nextStop == TOP);
  if (isInOpening(way.stops[INSIDE])) m_sortIndex = shop->getSortIndex(way.landing.x, way.landing.y);
  if (!isThere) return;
  if (m_nextStop == ROOF) changeTo(1);
  if (m_nextStop++ < INSIDE) return;
  placeOn(way.landing);
  m_wait = LOOK_AROUND;
  status = ENTERED;
}

void GuestInfo::processDescending() {
  const Way way = getWay(*shop, false);
  const bool isThere = stepTo(way.stops[m_nextStop], m_nextStop == STREET);
  if (m_nextStop == STREET) return joinStreet(true);
  if (isInOpening(way.stops[INSIDE])) m_sortIndex = shop->getSortIndex(way.landing.x, way.landing.y);
  if (!isThere) return;
  if (m_nextStop == ROOF) changeTo(0);
  --m_nextStop;
}

bool GuestInfo::isInOpening(engine::Vec2 inside) const {
  return floor == 1 && place.x <= inside.x + Shop::TILE_WIDTH / 2;
}

// A frame's way; true when they are there. The lower steps lie before the house.
bool GuestInfo::stepTo(engine::Vec2 point, bool isOnSteps) {
  const engine::Vec2 way = point + engine::Vec2{0, static_cast<float>(floor * Shop::FLOOR_HEIGHT)} - place;
  const bool isThere = way.length() <= STRIDE;
  if (!isThere) direction = way.x < 0 ? (way.y < 0 ? 1 : 0) : (way.y < 0 ? 2 : 3);
  place = place + (isThere ? way : way * (STRIDE / way.length()));
  const int lane = getDiff();
  m_sortIndex = isOnSteps && lane > -Shop::TILE_WIDTH ? lane + Z_STREET : Z_BEHIND_WALL;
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
