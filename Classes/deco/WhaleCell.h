#pragma once

#include "deco/DecoCell.h"

struct WhaleInfo;

// A whale that visits the restaurant: the baby, which grows with each meal, or one of its parents, which
// bring viroru.
class WhaleCell : public DecoCell {
 public:
  bool init(const WhaleInfo* kind);
};
