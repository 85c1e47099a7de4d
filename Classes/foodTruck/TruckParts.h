#pragma once

#include "parts/PartsPopup.h"

// The three kinds of parts that the truck's levels take.
const PartTrade& truckParts();
// What the next level lacks.
MissingParts missingForTruck(int needed);
