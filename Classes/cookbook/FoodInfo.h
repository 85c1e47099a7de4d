#pragma once

#include <string>

#include "engine/base/Object.h"

// A recipe, or a dish made from it. A dish on a table is a copy of the recipe whose quantity is what is left.
class FoodInfo : public engine::Object {
 public:
  int category = 0;  // the cook book: the chef's, or a seasonal set's
  int id = 0;
  int floor = 0;
  int level = 0;
  int quantity = 0;         // portions
  std::string name, name2;  // Korean, English
  std::string picture;
};
