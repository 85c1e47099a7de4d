#pragma once

#include "common/LayoutNodes.h"
#include "engine/input/ListView.h"

struct Reward;

// One thing that the helper has brought.
class SocialHelperItem : public engine::ListCell, LayoutNodes {
 public:
  static constexpr engine::Size SIZE{360, 280};

  void drawItemInfo(const Reward& item);
};
