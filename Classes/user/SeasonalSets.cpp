/*
 * Replaces a player's list of seasonal sets with those in the server's XML; without an
 * eventFoodList it ends up empty.
 */
#include "user/SeasonalSets.h"

#include <string>

#include "network/XmlReader.h"

void readSeasonalRecipes(const pugi::xml_node& player, std::vector<engine::Ref<EventFoodInfo>>& sets) {
  sets.clear();
  for (const pugi::xml_node& node : player.child("eventFoodList").children("eventFood")) {
    auto* set = engine::make<EventFoodInfo>();
    xml::read(node, "type", set->type);
    // Names count from 1, arrays from 0: slot 0 is read from recipeOn1, recipeBuy1 and item1.
    for (std::size_t i = 0; i < set->item.size(); ++i) {
      const std::string number = std::to_string(i + 1);
      xml::read(node, ("recipeOn" + number).c_str(), set->recipeOn[i]);
      xml::read(node, ("recipeBuy" + number).c_str(), set->recipeBuy[i]);
      xml::read(node, ("item" + number).c_str(), set->item[i]);
    }
    sets.emplace_back(set);
  }
}
