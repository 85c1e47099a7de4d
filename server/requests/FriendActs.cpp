/*
 * Carries out a like, a cleared pile, a tip or a bought portion at somebody else's restaurant.
 * Both requests run through one function, which loads the owner, checks that the deed is allowed
 * and new today, grants what it yields, notes it and rewards the visitor. Two players are at work
 * in each request: the visitor belongs to the exchange, while the owner is loaded here and has to
 * be saved at the end.
 */
#include <algorithm>

#include "Classes/rules/Costumes.h"
#include "Classes/rules/Friends.h"
#include "Classes/rules/Pets.h"
#include "Classes/rules/Restaurant.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Boat.h"
#include "server/requests/Friendship.h"
#include "server/requests/People.h"
#include "server/requests/Pets.h"
#include "server/requests/Premises.h"
#include "server/requests/Prizes.h"
#include "server/requests/SideDishes.h"
#include "server/requests/StandSales.h"

// What a visitor does for the owner of a restaurant, each of it once a day.

namespace server {
namespace {

// The social level is required for a paid like, too. Paying lifts only the daily allowance, which
// follows from maxFriend, the room for friends, and not from how many friends there are.
void checkLike(const Exchange& exchange, const Friends& friends, bool isFree) {
  const Player& player = exchange.player;
  if (player.number("socialLevel") < rules::LIKES_FROM_SOCIAL_LEVEL) {
    throw Refusal{NOT_POSSIBLE,
                  {"좋아요는 소셜 레벨 3부터 할 수 있습니다.", "'Like' takes a social level of at least 3."}};
  }
  if (isFree && friends.likesToday() >= rules::likesADay(static_cast<int>(player.number("maxFriend")))) {
    throw Refusal{NOT_POSSIBLE, {"오늘의 좋아요를 모두 사용했습니다.", "You have no more likes today."}};
  }
}

void checkFriend(const Exchange& exchange, const Friends& friends, std::int64_t owner) {
  if (friends.bond(owner) != Bond::FRIEND) {
    throw Refusal{NOT_POSSIBLE, {"친구만 할 수 있습니다.", "Only friends can do this."}};
  }
  if (!friends.canHelp(owner, exchange.player.number("maxFriend"))) {
    throw Refusal{NOT_POSSIBLE, {"오늘의 소셜 활동을 모두 했습니다.", "That is enough for today."}};
  }
}

// The game knows whether the season's theme runs.
bool isDressedForSeason(const Player& player, const char* cashierInfo, std::int64_t cashier) {
  // The caller names the text to read: the owner's cashierInfo, or the visitor's visitedCashiers,
  // which is read in the same form.
  const Records cashiers(player, cashierInfo, "ci", "c");
  // The cashier is matched by number, and the three parts of the costume are judged together as
  // one set. If no record matches, the answer is false and the tip stays without its extra.
  return std::ranges::any_of(cashiers.all(), [cashier](pugi::xml_node one) {
    const auto wears = [one](const char* part) { return one.attribute(part).as_llong(); };
    return wears("i") == cashier && rules::costumeSet(wears("b"), wears("h"), wears("a")) >= rules::GHOST_SET;
  });
}

void takeTip(Exchange& exchange, Player& owner) {
  const std::int64_t cashier = exchange.fields.amount("cashierId");
  const std::int64_t training = Premises(owner, 0).level(rules::UPGRADE_CASHIER, cashier);
  // The owner may have changed the cashier's clothes since the visitor came in. So those noted for
  // the visit count as well, but only while `visited` still names this owner.
  const bool isDressed = isDressedForSeason(owner, "cashierInfo", cashier) ||
                         (exchange.player.number("visited") == owner.id() &&
                          isDressedForSeason(exchange.player, "visitedCashiers", cashier));
  const int more = isDressed ? rules::TIP_IN_SEASONAL_CLOTHES : 0;
  drawAmount(exchange, rules::GOLD, rules::tipFromCashier(static_cast<int>(training)) + more);
  fillTill(exchange.game, owner, exchange.fields.amount("gold"));
  exchange.player.earn("done.friendTipCnt", 1);
}

void clearPile(Exchange& exchange, const Player& owner) {
  const bool needsPart = needsBoatPart(exchange.player, exchange.fields.amount("boatItem"));
  const std::int64_t things = drawRecipePiece(exchange) + drawPart(exchange, rules::BOAT_PART, needsPart) +
                              drawAmount(exchange, rules::VIRORU, 1) +
                              drawAmount(exchange, rules::LOTTERY_TICKET, 1) + drawSideDishes(exchange, 1, 0);
  // A pile holds one thing at most, whichever of the five draws it came from.
  if (things > 1) refuseDamaged("treasure");
  // The grade is the owner's, so the gold depends on the restaurant visited and not on the
  // visitor.
  const int grade = gradeOf(exchange.game, owner.number("bestScore"));
  // Gold takes the place of a thing: with one found the factor is 0, with none it is 1. The check
  // above keeps it from falling below zero.
  drawAmount(exchange, rules::GOLD, (1 - things) * rules::goldOfTreasure(grade));
}

// The dish may have sold out since the visitor came in.
void buyPortion(Exchange& exchange, Player& owner) {
  const std::int64_t dish = exchange.fields.amount("foodId");
  if (exchange.player.number("visited") != owner.id() || exchange.player.number("visitedDish") != dish) {
    throw Refusal{NOT_POSSIBLE, {"판매하지 않는 요리입니다.", "This dish isn't on sale."}};
  }
  drawAmount(exchange, rules::GOLD, priceOfStandDish(exchange.game, dish));
  StandSales stand(exchange.game, owner);
  // The owner's stand sells a portion only if it still has this very dish. Otherwise the visitor's
  // deed counts all the same and the stand stays as it is.
  if (stand.dish(exchange.game.now()) == dish) stand.sellToPlayer(exchange.game, owner);
}

void act(Exchange& exchange, DeedKind kind, bool isFree) {
  Game& game = exchange.game;
  Player& player = exchange.player;
  // This is a copy, which reaches the store only through the save at the end. A refusal on the way
  // drops what was changed in it.
  Player owner = game.store().load(exchange.fields.amount("friendId"));
  Friends friends(game, player.id());
  if (owner.values().empty()) refuseUnknownPlayer();
  // The player's own number would give a second copy of the same player beside the one in the
  // exchange, and saving it would set the two against each other.
  if (owner.id() == player.id()) refuseDamaged("friendId");
  if (friends.hasDone(kind, owner.id())) {
    throw Refusal{REPEATED, {"오늘은 이미 했습니다.", "You have already done this today."}};
  }
  // A like is the one deed that doesn't take a friendship; the others go through checkFriend.
  if (kind == LIKE) {
    checkLike(exchange, friends, isFree);
    owner.earn("likeCnt", 1);
    player.earn("done.givenLikeCnt", 1);
  } else {
    checkFriend(exchange, friends, owner.id());
  }
  if (kind == CLEARED_PILE) clearPile(exchange, owner);
  if (kind == TIP) takeTip(exchange, owner);
  if (kind == PORTION) buyPortion(exchange, owner);
  // Noted only once the deed has gone through, since the steps above may still refuse. From then
  // on hasDone finds it and a repetition is refused.
  friends.note(kind, player.id(), owner.id(), game.now());
  player.earn("socialExp", rules::socialExpOfAct(levelOfPet(game, player, rules::RABBIT)));
  game.store().save(owner);
}

void actForFriend(Exchange& exchange) {
  const std::int64_t kind = exchange.fields.amount("type");
  // The range is checked before the cast, so no number outside LIKE to PORTION becomes a DeedKind.
  if (kind < LIKE || kind > PORTION) refuseDamaged("type");
  act(exchange, static_cast<DeedKind>(kind), true);
}

// Even a paid like is refused if this owner has had one from the player today.
void likeForViroru(Exchange& exchange) {
  exchange.player.pay("cash", rules::LIKE_PRICE);
  act(exchange, LIKE, false);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {3010, Proof::Signed, "something done for a friend", "", "", "foodstuffStorageInfo", actForFriend},
    {3028, Proof::Signed, "one more like", "", "", "", likeForViroru},
};

}  // namespace

const Feature features::friendActs = {
    .rows = ROWS,
};

}  // namespace server
