/*
 * Moves a server about its floor: waiting at home, fetching a dish, bringing it to the guest,
 * cleaning and going home again. doServing and checkCleaning start a job, arrive turns a walk into
 * a spell of standing work, and finishWork carries that out and picks what follows. Meanwhile
 * m_foodTable, m_table, m_chair and m_guest hold what the job is about. A home is a tile marked as
 * taken in the shop's server map, so that another server doesn't settle there, and it is given up
 * when a job begins.
 */
#include "character/server/ServerInfo.h"

#include <algorithm>
#include <cstdlib>

#include "Kelpmoor.h"
#include "character/guest/GuestInfo.h"
#include "character/server/UpgradeServer.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/ChairInfo.h"
#include "deco/FoodTable.h"
#include "engine/skeleton/Skeleton.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"
#include "user/UserInfo.h"

namespace {

constexpr int FAST_LEVEL = 6;
constexpr int WORK_FRAMES = 20;
constexpr int FAST_WORK_FRAMES = 5;

// Where the small dish lies in its layer.
constexpr int DISH_Y = -64;

bool hasDishToServe(const FoodTable* table) {
  return table->food && table->food->getFreeQuantity() > 0;
}

Tile tileOf(const ItemInfo& item) {
  return {item.tileX, item.tileY};
}

// One step along one axis: (2,3) and (2,4) are neighbours, but (2,3) and (3,4) are not, as their
// differences add up to 2.
bool areNeighbours(Tile a, Tile b) {
  return std::abs(a.x - b.x) + std::abs(a.y - b.y) == 1;
}

// In the same column y decides, otherwise x alone does: from (2,2) to (5,3) gives 2.
int directionTo(Tile from, Tile to) {
  if (from.x == to.x) return to.y > from.y ? 3 : 1;
  return to.x > from.x ? 2 : 0;
}

// All of them once, from that one on, in one sense or the other.
template <class T>
std::vector<T> around(const std::vector<T>& all, std::size_t first) {
  std::vector<T> order(all);
  std::ranges::rotate(order, order.begin() + static_cast<std::ptrdiff_t>(first));
  // The first one keeps its place: A B C D from C on gives C D A B, or C B A D when reversed. An
  // empty list has no first one to skip.
  if (QtUtil::MakeRand(0, 1) == 1 && !order.empty()) std::reverse(order.begin() + 1, order.end());
  return order;
}

template <class T>
std::size_t anyOf(const std::vector<T>& all) {
  return QtUtil::MakeRand(0, static_cast<int>(all.size()) - 1);
}

}  // namespace

ServerInfo::~ServerInfo() {
  // The sign would otherwise stay with its parent after the server is gone.
  if (m_noWay) m_noWay->removeFromParent();
}

bool ServerInfo::isFast() const {
  return upgradeLevel >= FAST_LEVEL;
}

// --- On the map ---

void ServerInfo::InitPos() {
  makeFigures();
  stopWalking();
  placeOn(findInitialPos());
  // Comes after placing, because it takes the drawing order from the tile.
  stand();
  drawServer();
}

void ServerInfo::hide() {
  if (m_noWay) m_noWay->hide();
  for (const Figure* figure : {&front, &back}) {
    if (figure->layerFood) figure->layerFood->removeAllChildren();
    figure->setVisible(false);
  }
  // No view has this number, so the next drawServer chooses the figure and starts its animation
  // anew.
  m_shown = -1;
}

void ServerInfo::drawServer() {
  const bool walks =
      status == TO_FOOD || status == TO_GUEST || status == GOING_HOME || status == TO_DIRTY_TABLE;
  // 0 and 1 are walking, seen from the front and from behind; 2 and 3 are standing. The animation
  // starts only when this number changes, or it would begin again in each frame. While STOPPING
  // the former view stays.
  const int view = (isSeenFromBehind() ? 1 : 0) + (walks ? 0 : 2);
  if (view != m_shown && status != STOPPING) {
    m_shown = view;
    showFigure(!isSeenFromBehind());
    const Figure& shown = shownFigure();
    if (!walks && shown.skeleton) shown.skeleton->setToSetupPose();
    openEyes();
    play(shown, walks ? "move2" : "stand2");
  }
  const engine::Vec2 foot{place.x, Kelpmoor::SHOP_HEIGHT - place.y};
  shownFigure().place(foot, m_sortIndex);
  setCharacterScale(m_press ? PRESSED_SCALE : 1);
  if (m_noWay) m_noWay->follow(foot);
}

