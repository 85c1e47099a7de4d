/*
 * Answers the request for someone else's restaurant with one friend element. tellRestaurant gets
 * the owner from seenBy, puts the values of the shown layout into that object, and joins values,
 * event dishes, friendship and long texts into one string, which is parsed and copied into the
 * answer. Asking also writes: tellFriendship saves in the visitor what was on offer at that
 * moment.
 */
#include "Classes/cipher/Base64.h"
#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/Values.h"
#include "server/requests/Friendship.h"
#include "server/requests/Layouts.h"
#include "server/requests/People.h"
#include "server/requests/Reputation.h"
#include "server/requests/StandSales.h"

// What a restaurant shows to those who visit it.

namespace server {
namespace {

constexpr const char* VALUES =
    "frId nickName shopNumber level exp socialLevel socialExp specialPoint frShop foodStorageSkin greeting "
    "likeCnt photo iconBg icon profile bestScore foodBankLevel coupon*9";

constexpr const char* TEXTS[] = {"decoInfo",   "foodInfo",  "foodBaseInfo", "cookingInfo",
                                 "serverInfo", "chefInfo",  "cashierInfo",  "upgradeInfo",
                                 "petInfo",    "whaleInfo", "skinInfo"};

// How the two stand to each other, and what the visitor can do there today.
std::string tellFriendship(Exchange& exchange, const Player& owner) {
  Player visitor = asker(exchange);
  // One moment serves both the dish noted below and what toldToFriends writes, so the two can't
  // fall on different sides of a change.
  const std::int64_t now = exchange.game.now();
  const StandSales stand(exchange.game, owner);
  const std::int64_t dish = stand.dish(now);
  // What was offered is paid, even if the dish sells out or a cashier changes clothes meanwhile.
  visitor.set("visited", owner.id());
  visitor.set("visitedDish", dish);
  visitor.set("visitedCashiers", owner.text("cashierInfo"));
  exchange.game.store().save(visitor);

  const Friends friends(exchange.game, visitor.id());
  const bool isFriend = friends.bond(owner.id()) == Bond::FRIEND;
  // A deed is open until the visitor has done it to this owner. Friendship is asked for separately
  // below, since a like needs none.
  const auto isOpen = [&](DeedKind deed) { return !friends.hasDone(deed, owner.id()); };
  // The conditions become 1 or 0. A negative dish closes socialFood even for a friend.
  // socialFoodTouch tells just whether a portion was taken, so a stranger who took none gets 0 for
  // both.
  const std::pair<const char*, std::int64_t> values[] = {
      {"confirm", static_cast<int>(friends.bond(owner.id()))},
      {"block", friends.hasBlocked(owner.id())},
      {"like", owner.id() != visitor.id() && isOpen(LIKE)},
      {"treasure", isFriend && isOpen(CLEARED_PILE)},
      {"cashier", isFriend && isOpen(TIP)},
      {"socialFood", isFriend && isOpen(PORTION) && dish >= 0},
      {"socialFoodTouch", !isOpen(PORTION)},
      {"tipsReceived", friends.tipsFrom(owner.id())},
  };
  std::string told = element("socialCookingInfo", stand.toldToFriends(now));
  for (const auto& [name, value] : values) told += element(name, std::to_string(value));
  return told;
}

void tellRestaurant(Exchange& exchange) {
  // What is set in the owner below is for the answer; nothing here saves it.
  Player owner = seenBy(exchange, exchange.fields.amount("friendId"));
  if (owner.text("decoInfo").empty()) {
    throw Refusal{NOT_POSSIBLE, {"이 매장은 이제 없습니다.", "This restaurant isn't there any more."}};
  }
  // That of the layout which the visitor finds.
  for (const char* name : {"decoInfo", "foodInfo"})
    owner.set(name, std::string(textForFriends(owner, 0, name)));
  owner.set("specialPoint", reputationOf(exchange.game, owner, 0));
  // The club must list the owner before its id replaces frId. Otherwise the owner's own value goes
  // out.
  if (const std::optional<Club> club = exchange.game.store().clubOf(owner.id());
      club && club->find(owner.id()))
    owner.set("frId", club->id);
  // The event's dishes are stored as base64 and go in as the markup that they decode to.
  std::string told = element("userId", std::to_string(owner.id())) + valuesOf(owner, VALUES) +
                     cipher::base64_decode(owner.text("eventFoodList")) + tellFriendship(exchange, owner);
  for (const char* name : TEXTS) told += element(name, owner.text(name));
  pugi::xml_document document;
  // Without the friend root, document_element would give just the first of these siblings.
  document.load_string(("<friend>" + told + "</friend>").c_str());
  exchange.answer.copy(document.document_element());
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {2029, Proof::None, "a restaurant to visit", "", "", "", tellRestaurant},
};

}  // namespace

const Feature features::visits = {.rows = ROWS};

}  // namespace server
