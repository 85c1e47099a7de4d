#pragma once

#include "character/guest/GuestInfo.h"

class FoodTable;

// A guest of the second floor. They take a dish from a food table, pay for it, and then look for a chair.
// While there is no counter or no chair for them they stroll about with their dish.
class CafeGuestInfo : public GuestInfo {
 public:
  using GuestInfo::GuestInfo;

 private:
  enum Errand { STROLLING = 13, STANDING = 14, TO_FOOD = 22, AT_FOOD = 23 };

  void processEntered() override;
  void processErrand() override;
  void hasPaid() override;
  void sitDown() override;
  void hasEaten() override;
  std::string_view chooseAnimation() const override;

  bool GetFoodTablePath();
  void processTakeFood();
  bool findPlace();
  void putDishAway();
  void wait(int frames);
  bool holdsFood() const { return front.layerFood && !front.layerFood->children().empty(); }

  engine::Weak<FoodTable> m_foodTable;
  engine::Ref<FoodInfo> m_promised;  // the dish there, one portion of which is theirs
};
