#include "server/requests/ClubWeek.h"

#include <algorithm>
#include <functional>
#include <map>

#include "Classes/rules/Clubs.h"
#include "Classes/rules/Week.h"
#include "server/Game.h"
#include "server/requests/Chance.h"
#include "server/requests/ClubLife.h"
#include "server/requests/Clubs.h"
#include "server/requests/Contests.h"

namespace server {
namespace {

// As the game numbers them in the chat.
enum Board : int { GRADE_TEST = 0, CAFE_GRADE_TEST = 1, FOOD_SALES = 2, BOARDS = 3 };

constexpr const char* LETTERS[BOARDS][2] = {
    {"1층 등급 테스트 프랜차이즈 주간 랭킹 보상입니다.",
     "For your franchise's grade tests on the 1st floor."},
    {"2층 등급 테스트 프랜차이즈 주간 랭킹 보상입니다.",
     "For your franchise's grade tests on the 2nd floor."},
    {"요리 판매 프랜차이즈 주간 랭킹 보상입니다.", "For the dishes that your franchise has sold."},
};

using Tests = std::map<std::int64_t, std::int64_t>;  // the players' best ones of that week

// A neighbour has one each week, from level 100 on also in their cafe.
std::int64_t testOf(const Tests& tests, const ClubMember& member, int floor, std::int64_t week) {
  if (!member.isNeighbour()) {
    const auto test = tests.find(member.player);
    return test == tests.end() ? 0 : test->second;
  }
  if (floor == 1 && member.level < 100) return 0;
  return member.bestScore * (70 + chance(31, {member.player, week, floor})) / 100 / (floor + 1);
}

std::int64_t resultOf(const Tests& tests, const Club& club, Board board, std::int64_t week) {
  std::int64_t sum = 0;
  if (board != FOOD_SALES) {
    for (const ClubMember& member : club.members) sum += testOf(tests, member, board, week);
  } else {
    if (week == club.week) sum = club.lateSales;
    for (const SalesRun& run : club.sales)
      if (run.isOver && rules::weekOf(run.ends - 1) == week) sum += run.sold();
  }
  return sum;
}

// By a player, or by one who may have been let in by then. Neighbours among themselves have no use for
// prizes.
bool isWatched(const Club& club) {
  return !club.applicants.empty() || !std::ranges::all_of(club.members, &ClubMember::isNeighbour);
}

void payPrizes(Game& game, std::vector<Club>& clubs, std::int64_t week) {
  for (const Board board : {GRADE_TEST, CAFE_GRADE_TEST, FOOD_SALES}) {
    const Tests tests = board == FOOD_SALES ? Tests() : resultsIn(week, game, board, rules::GRADE_CONTEST);
    std::vector<std::pair<std::int64_t, Club*>> places;
    for (Club& club : clubs)
      if (const std::int64_t result = resultOf(tests, club, board, week); result > 0 && club.week <= week)
        places.emplace_back(result, &club);
    std::ranges::stable_sort(places, std::greater(), &std::pair<std::int64_t, Club*>::first);
    for (std::size_t place = 0; place < std::min(places.size(), rules::CLUB_PRIZES.size()); ++place) {
      ClubHouse house(game, *places[place].second);
      const std::string numbers = std::to_string(board) + "," + std::to_string(place);
      house.tell(ClubEvent::WEEKLY_PRIZE, 0, rules::startOfWeek(week + 1), {numbers, numbers});
      house.present(rules::CLUB_PRIZES[place], {LETTERS[board][0], LETTERS[board][1]});
    }
  }
}

// A neighbour may have gone from a club that all players have left to another player's: what is stored
// counts.
bool isStillThere(Game& game, Club& club) {
  if (club.origin != 0) return true;
  std::optional<Club> stored = game.store().club(club.id);
  if (stored) club = *stored;
  return stored.has_value();
}

}  // namespace

void endClubWeeks(Game& game) {
  const std::int64_t now = rules::weekOf(game.now());
  std::vector<Club> clubs = game.store().clubs();
  if (clubs.empty()) return;
  std::int64_t week = std::ranges::min_element(clubs, {}, &Club::week)->week;
  if (week == now) return;
  for (; week < now && std::ranges::any_of(clubs, isWatched); ++week) {
    for (Club& club : clubs) {
      if (!isStillThere(game, club) || club.livedUntil >= rules::startOfWeek(week + 1)) continue;
      ClubLife(game, club).liveUntil(rules::startOfWeek(week + 1));
      // Whoever has come to a player's club can't go to another one.
      if (club.origin == 0) game.store().save(club);
    }
    std::erase_if(clubs, [&](Club& club) { return !isStillThere(game, club); });
    payPrizes(game, clubs, week);
  }
  for (Club& club : clubs) {
    club.week = now;
    club.lateSales = 0;
    game.store().save(club);
  }
}

}  // namespace server
