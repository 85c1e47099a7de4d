#include "deco/StorageSale.h"

#include "Kelpmoor.h"
#include "common/AmountPicker.h"
#include "common/Text.h"
#include "deco/OwnedItemCell.h"
#include "deco/Storage.h"
#include "shop/StorageManager.h"

bool StorageSale::init(Storage* window, ItemInfo* item) {
  m_window = window;
  m_item = item;
  if (!read("ccb/decoShop/sellPopup.ccbi",
            engine::Bindings().selector("confirmClicked", this, &StorageSale::confirmClicked)))
    return false;
  label("labelTitle")->setText(tr("{} 팔기", "Sell {}", item->getName()));
  refresh();
  return true;
}

void StorageSale::refresh() {
  const int stored = m_kelpmoor->storageManager->getCnt(m_item->kind, m_item->itemId, m_item->grade);
  if (stored == 0) return close();
  node("layerItem")->removeAllChildren();
  node("layerItem")->addChild(engine::create<OwnedItemCell>(m_item, stored));
  m_amount = engine::create<AmountPicker>(1, stored);
  node("layerAmount")->removeAllChildren();
  node("layerAmount")->addChild(m_amount);
}

void StorageSale::confirmClicked() {
  m_window->askToSell(m_item, m_amount->amount());
}
