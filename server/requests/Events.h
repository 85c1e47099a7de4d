#pragma once

#include <cstdint>
#include <initializer_list>
#include <pugixml.hpp>

#include "Classes/rules/Events.h"

namespace server {

class Game;
class Player;
struct Exchange;

// Events come back by a calendar; events.xml says which.
//
// What one changes counts as the player has seen it: a question may have stood open for up to an hour after
// the event's end, the game's clock may run ahead, and a game that hasn't heard of an event goes without.

struct EventKey {
  rules::EventKind kind;
  std::int64_t subType = 0;
};
// Whether the player can have seen such an event.
bool wasSeen(const Game& game, rules::EventKind kind);
// The most that these events together can have granted, in percent.
std::int64_t mostOfEvents(const Game& game, std::initializer_list<EventKey> events);
// The percentage that the request's field names for one. Refuses more than that.
std::int64_t shownPercent(const Exchange& exchange, const char* field, rules::EventKind kind);
// What an event has added to this price, if the request's field tells the sum of both.
std::int64_t shownTip(const Exchange& exchange, const char* field, std::int64_t price, rules::EventKind kind);
// On a theme of decoration, in percent. What was on sale a day ago counts, too, because furnishing takes its
// time.
std::int64_t discountOn(int theme, const Game& game);
inline constexpr std::int64_t KEPT_OFFER = 86'400;

// What has come since that event.
std::int64_t countNewEvents(const Player& player, const Game& game, std::int64_t lastSeen);
// The code of the weekend's coupon, as news.
void addCouponNews(pugi::xml_node newsList, const Game& game);

}  // namespace server
