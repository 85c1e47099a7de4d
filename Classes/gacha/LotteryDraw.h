#pragma once

#include <vector>

#include "user/Rewards.h"

// What comes out of the lottery machine at one press. Among several prizes each kind comes once at most; only
// gold, plain side dishes and those of the middle grade come again. The cafe's parts are for who has all
// recipe pieces.
std::vector<Reward> drawLottery(int machineLevel, int draws, bool withCafeParts);

// One that is celebrated.
bool isSpecial(const Reward& prize);
