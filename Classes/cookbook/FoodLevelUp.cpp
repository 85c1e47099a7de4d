#include "cookbook/FoodLevelUp.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/FoodInfo.h"
#include "engine/node/Label.h"
#include "engine/node/Layout.h"

bool FoodLevelUp::init(const FoodInfo& food) {
  QtLayer::init();
  setName("foodLevelUp");
  m_kelpmoor->pushBlackObject(this);
  setEventListener(true);
  m_kelpmoor->qtUtil->playEffect("lottery_cash");

  engine::Weak<engine::Node> layerFood, layerStar, sprMaster;
  engine::Weak<engine::Label> title;
  addLayout(engine::readLayout("ccb/cooking/food_levelup.ccbi",
                               engine::Bindings()
                                   .member("layerFood", layerFood)
                                   .member("layerStar", layerStar)
                                   .member("sprMaster", sprMaster)
                                   .member("labelTitle", title)
                                   .selector("closeClicked", this, &FoodLevelUp::closeClicked)));
  const bool isMastered = food.grade == MASTER_GRADE;
  if (title)
    title->setText(food.getName() + (isMastered ? tr(" 마스터", " Master") : tr(" 레벨업", " Level Up")));
  if (sprMaster) sprMaster->setVisible(isMastered);
  if (layerFood) food.drawFood(540, 330, layerFood, 255, 0.4F, true);
  // The layout has the two stars that are the least.
  for (int star = 2; layerStar && star < food.grade; ++star) {
    m_kelpmoor->qtGraphics->drawImage("ui/08COOK/COOK_recipe_star.png", static_cast<float>(390 + 60 * star),
                                      500, layerStar);
  }
  return true;
}

void FoodLevelUp::closeClicked(engine::Object*, engine::ButtonEvent) {
  close();
}
