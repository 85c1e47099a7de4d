#include "title/Policy.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "common/WebviewPopup.h"
#include "engine/node/Label.h"
#include "engine/node/Layout.h"
#include "network/Constants.h"
#include "title/Title.h"
#include "user/UserManager.h"

using engine::ButtonEvent;

namespace {

constexpr const char* NAMES[][2] = {{"이용 약관", "Terms of Service"},
                                    {"개인정보 처리방침", "Privacy Policy"}};

}  // namespace

bool Policy::init(Title* title) {
  QtLayer::init();
  m_title = title;
  m_kelpmoor->pushBlackObject(this);
  engine::Weak<engine::Label> labelTitle, labelDetail1, labelDetail2, labelAgree1, labelAgree2, labelAgree;
  addLayout(engine::readLayout("ccb/title/policy.ccbi",
                               engine::Bindings()
                                   .member("labelTitle", labelTitle)
                                   .member("labelDetail1", labelDetail1)
                                   .member("labelDetail2", labelDetail2)
                                   .member("labelAgree1", labelAgree1)
                                   .member("labelAgree2", labelAgree2)
                                   .member("labelAgree", labelAgree)
                                   .member("btnAgree", m_btnAgree)
                                   .member("sprAgree1", m_ticks[TERMS])
                                   .member("sprAgree2", m_ticks[PRIVACY])
                                   .selector("agree1Clicked", this, &Policy::agree1Clicked)
                                   .selector("agree2Clicked", this, &Policy::agree2Clicked)
                                   .selector("detail1Clicked", this, &Policy::detail1Clicked)
                                   .selector("detail2Clicked", this, &Policy::detail2Clicked)
                                   .selector("agreeClicked", this, &Policy::agreeClicked)
                                   .selector("closeClicked", this, &Policy::closeClicked)));
  setText(labelTitle, "게임을 이용하려면 이용 약관과 개인정보 처리방침에 동의해야 합니다.",
          "You need to agree on the terms of service and the privacy policy to play the game.");
  setText(labelAgree1, NAMES[TERMS][0], NAMES[TERMS][1]);
  setText(labelAgree2, NAMES[PRIVACY][0], NAMES[PRIVACY][1]);
  for (engine::Label* label : {labelDetail1.get(), labelDetail2.get()}) setText(label, "보기", "Detail");
  setText(labelAgree, "동의합니다.", "I agree.");
  for (engine::Node* tick : m_ticks) {
    if (tick) tick->setVisible(false);
  }
  if (m_btnAgree) m_btnAgree->setEnabled(false);
  setEventListener(true);
  return true;
}

void Policy::flip(Document document) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_agreed[document] = !m_agreed[document];
  if (m_ticks[document]) m_ticks[document]->setVisible(m_agreed[document]);
  if (m_btnAgree) m_btnAgree->setEnabled(isAllAgreed());
}

void Policy::show(Document document) {
  const Constants& pages = *m_kelpmoor->constants;
  const int language = m_kelpmoor->isKorean() ? 0 : 1;
  auto* page = engine::create<WebviewPopup>();
  addChild(page);
  page->showWebview(nullptr, NAMES[document][language],
                    (document == TERMS ? pages.termsUrl : pages.privacyUrl)[language], "");
}

void Policy::agree1Clicked(engine::Object*, ButtonEvent) {
  flip(TERMS);
}

void Policy::agree2Clicked(engine::Object*, ButtonEvent) {
  flip(PRIVACY);
}

void Policy::detail1Clicked(engine::Object*, ButtonEvent) {
  show(TERMS);
}

void Policy::detail2Clicked(engine::Object*, ButtonEvent) {
  show(PRIVACY);
}

void Policy::agreeClicked(engine::Object*, ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (!isAllAgreed()) return;
  close();
  if (m_kelpmoor->userManager->userInfo->shopNumber != 0) {
    m_title->InitGetNickname();
  } else {
    m_title->getShopName();
  }
}

void Policy::closeClicked(engine::Object*, ButtonEvent) {
  close();
}
