#pragma once

#include <string>
#include <vector>

#include "common/IShowsOffers.h"
#include "common/Popup.h"
#include "deco/FloorAcc.h"
#include "user/Rewards.h"

// The lottery machine's window. A ticket, or the day's free draw, brings one prize; ten tickets bring ten.
// The way to the machine's next level is here, too (GachaUpgrade).
//
// The game draws, and the server checks that such a prize can be drawn. Until the player has seen what came
// out, the window stays.
class Gacha : public Popup, public IShowsOffers {
 public:
  static void open(FloorAcc* machine);
  bool init(FloorAcc* machine);
  void process() override;
  void offersChanged() override { drawTicket(); }
  HandPlace taught() override;
  void backKeyClicked() override;

  FloorAcc* machine() const { return m_machine; }
  // The machine also has parts for the cafe: the player has a second floor and all recipe pieces.
  bool hasCafeParts() const { return m_hasCafeParts; }

 private:
  void confirmClicked();
  void confirmClicked2();
  void upgradeClicked();
  void itemClicked(engine::Object* sender, engine::ButtonEvent event);

  // --- A draw, step by step ---
  void startClicked(int draws);
  void spinEnded(float seconds);
  void stopSpinning();
  void drawRefused();
  void onGachaCompleted();
  void flashEnded(float seconds);
  void enableButtons(bool on);

  // --- Looks ---
  void drawTitle();
  void drawTicket();
  void drawPrize(bool withRays);
  void showPrizes();
  void clearItems();

  engine::Ref<FloorAcc> m_machine;
  bool m_hasCafeParts = false;
  std::vector<Reward> m_prizes;  // of the last draw
  bool m_isFree = false;         // the last draw
  int m_level = 0;               // as drawn
  int m_seconds = -1;            // of its upgrade, as drawn
};
