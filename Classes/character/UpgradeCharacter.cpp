/*
 * Runs the window in which one of the staff is renamed, trained and dressed. Levels are counted
 * from 0 inside and from 1 on the screen, so upgradeLevel + 2 is the number shown for the next
 * one. Training goes through goldClicked, which checks price and manager before it asks; the draw
 * methods show state, next level and gains. A new name is taken over when the editing ends,
 * clothes when the window closes, and updateCostume is then asked to save them.
 */
#include "character/UpgradeCharacter.h"

#include "Kelpmoor.h"
#include "character/CostumeManager.h"
#include "character/FittingRoom.h"
#include "character/UsualName.h"
#include "character/manager/ManagerInfo.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/DecoWindow.h"
#include "network/Request.h"
#include "shop/CatalogueRecords.h"
#include "shop/Shop.h"
#include "user/SaveReason.h"

namespace {

// Numbers as they are, and what the next level adds.
constexpr int GAP = 8;

}  // namespace

bool UpgradeCharacter::init(CharacterInfo* who) {
  m_who = who;
  if (!read("ccb/character_new/chef_upgrade.ccbi", who)) return false;
  for (const char* caption : {"labelCash", "labelBook"})
    label(caption)->setText(tr("즉시완료", "Finish Training"));
  auto* name = find<engine::EditBox>("editName");
  name->setText(who->getName());
  name->setDelegate(this);
  // The layout is read before this because the fitting room calls drawSkills while it is set up,
  // when m_fittingRoom is still empty. Without a fitting room the window opens all the same.
  m_fittingRoom = engine::create<FittingRoom>(who, engine::Callback<>(this, &UpgradeCharacter::drawSkills));
  if (m_fittingRoom) addChild(m_fittingRoom);
  return true;
}

// --- Leaving ---

void UpgradeCharacter::closeClicked() {
  // The back key leaves the name as it is typed.
  find<engine::EditBox>("editName")->endEditing();
  // Ending the edit above may set m_isRenamed, so it comes before the test below. wearTried has a
  // line of its own because it must run after a rename, too.
  const bool isDressed = m_fittingRoom && m_fittingRoom->wearTried();
  if (isDressed || m_isRenamed)
    askServer(m_kelpmoor->costumeManager->updateCostume(m_who->kind), Wait::GOING_ON);
  close();
  DecoWindow::refreshOpen();
}

// What is only tried on stays here.
void UpgradeCharacter::gamePauses() {
  // Takes over a name that is still being typed, so that the next line can save it.
  find<engine::EditBox>("editName")->endEditing();
  if (m_isRenamed) askServer(m_kelpmoor->costumeManager->updateCostume(m_who->kind), Wait::UNNOTICED);
}

void UpgradeCharacter::editingEnded(engine::EditBox* name) {
  const std::string given = QtUtil::trim(name->text());
  if (given != m_who->getName()) {
    m_who->name = usualNameOf(*m_who).ownOf(given);
    m_isRenamed = true;
    drawTitle();
  }
  // Puts the name in use back into the box, so that blanks trimmed above vanish there, too.
  name->setText(m_who->getName());
}

// --- Training ---

void UpgradeCharacter::goldClicked() {
  const Price levelPrice = m_who->getUpgradePrice();
  if (levelPrice.empty() || levelPrice[0].count < 1) return;
  const rules::Amount price = levelPrice[0];
  const int level = m_who->upgradeLevel + 2;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (const int needed = missingManagerLevel(); needed > 0)
    return tell(
        tr("{}{을} {}레벨로 교육하려면\n매니저가 {} 레벨 이상이어야 합니다.\n현재 매니저는 {} "
           "레벨입니다.",
           "Your manager level must be at least {2} to train {0} to level {1}.\nCurrently, your manager "
           "level is {3}.",
           m_who->getName(), level, needed, m_who->shop->manager->getUpgradeLevel() + 1));
  thing()->startUpgrade(
      tr("{}{을} {}레벨로 교육하는데\n{}{이} 사용됩니다.\n\n교육을 시작하시겠어요?",
         m_who->kind == KIND_MANAGER ? "Train {} to level {}\nwith {}?" : "Train {}\nto level {}\nwith {}?",
         m_who->getName(), level, textOf({price})),
      SaveReason::STAFF);
}

int UpgradeCharacter::missingManagerLevel() const {
  const ManagerInfo* manager = m_who->shop ? m_who->shop->manager.get() : nullptr;
  if (!manager || m_who->kind == KIND_MANAGER || !next()) return 0;
  // Compares levels counted from 0 and answers with one counted from 1: if next()->level is 3 and
  // the manager has 2, it gives 4. With 3 the manager is high enough, and 0 stands for nothing
  // missing.
  return manager->getUpgradeLevel() < next()->level ? next()->level + 1 : 0;
}

bool UpgradeCharacter::isInSeason() const {
  // The mirror decides while there is one, so the answer follows what is only tried on.
  return m_fittingRoom ? m_fittingRoom->isInSeason() : m_who->checkThemeClothes();
}

