/*
 * Lets the player set an amount by buttons, slider or keyboard. Each way ends in choose, which
 * clamps the value to 1 up to m_most and brings text and knob into line with it.
 */
#include "common/AmountPicker.h"

#include <algorithm>
#include <cctype>
#include <charconv>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"

namespace {

constexpr int WAIT_FRAMES = 10;
constexpr int FIRST_WITH_SLIDER = 10;

// The knob's way in the layout, and how far beside it a finger may come down.
constexpr int SLIDER_LEFT = 90;
constexpr int SLIDER_LENGTH = 300;
constexpr float GRAB_MARGIN = 12;
constexpr float HELD_SCALE = 1.1F;

}  // namespace

bool AmountPicker::init(int amount, int most, Ends ends) {
  Layer::init();
  m_ends = ends;
  // At least 1, even if nothing is owned: choose clamps to this range and divides by it.
  m_most = std::max(most, 1);
  if (!readBelow(this, "ccb/common/amount.ccbi",
                 engine::Bindings()
                     .member("editAmount", m_edit)
                     .selector("plusClicked", this, &AmountPicker::plusClicked)
                     .selector("minusClicked", this, &AmountPicker::minusClicked)) ||
      !m_edit)
    return false;
  setSize(root()->size());
  m_edit->setDelegate(this);
  node("layerControl")->setVisible(m_most >= FIRST_WITH_SLIDER);
  choose(amount);
  listen({engine::Touches::Single, true, 0});
  return true;
}

void AmountPicker::choose(int amount) {
  m_amount = std::clamp(amount, 1, m_most);
  m_edit->setText(QtUtil::getDecimalFormat(m_amount));
  // Measured back from the right end, so that the maximum sits exactly there: for 5 of 20, 15 *
  // 300 / 20 = 225 is missing and the knob stands at 165. The product is taken in 64 bits, as a
  // large amount times 300 would overflow an int.
  node("sprControl")
      ->setX(static_cast<float>(SLIDER_LEFT + SLIDER_LENGTH -
                                std::int64_t{m_most - m_amount} * SLIDER_LENGTH / m_most));
}

// --- Plus and minus ---

void AmountPicker::go(int step) {
  // With AROUND and a maximum of 5, plus goes from 5 to 1 and minus from 1 to 5. With FIRM, the
  // clamp in choose holds the value at the end.
  const int next = m_amount + step;
  if (m_ends == AROUND && next > m_most) return choose(1);
  choose(m_ends == AROUND && next < 1 ? m_most : next);
}

void AmountPicker::plusClicked(engine::Object*, engine::ButtonEvent event) {
  hold(1, event);
}

void AmountPicker::minusClicked(engine::Object*, engine::ButtonEvent event) {
  hold(-1, event);
}

void AmountPicker::hold(int step, engine::ButtonEvent event) {
  // Moving within the button leaves the repeat running; any other event stops it. A short tap
  // takes its single step on release, not on touch.
  if (event == engine::ButtonEvent::DragInside) return;
  stopUpdate();
  if (event == engine::ButtonEvent::Down) {
    m_kelpmoor->qtUtil->playEffect("pop_out");
    m_step = step;
    m_wait = WAIT_FRAMES;
    startUpdate();
  } else if (event == engine::ButtonEvent::ReleaseInside) {
    go(step);
  }
}

void AmountPicker::update(float) {
  // Ten frames only count down; from the eleventh on, each frame takes a step.
  if (m_wait > 0) {
    --m_wait;
  } else {
    go(m_step);
  }
}

// --- The slider ---

bool AmountPicker::wouldClaim(engine::Vec2 screen) const {
  const engine::Node* knob = node("sprControl");
  // The slider is hidden for small maximums, and a hidden knob must not claim touches.
  if (!knob->isShown()) return false;
  const engine::Vec2 finger = knob->fromScreen(screen);
  const engine::Size size = knob->size();
  return engine::Rect{-GRAB_MARGIN, -GRAB_MARGIN, size.width + 2 * GRAB_MARGIN, size.height + 2 * GRAB_MARGIN}
      .contains(finger);
}

bool AmountPicker::touchBegan(const engine::Touch& touch) {
  if (!wouldClaim(touch.position)) return false;
  node("sprControl")->setScale(HELD_SCALE);
  return true;
}

void AmountPicker::touchMoved(const engine::Touch& touch) {
  // The inverse of the sum in choose: a finger at 165 is 75 along the way, 225 are missing, and 20
  // - 20 * 225 / 300 gives 5. At the far left this comes to 0, which choose raises to 1.
  const int x = static_cast<int>(node("layerControl")->fromScreen(touch.position).x) - SLIDER_LEFT;
  const int missing = SLIDER_LENGTH - std::clamp(x, 0, SLIDER_LENGTH);
  choose(m_most - static_cast<int>(std::int64_t{m_most} * missing / SLIDER_LENGTH));
}

void AmountPicker::touchEnded(const engine::Touch&) {
  touchLost();
}

void AmountPicker::touchLost() {
  node("sprControl")->setScale(1);
}

// --- Typing ---

void AmountPicker::editingBegan(engine::EditBox* edit) {
  edit->setText("");
}

void AmountPicker::editingEnded(engine::EditBox* edit) {
  std::string text = QtUtil::trim(edit->text());
  std::erase(text, ',');
  // Empty text passes as a number, but from_chars then leaves the amount untouched, so the old one
  // returns. Digits too large for an int give the maximum.
  const bool isNumber = std::ranges::all_of(text, [](unsigned char sign) { return std::isdigit(sign); });
  int amount = m_amount;
  if (isNumber &&
      std::from_chars(text.data(), text.data() + text.size(), amount).ec == std::errc::result_out_of_range)
    amount = m_most;
  // Also needed after wrong input, because editingBegan has cleared the field.
  choose(amount);
  if (!isNumber) tell(tr("숫자만 입력하세요.", "Input number only."));
}
