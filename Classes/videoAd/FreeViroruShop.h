#pragma once

#include "common/CardScreen.h"

// Viroru and parts for videos, so many a day. Of each kind of parts it offers the one that the player has
// fewest of.
class FreeViroruShop : public CardScreen {
 public:
  bool init();
  void process() override;

 private:
  // Something was watched, or another day has begun.
  void refresh();
  engine::ListCell* makeCard(int index) override;
  void drawTimer();

  int m_secondsLeft = -1;  // of the day, as shown
  int m_watched = -1;      // today, as shown
  bool m_hasVideos = false;
};
