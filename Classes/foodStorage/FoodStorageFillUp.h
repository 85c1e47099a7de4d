#pragma once

#include "common/Popup.h"

class FoodStorage;

// Puts the food storage in order: rests of a dish come together, and slots are filled up from the food
// tables. Either can be done once while the popup is open.
class FoodStorageFillUp : public Popup {
 public:
  bool init(FoodStorage* window);

 private:
  void fillUpStorage();
  void sortStorage();
  void onCompleteFillUpStorage();
  void onCompleteUpdateFoodStorage();
  void finish(const char* korean, const char* english);

  engine::Weak<FoodStorage> m_window;
  int m_floor = 0;
  bool m_isFilled = false;
  bool m_isGathered = false;
};
