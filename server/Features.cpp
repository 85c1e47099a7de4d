/*
 * Expands features.list into a table of pointers, one for each FEATURE entry, and searches their
 * rows in that order; the first row with the opcode wins.
 */
#include "server/Features.h"

namespace server {

std::span<const Feature* const> allFeatures() {
  static constexpr const Feature* ALL[] = {
#define FEATURE(name) &features::name,
#include "server/features.list"
#undef FEATURE
  };
  return ALL;
}

const Row* findRow(int opcode) {
  for (const Feature* feature : allFeatures())
    for (const Row& row : feature->rows)
      if (row.opcode == opcode) return &row;
  return nullptr;
}

}  // namespace server
