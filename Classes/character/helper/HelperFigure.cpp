/*
 * Dresses and moves the helper's figure, built on that of a guest. It doesn't act by itself:
 * SocialHelper sets place and direction, calls step() to move her and show() to draw her there.
 */
#include "character/helper/HelperFigure.h"

#include "Kelpmoor.h"
#include "common/Option.h"
#include "common/QtUtil.h"

namespace {

constexpr int SPRING = 1;
constexpr int WINTER = 3;

}  // namespace

HelperFigure::HelperFigure(Shop* firstFloor) : GuestInfo(firstFloor, 0) {
  const Option& option = *m_kelpmoor->option;
  gender = FEMALE;
  costume = {.bust = option.season == WINTER   ? 12
                     : option.season == SPRING ? 5
                                               : 8,
             .face = 9,
             .hair = 1,
             .acc = 4};
  m_leg = 9;
  m_muffler = option.season == WINTER && option.snow == 1 ? 0 : NO_MUFFLER;
  m_sortIndex = Z;
}

void HelperFigure::step() {
  // The speed is drawn once and then kept. At 50 the stride is 3 by 1.5, and across always stays
  // twice down, which keeps her on the line of the street.
  if (m_stride.x == 0) {
    const float speed = static_cast<float>(QtUtil::MakeRand(50, 60)) / 100;
    m_stride = {6 * speed, 3 * speed};
  }
  move(m_stride);
}

void HelperFigure::show(bool walks) {
  m_walks = walks;
  makeFigures();
  drawCharacter();
}
