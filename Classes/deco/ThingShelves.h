#pragma once

#include <functional>
#include <vector>

#include "deco/DecoWindow.h"
#include "deco/ItemInfo.h"

class InteriorInfo;

// The tabs for things that are the player's, in the storage or on the floor: the shop's, without what isn't a
// thing.
struct ThingShelves {
  std::function<std::vector<DecoEntry>(DecoKind)> entries;
  std::function<bool(DecoKind)> isNew = [](DecoKind) { return false; };
  bool hasScenery = true;  // the first floor's

  std::vector<DecoTab> tabs() const;

 private:
  DecoTab tab(const char* caption, std::vector<std::pair<DecoKind, const char*>> shelves) const;
};

// One of them, as it would stand on the floor that is shown.
engine::Ref<ItemInfo> itemOf(const InteriorInfo& owned);
