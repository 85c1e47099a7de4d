#pragma once

#include <cstdint>
#include <pugixml.hpp>
#include <string_view>

#include "Classes/rules/Grades.h"
#include "Classes/rules/Upgrades.h"

namespace server {

class Game;
class Player;

// The restaurant's grade for that result of a test.
int gradeOf(const Game& game, std::int64_t score);
bool hasTier(const Game& game, const Player& player, rules::Tier tier);

// What covers a floor, by the layout's short names: the street is the first floor's, and the stair, its front
// and its door are the cafe's. In the other floor's layout they mean nothing.
constexpr bool isCovering(std::string_view name, int floor) {
  const bool isOfCafe = name == "st" || name == "ow" || name == "do";
  return name == "bg" ? floor == 0 : floor == 1 || !isOfCafe;
}

// One floor of a restaurant as its player has saved it, for goals that are seen there.
class Premises {
 public:
  Premises(const Player& player, int floor);

  std::int64_t columns() const { return m_layout.attribute("h").as_int(); }
  std::int64_t rows() const { return m_layout.attribute("v").as_int(); }
  // "fl" the floor, "wa" its walls.
  bool hasCovering(const char* name) const {
    return isCovering(name, m_floor) && !m_layout.attribute(name).empty();
  }
  std::int64_t covering(const char* name) const { return m_layout.attribute(name).as_int(); }
  // What is placed, by the layout's short names: "ov" ovens, "ca" tills, "ft" food tables, "ta" tables, "ch"
  // chairs, "ph" pet houses. Their item is in `i`.
  auto items(const char* kind) const { return m_layout.children(kind); }
  std::int64_t count(const char* kind) const;
  std::int64_t count(const char* kind, std::int64_t item) const;
  bool hasItem(const char* kind, std::int64_t item) const { return count(kind, item) > 0; }
  std::int64_t servers() const;

  // A level that was paid for, and the highest one of its category.
  std::int64_t level(rules::UpgradeCategory category, std::int64_t item) const;
  std::int64_t highestLevel(rules::UpgradeCategory category) const;

 private:
  int m_floor;
  pugi::xml_document m_layoutText, m_serverText, m_levelText;
  pugi::xml_node m_layout;
};

}  // namespace server
