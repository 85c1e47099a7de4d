#pragma once

#include "parts/PartsPopup.h"

// The parts that the pantry's levels take.
const PartTrade& pantryParts();
// What the next level lacks, for the popup that sells it.
MissingParts missingForPantry(int needed);
