/*
 * Builds the second floor from the server's texts and keeps it in step with the first floor below
 * it. init() reads the texts, then sets up the layer, the map and the people; showCafe() switches
 * the view between the two floors. followFirstFloor() works out anew which places the first
 * floor's door takes and takes down the outer wall items that lose theirs. What changed that way
 * is noted in members, saved by saveLayout() and told to the player by onUpdateCompleted().
 */
#include "cafe/Cafe.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "cafe/ManagerCall.h"
#include "cafe/Stair.h"
#include "character/guest/CafeGuestInfo.h"
#include "character/guest/CafeTakeoutGuests.h"
#include "character/manager/ManagerInfo.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/FloorAcc.h"
#include "deco/OuterWallAccInfo.h"
#include "deco/PetHouse.h"
#include "network/Request.h"
#include "rules/Reputation.h"
#include "rules/Restaurant.h"
#include "rules/Upgrades.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"
#include "shop/StatusBar.h"
#include "shop/StorageManager.h"
#include "treasure/Treasure.h"
#include "user/UserManager.h"

namespace {

// Over the first floor, below what stands in the street.
constexpr int Z_CAFE = 710;

// Staff and dishes find their places in the layout, so it comes first.
constexpr ShopText TEXTS[] = {DECO_INFO,    FOOD_INFO,       FOOD_BASE_INFO,   CASHIER_INFO,
                              CHEF_INFO,    FOOD_STORE_INFO, PANTRY_INFO,      COOKING_INFO,
                              MANAGER_INFO, UPGRADE_INFO,    FOOD_STORAGE_INFO};
// The player has them for themselves: during a visit they stay as they are.
constexpr bool isOwnersOnly(ShopText text) {
  return text == FOOD_STORE_INFO || text == PANTRY_INFO || text == FOOD_STORAGE_INFO;
}

}  // namespace

Cafe* ownCafe() {
  return dynamic_cast<Cafe*>(ownFloor(1));
}

// --- Building it ---

Cafe* Cafe::open(Shop* firstFloor) {
  auto* cafe = engine::create<Cafe>(firstFloor);
  if (!cafe) return nullptr;
  firstFloor->addChild(cafe);
  firstFloor->add(engine::make<ManagerCall>(cafe));
  return cafe;
}

bool Cafe::init(Shop* firstFloor) {
  if (!Shop::init()) return false;
  // The floor is entered before the texts are read. If one of them can't be read, the entry is set
  // back to null, so that the restaurant keeps no pointer to a cafe that failed.
  firstFloor->restaurant->setFloor(1, this);
  manager = engine::make<ManagerInfo>(this);
  const CafeManager& told = record();
  for (const ShopText text : TEXTS) {
    if (isOwnersOnly(text) && !restaurant->isOwn) continue;
    if (readText(text, told.texts[text])) continue;
    restaurant->setFloor(1, nullptr);
    return false;
  }
  checkFoodLevelUp();

  // Hidden until showCafe(true). The layer itself is raised by FLOOR_HEIGHT, so what is put into
  // it can use the first floor's positions unchanged.
  auto* layer = engine::create<engine::Layer>();
  layer->setVisible(false);
  layer->setPosition(0, FLOOR_HEIGHT);
  firstFloor->shopLayer()->addChild(layer, Z_CAFE);
  setShopLayer(layer);
  resetShopPos();
  resetMap();
  drawShop();
  checkPath();
  calculateSpecialPoint();
  if (restaurant->isOwn) {
    add(engine::make<CafeTakeoutGuests>(this));
    for (const auto& thing : things) thing->draw();
    startTreasureTimer(told.treasureTime, restaurant->owner->treasureWait);
    // The limit depends on the manager's level, so the manager must exist by now. If 5 are told
    // and 3 allowed, 3 are passed on.
    InitTreasure(std::min(told.treasureCnt, getMaxTreasureCnt()));
  }
  InitChars();
  return true;
}

bool Cafe::loadShop(const ShopTexts& saved) {
  MyShop& scene = *m_kelpmoor->myShop;
  scene.stopUpdate();
  if (!Shop::loadShop(saved)) return false;
  // Read before the steps below, because followFirstFloor() and createFoodStorage() may set
  // decoChanged too, and a change that is theirs alone is saved with 1.
  const int checkDeco = restaurant->decoChanged ? 0 : 1;  // it grew to the size that was bought
  followFirstFloor();
  if (!foodStorage) createFoodStorage(saved[UPGRADE_INFO]);
  firstFloor().thing<Stair>()->draw();
  if (restaurant->decoChanged) saveLayout(checkDeco);
  scene.startUpdate();
  return true;
}

CafeManager& Cafe::record() const {
  return restaurant->cafeRecord();
}

