#pragma once

#include "user/UpgradeComplete.h"

class Courier;

// Sells a vehicle, and then its next levels: what each brings, and how much faster it delivers.
class VehicleUpgrade : public UpgradeComplete {
 public:
  bool init(Courier* vehicle);

 protected:
  // For a vehicle whose levels take more than that.
  bool open(std::string_view layout, Courier* vehicle, engine::Bindings bindings = {});
  void drawUpgrade() override;
  void goldClicked() override;

 private:
  // Now, and after the next level.
  void drawChange(const char* arrow, const std::string& now, const std::string& next) const;

  engine::Weak<Courier> m_vehicle;
};
