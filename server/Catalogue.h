#pragma once

#include <cstdint>
#include <iterator>
#include <pugixml.hpp>
#include <string>
#include <string_view>

namespace server {

class Game;
class Player;
struct GameSettings;

// Throws std::runtime_error, which tells a slip with its file and line.
pugi::xml_document loadFile(const std::string& folder, const std::string& name);

// All that a server goes by. A slip is told at the start, before it closes a restaurant.
void readDataFiles(GameSettings& settings);

// A data file: the game's own under "info/", else one of this server. Throws when there is none, because
// nothing may be had without its price. This server's own are read again when they were changed by hand;
// while one has a slip or is gone, which the log tells, what stood there before holds.
const pugi::xml_document& dataFile(const GameSettings& settings, std::string_view file);
// Another text once another document holds.
std::string editionOf(const GameSettings& settings, std::string_view file);

// What players are given by a data file, such as today's quests, stays as it was, whatever the file says
// since then. They keep only its number: the text is there once for all.
pugi::xml_document keepFile(Game& game, Player& player, const std::string& file);
pugi::xml_document keptFile(Game& game, const Player& player, const std::string& file);

// Whoever changes a file may have left any list empty, or shorter than it was. Then there is no node.
template <class List>
pugi::xml_node entryAt(const List& list, std::int64_t place) {
  return place < std::distance(list.begin(), list.end()) ? *std::next(list.begin(), place) : pugi::xml_node();
}
// The entries take turns.
template <class List>
pugi::xml_node entryInTurn(const List& list, std::int64_t turn) {
  const std::int64_t count = std::distance(list.begin(), list.end());
  return count == 0 ? pugi::xml_node() : entryAt(list, turn % count);
}

}  // namespace server
