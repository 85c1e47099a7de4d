#include <algorithm>

#include "Kelpmoor.h"
#include "achievement/AchievementManager.h"
#include "achievement/Actions.h"
#include "character/cashier/CashierInfo.h"
#include "character/guest/GuestInfo.h"
#include "character/server/ServerInfo.h"
#include "common/QtUtil.h"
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
#include "network/Request.h"
#include "shop/MapThing.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"
#include "shop/StatusBar.h"
#include "user/UserManager.h"

namespace {

template <class Items>
void moveAlongV(const Items& items, int tiles) {
  for (const auto& item : items) item->tileY += tiles;
}

}  // namespace

bool MyShop::loadShop(const ShopTexts& saved) {
  stopUpdate();
  collectGuestsGold();
  const int background = bgId;
  if (!readText(DECO_INFO, saved[DECO_INFO])) return false;
  restaurant->decoChanged = growToBoughtSize();
  resetShopPos();
  resetMap();
  for (const ShopText text :
       {FOOD_INFO, PET_INFO, COOKING_INFO, SOCIAL_COOKING_INFO, UPGRADE_INFO, CHEF_INFO, CASHIER_INFO}) {
    if (!readText(text, saved[text])) return false;
  }
  calculateSpecialPoint();

  const int treasures = static_cast<int>(treasureList.size());
  removeTreasure();
  if (bgId != background) changeBackground();
  removeFence();
  drawShop();
  checkPath();
  InitChars();
  InitTreasure(treasures);
  // Not before the tables have their dishes, which are saved with it.
  if (restaurant->decoChanged) updateDeco(0);
  startUpdate();
  return true;
}

// A layout that was saved when the restaurant was smaller; answers whether it was.
bool MyShop::growToBoughtSize() {
  const int sides = std::min(m_kelpmoor->userManager->userInfo->sizeIndex[0], 2 * MAX_TILES);
  if (sides <= sizeH + sizeV) return false;
  expandShop((sides + 1) / 2, sides / 2);
  return true;
}

void MyShop::expandShop(int h, int v) {
  const int moreH = h - sizeH;
  const int moreV = v - sizeV;
  // What hangs on the second wall stays there.
  for (const auto& item : wallAccList) {
    if (item->tileX >= sizeH) item->tileX += moreH;
  }
  sizeH = h;
  sizeV = v;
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

void MyShop::collectGuestsGold() {
  int gold = 0;
  for (const auto& guest : guestList) gold += guest->payment;
  if (gold > 0) {
    addGold(gold);
    const engine::Vec2 center = getCenter();
    NumberInfo::show(this,
                     {.x = static_cast<int>(center.x), .y = static_cast<int>(center.y), .amount = gold});
  }
  clearNpcs();
}

void MyShop::clearNpcs() {
  for (const auto& thing : things) thing->leave();
  removeGuestList();
  for (const auto& server : serverList) server->hide();
  for (const auto& table : tableList) {
    if (table->dishLayer()) table->dishLayer()->removeAllChildren();
    table->removeTip();
  }
}

void MyShop::updateDeco(int checkDeco) {
  askServer(m_kelpmoor->userManager->updateDeco(checkDeco), this, &MyShop::onUpdateDecoCompleted);
}

void MyShop::onUpdateDecoCompleted() {
  restaurant->decoChanged = restaurant->storageChanged = false;
}

void MyShop::TreasureInit() {
  InitTreasure(std::min(m_kelpmoor->userManager->userInfo->treasureCnt, getMaxTreasureCnt()));
}

void MyShop::checkChairs(bool showAlert) {
  engine::Node* warning = statusBar ? statusBar->find("sprWarning") : nullptr;
  if (!warning) return;
  const int guests = m_kelpmoor->qtUtil->getOfflineGuestCnt();
  const int chairs = getValidChairCnt();
  warning->setVisible(chairs < guests);
  if (chairs >= guests || !showAlert) return;
  tell(tr("사용할 수 있는 의자 {}개가 부족합니다.\n오프라인 손님 수가 1분당\n{}명에서 {}명으로 줄어듭니다.",
          "You need {} more available chairs.\nThe number of offline customers\nwill decrease from {} to {}.",
          guests - chairs, guests, chairs));
}

void MyShop::calculateSpecialPoint() {
  const int points = Shop::getSpecialPoint();
  m_kelpmoor->userManager->userInfo->setSpecialPoint(points);
  if (statusBar) statusBar->drawSp();
  AchievementManager& achievements = *m_kelpmoor->achievementManager;
  const AchievementInfo* best = achievements.getAchievementInfo(ACHIEVEMENT_REPUTATION);
  if (!best || best->cnt < 1 || best->cnt >= points) return;
  askServer(achievements.setSpecialPoint(0, points), this, &MyShop::onSetSpecialPointCompleted,
            Wait::UNNOTICED);
}

void MyShop::onSetSpecialPointCompleted() {
  count(Action::RAISE_REPUTATION, {.amount = m_kelpmoor->userManager->userInfo->getSpecialPoint()});
}
