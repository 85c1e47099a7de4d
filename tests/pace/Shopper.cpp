/*
 * Spends the player's gold on the floor that is shown, through the same popups and requests that
 * play uses. spend gathers wishes, sorts them by what they cost after mission pay and fulfils
 * those the budget covers; cooking slots, the month's recipe and prettier things follow. Pieces of
 * furniture go through Furnishing: enter it, find a place, install, pay, then endFurnishing.
 * Purchases made with ::buy hand over a price, a request and an object whose finish runs for them.
 * What was tried and when is kept for each floor in its Taste, so that costly changes come at
 * intervals.
 */
#include "tests/pace/Shopper.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "app/Text.h"
#include "bikeOrder/BikeOrder.h"
#include "boatOrder/BoatOrder.h"
#include "cafe/Stair.h"
#include "carOrder/CarOrder.h"
#include "character/CostumeManager.h"
#include "character/FittingRoom.h"
#include "character/cashier/CashierInfo.h"
#include "character/manager/ManagerInfo.h"
#include "character/server/ServerInfo.h"
#include "cookbook/CookBook.h"
#include "cookbook/CookingManager.h"
#include "deco/CashierDeco.h"
#include "deco/ChairInfo.h"
#include "deco/DecoUpgrade.h"
#include "deco/Expansion.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "deco/Furnishing.h"
#include "deco/NewItem.h"
#include "deco/OvenDeco.h"
#include "deco/TableInfo.h"
#include "deco/WallAccInfo.h"
#include "drone/Drone.h"
#include "foodBank/FoodBank.h"
#include "foodTruck/FoodTruck.h"
#include "franchiseShop/FranchiseShop.h"
#include "grade/GradeQuestion.h"
#include "mission/MissionInfo.h"
#include "mission/MissionManager.h"
#include "parts/PartTrade.h"
#include "rules/Cafe.h"
#include "rules/Clubs.h"
#include "rules/Delivery.h"
#include "rules/FoodBank.h"
#include "rules/Goals.h"
#include "rules/SeasonalRecipes.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"
#include "tests/pace/Ways.h"
#include "user/EventFoodInfo.h"
#include "user/Payment.h"
#include "user/UserManager.h"

namespace {

constexpr double DEAREST = 1e9;
constexpr int FOR_INGREDIENTS = 500;  // kept for each chef
constexpr double HOUR = 3600;

double now() {
  return m_kelpmoor->userManager->getServerTimeSecs();
}
Shop& floorShown() {
  return *ownRestaurant()->shown();
}
int shownNumber() {
  return ownRestaurant()->shownFloor;
}

// Gold that may be spent: 500 stay back for each stove. With 5000 gold and three stoves it is
// 3500, and it can fall below zero. It is computed anew at each call, so a purchase counts for the
// next question at once.
double budget() {
  return player().gold - FOR_INGREDIENTS * static_cast<double>(floorShown().ovenList.size());
}
// Gold is measured against the budget and so spares the ingredients; other goods are measured
// against the whole balance.
bool has(const rules::Amount& price) {
  return (price.good == rules::GOLD ? budget() : player().getBalance(price.good)) >= price.count;
}

// What stands there now and what has just been bought for it.
class Purchased : public engine::Object {
 public:
  explicit Purchased(std::vector<engine::Ref<ItemInfo>> all) : m_pieces(std::move(all)) {}

  // Adds everything up as gold, so the pieces must be priced in gold. The pieces come from entries
  // that passed isForSale, which turns away cash and diamonds.
  Price price() const {
    Price sum{{rules::GOLD, 0}};
    for (const auto& piece : m_pieces) sum[0].count += piece->getPrice().count;
    return sum;
  }
  // The gold is booked once for the whole sum, while experience and the record of the purchase go
  // piece by piece. decoChanged is set before the floor is sent.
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

  // The waiter joins the list before the request is made. The shop has to be set before InitPos,
  // which places somebody on a floor. The gender follows from the id: 0 for even ones, 1 for odd
  // ones.
  Request* send() const {
    const engine::Ref<ServerInfo> waiter = engine::make<ServerInfo>();
    waiter->shop = &floorShown();
    waiter->setId(m_entry.itemId);
    waiter->gender = m_entry.itemId % 2;
    floorShown().serverList.push_back(waiter);
    waiter->InitPos();
    return m_kelpmoor->userManager->buyServer(m_entry.itemId, m_entry.getGold(), m_entry.values.exp);
  }
  void finish() { m_kelpmoor->myShop->addExp(m_entry.values.exp); }

