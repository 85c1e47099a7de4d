/*
 * Builds a table of ways when a target is first asked for and reuses it for later walks to the
 * same tile. Tables are found by target alone, not by shop, so Init has to run whenever the floor
 * or the shop changes; otherwise walks follow the old floor.
 */
#include "path/PathWrapper.h"

#include "shop/Shop.h"

void PathWrapper::Init() {
  m_tables.clear();
}

// The reference stays good while other targets are added, because a map doesn't move its entries,
// but not beyond Init.
const PathAlgorithm& PathWrapper::getPathAlgorithm(const Shop* shop, int target) {
  const auto found = m_tables.find(target);
  if (found != m_tables.end()) return found->second;
  return m_tables.emplace(target, PathAlgorithm(shop->itemMap(), shop->sizeV, shop->sizeH, target))
      .first->second;
}

const PathAlgorithm* PathWrapper::getPathAlgorithm(int target) const {
  const auto found = m_tables.find(target);
  return found == m_tables.end() ? nullptr : &found->second;
}

std::vector<int> PathWrapper::getRandomPath(const Shop* shop, int target, bool vertical, int start) {
  return getPathAlgorithm(shop, target).GetShortestPath(vertical, start);
}

std::vector<int> PathWrapper::getShortestPath2(const Shop* shop, int target, bool vertical, int start1,
                                               int start2) {
  // compareList returns a reference to one of these two temporaries; returning by value copies it
  // before they are gone.
  return compareList(getRandomPath(shop, target, vertical, start1),
                     getRandomPath(shop, target, vertical, start2));
}

const std::vector<int>& PathWrapper::compareList(const std::vector<int>& first,
                                                 const std::vector<int>& second) {
  const bool takeSecond = first.empty() || (!second.empty() && second.size() < first.size());
  return takeSecond ? second : first;
}