// When the time is up, the level comes with the server's answer.
void UpgradeCharacter::workEnded() {
  // While an end time is still set the level hasn't come, and nothing is redrawn.
  if (m_who->upgradeEndTime > 0) return;
  drawState();
  if (m_fittingRoom) m_fittingRoom->refresh();
}

// --- Looks ---

void UpgradeCharacter::drawUpgrade() {
  node("labelTraining")->setVisible(next() && !isRunning());
  drawTitle();
  drawLevel();
  drawManagerLock();
  drawSkills();
}

void UpgradeCharacter::drawManagerLock() const {
  // While training runs the lock stays hidden, whatever the manager's level.
  const int needed = isRunning() ? 0 : missingManagerLevel();
  node("layerMgrLock")->setVisible(needed > 0);
  label("labelMgrLock")->setText(tr("매니저\n레벨 {}", "Manager\nlevel {}", needed));
}

void UpgradeCharacter::drawTitle() const {
  const std::string name = m_who->getName();
  const int level = m_who->upgradeLevel + 2;
  label("labelUpgrade")
      ->setText(!next()       ? tr("{} 교육 완료!", "{} Training Completed!", name)
                : isRunning() ? tr("{} {}레벨 교육중", "Training {} to level {}", name, level)
                              : tr("{1}레벨 교육을 시작하시겠어요?", "Train {0} to level {1}?", name, level));
}

// A star for each level that there is, the reputation for this level and the next one, and the experience for
// reaching that.
void UpgradeCharacter::drawLevel() const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const int level = m_who->upgradeLevel;
  constexpr int places = 9;
  for (int star = 0; star < places; ++star) {
    engine::Sprite* place = sprite("sprStar" + std::to_string(star + 1));
    place->setVisible(m_who->getLevelInfo(star));
    // An upgradeLevel of 0 already fills the first star; 2 fills three.
    if (star <= level) graphics.setSprite(place, "ui/08COOK/COOK_book_star.png");
  }

  engine::Node* numbers = node("layerUpgradeNumber");
  numbers->removeAllChildren();
  const auto draw = [&](NumberType style, const char* caption, int after, const std::string& value) {
    constexpr int behindCaption = 140;
    const engine::Vec2 place = node(caption)->position();
    return graphics.drawNumber(style, engine::Align::Left, static_cast<int>(place.x) + behindCaption + after,
                               static_cast<int>(place.y), value, numbers);
  };
  const UpgradeInfo* now = m_who->getLevelInfo(level);
  // Without an entry for this level the gain below is the next one's whole value; otherwise it is
  // the difference, so 30 now and 50 next show +20.
  const int reputation = now ? now->sp : 0;
  const int width = draw(NumberType::WHITE, "labelSp", 0, QtUtil::getDecimalFormat(reputation));
  node("labelExp")->setVisible(next());
  if (!next()) return;
  draw(NumberType::YELLOW, "labelSp", width + GAP, "+" + QtUtil::getDecimalFormat(next()->sp - reputation));
  draw(NumberType::WHITE, "labelExp", 0, QtUtil::getDecimalFormat(next()->exp));
}

int UpgradeCharacter::drawNow(int row, const std::string& caption, const std::string& now) const {
  const std::string number = std::to_string(row);
  node("layerSkill" + number)->setVisible(true);
  label("labelSkill" + number)->setText(caption);
  // Hidden here and shown again by drawChange when there is something to point at; otherwise an
  // arrow from an earlier drawing would remain.
  node("sprArrow" + number)->setVisible(false);
  engine::Node* numbers = node("layerSkillNumber" + number);
  numbers->removeAllChildren();
  return m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Left, 0, 0, now, numbers);
}

void UpgradeCharacter::drawSkill(int row, const std::string& caption, const std::string& now,
                                 const std::string& gain) const {
  // drawNow empties the row's numbers, so the gain can be drawn only after it; the width it
  // returns puts the gain GAP to the right of the number.
  const int width = drawNow(row, caption, now);
  m_kelpmoor->qtGraphics->drawNumber(NumberType::YELLOW, engine::Align::Left, width + GAP, 0, gain,
                                     node("layerSkillNumber" + std::to_string(row)));
}

void UpgradeCharacter::drawChange(int row, const std::string& caption, const std::string& now,
                                  const std::string& then) const {
  drawNow(row, caption, now);
  if (then.empty()) return;
  const std::string number = std::to_string(row);
  engine::Node* arrow = node("sprArrow" + number);
  arrow->setVisible(true);
  // Turns the arrow's place into one inside the number layer: with the arrow at 200 and the layer
  // at 120, the new value starts at 104.
  const float behind = arrow->x() - node("layerSkillNumber" + number)->x() + 24;
  m_kelpmoor->qtGraphics->drawNumber(NumberType::YELLOW, engine::Align::Left, static_cast<int>(behind), 0,
                                     then, node("layerSkillNumber" + number));
}