 private:
  // A reference, not a copy, so the entry has to outlive the purchase. It comes from the
  // catalogue.
  const ItemInfo& m_entry;
};

// The player's entry for a set, made on first use, so callers need no check for null. Merely
// asking for a set therefore adds it to the player's list.
EventFoodInfo& recipesOfSet(int number) {
  EventFoodInfo* found = player().getEventFoodInfoByType(number);
  if (!found) {
    found = player().eventFood.emplace_back(engine::make<EventFoodInfo>());
    found->type = number;
  }
  return *found;
}

class SeasonalRecipe : public engine::Object {
 public:
  explicit SeasonalRecipe(rules::SeasonalRecipe recipe) : m_recipe(recipe) {}
  void finish() {
    EventFoodInfo& set = recipesOfSet(m_recipe.set);
    // recipeBuy is what buyRecipeOfTheMonth looks at, so this keeps the same recipe from being
    // bought twice.
    set.recipeBuy[m_recipe.place] = set.recipeOn[m_recipe.place] = 1;
  }

 private:
  rules::SeasonalRecipe m_recipe;
};

// Without a manager the level is 0, which leaves upstairs what asks for no manager level.
int managerLevel() {
  return floorShown().manager ? floorShown().manager->upgradeLevel : 0;
}

// Plain goods for gold, without event, special, cash or diamond ones. The manager's level counts
// upstairs; on floor 0 it is not asked.
bool isForSale(const ItemInfo& entry) {
  const ItemValues& values = entry.values;
  return values.gold > 0 && !values.event && !values.special && !values.cash && !values.diamond &&
         entry.checkLevel2() && (shownNumber() == 0 || values.mgrLevel <= managerLevel());
}

// The worth of the covering that lies there now. One that the catalogue doesn't know counts as 0,
// so that anything with a positive value beats it.
int coveringSp(const Shop& floor, DecoKind kind) {
  const ItemInfo* covering =
      m_kelpmoor->shopInfoManager->getItemInfoById(shownNumber(), kind, floor.getCovering(kind).id);
  return covering ? covering->getSp() : 0;
}

bool needsSeats(const Shop& floor) {
  return floor.getValidChairCnt() < floor.getGuestCnt();
}

// A chair stands at a table, and a table has room for one on either side.
bool isWellPlaced(const Shop& floor, const ItemInfo& piece) {
  // A chair without a table is no seat. findPlace calls setDirection before it asks here, for each
  // tile and direction.
  if (const auto* chair = dynamic_cast<const ChairInfo*>(&piece)) return chair->table;
  if (piece.kind != TABLE) return true;
  return floor.getMap(piece.tileY, piece.tileX - 1) == Shop::FREE &&
         floor.getMap(piece.tileY, piece.tileX + 1) == Shop::FREE;
}

// Puts it where it is least in the way, and what belongs to the guests where they and the waiters have short
// ways. What has no such place stays where it was.
bool findPlace(Shop& floor, ItemInfo& piece) {
  // Tries every place in four directions and keeps the one with the smallest sum from waysWith. A
  // floor of 8 by 10 has 80 tiles and so 320 tries; for the wall there are 18 places along both
  // sides, with y left at 0. A piece that stands already is taken off the floor first, as arrange
  // does.
  const bool onWall = piece.kind == WALL_ACC;
  const auto putAt = [&piece](Tile tile, int direction) {
    piece.tileX = tile.x;
    piece.tileY = tile.y;
    piece.direction = direction;
  };
  // The old place is the fallback: if nothing fits, putAt brings the piece back here and the
  // result is false.
  Tile best = piece.getTile();
  int towards = piece.direction;
  int shortest = -1;
  for (int place = 0; place < (onWall ? floor.sizeH + floor.sizeV : floor.sizeH * floor.sizeV); ++place) {
    for (const int direction : {3, 0, 1, 2}) {
      putAt(onWall ? Tile{place, 0} : floor.getPointFromIndex(place), direction);
      if (auto* chair = dynamic_cast<ChairInfo*>(&piece)) chair->setDirection();
      if (!piece.canInstall() || !isWellPlaced(floor, piece)) continue;
      // The ways are measured with the piece on the map, since it may cut something off. The block
      // has to be undone before the next try, or the piece would leave traces all over the map.
      piece.block();
      const std::optional<int> ways = waysWith(piece, floor);
      piece.unblock();
      // Of equally short ways the first one found stays, so the order of the directions above
      // decides between them.
      if (!ways || (shortest >= 0 && *ways >= shortest)) continue;
      best = piece.getTile();
      towards = piece.direction;
      shortest = *ways;
    }
  }
  putAt(best, towards);
  return shortest >= 0;
}

// Whoever sees the cafe coming does.
bool savesForCafe() {
  constexpr int nearLevelForStair = 90;
  // The stair belongs to floor 0, whichever floor is shown.
  const auto* stair = ownFloor(0)->thing<Stair>();
  return stair->upgradeLevel == 0 && !stair->upgrading && player().level >= nearLevelForStair;
}

// What has levels on that floor and can have its next one by now, but for the price.
std::vector<Upgradable*> raisable(Shop& floor) {
  std::vector<Upgradable*> all;
  // Takes null as well, so that things a floor may lack can be passed without a check. What is
  // being raised or still has an end time is left out, and so is what has no further level.
  const auto add = [&all](Upgradable* what, bool isOpen = true) {
    if (what && isOpen && !what->upgrading && what->upgradeEndTime == 0 &&
        what->getLevelInfo(what->upgradeLevel + 1))
      all.push_back(what);
  };
  const auto addStaff = [&](CharacterInfo& who) {
    const UpgradeInfo* next = who.getLevelInfo(who.upgradeLevel + 1);
    // Upstairs nobody can get beyond the manager: with a manager of level 4, a next level that
    // asks for 5 has to wait.
    add(&who, shownNumber() == 0 || (next && next->level <= managerLevel()));
  };
  for (const auto& oven : floor.ovenList) addStaff(*oven->chef);
  for (const auto& waiter : floor.serverList) addStaff(*waiter);
  for (const auto& till : floor.cashierList) addStaff(*till->cashier);
  const auto addCourier = [&](Courier* courier, bool isOpen) {
    // A courier is left alone as long as the trip has gold to it.
    add(courier, isOpen && courier && courier->getTrip().gold == 0);
  };
  add(floor.foodStorage.get());
  if (shownNumber() == 1) {
    add(floor.pantry.get());
    add(floor.manager.get());
    // The car is raised from upstairs although it belongs to floor 0, so it is fetched from there.
    auto* car = ownFloor(0)->thing<CarOrder>();
    addCourier(car, car && car->isOpen());
    return all;
  }
  const int level = player().level;
  add(floor.lotteryMachine.get());
  add(floor.thing<FoodTruck>(), hasGrade(rules::Tier::BRONZE));
  add(floor.thing<BoatOrder>(), hasGrade(rules::Tier::GOLD));
  addCourier(floor.thing<BikeOrder>(), hasGrade(rules::Tier::SILVER));
  addCourier(floor.thing<Drone>(), hasGrade(rules::Tier::STAR));
  add(floor.thing<FranchiseShop>(), level >= rules::CLUB_FROM_LEVEL);
  add(floor.thing<Stair>(), rules::canRepairStair(level, floor.sizeH, floor.sizeV));
  add(floor.thing<FoodBank>(), level >= rules::LEVEL_FOR_FOOD_BANK);
  return all;
}

}  // namespace

