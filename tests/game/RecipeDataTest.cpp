#include <gtest/gtest.h>

#include <map>
#include <string>

#include "app/Options.h"
#include "pugixml.hpp"
#include "tests/Folders.h"

namespace {

pugi::xml_document read(const std::string& file) {
  pugi::xml_document document;
  EXPECT_TRUE(document.load_file((SOURCE_DIR + "/assets/info/" + file).c_str())) << file;
  return document;
}

// Whoever chooses a dish by its card gets that one, and earns with it.
TEST(RecipeDataTest, EveryDishHasItsOwnNameAndPicture) {
  for (const char* value : {"name", "name2", "file"}) {
    std::map<std::string, std::string> seen;
    for (const char* file : {"food_info", "food_info2", "truck_food_info", "social_food_info"}) {
      const pugi::xml_document book = read("cook/" + std::string(file) + ".xml");
      for (const pugi::xml_node dish : book.first_child().children("food")) {
        const std::string name = dish.attribute("name2").value();
        const auto [same, isNew] = seen.emplace(dish.attribute(value).value(), name);
        EXPECT_TRUE(isNew) << name << " has the " << value << " of " << same->second;
        EXPECT_GT(dish.attribute("price").as_int(), dish.attribute("gold").as_int()) << name;
      }
    }
  }
}

// What is sold from where it cooks: the next recipe is dearer, takes longer and gives more.
TEST(RecipeDataTest, AStallsNextRecipeIsTheBetterOne) {
  for (const char* file : {"truck_food_info", "social_food_info"}) {
    const pugi::xml_document book = read("cook/" + std::string(file) + ".xml");
    for (pugi::xml_node dish = book.first_child().child("food"), next; (next = dish.next_sibling("food"));
         dish = next)
      for (const char* value : {"gold", "price", "sec", "quantity"})
        EXPECT_GT(next.attribute(value).as_int(), dish.attribute(value).as_int())
            << next.attribute("name2").value() << ": " << value;
  }
  // The popup of the truck's next level shows the two that come with it.
  for (const pugi::xml_node dish : read("cook/truck_food_info.xml").first_child().children("food"))
    EXPECT_EQ(dish.attribute("level").as_int(), dish.attribute("foodId").as_int() / 2 + 1);
}

}  // namespace
