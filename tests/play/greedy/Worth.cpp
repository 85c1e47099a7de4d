/*
 * Turns a player's whole record into one number, counted in gold, so that two states can be
 * compared by subtraction. Worth::of adds up the plain numbers, ranks, presents, trips, waits,
 * levels and deeds, then the things owned, the size of the floors and the dishes that cook or are
 * on sale. What still needs time mostly counts as what it will be, less the price of having it
 * now. Dish prices are read from the assets once by the constructor, and the worth of a thing is
 * remembered after it was first asked for.
 */
#include "tests/play/greedy/Worth.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <pugixml.hpp>
#include <string>
#include <tuple>

#include "Classes/rules/Levels.h"
#include "Classes/rules/Pets.h"
#include "Classes/rules/Prices.h"
#include "Classes/rules/Sales.h"
#include "Classes/rules/SideDishes.h"
#include "Classes/rules/Waiting.h"
#include "Classes/rules/Whales.h"
#include "server/Records.h"
#include "server/requests/Floor.h"
#include "server/requests/Premises.h"
#include "server/requests/Reputation.h"
#include "server/requests/Shop.h"
#include "server/requests/SideDishes.h"

namespace {

using server::Player;
using server::Records;
using server::Thing;
using server::valueOf;

// The best that the shop gives for each.
constexpr double VIRORU = 1300;
// Gold is the unit of all these, as it counts 1 in BALANCES. This is ten times VIRORU.
constexpr double DIAMOND = 13'000;
constexpr double PART = 12'000;
constexpr double EXP = 10;
constexpr double GIFT_CARD = 17'000;
constexpr double GIFT_OF_WHALE = 2500;
// One of these ends any upgrade, or any dish, so no more time than that is worth anything.
constexpr std::int64_t BOOK = 50;
// Both are numbers of viroru. A potion in stock counts 10 * 1300 = 13,000 gold, and the time a
// dish still needs takes away no more than that. If the two differed, using a potion could look
// like a gain.
constexpr std::int64_t POTION = 10;

// With `kinds` above 0 the record has one number for each, under the name followed by 1 up to
// `kinds`: boatItem1 to boatItem10.
struct Balance {
  const char* name;
  int kinds;  // 0: it has no number
  double each;
};
// A number that neither this table nor a function below reads is left out of the sum, so a gain in
// it doesn't show.
constexpr Balance BALANCES[] = {
    {"gold", 0, 1},
    {"cash", 0, VIRORU},
    {"diamond", 0, DIAMOND},
    {"giftCard", 0, GIFT_CARD},
    {"gacha", 0, DIAMOND},
    {"freeGacha", 0, DIAMOND},
    {"cookingMasterCoupon", 0, 800},
    {"scroll", 0, 10 * VIRORU},
    {"potion", 0, POTION* VIRORU},
    {"book", 0, BOOK* VIRORU},
    {"boatItem", 10, PART},
    {"truckItem", 3, PART},
    {"droneItem", 3, PART},
    {"coupon", 10, PART},
    {"cafe.foodStoreItem", 3, PART},
    {"cafe.pantryItem", 3, PART},
    // What guests and friends have left, and what vehicles bring.
    {"salesDue", 0, 1},
    {"cashierGold", 2, 1},
    {"helper.gold", 0, 1},
    {"helper.cashierGold", 0, 1},
    {"helper.cash", 0, VIRORU},
    {"treasureCnt", 0, DIAMOND},
    {"cafe.treasureCnt", 0, DIAMOND},
    // What was bought or reached once.
    {"bestScore", 0, 10},
    {"cafe.bestScore", 0, 10},
    {"foodStorageSkill", 0, GIFT_CARD},
    {"cafe.skill1", 0, GIFT_CARD},
    {"storageCnt", 0, 50 * VIRORU},
    {"cafe.storageCnt", 0, 5 * DIAMOND},
    {"maxFriend", 0, 100},
    {"cookingSlot", 9, VIRORU},
    {"cafe.cookingSlot", 6, VIRORU},
    {"truckCookingSlot", 0, VIRORU},
    {"socialCookingSlot", 0, VIRORU},
    {"sizeIndex", 0, 1000},
    {"cafe.sizeIndex", 0, 1000},
    {"season.point", 0, 10},
    {"season.premium", 0, VIRORU},
    {"vipExp", 0, 1},
};

// Two of boatItem1 and one of boatItem3 add 3 * 12,000 = 36,000.
double ofBalances(const Player& player) {
  double worth = 0;
  for (const auto& [name, kinds, each] : BALANCES) {
    if (kinds == 0) worth += each * static_cast<double>(player.number(name));
    for (int kind = 1; kind <= kinds; ++kind)
      worth += each * static_cast<double>(player.number(name + std::to_string(kind)));
  }
  return worth;
}

// What goals, contests and clubs look at. Each act is worth what a daily quest pays for it; where portions or
// points are counted, it takes many.
double ofDeeds(const Player& player) {
  constexpr double act = 3 * VIRORU;
  constexpr double point = 1;
  constexpr std::string_view counted = "done.";
  constexpr std::string_view inPoints[] = {"servedCnt",    "servedCnt2",       "testScore",
                                           "togoPoints2",  "socialCookingCnt", "truckCookingCnt",
                                           "challengeCnt", "donationPoints"};
  double worth = 0;
  // The values are ordered by name, so those that start with "done." stand together: the loop
  // begins at the first of them and ends at the first other name.
  const Player::Values& values = player.values();
  for (auto value = values.lower_bound(counted); value != values.end() && value->first.starts_with(counted);
       ++value) {
    // The rest of the name has to match as a whole. 40 under done.servedCnt add 40, while 2 under
    // a name that isn't listed add 2 * 3900 = 7800.
    const bool isInPoints = std::ranges::count(inPoints, value->first.substr(counted.size())) > 0;
    worth += (isInPoints ? point : act) * static_cast<double>(player.number(value->first));
  }
  return worth;
}

// Of what stands on the floors, and costs nothing to put there. What was best once stays.
double ofReputation(const server::Game& game, const Player& player) {
  // The larger of the recorded best and the present value counts, so writing down a new best
  // changes nothing: with 800 recorded and 1000 now, the floor adds 500 before and after.
  constexpr double point = 0.5;
  double worth = 0;
  for (const int floor : {0, 1})
    worth += point * static_cast<double>(std::max(player.number(server::onFloor(floor, "bestSpecialPoint")),
                                                  server::reputationOf(game, player, floor)));
  return worth;
}

// All that it took to get there.
double ofRanks(const Player& player) {
  // Adds what each level passed has taken to what is left over: at level 4 with 50 points, 50 +
  // next(1) + next(2) + next(3). A level reached by using up its points therefore changes nothing.
  // The limit of 2000 keeps an absurd level from holding up the loop.
  const auto sum = [&](const char* level, const char* exp, std::int64_t (*next)(std::int64_t), int first) {
    double all = static_cast<double>(player.number(exp));
    for (std::int64_t i = first; i < std::min<std::int64_t>(player.number(level), 2000); ++i)
      all += static_cast<double>(next(i));
    return all;
  };
  return EXP * (sum("level", "exp", rules::expToNextLevel, 1) +
                sum("socialLevel", "socialExp", rules::expToNextLevel, 1) +
                sum("foodBankLevel", "foodBankExp", rules::expToNextFoodBankLevel, 0));
}

double ofPresents(const Player& player) {
  // The prices have to be those of BALANCES and ofRanks, or else opening a present would look like
  // a gain or a loss. One with 500 gold and 2 cash is worth 500 + 2 * 1300 = 3100.
  constexpr std::pair<const char*, double> goods[] = {{"gold", 1},
                                                      {"exp", EXP},
                                                      {"socialExp", EXP},
                                                      {"cash", VIRORU},
                                                      {"ticket", DIAMOND},
                                                      {"diamond", DIAMOND},
                                                      {"giftCard", GIFT_CARD},
                                                      {"cookingMasterCoupon", 800},
                                                      {"scroll", 10 * VIRORU},
                                                      {"potion", POTION * VIRORU},
                                                      {"book", BOOK * VIRORU}};
  const Records presents(player, "presentInfo", "presentList", "present");
  double worth = 0;
  for (const pugi::xml_node present : presents.all())
    for (const auto& [name, each] : goods) worth += each * static_cast<double>(valueOf(present, name));
  // A piece of decoration or a whale is worth no more than this.
  for (const pugi::xml_node present : presents.all())
    worth += present.child("decoId") || present.child("whale") ? 100'000 : 0;
  return worth;
}

// The gold, less what it costs to have the vehicle back now.
double ofTrips(const Player& player, std::int64_t now) {
  // The second number says how many boxes have gold of their own. They are asked only while the
  // vehicle's total is 0, and then count in full, with no bonus and no price for time.
  constexpr std::pair<const char*, int> vehicles[] = {{"bike", 0}, {"cafe.car", 3}, {"drone", 4}};
  double worth = 0;
  for (const auto& [name, boxes] : vehicles) {
    const std::string vehicle = name;
    const auto gold = static_cast<double>(player.number(vehicle + "Gold"));
    for (int box = 1; gold == 0 && box <= boxes; ++box)
      worth += static_cast<double>(player.number(vehicle + "FoodGold" + std::to_string(box)));
    if (gold == 0) continue;
    worth += gold * (1 + static_cast<double>(player.number(vehicle + "Bonus")) / 100);
    // A trip may count below zero: 1000 gold with a bonus of 20, and 1 viroru to finish, give 1200
    // - 1300 = -100.
    worth -= VIRORU * static_cast<double>(rules::priceToFinishUpgrade(player.number(vehicle + "Time") - now));
  }
  return worth;
}

// What comes by itself after a time.
double ofWaits(const Player& player, std::int64_t now) {
  // Waits are debts: each that still runs takes away the price of ending it, and one that is over
  // takes nothing. Ending one without paying thus shows as a gain.
  double viroru = 0;
  const auto wait = [&](std::int64_t until, std::int64_t (*price)(std::int64_t)) {
    if (until > now) viroru += static_cast<double>(price(until - now));
  };
  wait(player.number("strayAt") + rules::STRAY_SECONDS, rules::priceOfStray);
  for (int place = 1; place <= 6; ++place)
    wait(player.number("foodBankTime" + std::to_string(place)), rules::priceOfWaiting);
  const Records pets(player, "petInfo", "petInfo", "pet");
  for (const pugi::xml_node pet : pets.all())
    wait(valueOf(pet, "touchTime") + rules::PET_GIFT_SECONDS, rules::priceOfPetFood);
  const Records whales(player, "whaleInfo", "whaleInfo", "whale");
  double worth = 0;
  for (const pugi::xml_node whale : whales.all()) {
    wait(valueOf(whale, "touchTime") + rules::waitOfWhale(static_cast<int>(valueOf(whale, "whaleId"))),
         rules::priceOfPetFood);
    // With 5 touches allowed and 3 made, 2 * 2500 = 5000 are still to come. A count above the
    // limit adds nothing rather than taking away.
    worth += GIFT_OF_WHALE * static_cast<double>(std::max<std::int64_t>(
                                 valueOf(whale, "maxTouchCnt") - valueOf(whale, "touchCnt"), 0));
  }
  // Kept apart from `viroru` because these waits are paid in diamonds, at ten times the worth: a
  // price of 2 takes away 26,000.
  double diamonds = 0;
  for (int oven = 1; oven <= 9; ++oven) {
    for (const char* clock : {"togoServedAt", "cafe.togoGuestTime"}) {
      // The length of the wait is a number of the player's too, so a change to it moves all
      // eighteen clocks.
      const std::int64_t until = player.number(clock + std::to_string(oven)) + player.number("togoGuestWait");
      if (until > now) diamonds += static_cast<double>(rules::priceOfWaiting(until - now));
    }
  }
  return worth - VIRORU * viroru - DIAMOND * diamonds;
}

// A level that is being built is there but for the rest of its time.
double ofLevels(const Player& player, std::int64_t now) {
  double worth = 0;
  for (const char* text : {"upgradeInfo", "cafe.upgradeInfo"}) {
    const Records levels(player, text, "upgradeInfo", "upgrade");
    for (const pugi::xml_node record : levels.all()) {
      const std::int64_t end = valueOf(record, "upgradeEndTime");
      worth += 500 * static_cast<double>(valueOf(record, "upgradeLevel"));
      // The level under way counts as the next one, less the time at no more than BOOK. Level 3
      // with 2 viroru to go is worth 1500 + 500 - 2600 = -600, and 2000 once it is level 4 and the
      // end time is cleared.
      if (end > 0)
        worth += 500 - VIRORU * static_cast<double>(std::min(rules::priceToFinishUpgrade(end - now), BOOK));
      const std::int64_t boost = valueOf(record, "boostEndTime");
      // A second of a running boost counts 1 gold.
      if (boost > now) worth += static_cast<double>(boost - now);
    }
  }
  const Records recipes(player, "eventFoodList", "eventFoodList", "eventFood");
  for (const pugi::xml_node set : recipes.all())
    for (int recipe = 1; recipe <= 5; ++recipe)
      worth += 1000 * static_cast<double>(valueOf(set, ("recipeBuy" + std::to_string(recipe)).c_str()));
  for (const char* text : {"foodBaseInfo", "cafe.foodBaseInfo"}) {
    const Records known(player, text, "foodInfo", "food");
    for (const pugi::xml_node recipe : known.all())
      worth += 10 * static_cast<double>(valueOf(recipe, "cookingCnt"));
  }
  return worth;
}

}  // namespace

