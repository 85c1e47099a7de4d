#pragma once

#include "rules/Goods.h"

// Some rewards are a part of something that the player still completes: a recipe, a vehicle. Draws one of the
// kinds that are missing; NOTHING when there is none.
//
//   drawPart(rules::TRUCK_PART)
rules::Good drawPart(rules::Good part);
// Only sometimes, with so many chances out of 500.
rules::Good drawPart(rules::Good part, int chances);
