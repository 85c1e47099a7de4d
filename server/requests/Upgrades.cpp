/*
 * Raises things level by level for a price, and starts boosts. The category and item of a request
 * pick a Ladder, Steps looks up what the next level takes and gives, and Climb checks and charges
 * it on the player's record of that thing. A timed upgrade then runs until finishUpgrade raises
 * the level; others are raised at once. Vehicles come in through raiseLevel and end in the same
 * Climb. Boosts are stored in the same records as the levels, beside them.
 */
#include "server/requests/Upgrades.h"

#include <algorithm>
#include <optional>
#include <span>

#include "Classes/rules/Boat.h"
#include "Classes/rules/Cafe.h"
#include "Classes/rules/Clubs.h"
#include "Classes/rules/Cooking.h"
#include "Classes/rules/Delivery.h"
#include "Classes/rules/FoodBank.h"
#include "Classes/rules/Ingredients.h"
#include "Classes/rules/Levels.h"
#include "Classes/rules/Machines.h"
#include "Classes/rules/Prices.h"
#include "Classes/rules/Truck.h"
#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/Words.h"
#include "server/requests/Events.h"
#include "server/requests/Floor.h"
#include "server/requests/Premises.h"
#include "server/requests/Reputation.h"
#include "server/requests/Shown.h"