Shopper::Taste& Shopper::taste() {
  // There are two of them, for floors 0 and 1; at throws for any other number.
  return m_tastes.at(shownNumber());
}

void Shopper::spend() {
  const Shop* floor = &floorShown();
  // Presses and purchases can lead away from this floor. The wishes hold pointers to what stands
  // on it, so everything stops as soon as another floor or none is shown.
  const auto isStillHere = [floor] { return ownRestaurant() && ownRestaurant()->shown() == floor; };
  std::vector<Wish> wishes = makeWishes();
  const bool saves = savesForCafe();
  if (saves)
    std::erase_if(wishes, [](const Wish& wish) {
      // While the stair is saved for, wishes between a million and its price would eat up the
      // savings. Smaller ones hardly delay it and stay.
      constexpr double small = 1'000'000;
      return wish.price > small && wish.price < rules::STAIR_PRICES[0].gold;
    });
  // Wishes that cost the same keep the order of makeWishes: room, then levels, then things.
  std::ranges::stable_sort(wishes, {}, &Wish::costs);
  m_nextPrice = DEAREST;
  for (const Wish& wish : wishes) {
    // With a budget of 10000, a wish for 15000 ends the round, so that nothing further down the
    // list uses up the gold for it. One for 30000 is too far away and is passed over. A later wish
    // can still have a lower price, since the list is sorted by costs.
    if (wish.price > budget()) {
      m_nextPrice = std::min(m_nextPrice, wish.price);
      // It saves for what is within reach.
      if (wish.price < 2 * budget()) break;
      continue;
    }
    wish.fulfil();
    if (!isStillHere()) return;
  }
  // These pay for themselves in days.
  openCookingSlot();
  if (!isStillHere()) return;
  buyRecipeOfTheMonth();
  if (!isStillHere()) return;
  // Clothes are small enough to go on while saving for the stair; the other pretty things wait.
  if (saves) return dress();
  for (const auto next : {&Shopper::decorate, &Shopper::refurnish, &Shopper::redecorate,
                          &Shopper::raiseFurniture, &Shopper::dress}) {
    (this->*next)();
    if (!isStillHere()) return;
  }
}

