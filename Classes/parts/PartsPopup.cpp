/*
 * Sells everything a next level still lacks in one purchase. While init draws the kinds it also
 * notes how many of each are missing, and the prices, the question, the request and the parts
 * handed over all rest on those numbers. A click leads through ask to the payment and from there
 * to finish, which gives the parts, tells the opener and closes the popup. The numbers aren't
 * counted again in between.
 */
#include "parts/PartsPopup.h"

#include <numeric>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/Text.h"
#include "rules/Prices.h"
#include "shop/Restaurant.h"
#include "user/GoodInfo.h"
#include "user/Payment.h"
#include "user/Rewards.h"

namespace {

constexpr int IN_A_ROW = 5;

}  // namespace

bool PartsPopup::init(const PartTrade& trade, MissingParts parts, engine::Callback<> bought) {
  if (!read("ccb/parts/missing.ccbi", engine::Bindings()
                                          .selector("cashClicked", this, &PartsPopup::cashClicked)
                                          .selector("diamondClicked", this, &PartsPopup::diamondClicked)))
    return false;
  // Only the address is kept, so the trade must outlive the popup.
  m_trade = &trade;
  m_parts = std::move(parts);
  m_bought = bought;
  label("labelTitle")->setText(m_parts.title);
  // Has to run before the prices are drawn: drawKind adds one entry to m_missing for each kind, in
  // order, and price() sums them up.
  for (int kind = 0; kind < trade.kinds(); ++kind) drawKind(kind);
  drawPrice("sprCash", price(rules::VIRORU), NumberType::LARGE_WHITE);
  if (trade.forDiamonds) {
    drawPrice("sprDiamond", price(rules::DIAMOND), NumberType::LARGE_WHITE);
  } else {
    // With one way to pay left, its button moves to 540, the same middle that the parts are laid
    // out around.
    node("layerDiamond")->setVisible(false);
    node("layerCash")->setX(540);
  }
  return true;
}

// Its picture and name, and below them how many there are and how many it takes. A mark tells when that is
// enough.
void PartsPopup::drawKind(int kind) {
  const int kinds = m_trade->kinds();
  const bool isGrid = kinds > IN_A_ROW;
  const int step = isGrid ? 130 : 220;
  // Centres the row on 540. Three kinds stand at 320, 540 and 760. Seven make a grid whose first
  // row runs from 280 to 800, and the other two start again at 280, 131 lower.
  const int x = 540 + step * (kind % IN_A_ROW) - step * (std::min(kinds, IN_A_ROW) - 1) / 2;
  const int y = isGrid ? 395 - 131 * (kind / IN_A_ROW) : 290;
  const rules::Good part = m_trade->first + kind;
  // Never below 0, so a surplus of one kind doesn't make another cheaper. With 5 needed and 3, 5
  // and 7 owned, the entries are 2, 0 and 0, and two parts are paid for.
  m_missing.push_back(std::max(m_parts.needed - partsOwned(part), 0));

  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Node* layer = node("layerParts");
  const float scale = isGrid ? 0.6F : 1;
  const engine::Vec2 picture{static_cast<float>(x), static_cast<float>(y + (isGrid ? 66 : 106))};
  graphics.drawImage(pictureOf(part), picture.x, picture.y, layer, scale, scale);
  if (m_missing.back() == 0)
    graphics.drawImage("common/check_on.png", picture.x + 44 * scale, picture.y + 26 * scale, layer,
                       0.7F * scale, 0.7F * scale);
  graphics.drawString(x, y + (isGrid ? 27 : 36), nameOf(part), layer, {74, 54, 40}, isGrid ? 17 : 22,
                      engine::Align::Center);
  drawHeld(part, m_parts.needed, x, y, layer);
}

int PartsPopup::price(rules::Good currency) const {
  const int missing = std::accumulate(m_missing.begin(), m_missing.end(), 0);
  return missing * (currency == rules::DIAMOND ? rules::PART_DIAMONDS : rules::PART_PRICE);
}

void PartsPopup::ask(rules::Good currency) {
  const Words& question = currency == rules::DIAMOND ? m_parts.forDiamonds : m_parts.forViroru;
  buy({.price = {{currency, price(currency)}},
       .question = tr(question.korean, question.english, price(currency)),
       .request = [this, currency] { return m_parts.request(m_missing, currency); }},
      this, &PartsPopup::finish);
}

// Hands over exactly what was paid for, since m_missing still holds the numbers behind the price.
// Kinds that weren't missing are passed along with a count of 0.
void PartsPopup::finish() {
  std::vector<Reward> parts;
  for (int kind = 0; kind < static_cast<int>(m_missing.size()); ++kind)
    parts.push_back({.good = m_trade->first + kind, .count = m_missing[kind]});
  give(ownFloor(), parts, {.delay = AFTER_THE_PRICE});
  m_bought();
  closeClicked();
}
