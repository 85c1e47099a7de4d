/*
 * Takes a coupon code in two steps with the server: it first checks the code and, once that is
 * accepted, claims the event's reward. Then the popup closes and the event's row in the list is
 * told. The row is kept by reference throughout, as the answers arrive later.
 */
#include "event/CouponPopup.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "event/EventItemInfo2.h"
#include "event/EventManager2.h"
#include "network/Request.h"
#include "user/Claim.h"

bool CouponPopup::init(EventItemInfo2* row) {
  if (!read("ccb/event/couponPopup.ccbi",
            engine::Bindings().selector("confirmClicked", this, &CouponPopup::confirmClicked)))
    return false;
  constexpr engine::Vec2 picture{350, 420};
  constexpr float size = 110;
  m_row = row;
  const EventInfo2& event = *row->event();
  label("labelTitle")->setText(tr(event.title.c_str(), event.title2.c_str()));
  label("labelReward")->setText(tr("보상: {}", "Reward: {}", event.getName()));
  event.reward.draw(picture, size, node("layerItem"));
  // Stays off until something is typed.
  button("btnConfirm")->setEnabled(false);
  find<engine::EditBox>("editCoupon")->setDelegate(this);
  return true;
}

// Clearing the field does not switch the button off again, which is why confirmClicked tests for
// an empty code itself.
void CouponPopup::textChanged(engine::EditBox* /*edit*/, const std::string& text) {
  if (!text.empty()) button("btnConfirm")->setEnabled(true);
}

// "AB 12c" becomes "ab12c".
std::string CouponPopup::codeOf(std::string typed) {
  std::erase(typed, ' ');
  // The explicit range leaves the bytes of Korean letters alone, whatever the locale.
  std::ranges::transform(typed, typed.begin(), [](char letter) {
    return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter - 'A' + 'a') : letter;
  });
  return typed;
}

void CouponPopup::confirmClicked() {
  const std::string code = codeOf(find<engine::EditBox>("editCoupon")->text());
  // Also reached with spaces alone, which enable the button but leave no code.
  if (code.empty()) return tell(tr("쿠폰 번호를 입력하세요.", "Please enter the coupon code."));
  askServer(m_kelpmoor->eventManager2->checkCoupon(m_row->event()->eventId, code), this,
            &CouponPopup::onCheckCouponCompleted, Wait::ASKING);
}

void CouponPopup::onCheckCouponCompleted() {
  EventInfo2* event = m_row->event();
  claim(
      event->reward, [event] { return m_kelpmoor->eventManager2->getEventReward(event); }, this,
      &CouponPopup::onGetRewardCompleted);
}

void CouponPopup::onGetRewardCompleted() {
  closeClicked();
  m_row->getReward();
}
