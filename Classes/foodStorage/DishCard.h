#pragma once

#include "common/LayoutNodes.h"
#include "common/ListTap.h"
#include "engine/input/ListView.h"

class FoodInfo;

// A card in a list of dishes: what it is, what a portion pays, and who has ordered it. Below that a list
// writes how many portions there are.
class DishCard : public engine::ListCell, protected LayoutNodes {
 public:
  static constexpr engine::Size SIZE{254, 280};

 protected:
  // Also anew, for another dish; without one the place is empty.
  bool drawCard(const FoodInfo* recipe);
  virtual void clicked() = 0;

 private:
  void drawDish(const FoodInfo& recipe) const;
  void btnBackClicked(engine::Object* sender, engine::ButtonEvent event);

  bool m_isEmpty = true;
  ListTap m_tap;
};
