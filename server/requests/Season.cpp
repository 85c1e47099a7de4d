/*
 * Runs the monthly season, in which missions give points and points open rewards. Progress lies in
 * the player's "season.*" values, and the missions and rewards in the player's own copy of
 * season.xml. Handlers that need the season go through enter, which first settles an ended month
 * and starts the new one, so they see values and a list that belong together. followSeason turns
 * the "done." counters of a request into mission progress, the claims turn that into points and
 * goods, and seasonAdvantage looks up what a claimed advantage is worth.
 */
#include "server/requests/Season.h"

#include <algorithm>
#include <array>
#include <map>

#include "Classes/rules/Prices.h"
#include "Classes/rules/Season.h"
#include "server/Answer.h"
#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Calendar.h"
#include "server/requests/Presents.h"
#include "server/requests/Skins.h"

namespace server {
namespace {

// --- magic things

void sellMagic(Exchange& exchange) {
  // The kind is an index into MAGIC and is checked before it is used.
  const std::int64_t kind = exchange.fields.amount("idx");
  if (kind >= std::ssize(rules::MAGIC)) refuseDamaged("idx");
  const std::int64_t count = exchange.fields.amount("cnt");
  exchange.player.pay(rules::balanceOf(rules::MAGIC[kind].good), count);
  // The cash comes from the table, not from the request: 3 pieces at 20 each would give 60.
  exchange.player.earn("cash", count * rules::MAGIC[kind].viroru);
}

// --- the season. What a player has reached in it are the values "season.*".

constexpr int MONTHS = 12;
constexpr const char* SEASON_FILE = "season.xml";

// Numbers the months without gaps. tm_year counts from 1900 and tm_mon from 0, so June 2024 is 124
// * 12 + 5 = 1493.
std::int64_t idOf(const std::tm& month) {
  return month.tm_year * MONTHS + month.tm_mon;
}

// A player's month. They keep its missions and rewards as they were when they began it.
class Season {
 public:
  // Takes the number apart again: 1493 / 12 is year 124, and the rest 5 is June. The document is
  // moved in because a pugixml document can't be copied.
  Season(std::int64_t number, pugi::xml_document file) : id(number), m_file(std::move(file)) {
    m_month.tm_year = static_cast<int>(id / MONTHS);
    m_month.tm_mon = static_cast<int>(id % MONTHS);
  }

  const std::int64_t id;

  pugi::xml_node root() const { return m_file.child("season"); }
  std::int64_t day(int number) const { return midnightOf(0, number); }
  // The month's last day is a pause.
  std::int64_t end() const { return midnightOf(1, 0); }
  // The first day of the following month, one day after end().
  std::int64_t nextStart() const { return midnightOf(1, 1); }

  // Each month another one can be won.
  pugi::xml_node skin() const {
    return entryInTurn(root().child("skinList").children("skin"), m_month.tm_mon);
  }

 private:
  // Leaves values out of range for midnight to carry over: in December a month later is tm_mon 12,
  // and day 0 is the last day of the month before. So midnightOf(1, 0) in June is midnight at the
  // start of June 30.
  std::int64_t midnightOf(int monthsLater, int number) const {
    std::tm day = m_month;
    day.tm_mon += monthsLater;
    day.tm_mday = number;
    return midnight(day);
  }

