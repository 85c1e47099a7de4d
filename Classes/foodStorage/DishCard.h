#pragma once

#include "common/LayoutNodes.h"
#include "common/ListTap.h"
#include "cookbook/OrderMarks.h"
#include "engine/input/ListView.h"

// A card in a list of dishes: what it is, what a portion pays, and who has ordered it. Below that a list
// writes how many portions there are.
class DishCard : public engine::ListCell, protected LayoutNodes {
 public:
  static constexpr engine::Size SIZE{254, 280};
  // Each frame in which it is in sight: an order may come or go.
  virtual void process();

 protected:
  // Also anew, for another dish; without one the place is empty.
  bool drawCard(const FoodInfo* recipe);
  const FoodInfo* recipe() const { return m_recipe; }  // none on an empty place
  virtual void clicked() = 0;

 private:
  void drawDish() const;
  void btnBackClicked(engine::Object* sender, engine::ButtonEvent event);

  const FoodInfo* m_recipe = nullptr;
  OrderMarks m_marks;
  ListTap m_tap;
};
