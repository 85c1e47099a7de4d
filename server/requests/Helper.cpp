/*
 * Runs the social helper's day, from her offer to the moment when the player takes what she has
 * brought. Hiring does her whole round at once and saves the yield under keys of its own; the
 * player's balances get it later, in takeBrought. Two values carry the state between requests:
 * helperTime says when she is there again, helperCnt for how many friends she was hired. While
 * helperCnt isn't 0 a load is waiting, so neither hire nor sendAway is possible until takeBrought
 * has cleared it.
 */
#include "Classes/rules/Helper.h"

#include <algorithm>
#include <string>

#include "Classes/rules/Friends.h"
#include "Classes/rules/Pets.h"
#include "Classes/rules/Restaurant.h"
#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Boat.h"
#include "server/requests/Calendar.h"
#include "server/requests/Chance.h"
#include "server/requests/Friendship.h"
#include "server/requests/People.h"
#include "server/requests/Pets.h"
#include "server/requests/Premises.h"
#include "server/requests/Prizes.h"
#include "server/requests/Shown.h"
#include "server/requests/SideDishes.h"
#include "server/requests/StandSales.h"

// The helper comes once a day and does for all friends what the player hasn't done yet. What she brings is
// settled when she leaves; it waits until the player has taken it.

namespace server {
namespace {

// What she brings, as she tells it. Of parts, pieces and side dishes the game draws which ones they are.
constexpr const char* BROUGHT[] = {"treasureCnt", "tipCnt", "socialExp", "boatItemCnt",  "couponCnt",
                                   "cash",        "gold",   "gacha",     "foodstuffCnt", "cashierGold"};

// Keeps her load apart from the player's own balances: "cash" is what the player has,
// "helper.cash" what she carries.
std::string stored(const std::string& brought) {
  return "helper." + brought;
}

// She counts as there from LATENESS before helperTime. If LATENESS were 5 and helperTime 100, she
// would be away at 94 and there at 95.
bool isAway(const Exchange& exchange) {
  return exchange.game.now() + LATENESS < exchange.player.number("helperTime");
}

// Refuses unless she is there and asks what she can do.
void checkOffer(const Exchange& exchange) {
  const Player& player = exchange.player;
  // A count other than 0 means that her last load hasn't been taken. Hiring her again would reset
  // the stored amounts and lose it.
  if (isAway(exchange) || player.number("helperCnt") != 0) {
    throw Refusal{NOT_POSSIBLE,
                  {"소셜 도우미는 하루에 한 번 옵니다.", "The social helper comes once a day."}};
  }
  // The messages below spell out the level, so they have to change together with the constant.
  if (player.number("socialLevel") < rules::HELPER_FROM_SOCIAL_LEVEL) {
    throw Refusal{NOT_POSSIBLE,
                  {"소셜 도우미는 소셜 레벨 3부터 옵니다.", "The social helper takes a social level of 3."}};
  }
}

// The player's data and the answer get the same time, so that the game and isAway agree on when
// she is back.
void sendHome(Exchange& exchange, std::int64_t until) {
  exchange.player.set("helperTime", until);
  exchange.answer.add("helperTime", until);
}

// --- The offer

std::int64_t bestCashier(const Player& owner) {
  // Looks at floor 0 alone. The list of friends and the tip both use this level, so the game can
  // foretell the tip from what it was shown.
  return Premises(owner, 0).highestLevel(rules::UPGRADE_CASHIER);
}

void listFriends(Exchange& exchange) {
  std::string rows;
  for (const std::int64_t one : Friends(exchange.game, asker(exchange).id()).all()) {
    const Player owner = seenBy(exchange, one);
    // A friend of whom no values are known is left out, rather than listed with empty fields.
    if (owner.values().empty()) continue;
    rows += "<friendInfo>" + element("friendId", std::to_string(one)) +
            element("friendNickname", owner.text("nickName")) +
            element("friendBestScore", owner.text("bestScore")) +
            element("friendCashierLevel", std::to_string(bestCashier(owner))) + "</friendInfo>";
  }
  pugi::xml_document document;
  document.load_string(("<friendList>" + rows + "</friendList>").c_str());
  exchange.answer.copy(document.document_element());
}

void sendAway(Exchange& exchange) {
  checkOffer(exchange);
  const std::int64_t gold = exchange.fields.amount("gold");
  // The game names the gold and the rules decide whether it is a possible sum. The experience is
  // derived from it, so it needs no field of its own.
  if (!rules::isGoldOfHelper(gold)) refuseDamaged("gold");
  exchange.player.earn("gold", gold);
  exchange.player.earn("exp", rules::expOfHelper(gold));
  // helperCnt stays 0 here: nothing waits to be taken, and after midnight checkOffer lets her be
  // hired or sent away again.
  sendHome(exchange, nextMidnight(exchange.game.now()));
}

// --- Her round

class Round {
 public:
  explicit Round(Exchange& exchange)
      : m_game(exchange.game),
        m_player(exchange.player),
        m_friends(m_game, m_player.id()),
        m_expOfAct(rules::socialExpOfAct(levelOfPet(m_game, m_player, rules::RABBIT))) {}

