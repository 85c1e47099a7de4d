#include <algorithm>
#include <array>

#include "Classes/rules/Goods.h"
#include "server/Answer.h"
#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Offers.h"
#include "server/requests/Presents.h"

namespace server {
namespace {

// --- presents

Records presentsOf(const Player& player) {
  return Records(player, "presentInfo", "presentList", "present");
}

pugi::xml_node addPresent(Records& presents) {
  std::int64_t latest = 0;
  for (const pugi::xml_node one : presents.all()) latest = std::max(latest, valueOf(one, "presentId"));
  return presents.findOrAdd({{"presentId", latest + 1}});
}

// By the number with which a reward names a kind of decoration.
constexpr std::array REWARD_KINDS{SHOP_FOOD_TABLE,     SHOP_CHAIR,      SHOP_TABLE,     SHOP_FLOOR_ACC,
                                  SHOP_FLOOR_TILE,     SHOP_WALL_ACC,   SHOP_FLOOR,     SHOP_WALL,
                                  SHOP_FENCE,          SHOP_BACKGROUND, SHOP_DOOR,      SHOP_OUTER_WALL,
                                  SHOP_OUTER_WALL_ACC, SHOP_CLEANER,    SHOP_TOGO_TABLE};

// It is in the storage that the game sends along.
void giveDecoration(Exchange& exchange, pugi::xml_node present) {
  if (!present.child("decoId")) return;
  const ShopKind kind = REWARD_KINDS.at(valueOf(present, "decoId"));
  exchange.things.give(
      {Thing::DECORATION, {kind, 0, valueOf(present, "itemId"), valueOf(present, "itemGrade")}},
      valueOf(present, "itemCnt"));
}

void listPresents(Exchange& exchange) {
  exchange.answer.copy(presentsOf(exchange.player).root());
}

void claimPresent(Exchange& exchange) {
  Player& player = exchange.player;
  const Records presents = presentsOf(player);
  const pugi::xml_node present = presents.find({{"presentId", exchange.fields.amount("presentId")}});
  if (!present) throw Refusal{REPEATED, {"이미 받은 선물입니다.", "You already have this present."}};
  for (const rules::GoodNames& names : rules::GOODS)
    if (*names.present != '\0') player.earn(names.balance, valueOf(present, names.present));
  giveDecoration(exchange, present);
  presents.root().remove_child(present);
  presents.keep(player);
}

// --- event rewards

bool runs(std::int64_t start, std::int64_t end, std::int64_t now) {
  return start <= now && (end == 0 || now < end);
}

std::string claimed(pugi::xml_node event) {
  return std::string("event.") + event.attribute("eventId").value();
}

bool isOpen(const Player& player, pugi::xml_node event, std::int64_t now) {
  return player.number(claimed(event)) == 0 &&
         runs(event.attribute("startTime").as_llong(), event.attribute("endTime").as_llong(), now);
}

pugi::xml_document loadNews(const Game& game) {
  return loadPrices(game.settings(), "news.xml");
}

void listEvents(Exchange& exchange) {
  const pugi::xml_document file = loadNews(exchange.game);
  pugi::xml_document document;
  pugi::xml_node list = document.append_child("eventList");
  for (const pugi::xml_node event : file.child("newsInfo").child("eventList"))
    if (isOpen(exchange.player, event, exchange.game.now())) list.append_copy(event);
  exchange.answer.copy(list);
}

bool hasLevel(const Player& player, pugi::xml_node event) {
  constexpr std::array LEVELS = {"level", "socialLevel"};
  const unsigned type = event.attribute("levelType").as_uint();
  return type >= LEVELS.size() || player.number(LEVELS.at(type)) >= event.attribute("level").as_int(1);
}

void claimEvent(Exchange& exchange) {
  const pugi::xml_document file = loadNews(exchange.game);
  const std::string id = std::to_string(exchange.fields.amount("eventId"));
  const pugi::xml_node event =
      file.child("newsInfo").child("eventList").find_child_by_attribute("eventId", id.c_str());
  Player& player = exchange.player;
  if (!event || !isOpen(player, event, exchange.game.now()) || !hasLevel(player, event)) {
    throw Refusal{NOT_POSSIBLE, {"받을 수 없는 보상입니다.", "You can't have this reward."}};
  }
  player.set(claimed(event), 1);
  player.earn({.good = rules::goodOf(&rules::GoodNames::event, event.attribute("rewardType").as_int()),
               .count = event.attribute("reward").as_int()});
}

// --- news

bool isNews(pugi::xml_node news, std::int64_t now) {
  return runs(valueOf(news, "startTime"), valueOf(news, "endTime"), now);
}

// Who has asked for the news has seen it.
void listNews(Exchange& exchange) {
  Player& player = exchange.player;
  Player shown = player;
  tellMonth(shown, exchange.game);
  for (const char* name : {"themeOffset", "month", "startTime", "endTime"})
    exchange.answer.add(name, shown.number(name));
  const pugi::xml_document file = loadNews(exchange.game);
  pugi::xml_document document;
  pugi::xml_node list = document.append_child("newsList");
  for (const pugi::xml_node news : file.child("newsInfo").child("newsList")) {
    if (!isNews(news, exchange.game.now())) continue;
    list.append_copy(news);
    player.set("lastNewsId", std::max(player.number("lastNewsId"), valueOf(news, "newsId")));
  }
  exchange.answer.copy(list);
}

// What isn't told counts as 0: there are no notes and likes yet.
void countNew(Exchange& exchange) {
  const Player player = exchange.game.store().load(exchange.fields.amount("userId"));
  const pugi::xml_document file = loadNews(exchange.game);
  const std::int64_t now = exchange.game.now();
  const std::int64_t seen = exchange.fields.amount("lastNewsId");
  const auto count = [](const auto& entries, auto isNew) {
    return std::count_if(entries.begin(), entries.end(), isNew);
  };
  const Records presents = presentsOf(player);
  exchange.answer.add("presentCnt", count(presents.all(), [](pugi::xml_node) { return true; }));
  exchange.answer.add("eventCnt", count(file.child("newsInfo").child("eventList"), [&](pugi::xml_node event) {
                        return isOpen(player, event, now) && hasLevel(player, event);
                      }));
  exchange.answer.add("newsCnt", count(file.child("newsInfo").child("newsList"), [&](pugi::xml_node news) {
                        return isNews(news, now) && valueOf(news, "newsId") > seen;
                      }));
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {906, Proof::Session, "presents", "", "", "", listPresents},
    {907, Proof::Signed, "claim a present", "", "", "storageInfo", claimPresent},
    {1022, Proof::Session, "event rewards", "", "", "", listEvents},
    {1021, Proof::Signed, "claim an event reward", "", "", "storageInfo", claimEvent},
    {1046, Proof::Session, "news", "", "", "", listNews},
    {3023, Proof::None, "what is new", "", "", "", countNew},
};

}  // namespace

void present(Player& receiver, const rules::Amount& amount) {
  Records presents = presentsOf(receiver);
  setValue(addPresent(presents), rules::namesOf(amount.good).present, amount.count);
  presents.keep(receiver);
}

void presentDecoration(Player& receiver, ShopKind kind, std::int64_t item) {
  Records presents = presentsOf(receiver);
  const pugi::xml_node entry = addPresent(presents);
  setValue(entry, "decoId", std::ranges::find(REWARD_KINDS, kind) - REWARD_KINDS.begin());
  setValue(entry, "itemId", item);
  setValue(entry, "itemGrade", 0);
  setValue(entry, "itemCnt", 1);
  presents.keep(receiver);
}

const Feature features::mailbox = {
    .rows = ROWS,
    .values = "lastNewsId lastEventId",
};

}  // namespace server
