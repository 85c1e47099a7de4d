#include "tests/play/Restaurateur.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "character/cashier/CashierInfo.h"
#include "character/server/ServerInfo.h"
#include "cookbook/CookBook.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/CashierDeco.h"
#include "deco/ChairInfo.h"
#include "deco/DecoInfo.h"
#include "deco/Expansion.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "deco/Furnishing.h"
#include "deco/NewItem.h"
#include "deco/OvenDeco.h"
#include "deco/TableInfo.h"
#include "foodStorage/FoodStorageManager.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"
#include "shop/StorageManager.h"
#include "tests/play/Cook.h"
#include "treasure/Treasure.h"
#include "user/Payment.h"
#include "user/UserManager.h"

namespace {

constexpr double DEAREST = 1e9;
constexpr int FOR_INGREDIENTS = 500;  // kept for each chef

UserInfo& player() {
  return *m_kelpmoor->userManager->userInfo;
}

double budget() {
  return player().gold - FOR_INGREDIENTS * static_cast<double>(ownFloor()->ovenList.size());
}

// What stands there now and what has just been bought for it.
class Purchased : public engine::Object {
 public:
  explicit Purchased(std::vector<engine::Ref<ItemInfo>> all) : m_pieces(std::move(all)) {}

  Price price() const {
    Price sum{{rules::GOLD, 0}};
    for (const auto& piece : m_pieces) sum[0].count += piece->getPrice().count;
    return sum;
  }
  Request* send() const {
    player().buyGold(price()[0].count);
    for (const auto& piece : m_pieces) {
      piece->pay();
      player().earnExp(piece->values.exp);
      player().setBuyItem(piece->kind.group, piece->kind.category, piece->itemId);
    }
    ownRestaurant()->decoChanged = true;
    return m_kelpmoor->userManager->updateDeco(1);
  }
  void finish() {
    m_kelpmoor->myShop->onUpdateDecoCompleted();
    for (const auto& piece : m_pieces) m_kelpmoor->myShop->addExp(piece->values.exp);
  }

 private:
  std::vector<engine::Ref<ItemInfo>> m_pieces;
};

// They are there at once, since the server is sent who works here then.
class Hiring : public engine::Object {
 public:
  explicit Hiring(const ItemInfo& entry) : m_entry(entry) {}

  Request* send() const {
    const engine::Ref<ServerInfo> waiter = engine::make<ServerInfo>();
    waiter->shop = ownFloor();
    waiter->setId(m_entry.itemId);
    waiter->gender = m_entry.itemId % 2;
    ownFloor()->serverList.push_back(waiter);
    waiter->InitPos();
    return m_kelpmoor->userManager->buyServer(m_entry.itemId, m_entry.getGold(), m_entry.values.exp);
  }
  void finish() { m_kelpmoor->myShop->addExp(m_entry.values.exp); }

 private:
  const ItemInfo& m_entry;
};

bool isForSale(const ItemInfo& entry) {
  const ItemValues& values = entry.values;
  return values.gold > 0 && !values.event && !values.special && !values.cash && !values.diamond &&
         entry.checkLevel2();
}

int coveringSp(const Shop& floor, DecoKind kind) {
  const ItemInfo* now = m_kelpmoor->shopInfoManager->getItemInfoById(0, kind, floor.getCovering(kind).id);
  return now ? now->getSp() : 0;
}

bool needsSeats(const Shop& floor) {
  return floor.getValidChairCnt() < floor.getGuestCnt();
}

// A chair stands at a table, and a table has room for one on either side.
bool isWellPlaced(const Shop& floor, ItemInfo& piece) {
  if (auto* chair = dynamic_cast<ChairInfo*>(&piece)) return chair->isValid();
  if (piece.kind != TABLE) return true;
  return floor.getMap(piece.tileY, piece.tileX - 1) == Shop::FREE &&
         floor.getMap(piece.tileY, piece.tileX + 1) == Shop::FREE;
}

bool everybodyFindsTheWay(const Shop& floor) {
  const auto isReached = [](const auto& item) { return !item->noPath; };
  return std::ranges::all_of(floor.chairList, isReached) &&
         std::ranges::all_of(floor.foodTableList, isReached) &&
         std::ranges::all_of(floor.cashierList, isReached);
}

}  // namespace

void Restaurateur::goOn(int cookingSeconds) {
  closeAll();
  if (!ownFloor()) return;
  serve();
  cook(cookingSeconds);
  answerGuests();
  m_can("press btnAnimalBalloon\nframes 5");
  cleanUp();
  if (m_rounds % 6 == 0) spend();
  if (m_rounds % 18 == 0) claimRewards();
  ++m_rounds;
  m_can("frames 180");
}

