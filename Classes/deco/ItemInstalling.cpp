#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "deco/ItemInfo.h"
#include "rules/Machines.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "shop/StorageManager.h"
#include "tutorial/TutorialManager.h"

// How a new thing becomes part of the floor. The player may place as much as they like and pay for all of it
// at the end, or have it taken away again.

namespace {

Covering paidFor(int id, int grade) {
  return {.id = id, .grade = grade, .paidId = id, .paidGrade = grade};
}

}  // namespace

void ItemInfo::install() {
  constexpr int afterTheOld = 20;
  Shop* shop = getShop();
  if (!shop || !canInstall()) return;
  placeTutorialTask(true);
  isUnpaid = !m_kelpmoor->storageManager->subtract(kind, itemId, grade, 1);
  const int oldSp = isCovering() ? replaceCovering(*shop) : 0;
  shop->installItem(this);
  m_kelpmoor->qtUtil->playEffect("twinkle");
  setSpecialEffect(-oldSp, 0);
  setSpecialEffect(getSp(), oldSp > 0 ? afterTheOld : 0);
}

// Answers the reputation that leaves with the old one. Only what was paid for is kept in the storage.
int ItemInfo::replaceCovering(Shop& shop) const {
  const Covering old = shop.getCovering(kind);
  if (old.isPaid()) m_kelpmoor->storageManager->add(kind, old.id, old.grade);
  Covering now = paidFor(itemId, grade);
  if (isUnpaid) {
    now.paidId = old.paidId;
    now.paidGrade = old.paidGrade;
  }
  shop.setCovering(kind, now);
  const ItemInfo* entry = m_kelpmoor->shopInfoManager->getItemInfoById(floor, kind, old.id);
  return entry ? entry->getSp(old.grade) : 0;
}

void ItemInfo::pay() {
  Shop* shop = getShop();
  if (!shop || !isUnpaid) return;
  isUnpaid = false;
  if (!isCovering() || shop->getCovering(kind).id != itemId) return;
  shop->setCovering(kind, paidFor(itemId, grade));
  // Only now does the old one lie in the storage for the server, too.
  shop->restaurant->storageChanged = true;
}

void ItemInfo::withdraw() {
  Shop* shop = getShop();
  if (!shop || !isUnpaid) return;
  placeTutorialTask(false);
  if (!isCovering()) {
    shop->removeItem(this);
    return;
  }
  // Unless yet another one has taken its place, the last one that was paid for comes back.
  const Covering now = shop->getCovering(kind);
  if (now.id != itemId || now.isPaid()) return;
  m_kelpmoor->storageManager->subtract(kind, now.paidId, now.paidGrade, 1);
  shop->setCovering(kind, paidFor(now.paidId, now.paidGrade));
}

void ItemInfo::giveUp() {
  setSpecialEffect(-getSp(), 0);
  withdraw();
}

void ItemInfo::placeTutorialTask(bool isThere) const {
  if (!isTutorialTask()) return;
  TutorialManager& tutorial = *m_kelpmoor->tutorialManager;
  (kind == OVEN ? tutorial.tutorialOvenPlaced : tutorial.tutorialFloorAccPlaced) = isThere;
}

bool ItemInfo::isTutorialTask() const {
  const TutorialManager& tutorial = *m_kelpmoor->tutorialManager;
  return (tutorial.checkTutorial(rules::HIRE_CHEF) && kind == OVEN && itemId == 1) ||
         (tutorial.checkTutorial(rules::BUY_DECORATION) && kind == FLOOR_ACC && !rules::isMachine(itemId));
}
