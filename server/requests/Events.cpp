/*
 * Works out which events run and which come next, tells players of them, gives out their rewards
 * and says how much they change prices and tips. No schedule is stored: the functions in LISTS
 * turn a day into a turn number and that into a start and a length, and Events joins them with the
 * entries of events.xml. Claims and percentages are judged at several moments around now. A coupon
 * takes two requests in order, first its code and then the claim, which are linked by couponEvent.
 */
#include "server/requests/Events.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <string>
#include <vector>

#include "server/Answer.h"
#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/Words.h"
#include "server/requests/Calendar.h"
#include "server/requests/Premises.h"
#include "server/requests/Presents.h"
#include "server/requests/Shown.h"

namespace server {
namespace {

using std::chrono::days;
using std::chrono::floor;
using std::chrono::months;
using std::chrono::sys_days;
using std::chrono::year_month;
using std::chrono::year_month_day;

// --- The calendar. Each list of events.xml goes on for ever, one event after the other.

// When the list's next event comes, and how long it lasts. Without a day there is none this time.
struct Turn {
  sys_days start;
  days length;
};

// The two functions must agree: turnOn gives a turn that hasn't ended by that day, and turn says
// when it starts. Were the number too high, the event that runs would be missed, as toldAt counts
// upwards from it.
struct List {
  const char* name;
  std::int64_t (*turnOn)(sys_days day);  // the one that runs then, or comes next
  Turn (*turn)(std::int64_t number);
};

// Day 0 was Thursday, 1 January 1970, so three days earlier was a Monday.
constexpr sys_days A_MONDAY{days{-3}};

// The division rounds towards zero, so this holds from A_MONDAY on. Sunday, 4 January 1970, gives
// 6 / 7 = 0 and the Monday after it 7 / 7 = 1.
std::int64_t weekOf(sys_days day) {
  return (day - A_MONDAY).count() / 7;
}

Turn wholeWeek(std::int64_t week) {
  return {A_MONDAY + days{7 * week}, days{7}};
}

template <int LENGTH>
std::int64_t daysOf(sys_days day) {
  return day.time_since_epoch().count() / LENGTH;
}

template <int LENGTH>
Turn daysInTurn(std::int64_t number) {
  return {sys_days{days{LENGTH * number}}, days{LENGTH}};
}

constexpr days WEEKEND{2};

// Months are counted from January 1970 as 0. The first Saturday is the 7th at the latest, so its
// Sunday falls in the same month.
Turn firstWeekend(std::int64_t month) {
  constexpr year_month first{std::chrono::year{1970}, std::chrono::January};
  return {sys_days{(first + months{month}) / std::chrono::Saturday[1]}, WEEKEND};
}

// Once the month's first weekend is over, the next month's is meant. June 2024 is month 653 and
// began on a Saturday: 2 June still gives 653, 3 June gives 654.
std::int64_t monthOfWeekend(sys_days day) {
  const year_month_day date(day);
  const std::int64_t month =
      (static_cast<int>(date.year()) - 1970) * 12 + static_cast<int>(static_cast<unsigned>(date.month())) - 1;
  return day < firstWeekend(month).start + WEEKEND ? month : month + 1;
}

// The first weekend of a month belongs to the list firstWeekends, so here it has length 0 and is
// skipped. Week 0 has such a Saturday, 3 January 1970; week 1 has the 10th and lasts two days.
Turn otherWeekend(std::int64_t week) {
  const sys_days saturday = A_MONDAY + days{7 * week + 5};
  const bool isFirst = firstWeekend(monthOfWeekend(saturday)).start == saturday;
  return {saturday, isFirst ? days{0} : WEEKEND};
}

// A list's place here is the last digit of its events' numbers, so moving a list would change the
// numbers that players have stored. There is room for ten.
constexpr std::array LISTS{
    List{"themes", weekOf, wholeWeek},
    List{"bonuses", daysOf<2>, daysInTurn<2>},
    List{"bonusesForOwners", daysOf<3>, daysInTurn<3>},
    List{"weekends", weekOf, otherWeekend},
    List{"firstWeekends", monthOfWeekend, firstWeekend},
};

// --- Its events

struct Event {
  std::int64_t id;
  std::int64_t start, end;  // both belong to it
  sys_days day;             // the first
  pugi::xml_node info;
};

// Numbers grow with the days, so whoever has seen one knows what is new.
std::int64_t numberOf(sys_days day, std::int64_t list) {
  // 1 June 2024 in list 3 gives 202406013.
  const year_month_day date(day);
  const auto part = [](auto value) { return static_cast<std::int64_t>(static_cast<unsigned>(value)); };
  return ((static_cast<int>(date.year()) * 100 + part(date.month())) * 100 + part(date.day())) * 10 + list;
}

class Events {
 public:
  explicit Events(const Game& game) : m_file(dataFile(game.settings(), "events.xml")) {}

