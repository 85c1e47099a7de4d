#pragma once

#include "network/QtHttpClient.h"

// The player's club.
class FrManager : public QtHttpClient {
 public:
  // Frames since the last sales of a sales mission were reported.
  int getWarInterval() const { return m_warInterval; }
  void setWarInterval(int frames) { m_warInterval = frames; }
  void resetWarInterval() { m_warInterval = 0; }
  // Whether a sales mission asks for the dish; there are none yet.
  bool checkWarFood(int /*category*/, int /*foodId*/) const { return false; }

 private:
  int m_warInterval = 0;
};
