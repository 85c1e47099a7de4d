/*
 * Shows a recipe with its new stars, and words it as mastery at the best grade.
 */
#include "cookbook/FoodLevelUp.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/FoodInfo.h"

bool FoodLevelUp::init(const FoodInfo& food) {
  if (!read("ccb/cooking/food_levelup.ccbi")) return false;
  m_kelpmoor->qtUtil->playEffect("lottery_cash");
  const bool isMastered = food.grade == MASTER_GRADE;
  label("labelTitle")
      ->setText(isMastered ? tr("{} 마스터", "{} Master", food.getName())
                           : tr("{} 레벨업", "{} Level Up", food.getName()));
  node("sprMaster")->setVisible(isMastered);
  food.drawFood(540, 330, node("layerFood"), 255, 0.4F, true);
  // The layout has the two stars that are the least.
  for (int star = 2; star < food.grade; ++star) {
    // The third star stands at x 510, each further one 60 to the right.
    m_kelpmoor->qtGraphics->drawImage("ui/08COOK/COOK_recipe_star.png", static_cast<float>(390 + 60 * star),
                                      500, node("layerStar"));
  }
  // Half a star's distance for each one missing keeps a shorter row centred; at the best grade the
  // shift is 0.
  node("layerStars")->setX(static_cast<float>(30 * (MASTER_GRADE - food.grade)));
  return true;
}