  std::vector<Event> at(std::int64_t time) const {
    std::vector<Event> running = toldAt(time);
    std::erase_if(running, [time](const Event& event) { return event.start > time; });
    return running;
  }

  // What runs, and then what comes next of each list.
  std::vector<Event> toldAt(std::int64_t time) const {
    std::vector<Event> events;
    const sys_days today = localDate(time);
    for (std::size_t list = 0; list < LISTS.size(); ++list) {
      if (entriesOf(list).empty()) continue;
      // Goes on until an event starts after today, so a list gives what runs now, if anything, and
      // one to come. On a Wednesday themes gives this week and the next, weekends just the coming
      // weekend that isn't a month's first.
      for (std::int64_t turn = LISTS[list].turnOn(today);; ++turn) {
        const auto [start, length] = LISTS[list].turn(turn);
        if (length == days{0}) continue;
        events.push_back(eventOf(list, turn));
        if (start > today) break;
      }
    }
    std::ranges::stable_sort(events, {}, &Event::start);
    return events;
  }

 private:
  pugi::xml_object_range<pugi::xml_named_node_iterator> entriesOf(std::size_t list) const {
    return m_file.child("events").child(LISTS[list].name).children("eventInfo");
  }

  Event eventOf(std::size_t list, std::int64_t number) const {
    const Turn turn = LISTS[list].turn(number);
    // It is told from the beginning of the one before it.
    std::int64_t before = number - 1;
    while (LISTS[list].turn(before).length == days{0}) --before;
    // The number is taken from the start of the event before, since that is when this one is first
    // told. The theme that starts on 10 June 2024 is told from 3 June and has the number
    // 202406030, so numbers rise in the order in which events become known.
    return {.id = numberOf(LISTS[list].turn(before).start, static_cast<std::int64_t>(list)),
            .start = midnight(turn.start),
            .end = midnight(turn.start + turn.length) - 1,
            .day = turn.start,
            .info = entryInTurn(entriesOf(list), number)};
  }

