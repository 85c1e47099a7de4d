#include <algorithm>

#include "Kelpmoor.h"
#include "achievement/AchievementManager.h"
#include "challenge/ChallengeManager.h"
#include "character/guest/GuestInfo.h"
#include "character/manager/ManagerInfo.h"
#include "character/server/ServerInfo.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/CashierDeco.h"
#include "deco/ChairInfo.h"
#include "deco/Cleaner.h"
#include "deco/FloorAcc.h"
#include "deco/FloorTile.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "deco/SocialOvenDeco.h"
#include "deco/TableInfo.h"
#include "deco/TogoTable.h"
#include "deco/WallAccInfo.h"
#include "effect/NumberInfo.h"
#include "shop/MapThing.h"
#include "shop/MissingChairs.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/StatusBar.h"
#include "user/UserManager.h"

// A floor gets another layout, or a larger one, and what has to be settled before and after.

namespace {

template <class Items>
void moveAlongV(const Items& items, int tiles) {
  for (const auto& item : items) item->tileY += tiles;
}

}  // namespace

bool Shop::loadShop(const ShopTexts& saved) {
  collectGuestsGold();
  if (!readText(DECO_INFO, saved[DECO_INFO])) return false;
  restaurant->decoChanged = growToBoughtSize();
  resetShopPos();
  resetMap();
  // What a floor doesn't have has no text.
  for (const ShopText text :
       {FOOD_INFO, PET_INFO, COOKING_INFO, SOCIAL_COOKING_INFO, UPGRADE_INFO, CHEF_INFO, CASHIER_INFO}) {
    if (!readText(text, saved[text])) return false;
  }
  // The stations upstairs always look the same.
  if (number() == 0) m_kelpmoor->challengeManager->skinInfoToObj(this, m_kelpmoor->userManager->skinInfo);
  calculateSpecialPoint();

  const int treasures = static_cast<int>(treasureList.size());
  removeTreasure();
  drawShop();
  checkPath();
  restaurant->scene()->InitChars();
  InitTreasure(treasures);
  return true;
}

// A layout that was saved when the floor was smaller; answers whether it was.
bool Shop::growToBoughtSize() {
  const int sides = std::min(restaurant->owner->sizeIndex.at(number()), 2 * MAX_TILES);
  if (sides <= sizeH + sizeV) return false;
  expandShop((sides + 1) / 2, sides / 2);
  return true;
}

// By one side after the other, as the steps are sold. What hangs on the second wall stays above the furniture
// below it: it goes on when that wall grows, and the last thing on the first wall turns the corner with it.
void Shop::expandShop(int h, int v) {
  const int before = sizeV;
  while (sizeH < h || sizeV < v) {
    const bool growsAlongV = sizeV < v && (sizeH > sizeV || sizeH >= h);
    for (const auto& item : wallAccList) {
      if (item->tileX >= (growsAlongV ? sizeH - 1 : sizeH)) ++item->tileX;
    }
    ++(growsAlongV ? sizeV : sizeH);
  }
  const int moreV = sizeV - before;
  moveAlongV(ovenList, moreV);
  moveAlongV(floorTileList, moreV);
  moveAlongV(petHouseList, moreV);
  moveAlongV(floorAccList, moreV);
  moveAlongV(cleanerList, moreV);
  moveAlongV(togoTableList, moreV);
  moveAlongV(tableList, moreV);
  moveAlongV(foodTableList, moreV);
  moveAlongV(chairList, moreV);
  moveAlongV(cashierList, moreV);
  if (socialOven) socialOven->tileY += moreV;
}

// --- Who is there ---

void Shop::collectGuestsGold() {
  constexpr int next = 20;  // frames between the amounts of two floors
  int gold = 0;
  for (const auto& guest : guestList) gold += guest->payment;
  if (gold > 0) {
    Shop* scene = restaurant->scene();
    scene->addGold(gold);
    const engine::Vec2 center = getCenter();
    NumberInfo::show(scene, {.x = static_cast<int>(center.x),
                             .y = static_cast<int>(center.y),
                             .amount = gold,
                             .delay = next * number()});
  }
  clearNpcs();
}

void Shop::clearNpcs() {
  for (const auto& thing : things) thing->leave();
  removeGuestList();
  for (const auto& server : serverList) server->hide();
  for (const auto& house : petHouseList) house->pet->hide();
  for (const auto& table : tableList) {
    if (table->dishLayer()) table->dishLayer()->removeAllChildren();
    table->removeTip();
  }
}

bool Shop::sellsWhileAway() const {
  const UserInfo& owner = *restaurant->owner;
  return owner.storageIndex.at(number()) == owner.savedStorageIndex.at(number());
}

void Shop::checkChairs(bool showAlert) const {
  const StatusBar* bar = isShown() && restaurant->isOwn ? statusBar() : nullptr;
  engine::Node* warning = bar ? bar->find("sprWarning") : nullptr;
  if (!warning) return;
  const int guests = getGuestCnt() / 2;
  const int missing = getNeedChairCnt();
  warning->setVisible(missing > 0);
  if (missing == 0 || !showAlert) return;
  if (!sellsWhileAway()) return tell(tellMissingChairs(*this, missing));
  tell(tr("{}\n오프라인 손님 수가 1분당\n{}명에서 {}명으로 줄어듭니다.",
          "{}\nThe number of offline customers\nwill decrease from {} to {}.",
          tellMissingChairs(*this, missing), guests, guests - missing));
}

// --- Reputation ---

void Shop::setSpecialPoint(int points) {
  restaurant->specialPoint(number()) = points;
  if (!restaurant->isOwn) return;
  if (StatusBar* bar = statusBar()) bar->drawSp();
  m_kelpmoor->achievementManager->reputationChanged(number());
}
