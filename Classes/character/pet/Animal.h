#pragma once

#include "character/MovingCharacter.h"

// A pet or a stray. It walks a while and stands a while, and then a balloon may show what it likes to eat:
// who touches the balloon gets something.
class Animal : public MovingCharacter {
 public:
  Animal() : MovingCharacter(KIND_PET) {}
  ~Animal() override;

  // Its kind's.
  void playEffect() const;
  // Where it is just now, also between two tiles.
  bool touches() const override;
  // Off the map, until it is drawn again.
  void hide();

 protected:
  // Makes what isn't there yet, for the kind of its id. Strays don't look like pets.
  void makeFigures(bool isStray);
  void removeFigures();
  void drawPet(bool walks);
  // It shows as long as the restaurant's balloons do.
  void showBalloon(bool show);
  virtual void balloonClicked() = 0;

  // On the street each has its own lane and pace.
  static constexpr int LANES = 75;
  void setRandomVelocity();

  int m_wait = 0;         // frames, until it does something else
  int m_lane = 0;         // how far from the wall it walks
  engine::Vec2 m_stride;  // a frame's way on the street

 private:
  enum View { NONE = -1, FRONT, BACK, FRONT_WALKING, BACK_WALKING };

  void drawBalloon() const;

  View m_view = NONE;  // that is shown
  engine::Weak<engine::Node> m_balloon;
  bool m_hasBalloon = false;
};
