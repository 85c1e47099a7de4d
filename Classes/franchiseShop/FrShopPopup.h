#pragma once

#include "shop/BubblePopup.h"

class FranchiseShop;

// The bubble beside the clubhouse: its club, or another skin.
class FrShopPopup : public BubblePopup {
 public:
  bool init(FranchiseShop* house);

 private:
  void detailClicked();
  void skinClicked();

  engine::Ref<FranchiseShop> m_house;
};