// --- One frame ---

void ServerInfo::process() {
  if (m_noWay) m_noWay->process();
  switch (status) {
    case WAITING:
      drawServer();
      // Cleaning is looked for in each waiting frame, while a guest is served only when doServing
      // is called.
      checkCleaning();
      break;
    case TAKING:
    case SERVING:
    case CLEANING:
      drawServer();
      if (--m_wait <= 0) finishWork();
      break;
    case STOPPING:
      moveInShop();
      drawServer();
      // The step under way is finished first, so that new work starts from a whole tile.
      if (!isBetweenTiles()) lookForWork();
      break;
    default:
      moveInShop();
      drawServer();
      if (hasArrived()) arrive();
  }
  if (isFloorShown()) processTraining();
}

void ServerInfo::arrive() {
  const Tile here{tileX, tileY};
  m_sortIndex = shop->getSortIndex(tileX, tileY);
  // 5 frames from level 6 on, 20 below. On coming home it has no effect.
  m_wait = isFast() ? FAST_WORK_FRAMES : WORK_FRAMES;
  if (status == GOING_HOME) {
    stand();
  } else if (status == TO_FOOD) {
    if (m_foodTable) direction = directionTo(here, tileOf(*m_foodTable));
    status = TAKING;
  } else {
    // Who doesn't stand at the table itself reaches over the chair.
    if (m_table && m_chair) {
      const Tile table = tileOf(*m_table);
      direction = directionTo(here, areNeighbours(here, table) ? table : tileOf(*m_chair));
    }
    // checkClean holds only on the way to the table, so the button goes when that way ends.
    if (status == TO_DIRTY_TABLE && m_table) m_table->removeCleanBtn();
    status = status == TO_GUEST ? SERVING : CLEANING;
  }
}

void ServerInfo::finishWork() {
  if (status == TAKING) {
    // It sets the next status itself. Going on to lookForWork would send the server off without
    // serving the guest.
    takeDish();
    return;
  }
  if (status == SERVING) serve();
  if (status == CLEANING) doCleaning(false);
  lookForWork();
}

void ServerInfo::stand() {
  direction = QtUtil::MakeRand(0, 1) == 0 ? 3 : 0;
  status = WAITING;
  m_sortIndex = shop->getSortIndex(tileX, tileY);
}

void ServerInfo::lookForWork() {
  if (!checkCleaning()) goHome();
}

// --- Serving ---

std::vector<FoodTable*> ServerInfo::getFoodTableList(bool withFreePortions) const {
  std::vector<FoodTable*> tables;
  for (const auto& table : shop->foodTableList) {
    if (!table->noPath && (!withFreePortions || hasDishToServe(table))) tables.push_back(table);
  }
  return tables;
}

// First the one that the player wants sold first, else the nearest one.
std::vector<FoodTable*> ServerInfo::foodTablesToTry() const {
  const std::vector<FoodTable*> all = getFoodTableList(false);
  const auto preferred =
      std::ranges::find_if(all, [](const FoodTable* table) { return table->food && table->sellFirst; });
  // The home table was chosen together with the tile where the server waits.
  const FoodTable* first = preferred == all.end() ? m_homeTable.get() : *preferred;

  const std::vector<FoodTable*> tables = getFoodTableList(true);
  // The first choice is missing here if it has no free portion. The round then starts at a random
  // table among those that have one.
  const auto start = std::ranges::find(tables, first);
  return around(tables,
                start == tables.end() ? anyOf(tables) : static_cast<std::size_t>(start - tables.begin()));
}

bool ServerInfo::doServing(GuestInfo* guest) {
  if (status != WAITING) return false;
  const engine::Weak<ChairInfo> chair = guest->chair;
  // It is enough that either the table or the guest's own tile can be reached.
  if (!chair || !chair->table ||
      (wayTo(tileOf(*chair->table)).empty() && wayTo({guest->tileX, guest->tileY}).empty())) {
    setNoWay();
    return false;
  }
  if (m_noWay) m_noWay->hide();
  for (FoodTable* table : foodTablesToTry()) {
    if (!walkTo(tileOf(*table), true)) continue;
    // Holds a portion while the server is on the way, so that it isn't promised twice. takeDish
    // gives the reservation back.
    ++table->food->reserved;
    leaveHome();
    m_foodTable = table;
    m_table = chair->table;
    m_chair = chair;
    m_guest = guest;
    status = TO_FOOD;
    return true;
  }
  // Without a dish on any table the sign stays away, since the path is not what is missing.
  if (std::ranges::any_of(shop->foodTableList, hasDishToServe)) setNoWay();
  return false;
}

