#pragma once

#include <string>

#include "common/Popup.h"

// Tells the player that a legendary recipe can be cooked from now on.
class LegendRecipeOpen : public Popup {
 public:
  // The recipe's name in the player's language, and its picture.
  bool init(const std::string& name, const std::string& picture);
};

// In a quiet moment the player hears that a line's legendary recipe is open, or its master's.
void setLegendRecipeOpen(int line);
void addMasterRecipeOpen(int line);