namespace server {
namespace {

// Both marks are below 0, which is how ladderOf tells them from the number of a certain item.
constexpr std::int64_t EACH = -1;  // every item of the kind has a level of its own
constexpr std::int64_t ONE = -2;   // there is one only, whatever the request calls it

// What can be raised level by level, and where its steps and prices stand: in a data file, or in rules.
struct Ladder {
  rules::UpgradeCategory category;
  std::int64_t item;
  const char* file = "";
  const char* steps = "";             // the element that holds one `upgrade` for each step
  int first = 1;                      // the step that leads to level 1
  const char* currencies = "";        // the first of them with a price is asked for
  rules::Good part = rules::NOTHING;  // the step's `item` says how many of each kind it takes
  const char* manager = "";           // where the step says which level of the cafe's manager it takes
  // When this is empty, the steps are read from `file`. Steps decides by it which of the two
  // sources to use.
  std::span<const rules::LevelPrice> prices = {};
};

// ladderOf takes the first entry that fits. A category that is listed only with certain items,
// like UPGRADE_FLOOR_ITEM, is refused for other items.
constexpr Ladder LADDERS[] = {
    {rules::UPGRADE_CHEF, EACH, "info/etc/chef_upgrade_info.xml", "chefUpgradeInfo", 1, "diamond cash gold"},
    {rules::UPGRADE_FLOOR_ITEM, rules::LOTTERY_MACHINE, "info/etc/gacha_upgrade_info.xml", "gachaUpgradeInfo",
     1, "gold"},
    {rules::UPGRADE_FLOOR_ITEM, rules::FOOD_STORAGE, "info/etc/food_storage_upgrade_info.xml",
     "foodStorageUpgradeInfo", 1, "diamond cash gold"},
    {rules::UPGRADE_CASHIER, EACH, "info/etc/cashier_upgrade_info.xml", "cashierUpgradeInfo", 1,
     "cash gold diamond"},
    {rules::UPGRADE_SERVER, EACH, "info/etc/server_upgrade_info.xml", "serverUpgradeInfo", 1, "gold diamond"},
    {.category = rules::UPGRADE_BOAT, .item = ONE, .part = rules::BOAT_PART, .prices = rules::BOAT_PRICES},
    {.category = rules::UPGRADE_BIKE, .item = ONE, .prices = rules::BIKE_PRICES},
    {rules::UPGRADE_FOOD_TRUCK, ONE, "info/etc/food_truck_upgrade_info.xml", "foodTruckUpgradeInfo", 0,
     "gold", rules::TRUCK_PART},
    {rules::UPGRADE_FRANCHISE_SHOP, ONE, "info/etc/franchise_upgrade_info.xml", "frUpgradeInfo", 1,
     "cash gold diamond"},
    {rules::UPGRADE_DRONE, ONE, "info/etc/drone_upgrade_info.xml", "droneUpgradeInfo", 0, "cash",
     rules::DRONE_PART},
    {.category = rules::UPGRADE_CAR, .item = ONE, .prices = rules::CAR_PRICES},
    {.category = rules::UPGRADE_FOOD_BANK, .item = ONE, .prices = rules::FOOD_BANK_PRICES},
    {.category = rules::UPGRADE_STAIR, .item = ONE, .prices = rules::STAIR_PRICES},
    {rules::UPGRADE_CAFE_CHEF, EACH, "info/etc/chef_upgrade_info.xml", "chefUpgradeInfo2", 1,
     "diamond cash gold", rules::NOTHING, "mgrLv"},
    {rules::UPGRADE_CAFE_CASHIER, EACH, "info/etc/cashier_upgrade_info.xml", "cashierUpgradeInfo2", 1,
     "cash gold diamond", rules::NOTHING, "level"},
    {rules::UPGRADE_MANAGER, ONE, "info/etc/manager_upgrade_info.xml", "managerUpgradeInfo", 1, "diamond"},
    {rules::UPGRADE_FOOD_STORE, EACH, "info/etc/food_store_upgrade_info.xml", "foodStoreUpgradeInfo", 1,
     "gold", rules::STORE_PART},
    {rules::UPGRADE_PANTRY, ONE, "info/etc/pantry_upgrade_info.xml", "pantryUpgradeInfo", 1, "gold",
     rules::PANTRY_PART},
    {rules::UPGRADE_CAFE_FLOOR_ITEM, rules::FOOD_STORAGE, "info/etc/food_storage_upgrade_info.xml",
     "foodStorageUpgradeInfo2", 1, "diamond cash gold"},
};

// This rests on the order of the enum: whatever is numbered from UPGRADE_CAFE_CHEF on has its
// levels in the cafe's text. A category for the first floor must come before it.
constexpr bool isInCafe(rules::UpgradeCategory category) {
  return category >= rules::UPGRADE_CAFE_CHEF;
}

const char* levelText(rules::UpgradeCategory category) {
  return isInCafe(category) ? "cafe.upgradeInfo" : "upgradeInfo";
}

// The answer refers to an entry of the constant table, so Steps and Climb can hold on to the
// reference. A pair that fits no entry counts as a damaged request.
const Ladder& ladderOf(std::int64_t category, std::int64_t item) {
  const auto* found = std::find_if(std::begin(LADDERS), std::end(LADDERS), [&](const Ladder& one) {
    return one.category == category && (one.item < 0 || one.item == item);
  });
  if (found == std::end(LADDERS)) refuseDamaged("category");
  return *found;
}

[[noreturn]] void refuseStep(const char* korean, const char* english) {
  throw Refusal{NOT_POSSIBLE, {korean, english}};
}

// What a level takes and gives.
struct Step {
  std::int64_t manager = 0;
  // It stays gold for ladders with a table of prices, as their price is taken from `gold`.
  std::string_view currency = "gold";
  std::int64_t price = 0;
  std::int64_t parts = 0;  // of each kind
  std::int64_t minutes = 0;
  std::int64_t exp = 0, reputation = 0;
};

class Steps {
 public:
  Steps(const Game& game, const Ladder& ladder) : m_ladder(ladder) {
    // m_file stays null for a ladder with prices. That is all right because `to` calls read only
    // when there are none.
    if (ladder.prices.empty()) m_file = &dataFile(game.settings(), ladder.file);
  }

  // Answers nothing for a level that the ladder doesn't have. start takes that as the top, and
  // partsAhead ends its count there.
  std::optional<Step> to(std::int64_t level) const {
    // Entries count from 0. Level 3 is entry 3 when `first` is 1, and entry 2 when it is 0.
    if (m_ladder.prices.empty()) return read(m_ladder.first + level - 1);
    if (level < 1 || level > std::ssize(m_ladder.prices)) return {};
    const rules::LevelPrice& price = m_ladder.prices[level - 1];
    return Step{.price = price.gold,
                .parts = price.parts,
                .minutes = price.minutes,
                .exp = price.exp,
                .reputation = price.reputation};
  }

