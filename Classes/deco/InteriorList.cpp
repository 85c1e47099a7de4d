#include "deco/InteriorList.h"

#include <algorithm>
#include <utility>

namespace {

std::pair<int, int> orderOf(const InteriorInfo* info) {
  return {info->id, info->grade};
}

}  // namespace

InteriorInfo* InteriorList::find(int id, int grade) const {
  const auto found = std::ranges::find(m_records, std::pair(id, grade), orderOf);
  return found == m_records.end() ? nullptr : found->get();
}

InteriorInfo* InteriorList::at(int position) const {
  return position >= 0 && position < size() ? m_records[position].get() : nullptr;
}

InteriorInfo* InteriorList::add(DecoKind kind, int id, int grade, int count) {
  if (InteriorInfo* info = find(id, grade)) {
    info->cnt += count;
    return info;
  }
  auto* info = engine::make<InteriorInfo>(kind.group, kind.category, id);
  info->grade = grade;
  info->cnt = count;
  insert(info);
  return info;
}

void InteriorList::insert(InteriorInfo* info) {
  m_records.insert(std::ranges::upper_bound(m_records, orderOf(info), {}, orderOf), info);
}

void InteriorList::remove(const InteriorInfo* info) {
  std::erase_if(m_records, [info](const auto& record) { return record.get() == info; });
}
