/*
 * Lets the player choose how many units of an ingredient to throw away. After the question is
 * confirmed, the units leave PantryManager, the request goes out, and its completion refreshes the
 * pantry's window and closes this popup. The record is a copy, so the list may change meanwhile.
 */
#include "pantry/PantryItemRemove.h"

#include "Kelpmoor.h"
#include "common/AmountPicker.h"
#include "common/QtGraphics.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "network/Request.h"
#include "pantry/Pantry.h"
#include "shop/ShopInfoManager.h"

bool PantryItemRemove::init(Pantry* window, const PantryInfo& stored) {
  m_window = window;
  m_stored = stored;
  const IngredientInfo* ingredient =
      m_kelpmoor->shopInfoManager->getIngredientInfo(stored.shelfId, stored.foodId);
  if (!ingredient ||
      !read("ccb/pantry/pantry_item_remove.ccbi",
            engine::Bindings().selector("removeClicked", this, &PantryItemRemove::removeClicked)))
    return false;
  m_name = tr(ingredient->name.c_str(), ingredient->name2.c_str());
  label("labelTitle")->setText(tr("{}{을} 버리시겠어요?", "Throw away {}?", m_name));
  sprite("sprPicture")->setPicture(ingredient->file);
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Left, 590, 455, stored.cnt,
                                     node("layerNumber"));
  m_amount = engine::create<AmountPicker>(1, stored.cnt, AmountPicker::AROUND);
  node("layerCnt")->addChild(m_amount);
  // With a single unit there is nothing to choose, so the picker is hidden, but the amount is
  // still read from it.
  node("layerCnt")->setVisible(stored.cnt > 1);
  return true;
}

void PantryItemRemove::removeClicked() {
  // The English text takes its arguments in reverse: a name of "Flour" and an amount of 3 give
  // "Throw away 3 x Flour?".
  askPlayer(tr("{} {}개를 버리시겠어요?", "Throw away {1} x {0}?", m_name, m_amount->amount()), this,
            &PantryItemRemove::removePantryItem);
}

// The request tells what is left.
void PantryItemRemove::removePantryItem() {
  PantryManager& pantry = *m_kelpmoor->pantryManager;
  // This must come before the request is built. Of 10 units with 4 thrown away, the request
  // carries a cnt of 4 and a state with 6; the other way round the state would still say 10.
  pantry.minusIngredient(m_stored.shelfId, m_stored.foodId, m_amount->amount());
  askServer(pantry.removePantryItem(m_stored.shelfId, m_stored.foodId, m_amount->amount()), this,
            &PantryItemRemove::onRemovePantryItemCompleted);
}

void PantryItemRemove::onRemovePantryItemCompleted() {
  if (m_window) m_window->refreshPantryList();
  close();
}
