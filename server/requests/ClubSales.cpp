/*
 * Starts sales missions, tells of them, counts what members sell and pays each seller once. A run
 * names one dish for each line and keeps two counts for each member: portions that have left the
 * table are added to served, and a report of what guests got moves them from served to sold.
 * Ranks, stars and rewards come from sold alone. The handlers save their own club, while
 * countClubSales leaves that to its caller, followClub, which has loaded the club.
 */
#include "server/requests/ClubSales.h"

#include <algorithm>
#include <sstream>
#include <tuple>

#include "Classes/rules/Clubs.h"
#include "Classes/rules/Week.h"
#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/ClubLife.h"
#include "server/requests/ClubMissions.h"
#include "server/requests/Clubs.h"
#include "server/requests/People.h"

// Sales missions: the club sells as much as it can of nine dishes, one of each line of the kitchen.

namespace server {
namespace {

// --- What counts

// As the game writes them: ten dishes for each line.
DishCounts countsIn(const std::string& report, const DishCounts& dishes) {
  // Takes from each line of the report the number at the place of that line's dish: for dish 2,
  // "5,0,7,1" gives 7. Lines are split at slashes and numbers at commas. Whatever is missing,
  // negative or not a number counts as 0.
  DishCounts counts{};
  std::istringstream lines(report);
  std::string line;
  for (int i = 0; i < SALES_DISHES && std::getline(lines, line, '/'); ++i) {
    std::istringstream numbers(line);
    std::string number;
    for (std::int64_t dish = 0; dish <= dishes.at(i) && std::getline(numbers, number, ','); ++dish)
      counts.at(i) = dish == dishes.at(i) ? std::max(std::atoll(number.c_str()), 0LL) : 0;
  }
  return counts;
}

// --- What the game is told

std::string join(const DishCounts& counts) {
  std::string text;
  for (const std::int64_t count : counts) text += (text.empty() ? "" : ",") + std::to_string(count);
  return text;
}

// Unlike other people in lists, their values are attributes.
std::string rowOf(const Exchange& exchange, const Club& club, const SalesScore& score, std::int64_t rank) {
  const Player seller = seenBy(exchange, score.player);
  // Somebody without values gets no row, but tellRun has used up their rank by then, so the next
  // one keeps their own: the list may go from 1 to 3.
  if (seller.values().empty()) return "";
  pugi::xml_document document;
  pugi::xml_node row = document.append_child("detail");
  const auto set = [&](const char* name, const std::string& value) {
    row.append_attribute(name).set_value(value.c_str());
  };
  set("uId", std::to_string(score.player));
  set("frId", std::to_string(club.id));
  for (const char* name : {"shopNumber", "level", "photo", "iconBg", "icon", "profile", "bestScore"})
    set(name, seller.text(name));
  set("status", "1");
  set("score", std::to_string(score.sum()));
  set("rank", std::to_string(rank));
  set("cnt", join(score.sold));
  row.append_child("nickname").text().set(seller.text("nickName").c_str());
  // Printing through pugixml escapes what players have written, such as a nickname with an
  // ampersand. The raw format adds no indentation or line breaks, so the row can be joined to the
  // others as it is.
  std::ostringstream text;
  document.print(text, "", pugi::format_raw);
  return text.str();
}

// Also of who has sold nothing: the game would call them to a reward that isn't there.
bool isSettled(const SalesRun& run, const SalesScore* own, std::int64_t now) {
  // For a seller this stays false until they have claimed. While the mission goes on, a sum of 0
  // isn't final, so it settles nothing before run.ends.
  if (own != nullptr && own->isPaid) return true;
  return now >= run.ends && (own == nullptr || own->sum() == 0);
}

// The run is null if the club has never had one, and its values are then told as 0. The player has
// to be a member, as their entry in the club is read without a check.
void tellRun(Exchange& exchange, Club& club, const SalesRun* run, bool withMembers) {
  exchange.answer.add("startTime", ClubLife(exchange.game, club).nextSalesByItself());
  const std::int64_t player = exchange.player.id();
  const SalesScore* own = run == nullptr ? nullptr : run->find(player);
  const std::string told = elements({{"warCnt", std::ssize(club.sales)},
                                     {"warId", run == nullptr ? 0 : run->id},
                                     {"startTime", run == nullptr ? 0 : run->began},
                                     {"endTime", run == nullptr ? 0 : run->ends},
                                     {"joinTime", club.find(player)->since},
                                     {"reward", run != nullptr && isSettled(*run, own, exchange.game.now())},
                                     {"fId", join(run == nullptr ? DishCounts{} : run->dishes)}});
  std::string members;
  if (run != nullptr && withMembers) {
    // Sorted as a copy: the run belongs to the club, whose own order of scores isn't to change for
    // the sake of a list.
    std::vector<SalesScore> scores = run->scores;
    std::ranges::stable_sort(scores, std::greater(), &SalesScore::sum);
    std::int64_t rank = 0;
    for (const SalesScore& one : scores) members += rowOf(exchange, club, one, ++rank);
  }
  exchange.answer.addList("warInfo", told + "<detailList>" + members + "</detailList>");
}

SalesRun& runOf(Club& club, std::int64_t id) {
  const auto found = std::ranges::find(club.sales, id, &SalesRun::id);
  if (found == club.sales.end())
    throw Refusal{NOT_POSSIBLE, {"이 미션은 이제 없습니다.", "This mission isn't there any more."}};
  return *found;
}

// The current one for 0, which there may not have been.
void showSales(Exchange& exchange) {
  Club club = ownClub(exchange);
  const std::int64_t id = exchange.fields.amount("warId");
  // This is the last run whether or not it is over, so members still see the result until another
  // one starts.
  const SalesRun* latest = club.sales.empty() ? nullptr : &club.sales.back();
  // runOf is asked only for an id other than 0, and an unknown one ends the request with its
  // refusal.
  tellRun(exchange, club, id == 0 ? latest : &runOf(club, id), exchange.fields.amount("detail") == 1);
}

// Those that are over, the latest first.
void listSales(Exchange& exchange) {
  const Club club = ownClub(exchange);
  std::string rows;
  for (auto run = club.sales.rbegin(); run != club.sales.rend(); ++run) {
    // A run that is still going on is left out, as its numbers may change.
    if (!run->isOver) continue;
    rows += "<warInfo>" +
            elements({{"warId", run->id},
                      {"cnt", run->sold()},
                      {"star", run->stars()},
                      {"user", run->sellers()},
                      {"endTime", run->ends}}) +
            "</warInfo>";
  }
  exchange.answer.addList("warList", rows);
}

// --- What members do

void startSales(Exchange& exchange) {
  Club club = ownClub(exchange, CO_CEO);
  ClubLife life(exchange.game, club);
  const std::int64_t duration = exchange.fields.amount("missionTime");
  // As with other missions, the request sends an index into the table of times. All checks come
  // before startSales, so a refused request has changed nothing in the club.
  if (duration >= std::ssize(rules::SALES_MISSION_TIMES)) refuseDamaged("missionTime");
  if (std::ssize(club.members) < rules::MEMBERS_TO_SELL)
    throw Refusal{NOT_POSSIBLE, {"회원이 부족합니다.", "Your franchise needs more members."}};
  if (!club.sales.empty() && !club.sales.back().isOver)
    throw Refusal{NOT_POSSIBLE, {"이미 미션이 진행중입니다.", "A mission is running already."}};
  // nextSales is the earliest moment allowed, so a start at exactly that time goes through.
  if (life.nextSales() > exchange.game.now())
    throw Refusal{NOT_POSSIBLE,
                  {"아직 미션을 시작할 수 없습니다.", "The next mission can't be started yet."}};
  life.startSales(rules::SALES_MISSION_TIMES.at(duration), exchange.player.id());
  tellRun(exchange, club, &club.sales.back(), true);
  exchange.game.store().save(club);
}

// What the player was shown. Others may have sold more since; once all have reported, the rest comes by mail.
void claimReward(Exchange& exchange) {
  Club club = ownClub(exchange);
  SalesRun& run = runOf(club, exchange.fields.amount("warId"));
  const auto own = std::ranges::find(run.scores, exchange.player.id(), &SalesScore::player);
  // Throws unless the run is over and the member has sold something and hasn't been paid. Only
  // after it may own be read without a check.
  claimOnce(own != run.scores.end() && own->sum() > 0, run, own);
  const rules::SalesReward reward = rules::salesReward(static_cast<int>(own->sum()), run.stars());
  // The last part of each tuple is a reference, so assigning to paid in the loop writes into the
  // member's score. That keeps a record of how much they got, which is saved with the club.
  const std::tuple<const char*, rules::SalesReward::Part, std::int64_t&> parts[] = {
      {"gold", reward.gold, own->gold},
      {"cash", reward.viroru, own->viroru},
      {"diamond", reward.diamonds, own->diamonds}};
  for (const auto& [balance, part, paid] : parts) {
    // The player gets the amount they ask for, up to what is due now: if that is 120, then 100 is
    // paid and noted as 100, while 130 is refused.
    paid = exchange.fields.amount(balance);
    if (paid > part.sum()) refuseDamaged(balance);
    exchange.player.earn(balance, paid);
  }
  exchange.player.earn("done.frWarCnt", 1);
  exchange.game.store().save(club);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {7045, Proof::Session, "a club's sales mission", "", "", "", showSales},
    {7048, Proof::Session, "past sales missions", "", "", "", listSales},
    {7046, Proof::Session, "start a sales mission", "", "", "", startSales},
    {7047, Proof::Session, "claim a sales mission's reward", "", "", "", claimReward},
};

}  // namespace

// Guests get their dish a while after it has left the table, so what is left over counts for the next report.
// Of an absence only the part within the mission counts.
void countClubSales(const Exchange& exchange, const Player& known, Club& club) {
  if (club.sales.empty()) return;
  SalesRun& run = club.sales.back();
  const auto own = std::ranges::find(run.scores, exchange.player.id(), &SalesScore::player);
  const std::int64_t now = exchange.game.now();
  // Taking at least one second keeps now - from above 0, as it is the divisor below.
  const std::int64_t from = std::min(known.number("seenAt"), now - 1);
  // The overlap of the time since the player was last seen with the run: from 1000 to 1600, with a
  // run that began at 1300 and ends at 5000, it is 300. A report that comes after the end still
  // counts for its part before it, which is why isOver isn't asked.
  const std::int64_t within = std::min(now, run.ends) - std::max(from, run.began);
  if (own == run.scores.end() || within <= 0) return;
  for (const auto& [dish, portions] : exchange.things.gone(Thing::DISH)) {
    const auto [floor, line, id, _] = dish.id;
    // Only dishes of floor 0 count, and only the one that the run has chosen for that line.
    if (floor == 0 && line < SALES_DISHES && run.dishes.at(line) == id) own->served.at(line) += portions;
  }
  const DishCounts told = countsIn(exchange.fields.text("foodSellCnt"), run.dishes);
  // Taken before the loop, so that the difference afterwards is what this report adds: 40 before
  // and 46 after make 6.
  const std::int64_t before = own->sum();
  for (int line = 0; line < SALES_DISHES; ++line) {
    // No more can be sold than was served: of 5 served, a report of 8 counts 5, and one of 3
    // leaves 2 for the next.
    const std::int64_t sold = std::min(told.at(line), own->served.at(line));
    own->served.at(line) -= sold;
    // Served loses the whole number above, while sold gains only the share within the run: 30
    // portions over 600 seconds, 300 of them within, add 15. Multiplying first matters, as the
    // integer division would otherwise give 0 for any share below the whole.
    own->sold.at(line) += sold * within / (now - from);
  }
  // The prizes for the week in which the mission ended have been given.
  if (rules::weekOf(run.ends - 1) < club.week) club.lateSales += own->sum() - before;
}

const Feature features::clubSales = {.rows = ROWS};

}  // namespace server
