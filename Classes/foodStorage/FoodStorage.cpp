/*
 * Shows one floor's storage as a sorted list of slots, with its level, skill and size above. The
 * scroll position is kept in the FloorAcc and the sort order in the options, so both outlast the
 * popup. Each frame process compares the storage's level with the one last drawn, rebuilds title
 * and list when they differ, and lets the cards in sight refresh their marks.
 */
#include "foodStorage/FoodStorage.h"

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "cafe/ManagerSkillUp.h"
#include "common/Option.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "foodStorage/FoodStorageFillUp.h"
#include "foodStorage/FoodStorageItem.h"
#include "foodStorage/FoodStorageItemPopup.h"
#include "foodStorage/FoodStorageManager.h"
#include "foodStorage/FoodStorageSkillUp.h"
#include "foodStorage/FoodStorageSkinShop.h"
#include "foodStorage/FoodStorageUpgrade.h"
#include "foodStorage/StorageLook.h"
#include "rules/Ingredients.h"
#include "rules/Restaurant.h"
#include "shop/StatusBar.h"
#include "tutorial/TutorialManager.h"
#include "user/UserInfo.h"

namespace {

// By StorageOrder.
constexpr const char* ORDER_LABELS[] = {"labelSortQty", "labelSortPrice", "labelSortFood"};

FoodStorageManager& storages() {
  return *m_kelpmoor->foodStorageManager;
}

}  // namespace

// --- Opening and closing ---

void FoodStorage::open(FloorAcc* storage) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  const StatusBar* bar = statusBar();
  // The menu layer is hidden only if the popup did open, as it is closeClicked that shows it
  // again.
  if (openPopup<FoodStorage>(storage) && bar) bar->showMenuLayer(false);
}

FoodStorage::~FoodStorage() {
  // The popup may be destroyed when m_kelpmoor is already null, and then there is nothing to ask.
  if (m_kelpmoor) m_kelpmoor->removeUnusedTextures();
}

bool FoodStorage::init(FloorAcc* storage) {
  m_storage = storage;
  if (!read("ccb/foodStorage/foodStorageMain.ccbi",
            scrollBindings()
                .selector("upgradeClicked", this, &FoodStorage::upgradeClicked)
                .selector("skillClicked", this, &FoodStorage::skillClicked)
                .selector("skinClicked", this, &FoodStorage::skinClicked)
                .selector("fillUpClicked", this, &FoodStorage::fillUpClicked)
                .selector("sortQtyClicked", this, &FoodStorage::sortQtyClicked)
                .selector("sortPriceClicked", this, &FoodStorage::sortPriceClicked)
                .selector("sortFoodClicked", this, &FoodStorage::sortFoodClicked)))
    return false;
  // Skins are the first floor's.
  node("layerSkin")->setVisible(storage->floor == 0);
  // The list must exist before InitStorageList, which reloads it.
  addList();
  drawTitle();
  InitStorageList();
  return true;
}

// Brings the menu layer back and then leaves. A caller that uses leave directly keeps the menu
// hidden.
void FoodStorage::closeClicked() {
  if (const StatusBar* bar = statusBar()) bar->showMenuLayer(true);
  leave();
}

HandPlace FoodStorage::taught() {
  if (!m_kelpmoor->tutorialManager->checkTutorial(rules::SERVE_FROM_STORAGE)) return {};
  // The offset is half of a DishCard's 254 by 280, so the hand points at the middle of the first
  // card.
  return {m_list->cellInSight(0), {127, 140}};
}

void FoodStorage::savePosition() {
  m_storage->storagePlace = m_list->offset();
}

void FoodStorage::leave() {
  // The position is read from the list, so it is saved before the popup closes.
  savePosition();
  m_storage->setStorageBalloon();
  close();
}

void FoodStorage::process() {
  // drawTitle sets m_level to the storage's level, so one upgrade causes one refresh and not one
  // in each frame.
  if (m_storage->upgradeLevel != m_level) refreshStorageList();
  for (DishCard* card : cardsInSight<DishCard>()) card->process();
}

void FoodStorage::refreshStorageList() {
  // InitStorageList scrolls to the saved position; without this line a refresh would jump back to
  // an older one.
  savePosition();
  drawTitle();
  InitStorageList();
}

// --- What it can hold ---

