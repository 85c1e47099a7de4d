#pragma once

#include "character/pet/Animal.h"

// The stray. It comes some time after the last one was fed, walks along the street and stops now and then.
// Whoever feeds it finds gold. One that isn't fed comes again.
class StreetPetInfo : public Animal {
 public:
  explicit StreetPetInfo(Shop* world);

  // Sets out for the next visit, at either end of the street.
  void Init();
  void process() override;

  // Seconds until the next one comes; 0 when it is there.
  static int getWait();

 private:
  void walk();
  void balloonClicked() override;
  void onTouchStreetPetCompleted();

  int m_delay = 0;       // frames, until it comes round the edge of the map
  bool m_isFed = false;  // and only walks on
  bool m_isWalking = true;
  int m_gold = 0;  // that the server is asked for
};
