#include <algorithm>
#include <array>
#include <span>
#include <string>
#include <vector>

#include "Classes/cipher/Base64.h"
#include "Classes/rules/Ingredients.h"
#include "Classes/rules/Waiting.h"
#include "server/Answer.h"
#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Pantry.h"
#include "server/requests/Parts.h"
#include "server/requests/Premises.h"
#include "server/requests/Season.h"
#include "server/requests/Shown.h"
#include "server/requests/Skill.h"

namespace server {
namespace {

constexpr const char* PART = "cafe.foodStoreItem";
// When the shelves' text came, and with a shelf's number how much it could hold when the game wrote that.
constexpr const char* SAVED_AT = "cafe.storeSavedAt";
constexpr const char* COULD_HOLD = "cafe.storeCouldHold";

// --- The shelves as the game writes them

class Shelves {
 public:
  explicit Shelves(const std::string& text) {
    pugi::xml_document document;
    document.load_string(cipher::base64_decode(text).c_str());
    for (const pugi::xml_node one : document.child("f").children("i")) {
      const int shelf = one.attribute("s").as_int(-1);
      const int place = one.attribute("f").as_int(-1);
      const rules::Stock stock{one.attribute("c").as_int(-1), one.attribute("t").as_double()};
      if (shelf < 0 || shelf >= rules::SHELVES || place < 0 || place >= rules::INGREDIENTS_PER_SHELF ||
          stock.count < 0)
        refuseDamaged("foodStoreInfo");
      m_stock[shelf][place] = stock;
    }
  }
  // Below zero for what the text doesn't tell.
  const rules::Stock& at(int shelf, int place) const { return m_stock[shelf][place]; }

 private:
  std::array<std::array<rules::Stock, rules::INGREDIENTS_PER_SHELF>, rules::SHELVES> m_stock = [] {
    decltype(m_stock) untold;
    for (auto& shelf : untold) shelf.fill({.count = -1});
    return untold;
  }();
};

int largestStock(const Exchange& exchange, int shelf) {
  return rules::largestStock(
      static_cast<int>(Premises(exchange.player, 1).level(rules::UPGRADE_FOOD_STORE, shelf)),
      static_cast<int>(exchange.player.number("cafe.skill1")),
      static_cast<int>(seasonAdvantage(exchange, SEASON_SHELF)));
}

// --- What the shelves gave from one text to the next

struct Bought {
  int units = 0;
  int rushed = 0;  // at least so many weren't in stock
  int price = 0;   // of each
};

class Stocktaking {
 public:
  explicit Stocktaking(Exchange& exchange)
      : m_player(exchange.player),
        m_before(m_player.text("cafe.foodStoreInfo")),
        m_now(exchange.fields.text("foodStoreInfo")),
        m_latest(static_cast<double>(exchange.game.now() + LATENESS)),
        m_ingredients(dataFile(exchange.game.settings(), "info/cook/ingredient_info.xml")) {
    for (int shelf = 0; shelf < rules::SHELVES; ++shelf) {
      m_most[shelf] = largestStock(exchange, shelf);
      for (int place = 0; place < rules::INGREDIENTS_PER_SHELF; ++place) check(shelf, place);
    }
  }

  Bought bought(int shelf, int place, int units) {
    const pugi::xml_node ingredient = find(shelf, place);
    const int added = missing(shelf, place, units);
    if (added > 0) m_showsRoom[shelf] = true;
    return {units, std::max(added - newRoom(shelf), 0), ingredient.attribute("price").as_int()};
  }

  void keep(Exchange& exchange) const {
    replaceState(m_player, "cafe.foodStoreInfo", exchange.fields.text("foodStoreInfo"));
    m_player.set(SAVED_AT, exchange.game.now());
    for (int shelf = 0; shelf < rules::SHELVES; ++shelf)
      if (newRoom(shelf) == 0 || m_showsRoom[shelf])
        m_player.set(COULD_HOLD + std::to_string(shelf), m_most[shelf]);
  }

 private:
  pugi::xml_node find(int shelf, int place) const {
    const pugi::xml_node found = m_ingredients.child("ingredientList").find_child([&](pugi::xml_node one) {
      return one.attribute("category").as_int() == shelf && one.attribute("id").as_int() == place;
    });
    if (!found) refuseDamaged("pantryInfo");
    return found;
  }

  // No shelf is overfull, and no clock goes back or ahead.
  void check(int shelf, int place) const {
    const rules::Stock& before = m_before.at(shelf, place);
    const rules::Stock& now = m_now.at(shelf, place);
    const bool isInTime = now.since >= before.since && now.since <= m_latest;  // which no "nan" is
    if (now.count < 0 || now.count > std::max(m_most[shelf], before.count) || !isInTime)
      refuseDamaged("foodStoreInfo");
  }

  // Since the last text that knew of all room. It comes with a unit of each ingredient, and the game may
  // write a text before it hears of that.
  int newRoom(int shelf) const {
    const auto couldHold = static_cast<int>(m_player.number(COULD_HOLD + std::to_string(shelf)));
    return couldHold > 0 ? std::max(m_most[shelf] - couldHold, 0) : 0;
  }

