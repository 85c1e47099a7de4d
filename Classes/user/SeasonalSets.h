#pragma once

#include <vector>

#include "user/EventFoodInfo.h"

namespace pugi {
class xml_node;
}

// The sets of seasonal recipes that a player has, as an answer tells them.
void readSeasonalRecipes(const pugi::xml_node& player, std::vector<engine::Ref<EventFoodInfo>>& sets);
