/*
 * Lets the player pick a number of gift cards, asks once more, and hands the number to FriendActs.
 * The popup sends nothing itself.
 */
#include "social/GiftCardPopup.h"

#include "common/AmountPicker.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "social/FriendActs.h"
#include "user/UserInfo.h"

bool GiftCardPopup::init(FriendActs* acts, const std::string& receiver) {
  m_acts = acts;
  m_receiver = receiver;
  if (!read("ccb/social/giftcard_popup.ccbi",
            engine::Bindings().selector("confirmClicked", this, &GiftCardPopup::confirmClicked)))
    return false;
  label("labelTitle")->setText(tr("{}님에게 상품권을 선물합니다.", "Give gift cards to {}.", receiver));
  // The picker goes from 1 up to the cards the player owns, so it expects at least one.
  m_amount = engine::create<AmountPicker>(1, player().giftCard);
  node("layerAmount")->addChild(m_amount);
  return true;
}

void GiftCardPopup::confirmClicked() {
  const int cards = m_amount->amount();
  // The English text names the cards first, hence its numbered places: {0} is the receiver and {1}
  // the cards.
  askPlayer(
      tr("{}님에게\n상품권 {}장을 선물하시겠어요?", "Give {1} gift card{s} to\n{0}?", m_receiver, cards),
      this, &GiftCardPopup::give);
}

void GiftCardPopup::give() {
  // The visit's acts are held weakly; if they are gone, the popup just closes.
  if (m_acts) m_acts->presentGiftCard(m_amount->amount());
  close();
}
