#pragma once

#include "cookbook/FoodInfo.h"
#include "cookbook/OrderMarks.h"
#include "cookbook/RecipeCell.h"
#include "engine/base/Listener.h"

class CookBookItemInfo;

// The cook book in whose list the cells stand.
class ICookBook {
 public:
  virtual ~ICookBook() = default;
  virtual const FoodInfo* getSelectedFood() const = 0;
  // The player has chosen the recipe.
  virtual void foodSelected(FoodInfo* food) = 0;
  // Which cell shows the chosen one; the cell before it is to be `deselected`.
  virtual void setItemInfo(CookBookItemInfo* cell) = 0;
  // The player wants to know about a recipe that is locked.
  virtual void showFoodHelp(FoodInfo* food, RecipeLocks locks) = 0;
};

// One recipe of an oven in its cook book's list. It also shows who has ordered the dish.
class CookBookItemInfo : public RecipeCell {
 public:
  // Once for each cell. Seasonal recipes have no chef.
  void drawFoodInfo(ICookBook* book, FoodInfo* food, const ChefInfo* chef);
  void deselected() const;
  // Each frame in which it is in sight: who wants the dish, and how many portions are ready.
  void drawOrders();

 private:
  void select();
  void onButtonClicked() override;

  void drawLock(const ChefInfo& chef) const;
  void drawCouponLock(int line) const;
  void drawMasterLock(int line) const;

  engine::Listener<ICookBook> m_book;
  engine::Ref<FoodInfo> m_food;
  RecipeLocks m_locks;
  OrderMarks m_marks;
};
