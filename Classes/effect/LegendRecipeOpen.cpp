#include "effect/LegendRecipeOpen.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "engine/node/Label.h"
#include "engine/node/Layout.h"

namespace {

constexpr float FOOD_X = 540;
constexpr float FOOD_Y = 425;
constexpr float FOOD_SCALE = 0.6F;

}  // namespace

bool LegendRecipeOpen::init(const std::string& name, const std::string& picture) {
  QtLayer::init();
  m_kelpmoor->pushBlackObject(this);
  addLayout(engine::readLayout("ccb/effect/legend_recipe_open.ccbi",
                               engine::Bindings()
                                   .member("layerFood", m_layerFood)
                                   .member("labelTitle", m_labelTitle)
                                   .member("labelDescription", m_labelDescription)
                                   .member("labelConfirm", m_labelConfirm)
                                   .selector("closeClicked", this, &LegendRecipeOpen::closeClicked)));
  setEventListener(true);

  const std::string object = name + QtUtil::getPostPosition(name);
  if (m_labelTitle) m_labelTitle->setText(name + tr(" 레시피 오픈", " Recipe Opened"));
  if (m_labelDescription) {
    m_labelDescription->setText(m_kelpmoor->isKorean()
                                    ? "축하합니다! 지금부터 " + object + " 요리할 수 있습니다."
                                    : "Congratulations! Now you can cook " + name + ".");
  }
  if (m_labelConfirm) m_labelConfirm->setText(tr("확인", "Confirm"));
  drawRecipe(picture);
  m_kelpmoor->qtUtil->playEffect("lottery_cash");
  return true;
}

void LegendRecipeOpen::drawRecipe(const std::string& picture) {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  graphics.drawCcbi("ccb/effect/levelup_spin01.ccbi", FOOD_X, FOOD_Y, m_layerFood);
  graphics.drawImage(picture, FOOD_X, FOOD_Y, m_layerFood, FOOD_SCALE, FOOD_SCALE);
}

void LegendRecipeOpen::closeClicked(engine::Object* /*sender*/, engine::ButtonEvent /*event*/) {
  close();
}
