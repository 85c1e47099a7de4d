#pragma once

#include "delivery/VehicleUpgrade.h"

class Drone;

// Has the drone repaired, and sells its next levels, which take parts.
class DroneUpgrade : public VehicleUpgrade {
 public:
  bool init(Drone* drone);

 private:
  void drawUpgrade() override;
  void drawPartsInfo();
  void goldClicked() override;
  void infoClicked();
  void buyPartsClicked();
};

class DroneHelp : public Popup {
 public:
  bool init() { return read("ccb/drone/droneInfo.ccbi"); }
};
