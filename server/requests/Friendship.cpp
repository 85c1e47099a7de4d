/*
 * Decides who may befriend whom and counts what players do for one another, working from one list
 * of deeds. The constructor copies the player's deeds out of the store; queries scan that copy,
 * while note() and remove() change store and copy together. A request is an ASKED deed and its
 * answer is a second one the other way, so there is no separate record of a friendship.
 * followFriends() prunes old deeds and then writes the day's counters into the player.
 */
#include "server/requests/Friendship.h"

#include <algorithm>
#include <ctime>
#include <iterator>
#include <set>

#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Accounts.h"
#include "server/requests/Calendar.h"
#include "server/requests/Neighbours.h"
#include "server/requests/Notes.h"
#include "server/requests/People.h"

namespace server {
namespace {

constexpr int DAYS_OF_TIPS = 4;
const Text LIKED{"좋아요를 눌렀습니다.", "Likes your restaurant."};

[[noreturn]] void refuse(const char* korean, const char* english) {
  throw Refusal{NOT_POSSIBLE, {korean, english}};
}

}  // namespace

Friends::Friends(Game& game, std::int64_t player)
    : m_game(game), m_player(player), m_deeds(game.store().deedsOf(player)) {}

// The pointer leads into m_deeds, so it is good only until note() or remove() changes the vector.
const Deed* Friends::find(DeedKind kind, std::int64_t from, std::int64_t to) const {
  const auto found = std::ranges::find_if(
      m_deeds, [&](const Deed& deed) { return deed.kind == kind && deed.from == from && deed.to == to; });
  return found == m_deeds.end() ? nullptr : &*found;
}

void Friends::note(DeedKind kind, std::int64_t from, std::int64_t to, std::int64_t at) {
  Deed deed{.kind = kind, .from = from, .to = to, .at = at};
  // The kept copy needs the store's id too, since remove() later hands that copy to the store.
  deed.id = m_game.store().add(deed);
  if (kind == LIKE)
    m_game.store().add(Note{.kind = LIKE_NOTE, .from = from, .to = to, .at = at, .text = LIKED});
  m_deeds.push_back(deed);
}

void Friends::remove(DeedKind kind, std::int64_t from, std::int64_t to) {
  if (const Deed* found = find(kind, from, to)) {
    // The store comes first: found points into the vector, and erasing would make it useless.
    m_game.store().remove(*found);
    m_deeds.erase(m_deeds.begin() + (found - m_deeds.data()));
  }
}

// --- Who they are

Bond Friends::bond(std::int64_t other) const {
  // If 7 has asked 9 and got no answer, 9 sees HAS_ASKED for 7, and 7 sees WAS_ASKED for 9.
  const bool asked = find(ASKED, m_player, other) != nullptr;
  if (find(ASKED, other, m_player) != nullptr) return asked ? Bond::FRIEND : Bond::HAS_ASKED;
  return asked ? Bond::WAS_ASKED : Bond::STRANGER;
}

// First collects whom the player asked, then picks askers inside that set (friends) or outside it
// (open requests). If the player asked 2 and 3, and 3 and 4 asked the player, true gives 3 and
// false gives 4.
std::vector<std::int64_t> Friends::whoAsked(bool andWasAsked) const {
  std::set<std::int64_t> wanted;
  for (const Deed& deed : m_deeds)
    if (deed.kind == ASKED && deed.from == m_player) wanted.insert(deed.to);
  std::vector<std::int64_t> players;
  for (const Deed& deed : m_deeds)
    if (deed.kind == ASKED && deed.to == m_player && wanted.contains(deed.from) == andWasAsked)
      players.push_back(deed.from);
  return players;
}

std::vector<std::int64_t> Friends::all() const {
  return whoAsked(true);
}

std::vector<std::int64_t> Friends::asking() const {
  return whoAsked(false);
}

std::vector<std::int64_t> Friends::blocked() const {
  std::vector<std::int64_t> players;
  for (const Deed& deed : m_deeds)
    if (deed.kind == BLOCKED && deed.from == m_player) players.push_back(deed.to);
  return players;
}

std::int64_t Friends::askedAt(std::int64_t other) const {
  const Deed* asked = find(ASKED, m_player, other);
  return asked == nullptr ? 0 : asked->at;
}

// --- Changes

bool Friends::isFull() const {
  return std::ssize(all()) >= m_game.store().load(m_player).number("maxFriend");
}

// A friendship takes a place in both lists, so the other's deeds are loaded too and held against
// their own maxFriend.
void Friends::checkRoom(std::int64_t other) const {
  if (isFull()) refuse("더 이상 친구를 추가할 수 없습니다.", "You have no room for more friends.");
  if (Friends(m_game, other).isFull())
    refuse("상대방의 친구 목록이 가득 찼습니다.", "This player has no room for more friends.");
}

void Friends::ask(std::int64_t other) {
  const bool isThere = m_game.store().load(other).number("deletedAt") == 0;
  // Asking somebody who has already asked counts as the answer, and accept() doesn't look at
  // friendRequest.
  if (isThere && !hasBlocked(other) && bond(other) == Bond::HAS_ASKED) return accept(other);
  checkStranger(other);
  note(ASKED, m_player, other, m_game.now());
}

bool Friends::canAsk(std::int64_t other) const {
  try {
    checkStranger(other);
    return true;
  } catch (const Refusal&) {
    return false;
  }
}

void Friends::checkStranger(std::int64_t other) const {
  const Player asked = m_game.store().load(other);
  if (other == m_player || asked.values().empty() || asked.number("deletedAt") != 0) refuseUnknownPlayer();
  if (hasBlocked(other)) refuse("차단한 플레이어입니다.", "You have blocked this player.");
  switch (bond(other)) {
    case Bond::FRIEND:
      refuse("현재 친구상태입니다.", "You two are already friends.");
    case Bond::WAS_ASKED:
      refuse("이미 친구요청을 보냈습니다.", "You already sent a friend request.");
    case Bond::HAS_ASKED:
    case Bond::STRANGER:
      break;
  }
  // Both reasons give the same answer, so it doesn't tell the player which of them applies.
  if (asked.number("friendRequest") == 0 || find(BLOCKED, other, m_player) != nullptr)
    refuse("친구요청을 받지 않는 플레이어입니다.", "This player takes no friend requests.");
  checkRoom(other);
}

void Friends::accept(std::int64_t other) {
  // The player has asked back meanwhile, in the other's restaurant.
  if (bond(other) == Bond::FRIEND) return;
  if (bond(other) != Bond::HAS_ASKED)
    refuse("친구요청이 이제 없습니다.", "This friend request isn't there any more.");
  checkRoom(other);
  // This second ASKED deed completes the friendship, and week() counts from the later of the two.
  note(ASKED, m_player, other, m_game.now());
}

// Also withdraws or declines a request, since remove() does nothing where there is no such deed.
void Friends::part(std::int64_t other) {
  remove(ASKED, m_player, other);
  remove(ASKED, other, m_player);
}

void Friends::block(std::int64_t other) {
  // Parting comes first, so no request or friendship outlasts the block; unblock() brings neither
  // back.
  part(other);
  if (!hasBlocked(other)) note(BLOCKED, m_player, other, m_game.now());
}

void Friends::unblock(std::int64_t other) {
  remove(BLOCKED, m_player, other);
}

// --- What they do for each other

std::int64_t Friends::midnight(int daysAgo) const {
  std::tm day = localDay(m_game.now());
  // Can fall to 0 or below early in a month, which server::midnight() has to take. A negative
  // daysAgo looks ahead: week() passes -1 for the end of today.
  day.tm_mday -= daysAgo;
  return server::midnight(day);
}

bool Friends::hasDone(DeedKind kind, std::int64_t to) const {
  return std::ranges::any_of(m_deeds, [&, today = midnight(0)](const Deed& deed) {
    return deed.kind == kind && deed.from == m_player && deed.to == to && deed.at >= today;
  });
}

std::int64_t Friends::likesToday() const {
  return std::ranges::count_if(m_deeds, [&, today = midnight(0)](const Deed& deed) {
    return deed.kind == LIKE && deed.from == m_player && deed.at >= today;
  });
}

// Counts players, not deeds: a cleared pile and a tip for 7 and a tip for 8 make 2. Likes don't
// count.
std::int64_t Friends::visitedToday() const {
  const std::int64_t today = midnight(0);
  std::set<std::int64_t> visited;
  for (const Deed& deed : m_deeds) {
    const bool isForFriends = deed.kind == CLEARED_PILE || deed.kind == TIP || deed.kind == PORTION;
    if (isForFriends && deed.from == m_player && deed.at >= today) visited.insert(deed.to);
  }
  return std::ssize(visited);
}

bool Friends::canHelp(std::int64_t other, std::int64_t most) const {
  // With most at 5 and five visited, a sixth is turned away while those five can still get more.
  const bool isBegun = hasDone(CLEARED_PILE, other) || hasDone(TIP, other) || hasDone(PORTION, other);
  return isBegun || visitedToday() < most;
}

std::int64_t Friends::receivedToday(DeedKind kind) const {
  return std::ranges::count_if(m_deeds, [&, today = midnight(0)](const Deed& deed) {
    return deed.kind == kind && deed.to == m_player && deed.at >= today;
  });
}

std::int64_t Friends::tipsFrom(std::int64_t other) const {
  // Today is one of the four days, so the window opens at midnight three days ago.
  return std::ranges::count_if(m_deeds, [&, first = midnight(DAYS_OF_TIPS - 1)](const Deed& deed) {
    return deed.kind == TIP && deed.from == other && deed.to == m_player && deed.at >= first;
  });
}

std::array<int, Friends::DAYS> Friends::week(DeedKind kind, std::int64_t from, std::int64_t to) const {
  std::array<int, DAYS> days;
  days.fill(-1);
  const Deed* asked = find(ASKED, from, to);
  const Deed* askedBack = find(ASKED, to, from);
  if (asked == nullptr || askedBack == nullptr) return days;
  const std::int64_t since = std::max(asked->at, askedBack->at);
  for (int day = 0; day < DAYS; ++day) {
    const std::int64_t begin = midnight(day);
    const std::int64_t end = midnight(day - 1);
    // Days that ended before the friendship keep their -1. Friends since Wednesday noon, seen on
    // Friday: Friday, Thursday and Wednesday get 0 or 1, Tuesday and earlier stay at -1.
    if (end <= since) break;
    days.at(day) = std::ranges::any_of(m_deeds, [&](const Deed& deed) {
      return deed.kind == kind && deed.from == from && deed.to == to && deed.at >= begin && deed.at < end;
    });
  }
  return days;
}

bool canStillReceive(Game& game, const Player& owner, DeedKind kind) {
  return Friends(game, owner.id()).receivedToday(kind) < owner.number("maxFriend");
}

void fillTill(Game& game, Player& owner, std::int64_t tip) {
  // The count is read anew from the store, so a tip noted before this call is in it. Over the
  // limit nothing is earned and nothing refused; saving the owner is left to the caller.
  if (canStillReceive(game, owner, TIP)) owner.earn("cashierGold1", tip);
}

void leaveFriends(Game& game, std::int64_t player) {
  for (const DeedKind kind : {ASKED, BLOCKED}) game.store().removeOf(player, kind);
}

void followFriends(Game& game, Player& player) {
  constexpr std::int64_t week = Friends::DAYS * DAY;
  constexpr std::int64_t threeMonths = 92 * DAY;
  followNeighbours(game, player);
  // ASKED and BLOCKED are left out, since friendships and blocks don't expire. The cut lies seven
  // days before the last midnight and week() goes back six, so it loses no day.
  for (const DeedKind kind : {LIKE, CLEARED_PILE, TIP, PORTION})
    game.store().removeBefore(kind, lastMidnight(game.now()) - week);
  game.store().removeNotesBefore(LIKE_NOTE, game.now() - threeMonths);
  // Built after the neighbours' acts and the pruning, because it copies the deeds when
  // constructed.
  const Friends friends(game, player.id());
  player.set("friendCnt", std::ssize(friends.all()));
  player.set("likePress", friends.likesToday());
  player.set("socialActCnt", friends.visitedToday());
}

}  // namespace server