// --- What helps to get on ---

std::vector<Shopper::Wish> Shopper::makeWishes() {
  std::vector<Wish> wishes;
  wishForRoom(wishes);
  wishForLevels(wishes);
  wishForThings(wishes);
  return wishes;
}

void Shopper::wishForRoom(std::vector<Wish>& wishes) {
  const Shop& floor = floorShown();
  const ExpandInfo* size =
      m_kelpmoor->shopInfoManager->getNextExpandInfo(shownNumber(), floor.sizeH, floor.sizeV);
  // There is no next size once the floor is as large as it gets.
  if (!size || size->level > player().level || size->mgrLevel > managerLevel()) return;
  for (int kind = 0; shownNumber() == 1 && kind < rules::namesOf(rules::STORE_PART).kinds; ++kind)
    if (partsOwned(rules::STORE_PART + kind) < size->item) return;
  const double price = size->gold;
  // If the last piece found no place, the costs become 0 and the room moves ahead of whatever has
  // to be paid for. Otherwise a mission for that height lowers them: a price of 50000 with 20000
  // paid back is sorted as 30000, but the budget must still cover 50000.
  const double paidBack = taste().isCrowded ? price : paidForMission(rules::MISSION_SIZE, size->h);
  wishes.push_back({price, price - paidBack, [this, size] {
                      // Cleared first, so that a piece which finds no place in the larger room can
                      // ask for the next one.
                      taste().isCrowded = false;
                      offerExpansion(*size);
                      // Upstairs it also shows the parts.
                      if (shownNumber() == 1) can("frames 3\npress btnGold");
                      can("frames 3\npress btnConfirm\nframes 30");
                      closeAll();
                    }});
}

void Shopper::wishForLevels(std::vector<Wish>& wishes) {
  for (Upgradable* what : raisable(floorShown())) {
    double price = 0;
    bool hasRest = true;
    // Splits the price: gold goes into the wish and is compared with the budget when its turn
    // comes, while the other goods must be there now. An upgrade without gold has price 0 and
    // comes early.
    for (const rules::Amount& one : what->getUpgradePrice())
      one.good == rules::GOLD ? void(price = one.count) : void(hasRest = hasRest && has(one));
    if (!hasRest) continue;
    wishes.push_back({price, price, [this, what] {
                        what->startUpgrade("", SaveReason::IN_PLAY);
                        can("frames 3\npress btnConfirm\nframes 10");
                        closeAll();
                      }});
  }
}

void Shopper::wishForThings(std::vector<Wish>& wishes) {
  const struct {
    DecoKind kind;
    int mission;
  } things[] = {{OVEN, rules::MISSION_CHEFS},
                {SERVER, rules::MISSION_SERVERS},
                {CASHIER, rules::MISSION_CASHIERS},
                {PET_HOUSE, rules::MISSION_PET},
                {TOGO_TABLE, -1},
                {CLEANER, -1}};
  // One wish for each kind, for the next piece of it. What comes after that has to wait for
  // another visit.
  for (const auto& thing : things) {
    const ItemInfo* next = cheapest(thing.kind);
    if (!next) continue;
    const double price = next->getPrice().count;
    // Ids count from 0 and missions from 1: the stove with id 3 is the fourth and fits a mission
    // for four. The pet house's id is used as it is.
    const int number = next->itemId + (thing.kind == PET_HOUSE ? 0 : 1);
    const double paidBack = shownNumber() == 0 ? paidForMission(thing.mission, number) : 0;
    // A piece that could not be bought marks the floor as crowded, and wishForRoom then puts the
    // expansion first. The |= keeps a mark that another piece has set in the same round.
    wishes.push_back({price, price - paidBack, [this, next] { taste().isCrowded |= !buy(*next); }});
  }
}