  std::tm m_month{};
  pugi::xml_document m_file;
};

// What a mission of each type counts, from the first one on, by the name that rows earn as "done."
constexpr int FIRST_TYPE = 10;
// The order matters, because a mission's type is its position plus 10: type 12 counts "bikeCnt".
// The 20 names cover the types 10 to 29, and a new one belongs at the end.
constexpr auto COUNTERS = std::to_array<const char*>({
    "cookingCnt",   "togoCnt",      "bikeCnt",         "socialCookingCnt", "togoCnt2",
    "treasureCnt",  "gachaCnt",     "truckCookingCnt", "whaleCnt",         "carCnt",
    "petCnt",       "friendTipCnt", "boatOrderCnt",    "droneOrderCnt",    "cookingCnt2",
    "givenLikeCnt", "questCnt",     "frMissionCnt",    "donationCnt",      "treasureCnt2",
});

std::string counterOf(pugi::xml_node mission) {
  // at() throws for a type outside the table, also for a missing one, which reads as 0.
  return std::string("done.") + COUNTERS.at(mission.attribute("type").as_int() - FIRST_TYPE);
}

// Progress is kept by the mission's id, as in "season.cnt.7".
std::string reached(pugi::xml_node mission) {
  return std::string("season.cnt.") + mission.attribute("id").value();
}

// The element's name is part of the key, so a mission and a reward may share an id when their
// elements are named differently.
std::string claimed(pugi::xml_node entry) {
  return std::string("season.") + entry.name() + "." + entry.attribute("id").value();
}

bool isDone(const Player& player, pugi::xml_node mission) {
  return player.number(reached(mission)) >= mission.attribute("cnt").as_llong();
}

void takePoints(Player& player, pugi::xml_node mission) {
  // The points go to two places: season.point starts at 0 in each season, while done.challengeCnt
  // isn't reset by enter.
  const std::int64_t points = mission.attribute("point").as_int();
  player.earn("season.point", points);
  player.earn("done.challengeCnt", points);
}

bool isReached(const Player& player, pugi::xml_node reward) {
  // Tier 0 is open to everyone, the others need the premium pass. Points are a threshold and
  // aren't spent, so one total can open many rewards.
  const bool isOpen = reward.attribute("tier").as_int() == 0 || player.number("season.premium") == 1;
  return isOpen && player.number("season.point") >= reward.attribute("point").as_int();
}

// The reward type that stands for the month's skin instead of an amount of goods.
constexpr int SKIN = 11;

void giveSkin(Player& player, const Season& season) {
  const pugi::xml_node skin = season.skin();
  giveSkin(player, skin.attribute("category").as_int(), skin.attribute("itemId").as_int(),
           skin.attribute("skinId").as_int());
}

// An advantage isn't owned: it lasts as long as the season, and the game knows it from the list.
rules::Amount goodsOf(pugi::xml_node reward) {
  // A type that isn't goods gives NOTHING. Callers rely on this to tell goods from skins and
  // advantages.
  return {.good = rules::goodOf(&rules::GoodNames::season, reward.attribute("type").as_int()),
          .count = reward.attribute("amount").as_int()};
}

// What the player has reached in a season and not claimed before the next one. Its advantages are over.
void sendRewards(Player& player, const Game& game, const Season& ended) {
  // Missions come first, because their points can still open rewards below: with 90 points, an
  // unclaimed mission worth 20 opens a reward that needs 100.
  for (const pugi::xml_node mission : ended.root().child("challengeList"))
    if (isDone(player, mission) && player.number(claimed(mission)) == 0) takePoints(player, mission);
  // Amounts are added up by kind, so rewards of 5 and 10 diamonds arrive as one present of 15.
  std::map<rules::Good, int> sums;
  for (const pugi::xml_node reward : ended.root().child("rewardList")) {
    if (!isReached(player, reward) || player.number(claimed(reward)) != 0) continue;
    // The skin is that of the ended month, not of the running one.
    if (reward.attribute("type").as_int() == SKIN) giveSkin(player, ended);
    if (const rules::Amount goods = goodsOf(reward); goods.good != rules::NOTHING)
      sums[goods.good] += goods.count;
  }
  for (const auto& [good, count] : sums)
    present(player, game, {good, count}, {.message = {"지난 시즌의 보상", "For the season that has ended"}});
}

// The running season. In a new one the player begins anew.
Season enter(Player& player, Game& game) {
  const std::int64_t running = idOf(localDay(game.now()));
  const std::int64_t before = player.number("season.id");
  // Within the month the player's copy is read, so a change to the common file doesn't reach a
  // season that has begun.
  if (before == running) return {running, keptFile(game, player, SEASON_FILE)};
  // Must come before keepFile and the resets below, since it needs the old month's list, points
  // and claims. 0 means that there was no season before, so nothing is owed.
  if (before != 0) sendRewards(player, game, {before, keptFile(game, player, SEASON_FILE)});
  Season season(running, keepFile(game, player, SEASON_FILE));
  // Moving the number on also keeps the ended season's rewards from being sent again at the next
  // call.
  player.set("season.id", running);
  player.set("season.point", 0);
  player.set("season.premium", 0);
  // Ids can return from month to month. Without the reset, mission 7 would begin with the last
  // season's count and might already be marked as claimed.
  for (const pugi::xml_node list : season.root()) {
    for (const pugi::xml_node entry : list) {
      player.set(reached(entry), 0);
      player.set(claimed(entry), 0);
    }
  }
  return season;
}

void setNumber(pugi::xml_node node, const char* name, std::int64_t value) {
  node.append_attribute(name).set_value(static_cast<long long>(value));
}

// Id 0 stands for no running season, and the start time is that of the next one.
void tellPause(Exchange& exchange, const Season& season) {
  pugi::xml_document document;
  pugi::xml_node about = document.append_child("challenge");
  setNumber(about, "id", 0);
  setNumber(about, "sTime", season.nextStart());
  setNumber(about, "eTime", 0);
  exchange.answer.copy(about);
}

void listSeason(Exchange& exchange) {
  const Season season = enter(exchange.player, exchange.game);
  // The season is entered before this test, so even a list that is asked for in the pause settles
  // an older month.
  if (exchange.game.now() >= season.end()) return tellPause(exchange, season);
  const Player& player = exchange.player;
  pugi::xml_document document;
  // The skin's element becomes the head of the answer, so its own attributes are sent along with
  // the player's standing.
  pugi::xml_node about = document.append_copy(season.skin());
  about.set_name("challenge");
  setNumber(about, "id", season.id);
  setNumber(about, "myPoint", player.number("season.point"));
  setNumber(about, "sTime", season.day(1));
  setNumber(about, "eTime", season.end());
  setNumber(about, "premium", player.number("season.premium"));
  exchange.answer.copy(about);

  for (const char* name : {"challengeList", "rewardList"}) {
    const pugi::xml_node copy = document.append_copy(season.root().child(name));
    // The entries belong to a deep copy made for the answer; the season's own document stays as it
    // was.
    for (pugi::xml_node entry : copy) {
      setNumber(entry, "reward", player.number(claimed(entry)));
      const pugi::xml_attribute day = entry.attribute("day");
      // Only entries with a day get a count and a start; one with day 5 starts at midnight on the
      // 5th. The others just tell whether they were claimed.
      if (!day) continue;
      setNumber(entry, "myCnt", player.number(reached(entry)));
      setNumber(entry, "sTime", season.day(day.as_int()));
    }
    exchange.answer.copy(copy);
  }
}

// --- claims

void claimOnce(Player& player, const std::string& name, bool isReached) {
  // Asked first, so that a second request is told that it is a repetition, whatever the points are
  // now.
  if (player.number(name) != 0) {
    throw Refusal{REPEATED, {"이미 받은 보상입니다.", "You already have this reward."}};
  }
  if (!isReached) {
    throw Refusal{NOT_POSSIBLE, {"아직 받을 수 없는 보상입니다.", "You can't have this reward yet."}};
  }
  // The flag is set before the caller gives anything, so callers must finish their own refusals
  // before they come here.
  player.set(name, 1);
}

// The season that the request means; refuses when the next one has begun. In the pause between them an open
// window still claims what was reached.
Season enterSame(Exchange& exchange) {
  Season season = enter(exchange.player, exchange.game);
  // Compared after enter, so against the month that is running now and not the one the player was
  // last in.
  if (exchange.fields.number("challengeId") != season.id) {
    throw Refusal{NOT_POSSIBLE,
                  {"시즌이 종료되었습니다.\n달성한 보상은 우편함으로 보내 드립니다.",
                   "This season has ended.\nThe rewards that you reached come into your mailbox."}};
  }
  return season;
}

pugi::xml_node claimedEntry(const Exchange& exchange, const Season& season, const char* list,
                            const char* field) {
  const std::string id = std::to_string(exchange.fields.amount(field));
  // The entry is taken from the player's own copy; the request chooses only its id, not its points
  // or amount.
  const pugi::xml_node entry = season.root().child(list).find_child_by_attribute("id", id.c_str());
  if (!entry) refuseDamaged(field);
  return entry;
}

void claimMission(Exchange& exchange) {
  const Season season = enterSame(exchange);
  const pugi::xml_node mission = claimedEntry(exchange, season, "challengeList", "itemId");
  Player& player = exchange.player;
  claimOnce(player, claimed(mission), isDone(player, mission));
  takePoints(player, mission);
}

void claimReward(Exchange& exchange) {
  const Season season = enterSame(exchange);
  const pugi::xml_node reward = claimedEntry(exchange, season, "rewardList", "rewardId");
  Player& player = exchange.player;
  const rules::Amount amount = goodsOf(reward);
  const bool isSkin = reward.attribute("type").as_int() == SKIN;
  // What is neither goods nor a skin is an advantage, which ends with the season. It is refused
  // before claimOnce, so it doesn't become marked as claimed.
  const bool isAdvantage = amount.good == rules::NOTHING && !isSkin;
  if (isAdvantage && exchange.game.now() >= season.end()) {
    throw Refusal{NOT_POSSIBLE,
                  {"시즌이 종료되어 혜택을 받을 수 없습니다.",
                   "This season has ended, and its advantages have ended with it."}};
  }
  claimOnce(player, claimed(reward), isReached(player, reward));

  if (isSkin) giveSkin(player, season);
  // Cash in the request means that the goods are turned into viroru at once instead of being added
  // to the balance.
  const std::int64_t sold = exchange.fields.amount("cash");
  if (sold == 0) return player.earn(amount);
  const auto* magic = std::ranges::find(rules::MAGIC, amount.good, &rules::Magic::good);
  // Allowed only for magic things whose balance has already filled the room, and only for the
  // exact sum: 3 pieces at 20 must show 60. The end of the table is tested first, because the
  // other two conditions read the entry.
  if (magic == std::end(rules::MAGIC) || player.number(rules::balanceOf(amount.good)) < magic->room ||
      sold != std::int64_t{amount.count} * magic->viroru)
    refuseDamaged("cash");
  player.earn("cash", sold);
}

// In the pause it would only buy what is already reached, and the game doesn't offer it.
void buyPremium(Exchange& exchange) {
  const Season season = enterSame(exchange);
  if (exchange.game.now() >= season.end())
    throw Refusal{NOT_POSSIBLE, {"시즌이 종료되었습니다.", "This season has ended."}};
  // There is nothing to reach for the pass, so only a second purchase is refused here.
  claimOnce(exchange.player, "season.premium", true);
  exchange.player.pay(rules::PREMIUM_PASS);
}

// Earns, pays and keeps stay empty, because the amounts depend on the season's list or on other
// tables and the handlers work them out.
constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {10010, Proof::Session, "season", "", "", "", listSeason},
    {10011, Proof::Signed, "claim a reward of the season", "", "", "", claimReward},
    {10012, Proof::Signed, "buy the premium pass", "", "", "", buyPremium},
    {10013, Proof::Signed, "sell magic things", "", "", "", sellMagic},
    {10014, Proof::Signed, "claim a mission of the season", "", "", "", claimMission},
};

}  // namespace

