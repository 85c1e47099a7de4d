#include "server/requests/Offers.h"

#include <string>

#include "server/Answer.h"
#include "server/Features.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/requests/Calendar.h"

namespace server {
namespace {

constexpr int THEMES = 16;
constexpr int DISCOUNT = 20;      // percent
constexpr int THEME_ON_SALE = 3;  // kind of event

struct Sale {
  std::int64_t week, start, end;
  int theme;
};

// From Monday to Sunday.
Sale saleAt(std::int64_t now) {
  constexpr std::int64_t day = 86'400;
  std::tm monday = localDay(now);
  monday.tm_mday -= (monday.tm_wday + 6) % 7;
  std::tm next = monday;
  next.tm_mday += 7;
  const std::int64_t start = midnight(monday);
  const std::int64_t week = (start + 3 * day) / (7 * day);
  return {week, start, midnight(next) - 1, static_cast<int>(week % THEMES) + 1};
}

void addEvents(pugi::xml_node parent, std::int64_t now) {
  const Sale sale = saleAt(now);
  pugi::xml_node event = parent.append_child("eventList").append_child("eventInfo");
  const auto add = [&](const char* name, const auto& value) { event.append_attribute(name) = value; };
  add("eventId", sale.week);
  add("title", "이번 주의 테마");
  add("title2", "Theme of the week");
  add("eventType", THEME_ON_SALE);
  add("subType", sale.theme);
  add("startTime", sale.start);
  add("endTime", sale.end);
  add("discountRatio", DISCOUNT);
}

void listEvents(Exchange& exchange) {
  pugi::xml_document document;
  addEvents(document, exchange.game.now());
  exchange.answer.copy(document.first_child());
}

void tellOffers(Player& shown, const Game& game) {
  tellMonth(shown, game);
  pugi::xml_document document;
  addEvents(document, game.now());
  shown.set("eventList", encodeState(document));
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {1024, Proof::Session, "events", "", "", "", listEvents},
};

}  // namespace

int discountOn(int theme, const Player& player, const Game& game) {
  const auto isOnSale = [theme](std::int64_t time) { return saleAt(time).theme == theme; };
  return isOnSale(game.now()) || isOnSale(player.number("loginAt")) ? DISCOUNT : 0;
}

bool wasMonth(int month, const Player& player, const Game& game) {
  const auto isMonth = [month](std::int64_t time) { return localDay(time).tm_mon + 1 == month; };
  return isMonth(game.now()) || isMonth(player.number("loginAt"));
}

void tellMonth(Player& shown, const Game& game) {
  std::tm first = localDay(game.now());
  first.tm_mday = 1;
  std::tm next = first;
  ++next.tm_mon;
  shown.set("month", first.tm_mon + 1);
  shown.set("startTime", midnight(first));
  shown.set("endTime", midnight(next));
}

const Feature features::offers = {
    .rows = ROWS,
    .values = "themeOffset month startTime endTime",
    .elements = "eventList",
    .atLogin = tellOffers,
};

}  // namespace server
