#pragma once

#include "common/Press.h"
#include "engine/base/Object.h"
#include "shop/IMapTouch.h"

class Upgradable;

// The order in which the things around the floor have their frames, and in which they are offered a touch
// that nobody on the floor took.
enum class FrameOrder {
  WHALES,
  TAKEOUT,
  STAIR,
  STORE_SHELF,
  CHAT,
  STREET_PET,
  BIKE,
  CAR,
  BOAT,
  TRUCK,
  DRONE,
  CLUB_BUILDING,
  FOOD_BANK,
  HELPER
};
enum class TouchOrder {
  CLUB_BUILDING,
  FOOD_BANK,
  TRUCK,
  DRONE,
  BOAT,
  BIKE,
  CAR,
  STAIR,
  STORE,
  WHALES,
  PETS_OUTSIDE,
  GROUND,  // where nothing stands
  NONE
};

// Something around a floor that the player doesn't place: a vehicle, a building in the street, the stair, or
// those who come from there. Its feature makes it when the restaurant opens (Feature::open) and adds it to
// the floor, which then has its frames, its touches and its balloons.
class MapThing : public engine::Object, public IMapTouch {
 public:
  MapThing(FrameOrder frame, TouchOrder touch) : frameOrder(frame), touchOrder(touch) {}

  const FrameOrder frameOrder;
  const TouchOrder touchOrder;

  // The map is there now, for its pictures.
  virtual void draw() {}
  // The floor has drawn another scenery.
  virtual void drawBackground() {}
  // The floor fills with guests and staff: at the start, and whenever it has been changed. Before that
  // everybody leaves it.
  virtual void arrive() {}
  virtual void leave() {}
  // The first floor may have another size.
  virtual void resetPosition() {}
  // Each frame.
  virtual void process() {}
  // What has levels here, by what the server calls it: the thing itself, or something in it.
  virtual Upgradable* upgradable(int category, int itemId);
  // What it adds to that floor's reputation.
  virtual int getSp(int /*floor*/) const { return 0; }

  bool shopTouchBegan(const engine::Touch&) override { return false; }
  bool shopTouchMoved(const engine::Touch& touch) override;
  bool shopTouchEnded(const engine::Touch& touch) override;

 protected:
  // For shopTouchBegan, when the finger is on it. That is a tap when it lifts, unless it has moved away; it
  // shows until then.
  bool press(const engine::Touch& touch);
  virtual void showPress(bool /*on*/) {}
  virtual void tapped() {}

 private:
  Press m_press;
};
