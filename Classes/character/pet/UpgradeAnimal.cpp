/*
 * Fills the screen of a growing animal with its stars, its progress, the present and next bonus
 * and its name, and words the offer of food. A derived screen has to call read before drawAbility,
 * because read draws the level and thereby shows or hides layerNext, by which drawAbility knows
 * the highest level. Whenever getName differs from m_name, process draws the name again, and that
 * also brings the old one back after a refusal.
 */
#include "character/pet/UpgradeAnimal.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "character/pet/PetManager.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/DecoWindow.h"
#include "network/Request.h"
#include "rules/Pets.h"
#include "shop/ShopInfoManager.h"

namespace {

// Numbers as they are, and what the next level brings.
constexpr int GAP = 8;
constexpr int STARS = 6;

}  // namespace

bool UpgradeAnimal::read(int level, int touches) {
  if (!AnimalPopup::read("ccb/character_new/05pet/pet_upgrade.ccbi")) return false;
  drawLevel(level, touches);
  // The name itself is filled in by process, as m_name starts out empty.
  find<engine::EditBox>("editName")->setDelegate(this);
  return true;
}

void UpgradeAnimal::process() {
  AnimalPopup::process();
  if (getName() != m_name) drawName();
}

// The list of the shop shows the animal, too.
void UpgradeAnimal::closeClicked() {
  find<engine::EditBox>("editName")->endEditing();
  close();
  DecoWindow::refreshOpen();
}

// --- Its name ---

void UpgradeAnimal::drawName() {
  m_name = getName();
  label("labelTitle")->setText(m_name);
  find<engine::EditBox>("editName")->setText(m_name);
}

void UpgradeAnimal::editingEnded(engine::EditBox* name) {
  const std::string given = QtUtil::trim(name->text());
  if (given != m_name) {
    // The new name counts before the server has answered. The old one is kept so that onRenamed
    // can put it back.
    m_nameBefore = std::exchange(givenName(), given);
    askServer(sendName(), this, &UpgradeAnimal::onRenamed, Wait::GOING_ON);
  }
  // Needed even when nothing has changed: spaces typed around the name then vanish from the box.
  drawName();
}

void UpgradeAnimal::onRenamed(const Request& answered) {
  if (answered.isGranted()) return;
  givenName() = m_nameBefore;
  answered.tellRefusal();
}

// --- Its level ---

void UpgradeAnimal::drawAbility(int row, const char* caption, const std::string& now,
                                const std::string& next) const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const std::string number = std::to_string(row);
  const bool isHighest = !node("layerNext")->isVisible();
  node("layerAbility" + number)->setVisible(true);
  label("labelAbility" + number)->setText(caption);
  node("sprArrow" + number)->setVisible(!isHighest);
  engine::Node* numbers = node("layerAbilityNumber" + number);
  // The present number ends 30 left of the middle and the next begins 30 right of it, which leaves
  // 60 between them.
  graphics.drawNumber(NumberType::WHITE, engine::Align::Right, -30, 0, now, numbers);
  if (!isHighest) graphics.drawNumber(NumberType::YELLOW, engine::Align::Left, 30, 0, next, numbers);
}

void UpgradeAnimal::drawLevel(int level, int touches) const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  // Levels count from 0, so level 2 lights three stars. More than STARS are not lit.
  for (int star = 1; star <= level + 1 && star <= STARS; ++star)
    graphics.setSprite(sprite("sprStar" + std::to_string(star)), "ui/08COOK/COOK_book_star.png");

  // The level has to be in the table; only the one above it may be missing.
  const PetUpgradeInfo& now = *PetManager::getPetUpgradeInfo(level);
  const PetUpgradeInfo* higher = PetManager::getPetUpgradeInfo(level + 1);
  const bool isHighest = !higher;
  // At the highest level its own row stands in for the next, so the touches are measured against a
  // threshold that still exists.
  const PetUpgradeInfo& next = isHighest ? now : *higher;
  const int width = graphics.drawNumber(NumberType::WHITE, engine::Align::Left, 0, 0,
                                        QtUtil::getDecimalFormat(now.sp), node("layerSp"));
  graphics.drawNumber(NumberType::WHITE, engine::Align::Center, 0, 0,
                      std::to_string(touches) + "/" + std::to_string(next.cnt), node("layerTouches"));
  // Touches count from the very first, not from the last level: 30 of 40 fill three quarters, even
  // if the present level came at 20. Beyond the threshold the gauge stays full.
  graphics.setGauge(sprite("sprGauge"),
                    std::min(static_cast<float>(touches) / static_cast<float>(next.cnt), 1.0F));
  node("layerNext")->setVisible(!isHighest);
  if (isHighest) return label("labelNextLevel")->setText(tr("최고 레벨입니다.", "Max Level"));
  // Shows the gain alone, placed behind the present number by its drawn width: 50 now and 80 next
  // give +30.
  graphics.drawNumber(NumberType::YELLOW, engine::Align::Left, width + GAP, 0,
                      "+" + QtUtil::getDecimalFormat(next.sp - now.sp), node("layerSp"));
  graphics.drawNumber(NumberType::WHITE, engine::Align::Left, 0, 0, QtUtil::getDecimalFormat(next.exp),
                      node("layerExp"));
}

// --- Its food ---

int UpgradeAnimal::priceOf(int seconds) const {
  return static_cast<int>(rules::priceOfPetFood(seconds));
}

std::string UpgradeAnimal::questionFor(int price) const {
  return tr("{} 가리비를 사용해서\n먹이를 바로 얻으시겠어요?", "Get food now\nwith {} viroru?", price);
}

std::string UpgradeAnimal::arrival() const {
  return tr("먹이가 도착했어요.", "Food has just arrived.");
}
