#pragma once

#include "collection/CollectionShop.h"
#include "deco/DecoCell.h"

// One thing that the player collects. Its button sells it, or buys it back.
class CollectionShopItemInfo : public DecoCell {
 public:
  bool init(CollectionShop* shop, rules::Good good);

 private:
  void drawCount() const;
  // "4/10", with a gauge.
  void drawCountOf(int most) const;
  void onButtonClicked() override;
  void infoTapped() override;
  void openTrade();

  engine::Weak<CollectionShop> m_shop;
  rules::Good m_good = rules::NOTHING;
};
