#pragma once

#include "common/ListTap.h"
#include "cookbook/FoodInfo.h"
#include "engine/base/Listener.h"
#include "engine/input/Button.h"
#include "engine/input/ListView.h"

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

// One recipe in a cook book's list: the dish with its stars, who has ordered it, or why it is locked.
class CookBookItemInfo : public engine::ListCell {
 public:
  static constexpr engine::Size SIZE{254, 280};

  // Once for each cell. Seasonal recipes have no chef.
  void drawFoodInfo(ICookBook* book, FoodInfo* food, const ChefInfo* chef);
  void deselected();

 private:
  void select();
  void btnBackClicked(engine::Object* sender, engine::ButtonEvent event);
  void onButtonClicked();

  engine::Listener<ICookBook> m_book;
  engine::Ref<FoodInfo> m_food;
  RecipeLocks m_locks;
  engine::Weak<engine::Button> m_btnBack;
  ListTap m_tap;
};