  // Does for one friend those of the three deeds that are still open. A friend who is skipped or
  // has nothing left to do brings nothing, but hire has charged for them all the same.
  void visit(std::int64_t one) {
    // They may have parted since she asked.
    if (m_friends.bond(one) != Bond::FRIEND || !m_friends.canHelp(one, m_player.number("maxFriend"))) return;
    // The deeds work on this local object, so the save has to come after the last of them.
    Player owner = m_game.store().load(one);
    if (!m_friends.hasDone(TIP, one)) takeTip(owner);
    if (!m_friends.hasDone(CLEARED_PILE, one)) clearPile(owner);
    if (!m_friends.hasDone(PORTION, one)) buyPortion(owner);
    m_game.store().save(owner);
  }

 private:
  void bring(const char* what, std::int64_t amount) { m_player.earn(stored(what), amount); }
  // Marks the deed as done and earns its social experience. A friend for whom all three deeds were
  // open brings three times m_expOfAct.
  void note(DeedKind kind, const Player& owner) {
    m_friends.note(kind, m_player.id(), owner.id(), m_game.now());
    bring("socialExp", m_expOfAct);
  }

  // The same sum goes two ways: a tip of 50 is passed to the owner's till and also added to what
  // she brings. The count of tips given goes straight to the player and doesn't wait for her
  // return.
  void takeTip(Player& owner) {
    const int gold = rules::tipFromCashier(static_cast<int>(bestCashier(owner)));
    fillTill(m_game, owner, gold);
    m_player.earn("done.friendTipCnt", 1);
    bring("tipCnt", 1);
    bring("cashierGold", gold);
    note(TIP, owner);
  }

  void clearPile(const Player& owner) {
    bring("treasureCnt", 1);
    // The friend's id is part of the draw because the time may well be the same for the whole
    // round.
    const auto number = chance(rules::FRIENDS_PILES, {m_player.id(), owner.id(), m_game.now()});
    const rules::Good found = rules::inFriendsPile(static_cast<int>(number));
    if (found == rules::GOLD) {
      bring("gold", rules::goldOfTreasure(gradeOf(m_game, owner.number("bestScore"))));
    } else {
      constexpr std::pair<rules::Good, const char*> things[] = {{rules::RECIPE_PIECE, "couponCnt"},
                                                                {rules::BOAT_PART, "boatItemCnt"},
                                                                {rules::LOTTERY_TICKET, "gacha"},
                                                                {rules::VIRORU, "cash"},
                                                                {rules::SIDE_DISH, "foodstuffCnt"}};
      // The row found is used without a test for the end, so whatever inFriendsPile can return
      // besides gold needs its row in this table.
      bring(std::ranges::find(things, found, [](const auto& one) { return one.first; })->second, 1);
    }
    note(CLEARED_PILE, owner);
  }

  void buyPortion(Player& owner) {
    StandSales stand(m_game, owner);
    const std::int64_t dish = stand.dish(m_game.now());
    // Without a dish on the stand the deed isn't noted: it stays open for the player and earns no
    // social experience.
    if (dish < 0) return;
    stand.sellToPlayer(m_game, owner);
    bring("gold", priceOfStandDish(m_game, dish));
    note(PORTION, owner);
  }

