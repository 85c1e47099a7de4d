#pragma once

#include "shop/BubblePopup.h"

// The bubble beside a station or a pet house: what it is there for, or another skin.
class SkinPopup : public BubblePopup {
 public:
  // `detail` opens the thing's own screen.
  bool init(ItemInfo* thing, engine::Callback<> detail);

 private:
  void detailClicked();
  void skinClicked();

  engine::Ref<ItemInfo> m_thing;
  engine::Callback<> m_detail;
};
