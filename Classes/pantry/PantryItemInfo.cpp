/*
 * Draws the card of one ingredient and opens PantryItemRemove for it on a tap. The list uses cards
 * again for other ingredients, so drawing starts by removing the old content. The card keeps its
 * own copy of the stored record for the tap.
 */
#include "pantry/PantryItemInfo.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "pantry/Pantry.h"
#include "pantry/PantryItemRemove.h"
#include "shop/ShopInfoManager.h"

void PantryItemInfo::drawPantryInfo(Pantry* window, const PantryInfo& stored) {
  m_window = window;
  m_stored = stored;
  removeAllChildren();
  setSize(SIZE);
  const IngredientInfo* ingredient =
      m_kelpmoor->shopInfoManager->getIngredientInfo(stored.shelfId, stored.foodId);
  // An ingredient that the shop doesn't know leaves an empty card, which has its size already.
  if (!ingredient ||
      !readBelow(this, "ccb/pantry/pantryItem.ccbi",
                 engine::Bindings().selector("btnBackClicked", this, &PantryItemInfo::btnBackClicked)))
    return;
  sprite("sprPicture")->setPicture(ingredient->file);
  label("labelName")->setText(tr(ingredient->name.c_str(), ingredient->name2.c_str()));
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Center, 115, 92, stored.cnt,
                                     node("layerNumber"));
}

void PantryItemInfo::btnBackClicked(engine::Object* sender, engine::ButtonEvent event) {
  // The tap hears each event first, even when the window is gone; without a window nothing opens.
  if (!m_tap.hear(sender, event) || !m_window) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopupOver<PantryItemRemove>(m_window, m_window.get(), m_stored);
}
