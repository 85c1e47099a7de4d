#include "common/QtPopup.h"

#include <array>

#include "Kelpmoor.h"
#include "common/Text.h"
#include "engine/node/Label.h"
#include "engine/node/Layout.h"
#include "grade/GradeMark.h"
#include "shop/ShopInfoManager.h"
#include "tutorial/TutorialPointer.h"

using engine::ButtonEvent;

namespace {

constexpr float BUTTON_Y = 222;
constexpr float CENTER_X = 540;
constexpr float CONFIRM_X = 425;
constexpr float CANCEL_X = 655;

struct Captions {
  const char* confirm[2];  // Korean, English
  const char* cancel[2];
  int gradePoints;  // above 0: the badge of the grade that this many points reach
};

constexpr Captions gradeTest(int points) {
  return {{"등급테스트", "Grade Test"}, {"닫기", "Close"}, points};
}

// By QtPopupType.
constexpr std::array<Captions, 12> CAPTIONS{{
    {{"확인", "Confirm"}, {nullptr, nullptr}, 0},
    {{"예", "Yes"}, {"아니오", "No"}, 0},
    {{"즉시 완료", "Finish now"}, {"취소하기", "Cancel"}, 0},
    {{"재시도", "Retry"}, {"종료", "Exit"}, 0},
    gradeTest(100),
    gradeTest(700),
    gradeTest(1800),
    gradeTest(3500),
    gradeTest(7000),
    {{"창고에서", "From Storage"}, {"새로 구매", "Buy"}, 0},
    {{"구매하기", "Buy"}, {"제거하기", "Remove"}, 0},
    {{"광고 보기", "View Ad"}, {"취소", "Cancel"}, 0},
}};

}  // namespace

bool QtPopup::init() {
  QtLayer::init();
  m_kelpmoor->pushBlackObject(this);
  addLayout(readLayout("ccb/popup.ccbi", engine::Bindings()
                                             .member("layerIcon", m_layerIcon)
                                             .member("ttf", m_ttf)
                                             .member("labelConfirm", m_labelConfirm)
                                             .member("labelCancel", m_labelCancel)
                                             .member("btnConfirm", m_btnConfirm)
                                             .member("btnCancel", m_btnCancel)
                                             .member("btnClose", m_btnClose)
                                             .selector("confirmClicked", this, &QtPopup::confirmClicked)
                                             .selector("cancelClicked", this, &QtPopup::cancelClicked)
                                             .selector("closeClicked", this, &QtPopup::closeClicked)));
  setEventListener(true);
  return true;
}

void QtPopup::setString(std::string_view text) {
  if (m_ttf) m_ttf->setText(text);
}

void QtPopup::setType(QtPopupType type) {
  m_type = type;
  if (!m_btnConfirm || !m_btnCancel || !m_labelConfirm || !m_labelCancel) return;
  for (engine::Button* button : {m_btnConfirm.get(), m_btnCancel.get(), m_btnClose.get()}) {
    if (button) button->setScale(1);
  }
  if (m_layerIcon) m_layerIcon->setVisible(false);

  const bool single = type == POPUP_CONFIRM;
  m_btnConfirm->setPosition(single ? CENTER_X : CONFIRM_X, BUTTON_Y);
  m_labelConfirm->setPosition(m_btnConfirm->position());
  m_btnCancel->setVisible(!single);
  m_labelCancel->setVisible(!single);
  if (!single) {
    m_btnCancel->setPosition(CANCEL_X, BUTTON_Y);
    m_labelCancel->setPosition(m_btnCancel->position());
  }
  if (type < 0 || static_cast<std::size_t>(type) >= CAPTIONS.size()) return;

  const Captions& captions = CAPTIONS[type];
  m_labelConfirm->setText(tr(captions.confirm[0], captions.confirm[1]));
  if (!single) m_labelCancel->setText(tr(captions.cancel[0], captions.cancel[1]));
  if (captions.gradePoints > 0 && m_layerIcon) {
    m_layerIcon->removeAllChildren();
    if (auto* mark = engine::create<GradeMark>(m_kelpmoor->shopInfoManager->getGrade(captions.gradePoints))) {
      mark->setPosition(350, 475);
      m_layerIcon->addChild(mark);
    }
    m_layerIcon->setVisible(true);
  }
}

void QtPopup::addPopup(engine::Node* layer) {
  if (layer) layer->addChild(this, Z_ALERT);
}

void QtPopup::setTutorialPointer() {
  if (!m_btnConfirm) return;
  const engine::Size button = m_btnConfirm->size();
  m_kelpmoor->tutorialPointer()->showPointer(m_btnConfirm, button.width / 2, button.height / 2);
}

engine::Listener<IQtPopup> QtPopup::takeHandler() {
  return std::exchange(m_handler, {});
}

void QtPopup::confirmClicked(engine::Object* sender, ButtonEvent event) {
  if (const auto handler = takeHandler()) handler->confirmClicked(sender, event);
}

void QtPopup::cancelClicked(engine::Object* sender, ButtonEvent event) {
  if (const auto handler = takeHandler()) handler->cancelClicked(sender, event);
}

void QtPopup::closeClicked(engine::Object* sender, ButtonEvent event) {
  if (const auto handler = takeHandler()) handler->closeClicked(sender, event);
}

void QtPopup::backKeyClicked() {
  closeClicked(this, ButtonEvent::ReleaseInside);
}
