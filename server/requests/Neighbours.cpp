/*
 * Turns the lines of the data files into stored players, and works out on demand what they have
 * done for one player since the last look. moveNeighboursIn has to run before a Diary is made,
 * because the Diary finds the stored players by the id saved there. followNeighbours hands the
 * Diary the time from the previous look to now; the Diary first plans the deeds with their
 * moments, then carries them out in that order. Moments and choices come from chance, which gets
 * ids, days and times to tell one question from another.
 */
#include "server/requests/Neighbours.h"

#include <algorithm>
#include <map>
#include <vector>

#include "Classes/rules/Clubs.h"
#include "Classes/rules/FoodBank.h"
#include "Classes/rules/Friends.h"
#include "Classes/rules/Skins.h"
#include "server/Catalogue.h"
#include "server/Game.h"
#include "server/Words.h"
#include "server/requests/Accounts.h"
#include "server/requests/Calendar.h"
#include "server/requests/Chance.h"
#include "server/requests/ClubLife.h"
#include "server/requests/Floor.h"
#include "server/requests/Friendship.h"
#include "server/requests/NeighbourHomes.h"
#include "server/requests/NeighbourResults.h"
#include "server/requests/Notes.h"
#include "server/requests/Premises.h"
#include "server/requests/Reputation.h"
#include "server/requests/StandSales.h"

namespace server {
namespace {

constexpr std::int64_t MINUTE = 60;
constexpr const char* ID = "neighbour";
// Holds the editions of the files the neighbour was made from, not a time.
constexpr const char* MOVED_IN = "neighbourSince";

// What a chance is about.
enum Question : int { WHEN, WHETHER, LIKES, NOTES };

// --- who they are

// With what they have won before anybody looked.
void introduceToContests(Player& neighbour, pugi::xml_node line) {
  const int hours = line.attribute("plays").as_int();
  neighbour.set(HOURS_A_DAY, hours);
  for (const int floor : {0, 1}) {
    const std::string score = onFloor(floor, "rankingScore");
    // A score that is already there stays, so moving in again doesn't reset it.
    if (hours == 0 || (floor == 1 && !line.attribute("upstairs")) || !neighbour.text(score).empty()) continue;
    neighbour.set(score, 20 * line.attribute("level").as_int() / (floor + 1));
  }
}

pugi::xml_document loadNeighbours(const Game& game) {
  pugi::xml_document file;
  file.reset(dataFile(game.settings(), "neighbours/neighbours.xml"));
  const pugi::xml_document& newcomers = dataFile(game.settings(), "neighbours/newcomers.xml");
  for (const pugi::xml_node line : newcomers.child("neighbours")) file.child("neighbours").append_copy(line);
  return file;
}

// Runs again for known neighbours when the files change, so whatever is set without a check goes
// back to what the line says. An attribute missing from the line becomes an empty text.
void introduce(Player& neighbour, pugi::xml_node line) {
  const auto set = [&](const char* name, const char* attribute) {
    neighbour.set(name, std::string(line.attribute(attribute).value()));
  };
  set("nickName", "name");
  set("nickName2", "name2");
  set("greeting", "greeting");
  set("greeting2", "greeting2");
  set("level", "level");
  set("bestScore", "score");
  if (line.attribute("upstairs")) neighbour.set("cafe.bestScore", line.attribute("score").as_int() / 2);
  neighbour.set("iconBg", numberAt(line.attribute("emblem").value(), 0));
  neighbour.set("icon", numberAt(line.attribute("emblem").value(), 1));
  const int level = line.attribute("level").as_int();
  // Their clubhouse looks as they like it.
  if (level >= rules::CLUB_FROM_LEVEL)
    neighbour.set("frShop", chance(std::ssize(rules::CLUB_SKINS), {line.attribute("id").as_llong()}));
  neighbour.set("socialLevel", 1 + level / 4);
  neighbour.set("maxFriend", 100);
  neighbour.set("friendRequest", 1);
  neighbour.set("friendStorage", -1);
  // Only a start, 90 for level 30; a number already there survives another move.
  if (neighbour.text("likeCnt").empty()) neighbour.set("likeCnt", 3 * level);
  introduceToContests(neighbour, line);
  if (level >= rules::LEVEL_FOR_FOOD_BANK) neighbour.set("foodBankLevel", level / 100);
}

// --- what they do

struct Neighbour {
  std::int64_t player = 0;
  std::int64_t level = 0;
  std::int64_t answersAfter = 0;  // seconds
  bool saysNo = false;
};

// What one player's neighbours have done from one moment to another, in its order.
class Diary {
 public:
  Diary(Game& game, Player& player, std::int64_t from, std::int64_t until)
      : m_game(game),
        m_player(player),
        m_from(from),
        m_until(until),
        m_friends(game, player.id()),
        m_stand(game, player) {
    const pugi::xml_document file = loadNeighbours(game);
    const std::map<std::string, std::int64_t> players = game.store().playersBy(ID);
    for (const pugi::xml_node line : file.child("neighbours")) {
      if (const auto one = players.find(line.attribute("id").value()); one != players.end())
        m_neighbours.push_back({one->second, line.attribute("level").as_int(),
                                line.attribute("answer").as_int() * MINUTE, line.attribute("no").as_bool()});
    }
  }

