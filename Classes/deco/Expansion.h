#pragma once

#include "engine/base/Object.h"

class Request;
class Shop;
struct ExpandInfo;

// Whether the floor is as large already.
bool isExpandedTo(const Shop& floor, const ExpandInfo& step);

// The player has chosen the floor's next size. They are told what it still takes, or asked whether they pay
// for it.
void offerExpansion(const ExpandInfo& step);
