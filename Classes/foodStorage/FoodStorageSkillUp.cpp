/*
 * Supplies the storage's own part of the common skill popup: level and price, the gains as drawn,
 * the question, the request and what changes once the skill is raised. It also shows the storage's
 * picture, which follows the storage's upgrade level and not the skill.
 */
#include "foodStorage/FoodStorageSkillUp.h"

#include <utility>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "foodStorage/FoodStorage.h"
#include "foodStorage/StorageLook.h"
#include "rules/Reputation.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/UserManager.h"

bool FoodStorageSkillUp::init(FoodStorage* window) {
  m_window = window;
  if (!readSkill("ccb/foodStorage/food_storage_skill_up.ccbi")) return false;
  // m_level starts at -1, so this first call draws the picture at once.
  process();
  return true;
}

void FoodStorageSkillUp::process() {
  // When the window has gone, the last level is kept, and the next line finds nothing to redraw.
  const int level = m_window ? m_window->storage()->upgradeLevel : m_level;
  if (std::exchange(m_level, level) == level) return;
  // Levels count from 0 but are shown from 1.
  label("labelLevel")->setText(tr("레벨 {}", "Level {}", level + 1));
  drawCupboards(level, sprite("sprItem"), sprite("sprItem2"));
}

SkillUp::Skill FoodStorageSkillUp::skill() const {
  const int level = player().foodStorageSkill;
  return {.level = level,
          .highest = rules::FOOD_STORAGE_SKILLS,
          .price = rules::priceOfStorageSkill(level),
          .reputation = static_cast<int>(rules::reputationOfStorageSkill(level)),
          .nextReputation = static_cast<int>(rules::reputationOfStorageSkill(level + 1))};
}

void FoodStorageSkillUp::drawGains() const {
  constexpr int x = 785;
  const int level = skill().level;
  const auto draw = [&](int y, int perLevel) {
    // Gains are totals and not steps: at skill 3 with 5 per level the card shows +15 now and +20
    // next.
    drawGain(x, y, "+" + QtUtil::getDecimalFormat(level * perLevel),
             "+" + QtUtil::getDecimalFormat((level + 1) * perLevel));
  };
  draw(405, rules::STORAGE_SLOTS_PER_SKILL);
  draw(295, rules::SLOT_CAPACITY_PER_SKILL);
}

std::string FoodStorageSkillUp::question(const Skill& skill) const {
  return tr("상품권 {} 장을 사용하여 요리 저장고 스킬을\n{}레벨로 업그레이드합니다.",
            "Do you want to level up the food storage skill to level {1} with {0} giftcard{s}?", skill.price,
            skill.level + 1);
}

Request* FoodStorageSkillUp::skillUp(const Skill& skill) const {
  // Sends the present points plus this step's gain, so the server gets the total after the
  // upgrade.
  return m_kelpmoor->userManager->foodStorageSkillUp(skill.level, skill.price,
                                                     ownFloor()->getSpecialPoint() + skill.gain());
}

void FoodStorageSkillUp::raise() {
  // The skill goes up first, since the storage's size is worked out from it when the window
  // refreshes.
  ++player().foodStorageSkill;
  ownFloor()->calculateSpecialPoint();
  if (m_window) m_window->refreshStorageList();
}
