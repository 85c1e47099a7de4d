#pragma once

#include "engine/base/Object.h"
#include "engine/input/Touch.h"
#include "tutorial/HandPlace.h"

class IMapTouch;

// What the restaurant is busy with for a while: a dish that looks for a place, furnishing, a grade test. It
// exists only meanwhile, holds all that the task needs, and puts everything back however it ends.
//
//   restaurant->enter<FoodMove>(oven, drag);
//
// Its `init` answers false when there is nothing to do. The menus are away while it lasts.
class Mode : public engine::Object {
 public:
  ~Mode() override;

  // It hears of every touch on the map first, and answers whether the touch is used up. The map pans with the
  // others.
  enum Phase {
    BEGAN = 0,
    MOVED = 1,
    ENDED = 2,
    LOST = 3,  // to something that opened, or with the window: nothing was tapped or dropped there
  };
  virtual bool handleTouchEvent(const engine::Touch& touch, Phase phase) = 0;
  // The back key: the player has thought better of it.
  virtual void cancel() = 0;
  // Each frame.
  virtual void process() {}
  // Where the tutorial's hand points when its present step leads through it.
  virtual HandPlace taught() { return {}; }
  // Whether what the player owns stays in sight.
  virtual bool showsCounters() const { return false; }
  // Whether guests and staff stand still.
  virtual bool stopsWorld() const { return false; }
  // Whether nobody and nothing new comes.
  virtual bool isGradeTest() const { return false; }
  // What on the map can be tapped all the same.
  virtual bool admits(const IMapTouch& /*thing*/) const { return false; }

 protected:
  // The balloons of what stands on the map go until it ends.
  void hideBalloons() const;
  // Ends it: menus and balloons come back.
  void leave();
};
