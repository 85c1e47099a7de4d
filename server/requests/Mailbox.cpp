/*
 * Shows event rewards and news, pays the rewards and counts what is new for a player. The entries
 * come from news.xml through loadNews, which adds the coupon news for each request. A claimed
 * reward leaves a mark on the player; isOpen reads it, so listing, counting and claiming agree on
 * what is still to be had. Reading the news moves lastNewsId forward, while the count starts from
 * the number that the request brings.
 */
#include <algorithm>
#include <array>

#include "server/Answer.h"
#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Events.h"
#include "server/requests/Friendship.h"
#include "server/requests/Neighbours.h"
#include "server/requests/Notes.h"
#include "server/requests/Offers.h"
#include "server/requests/Presents.h"

namespace server {
namespace {

// --- event rewards

bool runs(std::int64_t start, std::int64_t end, std::int64_t now) {
  // The start belongs to the time, the end doesn't: from 100 to 200, 199 still runs and 200 no
  // longer. An end of 0 means that there is none.
  return start <= now && (end == 0 || now < end);
}

// The player's value that marks the reward as paid. An eventId that is used again counts as
// claimed for those who had the earlier one.
std::string claimed(pugi::xml_node event) {
  return std::string("event.") + event.attribute("eventId").value();
}

// `late` is how long it may have ended.
bool isOpen(const Player& player, pugi::xml_node event, std::int64_t now, std::int64_t late = 0) {
  const std::int64_t end = event.attribute("endTime").as_llong();
  // An end of 0 must stay 0: with `late` added it would become a real end, long past.
  return player.number(claimed(event)) == 0 &&
         runs(event.attribute("startTime").as_llong(), end == 0 ? 0 : end + late, now);
}

pugi::xml_document loadNews(const Game& game) {
  // A copy, since the coupon news are added to it and the file's own document has to stay as it
  // is.
  pugi::xml_document file;
  file.reset(dataFile(game.settings(), "news.xml"));
  addCouponNews(file.child("newsInfo").child("newsList"), game);
  return file;
}

// Levels aren't asked here, so events above the player's level are listed too, though countNew
// leaves them out. An event goes from the list at its end, but claimEvent still takes it for
// LATEST_CLAIM more.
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
  // Type 0, also when the attribute is missing, asks for "level", type 1 for "socialLevel"; a
  // higher type asks for nothing. Without a level attribute, level 1 will do.
  return type >= LEVELS.size() || player.number(LEVELS.at(type)) >= event.attribute("level").as_int(1);
}

void claimEvent(Exchange& exchange) {
  const pugi::xml_document file = loadNews(exchange.game);
  const std::string id = std::to_string(exchange.fields.amount("eventId"));
  const pugi::xml_node event =
      file.child("newsInfo").child("eventList").find_child_by_attribute("eventId", id.c_str());
  Player& player = exchange.player;
  if (!event || !isOpen(player, event, exchange.game.now(), LATEST_CLAIM) || !hasLevel(player, event)) {
    throw Refusal{NOT_POSSIBLE, {"받을 수 없는 보상입니다.", "You can't have this reward."}};
  }
  // This mark makes isOpen refuse the next claim.
  player.set(claimed(event), 1);
  giveReward(exchange, event);
}

// --- news

bool isNews(pugi::xml_node news, std::int64_t now) {
  return runs(valueOf(news, "startTime"), valueOf(news, "endTime"), now);
}

// Who has asked for the news has seen it.
void listNews(Exchange& exchange) {
  Player& player = exchange.player;
  // The month's values go into a copy, so that they reach the answer without being set on the
  // player.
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
    // Never goes back, whatever the order in the file: from 7, news 5 leaves 7 and news 9 makes it
    // 9.
    player.set("lastNewsId", std::max(player.number("lastNewsId"), valueOf(news, "newsId")));
  }
  exchange.answer.copy(list);
}

void countNew(Exchange& exchange) {
  // Works on a player loaded by the id in the request, and therefore saves it here itself.
  Player player = exchange.game.store().load(exchange.fields.amount("userId"));
  followNeighbours(exchange.game, player);
  // Saved before the counting, because Friends gets only the id and not this object.
  exchange.game.store().save(player);
  const Friends friends(exchange.game, player.id());
  const pugi::xml_document file = loadNews(exchange.game);
  const std::int64_t now = exchange.game.now();
  // The last news that the request names, not the one stored with the player: with 9, news 9 is
  // old and news 10 counts.
  const std::int64_t seen = exchange.fields.amount("lastNewsId");
  const auto count = [](const auto& entries, auto isNew) {
    return std::count_if(entries.begin(), entries.end(), isNew);
  };
  exchange.answer.add("presentCnt", countPresents(player));
  exchange.answer.add("friendRequestCnt", std::ssize(friends.asking()));
  countNewNotes(exchange, player.id());
  exchange.answer.add("eventCnt", count(file.child("newsInfo").child("eventList"), [&](pugi::xml_node event) {
                        return isOpen(player, event, now) && hasLevel(player, event);
                      }));
  exchange.answer.add("newsCnt", count(file.child("newsInfo").child("newsList"), [&](pugi::xml_node news) {
                        return isNews(news, now) && valueOf(news, "newsId") > seen;
                      }));
  exchange.answer.add("event2Cnt",
                      countNewEvents(player, exchange.game, exchange.fields.amount("lastEventId")));
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {1022, Proof::Session, "event rewards", "", "", "", listEvents},
    {1021, Proof::Signed, "claim an event reward", "", "", "storageInfo", claimEvent},
    {1046, Proof::Session, "news", "", "", "", listNews},
    {3023, Proof::None, "what is new", "", "", "", countNew},
};

}  // namespace

const Feature features::mailbox = {
    .rows = ROWS,
    .values = "lastNewsId",
};

}  // namespace server
