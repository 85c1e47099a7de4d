/*
 * Fills the common SkillUp popup with the numbers, words and request of the cafe manager's skill.
 * The level comes from CafeManager each time, so once raise has counted it up, skill describes the
 * next step.
 */
#include "cafe/ManagerSkillUp.h"

#include "Kelpmoor.h"
#include "cafe/Cafe.h"
#include "cafe/CafeManager.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "rules/Ingredients.h"
#include "rules/Restaurant.h"

bool ManagerSkillUp::init(engine::Callback<> raised) {
  m_raised = raised;
  return readSkill("ccb/cafe/manager_skill_up.ccbi");
}

SkillUp::Skill ManagerSkillUp::skill() const {
  const int level = m_kelpmoor->cafeManager->getSkill();
  return {.level = level,
          .highest = rules::MANAGER_SKILLS,
          .price = rules::priceOfManagerSkill(level),
          .reputation = CafeManager::getSkillSp(level),
          .nextReputation = CafeManager::getSkillSp(level + 1)};
}

// For each level, in the store: more stock and a quicker refill; in the food storage and in the pantry: more
// room.
void ManagerSkillUp::drawGains() const {
  constexpr int left = 335;
  constexpr int right = 745;
  constexpr int upper = 405;
  constexpr int lower = 295;
  // Each gain is worked out twice, for the present level and for the one after it.
  const auto draw = [now = skill().level, this](int x, int y, auto gainAt) {
    drawGain(x, y, gainAt(now), gainAt(now + 1));
  };
  draw(left, upper, [](int skill) { return "+" + std::to_string(skill); });
  // With 100 seconds as the base, the difference is a percentage: a refill that takes 90 gives
  // "-10%".
  draw(left, lower, [](int skill) { return std::to_string(rules::refillSeconds(100, skill) - 100) + "%"; });
  draw(right, upper,
       [](int skill) { return "+" + QtUtil::getDecimalFormat(rules::CAPACITY_PER_MANAGER_SKILL * skill); });
  // The other sources of room are set to 0, which leaves the manager's share alone.
  draw(right, lower,
       [](int skill) { return "+" + QtUtil::getDecimalFormat(rules::pantryCapacity(0, skill, 0, 0)); });
}

std::string ManagerSkillUp::question(const Skill& skill) const {
  return tr("상품권 {} 장을 사용하여 식재료 상점 스킬을\n{}레벨로 업그레이드합니다.",
            "Do you want to level up the food store skill to level {1} with {0} giftcard{s}?", skill.price,
            skill.level + 1);
}

Request* ManagerSkillUp::skillUp(const Skill& skill) const {
  // The level is the one before the raise, but the reputation already includes its gain.
  return m_kelpmoor->cafeManager->managerSkillUp(skill.level, skill.price,
                                                 ownCafe()->getSpecialPoint() + skill.gain());
}

// The skill counts towards the reputation, so it goes up before that is reckoned again. The opener
// is told last and finds both up to date.
void ManagerSkillUp::raise() {
  m_kelpmoor->cafeManager->addSkill();
  ownCafe()->calculateSpecialPoint();
  m_raised();
}
