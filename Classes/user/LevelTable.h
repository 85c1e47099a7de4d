#pragma once

#include <array>
#include <cstddef>

#include "rules/Upgrades.h"
#include "shop/CatalogueRecords.h"

// The levels that rules have prices of, as an Upgradable tells them.
template <std::size_t LEVELS>
class LevelTable {
 public:
  constexpr explicit LevelTable(const rules::LevelPrice (&prices)[LEVELS]) {
    for (std::size_t i = 0; i < LEVELS; ++i) {
      m_levels[i] = {.level = static_cast<int>(i) + 1,
                     .gold = prices[i].gold,
                     .upgradeTime = prices[i].minutes,
                     .exp = prices[i].exp,
                     .sp = prices[i].reputation};
    }
  }
  // None above the highest, and below level 1.
  constexpr const UpgradeInfo* find(int level) const {
    return level >= 1 && level <= static_cast<int>(LEVELS) ? &m_levels[level - 1] : nullptr;
  }

 private:
  std::array<UpgradeInfo, LEVELS> m_levels{};
};
