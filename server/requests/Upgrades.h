#pragma once

#include <cstdint>
#include <pugixml.hpp>
#include <string>

#include "Classes/rules/Goods.h"
#include "Classes/rules/Upgrades.h"
#include "server/Records.h"
#include "server/Row.h"

namespace server {

// Begins the next step of what there is only one of, such as a vehicle.
void raiseLevel(Exchange& exchange, rules::UpgradeCategory category);

// The reputation that a level brings.
std::int64_t reputationOfLevel(const Game& game, rules::UpgradeCategory category, std::int64_t item,
                               std::int64_t level);

// So many parts of each kind the levels take that are still to come. One that is being built has its parts.
std::int64_t partsAhead(const Exchange& exchange, rules::UpgradeCategory category, std::int64_t item);
// How many more of that part a vehicle's take than the player has. What is broken takes none.
std::int64_t missingParts(const Exchange& exchange, rules::UpgradeCategory category, rules::Good part);

// Pays for a boost of what the key names in a text of levels.
void startBoost(Exchange& exchange, std::string levelText, Records::Key key);

// What is cooking gets done four times as fast while a boost lasts that begins now.
void hurry(pugi::xml_node cooking, std::int64_t now);

}  // namespace server
