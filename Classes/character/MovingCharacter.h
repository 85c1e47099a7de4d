#pragma once

#include <vector>

#include "character/CharacterInfo.h"
#include "path/PathAlgorithm.h"

// Somebody who walks the grid, a step a frame.
class MovingCharacter : public CharacterInfo {
 public:
  using CharacterInfo::CharacterInfo;

  static constexpr int Y_TOP = 1174;    // the street
  static constexpr int X_RIGHT = 3051;  // and its right end

  // How far they stand from its first lane, across the street.
  int getDiff() const;

  // On the map, but counted from its upper edge: y grows downward.
  engine::Vec2 place;

 protected:
  // Ways over the floor, from where they stand; empty when there is none.
  std::vector<int> wayTo(Tile target) const;
  // Sets out for the tile, or for the one before it when they go up to something and not onto it. False, and
  // nothing changes, when there is no way.
  bool walkTo(Tile target, bool stopBefore = false);
  // To any tile that they can reach, but not into the door.
  bool GetRandomPath();
  // A step along the path. It turns them, and keeps tile and drawing order; the figure stays where it is.
  void moveInShop();
  // Walks there from the first tile, where they stand.
  void setPath(std::vector<Tile> tiles);
  // In the middle of the tile.
  void placeOn(Tile tile);
  // So far in the direction that they face, whatever is there.
  void move(engine::Vec2 length);
  void stopWalking() { setPath({}); }

  // The street runs along both front walls: down from the map's left edge to the corner, and up again to the
  // right edge. Everybody there is drawn over everything in the restaurant.
  static constexpr engine::Vec2 CORNER{1534.7F, 1937};
  static constexpr float FIRST_LANE = Y_TOP + 104.3F;
  static constexpr int Z_STREET = 838;
  // A step along it. True when it led them round the corner.
  bool walkStreet(engine::Vec2 stride);
  bool isBetweenTiles() const { return m_stepsMade > 0; }
  bool hasArrived() const { return m_path.size() == m_pathIndex + 1; }

  // How many steps a tile takes, and how long they are.
  struct Pace {
    int steps;
    engine::Vec2 length;
  };
  static constexpr Pace WALK{14, {5, 2.5F}};
  static constexpr Pace HURRY{12, {6, 3}};
  virtual const Pace& getPace() const { return WALK; }

  std::vector<Tile> m_path;  // from where they set out to where they go
  int m_sortIndex = 0;       // their place in the map's order after the last step

 private:
  void turnTo(Tile next);
  void step();

  Pace m_pace = WALK;           // of the way that they are on
  std::size_t m_pathIndex = 0;  // the tile that they leave
  int m_stepsMade = 0;          // towards the next one
  engine::Vec2 m_pressedAt;
};
