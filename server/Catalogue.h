#pragma once

#include <pugixml.hpp>
#include <string>

namespace server {

struct GameSettings;

// Throws std::runtime_error, which tells a slip with its file and line.
pugi::xml_document loadFile(const std::string& path);

// A data file that holds prices: the game's own under "info/", else one of this server. Throws when there is
// none, because nothing may be had without its price. One that was changed by hand is read again; while it
// has a slip, which the log tells, what stood there before holds.
const pugi::xml_document& loadPrices(const GameSettings& settings, std::string_view file);

}  // namespace server
