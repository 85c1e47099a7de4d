#pragma once

#include "common/Popup.h"
#include "pantry/PantryManager.h"

class AmountPicker;
class Pantry;

// Throws units of an ingredient away, to make room: as many as the player says.
class PantryItemRemove : public Popup {
 public:
  bool init(Pantry* window, const PantryInfo& stored);

 private:
  void removeClicked();
  void removePantryItem();
  void onRemovePantryItemCompleted();

  engine::Weak<Pantry> m_window;
  PantryInfo m_stored;
  std::string m_name;
  engine::Weak<AmountPicker> m_amount;
};
