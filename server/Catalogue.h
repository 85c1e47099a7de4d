#pragma once

#include <cstdint>
#include <iterator>
#include <pugixml.hpp>
#include <string>
#include <string_view>

namespace server {

struct GameSettings;

// Throws std::runtime_error, which tells a slip with its file and line, or what has to stand there and
// doesn't.
pugi::xml_document loadFile(const std::string& path);

// A data file: the game's own under "info/", else one of this server. Throws when there is
// none, because nothing may be had without its price. One that was changed by hand is read again; while it
// has a slip, which the log tells, what stood there before holds.
const pugi::xml_document& dataFile(const GameSettings& settings, std::string_view file);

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