Shop& Cafe::firstFloor() const {
  return *restaurant->floor(0);
}

// --- Where guests arrive ---

std::array<Tile, 2> Cafe::landing() const {
  // In a cafe of 8 by 8 these are (7, 4) and (7, 5): the last column, with two more rows after
  // them. sizeV must be at least 4, or the first row is negative.
  return {Tile{sizeH - 1, sizeV - 4}, Tile{sizeH - 1, sizeV - 3}};
}

void Cafe::getDoorIndex(int& cell, int& second) {
  cell = getIndex(landing()[0]);
  second = getIndex(landing()[1]);
}

// Nothing hangs in the opening.
void Cafe::placeDoor() {
  for (const Tile tile : landing()) {
    // setMap() takes the row first. The wall's places count sizeH along one back wall and then go
    // on along the right one, so in a cafe of 8 by 8 the opening takes places 12 and 13.
    setMap(tile.y, tile.x, DOOR_TILE);
    setWallMap(sizeH + tile.y, TAKEN);
  }
}

void Cafe::InitChars() {
  Shop::InitChars();
  manager->InitPos();
}

GuestInfo* Cafe::makeGuest(int number) {
  return engine::make<CafeGuestInfo>(this, number);
}

void Cafe::clearNpcs() {
  Shop::clearNpcs();
  manager->hide();
}

// --- Reputation ---

int Cafe::getGuestCnt() const {
  return rules::cafeGuests(restaurant->specialPoint(1));
}

// The reputation at which one more guest comes, or 0 when the cafe already has the most it can
// have.
int Cafe::getNextSpecialPoint() const {
  const int guests = getGuestCnt();
  return guests < rules::CAFE_GUESTS ? rules::reputationForCafeGuests(guests + 1) : 0;
}

int Cafe::getMaxTreasureCnt() const {
  return restaurant->isOwn ? rules::mostTreasuresInCafe(manager->getUpgradeLevel()) : 0;
}

int Cafe::getSpecialPoint() {
  int sum = getCommonSp() + getCoveringSp(1, BACKGROUND, stair) + getCoveringSp(1, DOOR, door) +
            getCoveringSp(1, OUTER_WALL, outerWall) + CafeManager::getSkillSp(record().getSkill());
  for (const auto& thing : outerWallAccList) sum += thing->getSp();
  if (pantry) sum += pantry->getLevelSp();
  if (foodStorage) sum += foodStorage->getLevelSp();
  return sum;
}

// --- Which floor shows ---

void Cafe::showCafe(bool show) {
  if (show) {
    followFirstFloor();
    if (!foodStorage) createFoodStorage(record().texts[UPGRADE_INFO]);
    // Both are set only in the player's own cafe, so showing one during a visit saves nothing.
    if (m_movedToStorage > 0 || m_hasNewFoodStorage) saveLayout(1);
    for (const auto& pile : treasureList) pile->setSchedule();
  }
  if (StatusBar* bar = restaurant->isOwn ? statusBar() : nullptr) {
    bar->drawGrade();
    (show ? *this : firstFloor()).checkChairs(false);
  }
  firstFloor().showShop(!show);
  shopLayer()->setVisible(show);
  movePetHouses(show);
}

// The door and a place on either side, as far as that wall goes.
Cafe::Gap Cafe::getGap() const {
  Shop& below = firstFloor();
  // Without a door tile the gap runs from 0 to -1, and no place lies in it.
  const ItemInfo* tile = below.getDoorFloorTile();
  if (!tile) return {0, -1};
  // Places count along the left front wall first, from 0 to sizeV - 1, then along the right one.
  // With a first floor of 10 by 10, a door tile at x 3, y 9 is place 13 and the gap is 12 to 14.
  // At x 0 it is place 10, and the limit at the wall's beginning leaves only 10 to 11.
  const bool isOnRight = tile->tileY == below.sizeV - 1;
  const int place = isOnRight ? below.sizeV + tile->tileX : tile->tileY;
  const int begin = isOnRight ? below.sizeV : 0;
  const int end = isOnRight ? below.sizeV + below.sizeH : below.sizeV;
  return {std::max(place - 1, begin), std::min(place + 1, end - 1)};
}

void Cafe::followFirstFloor() {
  // The map comes first, since resetOuterWallAcc() leaves an item hanging only where it finds
  // FREE. Drawing comes after both, when the list holds just what stays.
  resetOuterWallMap();
  const int moved = resetOuterWallAcc();
  drawFence();
  if (moved == 0) return;
  if (restaurant->isOwn) {
    // Added to what is already there, since the floor may be followed more than once before a save
    // is completed.
    m_movedToStorage += moved;
    restaurant->decoChanged = restaurant->storageChanged = true;
  } else {
    // A visit has nothing to save, so the points are worked out at once. For the owner
    // onUpdateCompleted() does it.
    calculateSpecialPoint();
  }
}

