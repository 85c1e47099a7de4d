#pragma once

#include "common/Popup.h"
#include "engine/base/Listener.h"
#include "user/Upgradable.h"

// Base of the popups of upgrades. Its lower part shows what the next level costs; while the upgrade runs, how
// long that takes and what it costs to finish now; above the last level only a way out.
//
//   bool StairUpgrade::init(Stair* stair) { return read("ccb/cafe/stair_upgrade.ccbi", stair); }
//   void StairUpgrade::drawUpgrade() {
//     label("labelTitle")->setText(…);
//   }
//   void StairUpgrade::goldClicked() {
//     thing()->startUpgrade(tr("계단을 수리하는데\n{} 골드가 사용됩니다.", …), SaveReason::STAIR);
//   }
//
// The popup closes with the work: when it is paid for, when its time is up, and when the thing is gone. A
// screen that also shows other things may stay (`workEnded`).
class UpgradeComplete : public Popup {
 public:
  void process() override;

 protected:
  // The layout includes "upgrade/finish" and adds its own things.
  bool read(std::string_view layout, Upgradable* thing, engine::Bindings bindings = {});
  // None once it is gone.
  Upgradable* thing() const { return m_thing; }
  bool isRunning() const { return m_isRunning; }

  // What else depends on whether the upgrade runs: when the popup opens, and when the upgrade starts.
  virtual void drawUpgrade() {}
  // In each frame after the time is up, and once the next level is reached. Whoever stays draws the state
  // again then, with the level after that.
  virtual void workEnded() { closeClicked(); }
  void drawState();
  // Reputation and experience that the next level brings, beside their icons: 216,218 and sprExp at 402,218.
  // Above the last level the reputation that there is. In layerNumber, which is empty then.
  void drawSp() const;
  // The player wants the next level.
  virtual void goldClicked() = 0;

 private:
  void cashClicked() { finish({rules::VIRORU, m_price}); }
  void bookClicked() { finish({rules::BOOK, 1}); }
  void finish(const rules::Amount& price);

  void drawOffer();
  void drawTimer();
  void drawCash(int price);

  engine::Listener<Upgradable> m_thing;
  int m_level = 0;  // as shown
  bool m_isRunning = false;
  int m_seconds = 0;  // as shown, with their price
  int m_price = 0;
};
