#pragma once

struct PartTrade;

// The ten kinds of parts that the boat's upgrades take.
const PartTrade& boatParts();
