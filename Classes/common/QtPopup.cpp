/*
 * Shows a question and passes its answer to one handler. setType() looks nodes up by name, so the
 * layout must have been read before. It arranges buttons, captions and the grade badge, and
 * remembers which node was being pressed. process() watches that node and closes the question once
 * it is gone or hidden, while the tutorial's methods choose the button that the hand points to.
 */
#include "common/QtPopup.h"

#include <array>
#include <optional>
#include <utility>

#include "Kelpmoor.h"
#include "common/Text.h"
#include "engine/Host.h"
#include "engine/input/Input.h"
#include "grade/GradeMark.h"
#include "rules/Grades.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/TutorialPointer.h"

using engine::ButtonEvent;

namespace {

constexpr float BUTTON_Y = 222;
// Halfway between the other two: (425 + 655) / 2 = 540.
constexpr float CENTER_X = 540;
constexpr float CONFIRM_X = 425;
constexpr float CANCEL_X = 655;

struct Captions {
  const char* confirm[2];  // Korean, English
  const char* cancel[2];
  std::optional<rules::Tier> grade;  // whose badge it shows
};

constexpr Captions gradeTest(rules::Tier grade) {
  return {{"등급테스트", "Grade Test"}, {"닫기", "Close"}, grade};
}

// By QtPopupType.
constexpr std::array<Captions, 12> CAPTIONS{{
    {{"확인", "Confirm"}, {nullptr, nullptr}, {}},
    {{"예", "Yes"}, {"아니오", "No"}, {}},
    {{"즉시 완료", "Finish now"}, {"취소하기", "Cancel"}, {}},
    {{"재시도", "Retry"}, {"종료", "Exit"}, {}},
    gradeTest(rules::Tier::BRONZE),
    gradeTest(rules::Tier::SILVER),
    gradeTest(rules::Tier::GOLD),
    gradeTest(rules::Tier::CRYSTAL),
    gradeTest(rules::Tier::STAR),
    {{"창고에서", "From Storage"}, {"새로 구매", "Buy"}, {}},
    {{"구매하기", "Buy"}, {"제거하기", "Remove"}, {}},
    {{"광고 보기", "View Ad"}, {"취소", "Cancel"}, {}},
}};

}  // namespace

bool QtPopup::init() {
  return read("ccb/popup.ccbi", engine::Bindings()
                                    .selector("confirmClicked", this, &QtPopup::confirmClicked)
                                    .selector("cancelClicked", this, &QtPopup::cancelClicked));
}

void QtPopup::show(engine::Node* over) {
  Popup::show(over);
  setZ(Z_ALERT);
}

void QtPopup::process() {
  // The weak pointer is empty once the node is destroyed, so m_hasButton has to tell that case
  // from a question that had no button from the start.
  if (m_hasButton && !(m_button && m_button->isShown())) closeClicked();
}

void QtPopup::setString(std::string_view text) {
  label("ttf")->setText(text);
}

void QtPopup::setType(QtPopupType type) {
  const bool single = type == POPUP_CONFIRM;
  m_type = type;
  // Only the current press can be asked for, so setType() has to run while the press that led to
  // the question is still being handled.
  engine::Node* pressed = engine::host().input().pressed();
  m_hasButton = !single && pressed && pressed->isShown();
  m_button = pressed;
  // Without m_hasButton, a missing press and a missing target would count as the same node.
  m_isOnWay = m_hasButton && pressed == m_kelpmoor->tutorialPointer()->target();
  button("btnConfirm")->setPosition(single ? CENTER_X : CONFIRM_X, BUTTON_Y);
  button("btnCancel")->setPosition(CANCEL_X, BUTTON_Y);
  label("labelConfirm")->setPosition(button("btnConfirm")->position());
  label("labelCancel")->setPosition(button("btnCancel")->position());
  button("btnCancel")->setVisible(!single);
  label("labelCancel")->setVisible(!single);
  engine::Node* icon = node("layerIcon");
  icon->setVisible(false);
  if (type < 0 || static_cast<std::size_t>(type) >= CAPTIONS.size()) return;

  const Captions& captions = CAPTIONS[type];
  label("labelConfirm")->setText(tr(captions.confirm[0], captions.confirm[1]));
  // The single-button type has no cancel caption, only null pointers, and so is left out here.
  if (!single) label("labelCancel")->setText(tr(captions.cancel[0], captions.cancel[1]));
  if (!captions.grade) return;
  // A second call of setType() would otherwise put a new badge on top of the old one.
  icon->removeAllChildren();
  if (auto* mark = engine::create<GradeMark>(rules::firstGradeOf(*captions.grade), false)) {
    mark->setPosition(350, 475);
    icon->addChild(mark);
  }
  icon->setVisible(true);
}

HandPlace QtPopup::taught() {
  const bool asksForTask = m_type == POPUP_BUY_OR_REMOVE && m_kelpmoor->tutorialManager->isTaskPlaced();
  return asksForTask ? pointAt("btnConfirm") : HandPlace();
}

HandPlace QtPopup::wayOut() {
  return pointAt(m_type == POPUP_CONFIRM || m_isOnWay ? "btnConfirm" : "btnCancel");
}

// From below: the message stands above.
HandPlace QtPopup::pointAt(const char* name) const {
  HandPlace place = button(name);
  place.fromBelow = true;
  return place;
}

void QtPopup::answer(void (IQtPopup::*press)(engine::Object*, ButtonEvent)) {
  // The handler is taken out before it is called. A second press, even one that comes during the
  // call, then finds none and does nothing.
  const auto handler = std::exchange(m_handler, {});
  if (IQtPopup* asked = handler.get()) (asked->*press)(this, ButtonEvent::ReleaseInside);
}
