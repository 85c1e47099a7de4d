/*
 * Runs the weekly contests: counts what players do, ranks them by class on each floor and pays
 * prizes once a week is over. A player holds the results of two weeks, and contestWeek says which;
 * beginWeek moves them on, and followContests adds to the newer one. endWeeks has Standings join
 * the stored results of accounts with the calculated ones of neighbours, pay the winners and save
 * them. It has to run before anybody enters the new week, because it would otherwise take that
 * week as settled and pay nothing.
 */
#include "server/requests/Contests.h"

#include <algorithm>
#include <functional>
#include <iterator>
#include <utility>
#include <vector>

#include "Classes/rules/Week.h"
#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Floor.h"
#include "server/requests/NeighbourResults.h"
#include "server/requests/Neighbours.h"
#include "server/requests/People.h"
#include "server/requests/Presents.h"

namespace server {
namespace {

// --- What counts

struct Counted {
  // The balance whose growth during a request brings the points.
  const char* counter;
  int floor;
  rules::Contest contest;
  int points;
};
// Rows with the same floor and contest add to one result, as the kinds of orders on floor 0 do.
constexpr Counted COUNTED[] = {
    {"done.servedCnt", 0, rules::DISH_CONTEST, 1},
    {"done.servedCnt2", 1, rules::DISH_CONTEST, 1},
    {"done.treasureCnt", 0, rules::CLEANING_CONTEST, 1},
    {"done.treasureCnt2", 1, rules::CLEANING_CONTEST, 1},
    {"done.togoCnt", 0, rules::ORDER_CONTEST, rules::POINTS_FOR_TAKEOUT},
    {"done.bikeCnt", 0, rules::ORDER_CONTEST, rules::POINTS_FOR_BIKE},
    {"done.droneOrderCnt", 0, rules::ORDER_CONTEST, rules::POINTS_FOR_DRONE},
    {"done.whaleCnt", 0, rules::ORDER_CONTEST, rules::POINTS_FOR_WHALE},
    {"done.boatOrderCnt", 0, rules::ORDER_CONTEST, rules::POINTS_FOR_BOAT},
    {"done.togoPoints2", 1, rules::ORDER_CONTEST, 1},
    {"done.carCnt", 1, rules::ORDER_CONTEST, rules::POINTS_FOR_CAR},
    {"done.petCnt", 0, rules::STRAY_CONTEST, 1},
    {"done.truckCookingCnt", 0, rules::TRUCK_CONTEST, 1},
    {"done.donationPoints", 0, rules::DONATION_CONTEST, 1},
};

// For the letter to a winner.
constexpr const char* NAMES[rules::CONTESTS][2] = {
    {"등급왕", "Grade Score"},    {"요리왕", "Food Quantity"}, {"청소왕", "Cleaning"},
    {"포장왕", "Order Score"},    {"애견왕", "Puppy Care"},    {"트럭왕", "Truck Food"},
    {"기부왕", "Donation Point"},
};

// --- A player's two weeks. Those who took part in neither are in the class of their level.

constexpr const char* BEGAN = "contestWeek";
constexpr const char* CLASS = "contestClass";

// Results and class are kept twice: under the plain name for the week in contestWeek, and with
// this prefix for the week before it.
std::string ofLastWeek(const std::string& name) {
  return "last." + name;
}

std::int64_t valueIn(std::int64_t week, const Player& player, const std::string& name) {
  // With contestWeek at 100, week 100 is read from the plain name and week 99 from the one with
  // the prefix. Week 98 is no longer kept and week 101 not entered yet, so both give 0.
  const std::int64_t weeksAgo = player.number(BEGAN) - week;
  if (weeksAgo == 0) return player.number(name);
  return weeksAgo == 1 ? player.number(ofLastWeek(name)) : 0;
}

std::int64_t classIn(std::int64_t week, const Player& player) {
  // Unlike a result, a class is never missing: outside the two weeks that are kept, the present
  // level decides.
  const std::int64_t weeksAgo = player.number(BEGAN) - week;
  return weeksAgo == 0 || weeksAgo == 1 ? valueIn(week, player, CLASS)
                                        : rules::classInContests(player.number("level"));
}

void enterWeek(Player& player, std::int64_t week) {
  const auto turn = [&](const std::string& name, std::int64_t last, std::int64_t next) {
    // Writes only what differs. Both numbers were worked out before the call, so setting the plain
    // name to 0 can't spoil the result that moves to the last week.
    for (const auto& [value, number] : {std::pair(ofLastWeek(name), last), std::pair(name, next)})
      if (player.number(value) != number) player.set(value, number);
  };
  for (const int floor : {0, 1}) {
    for (int contest = 0; contest < rules::CONTESTS; ++contest) {
      const std::string name = resultOfWeek(floor, static_cast<rules::Contest>(contest));
      // A player who goes from week 100 to 101 takes the results of 100 along as last week's. One
      // who comes back from week 98 gets 0 there, because valueIn finds nothing for week 100.
      turn(name, valueIn(week - 1, player, name), 0);
    }
  }
  // The class is fixed here for the whole week, even if the level rises during it.
  turn(CLASS, classIn(week - 1, player), rules::classInContests(player.number("level")));
  // Has to come last: valueIn and classIn compare with the old week above. Set earlier, it would
  // make them read the results of the week before.
  player.set(BEGAN, week);
}

// --- Everybody's

// Whoever hasn't come since then still has it where it was counted.
Store::Numbers valuesIn(std::int64_t week, Store& store, const std::vector<std::string>& names) {
  // First those whose contestWeek is still this week, then those who have entered the next one and
  // hold it as their last. Whoever is two weeks further has no result of it any more.
  Store::Numbers values = store.numbersAt(BEGAN, week, names);
  std::vector<std::string> ofLast;
  for (const std::string& name : names) ofLast.push_back(ofLastWeek(name));
  Store::Numbers last = store.numbersAt(BEGAN, week + 1, ofLast);
  // A player has only one contestWeek and so is in one of the two sets, which means that merge
  // meets no number twice.
  for (const std::string& name : names) values[name].merge(last[ofLastWeek(name)]);
  return values;
}

// Thousands may have taken part. Only who wins is read whole.
class Standings {
 public:
  explicit Standings(Game& game) : m_game(game) {
    // Neighbours are loaded at once because their results are calculated from the whole player and
    // aren't among the stored ones.
    for (const std::int64_t one : neighboursIn(game.store()))
      if (game.store().value(one, HOURS_A_DAY) != "0") player(one);  // who takes part
  }

