#pragma once

#include "user/UpgradeComplete.h"

class Gacha;

// The lottery machine's next level: how often each prize comes out now and then, and what that takes.
class GachaUpgrade : public UpgradeComplete {
 public:
  bool init(Gacha* window);

 protected:
  void drawUpgrade() override;
  // It stays for the level after the one whose time is up. Once one is paid for, the window closes too, so
  // that the player sees the new machine.
  void workEnded() override;
  void goldClicked() override;

 private:
  void drawLabels();
  void drawOdds() const;
  void drawGains() const;

  engine::Weak<Gacha> m_window;
  int m_level = 0;
  bool m_isTimeUp = false;
};