 private:
  std::optional<Step> read(std::int64_t wanted) const {
    // Some files wrap their lists in a root element.
    const pugi::xml_node list = m_file->child(m_ladder.steps)
                                    ? m_file->child(m_ladder.steps)
                                    : m_file->document_element().child(m_ladder.steps);
    std::int64_t position = 0;
    for (const pugi::xml_node entry : list.children("upgrade"))
      if (position++ == wanted) return read(entry);
    return {};
  }
  Step read(pugi::xml_node entry) const {
    // pugixml reads an attribute that isn't there as 0, so a step that names no parts, time or
    // experience simply has none.
    const auto number = [entry](const char* name) { return entry.attribute(name).as_llong(); };
    Step step{.manager = number(m_ladder.manager),
              .parts = number("item"),
              .minutes = number("upgradeTime"),
              .exp = rules::expOfPurchase(number("exp")),
              .reputation = number("sp")};
    // The order of the currencies decides. With "diamond cash gold", a step that has 5 cash and
    // 9000 gold costs 5 cash. If none has a price above 0, the last one remains and payFor charges
    // no currency.
    for (const std::string_view currency : words(m_ladder.currencies)) {
      step.currency = currency;
      // A string_view needn't end in a zero byte, but pugixml wants a C string, hence the copy.
      step.price = number(std::string(currency).c_str());
      if (step.price > 0) break;
    }
    return step;
  }

  const Ladder& m_ladder;
  const pugi::xml_document* m_file = nullptr;  // of a ladder that has one
};

// The level of one thing, and the steps that lead on from it.
class Climb {
 public:
  // The record is added if the player has none for this thing yet. Where there is one only, it is
  // kept under item 0, whatever number the request gave.
  Climb(Exchange& exchange, const Ladder& ladder, std::int64_t item)
      : m_exchange(exchange),
        m_ladder(ladder),
        m_levels(exchange.player, levelText(ladder.category), "upgradeInfo", "upgrade"),
        m_record(m_levels.findOrAdd(
            {{"category", ladder.category}, {"itemId", m_ladder.item == ONE ? 0 : item}})) {
    // Writing back what was read gives a new record its level as well.
    setValue(m_record, "upgradeLevel", valueOf(m_record, "upgradeLevel"));
  }

  void start() {
    // Any end time other than 0 counts as running, even one that has passed. The thing can't be
    // raised again before finish has cleared it.
    if (valueOf(m_record, "upgradeEndTime") != 0)
      refuseStep("이미 업그레이드중입니다.", "This upgrade is already running.");
    const std::optional<Step> next = nextStep();
    if (!next) refuseStep("더 이상 업그레이드할 수 없습니다.", "There is no higher level.");
    const Step& step = *next;
    // Every refusal for a missing level or manager has to come before payFor.
    if (step.manager > Premises(m_exchange.player, 1).level(rules::UPGRADE_MANAGER, 0))
      refuseStep("매니저의 레벨이 부족합니다.", "Your manager has to be trained for it.");
    payFor(step);
    if (rules::isTimed(m_ladder.category)) {
      // The minutes become seconds of the game's clock: 30 minutes started at 1000 end at 2800.
      setValue(m_record, "upgradeEndTime", m_exchange.game.now() + step.minutes * 60);
    } else {
      reach(step);
    }
    m_levels.keep(m_exchange.player);
  }

  void finish() {
    const std::int64_t end = valueOf(m_record, "upgradeEndTime");
    if (end == 0) refuseStep("진행 중인 업그레이드가 없습니다.", "No such upgrade is running.");
    payForTime(end - m_exchange.game.now());
    // The stored level hasn't risen while the upgrade ran, so nextStep finds the same step that
    // start charged for. Its experience is earned only now.
    reach(nextStep().value_or(Step{}));  // it is paid, though the file may not have it any more
    m_levels.keep(m_exchange.player);
  }

