#pragma once

#include "common/CardScreen.h"
#include "common/Tabs.h"
#include "rules/Goods.h"

// All that the player collects, with how much of it there is. Parts and coupons are sold here, and magic
// things are bought back.
class CollectionShop : public CardScreen {
 public:
  // Where the player was last, or at the page with that.
  bool init();
  bool init(rules::Good good);
  void closeClicked() override;
  // There is more or less of something.
  void refresh() { refreshCards(); }

 private:
  engine::ListCell* makeCard(int index) override;
  void InitCategory(int page);
  void categoryClicked(int page);
  void savePosition() const;

  engine::Ref<Tabs> m_tabs;
};

// From the popup of an upgrade to the parts that it takes.
void showParts(Popup* upgrade, rules::Good part);
