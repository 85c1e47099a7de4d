#pragma once

#include "deco/DecoWindow.h"
#include "deco/ItemInfo.h"

class StorageCell;

// What the player has put away, or was given: it goes back to the floor, or is sold.
class Storage : public DecoWindow {
 public:
  bool init();
  void closeClicked() override;

  // Of one card at a time the player sees what can be done with it; tapped again, of none.
  void choose(StorageCell* card);
  // Of several pieces the player says how many.
  void offerToSell(ItemInfo* item);
  void askToSell(ItemInfo* item, int count);

 protected:
  void listChanged() override;

 private:
  std::vector<DecoTab> tabs();
  std::vector<DecoEntry> entriesOf(DecoKind kind);
  void sell();
  void onUpdateStorageCompleted();

  engine::Weak<StorageCell> m_chosen;
  engine::Ref<ItemInfo> m_sold;
  int m_count = 0;  // of that one
};
