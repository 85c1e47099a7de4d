/*
 * Draws scores and a grade's badge into the node layerNumber, so a derived popup has to read its
 * layout before it calls either method.
 */
#include "grade/ScorePopup.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "grade/GradeMark.h"
#include "grade/Scores.h"

void ScorePopup::drawScores(int floor, std::optional<int> score) const {
  const Scores scores = scoresOf(floor);
  const auto draw = [this](int x, int y, int value) {
    m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Center, x, y, value,
                                       node("layerNumber"));
  };
  draw(303, 442, scores.best);
  draw(303, 339, scores.thisWeek);
  // Without another score its place on the right stays empty.
  if (score) draw(777, 339, *score);
}

void ScorePopup::drawBadge(int grade) const {
  constexpr float scale = 1.4F;
  auto* badge = engine::create<GradeMark>(grade);
  badge->setPosition(540, 425);
  badge->setScale(scale);
  node("layerNumber")->addChild(badge);
}
