/*
 * Plays the game by itself, partly with script lines through m_can and partly with direct calls on
 * the game's objects. A round of goOn closes what is open, empties and refills the ovens, answers
 * guests and cleans up, and in some rounds it also spends gold and claims rewards. For spending,
 * makeWishes lists what could be had with its price and its cost after a mission's reward, and
 * spend fulfils the wishes from the least cost on while the budget lasts. A stove or other thing
 * that finds no place sets m_isCrowded, which puts more room first the next time. Popups would get
 * in the way of the next step, so closeAll runs between the steps.
 */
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
#include "mission/MissionInfo.h"
#include "mission/MissionManager.h"
#include "rules/Goals.h"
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

// With 5000 gold and 3 ovens this is 3500. It falls below zero when the gold doesn't cover the
// ingredients, and then nothing that has a price can be afforded.
double budget() {
  return player().gold - FOR_INGREDIENTS * static_cast<double>(ownFloor()->ovenList.size());
}

// What stands there now and what has just been bought for it.
class Purchased : public engine::Object {
 public:
  explicit Purchased(std::vector<engine::Ref<ItemInfo>> all) : m_pieces(std::move(all)) {}

  Price price() const {
    Price sum{{rules::GOLD, 0}};
    // The counts are added up without a look at their currency. That works because buy gets its
    // entries from cheapest and buyBest, which both pass over whatever isForSale refuses, such as
    // prices in cash or diamonds.
    for (const auto& piece : m_pieces) sum[0].count += piece->getPrice().count;
    return sum;
  }
  // Gold, experience and the bought pieces are booked for the player first, and updateDeco is
  // called last, when all of that has been changed.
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

  // The waiter gets its shop, id and gender before InitPos, and is in the floor's list by the time
  // buyServer makes the request.
  Request* send() const {
    const engine::Ref<ServerInfo> waiter = engine::make<ServerInfo>();
    waiter->shop = ownFloor();
    waiter->setId(m_entry.itemId);
    // Even ids get 0 and odd ids get 1.
    waiter->gender = m_entry.itemId % 2;
    ownFloor()->serverList.push_back(waiter);
    waiter->InitPos();
    return m_kelpmoor->userManager->buyServer(m_entry.itemId, m_entry.getGold(), m_entry.values.exp);
  }
  void finish() { m_kelpmoor->myShop->addExp(m_entry.values.exp); }

 private:
  // Only a reference is kept, so the entry has to outlive the request. It comes from the lists of
  // shopInfoManager and is no local copy.
  const ItemInfo& m_entry;
};

// It takes a gold price above zero, none of the four marks and a yes from checkLevel2. Things that
// are free or cost another currency are never bought.
bool isForSale(const ItemInfo& entry) {
  const ItemValues& values = entry.values;
  return values.gold > 0 && !values.event && !values.special && !values.cash && !values.diamond &&
         entry.checkLevel2();
}

// Without an entry for the present covering this gives 0, so a new one with any sp above that
// counts as better.
int coveringSp(const Shop& floor, DecoKind kind) {
  const ItemInfo* now = m_kelpmoor->shopInfoManager->getItemInfoById(0, kind, floor.getCovering(kind).id);
  return now ? now->getSp() : 0;
}

// As many valid chairs as guests is enough; one chair fewer is a need.
bool needsSeats(const Shop& floor) {
  return floor.getValidChairCnt() < floor.getGuestCnt();
}

// A chair stands at a table, and a table has room for one on either side.
bool isWellPlaced(const Shop& floor, ItemInfo& piece) {
  if (auto* chair = dynamic_cast<ChairInfo*>(&piece)) return chair->isValid();
  if (piece.kind != TABLE) return true;
  // A table at tileX 5 needs tiles 4 and 6 of its row free, or no chair could be put beside it
  // later. getMap takes the row first.
  return floor.getMap(piece.tileY, piece.tileX - 1) == Shop::FREE &&
         floor.getMap(piece.tileY, piece.tileX + 1) == Shop::FREE;
}

// This reads the noPath marks of what stands on the floor now, so put asks only after it has
// installed the piece. An empty list counts as reached.
bool everybodyFindsTheWay(const Shop& floor) {
  const auto isReached = [](const auto& item) { return !item->noPath; };
  return std::ranges::all_of(floor.chairList, isReached) &&
         std::ranges::all_of(floor.foodTableList, isReached) &&
         std::ranges::all_of(floor.cashierList, isReached);
}

}  // namespace