  const pugi::xml_document& m_file;
};

int kindOf(const Event& event) {
  return event.info.attribute("eventType").as_int();
}

// --- What the player is told

// Each theme has a chair, and opens with it.
std::int64_t levelOfTheme(const Game& game, std::string_view theme) {
  const pugi::xml_document& chairs = dataFile(game.settings(), "info/deco/deco10_info.xml");
  for (const pugi::xml_node chair : chairs.child("root").child("decoInfo"))
    if (chair.attribute("theme").value() == theme) return chair.attribute("lv").as_llong();
  return 0;
}

constexpr std::pair<std::string_view, rules::UpgradeCategory> OWNERS[] = {
    {"cafe", rules::UPGRADE_STAIR},
    {"bike", rules::UPGRADE_BIKE},
    {"truck", rules::UPGRADE_FOOD_TRUCK},
    {"car", rules::UPGRADE_CAR},
};

// Some are only for those who have what they are about, or can buy it. Players come to that while they play,
// so the game hears of all events and shows those that are for them.
struct Condition {
  std::int64_t level = 0;
  int upgrade = rules::FOR_EVERYBODY;
};

Condition conditionOf(const Game& game, const Event& event) {
  Condition condition;
  if (kindOf(event) == rules::EVENT_DECO_DISCOUNT)
    condition.level = levelOfTheme(game, event.info.attribute("subType").value());
  for (const auto& [owner, upgrade] : OWNERS)
    if (event.info.attribute("for").value() == owner) condition.upgrade = upgrade;
  return condition;
}

bool isShown(const Event& event, const Player& player, const Game& game) {
  const auto [level, upgrade] = conditionOf(game, event);
  return player.number("level") >= level &&
         (upgrade == rules::FOR_EVERYBODY ||
          Premises(player, 0).level(static_cast<rules::UpgradeCategory>(upgrade), 0) > 0);
}

// Only one has a reward at a time, so the last one claimed is enough to know.
bool isClaimed(const Player& player, const Event& event) {
  return player.number("claimedEvent") == event.id;
}

// The text that tells more, which opens in the game.
void addPage(pugi::xml_node info, pugi::xml_node list) {
  constexpr int inGame = 1;
  const std::string page =
      list.parent().attribute("web").value() + std::string(list.attribute("page").value());
  info.append_attribute("browserType") = inGame;
  setValue(info, "url", page + ".html");
  setValue(info, "url2", page + "_en.html");
}

pugi::xml_document listFor(const Player& player, const Game& game) {
  const Events calendar(game);
  pugi::xml_document document;
  pugi::xml_node list = document.append_child("eventList");
  for (const Event& event : calendar.toldAt(game.now())) {
    pugi::xml_node info = list.append_copy(event.info);
    // The game gets upgrade instead of for, and coupon is most of the code that the player has to
    // type.
    for (const char* own : {"for", "coupon"}) info.remove_attribute(own);
    const auto [level, upgrade] = conditionOf(game, event);
    info.append_attribute("level") = level;
    info.append_attribute("upgrade") = upgrade;
    // The catalogue's own node is needed here: the copy hangs in the new document, where neither
    // page nor web is.
    addPage(info, event.info.parent());
    info.append_attribute("eventId") = event.id;
    info.append_attribute("startTime") = event.start;
    info.append_attribute("endTime") = event.end;
    info.append_attribute("get") = isClaimed(player, event) ? 1 : 0;
  }
  return document;
}

// Who has asked for them has seen them, but for the shop that only looks where its things come from. What
// isn't for the player yet will be new when it is, though its number is older than others that were seen.
void listEvents(Exchange& exchange) {
  constexpr std::int64_t fromShop = -1;
  Player& player = exchange.player;
  exchange.answer.copy(listFor(player, exchange.game).first_child());
  if (exchange.fields.number("lastEventId") == fromShop) return;
  // Starts from the stored number, so it never falls. With a hidden event 202406030 and a shown
  // one 202406031, the second can become the latest, and the first is written down as unseen, or
  // it would pass for seen later.
  std::int64_t latest = player.number("lastEventId");
  std::string unseen;
  for (const Event& event : Events(exchange.game).toldAt(exchange.game.now())) {
    if (isShown(event, player, exchange.game)) {
      latest = std::max(latest, event.id);
    } else {
      unseen += std::to_string(event.id) + ' ';
    }
  }
  player.set("lastEventId", latest);
  player.set("unseenEvents", unseen);
}

void tellEvents(Player& shown, const Game& game) {
  shown.set("eventList", encodeState(listFor(shown, game)));
}

// --- Rewards

// The moments at which a game that asks now may have looked at the clock.
std::array<std::int64_t, 3> momentsOf(std::int64_t now) {
  // An event that has just ended can still be found at the second moment, and one about to start
  // at the third.
  return {now, now - LATEST_CLAIM, now + LATENESS};
}

// As the game sends what somebody has typed: in small letters and without blanks.
std::string codeOf(const Event& event) {
  // The day is the event's first, without a leading zero: a coupon "Sweet Cake" that starts on the
  // 8th has the code sweetcake8. Only A to Z are made small.
  const auto day = static_cast<unsigned>(year_month_day(event.day).day());
  std::string code = event.info.attribute("coupon").value() + std::to_string(day);
  std::erase(code, ' ');
  std::ranges::transform(code, code.begin(), [](char letter) {
    return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter - 'A' + 'a') : letter;
  });
  return code;
}

// The same event can run at several of the moments; the first match decides, so a claimed one is
// refused at once. An event without rewardType is passed over like one with another number.
Event claimedEvent(const Exchange& exchange, const Events& calendar) {
  const std::int64_t id = exchange.fields.amount("eventId");
  for (const std::int64_t moment : momentsOf(exchange.game.now())) {
    for (const Event& event : calendar.at(moment)) {
      if (event.id != id || !event.info.attribute("rewardType")) continue;
      if (isClaimed(exchange.player, event))
        throw Refusal{REPEATED, {"이미 받은 보상입니다.", "You already have this reward."}};
      return event;
    }
  }
  throw Refusal{NOT_POSSIBLE, {"지금은 받을 수 없는 보상입니다.", "This reward can't be claimed now."}};
}

void checkCoupon(Exchange& exchange) {
  const Events calendar(exchange.game);
  const Event event = claimedEvent(exchange, calendar);
  if (kindOf(event) != rules::EVENT_COUPON || exchange.fields.text("coupon") != codeOf(event))
    throw Refusal{NOT_POSSIBLE, {"쿠폰 번호가 올바르지 않습니다.", "This isn't the coupon's code."}};
  exchange.player.set("couponEvent", event.id);
}

void claimReward(Exchange& exchange) {
  Player& player = exchange.player;
  const Events calendar(exchange.game);
  const Event event = claimedEvent(exchange, calendar);
  if (kindOf(event) == rules::EVENT_COUPON && player.number("couponEvent") != event.id)
    throw Refusal{NOT_POSSIBLE, {"쿠폰 번호를 먼저 입력하세요.", "This takes the coupon's code."}};
  player.set("claimedEvent", event.id);
  giveReward(exchange, event.info);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {1024, Proof::Session, "events", "", "", "", listEvents},
    {1026, Proof::Session, "a coupon's code", "", "", "", checkCoupon},
    {1023, Proof::Signed, "claim an event's reward", "", "", "storageInfo", claimReward},
};

// --- What they change

std::int64_t percentAt(const Events& calendar, std::int64_t time, std::initializer_list<EventKey> kinds) {
  // Events of the same kind that run together add up: 10 and 5 percent make 15. An event without
  // subType is compared as 0.
  std::int64_t percent = 0;
  for (const Event& event : calendar.at(time)) {
    if (std::ranges::any_of(kinds, [&event](const EventKey& key) {
          return key.kind == kindOf(event) && key.subType == event.info.attribute("subType").as_llong();
        }))
      percent += event.info.attribute("discountRatio").as_llong();
  }
  return percent;
}

}  // namespace

