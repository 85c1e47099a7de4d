/*
 * Runs the pantry's window: the title with the level, the units held against the capacity, the
 * time left of an upgrade, and the list of ingredients. The ingredients come from PantryManager,
 * while the level, the upgrade and the list's last position belong to the FloorAcc. process
 * watches that FloorAcc and redraws when its level changes; popups opened from here call
 * refreshPantryList after their own changes. m_level and m_seconds record what is on the screen,
 * so that drawing happens on a change.
 */
#include "pantry/Pantry.h"

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "cafe/ManagerSkillUp.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "pantry/PantryItemInfo.h"
#include "pantry/PantryManager.h"
#include "pantry/PantryUpgrade.h"
#include "rules/Ingredients.h"
#include "shop/StatusBar.h"
#include "tutorial/CafeTutorialManager.h"

namespace {

PantryManager& ingredients() {
  return *m_kelpmoor->pantryManager;
}

}  // namespace

void Pantry::open(FloorAcc* pantry) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  const StatusBar* bar = statusBar();
  // The menu is hidden only if the popup did open, because closeClicked is what shows it again.
  if (openPopup<Pantry>(pantry) && bar) bar->showMenuLayer(false);
}

Pantry::~Pantry() {
  if (m_kelpmoor) m_kelpmoor->removeUnusedTextures();
}

bool Pantry::init(FloorAcc* pantry) {
  m_pantry = pantry;
  if (!read("ccb/pantry/pantryMain.ccbi", scrollBindings()
                                              .selector("upgradeClicked", this, &Pantry::upgradeClicked)
                                              .selector("skillClicked", this, &Pantry::skillClicked)))
    return false;
  addList();
  drawTitle();
  drawTimer();
  // storagePlace is where closeClicked or refreshPantryList last left the list, so the window
  // opens at the same place again.
  reloadList(m_pantry->storagePlace);
  // Opening the window in this step reports BAKE as complete; SEE_PANTRY itself is reported as
  // done in closeClicked.
  if (m_kelpmoor->cafeTutorialManager->checkTutorial(rules::SEE_PANTRY))
    m_kelpmoor->cafeTutorialManager->tutorialComplete(rules::BAKE);
  return true;
}

HandPlace Pantry::taught() {
  return m_kelpmoor->cafeTutorialManager->checkTutorial(rules::SEE_PANTRY) ? wayOut() : HandPlace();
}

void Pantry::closeClicked() {
  m_kelpmoor->cafeTutorialManager->stepDone(rules::SEE_PANTRY);
  if (const StatusBar* bar = statusBar()) bar->showMenuLayer(true);
  m_pantry->storagePlace = m_list->offset();
  close();
}

void Pantry::process() {
  // drawTitle sets m_level to the new level, so one change of level causes one reload.
  if (m_pantry->upgradeLevel != m_level) refreshPantryList();
  drawTimer();
}

void Pantry::refreshPantryList() {
  // The position is saved before the reload, which takes it from there; otherwise the list would
  // jump to an older place.
  m_pantry->storagePlace = m_list->offset();
  drawTitle();
  reloadList(m_pantry->storagePlace);
}

// --- What it can hold ---

void Pantry::drawTitle() {
  m_level = m_pantry->upgradeLevel;
  // Levels count from 0 and are shown from 1: upgradeLevel 0 reads "Level 1". The plus below is
  // visible while the table has a level after this one.
  label("labelTitle")->setText(tr("식재료 저장고(레벨 {})", "Pantry (Level {})", m_level + 1));
  node("sprPlus")->setVisible(m_pantry->getLevelInfo(m_level + 1));
  node("sprSkillPlus")->setVisible(m_kelpmoor->cafeManager->getSkill() < rules::MANAGER_SKILLS);
  drawStorage();
}

void Pantry::drawStorage() const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Node* numbers = node("layerStorage");
  const int units = ingredients().getIngredientCnt();
  numbers->removeAllChildren();
  // The units end at x 0 and the capacity begins there, so the two meet at the slash. With 100
  // units and a capacity of 100 the room is 0, and the units turn red.
  graphics.drawNumber(ingredients().getRoom() > 0 ? NumberType::YELLOW : NumberType::RED,
                      engine::Align::Right, 0, 0, units, numbers);
  graphics.drawNumber(NumberType::WHITE, engine::Align::Left, 0, 0,
                      "/" + QtUtil::getDecimalFormat(ingredients().getCapacity()), numbers);
  node("labelEmpty")->setVisible(units == 0);
}

void Pantry::drawTimer() {
  node("layerTimer")->setVisible(m_pantry->upgrading);
  const int seconds = m_pantry->getRemainingTime();
  // Redraws when the second has changed, however often process calls this. m_seconds starts at -1,
  // so a first value of 0 is drawn as well.
  if (!m_pantry->upgrading || seconds == m_seconds) return;
  m_seconds = seconds;
  m_pantry->drawUpgradeTimer(node("layerTimerNumber"), sprite("sprGauge"));
}

void Pantry::upgradeClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopupOver<PantryUpgrade>(this, this);
}

void Pantry::skillClicked() {
  // A better skill changes the capacity and perhaps the skill's plus, so the whole window is
  // refreshed afterwards.
  openPopupOver<ManagerSkillUp>(this, engine::Callback<>(this, &Pantry::refreshPantryList));
}

// --- The ingredients ---

int Pantry::cellCount(engine::ListView*) {
  return static_cast<int>(ingredients().ingredients().size());
}

engine::Size Pantry::cellSize(engine::ListView*, int) {
  return PantryItemInfo::SIZE;
}

engine::ListCell* Pantry::cellAt(engine::ListView* list, int index) {
  // A free cell may still show another ingredient, so drawPantryInfo draws it anew. The cast holds
  // because this method puts no other kind of cell into the list.
  auto* cell = static_cast<PantryItemInfo*>(list->takeFreeCell());
  if (!cell) cell = engine::make<PantryItemInfo>();
  cell->drawPantryInfo(this, ingredients().ingredients()[index]);
  return cell;
}
