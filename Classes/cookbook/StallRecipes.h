#pragma once

#include <iterator>
#include <vector>

#include "engine/base/Object.h"
#include "shop/DataFile.h"

// All that a stall can cook, as a data file lists it. A dish's id is its place in the list.
template <class Recipe>
class StallRecipes : public engine::Object {
 public:
  explicit StallRecipes(const char* name) {
    const DataFile file(name);
    for (const pugi::xml_node& listed : file.child("foodInfo").children("food"))
      addFoodInfo(engine::make<Recipe>())->read(listed);
  }

  Recipe* addFoodInfo(Recipe* food) { return foods.emplace_back(food); }

  Recipe* getFoodInfo(int id) const { return id >= 0 && id < std::ssize(foods) ? foods[id].get() : nullptr; }

  std::vector<engine::Ref<Recipe>> foods;
};