// The two floors have lists of their own, so the floor is part of the key and one id may have two
// prices. A list that can't be loaded raises no error here; its dishes are then worth 0. The
// documents of the stalls are kept whole, as ofStalls needs more than the price.
Worth::Worth(const std::string& assets) {
  m_truckDishes.load_file((assets + "/info/cook/truck_food_info.xml").c_str());
  m_standDishes.load_file((assets + "/info/cook/social_food_info.xml").c_str());
  for (const int floor : {0, 1}) {
    pugi::xml_document recipes;
    recipes.load_file(
        (assets + (floor == 0 ? "/info/cook/food_info.xml" : "/info/cook/food_info2.xml")).c_str());
    for (const pugi::xml_node food : recipes.child("foodInfo"))
      m_dishes[{floor, food.attribute("category").as_llong(), food.attribute("foodId").as_llong()}] =
          food.attribute("price").as_double();
  }
}

// With the most that guests tip, and what its plate can add.
double Worth::ofPortion(std::int64_t floor, std::int64_t book, std::int64_t id) const {
  // A dish listed at 85 counts 1.6 * (85 + 15) = 160 a portion. Taking the upper end keeps an
  // honest sale from bringing more than the portion it uses up. A dish that isn't listed is worth
  // 0.
  constexpr double tips = 1.6;
  constexpr double plate = 15;
  const auto dish = m_dishes.find({floor, book, id});
  return dish == m_dishes.end() ? 0 : tips * (dish->second + plate);
}

