#include "server/requests/Contests.h"

#include <algorithm>
#include <functional>
#include <iterator>
#include <limits>
#include <set>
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
  const char* counter;
  int floor;
  rules::Contest contest;
  int points;
};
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

std::string ofLastWeek(const std::string& name) {
  return "last." + name;
}

std::int64_t valueIn(std::int64_t week, const Player& player, const std::string& name) {
  const std::int64_t weeksAgo = player.number(BEGAN) - week;
  if (weeksAgo == 0) return player.number(name);
  return weeksAgo == 1 ? player.number(ofLastWeek(name)) : 0;
}

std::int64_t classIn(std::int64_t week, const Player& player) {
  const std::int64_t weeksAgo = player.number(BEGAN) - week;
  return weeksAgo == 0 || weeksAgo == 1 ? valueIn(week, player, CLASS)
                                        : rules::classInContests(player.number("level"));
}

void enterWeek(Player& player, std::int64_t week) {
  const auto turn = [&](const std::string& name, std::int64_t last, std::int64_t next) {
    for (const auto& [value, number] : {std::pair(ofLastWeek(name), last), std::pair(name, next)})
      if (player.number(value) != number) player.set(value, number);
  };
  for (const int floor : {0, 1}) {
    for (int contest = 0; contest < rules::CONTESTS; ++contest) {
      const std::string name = resultOfWeek(floor, static_cast<rules::Contest>(contest));
      turn(name, valueIn(week - 1, player, name), 0);
    }
  }
  turn(CLASS, classIn(week - 1, player), rules::classInContests(player.number("level")));
  player.set(BEGAN, week);
}

// --- Everybody's

class Standings {
 public:
  Standings(Game& game, const std::vector<std::int64_t>& players) : m_game(game) {
    Store& store = game.store();
    for (const std::int64_t one : players)
      if (store.value(one, HOURS_A_DAY) != "0") m_players.push_back(store.load(one));  // who takes part
    // Among equals an account stands before the neighbours, and who was here first before the others.
    std::ranges::sort(m_players, {}, [](const Player& one) { return std::pair(isNeighbour(one), one.id()); });
  }

  struct Place {
    Player* player = nullptr;
    std::int64_t result = 0;
  };
  // Who has a result in that contest of a class, the best first.
  std::vector<Place> of(std::int64_t week, int floor, rules::Contest contest, std::int64_t playersClass) {
    std::vector<Place> places;
    for (Player& player : m_players) {
      if (classIn(week, player) != playersClass || hasLeftBefore(week + 1, player)) continue;
      const std::int64_t result = isNeighbour(player)
                                      ? resultOfNeighbour(player, floor, contest, week, m_game.now())
                                      : resultIn(week, player, floor, contest);
      if (result > 0) places.push_back({&player, result});
    }
    std::ranges::stable_sort(places, std::greater(), &Place::result);
    return places;
  }

  void payPrizes(std::int64_t week) {
    for (const int floor : {0, 1}) {
      for (int playersClass = 0; playersClass < rules::CONTEST_CLASSES; ++playersClass) {
        for (int contest = 0; contest < rules::contestsFor(floor, playersClass); ++contest)
          payPrizes(week, floor, static_cast<rules::Contest>(contest), playersClass);
      }
    }
  }

  void enter(std::int64_t week) {
    for (Player& player : m_players)
      if (!isNeighbour(player)) enterWeek(player, week);
  }

  void save() const {
    for (const Player& player : m_players) m_game.store().save(player);
  }

 private:
  static bool hasLeftBefore(std::int64_t week, const Player& player) {
    const std::int64_t at = player.number("deletedAt");
    return at != 0 && at < rules::startOfWeek(week);
  }

  void payPrizes(std::int64_t week, int floor, rules::Contest contest, int playersClass) {
    std::int64_t place = 0;
    for (const auto& [winner, result] : of(week, floor, contest, playersClass)) {
      ++place;
      const auto* prize = std::ranges::find_if(
          rules::CONTEST_PRIZES, [place](const rules::ContestPrize& one) { return place <= one.lastPlace; });
      if (prize == std::end(rules::CONTEST_PRIZES)) return;
      winner->earn(onFloor(floor, "rankingScore"), prize->score);
      if (isNeighbour(*winner)) continue;
      const rules::Amount amount = floor == 0 ? rules::Amount{rules::GOLD, prize->gold}
                                              : rules::Amount{rules::DIAMOND, prize->diamonds};
      present(*winner, m_game, amount,
              {.message = congratulation(floor, contest, place), .date = rules::startOfWeek(week + 1)});
    }
  }

