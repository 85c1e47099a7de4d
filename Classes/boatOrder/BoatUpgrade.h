#pragma once

#include "user/UpgradeComplete.h"

class BoatOrder;

// Has the dock repaired, and then sells the boat's next levels for gold and parts.
class BoatUpgrade : public UpgradeComplete {
 public:
  bool init(BoatOrder* boat);

 private:
  void drawUpgrade() override;
  void drawPartsInfo();
  void goldClicked() override;
  void infoClicked();
  void buyPartsClicked();

  engine::Weak<BoatOrder> m_boat;
};

// How the next level's visits are better.
class BoatUpgradeInfo : public Popup {
 public:
  bool init(int level);
};
