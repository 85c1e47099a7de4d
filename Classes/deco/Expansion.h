#pragma once

#include "user/Payment.h"

class Shop;
struct ExpandInfo;

// Whether the floor is as large already.
bool isExpandedTo(const Shop& floor, const ExpandInfo& step);

// What the server calls that size.
int expansionNumber(const ExpandInfo& step);

// The player has chosen the floor's next size. They are told what it still takes, or asked whether they pay
// for it; a larger cafe, which also takes parts, has a popup of its own.
void offerExpansion(const ExpandInfo& step);

// Asks whether the player pays that for the size of the floor that is shown. The buyer hears when it is
// theirs.
void buyExpansion(const ExpandInfo& step, const Price& price, engine::Callback<> done = {});
