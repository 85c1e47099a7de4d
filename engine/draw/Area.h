#pragma once

#include <algorithm>

namespace engine {

// Pixels from `left` up to, but not with, `right`.
struct Run {
  int left = 0;
  int right = 0;
  bool isEmpty() const { return left >= right; }
  int length() const { return right - left; }
};

inline Run common(Run a, Run b) {
  return {std::max(a.left, b.left), std::min(a.right, b.right)};
}

// The smallest run that has both.
inline Run joined(Run a, Run b) {
  if (a.isEmpty()) return b;
  return b.isEmpty() ? a : Run{std::min(a.left, b.left), std::max(a.right, b.right)};
}

struct Area {
  Run columns;
  Run rows;
  bool isEmpty() const { return columns.isEmpty() || rows.isEmpty(); }
};

inline Area common(const Area& a, const Area& b) {
  return {common(a.columns, b.columns), common(a.rows, b.rows)};
}

}  // namespace engine
