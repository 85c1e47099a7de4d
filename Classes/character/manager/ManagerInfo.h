#pragma once

#include <optional>

#include "character/MovingCharacter.h"

// The manager of the second floor. They stroll about, and come where the player calls them.
class ManagerInfo : public MovingCharacter {
 public:
  explicit ManagerInfo(Shop* cafe);

  // Puts them on the map, somewhere.
  void InitPos();
  // And off it.
  void hide();
  void process() override;
  // From the next whole tile on. Where no way leads they are at once.
  void setManagerPosition(Tile called);
  // Where the player has called them, until they are there.
  const std::optional<Tile>& calledTo() const { return m_goal; }
  bool isAt(Tile tile) const { return status == STANDING && tile == Tile{tileX, tileY}; }

  void characterClicked() override;

 private:
  enum Status { STANDING = 0, STROLLING = 1 };

  Tile findInitialPos() const;
  void stand();
  void answerCall();
  void stroll();
  void drawManager();

  std::optional<Tile> m_called;  // that they haven't set out for yet
  std::optional<Tile> m_goal;
  int m_wait = 0;    // frames until the next stroll
  int m_shown = -1;  // the view that was drawn last
};
