/*
 * Finds out from pixels where native views cover the host's picture. It compares each spot with a
 * picture taken before there were views.
 */
#include "engine/system/NativeViews.h"

#include "engine/draw/Canvas.h"
#include "tests/engine/Fixture.h"

namespace engine {
namespace {

using NativeViewsTest = HostTest;

std::uint32_t pixel(const Canvas& canvas, int x, int y) {
  return canvas.pixels().data[static_cast<std::size_t>(y) * canvas.width() + x];
}

TEST_F(NativeViewsTest, VisibleViewsLieOverTheFrame) {
  const auto empty = host.picture();
  NativeViews& views = host.nativeViews();
  views.show({"web", "https://example.com/notice", "A notice\nof two lines", {10, 82, 500, 300}});
  views.show({"web3", "", "hidden", {600, 82, 300, 100}, false});
  views.show({"web2", "https://example.com", "", {0, 0, 0, 0}});

  const auto shown = host.picture();
  const auto isCovered = [&](int x, int y) { return pixel(*shown, x, y) != pixel(*empty, x, y); };
  EXPECT_TRUE(isCovered(11, 83));
  // The view spans 10 to 510 across and 82 to 382 down, so these two spots lie just inside its
  // corners and the next two just outside.
  EXPECT_TRUE(isCovered(508, 380));
  EXPECT_FALSE(isCovered(9, 81));
  EXPECT_FALSE(isCovered(511, 383));
  EXPECT_FALSE(isCovered(650, 100));

  views.remove("web");
  // "web3" and "web2" are still there, but one is hidden and the other has no size.
  EXPECT_EQ(host.picture()->pixels().data, empty->pixels().data);
}

}  // namespace
}  // namespace engine
