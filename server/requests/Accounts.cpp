/*
 * Finds, creates and ends accounts. A deleted account keeps its record: accountOf, and through it
 * ownerOf, still give it out until DAY seconds have passed, and forgetDeletedAccount erases it
 * some time after that. An import ties two records together by `importedBy`, which stands in the
 * imported one and holds the number of the importer. replaceAccount settles that tie as soon as
 * either of them signs in.
 */
#include "server/requests/Accounts.h"

#include <algorithm>
#include <limits>
#include <random>
#include <string_view>
#include <utility>

#include "Classes/rules/Texts.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/Request.h"
#include "server/requests/ClubHouse.h"
#include "server/requests/Friendship.h"
#include "server/requests/Neighbours.h"
#include "server/requests/People.h"

namespace server {
namespace {

void forget(Game& game, std::int64_t account) {
  game.attempt([&game, account] { leaveClub(game, account); });
  leaveFriends(game, account);
  game.store().erase(account);
}

}  // namespace

std::int64_t secondsSinceDeletion(const Player& player, std::int64_t now) {
  const std::int64_t at = player.number("deletedAt");
  // At least 1, because 0 means that it isn't deleted: deleted at 5000 and asked at 5000 gives 1.
  return at == 0 ? 0 : std::max<std::int64_t>(now - at, 1);
}

Player accountOf(Game& game, std::int64_t number) {
  Player player = game.store().load(number);
  // An account that isn't deleted passes with 0. A deleted one passes at 86399 seconds and is an
  // empty Player at 86400.
  return secondsSinceDeletion(player, game.now()) < DAY ? std::move(player) : Player();
}

std::int64_t newAccount(Game& game) {
  // Above all that older servers have counted up to, and with room for neighbours below the end of 32 bits.
  constexpr std::int64_t least = 1'000'001;
  constexpr std::int64_t most = 1'999'999'999;
  std::random_device source;
  std::uniform_int_distribution<std::int64_t> draw(least, most);
  const std::int64_t first = game.settings().firstPlayer;
  // With a first number of 5, the numbers 5, 6, 7 are tried in turn until one is free. Without
  // one, each failure draws anew.
  std::int64_t number = first != 0 ? first : draw(source);
  while (!game.store().create(number)) number = first != 0 ? number + 1 : draw(source);
  return number;
}

std::int64_t onlyPlayer(Store& store) {
  std::int64_t only = 0;
  for (const std::int64_t one :
       store.playersBetween("shopNumber", 1, std::numeric_limits<std::int64_t>::max())) {
    const Player player = store.load(one);
    if (isNeighbour(player) || player.number("deletedAt") != 0) continue;
    // A second match settles it, so 0 stands for nobody as well as for several.
    if (only != 0) return 0;
    only = one;
  }
  return only;
}

std::vector<std::int64_t> everyAccount(Store& store) {
  std::vector<std::int64_t> accounts = store.everyNumber();
  for (const std::int64_t neighbour : neighboursIn(store)) std::erase(accounts, neighbour);
  return accounts;
}

Player ownerOf(Game& game, const char* kind, const std::string& id) {
  constexpr std::size_t longest = 200;  // far above what any service gives
  // removeIds and others store an empty text for an id that is gone, so an empty id must not be
  // looked up.
  if (id.empty()) return {};
  if (id.size() > longest) refuseDamaged(kind);
  // Several records can hold one id, such as that of an account whose day is over. The first that
  // can still be had counts.
  for (const std::int64_t found : game.store().playersWith(kind, id)) {
    Player player = accountOf(game, found);
    if (!player.values().empty()) return player;
  }
  return {};
}

void endDayWithoutSignIn(Player& player, std::int64_t now) {
  const bool canSignIn =
      std::ranges::any_of(SIGN_IN_IDS, [&](const char* id) { return !player.text(id).empty(); });
  // Moved back by a whole day, it fails the test in accountOf at once. Callers change `deletedAt`
  // or the ids first and save the player afterwards.
  if (player.number("deletedAt") != 0 && !canSignIn) player.set("deletedAt", now - DAY);
}

void forgetDeletedAccount(Game& game) {
  for (const std::int64_t one : game.store().playersBetween("deletedAt", 1, game.now() - DAY, 1))
    forget(game, one);
}

void replaceAccount(Game& game, const Request& login, Player& player) {
  Store& store = game.store();
  // Who goes on with the account that was to be replaced has changed their mind.
  for (const std::int64_t one : store.playersWith("importedBy", std::to_string(player.id()))) {
    Player imported = store.load(one);
    imported.set("importedBy", 0);
    store.save(imported);
  }
  // If 7 has imported 9, then 9 holds 7 here. When 9 signs in, 7 is forgotten; had 7 signed in
  // first, the loop above would have untied them.
  const std::int64_t replaced = player.number("importedBy");
  const bool isOtherEdition = login.header().child("forKakao").text().as_int() == 1;
  if (replaced == 0 || isOtherEdition) return;
  forget(game, replaced);
  player.set("importedBy", 0);
  // ownerOfCode wants an end later than now, so the code is used up with this.
  player.set("accountCodeEndTime", 0);
  player.set("kakaoId", "");
}

void checkName(const std::string& name, int shortest) {
  if (rules::isTooLong(name, rules::NAME) || rules::lettersIn(name) < shortest) {
    const std::string from = std::to_string(shortest);
    const std::string to = std::to_string(rules::NAME.longest);
    throw Refusal{NOT_POSSIBLE,
                  {"매니저 이름은 " + from + "글자 이상 " + to + "글자 이하여야 합니다.",
                   "A manager name has " + from + " to " + to + " characters."}};
  }
  checkText("nickName", name, rules::NAME);
}

std::string randomText(std::size_t length) {
  constexpr std::string_view LETTERS = "ABCDEFGHJKLMNPQRSTUVWXYZabcdefghijkmnpqrstuvwxyz23456789";
  std::random_device source;
  // Both ends can be drawn, hence the size less 1.
  std::uniform_int_distribution<std::size_t> pick(0, LETTERS.size() - 1);
  std::string text(length, ' ');
  for (char& letter : text) letter = LETTERS[pick(source)];
  return text;
}

}  // namespace server