bool wasSeen(const Game& game, rules::EventKind kind) {
  const Events calendar(game);
  return std::ranges::any_of(momentsOf(game.now()), [&](std::int64_t moment) {
    return std::ranges::any_of(calendar.at(moment),
                               [kind](const Event& event) { return kindOf(event) == kind; });
  });
}

std::int64_t mostOfEvents(const Game& game, std::initializer_list<EventKey> events) {
  const Events calendar(game);
  std::int64_t most = 0;
  for (const std::int64_t moment : momentsOf(game.now()))
    most = std::max(most, percentAt(calendar, moment, events));
  return most;
}

// A percentage may have been shown some time before it is reported, so the time that the exchange
// tells is looked at too if the moments around now don't allow as much. What is returned is the
// shown value, which may be lower than the events give.
std::int64_t shownPercent(const Exchange& exchange, const char* field, rules::EventKind kind) {
  const std::int64_t shown = exchange.fields.amount(field);
  if (shown > 0 && shown > mostOfEvents(exchange.game, {{kind}}) &&
      shown > percentAt(Events(exchange.game), toldAt(exchange), {{kind}}))
    refuseDamaged(field);
  return shown;
}

// A tip counts if the field is exactly price and tip together. At a price of 200 and 15 percent,
// 230 gives 30, while 220 and 240 give 0.
std::int64_t shownTip(const Exchange& exchange, const char* field, std::int64_t price,
                      rules::EventKind kind) {
  if (exchange.fields.amount(field) <= price) return 0;
  const std::int64_t tip = price * mostOfEvents(exchange.game, {{kind}}) / 100;
  return exchange.fields.amount(field) == price + tip ? tip : 0;
}

// A sale that ran KEPT_OFFER ago still counts, next to the moments of mostOfEvents; the greater
// percentage wins.
std::int64_t discountOn(int theme, const Game& game) {
  const std::initializer_list<EventKey> sale = {{rules::EVENT_DECO_DISCOUNT, theme}};
  return std::max(mostOfEvents(game, sale), percentAt(Events(game), game.now() - KEPT_OFFER, sale));
}

// An event is new if its number is above both lastSeen and the stored lastEventId, or if it is
// noted in unseenEvents. It counts once the player meets its condition.
std::int64_t countNewEvents(const Player& player, const Game& game, std::int64_t lastSeen) {
  const std::int64_t seen = std::max(lastSeen, player.number("lastEventId"));
  const std::vector<std::string_view> unseen = words(player.text("unseenEvents"));
  return std::ranges::count_if(Events(game).toldAt(game.now()), [&](const Event& event) {
    const bool isNew = event.id > seen || std::ranges::find(unseen, std::to_string(event.id)) != unseen.end();
    return isNew && isShown(event, player, game);
  });
}

void addCouponNews(pugi::xml_node newsList, const Game& game) {
  const Events calendar(game);
  for (const Event& event : calendar.at(game.now())) {
    if (kindOf(event) != rules::EVENT_COUPON) continue;
    const std::string code = codeOf(event);
    pugi::xml_node news = newsList.prepend_child("news");
    // The number comes from the event's first day, not from its id, which is made of the day of
    // the event before.
    setValue(news, "newsId", numberOf(event.day, 0));
    setValue(news, "titleTop", "이번 주말 쿠폰: " + code);
    setValue(news, "titleTop2", "This weekend's coupon: " + code);
    setValue(news, "titleBottom", std::string("이벤트에서 쿠폰 번호를 입력하고 선물을 받으세요."));
    setValue(news, "titleBottom2", std::string("Enter the code at the events, and the gift is yours."));
    setValue(news, "timeDisplay", 1);
    setValue(news, "startTime", event.start);
    setValue(news, "endTime", event.end);
  }
}

const Feature features::events = {
    .rows = ROWS,
    .values = "lastEventId",
    .dayElements = "eventList",
    .atLogin = tellEvents,
};

}  // namespace server
