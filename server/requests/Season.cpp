#include "server/requests/Season.h"

#include <algorithm>

#include "Classes/rules/Prices.h"
#include "Classes/rules/Season.h"
#include "server/Answer.h"
#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Calendar.h"
#include "server/requests/Skins.h"

namespace server {
namespace {

// --- magic things

void sellMagic(Exchange& exchange) {
  const std::int64_t kind = exchange.fields.amount("idx");
  if (kind >= std::ssize(rules::MAGIC)) refuseDamaged("idx");
  const std::int64_t count = exchange.fields.amount("cnt");
  exchange.player.pay(rules::balanceOf(rules::MAGIC[kind].good), count);
  exchange.player.earn("cash", count * rules::MAGIC[kind].viroru);
}

// --- the season. What a player has reached in it are the values "season.*".

struct Season {
  std::tm month{};
  std::int64_t id = 0;
  const pugi::xml_document* file = nullptr;

  pugi::xml_node root() const { return file->child("season"); }
  std::int64_t day(int number) const { return midnightOf(0, number); }
  // The month's last day is a pause.
  std::int64_t end() const { return midnightOf(1, 0); }
  std::int64_t nextStart() const { return midnightOf(1, 1); }

  // Each month another one can be won.
  pugi::xml_node skin() const { return entryInTurn(root().child("skinList").children("skin"), month.tm_mon); }

