/*
 * Finds the row for an opcode by searching the tables one after another; the first match wins, so
 * an opcode that stood in two tables would hide the later row.
 */
#include "server/requests/Rows.h"

#include <algorithm>

namespace server {

const Row* findRow(int opcode) {
  for (const std::span<const Row> rows :
       {loginRows(), accountRows(), restaurantRows(), guestRows(), purchaseRows(), upgradeRows(),
        achievementRows(), missionRows(), questRows(), seasonRows(), skinRows(), mailboxRows(),
        kitchenRows()}) {
    const auto row =
        std::find_if(rows.begin(), rows.end(), [&](const Row& one) { return one.opcode == opcode; });
    if (row != rows.end()) return &*row;
  }
  return nullptr;
}

}  // namespace server