  // Planning is finished before the first deed is done, since all three kinds have to be merged by
  // time. Deeds of the same second keep the order in which they were planned: answers, requests,
  // visits.
  void live() {
    planAnswers();
    planRequests();
    planVisits();
    for (const auto& [at, deed] : m_plan) (this->*deed.act)(at, deed.neighbour);
  }

 private:
  using Act = void (Diary::*)(std::int64_t at, const Neighbour& neighbour);
  struct Planned {
    Act act;
    Neighbour neighbour;
  };

  void plan(std::int64_t at, Act act, const Neighbour& neighbour = {}) {
    // The start is left out and the end is included, so a deed on the border of two looks happens
    // once: with looks at 1000 and 2000, one at 1000 belonged to the earlier look and one at 2000
    // belongs to this.
    if (at > m_from && at <= m_until) m_plan.emplace(at, Planned{act, neighbour});
  }

  // Some answer within a minute, all within a day; or later, when the player had no room for them.
  void planAnswers() {
    for (const Neighbour& one : m_neighbours) {
      if (m_friends.bond(one.player) != Bond::WAS_ASKED) continue;
      // An answer that was due before this look but found no room moves to its first second: asked
      // at 5000 with 600 to wait, it is due at 5600, and in a look from 9000 on it comes at 9001.
      plan(std::max(m_friends.askedAt(one.player) + one.answersAfter, m_from + 1), &Diary::answer, one);
    }
  }
  void answer(std::int64_t at, const Neighbour& neighbour) {
    if (neighbour.saysNo) return m_friends.part(neighbour.player);
    // Without room nothing is noted, so the bond stays and the next Diary plans the answer again.
    if (hasRoom()) m_friends.note(ASKED, neighbour.player, m_player.id(), at);
  }

  // Two ask for friendship in the first hour, then one a day.
  void planRequests() {
    const std::int64_t since = m_player.number("neighboursSince");
    for (const std::int64_t minute : {12, 40}) plan(since + minute * MINUTE, &Diary::ask);
    // Begins with the day in which the last look ended, because its request may still be ahead;
    // plan drops it if it isn't. Day 0 has the two fixed ones, hence at least 1. When the last
    // look was two and a half days after since, the loop starts at 2.
    for (std::int64_t day = std::max<std::int64_t>((m_from - since) / DAY, 1); since + day * DAY <= m_until;
         ++day)
      plan(since + day * DAY + chance(DAY / 2, {m_player.id(), day, WHEN}), &Diary::ask);
  }
  // Whoever is nearest in level; but not the same one again whom the player has turned down.
  void ask(std::int64_t at, const Neighbour& /*nobody*/) {
    std::vector<Neighbour> strangers;
    for (const Neighbour& one : m_neighbours)
      if (m_friends.bond(one.player) == Bond::STRANGER && !m_friends.hasBlocked(one.player))
        strangers.push_back(one);
    // Whom the player hasn't answered yet may be a friend soon.
    if (strangers.empty() || m_player.number("friendRequest") == 0 || !hasRoom(m_friends.asking())) return;
    std::ranges::stable_sort(strangers, {}, [level = m_player.number("level")](const Neighbour& one) {
      return std::abs(one.level - level);
    });
    // The count goes up with each request and picks the next place in the sorted list, starting
    // over at its end: with 7 asked and 3 strangers it is 7 % 3 = 1, the second nearest.
    const std::int64_t asked = m_player.number("neighboursAsked");
    m_player.set("neighboursAsked", asked + 1);
    m_friends.note(ASKED, strangers[asked % std::ssize(strangers)].player, m_player.id(), at);
  }

