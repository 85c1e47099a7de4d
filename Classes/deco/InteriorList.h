#pragma once

#include <vector>

#include "deco/DecoKind.h"
#include "deco/InteriorInfo.h"

// How many there are of each decoration of a kind, at each grade; sorted by item, then by grade.
class InteriorList {
 public:
  InteriorInfo* find(int id, int grade) const;
  // None past the ends.
  InteriorInfo* at(int position) const;
  // Keeps that many more.
  InteriorInfo* add(DecoKind kind, int id, int grade, int count);
  // Keeps a record of its own, behind those of the same item and grade.
  void insert(InteriorInfo* info);
  void remove(const InteriorInfo* info);

  int size() const { return static_cast<int>(m_records.size()); }
  auto begin() const { return m_records.begin(); }
  auto end() const { return m_records.end(); }

 private:
  std::vector<engine::Ref<InteriorInfo>> m_records;
};
