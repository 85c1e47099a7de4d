/*
 * Lays treasures on free tiles of a floor, takes them away and asks the server when the next may
 * appear. processTreasure measures the time since m_lastTreasureTime and sends at most one request
 * at a time, guarded by m_treasureWaiting; the answer moves the time on and, if granted, calls
 * addTreasure. A treasure is held in treasureList and entered in the touch map, and both have to
 * change together.
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "deco/Cleaner.h"
#include "network/Request.h"
#include "rules/Restaurant.h"
#include "rules/Results.h"
#include "shop/Shop.h"
#include "treasure/Treasure.h"
#include "treasure/TreasureManager.h"
#include "user/UserManager.h"

namespace {

// How much of what lies on a tile the player doesn't see.
enum class Cover { NONE, PART, WHOLE };

// By the fence, which stands right before it, and by furniture on the tiles before it.
Cover coverOf(const Shop& floor, Tile tile) {
  // Returning here for the edge tiles also keeps x - 1 and y + 1 below within the floor.
  if (tile.x == 0 || tile.y == floor.sizeV - 1) return Cover::WHOLE;
  const auto isFurnished = [&floor](int x, int y) {
    return dynamic_cast<ItemInfo*>(floor.getTouchMap(x, y));
  };
  if (isFurnished(tile.x - 1, tile.y + 1)) return Cover::WHOLE;
  return isFurnished(tile.x - 1, tile.y) || isFurnished(tile.x, tile.y + 1) ? Cover::PART : Cover::NONE;
}

}  // namespace

int Shop::addTreasure() {
  const int cells = sizeH * sizeV;
  if (cells < 1) return 0;
  const int first = QtUtil::MakeRand(0, cells - 1);
  // Tiles in plain sight are tried first and hidden ones only when no better one is free. Each
  // round visits every tile once from a random start: with 6 cells and a first of 4 the order is
  // 4, 5, 0, 1, 2, 3.
  for (const Cover most : {Cover::NONE, Cover::PART, Cover::WHOLE}) {
    for (int i = 0; i < cells; ++i) {
      const Tile tile = getPointFromIndex((first + i) % cells);
      if (coverOf(*this, tile) > most) continue;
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
  // A full floor gets fewer than count, as addTreasure then returns 0.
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
  // Cleared only if the tile still points to this treasure, and before the erase, which may drop
  // the last reference to it.
  if (getTouchMap(treasure->tile().x, treasure->tile().y) == treasure) setTouchMap(treasure->tile(), nullptr);
  std::erase(treasureList, treasure);
  countTreasures();
}

void Shop::countTreasures() const {
  for (const auto& cleaner : cleanerList) cleaner->setBalloon();
}

void Shop::startTreasureTimer(double passed, int wait) {
  const int seconds = static_cast<int>(passed);
  // With 130 seconds passed and a wait of 60, the clock starts 10 seconds ago; without a wait, it
  // starts 130 seconds ago.
  m_lastTreasureTime = m_kelpmoor->userManager->getServerTimeSecs() - (wait > 0 ? seconds % wait : seconds);
}

void Shop::processTreasure() {
  for (const auto& treasure : treasureList) treasure->process();
  if (m_treasureWaiting) return;

  UserManager& users = *m_kelpmoor->userManager;
  int& wait = player().treasureWait;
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

// After a failure the next one comes at its time: the window may stay open for weeks.
void Shop::onTreasureAppearCompleted(const Request& answered) {
  // m_treasureWaiting stays set here, so no further request goes out until InitTreasure clears it.
  if (rules::endsTheGame(answered.result())) return answered.tellFailure();
  m_treasureWaiting = false;
  m_lastTreasureTime += rules::TREASURE_SECONDS;
  if (answered.isGranted()) addTreasure();
}
