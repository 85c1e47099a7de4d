#pragma once

#include <vector>

#include "delivery/Courier.h"

// A courier on wheels: it parks beside a board with its orders, and follows the streets around the
// restaurant. Bike and electric car are two.
class RoadVehicle : public Courier {
 public:
  // From where it parks it drives along these corners until it is out of sight, and comes back along others.
  struct Road {
    engine::Vec2 board;
    engine::Vec2 parked;
    std::vector<engine::Vec2> away;
    std::vector<engine::Vec2> back;
    engine::Vec2 picture;  // of the parked one, from its place
  };
  // Its pictures have the level and `.png` behind that name; seen from the front and the back also "_a",
  // "_b".
  RoadVehicle(Shop* shop, FrameOrder frame, TouchOrder touch, const Road& road, std::string pictures);

  std::string getPicture(int level, bool onItsWay) const override {
    return pictureOf(level, onItsWay ? "_a" : "");
  }

  engine::Vec2 getPlace() const override { return m_road.parked; }

  void draw() override;

 protected:
  virtual float getSpeed() const = 0;  // units to the side in a frame

  void drawParked() override;
  void startMoving() override;
  void move() override;
  std::vector<Target> getTargets() const override;
  engine::Vec2 getTill() const override { return m_road.board; }
  // There is an order to read.
  void showPaper(bool on);

 private:
  std::string pictureOf(int level, const char* view) const;
  void drawMoving(engine::Vec2 way);

  const Road& m_road;
  const std::string m_pictures;
  engine::Weak<engine::Sprite> m_board, m_paper, m_parked, m_moving;
  engine::Vec2 m_position;
  std::vector<engine::Vec2> m_way;  // the next corner last
};