// In gold, for that many of them.
double Shopper::paidForMission(int type, int count) {
  // The count has to match exactly. A mission for five waiters pays nothing towards the fourth,
  // and without a match the result is 0.
  for (const auto& mission : m_kelpmoor->missionManager->getOpenMissions())
    if (mission->type == type && (type == rules::MISSION_SIZE ? mission->h : mission->cnt) == count)
      return mission->gold;
  return 0;
}

// --- What makes the floor prettier ---

void Shopper::decorate() {
  // The room is put in order before anything is added, so that new pieces are placed among those
  // that have moved.
  arrange();
  if (!ownRestaurant()) return;
  const Shop& floor = floorShown();
  // A table only when the others are full.
  if (needsSeats(floor) && !buyBest(CHAIR)) buyBest(TABLE);
  // There may be one more table for food than stoves: with three stoves the fourth is still
  // bought, a fifth is not.
  if (floor.foodTableList.size() <= floor.ovenList.size()) buyBest(FOOD_TABLE);
  // What is saved for the next one stays.
  for (const DecoKind kind : {FLOOR, WALL, FENCE, BACKGROUND, WALL_ACC, FLOOR_ACC}) {
    const bool isCrowded = kind == FLOOR_ACC && (needsSeats(floor) || std::ssize(floor.floorAccList) > 3);
    if (ownRestaurant() && !isCrowded && budget() > m_nextPrice) buyBest(kind);
  }
}

// Whoever has money to spare wants to see something else now and then.
void Shopper::redecorate() {
  constexpr double spare = 200'000;
  // The dearest covering that has not been there yet, at most once in 20 hours.
  if (budget() < spare || now() < taste().redecorated + 20 * HOUR) return;
  const Shop& floor = floorShown();
  const ItemInfo* next = nullptr;
  for (const DecoKind kind : {FLOOR, WALL, FENCE, BACKGROUND})
    for (const auto& entry : m_kelpmoor->shopInfoManager->items(shownNumber(), kind)) {
      // At most a third of the budget: with 300000 that is 100000. The key for the kind must be
      // built as in buy, which fills the set of rooms.
      const int gold = entry->getPrice().count;
      if (!isForSale(*entry) || gold > budget() / 3 || floor.getCovering(kind).id == entry->itemId ||
          taste().rooms.contains({kind.group * DECO_CATEGORIES + kind.category, entry->itemId}))
        continue;
      if (!next || gold > next->getPrice().count) next = entry;
    }
  if (!next) return;
  // Noted before the purchase, so a failed try waits 20 hours, too.
  taste().redecorated = now();
  buy(*next);
}

// All chairs anew, of the best kind there is. The rich also like to see another one.
void Shopper::refurnish() {
  constexpr double spare = 1'000'000;
  constexpr double riches = 20'000'000;  // and nothing else to spend them on
  // Once a week, or every 20 hours for those above 20 million.
  const double pause = budget() > riches ? 20 * HOUR : 7 * 24 * HOUR;
  if (budget() < spare || now() < taste().refurnished + pause) return;
  Shop& floor = floorShown();
  const ItemInfo* best = nullptr;
  for (const auto& entry : m_kelpmoor->shopInfoManager->items(shownNumber(), CHAIR))
    if (isForSale(*entry) && !taste().chairs.contains(entry->itemId) &&
        (!best || entry->values.gold > best->values.gold))
      best = entry;
  if (!best) return;
  const auto count = floor.chairList.size();
  // The set is sorted, so its last element is the highest id used so far. A higher id counts as
  // better, and so does the first change of all.
  const bool isBetter = taste().chairs.empty() || best->itemId > *taste().chairs.rbegin();
  // Twenty chairs for 50000 each make a million. Better ones need a budget of 1.5 million, others
  // that are merely different need 4 million.
  if (budget() < (isBetter ? 1.5 : 4) * best->getPrice().count * static_cast<double>(count)) return;
  if (!ownRestaurant()->enter<Furnishing>()) return;
  taste().refurnished = now();
  // All chairs go to the storage at once. Their number has to be taken before, as it says how many
  // new ones are put up.
  can("frames 2\npress btnStoreChair\nframes 3\npress btnConfirm\nframes 5");
  std::vector<engine::Ref<ItemInfo>> pieces;
  while (pieces.size() < count) {
    const engine::Ref<ItemInfo> piece = newItem(&floor, *best, 0);
    // Ends at the first chair without a place, since the next one is of the same kind. Those
    // placed so far are still paid for.
    if (!put(piece)) break;
    pieces.push_back(piece);
  }
  if (!pieces.empty()) {
    taste().chairs.insert(best->itemId);
    payFor(std::move(pieces));
  }
  endFurnishing();
}

