#pragma once

#include "deco/DecoCell.h"
#include "shop/CatalogueRecords.h"

// A pack of gift cards, which the phone's store sells for money.
class GiftCardCell : public DecoCell {
 public:
  bool init(const GiftCardPack& pack);

 protected:
  void onButtonClicked() override;

 private:
  GiftCardPack m_pack;
};
