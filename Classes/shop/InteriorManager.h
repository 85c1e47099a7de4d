#pragma once

#include <array>

#include "deco/InteriorList.h"
#include "engine/base/Object.h"

class Shop;

// What is placed on a floor: how many there are of each decoration, at each grade. Staff, their places and
// the accessories that have a part to play don't count.
class InteriorManager : public engine::Object {
 public:
  explicit InteriorManager(Shop* shop);
  // Counts anew.
  void Init();

  // How many different ones there are of that kind.
  int getCnt(DecoKind kind) const { return listOf(kind).size(); }
  int getCnt(DecoKind kind, int id, int grade) const;
  const InteriorInfo* getInteriorInfo(DecoKind kind, int id, int grade) const;
  const InteriorInfo* getInteriorInfo(DecoKind kind, int position) const;

 private:
  const InteriorList& listOf(DecoKind kind) const { return m_lists.at(kind.group).at(kind.category); }
  void add(DecoKind kind, int id, int grade);

  engine::Weak<Shop> m_shop;
  std::array<std::array<InteriorList, DECO_CATEGORIES>, DECO_GROUPS> m_lists;
};