  // Units that are on the shelf now or were bought, and can't have come by themselves.
  int missing(int shelf, int place, int units) const {
    const auto savedAt = static_cast<double>(m_player.number(SAVED_AT));
    if (static_cast<double>(m_player.number("cafe.boostEndTime")) > savedAt) return 0;
    const int most = m_most[shelf];
    const int seconds = rules::refillSeconds(find(shelf, place).attribute("cooldown").as_int(),
                                             static_cast<int>(m_player.number("cafe.skill1")));
    rules::Stock before = m_before.at(shelf, place);
    if (before.count < 0) before = {most};
    // What a season's larger shelf held stays there when that has ended.
    if (before.count < most) before = rules::refilled(before, savedAt, seconds, most);
    // A full shelf waits for the next unit from the first purchase on, which may have been told late.
    // Whatever has come takes its time of the game's clock, so requests in a row share what is granted for
    // that.
    const double since = before.count >= most ? std::max(before.since, savedAt - LATENESS) : before.since;
    const rules::Stock& now = m_now.at(shelf, place);
    constexpr double rounded = 0.5;
    const double waited = std::max(now.since + rounded - since, 0.0);
    return std::max(now.count + units - before.count - static_cast<int>(waited / seconds), 0);
  }

  Player& m_player;
  const Shelves m_before, m_now;
  const double m_latest;
  const pugi::xml_document& m_ingredients;
  std::array<int, rules::SHELVES> m_most{};
  std::array<bool, rules::SHELVES> m_showsRoom{};
};

// Whether so much gold and viroru is the price of all that. What isn't paid in gold was rushed; what has come
// onto a shelf while the player was asked may still be a rush.
bool isPrice(std::span<const Bought> bought, std::int64_t gold, std::int64_t cash) {
  std::int64_t unpaid = -gold;
  std::int64_t missing = 0;
  for (const Bought& one : bought) {
    unpaid += std::int64_t{one.price} * one.units;
    missing += std::int64_t{one.price} * one.rushed;
  }
  if (unpaid == 0 || cash == 0) return unpaid == 0 && cash == 0 && missing == 0;
  // Of each ingredient less than one viroru is rounded off.
  return unpaid >= missing && rules::priceOfRush(static_cast<int>(unpaid), 1) < cash + std::ssize(bought);
}

void saveStore(Exchange& exchange) {
  constexpr std::size_t mostOfARecipe = 5;
  const std::int64_t gold = exchange.fields.amount("buyGold");
  const std::int64_t cash = exchange.fields.amount("buyCash");
  exchange.player.pay("gold", gold);
  exchange.player.pay("cash", cash);
  if (!exchange.things.gone(Thing::INGREDIENT).empty()) refuseDamaged("pantryInfo");
  const Things came = exchange.things.came(Thing::INGREDIENT);
  if (!came.empty() && ingredientsIn(exchange) > pantryCapacity(exchange))
    throw Refusal{NOT_POSSIBLE, {"식재료 저장고 용량이 부족합니다.", "The pantry can't hold all of this."}};
  Stocktaking shelves(exchange);
  std::vector<Bought> bought;
  for (int shelf = 0; shelf < rules::SHELVES; ++shelf) {
    for (int place = 0; place < rules::INGREDIENTS_PER_SHELF; ++place) {
      const Thing ingredient{Thing::INGREDIENT, {shelf, place}};
      const auto found = came.find(ingredient);
      const std::int64_t units = found == came.end() ? 0 : found->second;
      const Bought one = shelves.bought(shelf, place, static_cast<int>(units));
      if (one.rushed > units) refuseDamaged("foodStoreInfo");
      if (units == 0) continue;
      bought.push_back(one);
      exchange.things.give(ingredient, units);
    }
  }
  if (cash > 0 && bought.size() > mostOfARecipe) refuseDamaged("buyCash");
  if (!isPrice(bought, gold, cash))
    throw Refusal{NOT_POSSIBLE, {"식재료 가격이 맞지 않습니다.", "The ingredients cost more than that."}};
  shelves.keep(exchange);
}

// --- The booster: free once a day, for diamonds before that

void boost(Exchange& exchange) {
  Player& player = exchange.player;
  const std::int64_t now = exchange.game.now();
  if (player.number("cafe.boostEndTime") > now + LATENESS)
    throw Refusal{NOT_POSSIBLE, {"이미 부스터를 사용중입니다.", "The booster is already running."}};
  payShown(exchange, "diamond", rules::priceOfBooster(player.number("cafe.boostStartTime") - now - LATENESS));
  Stocktaking(exchange).keep(exchange);
  player.set("cafe.boostStartTime", now + rules::FREE_BOOSTER_SECONDS);
  player.set("cafe.boostEndTime", now + rules::BOOSTER_SECONDS);
  exchange.answer.add("boostStartTime", player.text("cafe.boostStartTime"));
  exchange.answer.add("boostEndTime", player.text("cafe.boostEndTime"));
}

void buyStoreParts(Exchange& exchange) {
  buyMissingParts(exchange, PART);
}

void buyStorePart(Exchange& exchange) {
  buyPart(exchange, PART, 3);
}

// The manager learns to deal with the store.
void raiseManagerSkill(Exchange& exchange) {
  if (exchange.player.text("cafe.decoInfo").empty()) refuseDamaged("level");
  raiseSkill(exchange, "cafe.skill1", rules::MANAGER_SKILLS, rules::priceOfManagerSkill);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {908, Proof::Signed, "the manager's skill", "", "", "", raiseManagerSkill},
    {4023, Proof::Signed, "the ingredient store's booster", "", "", "", boost},
    {4024, Proof::Counted, "buy missing store parts", "", "", "", buyStoreParts},
    {4025, Proof::Counted, "buy a store part", "", "", "", buyStorePart},
    {11095, Proof::Signed, "buy ingredients", "", "", "cafe.tutorial=tutorial cafe.pantryInfo=pantryInfo",
     saveStore},
};

}  // namespace

const Feature features::foodStore = {
    .rows = ROWS,
};

}  // namespace server
