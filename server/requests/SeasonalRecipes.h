#pragma once

#include "Classes/rules/SeasonalRecipes.h"

namespace server {

struct Exchange;

// The player has mastered it: its reward lies in the mailbox, once.
void rewardMastery(Exchange& exchange, rules::SeasonalRecipe recipe);

}  // namespace server
