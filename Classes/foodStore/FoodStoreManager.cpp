/*
 * Keeps a count and a time for each ingredient and works out refills when asked, without a running
 * timer. stock brings a record up to date, buy and addUnits change it, and two text methods carry
 * all records from and to the server. Purchases are noted until updateFoodStore sends them with
 * the stock and the pantry. The booster is nothing but two times in the CafeManager, which the
 * answer to boost sets and from which state, seconds, share and price are derived.
 */
#include "foodStore/FoodStoreManager.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "challenge/ChallengeManager.h"
#include "common/QtUtil.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/OvenDeco.h"
#include "foodStore/FoodStore.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "pantry/PantryManager.h"
#include "rules/Levels.h"
#include "shop/DataFile.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "shop/StateText.h"
#include "tutorial/CafeTutorialManager.h"
#include "user/UserManager.h"

namespace {

enum OpCode { BOOST = 4023, BUY_PARTS = 4024, BUY_PART = 4025, SAVE = 11095 };

constexpr StateName STORE{"foodStoreInfo", "f"};
constexpr StateName INGREDIENT{"ingredient", "i"};
constexpr StateName SHELF{"shelfId", "s"};
constexpr StateName PLACE{"foodId", "f"};
constexpr StateName COUNT{"cnt", "c"};
constexpr StateName BOUGHT_AT{"buyTime", "t"};

constexpr double DAY = 86400;

double now() {
  return m_kelpmoor->userManager->getServerTimeSecs();
}

// The tutorial's first step is done with two of each that the first dessert takes.
bool hasTutorialIngredients() {
  const PantryManager& pantry = *m_kelpmoor->pantryManager;
  return m_kelpmoor->cafeTutorialManager->checkTutorial(rules::BUY_INGREDIENTS) &&
         pantry.getIngredientCnt(0, 0) >= 2 && pantry.getIngredientCnt(1, 0) >= 2;
}

template <class Use>
void forEachIngredient(Use use) {
  for (int shelf = 0; shelf < rules::SHELVES; ++shelf)
    for (int id = 0; id < rules::INGREDIENTS_PER_SHELF; ++id) use(shelf, id);
}

}  // namespace

bool FoodStoreManager::Init() {
  const DataFile file("etc/food_store_upgrade_info.xml");
  using Level = FoodStoreUpgradeInfo;
  m_levels = readRows<Level>(
      file.child("foodStoreUpgradeInfo"), "upgrade",
      {{"level", &Level::level}, {"gold", &Level::gold}, {"item", &Level::item}, {"exp", &Level::exp}});
  // Converted once on loading, so whoever reads a row gets the final exp.
  for (Level& level : m_levels) level.exp = rules::expOfPurchase(level.exp);
  resetBuyInfo();
  return file.isReadable();
}

const FoodStoreUpgradeInfo* FoodStoreManager::getUpgradeInfo(int level) const {
  return rowAt(m_levels, level);
}

FoodStore* FoodStoreManager::building() {
  const Shop* floor = ownFloor();
  return floor ? floor->thing<FoodStore>() : nullptr;
}

// Without a store on the floor the level is 0, so stock sizes can be worked out anyway. The shelf
// number must be valid, as getShelfInfo has none for others.
int FoodStoreManager::levelOf(int shelf) const {
  const FoodStore* store = building();
  return store ? store->getShelfInfo(shelf)->upgradeLevel : 0;
}

// --- Stock ---

const rules::Stock& FoodStoreManager::stock(int shelf, int id) {
  // The refilled record is written back and returned by reference, so code that reads m_stock
  // directly afterwards, as buy does, finds it up to date.
  return m_stock.at(shelf).at(id) =
             rules::refilled(m_stock[shelf][id], now(), getCooldown(shelf, id), getMaxStock(shelf));
}

// Depends on more than the shelf's level, so it can also fall; foodStoreInfoToXml2 therefore
// limits the counts it writes.
int FoodStoreManager::getMaxStock(int shelf) const {
  return rules::largestStock(levelOf(shelf), m_kelpmoor->cafeManager->getSkill(),
                             m_kelpmoor->challengeManager->getShelf());
}

int FoodStoreManager::getCooldown(int shelf, int id) const {
  const IngredientInfo* ingredient = m_kelpmoor->shopInfoManager->getIngredientInfo(shelf, id);
  // 0 for a place without an ingredient.
  return ingredient ? rules::refillSeconds(ingredient->cooldown, m_kelpmoor->cafeManager->getSkill()) : 0;
}