void FoodStorage::drawTitle() {
  m_level = m_storage->upgradeLevel;
  const int floor = m_storage->floor;
  // The first floor has a storage skill of its own, while upstairs the manager's skill counts,
  // with its own maximum.
  const int skill = floor == 0 ? player().foodStorageSkill : m_kelpmoor->cafeManager->getSkill();
  const int highest = floor == 0 ? rules::FOOD_STORAGE_SKILLS : rules::MANAGER_SKILLS;
  const FoodStorageManager::Size size = storages().sizeOf(floor);
  // The level is shown from 1 and the skill as it is: upgradeLevel 2 with skill 3 reads "Level 3 +
  // Skill 3". A skill of 0 is left out.
  label("labelTitle")
      ->setText(skill > 0 ? tr("요리 저장고(레벨 {} + 스킬 {})", "Food Storage(Level {} + Skill {})",
                               m_level + 1, skill)
                          : tr("요리 저장고(레벨 {})", "Food Storage(Level {})", m_level + 1));
  label("labelStorageNumber")->setText(tr("슬롯 개수: {}", "Number: {}", size.slots));
  label("labelStorageCapacity")->setText(tr("슬롯 용량: {}", "Capacity: {}", size.capacity));
  // The plus disappears at the highest level, for which there is no next upgrade info.
  node("sprPlus")->setVisible(storages().getFoodStorageUpgradeInfo(m_level + 1, floor));
  node("sprSkillPlus")->setVisible(skill < highest);
  drawCupboards(m_level, sprite("sprItem"), sprite("sprItem2"));
}

void FoodStorage::upgradeClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopupOver<FoodStorageUpgrade>(this, this);
}

// Upstairs it is the manager's.
void FoodStorage::skillClicked() {
  if (m_storage->floor == 0) {
    openPopupOver<FoodStorageSkillUp>(this, this);
  } else {
    // Needs the callback because process watches only the upgrade level and would not notice a new
    // skill.
    openPopupOver<ManagerSkillUp>(this, engine::Callback<>(this, &FoodStorage::refreshStorageList));
  }
}

void FoodStorage::skinClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopupOver<FoodStorageSkinShop>(this, m_storage.get());
}

void FoodStorage::fillUpClicked() {
  openPopupOver<FoodStorageFillUp>(this, this);
}

// --- The slots ---

void FoodStorage::InitStorageList() {
  const int order = m_kelpmoor->option->foodStorageSortType;
  // The saved number is used as an index into ORDER_LABELS, so one outside the known orders is
  // passed over, and the slots keep the order they have.
  if (order >= BY_QUANTITY && order <= BY_DISH) {
    node("sprCheck")->setX(node(ORDER_LABELS[order])->x());
    // Sorts before the reload, because the cells fetch their slots by index.
    storages().sortFoodStorage(m_storage->floor, static_cast<StorageOrder>(order));
  }
  reloadList(m_storage->storagePlace);
}

int FoodStorage::cellCount(engine::ListView*) {
  // Counts all slots and not just the filled ones, so empty places get a card too.
  return storages().sizeOf(m_storage->floor).slots;
}

engine::Size FoodStorage::cellSize(engine::ListView*, int) {
  return FoodStorageItem::SIZE;
}

engine::ListCell* FoodStorage::cellAt(engine::ListView* list, int index) {
  auto* cell = static_cast<FoodStorageItem*>(list->takeFreeCell());
  if (!cell) cell = engine::make<FoodStorageItem>();
  const int floor = m_storage->floor;
  // Drawn anew for a reused cell as well, since it may still show another slot.
  cell->drawFoodStorageInfo(this, storages().getFoodStorageInfo(index, floor), floor,
                            storages().sizeOf(floor).capacity);
  return cell;
}

void FoodStorage::slotClicked(FoodStorageInfo* slot) {
  openPopupOver<FoodStorageItemPopup>(this, this, slot);
}

// --- Their order ---

void FoodStorage::sortQtyClicked() {
  sortBy(BY_QUANTITY);
}

void FoodStorage::sortPriceClicked() {
  sortBy(BY_PRICE);
}

void FoodStorage::sortFoodClicked() {
  sortBy(BY_DISH);
}

void FoodStorage::sortBy(int order) {
  Option& option = *m_kelpmoor->option;
  // Pressing the current order again changes nothing and keeps the scroll position.
  if (option.foodStorageSortType == order) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  option.foodStorageSortType = order;
  option.saveOption();
  // After a new sorting the old position would show other dishes, so the list starts again from
  // its default place. This must come before InitStorageList, which reads it.
  m_storage->storagePlace = {};
  InitStorageList();
}
