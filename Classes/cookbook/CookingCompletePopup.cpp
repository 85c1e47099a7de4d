/*
 * Shows the price of finishing a cooking at once and reports the player's choice to the listener.
 * It takes no payment itself and stays open after a choice, since closing it is the listener's
 * part. Closing by any route through closeClicked tells the listener too.
 */
#include "cookbook/CookingCompletePopup.h"

#include <utility>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/Text.h"
#include "user/Payment.h"
#include "user/UserInfo.h"

bool CookingCompletePopup::init(ICookingComplete* listener, int price) {
  // The layout is that of the shop's packs, where the second price is in diamonds.
  if (!read("ccb/decoShop/buy_gold_popup.ccbi",
            engine::Bindings()
                .selector("viroruClicked", this, &CookingCompletePopup::viroruClicked)
                .selector("diamondClicked", this, &CookingCompletePopup::diamondClicked)))
    return false;
  m_listener = listener;
  m_price = price;
  label("ttf")->setText(tr("요리를 즉시 완료하는데 {} 가리비\n또는 마법 포션 1개가 사용됩니다.",
                           "It costs {} Viroru\nor 1 magic potion to finish cooking.", price));
  // diamondClicked doesn't count the potions, so this is what stops a player who has none.
  if (player().potion < 1) button("btnDiamond")->setEnabled(false);

  constexpr int potionX = 655;
  drawPrice("sprViroru", price);
  engine::Sprite* potion = sprite("sprPotion");
  // The number is drawn into the sprite's parent, so without one it is left out.
  if (potion->parent())
    m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, potionX, 1, potion->parent(), {}, potion);
  return true;
}

void CookingCompletePopup::viroruClicked() {
  // In the last second there is nothing left to pay for.
  if (m_price < 1) return closeClicked();
  if (canPay({{rules::VIRORU, m_price}}) && m_listener) m_listener->onCompleteCooking(m_price, 0);
}

void CookingCompletePopup::diamondClicked() {
  if (m_price < 1) return closeClicked();
  if (m_listener) m_listener->onCompleteCooking(0, 1);
}

void CookingCompletePopup::closeClicked() {
  // The listener is emptied before it is called, so a closeClicked that comes back from onClose
  // doesn't tell it twice.
  if (const auto listener = std::exchange(m_listener, {})) listener->onClose();
  close();
}
