#pragma once

#include "common/LayoutNodes.h"
#include "common/ListTap.h"
#include "engine/input/ListView.h"
#include "pantry/PantryManager.h"

class Pantry;

// One ingredient in the pantry's window. A tap offers to throw some of it away.
class PantryItemInfo : public engine::ListCell, LayoutNodes {
 public:
  static constexpr engine::Size SIZE{230, 270};

  // Also anew, for another one.
  void drawPantryInfo(Pantry* window, const PantryInfo& stored);

 private:
  void btnBackClicked(engine::Object* sender, engine::ButtonEvent event);

  engine::Weak<Pantry> m_window;
  PantryInfo m_stored;
  ListTap m_tap;
};
