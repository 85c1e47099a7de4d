#include "user/UpgradeComplete.h"

#include "Kelpmoor.h"
#include "common/AlertAnswer.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "engine/node/Label.h"
#include "engine/node/Sprite.h"
#include "user/Payment.h"
#include "user/UpgradeManager.h"
#include "user/UserManager.h"

UpgradeComplete::~UpgradeComplete() = default;

void UpgradeComplete::Init(int category, int itemId, const std::string& name) {
  m_category = category;
  m_itemId = itemId;
  m_name = name;
}

engine::Bindings UpgradeComplete::bindings() {
  return engine::Bindings()
      .member("btnBook", m_btnBook)
      .member("sprCash", m_sprCash)
      .member("sprBook", m_sprBook)
      .member("labelCash", m_labelCash)
      .member("labelBook", m_labelBook)
      .member("layerConfirm", m_layerConfirm)
      .member("labelConfirm", m_labelConfirm)
      .member("layerFinish", m_layerFinish)
      .member("layerFinishNumber", m_layerFinishNumber)
      .optional()
      .selector("cashClicked", this, &UpgradeComplete::cashClicked)
      .selector("bookClicked", this, &UpgradeComplete::bookClicked)
      .selector("confirmClicked", this, &UpgradeComplete::confirmClicked);
}

void UpgradeComplete::drawCash(int price) {
  constexpr int style = 1;
  constexpr int cashX = 370;
  constexpr int bookX = 710;
  m_price = price;
  if (m_kelpmoor->isKorean()) {
    if (m_labelCash) m_labelCash->setText("바로 완료");
    if (m_labelBook) m_labelBook->setText("바로 완료");
  }
  if (m_layerFinishNumber) {
    m_layerFinishNumber->removeAllChildren();
    const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
    graphics.drawNumber(style, cashX, price, m_layerFinishNumber, {}, m_sprCash);
    graphics.drawNumber(style, bookX, 1, m_layerFinishNumber, {}, m_sprBook);
  }
  if (m_btnBook && m_kelpmoor->userManager->userInfo->book <= 0) m_btnBook->setEnabled(false);
}

void UpgradeComplete::cashClicked(engine::Object*, engine::ButtonEvent) {
  if (!canPay({{rules::VIRORU, m_price}})) return;
  const std::string price = QtUtil::getDecimalFormat(m_price);
  ask(m_kelpmoor->isKorean() ? "가리비 " + price + "개를 사용해서\n" + m_name + " 완료하시겠어요?"
                             : "Finish " + m_name + "\nwith " + price + " Viroru?",
      {.cash = m_price, .book = 0});
}

void UpgradeComplete::bookClicked(engine::Object*, engine::ButtonEvent) {
  if (m_kelpmoor->userManager->userInfo->book <= 0) return;
  ask(m_kelpmoor->isKorean() ? "마법책 1개를 사용해서\n" + m_name + " 완료하시겠어요?"
                             : "Finish " + m_name + "\nwith a magic book?",
      {.cash = 0, .book = 1});
}

void UpgradeComplete::ask(const std::string& question, Payment payment) {
  m_payment = payment;
  m_kelpmoor->showAlert(
      this, POPUP_YES_NO, question,
      engine::make<AlertAnswer>(engine::Callback<>(this, &UpgradeComplete::upgradeComplete)));
}

void UpgradeComplete::upgradeComplete() {
  m_kelpmoor->showSpinner(this, true);
  if (!m_upgradeManager) m_upgradeManager = engine::make<UpgradeManager>();
  m_upgradeManager->setHttpRequestCallback(this, &UpgradeComplete::onUpgradeCompleted);
  m_upgradeManager->upgradeComplete(m_category, m_itemId, m_payment.cash, m_payment.book);
}

void UpgradeComplete::confirmClicked(engine::Object*, engine::ButtonEvent) {
  closeClicked(this, engine::ButtonEvent::ReleaseInside);
}

void UpgradeComplete::backKeyClicked() {
  closeClicked(this, engine::ButtonEvent::ReleaseInside);
}
