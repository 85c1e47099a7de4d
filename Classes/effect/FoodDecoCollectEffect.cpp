/*
 * Shows a badge in the place of the collection button while something flies there, and hides the
 * button for that time. init draws the number without what is still in the air, land adds it once
 * the matching thing arrives, and onCompleted brings the button back. The count itself is read
 * anew from the storage or the player at each drawing.
 */
#include "effect/FoodDecoCollectEffect.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "engine/node/Sprite.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/StatusBar.h"
#include "user/GoodInfo.h"
#include "user/UserInfo.h"

bool FoodDecoCollectEffect::init(Shop* shop, rules::Good good, int flying, FoodDecoItemInfo* sideDish) {
  m_shop = shop;
  m_good = good;
  m_sideDish = sideDish;
  m_flying = flying;
  engine::Weak<engine::Sprite> item;
  if (!QtEffect::init(
          "ccb/effect/fooddeco_collect.ccbi", shop->counterPosition(Counter::Coupon),
          engine::Bindings().member("sprCollected", item).member("layerCollected", m_layerNumber)))
    return false;
  if (item) {
    item->setPicture(sideDish ? sideDish->largePicture : pictureOf(good));
    item->setScale(item->scaleX() * infoOf(good).scale);
  }
  drawNumber();
  showButton(false);
  return true;
}

void FoodDecoCollectEffect::screenResized() const {
  root()->setPosition(m_shop->counterPosition(Counter::Coupon));
}

void FoodDecoCollectEffect::land(rules::Good good, const engine::Object* sideDish) {
  // Other things may land meanwhile; both the good and the side dish have to match, and a null
  // side dish matches only null.
  if (good != m_good || sideDish != m_sideDish) return;
  m_flying = 0;
  drawNumber();
  m_kelpmoor->qtGraphics->setEffect(0, 0, "ccb/effect/starPop2.ccbi", root());
}

void FoodDecoCollectEffect::drawNumber() const {
  if (!m_layerNumber) return;
  const double count = m_sideDish ? m_kelpmoor->foodstuffStorageManager->getCnt(
                                        m_sideDish->category, m_sideDish->subCategory, m_sideDish->id)
                                  : player().getBalance(m_good);
  m_layerNumber->removeAllChildren();
  // What flies is already counted as the player's: with 5 held and 2 flying the badge shows 3, and
  // 5 after the landing.
  m_kelpmoor->qtGraphics->drawNumber(NumberType::YELLOW, engine::Align::Center, 0, 0, count - m_flying,
                                     m_layerNumber, 1.2F);
}

void FoodDecoCollectEffect::onCompleted() {
  showButton(true);
  QtEffect::onCompleted();
}

// A friend's restaurant has no such button.
void FoodDecoCollectEffect::showButton(bool visible) const {
  const StatusBar* bar = m_shop && m_shop->restaurant->isOwn ? statusBar() : nullptr;
  if (engine::Node* button = bar ? bar->find("btnCoupon") : nullptr) button->setVisible(visible);
}
