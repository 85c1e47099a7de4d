/*
 * Asks how many pieces of one thing to sell and passes the number to a callback. After init, offer
 * has to fill in the card and picker before a confirmation can read an amount.
 */
#include "deco/StorageSale.h"

#include "common/AmountPicker.h"
#include "common/Text.h"

bool StorageSale::init(const std::string& name, engine::Callback<int> chosen) {
  m_chosen = chosen;
  if (!read("ccb/decoShop/sellPopup.ccbi",
            engine::Bindings().selector("confirmClicked", this, &StorageSale::confirmClicked)))
    return false;
  label("labelTitle")->setText(tr("{} 팔기", "Sell {}", name));
  return true;
}

void StorageSale::offer(engine::Node* card, int stored) {
  // With none left there is no range from 1 to pick from.
  if (stored < 1) return close();
  node("layerItem")->removeAllChildren();
  node("layerItem")->addChild(card);
  m_amount = engine::create<AmountPicker>(1, stored, AmountPicker::AROUND);
  node("layerAmount")->removeAllChildren();
  node("layerAmount")->addChild(m_amount);
}

void StorageSale::confirmClicked() {
  m_chosen(m_amount->amount());
}
