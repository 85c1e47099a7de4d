#pragma once

#include "parts/PartsPopup.h"

// The parts that the ingredient store's shelves take, and a larger cafe.
const PartTrade& storeParts();
// What the shelf's next level lacks, for the popup that sells it.
MissingParts missingForShelf(int shelf, int needed);
