#pragma once

#include "common/Popup.h"

struct WhaleInfo;

// Tells in the decoration shop what a kind of whale brings.
class WhaleHelp : public Popup {
 public:
  bool init(const WhaleInfo* kind);

 private:
  void drawGifts(int kind) const;
};
