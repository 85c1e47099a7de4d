#pragma once

#include <map>
#include <vector>

#include "path/PathAlgorithm.h"

class Shop;

// One table of ways for each tile that somebody walked to, until the floor changes.
class PathWrapper {
 public:
  // Forgets every table; after each change of the floor.
  void Init() { m_tables.clear(); }

  const PathAlgorithm& getPathAlgorithm(const Shop* shop, int target);
  // None when nobody has asked for it yet.
  const PathAlgorithm* getPathAlgorithm(int target) const;
  std::vector<int> getRandomPath(const Shop* shop, int target, bool vertical, int start);
  // The shorter of the ways from two starts.
  std::vector<int> getShortestPath2(const Shop* shop, int target, bool vertical, int start1, int start2);

 private:
  std::map<int, PathAlgorithm> m_tables;
};
