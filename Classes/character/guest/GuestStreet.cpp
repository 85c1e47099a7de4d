#include "Kelpmoor.h"
#include "character/guest/GuestInfo.h"
#include "common/QtUtil.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

// In each direction of the street a guest keeps to a lane.

namespace {

constexpr int BEYOND_MAP = 50;
constexpr int LOOK_AROUND = 20;  // frames, behind the door

constexpr int LANES = 90;
constexpr int SIDEWALK = 74;  // its last lane

}  // namespace

// The entrance in one of the front walls. Its ends lie a little inside the frame: the first one is nearer to
// the corner.
struct GuestInfo::Door {
  Tile tile;
  bool isOnRight = false;
  engine::Vec2 first, last;
};

GuestInfo::Door GuestInfo::getDoor() const {
  constexpr engine::Vec2 frame{28, 14};
  Door door;
  const ItemInfo* entrance = shop->getDoorFloorTile();
  if (entrance) door.tile = {entrance->tileX, entrance->tileY};
  door.isOnRight = door.tile.y == shop->sizeV - 1;
  const int tiles = door.isOnRight ? door.tile.x : shop->sizeV - 1 - door.tile.y;
  const auto fromCorner = [&](float x, float y) {
    return engine::Vec2{CORNER.x + (door.isOnRight ? x : -x), CORNER.y - y};
  };
  const auto x = static_cast<float>(tiles * Shop::TILE_WIDTH);
  const auto y = static_cast<float>(tiles * Shop::TILE_HEIGHT);
  door.first = fromCorner(x + frame.x, y + frame.y);
  door.last = fromCorner(x + Shop::TILE_WIDTH - frame.x, y + Shop::TILE_HEIGHT - frame.y);
  return door;
}

// They have come as far as the door, from one side or the other.
bool GuestInfo::checkDoorRect() const {
  const Door door = getDoor();
  const auto along = [&](engine::Vec2 point) { return point.y + (door.isOnRight ? -point.x : point.x) / 2; };
  const int towardCorner = door.isOnRight ? 0 : 3;
  const int awayFromCorner = door.isOnRight ? 2 : 1;
  if (direction == towardCorner) return along(place) >= along(door.last);
  return direction == awayFromCorner && along(place) <= along(door.first);
}

void GuestInfo::Init() {
  setCostumeAndGender();
  changeTo(0);
  payment = 0;
  dish = nullptr;
  chair = nullptr;
  m_counter = nullptr;
  m_carriesBag = false;
  stopWalking();

  const float speed = static_cast<float>(QtUtil::MakeRand(80, 90)) / 100;
  m_stride = {6 * speed, 3 * speed};
  m_wait = QtUtil::MakeRand((id + 1) * 10, (id + 1) * 40);
  const bool fromRight = QtUtil::MakeRand(0, 1) == 1;
  direction = fromRight ? 0 : 3;
  m_lane = QtUtil::MakeRand(0, LANES - 1);
  place = {fromRight ? static_cast<float>(Kelpmoor::SHOP_WIDTH) : 0, FIRST_LANE + static_cast<float>(m_lane)};
  m_wantsToEnter = true;
  m_likesTruck = likesTruck();
  status = WALKING;
}

void GuestInfo::processWalking() {
  // A test is about the floor that the player watches.
  if (!shop->isShown() && shop->restaurant->isInGradeTest()) return;
  if (m_wait > 0) {
    --m_wait;
    return;
  }
  if (m_wantsToEnter && (usesStair() ? checkStairsRect() : checkDoorRect())) {
    m_nextStop = TOP;
    status = ENTERING;
  } else {
    followStreet();
  }
  m_sortIndex = m_lane + Z_STREET;
}

void GuestInfo::followStreet() {
  const engine::Vec2 before = place;
  if (walkStreet(m_stride)) m_lane = getDiff();
  if (passesTruck(before)) return stopAtTruck();
  if (place.x <= -BEYOND_MAP || place.x >= X_RIGHT + BEYOND_MAP) Init();
}

void GuestInfo::processEntering() {
  if (usesStair()) return processClimbing();
  constexpr float behindDoor = 10;
  const Door door = getDoor();
  direction = door.isOnRight ? 1 : 2;
  if (place.y <= door.last.y - behindDoor) {
    tileX = door.tile.x;
    tileY = door.tile.y;
    m_wait = LOOK_AROUND;
    status = ENTERED;
  } else {
    move(m_stride);
  }
  m_sortIndex = place.y >= door.first.y ? getDiff() + Z_STREET : shop->getSortIndex(door.tile.x, door.tile.y);
}

// From the door, or from just behind it.
void GuestInfo::Exit() {
  payment = 0;
  m_nextStop = ROOF;
  status = EXITING;
}

// Straight out, and somewhere on the sidewalk to one side.
void GuestInfo::processExiting() {
  if (usesStair()) return processDescending();
  const Door door = getDoor();
  direction = door.isOnRight ? 3 : 0;
  move(m_stride);
  m_sortIndex = place.y >= door.first.y ? getDiff() + Z_STREET : shop->getSortIndex(door.tile.x, door.tile.y);
  joinStreet(door.isOnRight);
}

void GuestInfo::joinStreet(bool isOnRight) {
  constexpr int turnsOnceIn = 21;
  const int lane = getDiff();
  const bool isAcross = lane >= SIDEWALK;
  if (isAcross) move({-m_stride.x, -m_stride.y});
  if (!isAcross && (lane < 0 || QtUtil::MakeRand(1, turnsOnceIn) > 1)) return;
  const bool toCorner = QtUtil::MakeRand(0, 1) == 1;
  direction = isOnRight ? (toCorner ? 0 : 2) : (toCorner ? 3 : 1);
  m_lane = lane;
  m_wantsToEnter = false;
  m_likesTruck = likesTruck();
  status = WALKING;
}
