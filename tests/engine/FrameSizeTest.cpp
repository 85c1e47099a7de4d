#include "tests/engine/Fixture.h"

namespace engine {
namespace {

using Fit = Host::Fit;

TEST(FrameSizeTest, OneSideOfTheDesignIsKeptAndTheOtherGrows) {
  struct Case {
    Size frame;
    Fit fit;
    Size visible;
  };
  const Case cases[] = {
      {{1080, 720}, Fit::Width, {1080, 720}},   {{2160, 1440}, Fit::Height, {1080, 720}},
      {{2400, 1080}, Fit::Height, {1600, 720}}, {{1024, 768}, Fit::Width, {1080, 810}},
      {{540, 1080}, Fit::Width, {1080, 2160}},
  };
  for (const Case& given : cases) {
    const TestFolder folder;
    HostOptions options;
    options.frame = given.frame;
    options.profile = folder.path;
    Host host(options);
    host.setDesign({1080, 720}, given.fit);
    SCOPED_TRACE(std::to_string(given.frame.width) + " x " + std::to_string(given.frame.height));
    EXPECT_FLOAT_EQ(host.visibleSize().width, given.visible.width);
    EXPECT_FLOAT_EQ(host.visibleSize().height, given.visible.height);

    const Vec2 upperRight = host.fromPixels({given.frame.width, 0});
    EXPECT_FLOAT_EQ(upperRight.x, given.visible.width);
    EXPECT_FLOAT_EQ(upperRight.y, given.visible.height);
    const Vec2 pixel = host.toPixels().apply({0, 0});
    EXPECT_FLOAT_EQ(pixel.x, 0);
    EXPECT_FLOAT_EQ(pixel.y, given.frame.height);
  }
}

}  // namespace
}  // namespace engine
