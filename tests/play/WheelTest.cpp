#include <SDL.h>
#include <stdlib.h>

#include <cmath>

#include "Kelpmoor.h"
#include "challenge/SkinPopup.h"
#include "deco/DecoInfo.h"
#include "deco/OvenDeco.h"
#include "shop/MyShop.h"
#include "shop/ShopLayer.h"
#include "social/FriendShop.h"
#include "tests/app/ToldWindow.h"
#include "tests/play/Fixture.h"

namespace {

// The restaurant in a window on a screen that SDL only imagines.
class WheelTest : public PlayTest {
 protected:
  WheelTest() {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    startGame();
    playFile("new_player.play");
    play("wait btnBalloon01 5\nframes 20");
    window = std::make_unique<ToldWindow>(*host, engine::SurfaceAttributes{});
  }
  ~WheelTest() override { window.reset(); }

  void turnWheel(engine::Vec2 pointer, float notches) {
    SDL_Event event{};
    event.type = SDL_MOUSEMOTION;
    // The imagined screen may be smaller than the game's frame.
    const engine::Vec2 pixel = host->toPixels().apply(pointer);
    event.motion.x = static_cast<int>(std::lround(pixel.x));
    event.motion.y = static_cast<int>(std::lround(pixel.y));
    window->tell(event);
    event = {};
    event.type = SDL_MOUSEWHEEL;
    event.wheel.preciseY = notches;
    window->tell(event);
    for (int frame = 0; frame < 3; ++frame) window->step();
  }

  std::unique_ptr<ToldWindow> window;
};

TEST_F(WheelTest, ZoomsTheMapAboutThePointerAndPressesNothing) {
  const ShopLayer& map = *m_kelpmoor->myShop->map();
  const std::size_t children = m_kelpmoor->myShop->children().size();
  // On a table, on the floor beside two of them, and on a button.
  for (const engine::Vec2 pointer : {engine::Vec2{480, 520}, {580, 470}, {1020, 60}}) {
    const float scale = map.scaleX();
    const engine::Vec2 below = map.fromScreen(pointer);
    turnWheel(pointer, 1);
    EXPECT_NEAR(map.scaleX(), scale + 0.1F, 0.01F) << pointer.x;
    EXPECT_LT((map.toScreen(below) - pointer).length(), 2) << pointer.x;
    turnWheel(pointer, -1);
    EXPECT_NEAR(map.scaleX(), scale, 0.01F) << pointer.x;
  }
  EXPECT_EQ(m_kelpmoor->myShop->children().size(), children) << "something opened";
}

// It points at something there. A piece's strip does not.
TEST_F(WheelTest, LeavesTheMapWhereABubbleIsOpen) {
  const ShopLayer& map = *m_kelpmoor->myShop->map();
  OvenDeco* oven = m_kelpmoor->myShop->ovenList[0].get();
  openPopup<DecoInfo>(oven);
  turnWheel({580, 470}, 1);
  EXPECT_NEAR(map.scaleX(), 1.1F, 0.01F);
  turnWheel({580, 470}, -1);
  openPopup<SkinPopup>(oven, engine::Callback<>());
  ASSERT_TRUE(openedPopup<BubblePopup>());
  turnWheel({1020, 60}, -1);
  EXPECT_EQ(map.scaleX(), 1);
}

// The list of players stays open at home.
TEST_F(WheelTest, ZoomsSomebodyElsesRestaurant) {
  play(
      "press btnSocial\nframes 20\npress btnRecommend\nframes 10\npress btnSameLevel\nframes 5\n"
      "press btnVisit#1\nframes 20\nexpect friendShop");
  const ShopLayer& map = *m_kelpmoor->friendShop->map();
  const float scale = map.scaleX();
  turnWheel({580, 470}, 1);
  EXPECT_NEAR(map.scaleX(), scale + 0.1F, 0.01F);
}

}  // namespace