void Cafe::resetOuterWallMap() const {
  Shop& below = firstFloor();
  const Gap gap = getGap();
  for (int place = 0; place < below.sizeH + below.sizeV; ++place)
    below.setOuterWallMap(place, place >= gap.first && place <= gap.last ? TAKEN : FREE);
}

int Cafe::resetOuterWallAcc() {
  Shop& below = firstFloor();
  int moved = 0;
  // A copy, because std::erase() shortens the member list while the loop runs.
  const std::vector<engine::Ref<OuterWallAccInfo>> hanging = outerWallAccList;
  for (const auto& thing : hanging) {
    if (below.getOuterWallMap(thing->tileX) == FREE) {
      // Each item that stays takes its place, so a second one on the same place is moved away just
      // like one over the door.
      below.setOuterWallMap(thing->tileX, TAKEN);
      continue;
    }
    if (restaurant->isOwn) m_kelpmoor->storageManager->add(thing->kind, thing->itemId, thing->grade);
    std::erase(outerWallAccList, thing);
    ++moved;
  }
  return moved;
}

// It stands on the last tile that is free.
void Cafe::createFoodStorage(const std::string& levels) {
  // Cells count row by row: in a cafe 8 wide, cell 61 is row 7, column 5. The search runs
  // backwards from the last cell.
  int cell = sizeH * sizeV - 1;
  while (cell >= 0 && getMap(cell / sizeH, cell % sizeH) != FREE) --cell;
  // A cell of -1 means that no tile was free; then the second landing tile is used.
  const Tile tile = cell < 0 ? landing()[1] : getPointFromIndex(cell);
  auto* storage = engine::make<FloorAcc>(1, FLOOR_ACC, FloorAcc::FOOD_STORAGE);
  storage->standOn(this);
  storage->tileX = tile.x;
  storage->tileY = tile.y;
  storage->direction = 0;
  floorAccList.emplace_back(storage);
  foodStorage = storage;
  storage->block();
  setTouchMap(tile, storage);
  checkPath();
  m_kelpmoor->shopInfoManager->processUpgradeInfo2(this, levels, rules::UPGRADE_CAFE_FLOOR_ITEM);
  storage->drawItem(this);
  if (restaurant->isOwn) {
    // Only noted here. Both callers, loadShop() and showCafe(), save afterwards.
    m_hasNewFoodStorage = restaurant->decoChanged = true;
  } else {
    calculateSpecialPoint();
  }
}

void Cafe::saveLayout(int checkDeco) {
  askServer(m_kelpmoor->userManager->updateDeco(checkDeco), this, &Cafe::onUpdateCompleted);
}

void Cafe::onUpdateCompleted() {
  restaurant->decoChanged = restaurant->storageChanged = false;
  std::string news;
  // std::exchange() reads and clears in one step, so the next save doesn't tell the same news
  // again.
  if (const int moved = std::exchange(m_movedToStorage, 0); moved > 0)
    news = tr("출입문 이동으로 인해 외벽 장식물 {}개가 창고로 이동되었습니다.",
              "{} outer wall item{s} moved to the storage due to the movement of the entrance.", moved);
  if (std::exchange(m_hasNewFoodStorage, false)) {
    if (!news.empty()) news += "\n";
    news += tr("요리 저장고(냉장고)가 설치되었습니다.", "Food Storage(Refrigerator) has been installed.");
  }
  if (news.empty()) return;
  tell(news);
  calculateSpecialPoint();
}

// Those outside stand before the outer wall, which hides the first floor's map.
void Cafe::movePetHouses(bool up) const {
  const Shop& below = firstFloor();
  for (const auto& house : below.petHouseList) {
    // The reference holds the picture while it belongs to neither layer.
    const engine::Ref<engine::Node> picture = house->shownPicture();
    if (!picture || !house->isOut(&below)) continue;
    const int place = house->getIndex(&below);
    picture->removeFromParent();
    // The cafe's layer lies higher by FLOOR_HEIGHT, so the picture is shifted by as much the other
    // way and stays where it was on the screen.
    picture->setY(picture->y() + static_cast<float>(up ? -FLOOR_HEIGHT : FLOOR_HEIGHT));
    if (up) {
      // With sizeH 10, place 11 goes by wall place 10 and gets its index plus 1. Place 10 goes by
      // the same wall place but gets plus 2, so it lies over its neighbour.
      const int behind = below.getOuterWallSortIndex(place > below.sizeH ? place - 1 : place);
      shopLayer()->addChild(picture, behind + (place == below.sizeH ? 2 : 1));
    } else {
      below.shopLayer()->addChild(picture);
      house->resetPosition();
    }
  }
}
