/*
 * Finds out what a request has added to the player's texts or removed from them, and refuses
 * additions that nobody accounts for. Each text is decoded from Base64, read as XML and counted by
 * its holder into a map, and the counts before are subtracted from those after. Gives and takes
 * are booked in m_given, and changes() works out the balance anew on each call, so a booking shows
 * in the next came, gone or settle. Gives have to be booked before settle, which refuses whatever
 * is still above zero.
 */
#include "server/Things.h"

#include <pugixml.hpp>
#include <string>
#include <vector>

#include "Classes/cipher/Base64.h"
#include "Classes/rules/Layouts.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Player.h"
#include "server/Refusal.h"
#include "server/requests/Floor.h"
#include "server/requests/Layouts.h"

namespace server {
namespace {

// The game also reads an older dialect, which would hide things from this server.
void count(const Feature::Holder& holder, int floor, const std::string& text, Things& things) {
  if (text.empty()) return;
  pugi::xml_document document;
  document.load_string(cipher::base64_decode(text).c_str());
  const pugi::xml_node root = document.first_child();
  // Only the first node is counted, so another one beside it would go unnoticed; such a text is
  // refused.
  if (std::string_view(root.name()) != holder.root || root.next_sibling())
    refuseDamaged(std::string(holder.text));
  holder.count(Fields(root), floor, things);
}

// What stands in a layout that isn't on the map is the player's as well.
std::vector<std::string> namesOf(const Feature::Holder& holder) {
  std::vector<std::string> names{std::string(holder.text)};
  for (int layout = 0; layout < rules::LAYOUTS; ++layout) names.push_back(waitingText(holder.text, layout));
  return names;
}

// Calls `use` with each text that can hold things.
template <class Use>
void eachText(Use use) {
  for (const Feature* feature : allFeatures())
    for (const Feature::Holder& holder : feature->holders)
      for (const int floor : {0, 1})
        for (const std::string& text : namesOf(holder)) use(holder, floor, onFloor(floor, text));
}

}  // namespace

void add(Things& things, const Thing& thing, std::int64_t count) {
  constexpr std::int64_t most = 1'000'000;
  constexpr std::size_t mostKinds = 10'000;
  // The entry is made before the check, so a new thing counts towards the limit on kinds. A sum of
  // 1,000,000 passes, one more throws.
  std::int64_t& all = things[thing];
  if ((all += count) > most || things.size() > mostKinds)
    throw Refusal{NOT_POSSIBLE, {"너무 많은 물건입니다.", "Nobody can have so many of one thing."}};
}

Things Ledger::changes() const {
  Things before;
  Things now;
  eachText([&](const Feature::Holder& holder, int floor, const std::string& name) {
    // Equal texts would cancel out, so they needn't be decoded. A thing that moves between two
    // texts changes both, and its -1 and +1 make 0.
    if (m_before.text(name) == m_now.text(name)) return;
    count(holder, floor, m_before.text(name), before);
    count(holder, floor, m_now.text(name), now);
  });
  for (const auto& [thing, number] : before) now[thing] -= number;
  for (const auto& [thing, number] : m_given) now[thing] -= number;
  return now;
}

Things Ledger::owned(Thing::Kind kind) const {
  Things things;
  eachText([&](const Feature::Holder& holder, int floor, const std::string& name) {
    count(holder, floor, m_now.text(name), things);
  });
  std::erase_if(things, [&](const auto& one) { return one.first.kind != kind; });
  return things;
}

Things Ledger::came(Thing::Kind kind) const {
  Things things = changes();
  std::erase_if(things, [&](const auto& one) { return one.first.kind != kind || one.second <= 0; });
  return things;
}

Things Ledger::gone(Thing::Kind kind) const {
  Things things = changes();
  std::erase_if(things, [&](const auto& one) { return one.first.kind != kind || one.second >= 0; });
  for (auto& [thing, number] : things) number = -number;
  return things;
}

void Ledger::take(const Thing& thing, std::int64_t count) {
  const Things things = changes();
  const auto found = things.find(thing);
  // What has gone stands below zero: 5 before and 2 now make -3. Taking 2 leaves -1, and taking 2
  // again is refused.
  if (count > 0 && (found == things.end() || -found->second < count)) {
    throw Refusal{NOT_POSSIBLE, {"가지고 있지 않은 물건입니다.", "You don't have this any more."}};
  }
  m_given[thing] -= count;
}

Things Ledger::takeGone(Thing::Kind kind) {
  // These amounts are above zero, so booking them as taken brings each balance to 0, and a second
  // call finds nothing.
  Things things = gone(kind);
  for (const auto& [thing, count] : things) m_given[thing] -= count;
  return things;
}

void Ledger::settle() const {
  for (const auto& [thing, number] : changes()) {
    if (number > 0)
      throw Refusal{NOT_POSSIBLE, {"받은 적이 없는 물건입니다.", "Nobody has given you all of this."}};
  }
}

}  // namespace server
