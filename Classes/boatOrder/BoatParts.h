#pragma once

#include "parts/PartsPopup.h"

// The ten kinds of parts that the boat's upgrades take.
const PartTrade& boatParts();
// What the next level lacks.
MissingParts missingForBoat(int needed);
