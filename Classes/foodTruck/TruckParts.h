#pragma once

struct PartTrade;

// The three kinds of parts that the truck's levels take.
const PartTrade& truckParts();