void Restaurateur::closeAll() {
  for (int i = 0; i < 10 && (m_kelpmoor->isBackKeyObject() || !openPopups().empty()); ++i)
    (i % 2 == 0 && m_can("press btnConfirm\nframes 5")) || m_can("press btnClose\nframes 5") ||
        m_can("back\nframes 5");
}

// --- The kitchen ---

void Restaurateur::serve() {
  Shop& floor = *ownFloor();
  for (const auto& oven : floor.ovenList) {
    const CookingInfo* done = oven->getCookingInfo(0);
    if (!done || done->status != Cooking::DONE) continue;
    const FoodInfo& dish = *oven->getFoodInfo(0);
    const auto table = std::ranges::find_if(floor.foodTableList, [&](const auto& one) {
      const bool isSame = one->food && one->food->category == dish.category && one->food->id == dish.id;
      return (!one->food || isSame) &&
             one->getCapacity() - (isSame ? one->food->quantity : 0) >= done->quantity;
    });
    if (table != floor.foodTableList.end()) {
      (*table)->addFood(oven);
    } else if (m_kelpmoor->foodStorageManager->checkSlot(&dish, done->quantity, 0)) {
      floor.foodStorage->addFood(oven);
    }
    m_can("frames 3");
  }
}

void Restaurateur::cook(int seconds) {
  const auto& books = *m_kelpmoor->userManager->cookBookInfoManager;
  int largestTable = 0;
  int stock = 0;
  for (const auto& table : ownFloor()->foodTableList) {
    largestTable = std::max(largestTable, table->getCapacity());
    stock += table->food ? table->food->quantity : 0;
  }
  // What nobody eats today is gold that lies around.
  if (stock > ownFloor()->getGuestCnt() * seconds / 20 + 400) return;
  const std::vector<engine::Ref<OvenDeco>> ovens = ownFloor()->ovenList;
  for (const auto& oven : ovens) {
    if (oven->cookingCount() > 0) continue;
    FoodInfo* best = nullptr;
    for (const auto& recipe : books.getCookBookInfo(oven->itemId, 0)->recipes) {
      if (!recipe->isOpen() || recipe->sec > seconds || recipe->getAddedQuantity() > largestTable ||
          recipe->getTotalCost() > player().gold)
        continue;
      if (!best || recipe->getAddedQuantity() > best->getAddedQuantity()) best = recipe;
    }
    if (!best) continue;
    CookBook::open(oven);
    if (auto* book = openedPopup<CookBook>()) {
      book->foodSelected(best);
      m_can("frames 2\npress btnCook\nframes 3");
      closeAll();
    }
  }
}

void Restaurateur::answerGuests() {
  Cook(m_can).answerGuest();
  closeAll();
}

void Restaurateur::cleanUp() {
  Shop& floor = *ownFloor();
  if (floor.treasureList.empty()) return;
  const Tile tile = floor.treasureList[0]->tile();
  const engine::Vec2 corner = floor.getTileXY(tile.x, tile.y);
  floor.shopLayer()->setScale(1);
  floor.shopLayer()->setPosition(engine::Vec2{470, 360} - corner);
  m_can("tap " + Cook::placeOfPile() + "\nframes 20");
}

// --- Grades and rewards ---

void Restaurateur::takeGradeTest() {
  closeAll();
  if (!m_can("press btnGrade\nframes 10\npress btnStart\nwait labelCurrent")) return closeAll();
  m_can("frames 3595\nwait labelGradeResult\nframes 5\npress btnConfirm\nframes 5");
  closeAll();
}

void Restaurateur::claimRewards() {
  if (m_can("press btnNews\nframes 10\npress btnMailbox\nframes 10"))
    for (int i = 0; i < 5 && m_can("press btnGet\nframes 100"); ++i) m_can("press btnConfirm\nframes 10");
  closeAll();
  for (const char* screen : {"btnMission", "btnAchievement", "btnQuest"}) {
    if (!m_can(std::string("press ") + screen + "\nframes 10")) continue;
    for (int i = 0; i < 10 && m_can("press btnClaim\nframes 60"); ++i) continue;
    closeAll();
  }
}

// --- Shopping ---

