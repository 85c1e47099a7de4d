/*
 * Lets the player own several layouts of each floor, of which one is on the map while the others
 * wait. The one on the map lives in the floor's usual decoInfo and foodInfo, so other requests
 * needn't know about layouts; the others lie under the keys of waitingText. putOnMap exchanges
 * them and keeps layoutOnMap in step, on which textForFriends relies to find the right text. Which
 * layout is primary and which one friends see are choices of their own and don't move anything by
 * themselves.
 */
#include "server/requests/Layouts.h"

#include "Classes/cipher/Signature.h"
#include "Classes/rules/Layouts.h"
#include "Classes/rules/Machines.h"
#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Floor.h"
#include "server/requests/Premises.h"
#include "server/requests/Shop.h"

namespace server {
namespace {

// Index of the layout whose texts are in the usual place. It has to change together with them, as
// in putOnMap.
constexpr const char* ON_MAP = "layoutOnMap";

void checkLayout(const Player& player, int floor, std::int64_t layout) {
  // storageCnt counts the layouts bought besides the first, which makes it the highest index too:
  // with 2 bought, 0, 1 and 2 exist.
  if (layout > player.number(onFloor(floor, "storageCnt"))) refuseDamaged("storageIndex");
}

void putOnMap(Player& player, int floor, std::int64_t layout) {
  checkLayout(player, floor, layout);
  const std::int64_t before = player.number(onFloor(floor, ON_MAP));
  if (layout == before) return;
  for (const char* text : {"decoInfo", "foodInfo"}) {
    const std::string shown = onFloor(floor, text);
    const std::string next = onFloor(floor, waitingText(text, static_cast<int>(layout)));
    // The present text has to be put away before it is overwritten. Going from layout 0 to 2 on
    // the first floor, decoInfo moves to "layout1.decoInfo", then "layout3.decoInfo" moves to
    // decoInfo and is emptied.
    player.set(onFloor(floor, waitingText(text, static_cast<int>(before))), player.text(shown));
    player.set(shown, player.text(next));
    player.set(next, "");
  }
  player.set(onFloor(floor, ON_MAP), layout);
}

// The game begins with the layout that has sold meanwhile.
void showPrimary(Player& player, const Game& /*game*/) {
  for (const int floor : {0, 1}) putOnMap(player, floor, player.number(onFloor(floor, "storageIndex")));
}

// --- a new one

// What each layout has of its own, whatever is bought for it: the staff's places, the machines, the way in,
// and nothing on floor and walls.
Things bareOf(const Things& layout) {
  // Reduces a layout to what a new one must contain, so that buyLayout can compare the two as a
  // whole. Staff places and machines keep their numbers; other things standing on the floor are
  // dropped.
  Things bare;
  for (const auto& [thing, count] : layout) {
    const auto [kind, floor, id, grade] = thing.id;
    switch (kind) {
      case SHOP_OVEN:
      case SHOP_CASHIER:
      case SHOP_PET_HOUSE:
        bare[thing] = count;
        break;
      case SHOP_FLOOR_ACC:
        if (rules::isMachine(id)) bare[thing] = count;
        break;
      case SHOP_FLOOR_TILE:
        // Tiles with another id are laid by the player and don't belong to a bare floor.
        if (id != 0) break;
        [[fallthrough]];
      case SHOP_FLOOR:
      case SHOP_WALL:
      case SHOP_FENCE:
      case SHOP_BACKGROUND:
      case SHOP_DOOR:
      case SHOP_SOCIAL_OVEN:  // or the outer wall
        // Leaves out id and grade and sets the count to 1, so the plain variant stands for
        // whatever is there: walls with the ids 4 and 7 become a single entry.
        bare[{thing.kind, {kind, floor}}] = 1;
        break;
      default:
        break;
    }
  }
  return bare;
}

// A floor that is furnished like this and has nothing else.
struct Furnished {
  // premises is made from player, so player has to stay declared before it.
  Furnished(int floor, const std::string& layout) : player(with(floor, layout)), premises(player, floor) {}
  static Player with(int floor, const std::string& layout) {
    Player player;
    replaceState(player, onFloor(floor, "decoInfo"), layout);
    return player;
  }
  Things things() const {
    const Player nobody;
    // Compared with a player who has nothing, the entire furnishing counts as having come, which
    // gives a full list of it.
    return Ledger(nobody, player).came(Thing::DECORATION);
  }