// The answer depends on the thing and the game's catalogue, not on the player or the time, so it
// is remembered under the thing alone, a 0 as well. Games with different catalogues would need a
// Worth each.
double Worth::ofThing(const server::Game& game, const Thing& thing) {
  if (const auto known = m_things.find(thing); known != m_things.end()) return known->second;
  // What the four numbers say depends on the kind: a dish has its floor, category and id in the
  // first three, while a decoration begins with its kind of shop.
  const auto [first, second, third, fourth] = thing.id;
  double worth = 0;
  switch (thing.kind) {
    case Thing::DISH:
      worth = ofPortion(first, second, third);
      break;
    case Thing::DECORATION: {
      const auto kind = static_cast<server::ShopKind>(first);
      const auto item = server::Shop(game, static_cast<int>(second), kind).find(third, fourth);
      if (item) worth = static_cast<double>(rules::soldFor(item->price));
      break;
    }
    // Each grade below the best divides by COMBINED_SIDE_DISHES once more, so two grades down
    // means by its square. That way as many as are combined are worth just what comes out of them.
    case Thing::SIDE_DISH:
      if (const server::SideDishes catalogue(game); catalogue.has(thing))
        worth = rules::saleOfSideDish(rules::BEST_SIDE_DISH) /
                std::pow(rules::COMBINED_SIDE_DISHES, rules::BEST_SIDE_DISH - catalogue.gradeOf(thing));
      break;
    case Thing::CLOTHES:
      worth = 10;
      break;
    case Thing::PERSON:
      worth = 100;
      break;
    case Thing::INGREDIENT:
      worth = 30;
      break;
  }
  return m_things[thing] = worth;
}

