/*
 * Changes the size of the frame and checks how much of the design is visible, where the bars lie
 * and where a native view ends up. The scenes are white far beyond their edges, so the white part
 * of the picture is what the host lets through. The tests compare it in pixels from the upper left
 * corner, while design units count from the lower left.
 */
#include "engine/draw/Canvas.h"
#include "engine/system/NativeViews.h"
#include "tests/engine/Fixture.h"

namespace engine {
namespace {

class FrameSizeTest : public HostTest {
 protected:
  // A scene that is white all over, and beyond its edges.
  static Scene* white() {
    auto* made = create<Scene>();
    auto* paper = create<ColorLayer>(ColorAlpha{WHITE, 255}, Size{5000, 5000});
    paper->setPosition(-1000, -1000);
    made->addChild(paper);
    return made;
  }

  // What is white of the frame.
  Rect shown() {
    const std::unique_ptr<Canvas> picture = host.picture();
    const Pixels& pixels = picture->pixels();
    int left = pixels.width, top = pixels.height, right = 0, bottom = 0, count = 0;
    for (int y = 0; y < pixels.height; ++y) {
      for (int x = 0; x < pixels.width; ++x) {
        if ((pixels.row(y)[x] & 0xFF) == 0) continue;
        left = std::min(left, x);
        top = std::min(top, y);
        right = std::max(right, x + 1);
        bottom = std::max(bottom, y + 1);
        ++count;
      }
    }
    // The white must be one full rectangle. Without any white the bounds stay crossed and their
    // product is the whole frame, so that fails too.
    EXPECT_EQ(count, (right - left) * (bottom - top));
    return {static_cast<float>(left), static_cast<float>(top), static_cast<float>(right - left),
            static_cast<float>(bottom - top)};
  }
};

TEST_F(FrameSizeTest, OneSideOfTheDesignIsKeptAndTheOtherGrows) {
  struct Case {
    Size frame;
    Size visible;
    Rect shown;
  };
  // The design is 1080 x 720. At 2400 x 1080 the scale is 1.5 and the width grows to 1600. At 720
  // x 1280 the height stops at 1080, which fills 720 pixels and leaves bars of 280.
  const Case cases[] = {
      {{2160, 1440}, {1080, 720}, {0, 0, 2160, 1440}}, {{2400, 1080}, {1600, 720}, {0, 0, 2400, 1080}},
      {{1024, 768}, {1080, 810}, {0, 0, 1024, 768}},   {{1000, 1000}, {1080, 1080}, {0, 0, 1000, 1000}},
      {{720, 1280}, {1080, 1080}, {0, 280, 720, 720}}, {{1, 1}, {1080, 1080}, {0, 0, 1, 1}},
  };
  for (const Case& given : cases) {
    SCOPED_TRACE(std::to_string(given.frame.width) + " x " + std::to_string(given.frame.height));
    host.setFrameSize(given.frame);
    host.runScene(white());
    EXPECT_FLOAT_EQ(host.visibleSize().width, given.visible.width);
    EXPECT_FLOAT_EQ(host.visibleSize().height, given.visible.height);
    EXPECT_EQ(shown(), given.shown);
    const Vec2 upperRight = host.fromPixels({given.shown.right(), given.shown.y});
    EXPECT_NEAR(upperRight.x, given.visible.width, 0.01);
    EXPECT_NEAR(upperRight.y, given.visible.height, 0.01);
  }
}

TEST_F(FrameSizeTest, ASceneKeepsItsLayoutBetweenBarsUntilItFillsTheFrame) {
  host.runScene(white());
  host.setFrameSize({1600, 720});
  // The old layout stays 1080 wide, so (1600 - 1080) / 2 = 260 are left on each side.
  EXPECT_EQ(shown(), (Rect{260, 0, 1080, 720}));
  step(5);
  host.setFrameSize({540, 720});
  EXPECT_EQ(shown(), (Rect{0, 180, 540, 360}));
  step(5);
  // The five frames before the second change don't count: each new size starts the wait again, and
  // the sixth frame ends it.
  EXPECT_FALSE(host.canFillFrame()) << "the player still pulls at the window";
  step();
  EXPECT_TRUE(host.canFillFrame());

  // What lies over it has the new shape, and it still has the old one when it is on top again.
  host.pushScene(white());
  // At a scale of 0.5 the new scene is 1080 units high, so its bars are (720 - 540) / 2 = 90.
  EXPECT_EQ(shown(), (Rect{0, 90, 540, 540}));
  host.popScene();
  EXPECT_EQ(host.visibleSize(), DESIGN);
  // One that was made but doesn't come changes nothing.
  white();
  step();
  EXPECT_EQ(host.visibleSize(), DESIGN);
  EXPECT_TRUE(host.canFillFrame());
}

TEST_F(FrameSizeTest, AWebPageStaysOverItsPlace) {
  NativeViews::View page;
  page.kind = "web";
  page.rect = host.toPixels(Rect{10, 20, 500, 600});
  host.nativeViews().show(page);
  host.setFrameSize({3200, 1440});
  EXPECT_EQ(host.nativeViews().find("web")->rect, host.toPixels(Rect{10, 20, 500, 600}));
  // The scale is 2 and the bars are 520 wide, so x is 520 + 20. From the top, y is 1440 - 2 * (20
  // + 600) = 200.
  EXPECT_EQ(host.nativeViews().find("web")->rect, (Rect{540, 200, 1000, 1200}));

  // Also when an edge of the window is dragged, which gives it many sizes.
  for (float height = 1440; height > 300; height -= 3) host.setFrameSize({3200, height});
  for (float height = 300; height < 1440; height += 3) host.setFrameSize({3200, height});
  host.setFrameSize({3200, 1440});
  // Exactly the same after some 760 sizes, so no rounding may add up from one to the next.
  EXPECT_EQ(host.nativeViews().find("web")->rect, (Rect{540, 200, 1000, 1200}));
}

}  // namespace
}  // namespace engine
