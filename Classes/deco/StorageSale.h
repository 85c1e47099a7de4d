#pragma once

#include "common/Popup.h"

class AmountPicker;
class ItemInfo;
class Storage;

// The player says how many pieces of a thing to sell, as often as there are some left.
class StorageSale : public Popup {
 public:
  bool init(Storage* window, ItemInfo* item);
  // Some were sold.
  void refresh();

 private:
  void confirmClicked();

  engine::Weak<Storage> m_window;
  engine::Ref<ItemInfo> m_item;
  engine::Weak<AmountPicker> m_amount;
};
