#pragma once

namespace server {

class Player;
struct Exchange;

// Refuses dishes that food tables and food storages have no room for. The room also shrinks, as when a table
// leaves, so whoever had too many before may keep them.
void checkRoom(const Exchange& exchange, const Player& before);

}  // namespace server
