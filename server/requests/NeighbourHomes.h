#pragma once

#include <pugixml.hpp>
#include <string>

#include "server/Player.h"

namespace server {

class Game;

// Furnishes the neighbours' restaurants: neighbours/rooms.xml draws them, and a neighbour's line says which
// one it is, in which theme, and who works there.
class NeighbourHomes {
 public:
  explicit NeighbourHomes(const Game& game);

  // Gives the neighbour all texts of the restaurant.
  void furnish(Player& neighbour, pugi::xml_node line);

 private:
  void furnishFloor(Player& neighbour, pugi::xml_node line, int floor);
  // The piece of a theme in that data file of the decoration shop.
  int pieceOf(const char* file, const std::string& theme, int plain = 0);
  pugi::xml_document drawRoom(pugi::xml_node room, int floor, pugi::xml_node line);

  const Game& m_game;
  const pugi::xml_document& m_rooms;
};

}  // namespace server
