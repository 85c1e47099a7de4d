#pragma once

#include "deco/DecoWindow.h"
#include "deco/ItemInfo.h"

// What the player has put away, or was given: it goes back to the floor, or is sold.
class Storage : public DecoWindow {
 public:
  bool init();
  void closeClicked() override;

  // Of several pieces the player says how many.
  void offerToSell(ItemInfo* item);

 protected:
  void listChanged() override;

 private:
  std::vector<DecoTab> tabs();
  std::vector<DecoEntry> entriesOf(DecoKind kind);
  void showSale();
  void askToSell(int count);
  void updateStorage();
  void onUpdateStorageCompleted();

  engine::Ref<ItemInfo> m_sold;
  int m_count = 0;  // of that one
};
