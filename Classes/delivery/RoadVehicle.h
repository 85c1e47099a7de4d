#pragma once

#include <vector>

#include "common/Press.h"
#include "delivery/Courier.h"
#include "engine/node/Sprite.h"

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

  std::string getTravelPicture() const override { return pictureOf(upgradeLevel, "_a"); }
  std::string pictureOf(int level, const char* view) const;
  // Portions that each of its boxes takes; 0 for one without boxes.
  virtual int getCapacity(int /*level*/) const { return 0; }

  engine::Vec2 getPlace() const override { return m_road.parked; }

  void draw() override;
  void setUpgrade(int delay) override;
  int getSp(int floor) const override;

  bool shopTouchBegan(const engine::Touch& touch) override;
  bool shopTouchMoved(const engine::Touch& touch) override;
  bool shopTouchEnded(const engine::Touch& touch) override;

 protected:
  virtual float getSpeed() const = 0;         // units to the side in a frame
  virtual int getFloor() const { return 0; }  // whose reputation it raises
  // It has just been bought, and stands there for the first time.
  virtual void bought() {}

  void vehicleClicked() override;
  void drawParked() override;
  void startMoving() override;
  void move() override;
  engine::Vec2 getTill() const override { return m_road.board; }
  // There is an order to read.
  void showPaper(bool on);

 private:
  bool touches(const engine::Sprite* picture, engine::Vec2 place) const;
  void release();
  void drawMoving(engine::Vec2 way);

  const Road& m_road;
  const std::string m_pictures;
  engine::Weak<engine::Sprite> m_board, m_paper, m_parked, m_moving;
  engine::Vec2 m_position;
  std::vector<engine::Vec2> m_way;  // the next corner last
  engine::Weak<engine::Sprite> m_pressed;
  Press m_press;
};
