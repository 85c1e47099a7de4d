/*
 * Declares the tables of requests, one function for each topic, and the search over them; a new
 * table must also join the list in findRow, or that search won't reach its rows.
 */
#pragma once

#include <span>

#include "server/Row.h"

namespace server {

std::span<const Row> loginRows();
std::span<const Row> accountRows();
std::span<const Row> restaurantRows();
std::span<const Row> guestRows();
std::span<const Row> purchaseRows();
std::span<const Row> upgradeRows();
std::span<const Row> achievementRows();
std::span<const Row> missionRows();
std::span<const Row> questRows();
std::span<const Row> seasonRows();
std::span<const Row> skinRows();
std::span<const Row> mailboxRows();
std::span<const Row> kitchenRows();

// Nothing for a request that the server doesn't know.
const Row* findRow(int opcode);

}  // namespace server
