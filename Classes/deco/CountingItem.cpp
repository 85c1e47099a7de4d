#include "deco/CountingItem.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

void CountingItem::setBalloon() {
  if (m_balloon) m_balloon->removeFromParent();
  m_balloon = nullptr;
  if (!m_picture || m_decorating) return;
  const Count counted = count();
  if (counted.now < 1) return;
  engine::Weak<engine::Button> button;
  engine::Weak<engine::Layer> icon, number;
  engine::Node* balloon = engine::readLayout("ccb/etc/balloon.ccbi",
                                             engine::Bindings()
                                                 .member("btnBalloon", button)
                                                 .member("layerIcon", icon)
                                                 .member("layerGoldNumber", number)
                                                 .selector("balloonClicked", this, &CountingItem::onBalloon));
  if (!balloon) return;
  button->setPicture(engine::Button::State::Normal, "ui/08COOK/COOK_cooking_BG2.png");
  m_kelpmoor->qtGraphics->drawImage(counted.picture, 47, 65, icon, counted.scale, counted.scale);
  if (getShop()->restaurant->isOwn)
    m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Center, 47, 41,
                                       std::to_string(counted.now) + "/" + std::to_string(counted.most),
                                       number, 0.9F);
  balloon->setPosition(BALLOON);
  m_picture->addChild(balloon);
  m_balloon = balloon;
}

void CountingItem::drawItem(Shop* shop) {
  ItemInfo::drawItem(shop);
  setBalloon();
}

void CountingItem::enterDeco() {
  m_decorating = true;
  setBalloon();
}

void CountingItem::exitDeco() {
  m_decorating = false;
  setBalloon();
}
