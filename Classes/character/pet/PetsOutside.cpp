/*
 * Hands a touch in the street to the first house or pet outside that takes it, and keeps the taker
 * in m_touched for the moves and the end that follow.
 */
#include "character/pet/PetsOutside.h"

#include <algorithm>
#include <cstdlib>
#include <vector>

#include "deco/PetHouse.h"
#include "shop/Shop.h"

PetsOutside::PetsOutside(Shop* world)
    : MapThing(FrameOrder::STREET_PET, TouchOrder::PETS_OUTSIDE), m_shop(world) {}

bool PetsOutside::shopTouchBegan(const engine::Touch& touch) {
  std::vector<PetHouse*> houses;
  for (const auto& house : m_shop->petHouseList) {
    if (house->isOut(m_shop)) houses.push_back(house);
  }
  // The corner of the street is nearest to the player.
  std::ranges::sort(houses, {},
                    [this](const auto* house) { return std::abs(house->getIndex(m_shop) - m_shop->sizeV); });
  // With sizeV 10, a house at index 11 is asked before one at 7, and each house before its own
  // pet.
  for (PetHouse* house : houses) {
    for (IMapTouch* thing : {static_cast<IMapTouch*>(house), static_cast<IMapTouch*>(house->pet.get())}) {
      if (!thing->shopTouchBegan(touch)) continue;
      m_touched = thing;
      return true;
    }
  }
  return false;
}

bool PetsOutside::shopTouchMoved(const engine::Touch& touch) {
  return m_touched && m_touched->shopTouchMoved(touch);
}

bool PetsOutside::shopTouchEnded(const engine::Touch& touch) {
  return m_touched && m_touched->shopTouchEnded(touch);
}
