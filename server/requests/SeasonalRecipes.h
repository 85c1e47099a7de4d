#pragma once

#include "Classes/rules/SeasonalRecipes.h"

namespace server {

class Player;

// The player has mastered it: its reward lies in the mailbox, once.
void rewardMastery(Player& player, rules::SeasonalRecipe recipe);

}  // namespace server
