/*
 * Draws the attendance calendar in rows of seven days, with a stamp for each day attended and a
 * frame around the latest. The same drawing serves the opening and each change of the offers, and
 * takes the count from the player anew.
 */
#include "present/Attendance.h"

#include <string>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "present/PresentManager.h"
#include "rules/Attendance.h"
#include "user/UserInfo.h"

namespace {

constexpr int WEEK = 7;
constexpr int COLUMN = 130;
constexpr int ROW = 138;

}  // namespace

bool Attendance::init() {
  if (!read("ccb/shop/attendance.ccbi")) return false;
  label("labelTitle")
      ->setText(tr("출석체크 이벤트(보상은 우편함에서 확인하세요.)", "Attendance Event(Check out Mailbox.)"));
  drawDays();
  return true;
}

void Attendance::drawDays() const {
  // Without this, a redraw would put a second set of days and stamps over the first.
  node("layerDays")->removeAllChildren();
  for (int day = 0; day < std::ssize(rules::ATTENDANCE); ++day) drawDay(day);

  const int attended = player().attendance;
  // Days count from 0 here: the ninth is 8, so column 1 of row 1, with its stamp at 310, 437.
  for (int day = 0; day < attended; ++day)
    m_kelpmoor->qtGraphics->drawImage("ui/00COM/stamp.png", static_cast<float>(day % WEEK * COLUMN + 180),
                                      static_cast<float>(575 - day / WEEK * ROW), node("layerDays"));
  const int latest = attended - 1;
  node("sprFrame")
      ->setPosition(static_cast<float>(latest % WEEK * COLUMN + 150),
                    static_cast<float>(533 - latest / WEEK * ROW));
}

// Closing also resets the manager's calendarDueFor, which a plain close() would leave as it was.
void Attendance::closeClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_kelpmoor->presentManager->calendarDueFor = 0;
  close();
}

void Attendance::drawDay(int day) const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  // The fourteenth day, index 13, stands at x 930, with its caption at 345 and its number at 375.
  const int x = day % WEEK * COLUMN + 150;
  const int below = day / WEEK * ROW;
  graphics.drawString(x, 483 - below, tr("{} 일", "Day {}", day + 1), node("layerDays"), {32, 32, 32}, 20,
                      engine::Align::Center);
  graphics.drawNumber(NumberType::YELLOW, engine::Align::Center, x, 513 - below,
                      rules::ATTENDANCE.at(day).count, node("layerDays"));
}