  static Text congratulation(int floor, rules::Contest contest, std::int64_t place) {
    const std::string number = std::to_string(place);
    const auto [korean, english] = NAMES[contest];
    return {(floor == 0 ? "1층" : "2층") + std::string(" 주간 랭킹 ") + korean + " " + number + "등",
            (floor == 0 ? "1st" : "2nd") + std::string(" floor ranking: ") + english + ", place " + number};
  }

  Game& m_game;
  std::vector<Player> m_players;
};

// Neighbours, and whoever has a result there in one of their two weeks.
std::vector<std::int64_t> competitors(Store& store, int floor, rules::Contest contest) {
  std::set<std::int64_t> players;
  for (const auto& [name, neighbour] : store.playersBy("neighbour")) players.insert(neighbour);
  const std::string result = resultOfWeek(floor, contest);
  for (const std::string& name : {result, ofLastWeek(result)})
    for (const std::int64_t one : store.playersBetween(name, 1, std::numeric_limits<std::int64_t>::max()))
      players.insert(one);
  return {players.begin(), players.end()};
}

// --- Requests

void tellClass(Exchange& exchange) {
  exchange.answer.add("weeklyRank", classIn(rules::weekOf(exchange.game.now()), exchange.player));
}

int below(const Exchange& exchange, const char* field, int end) {
  const std::int64_t value = exchange.fields.amount(field);
  if (value >= end) refuseDamaged(field);
  return static_cast<int>(value);
}

void listContest(Exchange& exchange) {
  const Player player = asker(exchange);
  const int floor = below(exchange, "floor", 2);
  const int playersClass = below(exchange, "rank", rules::CONTEST_CLASSES);
  const auto contest =
      static_cast<rules::Contest>(below(exchange, "category", rules::contestsFor(floor, playersClass)));
  const std::int64_t week = rules::weekOf(exchange.game.now()) - below(exchange, "previousWeek", 2);

  Standings standings(exchange.game, competitors(exchange.game.store(), floor, contest));
  PlayerList list;
  std::int64_t order = 0;
  for (const auto& [one, result] : standings.of(week, floor, contest, playersClass)) {
    if (++order > PlayerList::LONGEST) break;
    // The account may have been deleted since.
    if (const Player seen = seenBy(exchange, one->id()); !seen.values().empty())
      list.add(seen, {{"order", order}, {rules::CONTEST_RESULTS[contest], result}});
  }
  list.tell(exchange);
  for (int own = 0; own < rules::CONTESTS; ++own)
    exchange.answer.add(rules::CONTEST_RESULTS[own],
                        resultIn(week, player, floor, static_cast<rules::Contest>(own)));
  exchange.answer.add("weeklyRank", classIn(week, player));
}

void begin(Player& player, const Game& game) {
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

std::int64_t resultIn(std::int64_t week, const Player& player, int floor, rules::Contest contest) {
  return valueIn(week, player, resultOfWeek(floor, contest));
}

void followContests(const Exchange& exchange, const Player& before) {
  Player& player = exchange.player;
  for (const auto& [counter, floor, contest, points] : COUNTED)
    player.earn(resultOfWeek(floor, contest), (player.number(counter) - before.number(counter)) * points);
}

void endWeeks(Game& game) {
  const std::int64_t now = rules::weekOf(game.now());
  const std::int64_t last = game.store().highest(BEGAN);
  if (last == now) return;
  if (last != 0) moveNeighboursIn(game);  // to compete with
  Standings standings(game, game.store().best("level", -1));
  // Accounts from before there were contests begin with this week.
  for (std::int64_t week = last == 0 ? now : last; week < now; ++week) standings.payPrizes(week);
  standings.enter(now);
  standings.save();
}

const Feature features::contests = {
    .rows = ROWS,
    .atStart = begin,
};

}  // namespace server