// More stars for whatever has them, chairs first.
void Shopper::raiseFurniture() {
  constexpr double spare = 1'000'000;
  constexpr int topGrade = 7;
  if (budget() < spare || now() < taste().raised + 20 * HOUR) return;
  // Noted before the search, so the next try is 20 hours away even if nothing is raised now.
  taste().raised = now();
  const Shop& floor = floorShown();
  // References of its own, so the pieces stay alive while popups work on the floor and its lists.
  std::vector<engine::Ref<ItemInfo>> pieces;
  const auto add = [&pieces](const auto& list) {
    for (const auto& piece : list)
      if (hasGrades(*piece)) pieces.emplace_back(piece);
  };
  add(floor.chairList);
  add(floor.tableList);
  add(floor.foodTableList);
  add(floor.floorAccList);
  add(floor.wallAccList);
  for (const auto& piece : pieces) {
    const int next = piece->getUpgradeLevel();
    // The price is what the next grade costs beyond the worth of the present one. With a budget of
    // 2 million it may be up to 100000.
    if (next >= topGrade || piece->getGold(next) - piece->getWorth(piece->grade) > budget() / 20) continue;
    openPopup<DecoUpgrade>(piece.get(), 1);
    can("frames 3\npress btnUpgrade\nframes 3\npress btnConfirm\nframes 10");
    closeAll();
    // The budget is checked again after each piece, as every one of them makes it smaller.
    if (!ownRestaurant() || budget() < spare) return;
  }
}

// Something new to wear for whoever could have it for little. The rich look at hair and hats, too, but don't
// spend their visits in the fitting room.
void Shopper::dress() {
  constexpr double spare = 20'000;
  constexpr double riches = 1'000'000;
  constexpr double pause = HOUR / 20;
  // The part's number is the index here, so the order must be that of the parts.
  constexpr std::vector<int> CharacterInfo::*owned[] = {&CharacterInfo::ownedBust, &CharacterInfo::ownedFace,
                                                        &CharacterInfo::ownedHair, &CharacterInfo::ownedAcc};
  // Beyond 20000, a tenth of the next price is spared as well: if that is a million, dressing
  // starts at a budget of 120000.
  if (budget() < spare + m_nextPrice / 10) return;
  const bool isRich = budget() > riches;
  // The pause of three minutes holds for the rich, who look through all the parts.
  if (isRich && now() < m_dressed + pause) return;
  m_dressed = now();
  const auto isFor = [](const CharacterInfo& who, const CostumeInfo& piece) {
    // Either less than a twentieth of the budget in gold or less than a tenth of the diamonds:
    // with 100 diamonds, a piece for 9 will do, one for 10 will not.
    const bool isCheap = (piece.gold > 0 && piece.gold < budget() / 20) ||
                         (piece.diamond > 0 && piece.diamond < player().diamond / 10);
    return isCheap && piece.lv <= who.getUpgradeLevel();
  };
  Shop& floor = floorShown();
  std::vector<CharacterInfo*> staff;
  for (const auto& oven : floor.ovenList) staff.push_back(oven->chef.get());
  for (const auto& waiter : floor.serverList) staff.push_back(waiter.get());
  for (const auto& till : floor.cashierList) staff.push_back(till->cashier.get());
  for (CharacterInfo* who : staff) {
    const auto& wardrobes = *m_kelpmoor->costumeManager;
    const CostumeInfo* next = nullptr;
    int shelf = PART_BUST;
    // Shelves are read until there is no further piece. The search goes on after a hit, so the
    // last suitable piece on the last shelf wins.
    for (int part = PART_BUST; part < (isRich ? COSTUME_PARTS : PART_BUST + 1); ++part)
      for (int place = 0; const CostumeInfo* piece = wardrobes.getCostumeInfo2(
                              who->kind, who->getId(), part, place, who->gender, shownNumber());
           ++place)
        if (isFor(*who, *piece) && std::ranges::count(who->*owned[part], piece->id) == 0) {
          next = piece;
          shelf = part;
        }
    if (!next) continue;
    who->characterClicked();
    can("frames 3");
    // The buttons count from 1 and the shelves from 0: shelf 2 is behind btnSub3. The first shelf
    // needs no press.
    if (shelf != PART_BUST) can(app::fill("press btnSub{}\nframes 3", shelf + 1));
    if (openPopups().empty()) return;
    // The piece is tried on in the room itself, so that btnCostumeBuy has it to buy.
    for (const auto& child : openPopups().back()->children())
      if (auto* room = dynamic_cast<FittingRoom*>(child.get())) room->tryOn(*next);
    can("frames 2\npress btnCostumeBuy\nframes 3\npress btnConfirm\nframes 10");
    // One piece for one person is enough for a visit.
    return closeAll();
  }
}

