/*
 * Adds to the upgrade screen what is the manager's own: the tip now and after the next level, and
 * the button to the skill popup.
 */
#include "character/manager/UpgradeManagerInfo.h"

#include "cafe/ManagerSkillUp.h"
#include "common/Text.h"
#include "rules/Sales.h"

bool UpgradeManagerInfo::init(CharacterInfo* manager) {
  if (!UpgradeCharacter::init(manager)) return false;
  node("layerSkillUp")->setVisible(true);
  button("btnSkillUp")->setHandler(engine::ButtonCallback(this, &UpgradeManagerInfo::skillClicked));
  return true;
}

void UpgradeManagerInfo::drawSkills() {
  // The tip on 100 is the percentage itself: if tipInCafe answers 12, "12%" is shown. At the last
  // level the second text stays empty.
  const auto tipAt = [](int level) { return std::to_string(rules::tipInCafe(100, level)) + "%"; };
  const int level = who().upgradeLevel;
  drawChange(1, tr("팁", "Tip"), tipAt(level), next() ? tipAt(level + 1) : "");
}

void UpgradeManagerInfo::skillClicked() {
  openPopupOver<ManagerSkillUp>(this, engine::Callback<>());
}
