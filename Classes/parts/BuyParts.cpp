/*
 * Sells a single part for viroru, diamonds or a scroll, and shows the message for parts that are
 * collected. A PartTrade tells what is sold, in which words and by which request, so the same
 * popup serves different buildings. Each of the three buttons goes through sell, which hands the
 * price, question and request to buy; finish then books the payment, gives the part, draws the new
 * number and calls back whoever opened the popup.
 */
#include "parts/BuyParts.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "rules/Prices.h"
#include "shop/Restaurant.h"
#include "user/GoodInfo.h"
#include "user/Payment.h"
#include "user/Rewards.h"

namespace {

void drawPart(rules::Good part, NumberType style, engine::Node* layer) {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const int width = static_cast<int>(layer->size().width);
  const int height = static_cast<int>(layer->size().height);
  // drawNumber calls this again after each purchase, so the old picture and number have to go
  // first.
  layer->removeAllChildren();
  graphics.drawImage(pictureOf(part), width / 2, height - 70, layer, 1.4F, 1.4F, {0.5F, 0.5F});
  graphics.drawNumber(style, engine::Align::Center, width / 2, 20, partsOwned(part), layer);
}

}  // namespace

bool BuyParts::init(const PartTrade& trade, int kind, engine::Callback<> bought) {
  return read("ccb/parts/buy.ccbi", trade, kind, bought);
}

bool BuyParts::read(std::string_view layout, const PartTrade& trade, int kind, engine::Callback<> bought,
                    engine::Bindings bindings) {
  if (!Popup::read(layout, bindings.selector("cashClicked", this, &BuyParts::cashClicked)
                               .selector("diamondClicked", this, &BuyParts::diamondClicked)
                               .selector("scrollClicked", this, &BuyParts::scrollClicked)))
    return false;
  // Only the address is kept, so the trade must live longer than the popup, as the static one of
  // pantryParts does.
  m_trade = &trade;
  m_kind = kind;
  m_bought = bought;
  label("labelPart")->setText(name());
  drawPrice("sprCash", rules::PART_PRICE, NumberType::LARGE_WHITE);
  drawPrice("sprScroll", 1, NumberType::LARGE_WHITE);
  if (trade.forDiamonds) {
    drawPrice("sprDiamond", rules::PART_DIAMONDS, NumberType::LARGE_WHITE);
  } else {
    // Without diamonds two prices remain, and they move to 80 and -80 on either side of the
    // middle.
    node("layerDiamond")->setVisible(false);
    node("layerCash")->setX(80);
    node("layerScroll")->setX(-80);
  }
  drawNumber();
  return true;
}

std::string BuyParts::name() const {
  // The kinds of a trade are consecutive goods: kind 0 is the trade's first, kind 2 the second
  // after it.
  return nameOf(m_trade->first + m_kind);
}

void BuyParts::drawNumber() {
  // Asked anew on each drawing, so once the last useful part is bought, the offer gives way to the
  // confirmation.
  const bool isUseful = m_trade->isUseful(m_kind);
  const Words& title = isUseful ? m_trade->offer : m_trade->collected;
  label("labelTitle")->setText(tr(title.korean, title.english));
  node("layerBuy")->setVisible(isUseful);
  node("layerConfirm")->setVisible(!isUseful);
  drawPart(m_trade->first + m_kind, NumberType::YELLOW, node("layerPart"));
  button("btnScroll")->setEnabled(partsOwned(rules::SCROLL) > 0);
}

void BuyParts::cashClicked() {
  sell({rules::VIRORU, rules::PART_PRICE},
       tr("{} 1개를 구입하는데\n{} 가리비가 사용됩니다.", m_trade->forViroru, name(), rules::PART_PRICE));
}

void BuyParts::diamondClicked() {
  sell({rules::DIAMOND, rules::PART_DIAMONDS}, tr("{} 1개를 구입하는데\n보석 {} 개가 사용됩니다.",
                                                  m_trade->forDiamond, name(), rules::PART_DIAMONDS));
}

void BuyParts::scrollClicked() {
  sell({rules::SCROLL, 1},
       tr("{} 1개를 구입하는데\n스크롤 1개가 사용됩니다.", "Buy 1 {}\nfor 1 Scroll?", name()));
}

void BuyParts::sell(const rules::Amount& price, const std::string& question, SaveReason saveReason) {
  // Asked here too, so that no tap leads to paying for a part without use. A trade that has no
  // words for "enough" uses those for "collected".
  if (!m_trade->isUseful(m_kind)) {
    const Words& enough = m_trade->enough.english ? m_trade->enough : m_trade->collected;
    return tell(tr(enough.korean, enough.english));
  }
  // Kept in a member because the request and finish need the currency after this method has
  // returned.
  m_currency = price.good;
  buy({.price = {price},
       .question = question,
       .saveReason = saveReason,
       .request = [this] { return request(m_currency); }},
      this, &BuyParts::finish);
}

void BuyParts::finish() {
  m_kelpmoor->qtUtil->playEffect("twinkle");
  paid(m_currency);
  // The delay lets the part appear after the price. The new number is drawn after this, as it
  // depends on how many the player owns.
  give(ownFloor(), {{.good = m_trade->first + m_kind}}, {.delay = AFTER_THE_PRICE});
  drawNumber();
  m_bought();
}

bool BuyPartsCompleted::init(const PartTrade& trade, int kind) {
  if (!read("ccb/parts/completed.ccbi")) return false;
  // The end of the building comes first, then the trade's words for a completed collection, and
  // those for "collected" if it has none. A pantry that still has a next level gets "Collection
  // completed."
  const Words& title = trade.isFinished()        ? trade.finished
                       : trade.completed.english ? trade.completed
                                                 : trade.collected;
  label("labelTitle")->setText(tr(title.korean, title.english));
  label("labelPart")->setText(nameOf(trade.first + kind));
  drawPart(trade.first + kind, NumberType::WHITE, node("layerPart"));
  return true;
}
