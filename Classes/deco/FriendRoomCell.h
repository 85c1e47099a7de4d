#pragma once

#include "deco/DecoCell.h"
#include "deco/ItemInfo.h"

// Room for five more friends. One step after the other is for sale.
class FriendRoomCell : public DecoCell {
 public:
  bool init(ItemInfo* step);

 protected:
  void onButtonClicked() override;

 private:
  void onBuyFriendExpansionCompleted();

  engine::Ref<ItemInfo> m_step;
};
