/*
 * One cell of the skin shop: it draws the thing in a given skin and shows whether that skin is
 * owned and worn. Taps are passed on to the shop, which asks the server and then has its cells
 * refreshed.
 */
#include "challenge/SkinItem.h"

#include "Kelpmoor.h"
#include "challenge/SkinShop.h"
#include "common/QtGraphics.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "rules/Skins.h"

bool SkinItem::init(SkinShop* shop, int skin) {
  m_shop = shop;
  m_skin = skin;
  if (!read("ccb/challenge/skinShopItem.ccbi")) return false;
  label("labelName")->setText(shop->nameOf(skin));
  button("btnDiamond")
      ->setHandler(engine::ButtonCallback(this, &SkinItem::diamondClicked), engine::ALL_BUTTON_EVENTS);
  drawPrice("sprDiamond", rules::THING_SKIN.price.count);
  drawPicture();
  refreshItem();
  return true;
}

void SkinItem::drawPicture() const {
  constexpr engine::Vec2 place{40, 145};
  constexpr engine::Vec2 behindStation{92, 200};
  constexpr engine::Vec2 besideHouse{200, 135};
  const ItemInfo& thing = m_shop->thing();
  const auto* station = dynamic_cast<const OvenDeco*>(&thing);
  // The chef comes before the station's picture because he stands behind it; the pet is added
  // after its house, beside it.
  if (station) drawPerson(*station->chef, behindStation, "stand");
  m_kelpmoor->qtGraphics->drawCcbi(thing.layoutInSkin(m_skin), place.x, place.y, node("layerImage"));
  if (const auto* house = dynamic_cast<const PetHouse*>(&thing))
    PetInfo::drawPortrait(thing.itemId, house->pet->getUpgradeLevel(), besideHouse, node("layerImage"));
}

void SkinItem::refreshItem() const {
  const bool isOwned = m_shop->owns(m_skin);
  node("sprCheck")->setVisible(m_shop->thing().skin == m_skin);
  node("layerDiamond")->setVisible(!isOwned);
  // The plain colours are put back first, as the same cell is refreshed again after a purchase and
  // may have been grey until then.
  button("btnBack")->setColor(engine::WHITE);
  label("labelName")->setColor(engine::BLACK);
  if (!isOwned) drawGrey();
}

void SkinItem::onButtonClicked() {
  // A tap on a skin that is already worn, or not owned yet, sends no request.
  if (m_shop && m_shop->owns(m_skin) && m_shop->thing().skin != m_skin) m_shop->setSkin(m_skin);
}

void SkinItem::diamondClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (isTap(sender, event) && m_shop) m_shop->buySkin(m_skin);
}
