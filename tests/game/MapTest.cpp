/*
 * Calls the touch and wheel methods of a map layer directly, without the host's input, and checks
 * position and scale at once, with no frame in between.
 */
#include "Kelpmoor.h"
#include "shop/ShopLayer.h"
#include "tests/game/GameFixture.h"

namespace {

// The player's fingers on the map.
class MapTest : public GameTest {
 protected:
  MapTest() {
    map = engine::create<ShopLayer>();
    scene->addChild(map);
    map->setPosition({-1000, -1000});
  }

  static engine::Touch finger(float x, int id = 0) {
    engine::Touch touch;
    touch.id = id;
    touch.position = {x, 360};
    return touch;
  }
  // Two fingers about the middle of the screen.
  void pinch(float distance) {
    // Finger 0 is on the left, and both lie equally far from 540, so the middle stays where it is.
    map->moveTouch({{finger(540 - distance / 2), finger(540 + distance / 2, 1)}});
  }

  ShopLayer* map = nullptr;
};

TEST_F(MapTest, TheFirstFingerPansWithinTheWorld) {
  map->beginTouch({{finger(500)}});
  map->moveTouch({{finger(470.7F)}});
  // A way of -29.3 counts as -29, as parts of a unit are dropped.
  EXPECT_EQ(map->position(), (engine::Vec2{-1029, -1000}));
  map->moveTouch({{finger(-5000)}});
  // 1080 - 3051: the right edge of the world has reached that of the screen.
  EXPECT_EQ(map->x(), -1971);
  map->moveTouch({{finger(5000)}});
  EXPECT_EQ(map->x(), 0);
  map->endTouch();

  map->beginTouch({{finger(500, 1)}});
  map->moveTouch({{finger(400, 1)}});
  EXPECT_EQ(map->x(), 0) << "a second finger alone";
}

TEST_F(MapTest, TwoFingersZoomAboutTheirMiddle) {
  map->beginTouch({{finger(490)}});
  pinch(100);
  // The first move with two fingers only sets the distance to measure from; 50 units more then add
  // 0.15.
  EXPECT_EQ(map->scaleX(), 1);
  const engine::Vec2 middle = map->fromScreen({540, 360});
  pinch(150);
  EXPECT_FLOAT_EQ(map->scaleX(), 1.15F);
  const engine::Vec2 after = map->fromScreen({540, 360});
  EXPECT_NEAR(after.x, middle.x, 0.01);
  EXPECT_NEAR(after.y, middle.y, 0.01);
  pinch(900);
  EXPECT_FLOAT_EQ(map->scaleX(), 1.5F);
  pinch(12);
  EXPECT_FLOAT_EQ(map->scaleX(), Kelpmoor::MIN_SCR_RATIO);

  // The finger that stays doesn't pan with what it did meanwhile.
  map->setPosition({-1, -1});
  const engine::Vec2 before = map->position();
  // pinch(12) left this finger at 534. Going on to 300 would pan by -234 if it were taken as one
  // drag.
  map->moveTouch({{finger(300)}});
  EXPECT_EQ(map->position(), before);
}

TEST_F(MapTest, TheWheelZoomsAboutThePointer) {
  const engine::Vec2 pointer{200, 500};
  const engine::Vec2 place = map->fromScreen(pointer);
  map->wheelTurned(pointer, 2);
  // Each notch adds or takes 0.1: 1 + 0.2 = 1.2, and 1.2 - 0.3 = 0.9.
  EXPECT_FLOAT_EQ(map->scaleX(), 1.2F);
  map->wheelTurned(pointer, -3);
  EXPECT_FLOAT_EQ(map->scaleX(), 0.9F);
  const engine::Vec2 after = map->fromScreen(pointer);
  EXPECT_NEAR(after.x, place.x, 0.01);
  EXPECT_NEAR(after.y, place.y, 0.01);
  map->wheelTurned(pointer, 100);
  EXPECT_FLOAT_EQ(map->scaleX(), 1.5F);
  map->wheelTurned(pointer, -100);
  EXPECT_FLOAT_EQ(map->scaleX(), Kelpmoor::MIN_SCR_RATIO);
}

}  // namespace
