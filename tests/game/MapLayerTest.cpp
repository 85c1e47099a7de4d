/*
 * Drags and pinches the opened shop's map with fingers that go through the host's input, a frame
 * for each event, and checks where the map lies and how large it is. The fixture puts it at -1000,
 * -1000 first.
 */
#include "common/QtLayer.h"
#include "shop/ShopLayer.h"
#include "tests/game/GameFixture.h"

namespace {

// The map under the player's fingers.
class MapLayerTest : public GameTest {
 protected:
  MapLayerTest() { map->setPosition(-1000, -1000); }

  void down(int finger, engine::Vec2 at) { host.input().fingerDown(finger, at), step(); }
  void move(int finger, engine::Vec2 to) { host.input().fingerMoved(finger, to), step(); }
  void up(int finger, engine::Vec2 at) { host.input().fingerUp(finger, at), step(); }
  void drag(engine::Vec2 from, engine::Vec2 to) {
    down(0, from);
    move(0, to);
    up(0, to);
  }
  // Two fingers on a line through the middle of the screen, first so far apart, then so far.
  void pinch(float from, float to) {
    down(0, {540 - from / 2, 360});
    down(1, {540 + from / 2, 361});
    // Brings both fingers to one height, exactly the first distance apart, before that distance
    // changes.
    move(1, {540 + from / 2, 360});
    move(1, {540 - from / 2 + to, 360});
    up(1, {540 - from / 2 + to, 360});
    up(0, {540 - from / 2, 360});
  }

  MyShop* shop = openShop();
  // Taken from shop, so it has to be declared after it.
  ShopLayer* map = shop->map();
};

TEST_F(MapLayerTest, FollowsTheFirstFingerToTheWorldsEdges) {
  drag({540, 360}, {571.9F, 340});
  // Of 31.9 units to the right only 31 count: -1000 + 31 = -969.
  EXPECT_EQ(map->position(), (engine::Vec2{-969, -1020})) << "in whole units";
  for (int i = 0; i < 3; ++i) drag({200, 200}, {900, 700});
  EXPECT_EQ(map->position(), (engine::Vec2{0, 0}));
  for (int i = 0; i < 5; ++i) drag({900, 600}, {10, 10});
  // The world is 3051 units wide and high, so its far edges meet those of the 1080 by 720 screen
  // at -1971 and -2331.
  EXPECT_EQ(map->position(), (engine::Vec2{1080 - 3051, 720 - 3051}));
}

TEST_F(MapLayerTest, ZoomsAboutTheFingersWithinItsLimits) {
  // The middle between the fingers when the pinch ends: 490 and 640 give 565.
  const engine::Vec2 between = map->fromScreen({565, 360});
  pinch(100, 150);
  EXPECT_NEAR(map->scaleX(), 1.15F, 1e-4F);
  EXPECT_NEAR(map->toScreen(between).x, 565, 1);
  EXPECT_NEAR(map->toScreen(between).y, 360, 1);
  pinch(20, 400);
  EXPECT_EQ(map->scaleX(), 1.5F);
  for (int i = 0; i < 3; ++i) pinch(480, 20);
  EXPECT_EQ(map->scaleX(), Kelpmoor::MIN_SCR_RATIO);
}

TEST_F(MapLayerTest, CoversTheScreenWhateverItsScale) {
  // At 0.1 a world of 3051 units would be only 305 wide, so the map has to refuse such a scale to
  // cover 1080.
  for (const float scale : {1.5F, 0.5F, 0.1F}) {
    map->setPosition(-5000, -5000);
    map->setScale(scale);
    const engine::Vec2 corner = map->toScreen({Kelpmoor::SHOP_WIDTH, Kelpmoor::SHOP_HEIGHT});
    EXPECT_GE(corner.x, 1080) << scale;
    EXPECT_GE(corner.y, 720) << scale;
  }
}

TEST_F(MapLayerTest, RestsUnderAnOpenPopup) {
  game->showAlert(shop, POPUP_CONFIRM, "Welcome", {});
  step();
  drag({300, 60}, {500, 90});
  pinch(100, 200);
  EXPECT_EQ(map->position(), (engine::Vec2{-1000, -1000}));
  EXPECT_EQ(map->scaleX(), 1);
}

}  // namespace
