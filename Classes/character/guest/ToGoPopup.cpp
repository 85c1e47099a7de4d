/*
 * Shows a takeout guest's order with its price, their portrait and the portions held against those
 * wanted, and hands the player's choice back to the guest. init() fills the layout once. After
 * that process() follows the stock as it changes, and closes the popup when the guest no longer
 * has a dish.
 */
#include "character/guest/ToGoPopup.h"

#include <utility>

#include "Kelpmoor.h"
#include "character/guest/GuestPortrait.h"
#include "character/guest/ToGoGuestInfo.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"

bool ToGoPopup::init(ToGoGuestInfo* guest) {
  m_guest = guest;
  // All that follows reads the dish, so a guest without one gets no popup.
  if (!guest->dish ||
      !read("ccb/takeout/popup_togo.ccbi", engine::Bindings()
                                               .selector("confirmClicked", this, &ToGoPopup::confirmClicked)
                                               .selector("declineClicked", this, &ToGoPopup::declineClicked)
                                               .selector("cancelClicked", this, &ToGoPopup::closeClicked)))
    return false;
  label("labelComment")->setText(tr("{} 포장해주세요.", "{} to go, please.", guest->dish->getName()));
  guest->dish->drawFood(0, 0, node("layerFood"), 255, 0.5F, true);
  drawPrice();

  auto* portrait = engine::make<GuestPortrait>(*guest);
  node("layerGuest")->addChild(portrait);
  portrait->pose("stand");
  // Draws the count at once: m_held starts at -1, which no stock equals.
  process();
  return true;
}

void ToGoPopup::drawPrice() const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Node* layer = node("layerPrice");
  // Also runs when offers change, so the old digits must go first.
  layer->removeAllChildren();
  const int width =
      graphics.drawNumber(NumberType::WHITE, engine::Align::Left, 0, 0, m_guest->price(), layer);
  if (const int bonus = m_guest->bonus(); bonus > 0)
    graphics.drawNumber(NumberType::GREEN, engine::Align::Left, width + 5, 0,
                        "+" + QtUtil::getDecimalFormat(bonus), layer);
}

// Other guests go on eating. Once there were too few portions, this order can't be filled here any more.
void ToGoPopup::process() {
  if (!m_guest->dish) return close();  // they aren't waiting any more
  const int held = m_guest->dish->getFoodCnt();
  if (std::exchange(m_held, held) == held) return;
  const bool isEnough = held >= m_guest->portions();
  if (!isEnough) button("btnConfirm")->setEnabled(false);

  engine::Node* layer = node("layerNumber");
  layer->removeAllChildren();
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const int width = graphics.drawNumber(isEnough ? NumberType::YELLOW : NumberType::RED, engine::Align::Right,
                                        0, 0, held, layer);
  const int all = width + graphics.drawNumber(NumberType::WHITE, engine::Align::Left, 0, 0,
                                              "/" + QtUtil::getDecimalFormat(m_guest->portions()), layer);
  // Both together stand in the middle.
  for (const auto& digit : layer->children()) digit->setX(digit->x() + static_cast<float>(width - all / 2));
}

void ToGoPopup::confirmClicked() {
  close();
  // The stock is checked again there, and the guest goes on waiting if it no longer suffices.
  m_guest->confirm();
}

void ToGoPopup::declineClicked() {
  close();
  m_guest->decline();
}

// Also called by the guest's closePopup(). cancel() lets them stroll on with their order
// unchanged.
void ToGoPopup::closeClicked() {
  close();
  m_guest->cancel();
}
