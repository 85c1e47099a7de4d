/*
 * Checks the XML files below assets/info for mistakes that would otherwise show up only in play,
 * such as two dishes with one picture or a dearer recipe that gives less. The files are read
 * straight from the source folder, without starting the game. Each test walks the nodes and names
 * the offending entry in its message, so one run lists many mistakes at once.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <regex>
#include <set>
#include <string>
#include <tuple>

#include "app/Options.h"
#include "pugixml.hpp"
#include "tests/Folders.h"

namespace {

// An unreadable file is reported here and gives an empty document, so the callers' loops simply
// find nothing in it.
pugi::xml_document read(const std::string& file) {
  pugi::xml_document document;
  EXPECT_TRUE(document.load_file((SOURCE_DIR + "/assets/info/" + file).c_str())) << file;
  return document;
}

// Whoever chooses a dish by its card gets that one, and earns with it.
TEST(RecipeDataTest, EveryDishHasItsOwnNameAndPicture) {
  for (const char* value : {"name", "name2", "file"}) {
    // One map serves all four books, so a truck dish may not share its name or picture with a dish
    // of the restaurant either.
    std::map<std::string, std::string> seen;
    for (const char* file : {"food_info", "food_info2", "truck_food_info", "social_food_info"}) {
      const pugi::xml_document book = read("cook/" + std::string(file) + ".xml");
      for (const pugi::xml_node dish : book.first_child().children("food")) {
        const std::string name = dish.attribute("name2").value();
        // The first owner of a value stays in the map when a second one comes, which is why the
        // message can name both dishes.
        const auto [same, isNew] = seen.emplace(dish.attribute(value).value(), name);
        EXPECT_TRUE(isNew) << name << " has the " << value << " of " << same->second;
        EXPECT_GT(dish.attribute("price").as_int(), dish.attribute("gold").as_int()) << name;
      }
    }
  }
}

// So it is with everything else in the data: ingredients, side dishes, clothes, missions.
TEST(InfoDataTest, EverythingHasItsOwnNameAndLookInItsList) {
  static const std::regex names("name2?|title2?"), looks("png|.*[.](png|ccbi)");
  int things = 0;
  for (const auto& file : std::filesystem::recursive_directory_iterator(SOURCE_DIR + "/assets/info")) {
    if (file.path().extension() != ".xml") continue;
    pugi::xml_document data;
    ASSERT_TRUE(data.load_file(file.path().c_str())) << file.path();
    // The parent is part of the key: the same name may appear in two lists, but not twice in one.
    std::set<std::tuple<pugi::xml_node, std::string, std::string>> seen;
    const auto look = [&](const pugi::xml_node& thing, const std::string& name, const std::string& value) {
      const bool isOwn =
          std::regex_match(name, names) || std::regex_match(name, looks) || std::regex_match(value, looks);
      if (!isOwn || value.empty()) return;
      ++things;
      EXPECT_TRUE(seen.emplace(thing.parent(), name, value).second)
          << file.path().filename() << ": two things have the " << name << " " << value;
    };
    for (const pugi::xpath_node& found : data.select_nodes("//*")) {
      const pugi::xml_node thing = found.node();
      for (const pugi::xml_attribute value : thing.attributes()) look(thing, value.name(), value.value());
      // An element that holds nothing but text is treated like an attribute of the thing around
      // it; one with deeper contents is visited as a thing of its own.
      for (const pugi::xml_node value : thing.children())
        if (!value.first_child().first_child()) look(thing, value.name(), value.text().get());
    }
  }
  // Without this the test would also pass if the folder were empty or the patterns matched
  // nothing.
  EXPECT_GT(things, 2000);
}

// What is sold from where it cooks: the next recipe is dearer, takes longer and gives more.
TEST(RecipeDataTest, AStallsNextRecipeIsTheBetterOne) {
  for (const char* file : {"truck_food_info", "social_food_info"}) {
    const pugi::xml_document book = read("cook/" + std::string(file) + ".xml");
    // Compares neighbours in file order, so the order of the entries in the file matters. The last
    // dish has no next one and ends the loop.
    for (pugi::xml_node dish = book.first_child().child("food"), next; (next = dish.next_sibling("food"));
         dish = next)
      for (const char* value : {"gold", "price", "sec", "quantity"})
        EXPECT_GT(next.attribute(value).as_int(), dish.attribute(value).as_int())
            << next.attribute("name2").value() << ": " << value;
  }
  // The popup of the truck's next level shows the two that come with it.
  const pugi::xml_document truck = read("cook/truck_food_info.xml");
  for (const pugi::xml_node dish : truck.first_child().children("food"))
    EXPECT_EQ(dish.attribute("level").as_int(), dish.attribute("foodId").as_int() / 2 + 1);
}

}  // namespace
