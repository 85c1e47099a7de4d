/*
 * Follows a touch from press to release and decides who gets it. A running mode is asked at each
 * phase; if it declines, offerPress looks for a taker and remembers it in m_touched, which then
 * gets the moves and the release until it declines one. Decisions rest on the first touch of the
 * span, but the map receives the whole span at press and move.
 */
#include <algorithm>
#include <utility>
#include <vector>

#include "character/guest/TakeoutGuests.h"
#include "character/guest/ToGoGuestInfo.h"
#include "character/server/ServerInfo.h"
#include "deco/FloorTile.h"
#include "deco/PetHouse.h"
#include "deco/TogoTable.h"
#include "deco/WallAccInfo.h"
#include "shop/BubblePopup.h"
#include "shop/MapThing.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopLayer.h"
#include "treasure/Treasure.h"

// A touch that no button took belongs to what the restaurant is busy with, else to the first thing on the map
// that takes it, and else to the map itself.

namespace {

bool modeTakes(const Restaurant& restaurant, const engine::Touch& touch, Mode::Phase phase) {
  Mode* mode = restaurant.mode();
  return mode && mode->handleTouchEvent(touch, phase);
}

}  // namespace

void MyShop::touchesBegan(std::span<const engine::Touch> touches) {
  if (touches.empty()) return;
  const engine::Touch& touch = touches.front();
  // Set before anyone is asked, so that the point in map coordinates already belongs to this
  // touch.
  setScaledTouchPoint(touch);
  if (modeTakes(*restaurant, touch, Mode::BEGAN)) return;
  // Only the touch with id 0 closes popups and presses things; others go straight to the map.
  if (touch.id == 0) {
    deletePopup();
    if (offerPress(touch)) return;
  }
  map()->beginTouch(touches);
}

void MyShop::touchesMoved(std::span<const engine::Touch> touches) {
  if (touches.empty()) return;
  const engine::Touch& touch = touches.front();
  setScaledTouchPoint(touch);
  if (modeTakes(*restaurant, touch, Mode::MOVED)) return;
  if (m_touched && m_touched->shopTouchMoved(touch)) return;
  // A thing that declines a move loses the touch for good: the map moves instead, and the release
  // won't reach the thing.
  m_touched = nullptr;
  map()->moveTouch(touches);
}

void MyShop::touchesEnded(std::span<const engine::Touch> touches) {
  if (touches.empty()) return;
  const engine::Touch& touch = touches.front();
  setScaledTouchPoint(touch);
  // The map's touch is ended here too, since the mode may have declined the press and let the map
  // begin one.
  if (modeTakes(*restaurant, touch, Mode::ENDED)) return map()->endTouch();
  if (m_touched && touch.id == 0) {
    // Emptied before the call, so nothing that the release sets off finds the old pointer.
    IMapTouch* touched = std::exchange(m_touched, nullptr);
    if (touched->shopTouchEnded(touch)) return;
  }
  map()->endTouch();
}

void MyShop::setScaledTouchPoint(const engine::Touch& touch) {
  m_touchPoint = map()->fromScreen(touch.position);
}

// What stands in front is asked first, and what lies on the floor or hangs on the walls last.
bool MyShop::offerPress(const engine::Touch& touch) {
  const Mode* mode = restaurant->mode();
  const auto takes = [&](IMapTouch* thing) {
    // shopTouchBegan is asked last, because a true answer claims the touch; a thing the mode
    // doesn't admit must not get that far.
    if (!thing || (mode && !mode->admits(*thing)) || !thing->shopTouchBegan(touch)) return false;
    m_touched = thing;
    return true;
  };
  const auto anyTakes = [&](const auto& placed) {
    return std::ranges::any_of(placed, [&](const auto& thing) { return takes(thing); });
  };
  const Shop& floor = *getShop();
  if (anyTakes(floor.treasureList) || anyTakes(floor.togoTableList)) return true;
  const auto* takeout = floor.thing<TakeoutGuests>();
  // With sizeH and sizeV at 2 the tiles come as (0,1), (0,0), (1,1), (1,0).
  for (int x = 0; x < floor.sizeH; ++x) {
    for (int y = floor.sizeV - 1; y >= 0; --y) {
      // The cast gives null for a tile whose occupant can't be touched, and takes turns null down.
      if (takes(dynamic_cast<IMapTouch*>(floor.getTouchMap(x, y)))) return true;
      const auto anyHere = [&](const auto& people) {
        return std::ranges::any_of(people, [&](const auto& person) {
          return person->tileX == x && person->tileY == y && takes(person);
        });
      };
      if (anyHere(floor.serverList) || (takeout && anyHere(takeout->guests()))) return true;
      for (const auto& house : floor.petHouseList) {
        // The pet counts at the tile where it is now, not at that of its house.
        if (house->pet->tileX == x && house->pet->tileY == y && takes(house->pet)) return true;
      }
    }
  }
  if (anyTakes(floor.wallAccList) || anyTakes(floor.floorTileList)) return true;
  // Sorted as a copy, so things keeps its own order. Those with an equal touchOrder are asked in
  // no fixed order.
  std::vector<MapThing*> around(things.begin(), things.end());
  std::ranges::sort(around, {}, &MapThing::touchOrder);
  return anyTakes(around);
}
