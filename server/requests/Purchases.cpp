#include "Classes/rules/Levels.h"
#include "Classes/rules/Prices.h"
#include "Classes/rules/Restaurant.h"
#include "server/Catalogue.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Rows.h"

namespace server {
namespace {

// --- whales

constexpr std::int64_t GIFTS = 30;  // that a new whale of kind 1 or 2 brings

pugi::xml_node whaleEntry(const pugi::xml_document& prices, std::int64_t kind) {
  const pugi::xml_node entry =
      prices.child("whaleInfo").find_child_by_attribute("whale", "id", std::to_string(kind).c_str());
  if (!entry) refuseDamaged("whaleId");
  return entry;
}

// A second whale of a kind renews the one that is there.
void addWhale(Player& player, pugi::xml_node entry) {
  const std::int64_t kind = entry.attribute("id").as_int();
  Records whales(player, "whaleInfo", "whaleInfo", "whale");
  pugi::xml_node whale = whales.findOrAdd({{"whaleId", kind}});
  if (const std::int64_t most = valueOf(whale, "maxTouchCnt"); valueOf(whale, "touchCnt") < most) {
    setValue(whale, "maxTouchCnt", most + GIFTS);
  } else {
    setValue(whale, "touchCnt", 0);
    setValue(whale, "maxTouchCnt", GIFTS);
    setValue(whale, "touchTime", 0);
  }
  whales.keep(player);
  player.earn("cookingMasterCoupon", 15 * kind);
  player.earn("exp", entry.attribute("exp").as_int());
}

void buyBabyWhale(Exchange& exchange) {
  const pugi::xml_document prices = loadPrices(exchange.game.settings(), "info/deco/deco05_info.xml");
  const pugi::xml_node entry = whaleEntry(prices, 0);
  exchange.player.pay("cash", entry.attribute("cash").as_int());
  exchange.player.earn("exp", entry.attribute("exp").as_int());

  Records whales(exchange.player, "whaleInfo", "whaleInfo", "whale");
  pugi::xml_node whale = whales.findOrAdd({{"whaleId", 0}});
  for (const char* name : {"chefId", "foodId", "foodCnt"})
    setValue(whale, name, exchange.fields.amount(name));
  whales.keep(exchange.player);
}

void buyWhaleWithGiftCards(Exchange& exchange) {
  const std::int64_t kind = exchange.fields.amount("whaleId");
  if (kind == 0) return;
  const pugi::xml_document prices = loadPrices(exchange.game.settings(), "info/deco/deco05_info.xml");
  addWhale(exchange.player, whaleEntry(prices, kind));
}

// --- gifts to a friend

Player friendOf(Exchange& exchange) {
  Player receiver = exchange.game.store().load(exchange.fields.amount("friendId"));
  const bool isThere = !receiver.values().empty() && receiver.number("deletedAt") == 0;
  if (!isThere || receiver.id() == exchange.player.id()) {
    throw Refusal{NOT_POSSIBLE, {"선물을 받을 친구가 없습니다.", "There is no such friend."}};
  }
  return receiver;
}

void giveWhale(Exchange& exchange) {
  const pugi::xml_document prices = loadPrices(exchange.game.settings(), "info/deco/deco05_info.xml");
  const pugi::xml_node entry = whaleEntry(prices, exchange.fields.amount("whaleId"));
  exchange.player.pay("giftCard", entry.attribute("gift_card").as_int());
  Player receiver = friendOf(exchange);
  addWhale(receiver, entry);
  exchange.game.store().save(receiver);
}

void giveGiftCards(Exchange& exchange) {
  Player receiver = friendOf(exchange);
  receiver.earn("giftCard", exchange.fields.amount("giftCard"));
  exchange.game.store().save(receiver);
}

// --- the decoration shop

void raiseFriendLimit(Exchange& exchange) {
  const std::int64_t step = exchange.fields.amount("itemId");
  if (exchange.player.number("maxFriend") != rules::roomForFriends(step)) refuseDamaged("itemId");
  const pugi::xml_document prices = loadPrices(exchange.game.settings(), "info/deco/deco23_info.xml");
  const pugi::xml_node entry = prices.child("root")
                                   .child("decoInfo")
                                   .find_child_by_attribute("deco", "id", std::to_string(step).c_str());
  if (!entry) refuseDamaged("itemId");
  exchange.player.pay("gold", entry.attribute("gold").as_llong());
  exchange.player.earn("exp", rules::expOfPurchase(entry.attribute("exp").as_llong()));
  exchange.player.set("maxFriend", rules::roomForFriends(step + 1));
}

void keepCostume(Exchange& exchange) {
  const bool isCafe = exchange.fields.number("floor") == 1;
  const auto text = [&]() -> const char* {
    switch (exchange.fields.number("characterType")) {
      case 0:
        return isCafe ? "cafe.chefInfo" : "chefInfo";
      case 1:
        return isCafe ? "cafe.cashierInfo" : "cashierInfo";
      case 2:
        return "serverInfo";
      case 4:
        return "cafe.managerInfo";
      default:
        return nullptr;
    }
  }();
  if (text != nullptr) replaceState(exchange.player, text, exchange.fields.text("characterInfo"));
}

// --- parts of boat, truck and drone

void buyParts(Exchange& exchange, const std::string& part) {
  for (int kind = 1; kind <= 3; ++kind) {
    const std::int64_t count = exchange.fields.amount("item" + std::to_string(kind));
    exchange.player.pay("cash", count * rules::PART_PRICE);
    exchange.player.earn(part + std::to_string(kind), count);
  }
}

void buyTruckParts(Exchange& exchange) {
  buyParts(exchange, "truckItem");
}

void buyDroneParts(Exchange& exchange) {
  buyParts(exchange, "droneItem");
}

// All that is missing for the boat's next level.
void buyBoatParts(Exchange& exchange) {
  const Records levels(exchange.player, "upgradeInfo", "upgradeInfo", "upgrade");
  const std::int64_t level = valueOf(levels.find({{"category", 5}}), "upgradeLevel");
  if (level != 1 && level != 2) {
    throw Refusal{NOT_POSSIBLE, {"필요한 보트 부품이 없습니다.", "The boat needs no parts."}};
  }
  const std::int64_t needed = rules::BOAT_PARTS[level];
  for (int kind = 1; kind <= 10; ++kind) {
    const std::string part = "boatItem" + std::to_string(kind);
    const std::int64_t missing = needed - exchange.player.number(part);
    if (missing <= 0) continue;
    exchange.player.pay("cash", missing * rules::PART_PRICE);
    exchange.player.earn(part, missing);
  }
}

template <int Draws>
void countDraws(Exchange& exchange) {
  exchange.player.earn("done.gachaCnt", Draws);
}

constexpr const char* PRIZES =
    "gold cash diamond coupon# droneItem# boatItem# cafe.foodStoreItem#=foodStoreItem "
    "cafe.pantryItem#=pantryItem";

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {930, Proof::Counted, "buy gold", "gold", "cash diamond", ""},
    {931, Proof::Counted, "buy lottery tickets", "gacha", "cash diamond", ""},
    {912, Proof::Signed, "lottery", PRIZES, "gacha freeGacha", "foodstuffStorageInfo tutorial",
     countDraws<1>},
    {920, Proof::Signed, "ten lotteries", PRIZES, "gacha=10", "foodstuffStorageInfo", countDraws<10>},
    {922, Proof::Signed, "buy a baby whale", "", "", "", buyBabyWhale},
    {927, Proof::Signed, "buy with gift cards", "cash diamond cookingMasterCoupon=coupon", "giftCard", "",
     buyWhaleWithGiftCards},
    {928, Proof::Signed, "give gift cards", "", "giftCard", "", giveGiftCards},
    {932, Proof::Signed, "give a whale", "", "", "", giveWhale},
    {13012, Proof::Signed, "room for more friends", "", "", "", raiseFriendLimit},
    {1060, Proof::Signed, "hire a server", "exp", "gold=price", "serverInfo specialPoint"},
    {1090, Proof::Signed, "buy a costume", "exp", "diamond=priceDiamond cash=priceCash gold=priceGold", "",
     keepCostume},
    {1094, Proof::Signed, "change clothes", "", "", "", keepCostume},
    {1092, Proof::Signed, "buy boat parts", "", "", "", buyBoatParts},
    {6058, Proof::Signed, "buy truck parts", "", "", "", buyTruckParts},
    {4017, Proof::Signed, "buy drone parts", "", "", "", buyDroneParts},
    {4018, Proof::Signed, "buy all missing drone parts", "", "", "", buyDroneParts},
};

}  // namespace

std::span<const Row> purchaseRows() {
  return ROWS;
}

}  // namespace server
