#pragma once

#include <map>
#include <vector>

#include "path/PathAlgorithm.h"

class Shop;

// One table of ways for each tile that somebody walked to, until the floor changes.
class PathWrapper {
 public:
  // Forgets every table; after each change of the floor.
  void Init();

  const PathAlgorithm& getPathAlgorithm(const Shop* shop, int target);
  // None when nobody has asked for it yet.
  const PathAlgorithm* getPathAlgorithm(int target) const;
  std::vector<int> getRandomPath(const Shop* shop, int target, bool vertical, int start);
  // The shorter of the ways from two starts.
  std::vector<int> getShortestPath2(const Shop* shop, int target, bool vertical, int start1, int start2);
  // Of two ways the shorter one, if there is any; the first of equally long ones.
  static const std::vector<int>& compareList(const std::vector<int>& first, const std::vector<int>& second);

 private:
  std::map<int, PathAlgorithm> m_tables;
};
