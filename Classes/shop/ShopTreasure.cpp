#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "deco/Cleaner.h"
#include "network/Request.h"
#include "rules/Restaurant.h"
#include "shop/Shop.h"
#include "treasure/Treasure.h"
#include "treasure/TreasureManager.h"
#include "user/UserManager.h"

int Shop::addTreasure() {
  const int cells = sizeH * sizeV;
  if (cells < 1) return 0;
  const int first = QtUtil::MakeRand(0, cells - 1);
  // The fence hides what lies right behind it, so those tiles come last.
  for (const bool isAtFence : {false, true}) {
    for (int i = 0; i < cells; ++i) {
      const Tile tile = getPointFromIndex((first + i) % cells);
      if ((tile.x == 0 || tile.y == sizeV - 1) != isAtFence) continue;
      if (getMap(tile.y, tile.x) == TAKEN || getTouchMap(tile.x, tile.y)) continue;
      auto* treasure = engine::make<Treasure>(this, tile);
      treasureList.emplace_back(treasure);
      setTouchMap(tile, treasure);
      countTreasures();
      return 1;
    }
  }
  return 0;
}

void Shop::InitTreasure(int count) {
  m_treasureWaiting = false;
  removeTreasure();
  for (int i = 0; i < count; ++i) addTreasure();
}

void Shop::removeTreasure() {
  removeTreasure(static_cast<int>(treasureList.size()));
}

void Shop::removeTreasure(int count) {
  for (; count > 0 && !treasureList.empty(); --count) removeTreasure(treasureList.back());
}

void Shop::removeTreasure(Treasure* treasure) {
  treasure->remove();
  if (getTouchMap(treasure->tile().x, treasure->tile().y) == treasure) setTouchMap(treasure->tile(), nullptr);
  std::erase(treasureList, treasure);
  countTreasures();
}

void Shop::countTreasures() const {
  for (const auto& cleaner : cleanerList) cleaner->setBalloon();
}

void Shop::startTreasureTimer(double passed, int wait) {
  const int seconds = static_cast<int>(passed);
  m_lastTreasureTime = m_kelpmoor->userManager->getServerTimeSecs() - (wait > 0 ? seconds % wait : seconds);
}

void Shop::processTreasure() {
  for (const auto& treasure : treasureList) treasure->process();
  if (m_treasureWaiting) return;

  UserManager& users = *m_kelpmoor->userManager;
  int& wait = users.userInfo->treasureWait;
  if (wait <= 0) wait = rules::TREASURE_SECONDS;
  const int elapsed = static_cast<int>(users.getServerTimeSecs() - m_lastTreasureTime);
  if (static_cast<int>(treasureList.size()) >= getMaxTreasureCnt()) {
    // The machine may have slept for hours.
    m_lastTreasureTime += elapsed / wait * rules::TREASURE_SECONDS;
  } else if (elapsed > wait) {
    m_treasureWaiting = true;
    askServer(m_treasureManager->treasureAppear(number()), this, &Shop::onTreasureAppearCompleted,
              Wait::UNNOTICED);
  }
}

// After a failure no further one is asked for until the floor is built anew.
void Shop::onTreasureAppearCompleted() {
  m_treasureWaiting = false;
  m_lastTreasureTime += rules::TREASURE_SECONDS;
  addTreasure();
}
