#pragma once

#include <string>

#include "common/Popup.h"

// Tells the player that a legendary recipe can be cooked from now on.
class LegendRecipeOpen : public Popup {
 public:
  // The recipe's name in the player's language, and its picture.
  bool init(const std::string& name, const std::string& picture);
};