  // Each has their own time of the day to go out.
  void planVisits() {
    // Whom the player hasn't asked can't become a friend meanwhile.
    std::vector<Neighbour> visitors;
    for (const Neighbour& one : m_neighbours)
      if (m_friends.askedAt(one.player) != 0) visitors.push_back(one);
    for (std::int64_t midnight = lastMidnight(m_from); midnight <= m_until;
         midnight = nextMidnight(midnight)) {
      // The day isn't among the arguments of chance, so a neighbour comes to this player at the
      // same time each day.
      for (const Neighbour& one : visitors)
        plan(midnight + chance(DAY, {one.player, m_player.id(), WHEN}), &Diary::visit, one);
    }
  }
  // They take a tip at the till, which brings its owner the same, and buy at the stand.
  void visit(std::int64_t at, const Neighbour& neighbour) {
    // Asked only now, because deeds before this one may have changed the bond since the planning.
    if (m_friends.bond(neighbour.player) != Bond::FRIEND) return;
    // Two friends in three come by each day, and a new player's first one for sure.
    const std::int64_t written = m_player.number("neighboursWrote");
    if (written > 0 && chance(3, {neighbour.player, m_player.id(), at, WHETHER}) == 0) return;
    // 0 means not worked out yet; the level is looked up for the first visitor, and the tip then
    // serves the whole Diary.
    if (m_tip == 0)
      m_tip = rules::tipFromCashier(static_cast<int>(Premises(m_player, 0).level(rules::UPGRADE_CASHIER, 0)));
    m_player.earn("cashierGold1", m_tip);
    note(TIP, at, neighbour);
    if (m_stand.dish(at) >= 0) {
      m_stand.sellPortion(m_player);
      note(PORTION, at, neighbour);
    }
    // The first one who comes by writes a few words, then one in eight.
    if (written == 0 || chance(8, {neighbour.player, m_player.id(), at, NOTES}) == 0)
      write(at, neighbour, written);
    if (chance(8, {neighbour.player, m_player.id(), at, LIKES}) > 0) return;
    m_player.earn("likeCnt", 1);
    m_friends.note(LIKE, neighbour.player, m_player.id(), at);
  }
  // Nobody looks further back than a week.
  void note(DeedKind kind, std::int64_t at, const Neighbour& neighbour) {
    // Only the record is left out for older visits; the tips and sales of a long absence still
    // count.
    if (at > m_until - (Friends::DAYS + 1) * DAY) m_friends.note(kind, neighbour.player, m_player.id(), at);
  }
  // No text comes again before all others have. Who knows none has still been here.
  void write(std::int64_t at, const Neighbour& neighbour, std::int64_t written) {
    const pugi::xml_document& file = dataFile(m_game.settings(), "neighbours/notes.xml");
    // The player's id shifts the start, so that different players don't all begin with the same
    // text; each visit that gets here moves on by one.
    const pugi::xml_node note = entryInTurn(file.child("notes").children("note"), m_player.id() + written);
    m_player.set("neighboursWrote", written + 1);
    if (!note) return;
    m_game.store().add(Note{.kind = PUBLIC_NOTE,
                            .from = neighbour.player,
                            .to = m_player.id(),
                            .at = at,
                            .text = {note.attribute("text").value(), note.attribute("text2").value()}});
  }