  struct Place {
    std::int64_t player = 0;
    std::int64_t result = 0;
  };
  // Who has a result in that contest, by class, the best first.
  using Places = std::map<std::int64_t, std::vector<Place>>;
  Places of(std::int64_t week, int floor, rules::Contest contest) {
    return of(week, floor, contest, valuesIn(week, m_game.store(), {CLASS, resultOfWeek(floor, contest)}));
  }

  // Whoever was deleted before the week ended loses their place in it. An account deleted later
  // keeps its place, so the others don't move up afterwards.
  bool hasLeftIn(std::int64_t week, std::int64_t player) {
    const std::string at = m_game.store().value(player, "deletedAt");
    return !at.empty() && at != "0" && std::stoll(at) < rules::startOfWeek(week + 1);
  }

  void payPrizes(std::int64_t week) {
    std::vector<std::string> names{CLASS};
    for (const int floor : {0, 1})
      for (int contest = 0; contest < rules::CONTESTS; ++contest)
        names.push_back(resultOfWeek(floor, static_cast<rules::Contest>(contest)));
    // Read once for both floors and all contests, where the public form of the function below
    // would ask the store for each contest again.
    const Store::Numbers values = valuesIn(week, m_game.store(), names);
    for (const int floor : {0, 1}) {
      for (int contest = 0; contest < rules::CONTESTS; ++contest) {
        Places places = of(week, floor, static_cast<rules::Contest>(contest), values);
        for (int playersClass = 0; playersClass < rules::CONTEST_CLASSES; ++playersClass)
          if (contest < rules::contestsFor(floor, playersClass))
            payPrizes(week, floor, static_cast<rules::Contest>(contest), places[playersClass]);
      }
    }
  }

