#pragma once

#include "network/QtHttpClient.h"

// The player's club.
class FrManager : public QtHttpClient {
 public:
  void Init();

  // Every three minutes of play, what was earned is reported. Time doesn't count while the player is busy
  // with something that a report could disturb.
  void checkUpdate();

  // Frames since the last report.
  int getWarInterval() const { return m_warInterval; }
  void setWarInterval(int frames) { m_warInterval = frames; }
  void resetWarInterval() { m_warInterval = 0; }
  // Whether a sales mission asks for the dish; there are none yet.
  bool checkWarFood(int /*category*/, int /*foodId*/) const { return false; }

 private:
  bool isPlayerBusy() const;
  void onUpdateShopCompleted(const Request& answered);

  int m_warInterval = 0;
  bool m_isEnabled = true;  // until a report fails
};
