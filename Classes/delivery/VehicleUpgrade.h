#pragma once

#include "user/UpgradeComplete.h"

class RoadVehicle;

// Sells a vehicle, and then its next levels: what each brings, and how much faster it delivers.
class VehicleUpgrade : public UpgradeComplete {
 public:
  bool init(RoadVehicle* vehicle);

 private:
  void drawUpgrade() override;
  void goldClicked() override;
  // Now, and after the next level.
  void drawChange(const char* arrow, const std::string& now, const std::string& next) const;

  engine::Weak<RoadVehicle> m_vehicle;
};
