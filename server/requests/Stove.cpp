/*
 * Keeps a queue of dishes that cook one after the other, and reckons when they are ready. The
 * dishes are XML nodes in the player's records: m_queue holds handles to them by slot, changes go
 * straight into the nodes, and keep stores the records with the player. A new dish gets its end
 * from nextEnd and enters through add; finish or finishEarly marks it done, and remove takes it
 * out and closes the gap. Oven narrows this to one chef and adds serving.
 */
#include "server/requests/Stove.h"

#include <algorithm>
#include <iterator>

#include "Classes/rules/Cooking.h"
#include "server/Catalogue.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Floor.h"
#include "server/requests/Shown.h"

namespace server {
namespace {

[[noreturn]] void refuseMissing() {
  throw Refusal{NOT_POSSIBLE, {"오븐에 없는 요리입니다.", "This dish isn't in the oven."}};
}

}  // namespace

std::int64_t boostEndOf(const Player& player, int floor, rules::UpgradeCategory category, std::int64_t item) {
  const Records levels(player, onFloor(floor, "upgradeInfo"), "upgradeInfo", "upgrade");
  return valueOf(levels.find({{"category", category}, {"itemId", item}}), "boostEndTime");
}

void refund(Exchange& exchange, pugi::xml_node cooking) {
  const std::int64_t cost = rules::refundFor(static_cast<int>(valueOf(cooking, "price")),
                                             valueOf(cooking, "status") != Stove::COOKING);
  const std::int64_t shown = exchange.fields.amount("gold");
  // 0 is accepted whatever is due, and then nothing is earned; another amount must be exactly the
  // one reckoned here.
  if (shown != 0 && shown != cost) refuseDamaged("gold");
  exchange.player.earn("gold", shown);
}

void refuseUnfinished() {
  throw Refusal{NOT_POSSIBLE, {"요리가 아직 끝나지 않았습니다.", "This dish isn't ready yet."}};
}

Stove::Stove(Exchange& exchange, Records cookings, std::int64_t boostEnd, std::string clock)
    : m_exchange(exchange),
      m_cookings(std::move(cookings)),
      m_clock(std::move(clock)),
      m_now(exchange.game.now()),
      m_boostEnd(boostEnd) {
  for (const pugi::xml_node cooking : m_cookings.all()) m_queue.push_back(cooking);
}

Stove::Stove(Exchange& exchange, Records cookings, std::int64_t boostEnd, std::string clock,
             std::int64_t chef)
    : Stove(exchange, std::move(cookings), boostEnd, std::move(clock)) {
  // Only the queue is narrowed. The other chefs' dishes stay in m_cookings, so keep stores them as
  // well.
  std::erase_if(m_queue, [chef](pugi::xml_node cooking) { return valueOf(cooking, "chefId") != chef; });
}

std::int64_t Stove::freeSince() const {
  // The player's clock stands in for done dishes that have left. With a clock of 100 and a done
  // dish that ended at 160, the answer is 160.
  std::int64_t free = m_exchange.player.number(m_clock);
  for (const pugi::xml_node dish : m_queue)
    if (valueOf(dish, "status") == DONE) free = std::max(free, valueOf(dish, "endTime"));
  return free;
}

std::int64_t Stove::nextEnd(std::int64_t sec) const {
  const std::int64_t before = m_queue.empty() ? 0 : valueOf(m_queue.back(), "endTime");
  const std::int64_t free = std::max(before, freeSince());
  const auto endFrom = [&](std::int64_t start) {
    return static_cast<std::int64_t>(rules::endOfWork(std::max(free, start), sec, m_boostEnd));
  };
  const std::int64_t told = m_exchange.fields.amount("endTime");
  if (told < endFrom(m_now) - LATENESS) refuseDamaged("endTime");
  // Without a boost, 300 seconds of work put in at 1000 on a free stove end at 1300; a told 5000
  // is cut to 1300 plus LATENESS. Behind a dish that ends at 2000, with now plus LATENESS still
  // before that, both bounds are 2300, so that is the result.
  return std::clamp(told, endFrom(m_now - LATENESS), endFrom(m_now + LATENESS));
}

void Stove::add(pugi::xml_node cooking, std::int64_t endTime, std::int64_t price, std::int64_t portions) {
  // Read before the push below, while the last in the queue is still the dish in front.
  const std::int64_t start = m_queue.empty() ? 0 : valueOf(m_queue.back(), "endTime");
  setValue(cooking, "foodId", m_exchange.fields.amount("foodId"));
  setValue(cooking, "price", price);
  setValue(cooking, "qty", portions);
  setValue(cooking, "status", COOKING);
  setValue(cooking, "endTime", endTime);
  setValue(cooking, "creDate", std::max(start, m_now));
  m_queue.push_back(cooking);
  keep();
}

pugi::xml_node Stove::requested() const {
  const Fields& fields = m_exchange.fields;
  const auto slot = static_cast<std::size_t>(fields.amount("slotId"));
  // The slot is used as the index in the queue, which is why remove must leave no gap in the
  // numbers.
  const pugi::xml_node cooking = slot < m_queue.size() ? m_queue[slot] : pugi::xml_node();
  if (!cooking || (fields.has("foodId") && valueOf(cooking, "foodId") != fields.number("foodId")))
    refuseMissing();
  return cooking;
}

pugi::xml_node Stove::first() const {
  if (m_queue.empty()) refuseMissing();
  return m_queue.front();
}

bool Stove::isDue(pugi::xml_node cooking) const {
  return valueOf(cooking, "status") == COOKING && valueOf(cooking, "endTime") <= m_now + LATENESS;
}

bool Stove::isLongDue(pugi::xml_node cooking) const {
  constexpr std::int64_t clocksApart = 10;
  return isDue(cooking) && workLeft(cooking) <= clocksApart;
}

std::int64_t Stove::workLeft(pugi::xml_node cooking) const {
  return static_cast<std::int64_t>(rules::workLeft(m_now, valueOf(cooking, "endTime"), m_boostEnd));
}

void Stove::finish(pugi::xml_node cooking) {
  // The end time stays as it is, since freeSince and nextEnd count from it.
  setValue(cooking, "status", DONE);
  keep();
}

void Stove::finishEarly(pugi::xml_node cooking) {
  // Before the status changes, since moveUp tells the rules which dishes are done.
  moveUp(cooking);
  // At 1000, a dish that was to end at 1600 gets 1000 if the stove was free by then; an end that
  // has already passed isn't moved later.
  setValue(cooking, "endTime", std::min(valueOf(cooking, "endTime"), std::max(m_now, freeSince())));
  finish(cooking);
}

void Stove::remove(pugi::xml_node cooking) {
  moveUp(cooking);
  // Needs the dish still in the queue: freeSince counts its end, which the clock then remembers. A
  // dish thrown away while cooking leaves the clock alone.
  if (valueOf(cooking, "status") == DONE) m_exchange.player.set(m_clock, freeSince());
  const auto place = std::ranges::find(m_queue, cooking);
  // Removing slot 1 of 0, 1 and 2 turns slot 2 into 1.
  for (auto later = place + 1; later != m_queue.end(); ++later)
    setValue(*later, "slotId", valueOf(*later, "slotId") - 1);
  cooking.parent().remove_child(cooking);
  m_queue.erase(place);
  keep();
}

void Stove::moveUp(pugi::xml_node ended) {
  std::vector<rules::Cooking> times;
  for (const pugi::xml_node dish : m_queue)
    times.emplace_back(static_cast<double>(valueOf(dish, "endTime")), valueOf(dish, "status") == DONE);
  // `ended` must be in the queue, or the index would point past its end.
  rules::moveUp(times, std::ranges::find(m_queue, ended) - m_queue.begin(), std::max(m_now, freeSince()),
                m_boostEnd);
  for (std::size_t i = 0; i < times.size(); ++i)
    setValue(m_queue[i], "endTime", static_cast<std::int64_t>(times[i].end));
}

// --- An oven

Oven::Oven(Exchange& exchange, int floor) : Oven(exchange, floor, exchange.fields.amount("chefId")) {}

Oven::Oven(Exchange& exchange, int floor, std::int64_t chef)
    : Stove(exchange, {exchange.player, onFloor(floor, "cookingInfo"), "cookingInfo", "cooking"},
            boostEndOf(exchange.player, floor, rules::UPGRADE_CHEFS[floor], chef),
            onFloor(floor, "ovenFree" + std::to_string(chef)), chef),
      m_floor(floor),
      m_chef(chef) {}

void Oven::add(std::int64_t sec, std::int64_t endTime, std::int64_t price, std::int64_t portions) {
  // Slots run from 0 without gaps, so the count is the next free one: 2 when 0 and 1 are taken.
  pugi::xml_node cooking = m_cookings.findOrAdd({{"chefId", m_chef}, {"slotId", count()}});
  setValue(cooking, "foodCategory", m_exchange.fields.amount("foodCategory"));
  setValue(cooking, "sec", sec);
  Stove::add(cooking, endTime, price, portions);
}

std::int64_t Oven::serve(pugi::xml_node cooking) {
  if (valueOf(cooking, "status") != DONE) refuseUnfinished();
  // Read now, because remove destroys the node.
  const std::int64_t portions = valueOf(cooking, "qty");
  m_exchange.things.give(
      {Thing::DISH, {m_floor, valueOf(cooking, "foodCategory"), valueOf(cooking, "foodId")}}, portions);
  m_exchange.player.earn(m_floor == 0 ? "done.servedCnt" : "done.servedCnt2", portions);
  remove(cooking);
  return rules::expForServing(portions);
}

}  // namespace server