void ServerInfo::takeDish() {
  FoodInfo* dish = m_foodTable ? m_foodTable->food.get() : nullptr;
  // Done before the tests, so the reservation ends even when the job fails.
  if (dish) dish->reserved = std::max(dish->reserved - 1, 0);
  // walkToTable stands last because it sets a new path, which is wanted only if the dish, the
  // guest and the chair are still there.
  if (!dish || dish->quantity < 1 || !m_guest || !m_chair || !walkToTable(*m_chair)) {
    // The guest calls again instead of waiting for a dish that won't come.
    if (m_guest) m_guest->setStatus(GuestInfo::CALLING);
    stand();
    return;
  }
  dish->minusFood(1);
  const bool isPaid = m_guest->canPay();
  // A guest who can't pay still gets the dish, and it is still counted, but it brings no gold.
  m_guest->payment = isPaid ? dish->getPrice() : 0;
  if (shop->restaurant->isOwn) {
    UserInfo& player = *shop->restaurant->owner;
    player.addFoodCnt(dish->category, dish->id, 1);
    if (isPaid) {
      player.earnGold(EARN_FOOD, m_guest->payment);
      player.earnGold(EARN_FOOD_BASE, dish->getOrgPrice());
    }
  }
  m_guest->dish = dish->clone();
  // Both figures carry the dish, as the other one is shown when the server turns.
  for (const Figure* figure : {&front, &back}) dish->drawSmallFood(0, DISH_Y, figure->layerFood, true);
  status = TO_GUEST;
}

void ServerInfo::serve() {
  playOnMap("food_move");
  for (const Figure* figure : {&front, &back}) {
    if (figure->layerFood) figure->layerFood->removeAllChildren();
  }
  if (m_guest) m_guest->setStatus(GuestInfo::EATING);
}

// --- Cleaning ---

bool ServerInfo::checkCleaning() {
  const auto& chairs = shop->chairList;
  const std::size_t first = anyOf(chairs);
  for (std::size_t i = 0; i < chairs.size(); ++i) {
    const engine::Ref<ChairInfo>& chair = chairs[(first + i) % chairs.size()];
    if (chair->seatState != ChairInfo::USED || !chair->table || !walkToTable(*chair)) continue;
    leaveHome();
    if (m_noWay) m_noWay->hide();
    m_chair = chair;
    m_table = chair->table;
    // Seat and table are cleared on setting out, not on arrival, so the next search passes this
    // chair by.
    chair->seatState = ChairInfo::FREE;
    m_table->setClean();
    status = TO_DIRTY_TABLE;
    return true;
  }
  return false;
}

void ServerInfo::doCleaning(bool touched) {
  // Ten numbers make the chance (level + 5) in 10: half at level 0, eight in ten at level 3,
  // certain from level 5 on.
  const bool collects = QtUtil::MakeRand(0, 9) < upgradeLevel + 5;
  if (m_table) m_table->doCleaning(collects, checkThemeClothes(), touched);
  // Forgotten at once, so the same table isn't cleaned a second time for this job.
  m_table = nullptr;
}

bool ServerInfo::checkClean(const TableInfo* table) const {
  return status == TO_DIRTY_TABLE && m_table == table;
}

void ServerInfo::touchClean() {
  // Drops the rest of the way: process lets the server finish its step and then looks for work.
  status = STOPPING;
  doCleaning(true);
}

// --- Ways ---