void followSeason(Exchange& exchange, const Player& before) {
  Player& player = exchange.player;
  if (player.number("season.id") == 0) return;  // the player hasn't seen one yet
  const auto counted = [&](pugi::xml_node mission) {
    const std::string counter = counterOf(mission);
    // Only what this request added: a counter that went from 10 to 12 gives 2.
    return player.number(counter) - before.number(counter);
  };
  // Most of the work below is reading the season's list, so a request that changed no "done."
  // value leaves before it.
  const bool isCounted = std::ranges::any_of(
      player.changed(), [](const std::string& name) { return name.starts_with("done."); });
  if (!isCounted) return;
  const Season season = enter(exchange.player, exchange.game);
  for (const pugi::xml_node mission : season.root().child("challengeList")) {
    const std::int64_t count = counted(mission);
    // What is done before a mission's day doesn't count for it, and isn't added later.
    if (count == 0 || exchange.game.now() < season.day(mission.attribute("day").as_int())) continue;
    // Progress stops at the goal: 9 of 10 and 3 more is stored as 10.
    player.set(reached(mission), std::min<std::int64_t>(player.number(reached(mission)) + count,
                                                        mission.attribute("cnt").as_llong()));
  }
}

std::int64_t seasonAdvantage(const Exchange& exchange, SeasonAdvantage type) {
  const std::int64_t running = idOf(localDay(exchange.game.now()));
  // The exchange is constant here, so an old season isn't settled but simply gives no advantage.
  if (exchange.player.number("season.id") != running) return 0;
  const Season season(running, keptFile(exchange.game, exchange.player, SEASON_FILE));
  // Advantages of one type don't add up; with 5 and 10 claimed, 10 holds.
  std::int64_t most = 0;
  for (const pugi::xml_node reward : season.root().child("rewardList"))
    if (reward.attribute("type").as_int() == type && exchange.player.number(claimed(reward)) != 0)
      most = std::max<std::int64_t>(most, reward.attribute("amount").as_llong());
  return most;
}

// The hook moves a player whose season is over into the running one, so the unclaimed rewards are
// sent even if the player doesn't open the season again.
const Feature features::season = {
    .rows = ROWS,
    .atDay =
        [](Player& player, Game& game) {
          const std::int64_t last = player.number("season.id");  // 0: they haven't seen one yet
          if (last != 0 && last != idOf(localDay(game.now()))) enter(player, game);
        },
};

}  // namespace server
