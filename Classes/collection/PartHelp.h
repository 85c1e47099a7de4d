#pragma once

#include "common/Popup.h"
#include "rules/Goods.h"

// Where something that the player collects comes from, and what it is good for.
class PartHelp : public Popup {
 public:
  bool init(rules::Good good);
};
