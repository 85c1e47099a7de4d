#pragma once

#include <cstdint>
#include <pugixml.hpp>

namespace server {

class Player;

// A kind of whale in the decoration shop's list, with its price; refuses when there is none.
pugi::xml_node whaleEntry(const pugi::xml_document& prices, std::int64_t kind);

// A second whale of a kind renews the one that is there.
void addWhale(Player& player, pugi::xml_node entry);

}  // namespace server
