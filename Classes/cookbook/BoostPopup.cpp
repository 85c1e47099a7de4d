/*
 * Offers a boost in three currencies and passes the chosen one on to whoever cooks. drawOffer
 * reads into m_isSale whether there is a sale, and the prices shown, the question and the purchase
 * all go by that value. When offers change it is read again, and an open question that names an
 * outdated price is withdrawn.
 */
#include "cookbook/BoostPopup.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "event/EventManager2.h"
#include "rules/Prices.h"
#include "user/Payment.h"
#include "user/UserManager.h"

bool BoostPopup::init(IBoosted* cook) {
  if (!read("ccb/cooking/boost_popup.ccbi",
            engine::Bindings()
                .selector("cashClicked", this, &BoostPopup::cashClicked)
                .selector("couponClicked", this, &BoostPopup::couponClicked)
                .selector("diamondClicked", this, &BoostPopup::diamondClicked)))
    return false;
  m_cook = cook;
  drawOffer();
  drawCouponNumber();
  return true;
}

void BoostPopup::offersChanged() {
  const bool wasSale = m_isSale;
  drawOffer();
  // Only a sale that began or ended changes the price; otherwise the player may go on answering.
  if (m_isSale != wasSale) withdraw(m_question);
}

void BoostPopup::drawOffer() {
  m_isSale = m_kelpmoor->userManager->checkBoosterEvent();
  // Draws the price at its icon and returns the count for the text. The order in which the three
  // calls below run isn't fixed, which doesn't matter as each has its own icon.
  const auto price = [this](rules::Good currency, const char* icon) {
    const rules::Amount amount = rules::priceOfBoost(currency, m_isSale);
    drawPrice(icon, amount.count);
    return amount.count;
  };
  engine::Label* offer = label("ttf");
  offer->setY(m_isSale ? 400 : 380);
  offer->setText(tr(
      "{} 가리비 또는 요리의 달인 쿠폰 {}장 또는\n보석 {}개를 사용해서\n2시간 동안 요리를 4배 빨리 만듭니다.",
      "Do you want to boost cooking\n4 times faster for 2 hours\nwith {} Viroru or {} cooking mastery "
      "coupon{s}\nor {} Diamond{s}?",
      price(rules::VIRORU, "sprCash"), price(rules::MASTERY_COUPON, "sprCoupon"),
      price(rules::DIAMOND, "sprDiamond")));
  drawSale();
}

// The sale's banner, with the time that is left of it.
void BoostPopup::drawSale() const {
  // Null without a sale and also when the event isn't known; either way the banner stays hidden.
  const EventInfo2* sale = m_isSale ? m_kelpmoor->eventManager2->getEventInfo(EVENT_BOOSTER_SALE) : nullptr;
  node("layerDiscount")->setVisible(sale != nullptr);
  if (!sale) return;
  constexpr int x = 712;
  const double now = m_kelpmoor->userManager->getServerTimeSecs();
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  node("layerTimerNumber")->removeAllChildren();
  graphics.drawNumber(NumberType::WHITE, engine::Align::Center, x,
                      static_cast<int>(sprite("sprGauge")->y()) + 2,
                      m_kelpmoor->qtUtil->getRemainTime(static_cast<int>(sale->endTime - now)),
                      node("layerTimerNumber"), 0.8F);
  // The share of the sale that is over: from 1000 to 3000, at 1500, it is 0.25.
  graphics.setGauge(sprite("sprGauge"),
                    static_cast<float>((now - sale->startTime) / (sale->endTime - sale->startTime)));
}

void BoostPopup::drawCouponNumber() const {
  engine::Node* layer = node("layerCouponNumber");
  // This is also called after a purchase, so the old number has to go first.
  layer->removeAllChildren();
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Right, 442, 500,
                                     player().cookingMasterCoupon, layer);
}

void BoostPopup::paymentClicked(rules::Good currency) {
  // Worked out from m_isSale and not from a new look at the event, so it matches what is drawn.
  const rules::Amount price = rules::priceOfBoost(currency, m_isSale);
  m_question =
      buy({.price = {price},
           .question = tr("{}{을} 사용해서\n2시간 동안\n요리를 4배 빨리 만듭니다.",
                          "It costs {}\nto boost cooking 4 times faster\nfor 2 hours.", textOf({price})),
           .request =
               [this, currency] {
                 close();
                 // Each button passes one currency, so exactly one of the three is true.
                 return m_cook->boost(currency == rules::VIRORU, currency == rules::MASTERY_COUPON,
                                      currency == rules::DIAMOND);
               },
           .isSale = m_isSale},
          this, &BoostPopup::finish);
}

void BoostPopup::finish() {
  // The listener doesn't keep the cook alive, so it is tested before the call.
  if (m_cook) m_cook->onBoostCompleted();
}
