/*
 * Draws a skill's level, gains, reputation and price into a popup and sells the next level for
 * gift cards, while a subclass says what the skill is. drawSkillUp takes a copy of the skill into
 * m_drawn, and both the drawing and the purchase work from it, so the price asked is the price
 * seen. Once a purchase is complete the subclass raises the level, and another drawSkillUp takes a
 * new copy.
 */
#include "common/SkillUp.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "effect/NumberInfo.h"
#include "shop/Restaurant.h"
#include "user/Payment.h"

namespace {

constexpr int REPUTATION_X = 276;
constexpr int REPUTATION_Y = 218;

}  // namespace

bool SkillUp::readSkill(std::string_view layout) {
  if (!read(layout, engine::Bindings().selector("giftcardClicked", this, &SkillUp::giftcardClicked)))
    return false;
  drawSkillUp();
  return true;
}

void SkillUp::drawSkillUp() {
  // Taken first, because drawGains ends in drawGain, which reads m_drawn.
  m_drawn = skill();
  const bool isHighest = m_drawn.level >= m_drawn.highest;
  node("layerImage")->removeAllChildren();
  node("layerPlus")->setVisible(!isHighest);
  node("sprGiftcard")->setVisible(!isHighest);
  node("labelConfirm")->setVisible(isHighest);
  drawStars(m_drawn);
  drawGains();
  drawReputation(m_drawn);
  if (!isHighest) drawPrice("sprGiftcard", m_drawn.price, NumberType::LARGE_WHITE);
}

void SkillUp::drawStars(const Skill& skill) const {
  constexpr int middle = 540;
  constexpr int step = 50;
  // The row is centred on 540: five levels put the stars at 440, 490, 540, 590 and 640, four at
  // 465 to 615.
  for (int i = 0; i < skill.highest; ++i) {
    m_kelpmoor->qtGraphics->drawImage(
        i < skill.level ? "ui/08COOK/COOK_recipe_star.png" : "ui/08COOK/COOK_recipe_star_BG.png",
        static_cast<float>(middle + step * i - step * (skill.highest - 1) / 2), 520, node("layerImage"), 0.8F,
        0.8F);
  }
}

void SkillUp::drawGain(int x, int y, const std::string& now, const std::string& next) const {
  constexpr int besideArrow = 38;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Node* layer = node("layerImage");
  if (m_drawn.level >= m_drawn.highest) {
    graphics.drawNumber(NumberType::YELLOW, engine::Align::Center, x, y, now, layer);
    return;
  }
  graphics.drawNumber(NumberType::WHITE, engine::Align::Right, x - besideArrow, y, now, layer);
  graphics.drawNumber(NumberType::YELLOW, engine::Align::Left, x + besideArrow, y, next, layer);
}

void SkillUp::drawReputation(const Skill& skill) const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Node* layer = node("layerImage");
  int x = REPUTATION_X;
  // At level 0 there is no number yet and the gain stands at REPUTATION_X itself; otherwise the
  // returned width moves it behind the number.
  if (skill.level > 0)
    x +=
        graphics.drawNumber(NumberType::WHITE, engine::Align::Left, x, REPUTATION_Y, skill.reputation, layer);
  if (skill.level < skill.highest)
    graphics.drawNumber(NumberType::YELLOW, engine::Align::Left, x, REPUTATION_Y,
                        "+" + QtUtil::getDecimalFormat(skill.gain()), layer);
}

void SkillUp::giftcardClicked() {
  const Skill now = m_drawn;
  // At the highest level the button only confirms.
  if (now.level >= now.highest) return close();
  buy({.price = {{rules::GIFT_CARD, now.price}},
       .question = question(now),
       .request = [this, now] { return skillUp(now); }},
      this, &SkillUp::onSkillUpCompleted);
}

void SkillUp::onSkillUpCompleted() {
  // Must come before drawSkillUp, after which m_drawn.gain() would be that of the following level.
  NumberInfo::show(ownFloor(), rules::REPUTATION, m_drawn.gain(), AFTER_THE_PRICE);
  raise();
  drawSkillUp();
}
