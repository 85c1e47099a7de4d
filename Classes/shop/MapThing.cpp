/*
 * Follows a finger from press to lift and turns it into a tap, and finds the upgradable thing of a
 * category.
 */
#include "shop/MapThing.h"

#include "engine/input/Touch.h"
#include "user/Upgradable.h"

Upgradable* MapThing::upgradable(int category, int /*itemId*/) {
  auto* self = dynamic_cast<Upgradable*>(this);
  return self && self->getUpgradeItem().category == category ? self : nullptr;
}

bool MapThing::press(const engine::Touch& touch) {
  m_press.begin(touch.position);
  showPress(true);
  return true;
}

bool MapThing::shopTouchMoved(const engine::Touch& touch) {
  if (!m_press) return false;
  if (!m_press.follow(touch.position)) showPress(false);
  return static_cast<bool>(m_press);
}

bool MapThing::shopTouchEnded(const engine::Touch&) {
  if (!m_press) return false;
  // The press ends before tapped() runs, so that whatever the tap opens finds none still held.
  m_press.end();
  showPress(false);
  tapped();
  return true;
}
