/*
 * Puts the plate on the map and shows on it the food for the next stray, or none during the wait.
 * It also owns that stray and passes process, arrive and leave on to it. A tap opens the popup
 * that tells the wait.
 */
#include "character/pet/DogPlate.h"

#include <utility>

#include "Kelpmoor.h"
#include "character/pet/GetStreetPet.h"
#include "common/QtUtil.h"
#include "engine/node/Layout.h"
#include "shop/MapPieces.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"
#include "user/UserInfo.h"

namespace {

constexpr engine::Vec2 PLACE{789, 987};
constexpr int Z_PLATE = 933;
constexpr const char* FOODS[] = {"sprPuppy", "sprCat", "sprBunny"};

}  // namespace

DogPlate::DogPlate(Shop* world)
    : MapThing(FrameOrder::STREET_PET, TouchOrder::NONE),
      m_shop(world),
      m_stray(engine::make<StreetPetInfo>(world)) {}

DogPlate::~DogPlate() {
  // The plate hangs on the map and is only weakly held here, so it has to be taken off by hand.
  if (m_plate) m_plate->removeFromParent();
}

void DogPlate::draw() {
  m_plate =
      engine::readLayout("ccb/shop/dog_plate.ccbi",
                         engine::Bindings().selector("dogPlateClicked", this, &DogPlate::dogPlateClicked));
  if (!m_plate) return;
  standOutdoors(*m_plate);
  m_plate->setPosition(PLACE);
  m_shop->shopLayer()->addChild(m_plate, Z_PLATE);
}

void DogPlate::process() {
  drawFood();
  m_stray->process();
}

void DogPlate::drawFood() {
  const int kind = StreetPetInfo::getWait() > 0 ? -1 : player().petId;
  // Stores the new kind and compares the old one, so the sprites are touched only on a change.
  // Kind 1 shows sprCat and hides the others; -1 matches none and hides all three.
  if (std::exchange(m_food, kind) == kind) return;
  for (int i = 0; i < std::ssize(FOODS); ++i) {
    if (engine::Node* food = engine::namedNode(m_plate, FOODS[i])) food->setVisible(i == kind);
  }
}

void DogPlate::dogPlateClicked() {
  if (m_shop->restaurant->isBusy()) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<GetStreetPet>();
}
