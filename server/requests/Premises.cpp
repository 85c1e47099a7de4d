/*
 * Reads one floor of a restaurant out of its player's saved texts and answers questions about it.
 * The constructor decodes the layout, the servers and the upgrades from Base64 into XML; the other
 * methods search these documents. They are copies, so later changes to the player don't show here.
 */
#include "server/requests/Premises.h"

#include <algorithm>
#include <iterator>
#include <string>

#include "Classes/cipher/Base64.h"
#include "Classes/rules/Restaurant.h"
#include "server/Catalogue.h"
#include "server/Game.h"
#include "server/Player.h"
#include "server/Records.h"

namespace server {
namespace {

// The ranges of pugixml have no size, so this walks through them.
template <class Range>
std::int64_t length(const Range& range) {
  return std::distance(range.begin(), range.end());
}

}  // namespace

int gradeOf(const Game& game, std::int64_t score) {
  const pugi::xml_document& file = dataFile(game.settings(), "info/etc/grade_info.xml");
  return rules::gradeOf(score, file.child("gradeInfo").children(),
                        [](pugi::xml_node grade) { return grade.attribute("score").as_int(); });
}

bool hasTier(const Game& game, const Player& player, rules::Tier tier) {
  return rules::isInTier(gradeOf(game, player.number("bestScore")), tier);
}

Premises::Premises(const Player& player, int floor) : m_floor(floor) {
  // Only floor 1 has the prefix; any other number reads the first floor's texts.
  const std::string prefix = floor == 1 ? "cafe." : "";
  const auto load = [&](pugi::xml_document& document, const std::string& name) {
    document.load_string(cipher::base64_decode(player.text(prefix + name)).c_str());
  };
  load(m_layoutText, "decoInfo");
  load(m_serverText, "serverInfo");
  load(m_levelText, "upgradeInfo");
  // A handle into m_layoutText, valid only as long as that document. Without a "di" element it is
  // empty, and columns, rows and counts are 0.
  m_layout = m_layoutText.child("di");
}

std::int64_t Premises::count(const char* kind) const {
  return length(items(kind));
}

std::int64_t Premises::count(const char* kind, std::int64_t item) const {
  return std::ranges::count_if(
      items(kind), [&](pugi::xml_node placed) { return placed.attribute("i").as_llong() == item; });
}

std::int64_t Premises::servers() const {
  return length(m_serverText.document_element().children("c"));
}

std::int64_t Premises::level(rules::UpgradeCategory category, std::int64_t item) const {
  // The first matching record decides; without one the level is 0.
  for (const pugi::xml_node record : m_levelText.child("upgradeInfo"))
    if (valueOf(record, "category") == category && valueOf(record, "itemId") == item)
      return valueOf(record, "upgradeLevel");
  return 0;
}

std::int64_t Premises::highestLevel(rules::UpgradeCategory category) const {
  // Stays 0 when the category has no record.
  std::int64_t highest = 0;
  for (const pugi::xml_node record : m_levelText.child("upgradeInfo"))
    if (valueOf(record, "category") == category) highest = std::max(highest, valueOf(record, "upgradeLevel"));
  return highest;
}

}  // namespace server