 private:
  std::optional<Step> nextStep() const {
    return Steps(m_exchange.game, m_ladder).to(valueOf(m_record, "upgradeLevel") + 1);
  }

  void payFor(const Step& step) {
    if (step.price > 0) m_exchange.player.pay(step.currency, step.price);
    if (m_ladder.part == rules::NOTHING) return;
    // The kinds of a part are numbered one after another from `part`. With three kinds and a step
    // that takes 2, the player pays 2 of each, 6 in all.
    for (int kind = 0; kind < rules::namesOf(m_ladder.part).kinds; ++kind)
      m_exchange.player.pay(rules::balanceOf(m_ladder.part + kind), step.parts);
  }

  // Viroru for what is left, as the button said when it was pressed, or one magic book.
  void payForTime(std::int64_t left) {
    // Any amount of books in the request costs just one, and no viroru is asked for then.
    if (m_exchange.fields.amount("book") > 0) return m_exchange.player.pay("book", 1);
    // LATENESS comes off the time before it is priced: if it were 60, an upgrade with 100 seconds
    // left would cost as much as 40 seconds.
    payShown(m_exchange, "cash", rules::priceToFinishUpgrade(left - LATENESS));
  }

  // Both start and finish come here, and both keep the records afterwards. It also sets the end
  // time to 0, which allows the next start.
  void reach(const Step& step) {
    setValue(m_record, "upgradeLevel", valueOf(m_record, "upgradeLevel") + 1);
    setValue(m_record, "upgradeEndTime", 0);
    m_exchange.player.earn("exp", step.exp);
  }

