/*
 * Handles the requests about a club's missions and adds to the running one what other requests
 * have brought a player. A handler loads the club into a local copy, so a change lasts only when
 * the handler saves it. A run is started, gathers scores through followClub while it isn't over,
 * and pays out through claimReward once it is. The latest run stands at the back of the club's
 * missions, and both starting and scoring look only there. ROWS ties the handlers to their
 * opcodes.
 */
#include "server/requests/ClubMissions.h"

#include <algorithm>
#include <iterator>
#include <set>

#include "Classes/rules/Clubs.h"
#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/Request.h"
#include "server/requests/ClubLife.h"
#include "server/requests/ClubSales.h"
#include "server/requests/Clubs.h"

// The club's missions, which its members do together.

namespace server {
namespace {

// --- What counts

struct Counted {
  // The name has to be spelled as Player::changed() reports it, or the change isn't noticed.
  const char* counter;
  rules::ClubMission mission;
};
// followClub uses the table twice: to see whether a changed value matters at all, and to find the
// counter of the running mission. A mission without a row here never gets a score.
constexpr Counted COUNTED[] = {
    {"done.treasureCnt", rules::CLEAN_UPS},   {"done.togoCnt", rules::TAKEOUT_GUESTS},
    {"done.bikeCnt", rules::BIKE_DELIVERIES}, {"done.boatOrderCnt", rules::BOAT_ORDERS},
    {"done.petCnt", rules::STREET_PETS},      {"done.truckCookingCnt", rules::TRUCK_DISHES},
    {"done.testScore", rules::GRADE_SCORE},
};

// Works with the difference that the request has made: 12 before and 15 after add 3 to the score.
// For GRADE_SCORE the difference competes with the best so far instead: with 80 reached, 75 leaves
// 80 and 90 replaces it.
void count(const Counted& counted, const Player& before, const Player& player, MissionScore& own) {
  const std::int64_t number = player.number(counted.counter) - before.number(counted.counter);
  // Of all tests the best one counts.
  own.score = counted.mission == rules::GRADE_SCORE ? std::max(own.score, number) : own.score + number;
}

// --- What the game is told

std::string rowOf(const MissionRun& run, std::int64_t player) {
  // Null for somebody who isn't among the run's scores. The fields about their own part then have
  // to fall back to 0 and false.
  const MissionScore* own = run.find(player);
  return "<frMissionInfo>" +
         elements({{"missionNo", run.mission},
                   {"missionId", run.id},
                   {"score", run.score()},
                   {"creTime", run.began},
                   {"endTime", run.ends},
                   {"inMission", own != nullptr},
                   {"myScore", own == nullptr ? 0 : own->score},
                   {"reward", own != nullptr && own->isPaid},
                   {"joinCnt", run.scorers()},
                   {"memberCnt", std::ssize(run.scores)}}) +
         "</frMissionInfo>";
}

// The latest first: the game reckons from it which one can be next.
void listMissions(Exchange& exchange) {
  Club club = ownClub(exchange);
  std::string rows;
  std::set<std::int64_t> told;
  // Only the latest run of each mission gets a row, as insert fails for a number that was told
  // already: runs of missions 1, 2 and 1, oldest first, give the second run of 1 and then that of
  // 2.
  for (auto run = club.missions.rbegin(); run != club.missions.rend(); ++run)
    if (told.insert(run->mission).second) rows += rowOf(*run, exchange.player.id());
  exchange.answer.add("nextMissionNo", ClubLife(exchange.game, club).nextMission());
  exchange.answer.addList("frMissionList", rows);
}

// The reference points into the given club, which has to outlive it. A change made through it is
// stored only when that club is saved.
MissionRun& runOf(Club& club, std::int64_t id) {
  const auto found = std::ranges::find(club.missions, id, &MissionRun::id);
  if (found == club.missions.end())
    throw Refusal{NOT_POSSIBLE, {"이 미션은 이제 없습니다.", "This mission isn't there any more."}};
  return *found;
}

// Who has scored, the best first: nobody yet in a mission that the club hasn't done.
void listScores(Exchange& exchange) {
  Club club = ownClub(exchange);
  const std::int64_t asked = exchange.fields.amount("frMissionId");
  MissionRun run = asked == 0 ? MissionRun{} : runOf(club, asked);
  // The run is a copy, so the club keeps its own order. Members with equal scores stay in their
  // stored order and don't share a rank: 50, 50 and 30 are ranked 1, 2 and 3.
  std::ranges::stable_sort(run.scores, std::greater(), &MissionScore::score);
  exchange.answer.add("joinCnt", run.scorers());
  std::string rows;
  std::int64_t rank = 0;
  for (const MissionScore& one : run.scores)
    if (one.score > 0)
      rows += tellPerson(exchange, one.player,
                         {{"frId", club.id}, {"status", 1}, {"score", one.score}, {"rank", ++rank}});
  exchange.answer.addList("frUserList", rows);
}

// --- What members do

void startMission(Exchange& exchange) {
  Club club = ownClub(exchange, CO_CEO);
  ClubLife life(exchange.game, club);
  const std::int64_t duration = exchange.fields.amount("missionTime");
  // The request sends an index into MISSION_TIMES, not a time, so a value equal to the size is
  // already too large.
  if (duration >= std::ssize(rules::MISSION_TIMES)) refuseDamaged("missionTime");
  // This is a warning and not a refusal, because the answer goes on below with the data of the run
  // that is under way. Either branch leaves a last run for back() to find.
  if (!club.missions.empty() && !club.missions.back().isOver) {
    exchange.answer.warn(MISSION_RUNS, exchange.request.isKorean() ? "이미 미션이 진행중입니다."
                                                                   : "A mission is running already.");
  } else {
    // Another one may have run since the player was shown which is next.
    if (exchange.fields.amount("missionNo") != life.nextMission())
      throw Refusal{NOT_POSSIBLE, {"이제 다른 미션 차례입니다.", "It is another mission's turn now."}};
    life.startMission(life.nextMission(), rules::MISSION_TIMES.at(duration), exchange.player.id());
    exchange.game.store().save(club);
  }
  const MissionRun& run = club.missions.back();
  exchange.answer.add("missionId", run.id);
  exchange.answer.add("memberCnt", std::ssize(run.scores));
  exchange.answer.add("creTime", run.began);
  exchange.answer.add("endTime", run.ends);
}

// The gold is that for the club's level that the game shows.
void claimReward(Exchange& exchange) {
  Club club = ownClub(exchange);
  MissionRun& run = runOf(club, exchange.fields.amount("missionId"));
  const auto own = std::ranges::find(run.scores, exchange.player.id(), &MissionScore::player);
  const int levels = run.levels();
  // The order of the conditions matters: own may be the end of the list and must not be read then.
  // claimOnce throws in that case, so the lines below can rely on own. It also marks the score as
  // paid, which lasts only through the save at the end.
  claimOnce(own != run.scores.end() && own->score > 0 && levels > 0, run, own);
  const auto scorers = static_cast<int>(run.scorers());
  const int bonus = rules::missionBonus(static_cast<int>(run.mission), static_cast<int>(own->score), scorers);
  const auto clubLevel = static_cast<int>(club.find(exchange.player.id())->clubLevel);
  // One diamond for each level that the club has reached, and the bonus on top: 3 levels and a
  // bonus of 2 bring 5.
  exchange.player.earn("diamond", levels + bonus);
  exchange.player.earn("gold", rules::missionGold(scorers, clubLevel));
  exchange.player.earn("done.frMissionCnt", 1);
  exchange.game.store().save(club);
}

// One handler for two settings: choice is the field of the club to set, and event is what the
// members are told. Any value other than 1 switches the setting off.
template <bool Club::*choice, ClubEvent event>
void chooseAutoStart(Exchange& exchange) {
  Club club = ownClub(exchange, CEO);
  club.*choice = exchange.fields.amount("autoStart") == 1;
  // A bool becomes "1" or "0" here, so the same text does for both languages.
  const std::string told = std::to_string(club.*choice);
  ClubHouse(exchange.game, club).tell(event, exchange.player.id(), exchange.game.now(), {told, told});
  exchange.game.store().save(club);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {7032, Proof::Session, "a club's missions", "", "", "", listMissions},
    {7034, Proof::Session, "who has scored in a mission", "", "", "", listScores},
    {7031, Proof::Session, "start a club mission", "", "", "", startMission},
    {7033, Proof::Session, "claim a club mission's reward", "", "", "", claimReward},
    {7004, Proof::Session, "whether club missions start by themselves", "", "", "",
     chooseAutoStart<&Club::startsMissions, ClubEvent::MISSIONS_BY_SELF>},
    {7005, Proof::Session, "whether sales missions start by themselves", "", "", "",
     chooseAutoStart<&Club::startsSales, ClubEvent::SALES_BY_SELF>},
};

}  // namespace

// Has to run after the request has changed the player, since scores come from comparing with
// before. It returns before loading the club if no counter has changed and nothing was sold.
void followClub(Exchange& exchange, const Player& before) {
  const Player& player = exchange.player;
  const bool isCounted = std::ranges::any_of(player.changed(), [](const std::string& name) {
    return std::ranges::find(COUNTED, name, &Counted::counter) != std::end(COUNTED);
  });
  // The sum only tells whether there is a report of sales. How much of which dish was sold is read
  // from another field in countClubSales.
  const bool hasSold = exchange.fields.amount("foodSellCntSum") > 0;
  if (!isCounted && !hasSold) return;
  std::optional<Club> club = clubOf(exchange.game, player.id());
  if (!club || club->find(player.id()) == nullptr) return;
  if (isCounted && !club->missions.empty() && !club->missions.back().isOver) {
    MissionRun& run = club->missions.back();
    // A member who isn't in the run's list gains nothing from it.
    const auto own = std::ranges::find(run.scores, player.id(), &MissionScore::player);
    for (const Counted& one : COUNTED)
      if (own != run.scores.end() && one.mission == run.mission) count(one, before, player, *own);
  }
  // countClubSales changes only the club that it is given, so the one save below stores both kinds
  // of missions.
  if (hasSold) countClubSales(exchange, before, *club);
  exchange.game.store().save(*club);
}

const Feature features::clubMissions = {.rows = ROWS};

}  // namespace server
