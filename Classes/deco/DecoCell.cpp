#include "deco/DecoCell.h"

#include "Kelpmoor.h"
#include "character/Portrait.h"
#include "common/QtGraphics.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"

namespace {

constexpr engine::Color GREY{128, 128, 128};

const char* iconOf(rules::Good currency) {
  if (currency == rules::GOLD) return "sprGold";
  if (currency == rules::GIFT_CARD) return "sprGiftCard";
  return currency == rules::VIRORU ? "sprCash" : "sprDiamond";
}

}  // namespace

bool DecoCell::read(std::string_view layout) {
  setSize(SIZE);
  return readBelow(this, layout,
                   engine::Bindings()
                       .selector("btnBackClicked", this, &DecoCell::btnBackClicked)
                       .selector("infoClicked", this, &DecoCell::infoClicked));
}

// --- The finger ---

bool DecoCell::isTap(engine::Object* sender, engine::ButtonEvent event) {
  if (event == engine::ButtonEvent::Down) m_isTap = true;
  if (event == engine::ButtonEvent::DragInside) {
    m_isTap = false;
    static_cast<engine::Button*>(sender)->setScale(1);
  }
  return event == engine::ButtonEvent::ReleaseInside && m_isTap;
}

void DecoCell::bind(std::string_view name, const engine::ButtonCallback& handler) const {
  button(name)->setHandler(handler, engine::ALL_BUTTON_EVENTS);
  button(name)->setEnabled(true);
}

void DecoCell::btnBackClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (isTap(sender, event)) onButtonClicked();
}

void DecoCell::infoClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (isTap(sender, event)) infoTapped();
}

// --- Drawing ---

void DecoCell::drawGrey() const {
  button("btnBack")->setColor(GREY);
  label("labelName")->setColor(engine::WHITE);
}

void DecoCell::drawNumber(std::string_view layer, int x, int y, double value, engine::Align align,
                          NumberType style) const {
  m_kelpmoor->qtGraphics->drawNumber(style, align, x, y, value, node(layer));
}

void DecoCell::drawStars(engine::Node* layer, engine::Vec2 first, int reached, int places) const {
  constexpr float gap = 30;
  for (int star = 0; star < places; ++star) {
    m_kelpmoor->qtGraphics->drawImage(
        star < reached ? "ui/08COOK/COOK_book_star.png" : "ui/08COOK/COOK_book_star_BG.png",
        first.x + static_cast<float>(star) * gap, first.y, layer);
  }
}

void DecoCell::drawExpCashGold(const rules::Amount& price, int exp) const {
  if (exp > 0) drawPrice("sprExp", exp);
  if (price.count > 0) drawPrice(iconOf(price.good), price.count);
}

// --- People ---

void DecoCell::drawPerson(const CharacterInfo& who, engine::Vec2 feet, std::string_view animation) const {
  auto* portrait = engine::make<Portrait>(who, ownRestaurant()->shown());
  node("layerImage")->addChild(portrait);
  portrait->setPosition(feet);
  portrait->pose(animation);
}

void DecoCell::drawUpgradeInfo(CharacterInfo& who, int places) {
  constexpr int inFirstRow = 5;
  const int level = who.getUpgradeLevel();
  engine::Node* layer = node("layerUpgrade");
  drawStars(layer, {80, 114}, level + 1, inFirstRow);
  drawStars(layer, {places > 7 ? 95.0F : 125.0F, 89}, level + 1 - inFirstRow, places - inFirstRow);
  const UpgradeInfo* training = who.getLevelInfo(level);
  if (training && training->sp > 0) {
    node("sprSp")->setVisible(true);
    drawNumber("layerUpgrade", 258, 243, training->sp, engine::Align::Right);
  }
  if (!who.upgrading) return;
  m_trained = &who;
  node("layerTimer")->setVisible(true);
  startUpdate();
}

void DecoCell::update(float) {
  if (m_trained) m_trained->drawUpgradeTimer(node("layerTimerNumber"), sprite("sprGauge"));
}
