#include "cookbook/CookingCompletePopup.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "engine/node/Label.h"
#include "engine/node/Layout.h"
#include "engine/node/Sprite.h"
#include "shop/MyShop.h"
#include "user/UserManager.h"

bool CookingCompletePopup::init(ICookingComplete* listener, int price) {
  QtLayer::init();
  setName("cookingCompletePopup");
  m_listener = listener;
  m_price = price;
  m_kelpmoor->pushBlackObject(this);
  setEventListener(true);

  // The layout is that of the shop's packs, where the second price is in diamonds.
  engine::Weak<engine::Label> message;
  engine::Weak<engine::Sprite> viroru, potion;
  engine::Weak<engine::Button> potionButton;
  engine::Node* root =
      engine::readLayout("ccb/decoShop/buy_gold_popup.ccbi",
                         engine::Bindings()
                             .member("ttf", message)
                             .member("sprViroru", viroru)
                             .member("sprPotion", potion)
                             .member("btnDiamond", potionButton)
                             .selector("viroruClicked", this, &CookingCompletePopup::viroruClicked)
                             .selector("diamondClicked", this, &CookingCompletePopup::diamondClicked)
                             .selector("closeClicked", this, &CookingCompletePopup::closeClicked));
  addLayout(root);
  const std::string cost = QtUtil::getDecimalFormat(price);
  if (message) {
    message->setText(m_kelpmoor->isKorean()
                         ? "요리를 즉시 완료하는데 " + cost + " 가리비\n또는 마법 포션 1개가 사용됩니다."
                         : "It costs " + cost + " Viroru\nor 1 magic potion to finish cooking.");
  }
  if (potionButton && m_kelpmoor->userManager->userInfo->potion < 1) potionButton->setEnabled(false);

  constexpr NumberType style = 0;
  constexpr int potionX = 655;
  if (viroru)
    m_kelpmoor->qtGraphics->drawNumber(style, static_cast<int>(viroru->x()), price, viroru->parent(), {},
                                       viroru);
  if (potion) m_kelpmoor->qtGraphics->drawNumber(style, potionX, 1, potion->parent(), {}, potion);
  return true;
}

void CookingCompletePopup::viroruClicked(engine::Object*, engine::ButtonEvent) {
  // In the last second there is nothing left to pay for.
  if (m_price < 1) return closeClicked();
  if (m_kelpmoor->myShop->checkCash(this, m_price) && m_listener) m_listener->onCompleteCooking(m_price, 0);
}

void CookingCompletePopup::diamondClicked(engine::Object*, engine::ButtonEvent) {
  if (m_price < 1) return closeClicked();
  if (m_listener) m_listener->onCompleteCooking(0, 1);
}

void CookingCompletePopup::closeClicked(engine::Object*, engine::ButtonEvent) {
  if (ICookingComplete* listener = m_listener) {
    m_listener = nullptr;
    listener->onClose();
  }
  close();
}
