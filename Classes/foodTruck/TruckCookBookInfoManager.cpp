/*
 * Reads the truck's recipes from their data file into a list and finds them there by position.
 */
#include "foodTruck/TruckCookBookInfoManager.h"

#include "shop/DataFile.h"

TruckCookBookInfoManager::TruckCookBookInfoManager() {
  const DataFile file("cook/truck_food_info.xml");
  for (const pugi::xml_node& node : file.child("foodInfo").children("food")) {
    const auto number = [&node](const char* name) { return node.attribute(name).as_int(); };
    auto* food = engine::make<TruckFoodInfo>();
    food->id = number("foodId");
    food->level = number("level");
    food->cost = number("gold");
    food->price = number("price");
    food->sec = number("sec");
    food->quantity = number("quantity");
    food->name = node.attribute("name").value();
    food->name2 = node.attribute("name2").value();
    food->file = node.attribute("file").value();
    foods.emplace_back(food);
  }
}

// The id serves as an index and is not compared with the foodId that was read, so the rows must
// stand in id order from 0. An id outside the list gives null.
TruckFoodInfo* TruckCookBookInfoManager::getFoodInfo(int id) const {
  return id >= 0 && id < std::ssize(foods) ? foods[id].get() : nullptr;
}
