#pragma once

#include "parts/PartsPopup.h"

struct ExpandInfo;

// The parts that the ingredient store's shelves take, and a larger cafe.
const PartTrade& storeParts();
// What the shelf's next level lacks, or a larger cafe, for the popup that sells it.
MissingParts missingForShelf(int shelf, int needed);
MissingParts missingForExpansion(const ExpandInfo& step);
