#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Object.h"
#include "fooddeco/FoodDecoItemInfo.h"

namespace engine {
class Node;
}
class CookingInfo;
class FoodTable;

// What a dish shares with its recipe.
struct DishValues {
  int category = 0;  // the cook book: the chef's, or a seasonal set's
  int id = 0;
  int floor = 0;
  int level = 0;
  int price = 0;     // gold, for one portion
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
  // A cooking of this recipe is done: reports it.
  void addCookingCnt(CookingInfo* /*cooking*/, const std::string& /*chefName*/) {}
  // One portion, in the player's restaurant or the visited one.
  int getPrice(bool /*visited*/) const { return price; }
  // The plate's lower edge stands at the point.
  void drawSmallFood(int x, int y, engine::Node* layer, bool withSideDishes = false) const;

  int foodLevel = 0;                                      // bought for the recipe, 0 for none
  std::vector<engine::Ref<FoodDecoItemInfo>> sideDishes;  // on the recipe's plate, the lowest first
  int reserved = 0;                                       // portions promised to guests
  engine::Weak<FoodTable> table;                          // where the dish stands
};

// The stars for so many cookings.
int gradeOfCookings(std::int64_t count);