  // The order of these members matters, since they are initialized in it: m_friends and m_expOfAct
  // are made from m_game and m_player.
  Game& m_game;
  Player& m_player;
  Friends m_friends;
  const int m_expOfAct;
};

// The request names the friends whom the player was shown, and her price follows from them.
void hire(Exchange& exchange) {
  checkOffer(exchange);
  Player& player = exchange.player;
  std::vector<std::int64_t> friends;
  for (const Fields& list : exchange.fields.elements("friendList"))
    for (const Fields& one : list.elements("friendInfo")) friends.push_back(one.amount("friendId"));
  // An empty list is refused too: it would leave helperCnt at 0, by which takeBrought could not
  // tell that she had been hired.
  if (friends.empty() || std::ssize(friends) > player.number("maxFriend")) refuseDamaged("friendList");
  player.pay("cash", rules::priceOfHelper(static_cast<int>(friends.size())));

  // The round adds to these amounts, so they have to start from 0.
  for (const char* what : BROUGHT) player.set(stored(what), 0);
  Round round(exchange);
  for (const std::int64_t one : friends) round.visit(one);
  // Counts the friends named, not those visited. So it is above 0 even if the round brought
  // nothing, and takeBrought can still end her visit.
  player.set("helperCnt", std::ssize(friends));
  // Settled now and not when the load is taken. If she is hired on Monday and the load is taken on
  // Wednesday, helperTime becomes Monday's midnight, which is past, and she can be hired again at
  // once.
  player.set("helperNext", nextMidnight(exchange.game.now()));
  sendHome(exchange, exchange.game.now() + rules::HELPER_SECONDS);
  exchange.answer.add("tipCnt", player.number(stored("tipCnt")));
}

// --- What she brings

void tellBrought(Exchange& exchange) {
  const Player player = asker(exchange);
  for (const char* what : BROUGHT) exchange.answer.add(what, player.number(stored(what)));
}

// Of the kinds that the player needs; answers how many there are.
std::int64_t takeParts(Exchange& exchange, const std::string& field, rules::Good first,
                       bool (*isNeeded)(const Player& player, std::int64_t kind)) {
  // The fields count kinds from 1 while the goods follow one another from first: "boatItem_3" is
  // the good first + 2. A kind without a count is passed over before isNeeded is asked.
  std::int64_t all = 0;
  for (int kind = 1; kind <= rules::namesOf(first).kinds; ++kind) {
    const std::string name = field + std::to_string(kind);
    const std::int64_t count = exchange.fields.amount(name);
    if (count == 0) continue;
    if (!isNeeded(exchange.player, kind)) refuseDamaged(name);
    exchange.player.earn(rules::balanceOf(first + (kind - 1)), count);
    all += count;
  }
  return all;
}

void takeBrought(Exchange& exchange) {
  Player& player = exchange.player;
  if (player.number("helperCnt") == 0 || isAway(exchange)) {
    throw Refusal{NOT_POSSIBLE, {"소셜 도우미가 아직 오지 않았습니다.", "The social helper isn't back yet."}};
  }
  const auto brought = [&player](const char* what) { return player.number(stored(what)); };
  const std::int64_t boatParts = takeParts(exchange, "boatItem_", rules::BOAT_PART, needsBoatPart);
  const std::int64_t pieces = takeParts(exchange, "coupon_", rules::RECIPE_PIECE, needsRecipePiece);
  // For what nobody needs there is viroru.
  const std::int64_t unneeded = brought("boatItemCnt") - boatParts + brought("couponCnt") - pieces;
  // Each sort is compared by itself because the sum could hide an excess. With 2 boat parts and 3
  // pieces brought, taking 3 parts and 1 piece still gives 2 - 3 + 3 - 1 = 1.
  if (boatParts > brought("boatItemCnt") || pieces > brought("couponCnt")) refuseDamaged("boatItem");
  // The game has to name the same compensation. If she brought 4 parts and 3 pieces, of which 3
  // and 1 are taken, it is 3, and the player gets it on top of the viroru she found.
  if (exchange.fields.amount("cash") != unneeded) refuseDamaged("cash");
  drawSideDishes(exchange, brought("foodstuffCnt"), 0);

  player.earn("cash", brought("cash") + unneeded);
  player.earn("gold", brought("gold") + brought("cashierGold"));
  player.earn("gacha", brought("gacha"));
  player.earn("socialExp", brought("socialExp"));
  // treasureCnt and tipCnt are cleared with the rest though they were never paid out: they merely
  // tell what she did.
  for (const char* what : BROUGHT) player.set(stored(what), 0);
  player.set("helperCnt", 0);
  sendHome(exchange, player.number("helperNext"));
}

// The two requests without proof find the player through asker and change nothing. The signed ones
// work on exchange.player.
constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {3013, Proof::None, "whom the helper would visit", "", "", "", listFriends},
    {3015, Proof::Signed, "the helper is sent away", "", "", "", sendAway},
    {3016, Proof::None, "what the helper brings", "", "", "", tellBrought},
    {3024, Proof::Signed, "the helper has handed it over", "", "", "foodstuffStorageInfo", takeBrought},
    {3027, Proof::Signed, "the helper is hired", "", "", "", hire},
};

}  // namespace

const Feature features::helper = {.rows = ROWS, .values = "helperTime helperCnt"};

}  // namespace server
