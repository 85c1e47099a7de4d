/*
 * Draws one card of the collection shop and decides where its button leads. init chooses between a
 * plain count and a gauge by the kind of good. A tap goes to the sale of a magic thing, to the
 * coupon popup or to openTrade, which lets a part be bought only after its repair check and while
 * that kind is still useful.
 */
#include "collection/CollectionShopItemInfo.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "collection/BuyCouponPopup.h"
#include "collection/Collections.h"
#include "collection/PartHelp.h"
#include "collection/SellPotionPopup.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "drone/DroneParts.h"
#include "parts/BuyParts.h"
#include "rules/Prices.h"
#include "rules/Recipes.h"
#include "user/GoodInfo.h"

bool CollectionShopItemInfo::init(CollectionShop* shop, rules::Good good) {
  if (!read("ccb/collection/collectionItem.ccbi")) return false;
  m_shop = shop;
  m_good = good;
  label("labelName")->setText(nameOf(good));
  const float scale = infoOf(good).scale;
  m_kelpmoor->qtGraphics->drawImage(pictureOf(good), 140, 235, node("layerImage"), scale, scale);

  const rules::Magic* magic = rules::magicOf(good);
  const bool isPiece = rules::namesOf(good).good == rules::RECIPE_PIECE;
  // Recipe pieces have no button, and a magic thing has one only while the player owns some, since
  // its button sells.
  node("layerBuy")->setVisible(!isPiece && (!magic || partsOwned(good) > 0));
  if (magic) label("labelBuy")->setText(tr("판매하기", "Sell"));
  if (magic || isPiece) {
    drawCountOf(magic ? magic->room : rules::LEGEND_PIECES);
  } else {
    drawCount();
  }
  return true;
}

void CollectionShopItemInfo::drawCount() const {
  drawNumber("layerNumber", 140, 65, partsOwned(m_good), engine::Align::Center, NumberType::YELLOW);
}

void CollectionShopItemInfo::drawCountOf(int most) const {
  const int owned = partsOwned(m_good);
  node("layerGauge")->setVisible(true);
  // The division is done in floats, as whole numbers would give 0 for anything below the full
  // count. The cap keeps 12 of 10 at a full gauge, while the number beside it still reads 12.
  m_kelpmoor->qtGraphics->setGauge(sprite("sprGauge"),
                                   std::min(static_cast<float>(owned) / static_cast<float>(most), 1.0F));
  drawNumber("layerNumber", 130, 65, owned, engine::Align::Right, NumberType::YELLOW);
  drawNumber("layerNumber", 150, 65, most, engine::Align::Left);
}

void CollectionShopItemInfo::infoTapped() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopupOver<PartHelp>(m_shop, m_good);
}

void CollectionShopItemInfo::onButtonClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (rules::magicOf(m_good)) {
    offerMagic(m_shop, m_good);
  } else if (m_good == rules::MASTERY_COUPON) {
    openPopupOver<BuyCouponPopup>(m_shop, m_shop);
  } else {
    openTrade();
  }
}

void CollectionShopItemInfo::openTrade() {
  const Collection& parts = collectionOf(m_good);
  // Check and trade are null in the rows of recipe pieces, coupons and scrolls, so only parts may
  // get here: onButtonClicked sends coupons and magic things elsewhere, and init hides the button
  // of a recipe piece.
  if (!parts.isRepaired()) return tell(tr(parts.repairFirst.korean, parts.repairFirst.english));
  const PartTrade& trade = parts.trade();
  // Counted from the first part of the row: BOAT_PART + 4 is kind 4.
  const int kind = m_good - parts.first;
  const engine::Callback<> bought(m_shop.get(), &CollectionShop::refresh);
  if (!trade.isUseful(kind)) {
    openPopupOver<BuyPartsCompleted>(m_shop, trade, kind);
  } else if (parts.first == rules::DRONE_PART) {
    openPopupOver<DroneBuyParts>(m_shop, kind, bought);
  } else {
    openPopupOver<BuyParts>(m_shop, trade, kind, bought);
  }
}
