#include "foodStorage/FoodStorageSkillUp.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "effect/NumberInfo.h"
#include "foodStorage/FoodStorage.h"
#include "foodStorage/StorageLook.h"
#include "rules/Reputation.h"
#include "shop/MyShop.h"
#include "user/Payment.h"
#include "user/UserManager.h"

namespace {

constexpr NumberType NOW = 0;
constexpr NumberType NEXT = 2;
constexpr NumberType PRICE = 1;

constexpr int SLOTS_Y = 405;
constexpr int CAPACITY_Y = 295;
constexpr int REPUTATION_Y = 218;

int& skill() {
  return m_kelpmoor->userManager->userInfo->foodStorageSkill;
}

// What the game tells of a new level, and the server keeps as the restaurant's best.
int reputationShown(int before) {
  return 400 * (before + 1);
}

}  // namespace

bool FoodStorageSkillUp::init(FoodStorage* window) {
  m_window = window;
  if (!read("ccb/foodStorage/food_storage_skill_up.ccbi",
            engine::Bindings().selector("giftcardClicked", this, &FoodStorageSkillUp::giftcardClicked)))
    return false;
  const int level = window->storage()->upgradeLevel;
  label("labelLevel")->setText(tr("레벨 {}", "Level {}", level + 1));
  drawCupboards(level, sprite("sprItem"), sprite("sprItem2"));
  drawSkillUp();
  return true;
}

void FoodStorageSkillUp::drawSkillUp() {
  const int level = skill();
  const bool isHighest = level >= rules::FOOD_STORAGE_SKILLS;
  node("layerImage")->removeAllChildren();
  node("layerPlus")->setVisible(!isHighest);
  node("sprGiftcard")->setVisible(!isHighest);
  node("labelConfirm")->setVisible(isHighest);
  drawStars(level);
  drawGain(SLOTS_Y, rules::STORAGE_SLOTS_PER_SKILL);
  drawGain(CAPACITY_Y, rules::SLOT_CAPACITY_PER_SKILL);

  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const auto reputation = [](int at) { return static_cast<int>(rules::reputationOfStorageSkill(at)); };
  int x = 276;
  if (level > 0)
    x +=
        graphics.drawNumber(NOW, engine::Align::Left, x, REPUTATION_Y, reputation(level), node("layerImage"));
  if (isHighest) return;
  graphics.drawNumber(NEXT, engine::Align::Left, x, REPUTATION_Y,
                      "+" + QtUtil::getDecimalFormat(reputation(level + 1) - reputation(level)),
                      node("layerImage"));
  graphics.drawNumber(PRICE, 540, rules::priceOfStorageSkill(level), node("layerImage"), {},
                      sprite("sprGiftcard"));
}

void FoodStorageSkillUp::drawStars(int level) const {
  for (int i = 0; i < rules::FOOD_STORAGE_SKILLS; ++i) {
    m_kelpmoor->qtGraphics->drawImage(
        i < level ? "ui/08COOK/COOK_recipe_star.png" : "ui/08COOK/COOK_recipe_star_BG.png",
        static_cast<float>(265 + 50 * i), 520, node("layerImage"), 0.8F, 0.8F);
  }
}

// What the skill adds now, and what with its next level.
void FoodStorageSkillUp::drawGain(int y, int perLevel) const {
  const int level = skill();
  const auto draw = [&](NumberType style, engine::Align align, int x, int at) {
    m_kelpmoor->qtGraphics->drawNumber(style, align, x, y, "+" + QtUtil::getDecimalFormat(at * perLevel),
                                       node("layerImage"));
  };
  if (level >= rules::FOOD_STORAGE_SKILLS) return draw(NEXT, engine::Align::Right, 825, level);
  draw(NOW, engine::Align::Right, 745, level);
  draw(NEXT, engine::Align::Left, 825, level + 1);
}

void FoodStorageSkillUp::giftcardClicked() {
  const int level = skill();
  if (level >= rules::FOOD_STORAGE_SKILLS) return close();
  const int price = rules::priceOfStorageSkill(level);
  buy({.price = {{rules::GIFT_CARD, price}},
       .question = tr("상품권 {} 장을 사용하여 요리 저장고 스킬을\n{}레벨로 업그레이드합니다.",
                      "Do you want to level up the food storage skill to level {1} with {0} giftcards?",
                      price, level + 1),
       .request =
           [level, price] {
             return m_kelpmoor->userManager->foodStorageSkillUp(
                 level, price, m_kelpmoor->myShop->getSpecialPoint() + reputationShown(level));
           }},
      this, &FoodStorageSkillUp::onSkillUpCompleted);
}

void FoodStorageSkillUp::onSkillUpCompleted() {
  constexpr int afterPrice = 20;  // frames
  MyShop* restaurant = m_kelpmoor->myShop;
  NumberInfo::show(restaurant, rules::REPUTATION, reputationShown(skill()), afterPrice);
  ++skill();
  restaurant->calculateSpecialPoint();
  if (m_window) m_window->refresh();
  drawSkillUp();
}