// Dishes that are sold from where they cook.
double Worth::ofStalls(const Player& player, std::int64_t now) const {
  double worth = 0;
  for (const auto& [dishes, text, element] :
       {std::tuple(&m_truckDishes, "truckCookingInfo", "truckCooking"),
        std::tuple(&m_standDishes, "socialCookingInfo", "socialCooking")}) {
    const Records stall(player, text, text, element);
    for (const pugi::xml_node dish : stall.all()) {
      const pugi::xml_node listed =
          dishes->child("foodInfo").find_child_by_attribute("foodId", dish.child_value("foodId"));
      // The larger one counts, so a record with no quantity, or a smaller one, is taken for a full
      // batch.
      const std::int64_t portions =
          std::max<std::int64_t>(valueOf(dish, "qty"), listed.attribute("quantity").as_llong());
      const std::int64_t cost = valueOf(dish, "price");
      // Only the truck's record is asked for portions already sold.
      const std::int64_t sold = dishes == &m_truckDishes ? valueOf(dish, "touch") : 0;
      const std::int64_t left = valueOf(dish, "status") == 0 ? 0 : valueOf(dish, "endTime") - now;
      // The price counts for what is left, the experience for all: 100 portions at 20 with 30 sold
      // give 70 * 20 + 10 * 100 = 2400.
      const auto ready = static_cast<double>((portions - sold) * listed.attribute("price").as_llong()) +
                         EXP * static_cast<double>(portions);
      const std::int64_t profit =
          std::max<std::int64_t>(0, portions * listed.attribute("price").as_llong() - cost);
      const std::int64_t rush =
          std::min(rules::priceToFinishSale(left, listed.attribute("sec").as_llong(), profit), POTION);
      // While it cooks, a dish is worth no less than it has cost: with a cost of 500, 2400 when
      // ready and 2 viroru to finish, 2400 - 2600 is below that and 500 counts. Afterwards the
      // lower limit is 0.
      worth +=
          std::max(left > 0 ? static_cast<double>(cost) : 0.0, ready - VIRORU * static_cast<double>(rush));
    }
  }
  return worth;
}