// The boat's dishes need more than one.
void Shopper::openCookingSlot() {
  const auto* boat = shownNumber() == 0 ? ownFloor()->thing<BoatOrder>() : nullptr;
  // Slots matter once the boat has a level, and the boat is looked for on floor 0.
  if (!boat || boat->upgradeLevel == 0) return;
  const auto& ovens = floorShown().ovenList;
  // The stove with the fewest open slots comes first, which keeps them level. Without stoves this
  // is the end of the list, so that is checked before anything is read from it.
  const auto fewest = std::ranges::min_element(ovens, {}, [](const auto& oven) { return oven->openSlots(); });
  if (fewest == ovens.end() || (*fewest)->openSlots() == (*fewest)->slotCount()) return;
  // The number of open slots is also the index of the first closed one. With two open it is index
  // 2, and the button is btnSlot3.
  const int next = (*fewest)->openSlots();
  const rules::Amount price = (*fewest)->priceOfSlot(next);
  // Twice the price must be there, so that opening a slot doesn't empty the purse.
  if (!has({price.good, 2 * price.count})) return;
  CookBook::open(*fewest);
  can(app::fill("frames 3\npress btnSlot{}\nframes 3\npress btnConfirm\nframes 10", next + 1));
  closeAll();
}

// The best one that can be had, which every oven can cook.
void Shopper::buyRecipeOfTheMonth() {
  const auto month = std::ranges::find(rules::SEASONAL_MONTHS, player().month);
  if (month == std::end(rules::SEASONAL_MONTHS) || shownNumber() == 1) return;
  // The place of the month in the list is the number of its set. Other months have none.
  const int set = static_cast<int>(month - rules::SEASONAL_MONTHS);
  // From the last place down, past those that ask for a higher level or cost too much. If the best
  // within the level is owned already, nothing lesser is bought.
  for (int place = rules::RECIPES_OF_SET - 1; place >= 0; --place) {
    const rules::SeasonalRecipe recipe{set, place};
    const rules::Amount price = rules::priceOf(recipe);
    if (player().level < rules::levelFor(recipe)) continue;
    if (recipesOfSet(set).recipeBuy[place] == 1) return;
    if (!has({price.good, price.good == rules::GOLD ? 2 * price.count : price.count})) continue;
    auto* buyer = engine::make<SeasonalRecipe>(recipe);
    ::buy({.price = {price},
           .saveReason = SaveReason::CATALOGUE,
           .request =
               [recipe] {
                 return m_kelpmoor->cookingManager->HalloweenRecipeBuy(recipe.set, recipe.place, 0);
               }},
          buyer, &SeasonalRecipe::finish);
    can("frames 10");
    return;
  }
}

// --- Buying ---

const ItemInfo* Shopper::cheapest(DecoKind kind) const {
  const Shop& floor = floorShown();
  // One table for takeaway and one cleaner are enough for a floor.
  if ((kind == TOGO_TABLE && !floor.togoTableList.empty()) || (kind == CLEANER && !floor.cleanerList.empty()))
    return nullptr;
  // The catalogue's order decides: it is the first entry for sale that isn't sold out.
  for (const auto& entry : m_kelpmoor->shopInfoManager->items(shownNumber(), kind))
    if (isForSale(*entry) && !entry->checkSoldOut(&floor)) return entry;
  return nullptr;
}

bool Shopper::buyBest(DecoKind kind) {
  const Shop& floor = floorShown();
  const ItemInfo* best = nullptr;
  for (const auto& entry : m_kelpmoor->shopInfoManager->items(shownNumber(), kind)) {
    const int gold = entry->getPrice().count;
    if (!isForSale(*entry) || gold > budget() || (best && gold <= best->getPrice().count)) continue;
    // A covering has to be worth more than the present one, or money would go into a step back.
    // Other pieces are compared by price alone.
    if (entry->checkSoldOut(&floor) || (entry->isCovering() && entry->getSp() <= coveringSp(floor, kind)))
      continue;
    best = entry;
  }
  return best && buy(*best);
}

