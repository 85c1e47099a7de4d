#pragma once

#include "deco/ItemInfo.h"

// An object of the class that the kind asks for, with its values from the catalogue. Ovens and counters come
// with who works there.
ItemInfo* newItem(Shop* shop, DecoKind kind, int id, int grade);
