#pragma once

#include "user/UpgradeComplete.h"

class Pantry;

// The pantry's next level: what it holds then, the parts and the gold that it takes, and while it is being
// built the way to have it now.
class PantryUpgrade : public UpgradeComplete {
 public:
  bool init(Pantry* window);

 protected:
  void drawUpgrade() override;
  // Once it is paid for, the window closes too, so that the player sees the new pantry.
  void workEnded() override;
  void goldClicked() override;
  void buyPartsClicked();

 private:
  void drawPartsInfo();

  engine::Weak<Pantry> m_window;
  int m_level = 0;
};
