/*
 * Offers two ways on from a thing's bubble, its own screen or its skins, and closes the bubble
 * before either opens.
 */
#include "challenge/SkinPopup.h"

#include "challenge/SkinShop.h"
#include "deco/ItemInfo.h"

bool SkinPopup::init(ItemInfo* thing, engine::Callback<> detail) {
  m_thing = thing;
  m_detail = detail;
  return readBubble("ccb/franchise/frShopPopup.ccbi",
                    engine::Bindings()
                        .selector("detailClicked", this, &SkinPopup::detailClicked)
                        .selector("skinClicked", this, &SkinPopup::skinClicked),
                    *thing);
}

void SkinPopup::detailClicked() {
  close();
  // The callback is a member, so this object has to outlive close().
  m_detail();
}

void SkinPopup::skinClicked() {
  close();
  openPopup<SkinShop>(m_thing);
}