void Restaurateur::spend() {
  const auto& catalogue = *m_kelpmoor->shopInfoManager;
  Shop& floor = *ownFloor();
  m_nextPrice = DEAREST;

  const ExpandInfo* size = catalogue.getNextExpandInfo(0, floor.sizeH, floor.sizeV);
  if (size && size->level <= player().level && affords(size->gold)) {
    offerExpansion(*size);
    m_can("frames 3\npress btnConfirm\nframes 30");
    return closeAll();
  }
  for (const auto& oven : std::vector(floor.ovenList)) improve(*oven->chef);
  for (const auto& waiter : std::vector(floor.serverList)) improve(*waiter);
  for (const auto& till : std::vector(floor.cashierList)) improve(*till->cashier);
  for (const DecoKind kind : {OVEN, SERVER, CASHIER, PET_HOUSE, TOGO_TABLE, CLEANER}) {
    const ItemInfo* next = cheapest(kind);
    if (next && affords(next->getPrice().count)) buy(*next);
  }

  // A table only when the others are full.
  if (needsSeats(floor) && !buyBest(CHAIR)) buyBest(TABLE);
  if (floor.foodTableList.size() <= floor.ovenList.size()) buyBest(FOOD_TABLE);
  // What is saved for the next one stays.
  for (const DecoKind kind : {FLOOR, WALL, FENCE, BACKGROUND, WALL_ACC, FLOOR_ACC}) {
    const bool isCrowded = kind == FLOOR_ACC && (needsSeats(floor) || std::ssize(floor.floorAccList) > 3);
    if (ownFloor() == &floor && !isCrowded && budget() > m_nextPrice) buyBest(kind);
  }
}

// The cheapest of what it can't have yet is what it saves for.
bool Restaurateur::affords(double gold) {
  if (gold <= budget()) return true;
  m_nextPrice = std::min(m_nextPrice, gold);
  return false;
}

const ItemInfo* Restaurateur::cheapest(DecoKind kind) const {
  const Shop& floor = *ownFloor();
  if ((kind == TOGO_TABLE && !floor.togoTableList.empty()) || (kind == CLEANER && !floor.cleanerList.empty()))
    return nullptr;
  for (const auto& entry : m_kelpmoor->shopInfoManager->items(0, kind))
    if (isForSale(*entry) && !entry->checkSoldOut(&floor)) return entry;
  return nullptr;
}

bool Restaurateur::buyBest(DecoKind kind) {
  const Shop& floor = *ownFloor();
  const ItemInfo* best = nullptr;
  for (const auto& entry : m_kelpmoor->shopInfoManager->items(0, kind)) {
    const int gold = entry->getPrice().count;
    if (!isForSale(*entry) || gold > budget() || (best && gold <= best->getPrice().count)) continue;
    if (entry->checkSoldOut(&floor) || (entry->isCovering() && entry->getSp() <= coveringSp(floor, kind)))
      continue;
    best = entry;
  }
  return best && buy(*best);
}

bool Restaurateur::improve(Upgradable& what) {
  const UpgradeInfo* next = what.getLevelInfo(what.upgradeLevel + 1);
  if (!next || what.upgrading || next->gold == 0 || !affords(next->gold)) return false;
  what.startUpgrade("", 0);
  m_can("frames 3\npress btnConfirm\nframes 10");
  closeAll();
  return true;
}

bool Restaurateur::buy(const ItemInfo& entry) {
  Shop& floor = *ownFloor();
  if (entry.kind == SERVER) {
    if (entry.itemId != std::ssize(floor.serverList)) return false;
    auto* hiring = engine::make<Hiring>(entry);
    ::buy({.price = {entry.getPrice()},
           .saveReason = 24,
           .request = [hiring = engine::Ref(hiring)] { return hiring->send(); }},
          hiring, &Hiring::finish);
    return m_can("frames 5");
  }
  if (!ownRestaurant()->enter<Furnishing>()) return false;
  m_can("frames 2");
  const engine::Ref<ItemInfo> piece = newItem(&floor, entry.kind, entry.itemId, 0);
  const bool isPlaced = put(piece);
  if (isPlaced && piece->isUnpaid) {
    auto* order = engine::make<Purchased>(std::vector{piece});
    ::buy({.price = order->price(),
           .saveReason = 3,
           .request = [order = engine::Ref(order)] { return order->send(); }},
          order, &Purchased::finish);
    m_can("frames 5");
  }
  m_can("press btnBack\nframes 10");
  closeAll();
  return isPlaced;
}

bool Restaurateur::put(const engine::Ref<ItemInfo>& piece) {
  Shop& floor = *ownFloor();
  if (piece->isCovering()) {
    piece->install();
    return true;
  }
  const bool onWall = piece->kind == WALL_ACC;
  for (int place = 0; place < (onWall ? floor.sizeH + floor.sizeV : floor.sizeH * floor.sizeV); ++place) {
    const Tile tile = onWall ? Tile{place, 0} : floor.getPointFromIndex(place);
    for (const int direction : {3, 0, 1, 2}) {
      piece->tileX = tile.x;
      piece->tileY = tile.y;
      piece->direction = direction;
      if (auto* chair = dynamic_cast<ChairInfo*>(piece.get())) chair->setDirection();
      if (!piece->canInstall()) continue;
      piece->drawItem(&floor);
      piece->install();
      if (everybodyFindsTheWay(floor) && isWellPlaced(floor, *piece)) return true;
      piece->withdraw();
      piece->removeAllNodes();
    }
  }
  return false;
}
