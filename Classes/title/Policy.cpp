/*
 * Holds a new player until both agreements are ticked, then passes on to the title's next
 * registration step. The two ticks share flip(), which also decides whether the agree button can
 * be pressed.
 */
#include "title/Policy.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/WebviewPopup.h"
#include "network/Constants.h"
#include "title/Title.h"
#include "user/UserInfo.h"

bool Policy::init(Title* title) {
  m_title = title;
  if (!read("ccb/title/policy.ccbi", engine::Bindings()
                                         .selector("agree1Clicked", this, &Policy::agree1Clicked)
                                         .selector("agree2Clicked", this, &Policy::agree2Clicked)
                                         .selector("detail1Clicked", this, &Policy::detail1Clicked)
                                         .selector("detail2Clicked", this, &Policy::detail2Clicked)
                                         .selector("agreeClicked", this, &Policy::agreeClicked)))
    return false;
  // Both agreements begin as false, and from here on only flip() changes the button.
  button("btnAgree")->setEnabled(false);
  return true;
}

// Works on the member it gets by reference. Ticking one and then the other enables the button;
// taking either tick back disables it again.
void Policy::flip(bool& agreed, const char* tick) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  agreed = !agreed;
  node(tick)->setVisible(agreed);
  button("btnAgree")->setEnabled(m_agreesToTerms && m_agreesToPrivacy);
}

void Policy::detail1Clicked() {
  openPopup<WebviewPopup>(nullptr, label("labelAgree1")->text(),
                          m_kelpmoor->constants->termsUrl[m_kelpmoor->isKorean() ? 0 : 1]);
}

void Policy::detail2Clicked() {
  openPopup<WebviewPopup>(nullptr, label("labelAgree2")->text(),
                          m_kelpmoor->constants->privacyUrl[m_kelpmoor->isKorean() ? 0 : 1]);
}

void Policy::agreeClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  close();
  // With a shop number already known only the name is left to ask; zero means that the number
  // comes first.
  if (player().shopNumber != 0) {
    m_title->InitGetNickname();
  } else {
    m_title->getShopName();
  }
}
