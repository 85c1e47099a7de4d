/*
 * Sells a fixed pack of mastery coupons for one gift card. init fills the layout and draws the
 * present stock; a tap on the button hands price, question and server request to buy, and the
 * completion callback books the coupons and then redraws this popup, the shop below it and two
 * other popups that show the coupon count, if they are open.
 */
#include "collection/BuyCouponPopup.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/BoostPopup.h"
#include "cookbook/FoodUpgrade.h"
#include "effect/NumberInfo.h"
#include "parts/PartTrade.h"
#include "rules/Prices.h"
#include "shop/Restaurant.h"
#include "user/Payment.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

bool BuyCouponPopup::init(CollectionShop* shop) {
  if (!read("ccb/collection/coupon_buy.ccbi",
            engine::Bindings().selector("cashClicked", this, &BuyCouponPopup::cashClicked)))
    return false;
  m_shop = shop;
  const int coupons = rules::COUPONS_FOR_GIFT_CARD;
  label("labelDesc")
      ->setText(tr("상품권 1장으로 요리의 달인 쿠폰 {}장을 구매합니다.",
                   "You can buy {} cooking mastery coupon{s} for 1 gift card.", coupons));
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Left, 607, 380,
                                     "x" + std::to_string(coupons), node("layerPack"));
  drawPrice("sprGiftcard", 1, NumberType::LARGE_WHITE);
  drawCnt();
  return true;
}

void BuyCouponPopup::drawCnt() const {
  engine::Node* layer = node("layerNumber");
  // The layer is emptied first, since this runs again after a purchase and the new digits would
  // otherwise lie over the old ones.
  layer->removeAllChildren();
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Center, 540, 300,
                                     partsOwned(rules::MASTERY_COUPON), layer);
}

void BuyCouponPopup::cashClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  const int coupons = rules::COUPONS_FOR_GIFT_CARD;
  buy({.price = {{rules::GIFT_CARD, 1}},
       .question = tr("상품권 1장으로\n요리의 달인 쿠폰 {}장을 구매합니다.",
                      "Do you want to buy {} cooking mastery coupon{s}\nfor 1 gift card?", coupons),
       .request = [=] { return m_kelpmoor->userManager->buyWithGiftCard(1, 0, 0, 0, coupons, 0); }},
      this, &BuyCouponPopup::onBuyCouponCompleted);
}

// Who ran out of them in a cook book still has it open below.
void BuyCouponPopup::onBuyCouponCompleted() {
  // Crediting comes before the redraws, because drawCnt reads the owned count again through
  // partsOwned.
  credit(ownFloor(), rules::MASTERY_COUPON, rules::COUPONS_FOR_GIFT_CARD);
  NumberInfo::show(ownFloor(), rules::MASTERY_COUPON, rules::COUPONS_FOR_GIFT_CARD, AFTER_THE_PRICE);
  drawCnt();
  // The shop is held weakly and may be gone by the time the purchase completes.
  if (m_shop) m_shop->refresh();
  if (const auto* boost = openedPopup<BoostPopup>()) boost->drawCouponNumber();
  if (auto* recipe = openedPopup<FoodUpgrade>()) recipe->drawCouponNumber();
}