void Restaurateur::goOn(int cookingSeconds) {
  closeAll();
  // Without a floor the round ends here and isn't counted in m_rounds.
  if (!ownFloor()) return;
  serve();
  cook(cookingSeconds);
  answerGuests();
  m_can("press btnAnimalBalloon\nframes 5");
  cleanUp();
  // The count starts at 0, so the first round does both. After that spending comes in rounds 6, 12
  // and 18 and rewards in round 18, where the gold is spent before the rewards are claimed.
  if (m_rounds % 6 == 0) spend();
  if (m_rounds % 18 == 0) claimRewards();
  ++m_rounds;
  m_can("frames 180");
}

void Restaurateur::closeAll() {
  // Each try stops at the first button that works, and back is the last resort. Confirm is left
  // out on every second try, so a window that confirm doesn't get rid of is closed another way.
  // After ten tries it gives up, and something may still be open.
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
    // Takes the first table that is empty or has the same dish, and where the whole batch fits. A
    // table for 300 that holds 120 of the dish has room for 180, so it takes a batch of 150 but
    // not one of 200.
    const auto table = std::ranges::find_if(floor.foodTableList, [&](const auto& one) {
      const bool isSame = one->food && one->food->category == dish.category && one->food->id == dish.id;
      return (!one->food || isSame) &&
             one->getCapacity() - (isSame ? one->food->quantity : 0) >= done->quantity;
    });
    // If no table has room, the dish goes to the storage, and if that has no slot either, it stays
    // on the oven for a later round.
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
  // Reckons with one serving for each guest every two minutes: 12 guests in 600 seconds eat 60.
  // The division drops the remainder.
  const int eaten = ownFloor()->getGuestCnt() * seconds / 120;
  // Servings beyond what is eaten bring nothing. With 60 eaten, 100 servings at 5 are worth 300,
  // and 40 servings at 8 are worth 320 and win.
  const auto worth = [eaten](const FoodInfo* dish) {
    return dish->getPrice() * std::min(dish->getAddedQuantity(), eaten);
  };
  std::vector<std::pair<engine::Ref<OvenDeco>, FoodInfo*>> dishes;
  for (const auto& oven : ownFloor()->ovenList) {
    if (oven->cookingCount() > 0) continue;
    FoodInfo* best = nullptr;
    // A recipe has to be open, be ready within the given seconds and fit on the largest table,
    // since serve never splits a batch. Among equals the first one stays, and an oven without a
    // fitting recipe is left idle.
    for (const auto& recipe : books.getCookBookInfo(oven->itemId, 0)->recipes)
      if (recipe->isOpen() && recipe->sec <= seconds && recipe->getAddedQuantity() <= largestTable &&
          (!best || worth(recipe) > worth(best)))
        best = recipe;
    if (best) dishes.emplace_back(oven, best);
  }
  // The most valuable dishes come first, so that those left out when stock or gold runs short are
  // the least valuable ones.
  std::ranges::stable_sort(dishes, std::greater(), [&](const auto& one) { return worth(one.second); });
  // With 60 eaten the limit is 5 * 60 + 150 = 450 servings. The return gives up the remaining
  // dishes as well, even one that would cost less.
  for (const auto& [oven, dish] : dishes) {
    // What nobody eats today is gold that lies around.
    if (stock > 5 * eaten + 150 || dish->getTotalCost() > player().gold) return;
    // Adds the batch at once, so that the next dish is measured against the tables and all that
    // this call has set out to cook.
    stock += dish->getAddedQuantity();
    CookBook::open(oven);
    // The book is looked up after opening, because the call may not have brought one. The dish is
    // chosen by a direct call, and only the cooking itself is started by its button.
    if (auto* book = openedPopup<CookBook>()) {
      book->foodSelected(dish);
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
  // Only the first pile is dealt with; others wait for later rounds.
  const Tile tile = floor.treasureList[0]->tile();
  const engine::Vec2 corner = floor.getTileXY(tile.x, tile.y);
  floor.shopLayer()->setScale(1);
  // Moves the floor so that the pile's tile lies at 470, 360, and the tap can go to a fixed place.
  // A corner at 1200, 500 puts the layer at -730, -140. The scale has to be 1, or the distances in
  // the layer wouldn't be those on the screen.
  floor.shopLayer()->setPosition(engine::Vec2{470, 360} - corner);
  m_can("tap " + Cook::placeOfPile() + "\nframes 20");
}

// --- Grades and rewards ---

void Restaurateur::takeGradeTest() {
  closeAll();
  if (!m_can("press btnGrade\nframes 10\npress btnStart\nwait labelCurrent")) return closeAll();
  // The last wait makes up for the frames by which the test outlasts the 3595, so the result
  // needn't come at an exact frame.
  m_can("frames 3595\nwait labelGradeResult\nframes 5\npress btnConfirm\nframes 5");
  closeAll();
}

void Restaurateur::claimRewards() {
  // Takes up to five things from the mailbox and stops at the first press of btnGet that fails.
  if (m_can("press btnNews\nframes 10\npress btnMailbox\nframes 10"))
    for (int i = 0; i < 5 && m_can("press btnGet\nframes 100"); ++i) m_can("press btnConfirm\nframes 10");
  closeAll();
  // A screen that can't be opened is passed over. The limit of ten keeps a btnClaim that never
  // goes away from holding up the round.
  for (const char* screen : {"btnMission", "btnAchievement", "btnQuest"}) {
    if (!m_can(std::string("press ") + screen + "\nframes 10")) continue;
    for (int i = 0; i < 10 && m_can("press btnClaim\nframes 60"); ++i) continue;
    closeAll();
  }
}

// --- Shopping ---

void Restaurateur::spend() {
  Shop& floor = *ownFloor();
  std::vector<Wish> wishes = makeWishes();
  // Sorted by what is left to pay after the mission's reward. Wishes that cost the same keep the
  // order in which makeWishes lists them.
  std::ranges::stable_sort(wishes, {}, &Wish::costs);
  m_nextPrice = DEAREST;
  for (const Wish& wish : wishes) {
    // The full price has to be there, since the mission pays only afterwards. With a budget of
    // 3000, a wish for 5000 ends the shopping so that it can be saved for, while one for 7000 is
    // passed over and a later, cheaper one can still be had.
    if (wish.price > budget()) {
      m_nextPrice = std::min(m_nextPrice, wish.price);
      // It saves for what is within reach.
      if (wish.price < 2 * budget()) break;
      continue;
    }
    wish.fulfil();
    // The wishes left over refer to chefs, waiters and cashiers of the floor they were made for.
    // Once another Shop has taken its place, none of them may be fulfilled.
    if (ownFloor() != &floor) return;
  }

  // A table only when the others are full.
  if (needsSeats(floor) && !buyBest(CHAIR)) buyBest(TABLE);
  // Aims at one food table more than there are ovens: with 3 ovens it buys until there are 4, one
  // in each call.
  if (floor.foodTableList.size() <= floor.ovenList.size()) buyBest(FOOD_TABLE);
  // What is saved for the next one stays.
  for (const DecoKind kind : {FLOOR, WALL, FENCE, BACKGROUND, WALL_ACC, FLOOR_ACC}) {
    const bool isCrowded = kind == FLOOR_ACC && (needsSeats(floor) || std::ssize(floor.floorAccList) > 3);
    if (ownFloor() == &floor && !isCrowded && budget() > m_nextPrice) buyBest(kind);
  }
}

std::vector<Restaurateur::Wish> Restaurateur::makeWishes() {
  Shop& floor = *ownFloor();
  std::vector<Wish> wishes;
  const ExpandInfo* size = m_kelpmoor->shopInfoManager->getNextExpandInfo(0, floor.sizeH, floor.sizeV);
  if (size && size->level <= player().level) {
    const double price = size->gold;
    // When something found no place, the whole price counts as paid back, so the expansion costs 0
    // and sorts before wishes that cost something. Otherwise a price of 5000 with a reward of 2000
    // counts as 3000.
    const double paidBack = m_isCrowded ? price : paidForMission(rules::MISSION_SIZE, size->h);
    wishes.push_back({price, price - paidBack, [this, size] {
                        m_isCrowded = false;
                        offerExpansion(*size);
                        m_can("frames 3\npress btnConfirm\nframes 30");
                        closeAll();
                      }});
  }

  const auto wishTraining = [&](Upgradable& who) {
    const UpgradeInfo* next = who.getLevelInfo(who.upgradeLevel + 1);
    // There is no wish at the highest level, during a training or for a step without a gold price.
    if (!next || who.upgrading || next->gold == 0) return;
    const double price = next->gold;
    wishes.push_back({price, price, [this, &who] {
                        who.startUpgrade("", SaveReason::IN_PLAY);
                        m_can("frames 3\npress btnConfirm\nframes 10");
                        closeAll();
                      }});
  };
  for (const auto& oven : floor.ovenList) wishTraining(*oven->chef);
  for (const auto& waiter : floor.serverList) wishTraining(*waiter);
  for (const auto& till : floor.cashierList) wishTraining(*till->cashier);

  // The -1 is for things that no mission pays for, so their full price counts.
  const struct {
    DecoKind kind;
    int mission;
  } things[] = {{OVEN, rules::MISSION_CHEFS},
                {SERVER, rules::MISSION_SERVERS},
                {CASHIER, rules::MISSION_CASHIERS},
                {PET_HOUSE, rules::MISSION_PET},
                {TOGO_TABLE, -1},
                {CLEANER, -1}};
  for (const auto& thing : things) {
    const ItemInfo* next = cheapest(thing.kind);
    if (!next) continue;
    const double price = next->getPrice().count;
    // Ids count from 0, so the oven with id 2 is the third and is looked up as a mission for 3.
    // The id of a pet house is compared as it is.
    const int number = next->itemId + (thing.kind == PET_HOUSE ? 0 : 1);
    wishes.push_back(
        {price, price - paidForMission(thing.mission, number), [this, next] { m_isCrowded |= !buy(*next); }});
  }
  return wishes;
}

// In gold, for that many of them.
double Restaurateur::paidForMission(int type, int count) {
  // A mission for size is matched by its h, the others by their cnt. Only the exact number counts:
  // a mission for 4 pays nothing for the third.
  for (const auto& mission : m_kelpmoor->missionManager->getOpenMissions())
    if (mission->type == type && (type == rules::MISSION_SIZE ? mission->h : mission->cnt) == count)
      return mission->gold;
  return 0;
}

const ItemInfo* Restaurateur::cheapest(DecoKind kind) const {
  const Shop& floor = *ownFloor();
  if ((kind == TOGO_TABLE && !floor.togoTableList.empty()) || (kind == CLEANER && !floor.cleanerList.empty()))
    return nullptr;
  // Takes the first in the order of the list; prices aren't compared.
  for (const auto& entry : m_kelpmoor->shopInfoManager->items(0, kind))
    if (isForSale(*entry) && !entry->checkSoldOut(&floor)) return entry;
  return nullptr;
}

bool Restaurateur::buyBest(DecoKind kind) {
  const Shop& floor = *ownFloor();
  const ItemInfo* best = nullptr;
  for (const auto& entry : m_kelpmoor->shopInfoManager->items(0, kind)) {
    const int gold = entry->getPrice().count;
    // Looks for the dearest one that the budget allows: with 900 to spend and prices of 300, 800
    // and 1000 it is the one for 800. A covering also has to have more sp than the present one.
    if (!isForSale(*entry) || gold > budget() || (best && gold <= best->getPrice().count)) continue;
    if (entry->checkSoldOut(&floor) || (entry->isCovering() && entry->getSp() <= coveringSp(floor, kind)))
      continue;
    best = entry;
  }
  return best && buy(*best);
}

bool Restaurateur::buy(const ItemInfo& entry) {
  Shop& floor = *ownFloor();
  if (entry.kind == SERVER) {
    // Waiters are hired in the order of their ids: with three of them there, only the one with id
    // 3 can come.
    if (entry.itemId != std::ssize(floor.serverList)) return false;
    auto* hiring = engine::make<Hiring>(entry);
    ::buy({.price = {entry.getPrice()},
           .saveReason = SaveReason::CATALOGUE,
           .request = [hiring = engine::Ref(hiring)] { return hiring->send(); }},
          hiring, &Hiring::finish);
    return m_can("frames 5");
  }
  if (!ownRestaurant()->enter<Furnishing>()) return false;
  m_can("frames 2");
  // The piece is tried out on the floor before anything is paid. If put finds no place, no order
  // is made and no gold is spent.
  const engine::Ref<ItemInfo> piece = newItem(&floor, entry.kind, entry.itemId, 0);
  const bool isPlaced = put(piece);
  if (isPlaced && piece->isUnpaid) {
    // The Ref that the request holds keeps the order alive after this method has returned.
    auto* order = engine::make<Purchased>(std::vector{piece});
    ::buy({.price = order->price(), .request = [order = engine::Ref(order)] { return order->send(); }}, order,
          &Purchased::finish);
    m_can("frames 5");
  }
  // Furnishing is left in either case, also when nothing was placed, or the next step would start
  // in the wrong screen.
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
  // On a floor of 12 by 12 there are 24 places along the walls and 144 tiles.
  for (int place = 0; place < (onWall ? floor.sizeH + floor.sizeV : floor.sizeH * floor.sizeV); ++place) {
    const Tile tile = onWall ? Tile{place, 0} : floor.getPointFromIndex(place);
    for (const int direction : {3, 0, 1, 2}) {
      piece->tileX = tile.x;
      piece->tileY = tile.y;
      piece->direction = direction;
      if (auto* chair = dynamic_cast<ChairInfo*>(piece.get())) chair->setDirection();
      if (!piece->canInstall()) continue;
      // Whether everybody still finds the way shows only when the piece stands there. If it blocks
      // somebody, it is withdrawn and its nodes are removed, so that the next try starts with a
      // clean floor and draws it anew.
      piece->drawItem(&floor);
      piece->install();
      if (everybodyFindsTheWay(floor) && isWellPlaced(floor, *piece)) return true;
      piece->withdraw();
      piece->removeAllNodes();
    }
  }
  return false;
}
