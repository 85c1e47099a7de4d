#pragma once

#include "deco/ItemInfo.h"

// Another one like that, which may be an entry of the catalogue: an object of the class that its kind asks
// for, with the values from there, and turned the same way. Ovens and counters come with who works there, who
// always look to the same side at first.
ItemInfo* newItem(Shop* shop, const ItemInfo& like, int grade);