bool FoodStoreManager::checkOpen(int shelf, int id) const {
  const Shop* cafe = ownFloor(1);
  if (!cafe) return false;
  return std::ranges::any_of(cafe->ovenList, [&](const auto& oven) {
    const CookBookInfoManager& books = *cafe->restaurant->recipes;
    // Goes one past the chef's level: at level 3 the recipes 0 to 4 count, so an ingredient is on
    // sale one recipe ahead. One oven whose chef has a fitting recipe is enough.
    for (int index = 0; index <= oven->chef->getUpgradeLevel() + 1; ++index) {
      const FoodInfo* recipe = books.getFoodInfo(oven->chef->getId(), index, 1);
      if (recipe && recipe->checkIngredient(shelf, id)) return true;
    }
    return false;
  });
}

// A full shelf begins to wait for the next unit.
void FoodStoreManager::buy(int shelf, int id, int units) {
  // Has to be known before units are taken, and from stock, which first adds those that have come
  // meanwhile.
  const bool wasFull = stock(shelf, id).count >= getMaxStock(shelf);
  rules::Stock& left = m_stock[shelf][id];
  // The booster leaves the stock untouched; otherwise the count stops at 0.
  if (booster() != RUNNING) left.count -= std::min(left.count, units);
  // With its old time, a full shelf could count waiting already past toward the next unit. A shelf
  // that was not full keeps its time, so a unit half waited for is not delayed.
  if (wasFull) left.since = now();
  m_kelpmoor->pantryManager->addIngredient(shelf, id, units);
  addBuyInfo(shelf, id);
}

void FoodStoreManager::addUnits(int shelf) {
  for (int id = 0; id < rules::INGREDIENTS_PER_SHELF; ++id) {
    if (!checkOpen(shelf, id)) continue;
    // In this block the name means the record and hides the function now. The added unit is not
    // held to the largest stock here, and the waiting time stays as it was.
    const rules::Stock& now = stock(shelf, id);
    m_stock[shelf][id] = {now.count + 1, now.since};
  }
}

void FoodStoreManager::addUnits() {
  for (int shelf = 0; shelf < rules::SHELVES; ++shelf) addUnits(shelf);
}

// --- The booster ---

FoodStoreManager::Booster FoodStoreManager::booster() const {
  const CafeManager& cafe = *m_kelpmoor->cafeManager;
  // Less than a second left counts as over. The run is tested first, since the next start can lie
  // ahead during a run too and would otherwise be reported as WAITING.
  if (cafe.boostEndTime - now() >= 1) return RUNNING;
  return cafe.boostStartTime - now() >= 1 ? WAITING : READY;
}

int FoodStoreManager::boosterSeconds() const {
  const CafeManager& cafe = *m_kelpmoor->cafeManager;
  const Booster state = booster();
  if (state == READY) return 0;
  return static_cast<int>((state == RUNNING ? cafe.boostEndTime : cafe.boostStartTime) - now());
}

float FoodStoreManager::boosterShare() const {
  const CafeManager& cafe = *m_kelpmoor->cafeManager;
  // A wait is measured from the end of the last run to the next start. With 900 seconds in all and
  // 225 left the share is 0.75; a ready booster has 0 left and gives 1.
  const double whole =
      booster() == RUNNING ? rules::BOOSTER_SECONDS : cafe.boostStartTime - cafe.boostEndTime;
  return static_cast<float>(1 - boosterSeconds() / std::max(whole, 1.0));
}

int FoodStoreManager::getBoosterPrice() const {
  return booster() == WAITING ? QtUtil::getBoostDiamond(boosterSeconds()) : 0;
}

void FoodStoreManager::resetBuyTime() {
  // Fills locked places too, and starts their waiting time from now.
  forEachIngredient([this](int shelf, int id) { m_stock[shelf][id] = {getMaxStock(shelf), now()}; });
}

// --- Parts ---

// Shelves and larger floors take as many of each kind.
bool FoodStoreManager::checkItemCnt(int kind) const {
  const Shop* cafe = ownFloor(1);
  if (!cafe) return false;
  int needed = 0;
  // Adds up the levels a shelf still lacks: at level 3 with rows up to 5, those of 4 and 5. The
  // loop ends where getUpgradeInfo finds no row.
  for (int shelf = 0; shelf < rules::SHELVES; ++shelf)
    for (int level = levelOf(shelf) + 1; getUpgradeInfo(level); ++level)
      needed += getUpgradeInfo(level)->item;
  for (const ExpandInfo& size : m_kelpmoor->shopInfoManager->expansions(1))
    if (size.h > cafe->sizeH || size.v > cafe->sizeV) needed += size.item;
  // True while the player has fewer than can still be used.
  return m_kelpmoor->cafeManager->getFoodStoreItem(kind) < needed;
}

// --- The server's text ---

