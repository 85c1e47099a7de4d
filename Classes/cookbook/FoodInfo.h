#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Object.h"
#include "fooddeco/FoodDecoItemInfo.h"

class FoodTable;

// What a dish shares with its recipe.
struct DishValues {
  int category = 0;  // the cook book: the chef's, or a seasonal set's
  int id = 0;
  int floor = 0;
  int level = 0;
  int sec = 0;       // cooking time
  int quantity = 0;  // portions
  int cookingCnt = 0;
  int grade = 1;            // stars for cooking it often, 0 to 6
  std::string name, name2;  // Korean, English
  std::string picture;
};

// A recipe, or a dish made from it. A dish on a table is a copy of the recipe whose quantity is what is left.
class FoodInfo : public engine::Object, public DishValues {
 public:
  // A dish: without the recipe's level and side dishes.
  FoodInfo* clone() const;
  // After a change of the number of cookings.
  void setGrade();
  // What one cooking brings, with the help of a pet.
  int getAddedQuantity() const;

  int foodLevel = 0;                                      // bought for the recipe, 0 for none
  std::vector<engine::Ref<FoodDecoItemInfo>> sideDishes;  // on the recipe's plate, the lowest first
  engine::Weak<FoodTable> table;                          // where the dish stands
};

// The stars for so many cookings.
int gradeOfCookings(std::int64_t count);
