#pragma once

#include "deco/DecoCell.h"
#include "videoAd/FreeViroruShop.h"

// What one video can bring. It is grey while that is of no use, or when all of the day's have been watched.
class FreeViroruItemInfo : public DecoCell {
 public:
  // By rules::VIDEO_GOODS.
  bool init(FreeViroruShop* shop, int type);

 private:
  void onButtonClicked() override;

  engine::Weak<FreeViroruShop> m_shop;
  rules::Good m_good = rules::NOTHING;  // none while it can't be had
};