// Waits get cheaper as time goes by, so two states can be compared only at the same `now`;
// otherwise the time between them would count as a gain.
double Worth::of(const server::Game& game, const Player& player, std::int64_t now) {
  double worth = ofBalances(player) + ofRanks(player) + ofPresents(player) + ofTrips(player, now) +
                 ofWaits(player, now) + ofLevels(player, now) + ofDeeds(player) + ofReputation(game, player);

  // Set against a player who has nothing, all that this one owns has come in, so the ledger lists
  // the whole property. A kind that is missing from the loop below adds nothing.
  const Player nobody;
  const server::Ledger ledger(nobody, player);
  for (const Thing::Kind kind :
       {Thing::DISH, Thing::DECORATION, Thing::SIDE_DISH, Thing::CLOTHES, Thing::PERSON, Thing::INGREDIENT})
    for (const auto& [thing, count] : ledger.came(kind))
      worth += ofThing(game, thing) * static_cast<double>(count);

  for (const int floor : {0, 1}) {
    const server::Premises premises(player, floor);
    // A floor of 10 columns and 12 rows adds 22 * 200 = 4400.
    worth += 200 * static_cast<double>(premises.columns() + premises.rows());
  }

  // What cooks is worth what it will bring, less the price of having it now; at least what it has cost.
  for (const int floor : {0, 1}) {
    const Records ovens(player, floor == 0 ? "cookingInfo" : "cafe.cookingInfo", "cookingInfo", "cooking");
    for (const pugi::xml_node dish : ovens.all()) {
      const std::int64_t portions = valueOf(dish, "qty");
      // 100 portions at 160 give 100 * (160 + 1) = 16,100.
      const double ready =
          static_cast<double>(portions) *
          (ofPortion(floor, valueOf(dish, "foodCategory"), valueOf(dish, "foodId")) + EXP / 10);
      // Status 0 counts as ready, whatever the end time says. With 3 viroru to go, those 16,100
      // become 12,200; with 10 or more, 3100, or the price paid if that is higher.
      const std::int64_t left = valueOf(dish, "status") == 0 ? 0 : valueOf(dish, "endTime") - now;
      worth += left <= 0
                   ? ready
                   : std::max(static_cast<double>(valueOf(dish, "price")),
                              ready - VIRORU * static_cast<double>(std::min(
                                                   rules::priceToFinishDish(floor, left, portions), POTION)));
    }
  }
  return worth + ofStalls(player, now);
}
