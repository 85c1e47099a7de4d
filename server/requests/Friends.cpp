/*
 * Answers requests about friendships: lists, search and recommendations, asking, accepting,
 * parting and blocking, and the purchase of room for more friends. The lists take the player from
 * asker, gather others in a PlayerList and tell that at the end. What changes something works on
 * the exchange's own player, and friendships themselves change only through Friends. Asking and
 * answering call followNeighbours before they build their Friends.
 */
#include <algorithm>
#include <cstdlib>
#include <map>
#include <utility>
#include <vector>

#include "Classes/rules/Restaurant.h"
#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Friendship.h"
#include "server/requests/HallOfFame.h"
#include "server/requests/Neighbours.h"
#include "server/requests/People.h"
#include "server/requests/Shop.h"
#include "server/requests/StandSales.h"

namespace server {
namespace {

// --- lists

void tellPlayers(Exchange& exchange, const std::vector<std::int64_t>& players) {
  PlayerList list;
  // Whoever comes back without values is left out, so the list told may be shorter than the one
  // given.
  for (const std::int64_t one : players)
    if (const Player player = seenBy(exchange, one); !player.values().empty()) list.add(player);
  list.tell(exchange);
}

// The row has Proof::None, and the player comes from asker, as in the other lists, and not from
// exchange.player.
void listRequests(Exchange& exchange) {
  tellPlayers(exchange, Friends(exchange.game, asker(exchange).id()).asking());
}

void listBlocked(Exchange& exchange) {
  tellPlayers(exchange, Friends(exchange.game, asker(exchange).id()).blocked());
}

void listFriends(Exchange& exchange) {
  constexpr std::int64_t minute = 60;
  const std::int64_t player = asker(exchange).id();
  const std::int64_t now = exchange.game.now();
  const Friends friends(exchange.game, player);
  exchange.answer.add("likePress", friends.likesToday());
  exchange.answer.add("socialActCnt", friends.visitedToday());
  PlayerList list;
  for (const std::int64_t one : friends.all()) {
    const Player other = seenBy(exchange, one);
    if (other.values().empty()) continue;
    const bool hasBought = friends.hasDone(PORTION, one);
    // A stand without a dish on sale answers with a number below zero.
    const bool sells = StandSales(exchange.game, other).dish(now) >= 0;
    // socialCnt runs from 0 to 3, and a bought portion counts only while the stand still sells.
    // With the pile cleared and a portion bought from a stand that has sold out since, it is 1,
    // though socialFoodTouch is still set. The minutes are whole ones: 150 seconds give 2.
    list.add(other, {{"tipsReceived", friends.tipsFrom(one)},
                     {"minute", (now - lastSeen(other, now)) / minute},
                     {"socialFoodTouch", hasBought},
                     {"socialFood", sells},
                     {"socialCnt", friends.hasDone(CLEARED_PILE, one) + friends.hasDone(TIP, one) +
                                       (sells && hasBought)}});
  }
  list.tell(exchange);
}

// By the whole name, in either language, or by the restaurant's number.
void search(Exchange& exchange) {
  const std::int64_t player = asker(exchange).id();
  const Friends friends(exchange.game, player);
  std::vector<std::int64_t> found;
  // One player can match under more than one of these names, so each number is looked up in
  // `found` before it is added. The one who searches is left out.
  for (const char* name : {"nickName", "nickName2", "shopNumber"}) {
    for (const std::int64_t one : exchange.game.store().playersWith(name, exchange.fields.text("nickName")))
      if (one != player && std::ranges::count(found, one) == 0) found.push_back(one);
  }
  PlayerList list;
  for (const std::int64_t one : found) {
    if (const Player other = seenBy(exchange, one); !other.values().empty())
      list.add(other, {{"status", 1},
                       {"confirm", static_cast<int>(friends.bond(one))},
                       {"block", friends.hasBlocked(one)}});
  }
  list.tell(exchange);
}

// --- recommended players, and other lists of those who aren't friends yet

constexpr std::size_t RECOMMENDED = 20;

// Those first for whom `distances` has the least; at the top stands one who takes a request, since the
// tutorial sends the player there. There may be thousands, so only those who are told are read whole.
void recommend(Exchange& exchange, const Player& player, std::map<std::int64_t, std::int64_t> distances) {
  // The player is in the map as well, by level even at distance 0, and would otherwise come up
  // among the nearest.
  distances.erase(player.id());
  // With the distance in front, the pairs sort by distance and then by the player's number: {0,
  // 40} comes before {2, 7}, and that before {2, 12}.
  std::vector<std::pair<std::int64_t, std::int64_t>> others;
  for (const auto& [one, distance] : distances) others.emplace_back(distance, one);
  std::ranges::sort(others);

  const Friends friends(exchange.game, player.id());
  std::vector<std::int64_t> told;
  bool hasOpen = friends.isFull();  // then nobody does, and all would be read in vain
  // Goes on past RECOMMENDED until someone is found who takes a request, so `told` can grow longer
  // than it may stay. If the nearest 25 strangers can't be asked but the 26th can, that one goes
  // to the front, the loop ends, and the cut below leaves it with the nearest 19 behind it.
  for (const auto& [distance, one] : others) {
    if (hasOpen && told.size() >= RECOMMENDED) break;
    if (friends.bond(one) != Bond::STRANGER || friends.hasBlocked(one)) continue;
    // canAsk is called only until the first one is found; after that everybody is simply added in
    // order of distance.
    const bool isFirstOpen = !hasOpen && friends.canAsk(one);
    told.insert(isFirstOpen ? told.begin() : told.end(), one);
    hasOpen = hasOpen || isFirstOpen;
  }
  // The cut takes from the end, so the one who was put in front stays.
  if (told.size() > RECOMMENDED) told.resize(RECOMMENDED);
  PlayerList list;
  std::int64_t rank = 0;
  for (const std::int64_t one : told) list.add(seenBy(exchange, one), {{"rank", ++rank}});
  list.tell(exchange);
}

void listNeighbours(Exchange& exchange) {
  enum Category { LATEST = 5, SAME_LEVEL = 6 };
  const std::int64_t category = exchange.fields.amount("category");
  // Categories that listFamous answers are done here; the switch sees only the rest.
  if (listFamous(exchange, category)) return;
  const Player player = asker(exchange);
  std::map<std::int64_t, std::int64_t> distances;
  switch (category) {
    case LATEST:
      distances = lastSeen(exchange.game);
      // Turns the time of the last visit into the time since then, so that the latest has the
      // least distance and comes first.
      for (auto& [one, seen] : distances) seen = exchange.game.now() - seen;
      break;
    case SAME_LEVEL:
      distances = exchange.game.store().numbers("level", "deletedAt");
      // Levels above and below count alike: for a player of level 12, those of level 10 and 14 are
      // both at distance 2.
      for (auto& [one, level] : distances) level = std::abs(level - player.number("level"));
      break;
    default:
      refuseDamaged("category");
  }
  recommend(exchange, player, std::move(distances));
}

// --- friendships

void askForFriendship(Exchange& exchange) {
  followNeighbours(exchange.game, exchange.player);
  Friends friends(exchange.game, exchange.player.id());
  // One request may hold several lists with several numbers each, and ask is called for every
  // number in turn.
  for (const Fields& list : exchange.fields.elements("friendIdList"))
    for (const std::int64_t other : list.numbers("friendId")) friends.ask(other);
}

// Answers a request, or ends a friendship.
void answerRequest(Exchange& exchange) {
  followNeighbours(exchange.game, exchange.player);
  const std::int64_t other = exchange.fields.amount("friendId");
  Friends friends(exchange.game, exchange.player.id());
  // The order decides where both fields are set: confirm wins over block. With neither at 1, the
  // request is turned down or the friendship ends.
  if (exchange.fields.number("confirm") == 1) {
    friends.accept(other);
  } else if (exchange.fields.number("block") == 1) {
    friends.block(other);
  } else {
    friends.part(other);
  }
}

void unblock(Exchange& exchange) {
  Friends(exchange.game, exchange.player.id()).unblock(exchange.fields.amount("friendId"));
}

void tellWeek(Exchange& exchange) {
  constexpr std::pair<const char*, DeedKind> deeds[] = {
      {"like", LIKE}, {"treasure", CLEARED_PILE}, {"socialFood", PORTION}, {"tips", TIP}};
  const std::int64_t player = asker(exchange).id();
  const std::int64_t other = exchange.fields.amount("friendId");
  const Friends friends(exchange.game, player);
  // Joins the days with commas and puts none before the first, so counts of 0, 2 and 1 begin the
  // text as 0,2,1.
  const auto tell = [&](const std::string& name, const std::array<int, Friends::DAYS>& week) {
    std::string days;
    for (const int day : week) days += (days.empty() ? "" : ",") + std::to_string(day);
    exchange.answer.add(name, days);
  };
  for (const auto& [name, kind] : deeds) {
    // The one who acts is named before the one who receives, as when a deed is noted. So "Get"
    // tells what the other did for the player, and "Give" the reverse.
    tell(name + std::string("Get"), friends.week(kind, other, player));
    tell(name + std::string("Give"), friends.week(kind, player, other));
  }
}

// --- room for more

void raiseFriendLimit(Exchange& exchange) {
  const std::int64_t step = exchange.fields.amount("itemId");
  // Steps are bought in order: the request names the step, and the player's room must be just what
  // that step starts from. A purchase moves the room on to the next step's, so step 1 can follow
  // only when step 0 is done.
  if (exchange.player.number("maxFriend") != rules::roomForFriends(step)) refuseDamaged("itemId");
  const Shop shop(exchange.game, 0, SHOP_DOOR);
  const ShopItem room = shop.item(step);
  // The sale is checked before anything is paid or granted.
  shop.checkSale(exchange.player, room);
  exchange.player.pay(room.price);
  exchange.player.earn("exp", room.exp);
  exchange.player.set("maxFriend", rules::roomForFriends(step + 1));
}

// The room of step 0 is what raiseFriendLimit expects at the first purchase, so both must go by
// the same table. The two times of the neighbours start out equal.
void begin(Player& player, const Game& game) {
  player.set("maxFriend", rules::roomForFriends(0));
  player.set("neighboursSince", game.now());
  player.set("neighboursAt", game.now());
}

// What only tells something has Proof::None, changes to friendships have Proof::Session, and the
// purchase is signed.
constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {2017, Proof::None, "friends", "", "", "", listFriends},
    {2007, Proof::None, "who asks for friendship", "", "", "", listRequests},
    {2009, Proof::None, "blocked players", "", "", "", listBlocked},
    {2002, Proof::None, "search for a player", "", "", "", search},
    {2008, Proof::None, "other players", "", "", "", listNeighbours},
    {2016, Proof::None, "what two friends did this week", "", "", "", tellWeek},
    {2003, Proof::Session, "ask for friendship", "", "", "tutorial", askForFriendship},
    {2004, Proof::Session, "answer a request, or part", "", "", "", answerRequest},
    {2019, Proof::Session, "unblock a player", "", "", "", unblock},
    {13012, Proof::Signed, "room for more friends", "", "", "", raiseFriendLimit},
};

}  // namespace

const Feature features::friends = {
    .rows = ROWS,
    .values = "maxFriend",
    .dayValues = "friendCnt likeCnt likePress socialActCnt",
    .atStart = begin,
};

}  // namespace server