bool ServerInfo::walkToTable(const ChairInfo& chair) {
  if (chair.table && walkTo(tileOf(*chair.table), true)) return true;
  const Tile seat = tileOf(chair);
  if (!walkTo(seat, true)) return false;

  // That ends behind the guest's back. Beside the guest is better, if there is room.
  const Tile behind = m_path.back();
  const Tile table = chair.table ? tileOf(*chair.table) : seat;
  Tile aside;
  // With the table at (5,5), the seat at (4,5) and the way ending at (3,5), x differs by 2, so the
  // sides lie along y. A server at y 8 tries (4,6) first, on its own side, then (4,4).
  if (std::abs(table.x - behind.x) == 2) {
    aside.y = seat.y < tileY ? 1 : -1;
  } else if (std::abs(table.y - behind.y) == 2) {
    aside.x = seat.x < tileX ? 1 : -1;
  } else {
    return true;
  }
  for (const Tile beside :
       {Tile{seat.x + aside.x, seat.y + aside.y}, Tile{seat.x - aside.x, seat.y - aside.y}}) {
    // If neither tile is free, the way that ends behind the guest stays.
    if (shop->getMap(beside.y, beside.x) == Shop::FREE && walkTo(beside)) break;
  }
  return true;
}

// --- Homes ---

bool ServerInfo::isFreeHome(Tile tile) const {
  // The first map tells what stands on the tile, the second whether a server has taken it as home.
  return shop->getMap(tile.y, tile.x) == Shop::FREE && shop->getServerMap(tile.y, tile.x) == Shop::FREE;
}

Tile ServerInfo::findInitialPos() {
  int door = -1;
  int second = -1;
  shop->getDoorIndex(door, second);
  const auto isReachable = [&](Tile tile) {
    return !shop->pathWrapper().getRandomPath(shop, door, false, shop->getIndex(tile)).empty();
  };

  // The four straight neighbours come before the diagonal ones.
  constexpr Tile besides[] = {{-1, 0}, {0, -1}, {1, 0}, {0, 1}, {-1, -1}, {1, -1}, {-1, 1}, {1, 1}};
  const std::vector<FoodTable*> tables = getFoodTableList(false);
  for (FoodTable* table : around(tables, anyOf(tables))) {
    for (const Tile beside : besides) {
      const Tile tile{table->tileX + beside.x, table->tileY + beside.y};
      if (!isFreeHome(tile) || !isReachable(tile)) continue;
      m_homeTable = table;
      return settle(tile);
    }
  }

  m_homeTable = nullptr;
  const int cells = shop->sizeH * shop->sizeV;
  // The second round takes a free tile even if no path from the door leads there, so a walled-in
  // floor still gives a home.
  for (const bool mustBeReachable : {true, false}) {
    const int first = QtUtil::MakeRand(0, cells - 1);
    for (int i = 0; i < cells; ++i) {
      const Tile tile = shop->getPointFromIndex((first + i) % cells);
      if (isFreeHome(tile) && (!mustBeReachable || isReachable(tile))) return settle(tile);
    }
  }
  // With nothing free, the door tile is returned without being settled, so it isn't marked as
  // taken.
  return door >= 0 ? shop->getPointFromIndex(door) : Tile{};
}

Tile ServerInfo::settle(Tile home) {
  shop->setServerMap(home.y, home.x, Shop::TAKEN);
  m_home = home;
  return home;
}

void ServerInfo::leaveHome() {
  if (m_home) shop->setServerMap(m_home->y, m_home->x, Shop::FREE);
  // Forgetting the home keeps a second call from freeing a tile that another server has taken
  // since.
  m_home.reset();
}

void ServerInfo::goHome() {
  // findInitialPos has already taken the new home, so it must be given up again when no way leads
  // there.
  if (walkTo(findInitialPos())) {
    status = GOING_HOME;
  } else {
    leaveHome();
    stand();
  }
}

// --- The player ---

void ServerInfo::setNoWay() {
  // Made when first needed, then only shown and hidden.
  if (!m_noWay) m_noWay = NoWay::over(*shop, {this, &ServerInfo::tellNoWay});
  if (m_noWay) m_noWay->show();
}

void ServerInfo::tellNoWay() {
  if (!isFloorShown()) return;
  tell(tr("손님에게 음식을 갖다 줘야 하는데\n길이 없어요!\n길 좀 만들어주세요.",
          "There is no way to the customers!\nPlease clear the path to the customers."));
}

void ServerInfo::greet() const {
  m_kelpmoor->qtUtil->playEffect(gender == FEMALE ? "helper_w_welcome" : "helper_m_welcome");
}

void ServerInfo::showCharacterInfo(bool show) {
  if (show) greet();
  CharacterInfo::showCharacterInfo(show);
}

void ServerInfo::characterClicked() {
  if (!shop->restaurant->isOwn) {
    showCharacterInfo(true);
  } else {
    greet();
    openPopup<UpgradeServer>(this);
  }
}