  // Scores that were won stay in m_players until this writes them, so it has to follow the last
  // payPrizes. A mere listing doesn't call it.
  void save() const {
    for (const auto& [one, player] : m_players) m_game.store().save(player);
  }

 private:
  Player& player(std::int64_t number) {
    // Each player is loaded once and then shared. Loading a winner again for a second prize would
    // lose the score of the first, which isn't saved yet.
    const auto [found, isNew] = m_players.try_emplace(number);
    if (isNew) found->second = m_game.store().load(number);
    return found->second;
  }

  // Among equals an account stands before the neighbours, and who was here first before the others.
  Places of(std::int64_t week, int floor, rules::Contest contest, const Store::Numbers& values) {
    const std::map<std::int64_t, std::int64_t>& classes = values.at(CLASS);
    Places places;
    for (const auto& [one, result] : values.at(resultOfWeek(floor, contest))) {
      // Somebody with a result but without a stored class is ranked in class 0.
      const auto known = classes.find(one);
      places[known == classes.end() ? 0 : known->second].push_back({one, result});
    }
    for (const auto& [one, player] : m_players)
      if (isNeighbour(player))
        if (const auto result = resultOfNeighbour(player, floor, contest, week, m_game.now()); result > 0)
          places[classIn(week, player)].push_back({one, result});
    // The sort keeps equals in the order in which they were added: accounts by their number, then
    // neighbours by theirs.
    for (auto& [playersClass, ofClass] : places)
      std::ranges::stable_sort(ofClass, std::greater(), &Place::result);
    return places;
  }

  void payPrizes(std::int64_t week, int floor, rules::Contest contest, const std::vector<Place>& places) {
    std::int64_t place = 0;
    for (const auto& [number, result] : places) {
      // Skipped before the place is counted, so the next player moves up.
      if (hasLeftIn(week, number)) continue;
      ++place;
      // Takes the first prize that reaches down to this place, so the table has to be sorted by
      // lastPlace. With last places 1, 3 and 10, place 2 gets the second prize and place 11 none,
      // which ends the loop, since later places are lower still.
      const auto* prize = std::ranges::find_if(
          rules::CONTEST_PRIZES, [place](const rules::ContestPrize& one) { return place <= one.lastPlace; });
      if (prize == std::end(rules::CONTEST_PRIZES)) return;
      Player& winner = player(number);
      winner.earn(onFloor(floor, "rankingScore"), prize->score);
      // Neighbours earn the ranking score and take up a place like anyone else, but get no
      // present.
      if (isNeighbour(winner)) continue;
      const rules::Amount amount = floor == 0 ? rules::Amount{rules::GOLD, prize->gold}
                                              : rules::Amount{rules::DIAMOND, prize->diamonds};
      // The present bears the moment when the week ended, however much later a request has it
      // paid.
      present(winner, m_game, amount,
              {.message = congratulation(floor, contest, place), .date = rules::startOfWeek(week + 1)});
    }
  }

  static Text congratulation(int floor, rules::Contest contest, std::int64_t place) {
    const std::string number = std::to_string(place);
    // The contest is the index, so NAMES has to keep the order of rules::Contest. Floor 0, index 1
    // and place 3 give "1st floor ranking: Food Quantity, place 3".
    const auto [korean, english] = NAMES[contest];
    return {(floor == 0 ? "1층" : "2층") + std::string(" 주간 랭킹 ") + korean + " " + number + "등",
            (floor == 0 ? "1st" : "2nd") + std::string(" floor ranking: ") + english + ", place " + number};
  }

