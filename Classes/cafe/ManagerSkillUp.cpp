#include "cafe/ManagerSkillUp.h"

#include "Kelpmoor.h"
#include "cafe/Cafe.h"
#include "cafe/CafeManager.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "effect/NumberInfo.h"
#include "rules/Reputation.h"
#include "shop/Restaurant.h"
#include "user/Payment.h"

namespace {

constexpr NumberType NOW = 0;
constexpr NumberType NEXT = 2;
constexpr NumberType PRICE = 1;

int skill() {
  return m_kelpmoor->cafeManager->getSkill();
}

int reputationGained(int before) {
  return rules::reputationOfManagerSkill(before + 1) - rules::reputationOfManagerSkill(before);
}

}  // namespace

bool ManagerSkillUp::init(engine::Callback<> raised) {
  if (!ownCafe() ||
      !read("ccb/cafe/manager_skill_up.ccbi",
            engine::Bindings().selector("giftcardClicked", this, &ManagerSkillUp::giftcardClicked)))
    return false;
  m_raised = raised;
  drawSkillUp();
  return true;
}

void ManagerSkillUp::drawSkillUp() {
  constexpr int left = 303;
  constexpr int right = 777;
  constexpr int upper = 405;
  constexpr int lower = 295;
  constexpr int rewardsY = 218;
  const int level = skill();
  const bool isHighest = level >= rules::MANAGER_SKILLS;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Node* layer = node("layerImage");
  layer->removeAllChildren();
  node("layerPlus")->setVisible(!isHighest);
  node("sprGiftcard")->setVisible(!isHighest);
  node("labelConfirm")->setVisible(isHighest);
  for (int star = 0; star < rules::MANAGER_SKILLS; ++star)
    graphics.drawImage(star < level ? "ui/08COOK/COOK_recipe_star.png" : "ui/08COOK/COOK_recipe_star_BG.png",
                       static_cast<float>(315 + 50 * star), 520, layer, 0.8F, 0.8F);
  drawGain(left, upper, 1, "+", "");
  drawGain(left, lower, 5, "-", "%");
  drawGain(right, upper, 100, "+", "");
  drawGain(right, lower, 5, "+", "");

  int x = 250;
  if (level > 0)
    x += graphics.drawNumber(NOW, engine::Align::Left, x, rewardsY, rules::reputationOfManagerSkill(level),
                             layer);
  if (isHighest) return;
  graphics.drawNumber(NEXT, engine::Align::Left, x + 8, rewardsY,
                      "+" + QtUtil::getDecimalFormat(reputationGained(level)), layer);
  graphics.drawNumber(PRICE, 540, rules::priceOfManagerSkill(level), layer, {}, sprite("sprGiftcard"));
}

// What the skill does now, and what with its next level.
void ManagerSkillUp::drawGain(int x, int y, int perLevel, const char* sign, const char* unit) const {
  const int level = skill();
  const auto draw = [&](NumberType style, engine::Align align, int at, int reached) {
    m_kelpmoor->qtGraphics->drawNumber(
        style, align, at, y, sign + QtUtil::getDecimalFormat(reached * perLevel) + unit, node("layerImage"));
  };
  if (level >= rules::MANAGER_SKILLS) return draw(NEXT, engine::Align::Center, x, level);
  draw(NOW, engine::Align::Right, x - 35, level);
  draw(NEXT, engine::Align::Left, x + 35, level + 1);
}

void ManagerSkillUp::giftcardClicked() {
  const int level = skill();
  if (level >= rules::MANAGER_SKILLS) return closeClicked();
  const int price = rules::priceOfManagerSkill(level);
  buy({.price = {{rules::GIFT_CARD, price}},
       .question = tr("상품권 {} 장을 사용하여 식재료 상점 스킬을\n{}레벨로 업그레이드합니다.",
                      "Do you want to level up the food store skill to level {1} with {0} giftcards?", price,
                      level + 1),
       .request =
           [level, price] {
             CafeManager& cafe = *m_kelpmoor->cafeManager;
             return cafe.managerSkillUp(level, price, cafe.getSpecialPoint() + reputationGained(level));
           }},
      this, &ManagerSkillUp::onSkillUpCompleted);
}

void ManagerSkillUp::onSkillUpCompleted() {
  NumberInfo::show(ownFloor(), rules::REPUTATION, reputationGained(skill()), AFTER_THE_PRICE);
  m_kelpmoor->cafeManager->addSkill();
  if (Cafe* cafe = ownCafe()) cafe->calculateSpecialPoint();
  m_raised();
  drawSkillUp();
}