 private:
  std::int64_t midnightOf(int monthsLater, int number) const {
    std::tm day = month;
    day.tm_mon += monthsLater;
    day.tm_mday = number;
    return midnight(day);
  }
};

std::int64_t idOf(const std::tm& month) {
  return month.tm_year * 12 + month.tm_mon;
}

std::string reached(pugi::xml_node mission) {
  return std::string("season.cnt.") + mission.attribute("id").value();
}

std::string claimed(pugi::xml_node entry) {
  return std::string("season.") + entry.name() + "." + entry.attribute("id").value();
}

// The running season. In a new one the player begins anew.
Season enter(Exchange& exchange) {
  Season season;
  season.month = localDay(exchange.game.now());
  season.id = idOf(season.month);
  season.file = &loadPrices(exchange.game.settings(), "season.xml");
  Player& player = exchange.player;
  if (player.number("season.id") == season.id) return season;
  player.set("season.id", season.id);
  player.set("season.point", 0);
  player.set("season.premium", 0);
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

void tellPause(Exchange& exchange, const Season& season) {
  pugi::xml_document document;
  pugi::xml_node about = document.append_child("challenge");
  setNumber(about, "id", 0);
  setNumber(about, "sTime", season.nextStart());
  setNumber(about, "eTime", 0);
  exchange.answer.copy(about);
}

void listSeason(Exchange& exchange) {
  const Season season = enter(exchange);
  if (exchange.game.now() >= season.end()) return tellPause(exchange, season);
  const Player& player = exchange.player;
  pugi::xml_document document;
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
    for (pugi::xml_node entry : copy) {
      setNumber(entry, "reward", player.number(claimed(entry)));
      const pugi::xml_attribute day = entry.attribute("day");
      if (!day) continue;
      setNumber(entry, "myCnt", player.number(reached(entry)));
      setNumber(entry, "sTime", season.day(day.as_int()));
    }
    exchange.answer.copy(copy);
  }
}

// --- claims

void claimOnce(Player& player, const std::string& name, bool isReached) {
  if (player.number(name) != 0) {
    throw Refusal{REPEATED, {"이미 받은 보상입니다.", "You already have this reward."}};
  }
  if (!isReached) {
    throw Refusal{NOT_POSSIBLE, {"아직 받을 수 없는 보상입니다.", "You can't have this reward yet."}};
  }
  player.set(name, 1);
}

// The season that the request means; refuses when the next one has begun. In the pause between them an open
// window still claims what was reached.
Season enterSame(Exchange& exchange) {
  Season season = enter(exchange);
  if (exchange.fields.number("challengeId") != season.id) {
    throw Refusal{NOT_POSSIBLE, {"시즌이 종료되었습니다.", "This season has ended."}};
  }
  return season;
}

pugi::xml_node claimedEntry(const Exchange& exchange, const Season& season, const char* list,
                            const char* field) {
  const std::string id = std::to_string(exchange.fields.amount(field));
  const pugi::xml_node entry = season.root().child(list).find_child_by_attribute("id", id.c_str());
  if (!entry) refuseDamaged(field);
  return entry;
}

void claimMission(Exchange& exchange) {
  const Season season = enterSame(exchange);
  const pugi::xml_node mission = claimedEntry(exchange, season, "challengeList", "itemId");
  Player& player = exchange.player;
  claimOnce(player, claimed(mission), player.number(reached(mission)) >= mission.attribute("cnt").as_llong());
  const std::int64_t point = mission.attribute("point").as_int();
  player.earn("season.point", point);
  player.earn("done.challengeCnt", point);
}

void claimReward(Exchange& exchange) {
  const Season season = enterSame(exchange);
  const pugi::xml_node reward = claimedEntry(exchange, season, "rewardList", "rewardId");
  Player& player = exchange.player;
  const bool isOpen = reward.attribute("tier").as_int() == 0 || player.number("season.premium") == 1;
  claimOnce(player, claimed(reward),
            isOpen && player.number("season.point") >= reward.attribute("point").as_int());

  constexpr int SKIN = 11;
  if (reward.attribute("type").as_int() == SKIN) {
    const pugi::xml_node skin = season.skin();
    giveSkin(player, skin.attribute("category").as_int(), skin.attribute("itemId").as_int(),
             skin.attribute("skinId").as_int());
  }
  // An advantage isn't owned: it lasts as long as the season, and the game knows it from the list.
  const rules::Amount amount{
      .good = rules::goodOf(&rules::GoodNames::season, reward.attribute("type").as_int()),
      .count = reward.attribute("amount").as_int()};
  const std::int64_t sold = exchange.fields.amount("cash");
  if (sold == 0) return player.earn(amount);
  const auto* magic = std::ranges::find(rules::MAGIC, amount.good, &rules::Magic::good);
  if (magic == std::end(rules::MAGIC) || player.number(rules::balanceOf(amount.good)) < magic->room ||
      sold != std::int64_t{amount.count} * magic->viroru)
    refuseDamaged("cash");
  player.earn("cash", sold);
}

void buyPremium(Exchange& exchange) {
  enterSame(exchange);
  claimOnce(exchange.player, "season.premium", true);
  exchange.player.pay(rules::PREMIUM_PASS);
}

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
    const std::string counter = std::string("done.") + mission.attribute("counts").value();
    return player.number(counter) - before.number(counter);
  };
  const bool isCounted = std::ranges::any_of(
      player.changed(), [](const std::string& name) { return name.starts_with("done."); });
  if (!isCounted) return;
  const Season season = enter(exchange);
  for (const pugi::xml_node mission : season.root().child("challengeList")) {
    const std::int64_t count = counted(mission);
    if (count == 0 || exchange.game.now() < season.day(mission.attribute("day").as_int())) continue;
    player.set(reached(mission), std::min<std::int64_t>(player.number(reached(mission)) + count,
                                                        mission.attribute("cnt").as_llong()));
  }
}

std::int64_t seasonAdvantage(const Exchange& exchange, SeasonAdvantage type) {
  if (exchange.player.number("season.id") != idOf(localDay(exchange.game.now()))) return 0;
  const pugi::xml_document& file = loadPrices(exchange.game.settings(), "season.xml");
  std::int64_t most = 0;
  for (const pugi::xml_node reward : file.child("season").child("rewardList"))
    if (reward.attribute("type").as_int() == type && exchange.player.number(claimed(reward)) != 0)
      most = std::max<std::int64_t>(most, reward.attribute("amount").as_llong());
  return most;
}

const Feature features::season = {
    .rows = ROWS,
};

}  // namespace server