  Player player;
  Premises premises;
};

void checkStaffing(const Premises& premises, int floor) {
  const auto count = [&](const char* kind) { return static_cast<int>(premises.count(kind)); };
  if (!rules::isEnough({count("ov"), count("ca"), count("so"), count("ph")}, floor)) {
    throw Refusal{NOT_POSSIBLE, {"직원이 부족합니다.", "This floor doesn't have enough staff yet."}};
  }
}

void buyLayout(Exchange& exchange, int floor) {
  const Fields& fields = exchange.fields;
  Player& player = exchange.player;
  const std::int64_t number = player.number(onFloor(floor, "storageCnt")) + 1;
  // Layouts are bought in order, and the highest index is LAYOUTS - 1. A request sent twice is
  // refused the second time, as it names a number that is already taken.
  if (number >= rules::LAYOUTS || fields.amount("storageIndex") != number) refuseDamaged("storageIndex");

  const Furnished shown(floor, player.text(onFloor(floor, "decoInfo")));
  // Staff is asked for once, before the first extra layout of a floor.
  if (number == 1) checkStaffing(shown.premises, floor);
  const Furnished bought(floor, fields.text("decoInfo"));
  const Things things = bought.things();
  // The new layout has to be exactly the bare form of the one on the map, in the same size.
  // Otherwise furniture could slip in that nobody has paid for.
  if (things != bareOf(shown.things()) || bought.premises.columns() != shown.premises.columns() ||
      bought.premises.rows() != shown.premises.rows()) {
    refuseDamaged("decoInfo");
  }

  const rules::Amount price = rules::priceOfLayout(floor, static_cast<int>(number));
  // The game names the price in a field that depends on the means of payment: a gift card, or else
  // viroru on the first floor and diamonds in the cafe.
  const char* shownPrice = price.good == rules::GIFT_CARD ? "giftcard" : floor == 0 ? "cash" : "diamond";
  if (fields.amount(shownPrice) != price.count) refuseDamaged(shownPrice);
  player.pay(price);
  for (const auto& [thing, count] : things) exchange.things.give(thing, count);
  const auto keep = [&](const char* text, const std::string& state) {
    player.set(onFloor(floor, waitingText(text, static_cast<int>(number))), state);
  };
  keep("decoInfo", fields.text("decoInfo"));
  // The new layout gets a written state without dishes, not an empty text. textForFriends takes an
  // empty text as missing and would show the dishes of the layout on the map.
  pugi::xml_document noDishes;
  noDishes.append_child("fi");
  keep("foodInfo", encodeState(noDishes));
  player.set(onFloor(floor, "storageCnt"), number);
}

// --- the ones that there are

// With all that stands on it, signed as one.
void loadLayout(Exchange& exchange, int floor) {
  // Has to come first, as the texts read below are those of the layout on the map.
  putOnMap(exchange.player, floor, exchange.fields.amount("storageIndex"));
  constexpr const char* firstFloor[] = {"decoInfo",    "foodInfo",          "petInfo",
                                        "cookingInfo", "socialCookingInfo", "upgradeInfo",
                                        "chefInfo",    "cashierInfo",       "skinInfo"};
  constexpr const char* secondFloor[] = {"decoInfo",    "foodInfo", "cookingInfo",
                                         "upgradeInfo", "chefInfo", "cashierInfo"};
  std::string all;
  for (const char* name : floor == 0 ? std::span<const char* const>(firstFloor) : secondFloor) {
    const std::string& text = exchange.player.text(onFloor(floor, name));
    exchange.answer.add(name, text);
    // The checksum covers the texts joined in the order of the list, so a change in that order
    // changes the checksum.
    all += text;
  }
  exchange.answer.add("shopInfoCRC", cipher::getEncCrc(all, exchange.player.text("sessionId")));
}

void choose(Exchange& exchange, const char* field) {
  const int floor = floorOf(exchange);
  const std::int64_t layout = exchange.fields.amount(field);
  checkLayout(exchange.player, floor, layout);
  // As long as none was chosen for friends (-1) they see the primary one; the game shows that as their
  // choice, which stays when another becomes the primary one.
  const std::string forFriends = onFloor(floor, "friendStorage");
  // Has to happen before the new choice is written. With primary layout 0 and none for friends,
  // choosing 2 as primary fixes 0 for friends; afterwards it would be 2.
  if (exchange.player.number(forFriends) == -1)
    exchange.player.set(forFriends, exchange.player.number(onFloor(floor, "storageIndex")));
  // The map stays as it is: a new primary layout appears there through showPrimary or when the
  // game loads it.
  exchange.player.set(onFloor(floor, field), layout);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {8000, Proof::Signed, "buy a layout", "", "", "", [](Exchange& exchange) { buyLayout(exchange, 0); }},
    {8003, Proof::Signed, "buy a layout of the cafe", "", "", "",
     [](Exchange& exchange) { buyLayout(exchange, 1); }},
    {8002, Proof::Session, "load a layout", "", "", "", [](Exchange& exchange) { loadLayout(exchange, 0); }},
    {8004, Proof::Session, "load a layout of the cafe", "", "", "",
     [](Exchange& exchange) { loadLayout(exchange, 1); }},
    {8001, Proof::Session, "choose the primary layout", "", "", "",
     [](Exchange& exchange) { choose(exchange, "storageIndex"); }},
    {10000, Proof::Session, "choose the layout for friends", "", "", "",
     [](Exchange& exchange) { choose(exchange, "friendStorage"); }},
};

}  // namespace

// Keys count from 1: layout 0 waits under "layout1.". The floor isn't part of this name, so
// callers wrap it in onFloor.
std::string waitingText(std::string_view text, int layout) {
  return "layout" + std::to_string(layout + 1) + "." + std::string(text);
}

const std::string& textForFriends(const Player& owner, int floor, std::string_view text) {
  std::int64_t chosen = owner.number(onFloor(floor, "friendStorage"));
  if (chosen == -1) chosen = owner.number(onFloor(floor, "storageIndex"));
  // The layout chosen for friends may be the one on the map, and its waiting text is then empty or
  // outdated, so the usual place is read.
  const bool isWaiting = chosen != owner.number(onFloor(floor, ON_MAP));
  const std::string& waiting =
      owner.text(onFloor(floor, isWaiting ? waitingText(text, static_cast<int>(chosen)) : std::string(text)));
  // Falls back on the layout on the map when nothing is stored for the chosen one. The result is a
  // reference, so the owner has to outlive its use.
  return waiting.empty() ? owner.text(onFloor(floor, std::string(text))) : waiting;
}

// Brings the layout that the game is working on to the map, so that the texts in the request meet
// the matching ones. Reports name the layouts of both floors; other requests matter here if they
// keep decoInfo, and name one floor. A missing field leaves that floor as it is.
void followLayout(Player& player, const Row& row, const Fields& fields) {
  const auto follow = [&](int floor, const char* field) {
    if (fields.has(field)) putOnMap(player, floor, fields.amount(field));
  };
  if (row.proof == Proof::Reported) {
    follow(0, "storageIndex");
    follow(1, "storageIndex2");
  } else if (row.keeps.text().find("decoInfo") != std::string_view::npos) {
    follow(fields.number("floor") == 1 ? 1 : 0, "storageIndex");
  }
}

const Feature features::layouts = {
    .rows = ROWS,
    .atReturn = showPrimary,
};

}  // namespace server