  Game& m_game;
  std::map<std::int64_t, Player> m_players;  // neighbours, and accounts that have won
};

// --- Requests

void tellClass(Exchange& exchange) {
  exchange.answer.add("weeklyRank", classIn(rules::weekOf(exchange.game.now()), exchange.player));
}

// The end itself is refused: with 2, a value of 1 passes and 2 doesn't.
int below(const Exchange& exchange, const char* field, int end) {
  const std::int64_t value = exchange.fields.amount(field);
  if (value >= end) refuseDamaged(field);
  return static_cast<int>(value);
}

void listContest(Exchange& exchange) {
  const Player player = asker(exchange);
  const int floor = below(exchange, "floor", 2);
  const int playersClass = below(exchange, "rank", rules::CONTEST_CLASSES);
  // Floor and class are read first because they decide how many contests there are to choose from.
  const auto contest =
      static_cast<rules::Contest>(below(exchange, "category", rules::contestsFor(floor, playersClass)));
  const std::int64_t week = rules::weekOf(exchange.game.now()) - below(exchange, "previousWeek", 2);

  Standings standings(exchange.game);
  Standings::Places places = standings.of(week, floor, contest);
  PlayerList list;
  std::int64_t order = 0;
  for (const auto& [one, result] : places[playersClass]) {
    // Left out before counting, as in payPrizes, so that the places shown are those that win. An
    // account that can't be seen any more still uses up its number, and the list may go 1, 2, 4.
    if (standings.hasLeftIn(week, one)) continue;
    if (++order > PlayerList::LONGEST) break;
    // The account may have been deleted since.
    if (const Player seen = seenBy(exchange, one); !seen.values().empty())
      list.add(seen, {{"order", order}, {rules::CONTEST_RESULTS[contest], result}});
  }
  list.tell(exchange);
  // The asker's own results on this floor follow for each contest, whether they are in the list or
  // not.
  for (int own = 0; own < rules::CONTESTS; ++own)
    exchange.answer.add(rules::CONTEST_RESULTS[own],
                        valueIn(week, player, resultOfWeek(floor, static_cast<rules::Contest>(own))));
  exchange.answer.add("weeklyRank", classIn(week, player));
}

void begin(Player& player, const Game& game) {
  // A new account counts as having entered the current week, so beginWeek leaves it alone until
  // the next one.
  player.set(BEGAN, rules::weekOf(game.now()));
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {2015, Proof::Session, "class in the contests", "", "", "", tellClass},
    {2018, Proof::None, "a contest's best", "", "", "", listContest},
};

}  // namespace

std::string resultOfWeek(int floor, rules::Contest contest) {
  return onFloor(floor, rules::CONTEST_RESULTS[contest]);
}

std::map<std::int64_t, std::int64_t> resultsIn(std::int64_t week, Game& game, int floor,
                                               rules::Contest contest) {
  const std::string name = resultOfWeek(floor, contest);
  // Classes aren't asked for, and neighbours are missing because their results are calculated and
  // not stored.
  return valuesIn(week, game.store(), {name})[name];
}

void beginWeek(Player& player, Game& game) {
  const std::int64_t week = rules::weekOf(game.now());
  // Can be called on any day of the week: once the player has entered it, nothing more is turned.
  if (player.number(BEGAN) != week) enterWeek(player, week);
}

void followContests(const Exchange& exchange, const Player& before) {
  Player& player = exchange.player;
  // If a counter rises from 10 to 12 in a row worth 3 points, the result gains 6. The player has
  // to have entered the week before this, or the points would go to the old one.
  for (const auto& [counter, floor, contest, points] : COUNTED)
    player.earn(resultOfWeek(floor, contest), (player.number(counter) - before.number(counter)) * points);
}

void endWeeks(Game& game) {
  Store& store = game.store();
  const std::int64_t now = rules::weekOf(game.now());
  // An older server has kept no week, but entered all players in it.
  const std::int64_t last = std::max(store.week(), store.highest(BEGAN));
  if (last == now) return;
  // Marked as settled before anything is paid, so the next call finds last equal to now and
  // doesn't pay again.
  store.setWeek(now);
  // Accounts from before there were contests begin with this week.
  if (last == 0) return;
  moveNeighboursIn(game);  // to compete with
  Standings standings(game);
  // Goes through all weeks since the last settled one: from 100 to 103 it pays for 100, 101 and
  // 102. One Standings serves them all, so scores from several weeks add up before the save.
  for (std::int64_t week = last; week < now; ++week) standings.payPrizes(week);
  standings.save();
}

const Feature features::contests = {
    .rows = ROWS,
    .atDay = beginWeek,
    .atStart = begin,
};

}  // namespace server