bool FoodStoreManager::foodStoreInfoToObj(const std::string& text) {
  const StateText received(text, STORE);
  // Empty text is accepted and leaves the starting stock below; unreadable text is refused before
  // any record changes.
  if (!received.isReadable() && !received.isEmpty()) return false;
  // Must run before the records are read, as it stands in for those the text lacks. A time one day
  // back lets the next call of stock count that day as waited.
  forEachIngredient([this](int shelf, int id) { m_stock[shelf][id] = {levelOf(shelf) + 3, now() - DAY}; });
  for (const StateElement& record : received.root().children(INGREDIENT)) {
    const int shelf = record.number(SHELF, -1);
    const int id = record.number(PLACE, -1);
    // A missing number reads as -1 and is skipped like one out of range, so neither can index past
    // the arrays.
    if (shelf < 0 || shelf >= rules::SHELVES || id < 0 || id >= rules::INGREDIENTS_PER_SHELF) continue;
    m_stock[shelf][id] = {std::max(record.number(COUNT), 0), record.decimal(BOUGHT_AT)};
  }
  return true;
}

std::string FoodStoreManager::foodStoreInfoToXml2() const {
  const StateLine store(STORE, 0);
  std::string text = store.opening();
  forEachIngredient([&](int shelf, int id) {
    // Taken as it stands, without a refill, because this method is const. The time goes along with
    // the count, so what has come since can still be worked out from the two.
    const rules::Stock& left = m_stock[shelf][id];
    text +=
        StateLine(INGREDIENT, 1)
            .add(SHELF, shelf)
            .add(PLACE, id)
            .add(COUNT, std::min(left.count, getMaxStock(shelf)))  // less than before, once a season is over
            .add(BOUGHT_AT, dtoa(left.since))
            .whole();
  });
  return text + store.closing();
}

// --- Requests ---

std::string FoodStoreManager::getBuyInfo() const {
  std::string text;
  forEachIngredient([&](int shelf, int id) {
    // Three units from shelf 1, place 4 become "{1,4,3} "; places without a purchase are left out.
    if (const int count = m_purchases[shelf][id]; count > 0)
      text += "{" + std::to_string(shelf) + "," + std::to_string(id) + "," + std::to_string(count) + "} ";
  });
  return text;
}

Request* FoodStoreManager::updateFoodStore(int buyCash) {
  RequestFields fields;
  fields.user()
      .add("buyGold", player().takeBuyGold())
      .add("buyCash", buyCash)
      .add("pantryCnt", m_kelpmoor->pantryManager->getIngredientCnt())
      .add("buyInfo", getBuyInfo());
  if (hasTutorialIngredients()) fields.add("tutorial", rules::SEE_PANTRY);
  fields.state("foodStoreInfo", foodStoreInfoToXml2())
      .state("pantryInfo", m_kelpmoor->pantryManager->pantryInfoToXml2());
  // Only after getBuyInfo has written the purchases, or the list would go out empty. Since this
  // does not wait for the answer, purchases made meanwhile belong to the next request.
  resetBuyInfo();
  return sendSigned(SAVE, RequestFields(2).add("timeStamp", now()), fields);
}

Request* FoodStoreManager::boost(int diamond) {
  return sendSigned(
      BOOST, RequestFields().user().add("diamond", diamond).state("foodStoreInfo", foodStoreInfoToXml2()));
}

Request* FoodStoreManager::buyFoodStoreParts(int shelf, int expansion, const std::array<int, 3>& items,
                                             bool payWithDiamond) {
  RequestFields fields;
  fields.user().counted(BUY_PARTS).add("shelfId", shelf).add("expandId", expansion);
  // The kinds count from 0 in the array and from 1 in the field names, item1 to item3.
  for (int kind = 0; kind < 3; ++kind) fields.add("item" + std::to_string(kind + 1), items[kind]);
  return sendSigned(BUY_PARTS, fields.add(payWithDiamond ? "diamond" : "cash", 1));
}

Request* FoodStoreManager::buyFoodStorePartsOne(int kind, rules::Good paidWith) {
  return sendSigned(
      BUY_PART,
      RequestFields().user().counted(BUY_PART).add("itemId", kind).add(rules::balanceOf(paidWith), 1));
}

bool FoodStoreManager::readAnswer(int opCode, const pugi::xml_node& body) {
  // A refused boost leaves both times alone; after an accepted one booster goes by the new times
  // without further notice.
  if (m_result == 0 && opCode == BOOST) {
    xml::read(body, "boostStartTime", m_kelpmoor->cafeManager->boostStartTime);
    xml::read(body, "boostEndTime", m_kelpmoor->cafeManager->boostEndTime);
  }
  return m_result == 0;
}
