/*
 * Builds a grade's badge from the tier's picture and a row of small stars.
 */
#include "grade/GradeMark.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "engine/node/Sprite.h"
#include "rules/Grades.h"

namespace {

constexpr float STAR_X = -40;
constexpr float STAR_STEP = 20;
constexpr float STAR_Y = -45;

}  // namespace

bool GradeMark::init(int grade, bool withStars) {
  Layer::init();
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  addChild(graphics.getGradeSprite(grade));
  if (!withStars || grade <= 0) return true;
  // Grades count from 1 within the tiers. With three to a tier, grade 4 would get one star and
  // grade 6 three.
  const int stars = (grade - 1) % rules::GRADES_IN_TIER + 1;
  for (int i = 0; i < stars; ++i) {
    graphics.drawImage("ui/01MD/shop_lv_star2.png", STAR_X + STAR_STEP * static_cast<float>(i), STAR_Y, this,
                       0.5F, 0.5F);
  }
  return true;
}
