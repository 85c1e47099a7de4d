#pragma once

#include "common/Popup.h"

class AmountPicker;
class ItemInfo;
class Request;

// Whether gold raises it. Staff, and what has a part to play, have levels instead.
bool hasGrades(const ItemInfo& item);

// Raises the grade of what stands on the floor: its next star, the reputation that this brings, and the
// price. A piece that was tapped there can be raised again and again. Of a friend's piece it tells what it
// is.
class DecoUpgrade : public Popup {
 public:
  // One on the floor itself, or of so many pieces like this one the player says how many.
  bool init(ItemInfo* item, int most);
  void process() override;

 private:
  void drawItem();
  bool canRaise() const;
  int amount() const;
  int price() const;
  int gain() const;  // of reputation, by each piece
  void drawEffects() const;
  void goldClicked();
  Request* sendUpgrade();
  void onUpgradeCompleted();

  engine::Ref<ItemInfo> m_item;
  engine::Weak<AmountPicker> m_amount;
  int m_most = 1;
  int m_grade = 0;  // theirs, and the one that they get
  int m_next = 0;
  int m_shownPrice = 0;  // follows the amount
  int m_raised = 0;      // pieces, on their way to the server
};
