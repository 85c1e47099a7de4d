/*
 * Adds the parts to the vehicle upgrade popup: a panel with those held for the next level, and a
 * check before the purchase.
 */
#include "drone/DroneUpgrade.h"

#include "Kelpmoor.h"
#include "collection/CollectionShop.h"
#include "common/QtUtil.h"
#include "drone/Drone.h"
#include "drone/DroneManager.h"
#include "drone/DroneParts.h"

bool DroneUpgrade::init(Drone* drone) {
  return open("ccb/drone/drone_upgrade.ccbi", drone,
              engine::Bindings()
                  .selector("infoClicked", this, &DroneUpgrade::infoClicked)
                  .selector("buyPartsClicked", this, &DroneUpgrade::buyPartsClicked));
}

void DroneUpgrade::drawUpgrade() {
  VehicleUpgrade::drawUpgrade();
  drawPartsInfo();
}

void DroneUpgrade::drawPartsInfo() {
  // The table starts at 0, so the current level is the index of the next: at level 2, index 2
  // holds level 3.
  const DroneUpgradeInfo* next = m_kelpmoor->droneManager->getUpgradeInfo(thing()->upgradeLevel);
  node("layerParts")->setVisible(next && next->item > 0);
  if (next && next->item > 0) drawPartsHeld(droneParts(), next->item, node("layerPartsNumber"));
}

void DroneUpgrade::goldClicked() {
  const int needed = m_kelpmoor->droneManager->getUpgradeInfo(thing()->upgradeLevel)->item;
  // The general purchase runs only with enough parts. Otherwise the popup for the missing ones
  // opens over this one, with drawPartsInfo as its callback to bring the panel up to date.
  if (hasParts(droneParts(), needed)) return VehicleUpgrade::goldClicked();
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopupOver<PartsPopup>(this, droneParts(), missingForDrone(needed),
                            engine::Callback<>(this, &DroneUpgrade::drawPartsInfo));
}

void DroneUpgrade::infoClicked() {
  openPopupOver<DroneHelp>(this);
}

void DroneUpgrade::buyPartsClicked() {
  showParts(this, rules::DRONE_PART);
}