bool Shopper::buy(const ItemInfo& entry) {
  if (entry.kind == SERVER) return hire(entry);
  Shop& floor = floorShown();
  if (entry.isCovering()) {
    const int kind = entry.kind.group * DECO_CATEGORIES + entry.kind.category;
    // The old covering is noted along with the new one, so that redecorate chooses neither again.
    taste().rooms.insert({{kind, floor.getCovering(entry.kind).id}, {kind, entry.itemId}});
  }
  // False here has the same effect as a piece without a place: wishForThings takes the floor for
  // crowded.
  if (!ownRestaurant()->enter<Furnishing>()) return false;
  can("frames 2");
  const engine::Ref<ItemInfo> piece = newItem(&floor, entry, 0);
  const bool isPlaced = put(piece);
  // Paid for while furnishing is still open; endFurnishing then waits for the request.
  if (isPlaced) payFor({piece});
  endFurnishing();
  return isPlaced;
}

bool Shopper::hire(const ItemInfo& entry) {
  // Waiters come in the order of their ids: with two of them, ids 0 and 1 are taken and 2 is next.
  if (entry.itemId != std::ssize(floorShown().serverList)) return false;
  auto* hiring = engine::make<Hiring>(entry);
  ::buy({.price = {entry.getPrice()},
         .saveReason = SaveReason::CATALOGUE,
         .request = [hiring = engine::Ref(hiring)] { return hiring->send(); }},
        hiring, &Hiring::finish);
  return can("frames 5");
}

// What lay in the storage is theirs already.
void Shopper::payFor(std::vector<engine::Ref<ItemInfo>> pieces) {
  // Set before the paid pieces are dropped, so it also holds when everything came from the storage
  // and no purchase follows.
  ownRestaurant()->decoChanged = true;
  std::erase_if(pieces, [](const auto& piece) { return !piece->isUnpaid; });
  if (pieces.empty()) return;
  // The request keeps a reference of its own, so the order lives as long as the request may still
  // be sent.
  auto* order = engine::make<Purchased>(std::move(pieces));
  ::buy({.price = order->price(), .request = [order = engine::Ref(order)] { return order->send(); }}, order,
        &Purchased::finish);
  can("frames 5");
}

void Shopper::endFurnishing() {
  // What has just been bought may still be on its way to the server.
  for (int i = 0; i < 10 && ownRestaurant() && ownRestaurant()->isBusy(); ++i)
    can("frames 10\npress btnBack");
  can("frames 10");
  closeAll();
}

bool Shopper::put(const engine::Ref<ItemInfo>& piece) {
  Shop& floor = floorShown();
  // Coverings have no tile and so cannot fail. Other pieces need a place before they are drawn and
  // installed.
  if (!piece->isCovering() && !findPlace(floor, *piece)) return false;
  if (!piece->isCovering()) piece->drawItem(&floor);
  piece->install();
  return true;
}

// Whoever has a larger room arranges it anew.
void Shopper::arrange() {
  Shop& floor = floorShown();
  const int size = floor.sizeH * floor.sizeV;
  // Done once for each number of tiles: after growing from 80 to 100 it runs again. The size is
  // noted after furnishing has opened, so a refused start is tried again.
  if (taste().arranged == size || !ownRestaurant()->enter<Furnishing>()) return;
  taste().arranged = size;
  const auto move = [&floor](const auto& all) {
    // Goes through a copy, because taking a piece off and putting it back changes the floor's own
    // list.
    for (const auto& one : std::vector(all)) {
      // Holds the piece while the floor has let go of it.
      const engine::Ref<ItemInfo> piece = one;
      floor.removeItem(piece);
      // The result doesn't matter here: without a better place the piece returns to its old one.
      findPlace(floor, *piece);
      piece->resetPosition();
      floor.installItem(piece);
    }
  };
  // Each piece is placed by where the others stand at that moment, so later rounds can improve
  // what the first one chose.
  for (int round = 0; round < 3; ++round) {
    move(floor.ovenList);
    move(floor.foodTableList);
    move(floor.chairList);
    // Tables with a chair stay where they are, since the chair would lose its seat. The list is
    // made anew in each round, after the chairs have moved.
    std::vector<engine::Ref<TableInfo>> unused = floor.tableList;
    std::erase_if(unused, [&floor](const auto& table) {
      return std::ranges::any_of(floor.chairList, [&](const auto& chair) { return chair->table == table; });
    });
    move(unused);
  }
  ownRestaurant()->decoChanged = true;
  endFurnishing();
}