  bool hasRoom(const std::vector<std::int64_t>& besides = {}) const {
    // Counts anew at each call, so friends made by earlier deeds take up room. The limit itself is
    // full: 97 friends and 3 pending make 100, which isn't below 100.
    return std::ssize(m_friends.all()) + std::ssize(besides) < m_player.number("maxFriend");
  }

  Game& m_game;
  Player& m_player;
  std::int64_t m_from, m_until;
  Friends m_friends;
  StandSales m_stand;
  std::vector<Neighbour> m_neighbours;
  std::multimap<std::int64_t, Planned> m_plan;
  std::int64_t m_tip = 0;
};

// Twice a day.
std::int64_t neighbourSeen(std::int64_t neighbour, std::int64_t now) {
  std::int64_t seen = 0;
  // The four moments are tried from the oldest on, so the last one that isn't in the future
  // remains. Yesterday is needed for the early hours, when both of today's may still be ahead.
  for (const std::int64_t midnight : {lastMidnight(lastMidnight(now) - 1), lastMidnight(now)}) {
    for (const int visit : {0, 1}) {
      const std::int64_t at = midnight + visit * DAY / 2 + chance(DAY / 2, {neighbour, midnight, visit});
      if (at <= now) seen = at;
    }
  }
  return seen;
}

}  // namespace

bool isNeighbour(const Player& player) {
  return !player.text(ID).empty();
}

std::vector<std::int64_t> neighboursIn(Store& store) {
  std::vector<std::int64_t> neighbours;
  for (const auto& [id, player] : store.playersBy(ID)) neighbours.push_back(player);
  return neighbours;
}

void moveNeighboursIn(Game& game) {
  // One text for the editions of all four files: if one of them changes, no player carries the new
  // text and all neighbours move in again.
  std::string since;
  for (const char* file : {"neighbours.xml", "newcomers.xml", "rooms.xml", "clubs.xml"})
    since += editionOf(game.settings(), std::string("neighbours/") + file) + " ";
  Store& store = game.store();
  if (!store.playersWith(MOVED_IN, since).empty()) return;

  NeighbourHomes homes(game);
  const pugi::xml_document file = loadNeighbours(game);
  for (const pugi::xml_node line : file.child("neighbours")) {
    const std::string id = line.attribute("id").value();
    const std::vector<std::int64_t> known = store.playersWith(ID, id);
    // A known neighbour keeps their player, and with it their id and shop number.
    Player neighbour = store.load(known.empty() ? store.create() : known.front());
    if (known.empty()) neighbour.set("shopNumber", store.highest("shopNumber") + 1);
    neighbour.set(ID, id);
    neighbour.set(MOVED_IN, since);
    introduce(neighbour, line);
    homes.furnish(neighbour, line);
    for (const int floor : {0, 1})
      if (floor == 0 || line.attribute("upstairs"))
        neighbour.set(onFloor(floor, "specialPoint"), reputationOf(game, neighbour, floor));
    store.save(neighbour);
  }
  game.attempt([&game] { foundNeighboursClubs(game); });
}

void followNeighbours(Game& game, Player& player) {
  const std::int64_t now = game.now();
  const std::int64_t from = player.number("neighboursAt");
  if (player.values().empty() || isNeighbour(player) || from == now) return;
  player.set("neighboursAt", now);
  // The first look only starts the clock; requests are counted from this moment, and the next look
  // covers the time after it.
  if (from == 0) return player.set("neighboursSince", now);
  moveNeighboursIn(game);
  Diary(game, player, from, now).live();
}

std::int64_t lastSeen(const Player& player, std::int64_t now) {
  return isNeighbour(player) ? neighbourSeen(player.id(), now) : player.number("heardAt");
}

std::map<std::int64_t, std::int64_t> lastSeen(Game& game) {
  std::map<std::int64_t, std::int64_t> seen = game.store().numbers("heardAt", "deletedAt");
  for (const auto& [id, neighbour] : game.store().playersBy(ID))
    seen[neighbour] = neighbourSeen(neighbour, game.now());
  return seen;
}

}  // namespace server