  Exchange& m_exchange;
  const Ladder& m_ladder;
  Records m_levels;
  // It is found through m_levels, and members are initialised in the order of their declaration,
  // so it has to stay below that one.
  pugi::xml_node m_record;
};

void checkStair(const Player& player) {
  // The size of the first floor counts here as well as the player's level.
  const Premises floor(player, 0);
  if (!rules::canRepairStair(player.number("level"), floor.columns(), floor.rows()))
    refuseStep("아직 계단을 수리할 수 없습니다.", "The stairs can't be repaired yet.");
}

void checkDock(const Exchange& exchange) {
  // Only the repair from level 0 asks for the tier. Later levels pass without it.
  if (Premises(exchange.player, 0).level(rules::UPGRADE_BOAT, 0) == 0 &&
      !hasTier(exchange.game, exchange.player, rules::TIER_FOR_DOCK))
    refuseStep("아직 선착장을 수리할 수 없습니다.", "The dock can't be repaired yet.");
}

void checkFoodBank(const Player& player) {
  if (player.number("level") < rules::LEVEL_FOR_FOOD_BANK)
    refuseStep("아직 푸드뱅크를 수리할 수 없습니다.", "The food bank can't be repaired yet.");
}

void checkClubhouse(const Player& player) {
  if (player.number("level") < rules::CLUB_FROM_LEVEL)
    refuseStep("아직 프랜차이즈 상점을 수리할 수 없습니다.", "The franchise building can't be repaired yet.");
}

void checkTruck(const Exchange& exchange) {
  // As with the dock, the tier is needed for the first level alone.
  if (Premises(exchange.player, 0).level(rules::UPGRADE_FOOD_TRUCK, 0) == 0 &&
      !hasTier(exchange.game, exchange.player, rules::TIER_FOR_TRUCK))
    refuseStep("아직 푸드 트럭을 수리할 수 없습니다.", "The food truck can't be repaired yet.");
}

// Only who works here can be trained. What else has levels stands where it is by itself, for the cafe once
// that has opened.
bool isThere(const Player& player, rules::UpgradeCategory category, std::int64_t item) {
  const Premises floor(player, isInCafe(category) ? 1 : 0);
  switch (category) {
    case rules::UPGRADE_CHEF:
    case rules::UPGRADE_CAFE_CHEF:
      return floor.hasItem("ov", item);
    case rules::UPGRADE_CASHIER:
    case rules::UPGRADE_CAFE_CASHIER:
      return floor.hasItem("ca", item);
    case rules::UPGRADE_SERVER:
      // Servers are numbered from 0: three of them are items 0, 1 and 2.
      return item < floor.servers();
    case rules::UPGRADE_FOOD_STORE:
      // A floor without columns is taken as a cafe that hasn't opened, so it has no shelves to
      // raise.
      return floor.columns() > 0 && item < rules::SHELVES;
    default:
      return !isInCafe(category) || floor.columns() > 0;
  }
}

// Those requests check more.
bool hasOwnRequest(rules::UpgradeCategory category) {
  return category == rules::UPGRADE_BIKE || category == rules::UPGRADE_DRONE ||
         category == rules::UPGRADE_CAR;
}

void startUpgrade(Exchange& exchange) {
  const std::int64_t item = exchange.fields.amount("itemId");
  const Ladder& ladder = ladderOf(exchange.fields.amount("category"), item);
  // Vehicles are raised through raiseVehicle, which first makes sure that the vehicle is home.
  // Nothing here looks at that.
  if (hasOwnRequest(ladder.category)) refuseDamaged("category");
  if (!isThere(exchange.player, ladder.category, item)) refuseDamaged("itemId");
  if (ladder.category == rules::UPGRADE_STAIR) checkStair(exchange.player);
  if (ladder.category == rules::UPGRADE_BOAT) checkDock(exchange);
  if (ladder.category == rules::UPGRADE_FOOD_BANK) checkFoodBank(exchange.player);
  if (ladder.category == rules::UPGRADE_FOOD_TRUCK) checkTruck(exchange);
  if (ladder.category == rules::UPGRADE_FRANCHISE_SHOP) checkClubhouse(exchange.player);
  // All the checks above stand before this, because start charges the player.
  Climb(exchange, ladder, item).start();
}

void finishUpgrade(Exchange& exchange) {
  const std::int64_t item = exchange.fields.amount("itemId");
  Climb(exchange, ladderOf(exchange.fields.amount("category"), item), item).finish();
  // What has ended during an absence is finished after the login, which lists of other players go by.
  for (const int floor : {0, 1})
    exchange.player.set(onFloor(floor, "specialPoint"), reputationOf(exchange.game, exchange.player, floor));
}

// --- boosts

// The request names the currency, and whether the player was shown the price of a sale.
void payForBoost(Exchange& exchange) {
  const bool isSale = exchange.fields.amount("boosterDiscount") > 0;
  // The sale's price is accepted only while such an event counts for something.
  if (isSale && mostOfEvents(exchange.game, {{rules::EVENT_BOOSTER_SALE}}) == 0)
    refuseDamaged("boosterDiscount");
  const bool cash = exchange.fields.number("cash") == 1;
  const bool coupon = exchange.fields.number("coupon") == 1;
  const bool diamond = exchange.fields.number("diamond") == 1;
  // The three flags add up as numbers, so a request with none or with more than one is refused.
  if (cash + coupon + diamond != 1) refuseDamaged("cash");
  const rules::Good currency = cash ? rules::VIRORU : coupon ? rules::MASTERY_COUPON : rules::DIAMOND;
  exchange.player.pay(rules::priceOfBoost(currency, isSale));
}

void boostChef(Exchange& exchange) {
  // Whatever isn't 1 means the first floor.
  const int floor = exchange.fields.number("floor") == 1 ? 1 : 0;
  const std::int64_t chef = exchange.fields.amount("chefId");
  // If the boost is refused, it throws here, before any cooking has been shortened.
  startBoost(exchange, onFloor(floor, "upgradeInfo"),
             {{"category", rules::UPGRADE_CHEFS[floor]}, {"itemId", chef}});

  Records cookings(exchange.player, onFloor(floor, "cookingInfo"), "cookingInfo", "cooking");
  // The other chefs' dishes keep their times, since the boost belongs to one chef.
  for (const pugi::xml_node cooking : cookings.all())
    if (valueOf(cooking, "chefId") == chef) hurry(cooking, exchange.game.now());
  cookings.keep(exchange.player);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {14017, Proof::Counted, "start an upgrade", "", "", "", startUpgrade},
    {4042, Proof::Signed, "finish an upgrade", "", "", "", finishUpgrade},
    {4015, Proof::Signed, "boost a chef", "", "", "", boostChef},
};

}  // namespace

std::int64_t reputationOfLevel(const Game& game, rules::UpgradeCategory category, std::int64_t item,
                               std::int64_t level) {
  // A level that isn't on the ladder adds no reputation.
  const auto step = Steps(game, ladderOf(category, item)).to(level);
  return step ? step->reputation : 0;
}

std::int64_t partsAhead(const Exchange& exchange, rules::UpgradeCategory category, std::int64_t item) {
  const Records levels(exchange.player, levelText(category), "upgradeInfo", "upgrade");
  const pugi::xml_node record = levels.find({{"category", category}, {"itemId", item}});
  const Steps steps(exchange.game, ladderOf(category, item));
  std::int64_t next = valueOf(record, "upgradeLevel") + 1;
  // A running upgrade took its parts when it started, so its step is left out. If levels 3, 4 and
  // 5 take 4, 6 and 8 parts and the thing is at level 2, the answer is 18, but 14 while level 3 is
  // under way. That is the number of each kind, not of all kinds together.
  if (valueOf(record, "upgradeEndTime") != 0) ++next;
  std::int64_t parts = 0;
  while (const auto step = steps.to(next++)) parts += step->parts;
  return parts;
}

std::int64_t missingParts(const Exchange& exchange, rules::UpgradeCategory category, rules::Good part) {
  // Before the first level nothing is reported as missing, although partsAhead would count parts.
  if (Premises(exchange.player, 0).level(category, 0) == 0) return 0;
  // The answer falls below 0 when the player holds more than the ladder still takes: 14 ahead and
  // 20 in hand make -6.
  return partsAhead(exchange, category, 0) - exchange.player.number(rules::balanceOf(part));
}

void raiseLevel(Exchange& exchange, rules::UpgradeCategory category) {
  // This goes straight to Climb without the checks of startUpgrade, so the caller has to make its
  // own first, as raiseVehicle does.
  Climb(exchange, ladderOf(category, 0), 0).start();
}

void hurry(pugi::xml_node cooking, std::int64_t now) {
  // What is left may be below 0 for a dish that is already due. The new end is written to the node
  // only, and the caller has to keep the records afterwards.
  const std::int64_t left = valueOf(cooking, "endTime") - now;
  setValue(cooking, "endTime",
           static_cast<std::int64_t>(rules::endOfWork(now, left, now + rules::BOOST_SECONDS)));
}

void startBoost(Exchange& exchange, std::string levelText, Records::Key key) {
  const std::int64_t now = exchange.game.now();
  Records levels(exchange.player, std::move(levelText), "upgradeInfo", "upgrade");
  pugi::xml_node record = levels.findOrAdd(key);
  // A boost that ends exactly now is over, and a new one may start.
  if (valueOf(record, "boostEndTime") > now)
    refuseStep("이미 부스터를 사용중입니다.", "The boost is already running.");
  // Payment comes after the check for a running boost and before the times are set, so a refusal
  // in it leaves no boost behind.
  payForBoost(exchange);
  // The record may be new, and like Climb this gives it a level, 0 if it had none.
  setValue(record, "upgradeLevel", valueOf(record, "upgradeLevel"));
  setValue(record, "boostStartTime", now);
  setValue(record, "boostEndTime", now + rules::BOOST_SECONDS);
  levels.keep(exchange.player);
}

const Feature features::upgrades = {
    .rows = ROWS,
    .states = {{14, "upgradeInfo"}},
};

}  // namespace server
