/*
 * Draws small scenes on a Canvas and checks the pixels that come out. Most tests turn letters into
 * a picture with drawn, paint it or plain shapes through an Affine, and compare read(canvas) with
 * letters again. Others add up the alpha bytes as a measure of covered area. The last one keeps a
 * canvas over many frames and holds it against a new one for each frame.
 */
#include "engine/draw/Canvas.h"

#include <gtest/gtest.h>

#include <array>
#include <cmath>
#include <limits>
#include <random>

#include "engine/node/Sprite.h"
#include "engine/system/Workers.h"
#include "tests/engine/Drawing.h"

namespace engine {
namespace {

// The last two numbers are a size, not a far corner: box(1, 0, 6, 3) reaches to (7, 3). The
// corners go round the edge in order, as a polygon needs them.
std::array<Vec2, 4> box(float x, float y, float width, float height) {
  return {{{x, y}, {x + width, y}, {x + width, y + height}, {x, y + height}}};
}

class CanvasTest : public testing::Test {
 protected:
  // There is no host here whose frames would do it.
  void TearDown() override { Pool::drain(); }
};

// A translucent floor of one colour shows both faults: a gap stays empty, an overlap gets darker.
TEST_F(CanvasTest, PiecesOfAFloorMeetAtAnyScale) {
  // "h" is 0x80808080, half covered. Painted twice it would come to an alpha of about 0xC0, which
  // has no letter and reads as "?".
  const Picture piece = drawn(Drawing(16, std::string(16, 'h')));
  for (const float degrees : {0.0F, 7.0F, 90.0F}) {
    for (float scale = 0.3F; scale < 3; scale += 0.0817F) {
      for (const float shift : {0.0F, 0.5F, 0.33F}) {
        const float sine = std::sin(degrees / 57.29578F) * scale;
        const float cosine = std::cos(degrees / 57.29578F) * scale;
        Canvas canvas(64, 64);
        // Turns and scales about the middle of the canvas and flips y. At the smallest scale, 0.3,
        // the 24 by 24 pieces still reach 12 * 16 * 0.3 = 57.6 pixels from there, more than the 46
        // or so to a corner, so the floor fills the canvas at any angle.
        const Affine map{cosine, sine, sine, -cosine, 32 + shift, 32 + shift};
        for (int row = -12; row < 12; ++row) {
          for (int column = -12; column < 12; ++column) {
            const Affine place{1, 0, 0, 1, static_cast<float>(column * 16), static_cast<float>(row * 16)};
            canvas.picture(*piece.texture, piece.rect, {16, 16}, map * place, {});
          }
        }
        ASSERT_EQ(read(canvas), Drawing(64, std::string(64, 'h')))
            << "scale " << scale << ", " << degrees << " degrees, shift " << shift;
      }
    }
  }
}

TEST_F(CanvasTest, ClipsNest) {
  Canvas canvas(8, 4);
  const Affine place = upright(canvas);
  // Larger than the canvas, so that the clips alone decide what is painted.
  const auto fill = [&](ColorAlpha color) { canvas.polygon(box(-5, -5, 50, 50), place, color); };
  canvas.beginClip(box(1, 0, 6, 3), place, Canvas::Keep::Inside);
  // Cuts columns 3 and 4 out of the first clip from y = 1 upwards. The lowest row stays whole,
  // which is why it reads ".rrrrrg.".
  canvas.beginClip(box(3, 1, 2, 9), place, Canvas::Keep::Outside);
  canvas.beginClip(box(0, 0, 6, 9), place, Canvas::Keep::Inside);
  fill({{255, 0, 0}, 255});
  canvas.endClip();
  canvas.endClip();
  // The first clip still holds here. It ends at x = 7, so of this wide box just column 6 turns
  // green.
  canvas.beginClip(box(6, 0, 9, 9), place, Canvas::Keep::Inside);
  fill({{0, 255, 0}, 255});
  canvas.endClip();
  canvas.endClip();
  // This pixel lies outside the first clip, so it turns blue only if the last endClip has lifted
  // that too.
  canvas.polygon(box(0, 3, 1, 1), place, {{0, 0, 255}, 255});
  EXPECT_EQ(read(canvas), (Drawing{"b.......", ".rr..rg.", ".rr..rg.", ".rrrrrg."}));
}

TEST_F(CanvasTest, SmoothShapesCoverTheirArea) {
  const std::vector<Vec2> shapes[] = {
      {{10, 10}, {50, 15}, {30, 55}},
      {{5, 5}, {60, 30}, {5, 55}, {20, 30}},            // an arrow head
      {{-40, 20}, {100, 21.5F}, {100, 30}, {-40, 29}},  // out on both sides
  };
  // Half the cross product for the triangle, 1700 / 2 = 850, and for the arrow head the full
  // triangle less its notch, 1375 - 375 = 1000. The 0 is not read, as the third shape has its own
  // formula.
  const float areas[] = {(40 * 45 - 5 * 20) / 2.0F, (55 * 50 - 50 * 15) / 2.0F, 0};
  for (int i = 0; i < 3; ++i) {
    Canvas canvas(64, 64);
    canvas.polygon(shapes[i], {}, {});
    double covered = 0;
    // The top byte is alpha, so a pixel that is half covered by an edge counts as half a pixel of
    // area.
    for (const std::uint32_t pixel : canvas.pixels().data) covered += (pixel >> 24) / 255.0;
    // The third is a band across the whole canvas: its mean height there times the width.
    const double expected = i < 2 ? areas[i] : 64 * (29 + 72.0 / 140 - (20 + 72.0 * 1.5 / 140));
    EXPECT_NEAR(covered, expected, expected * 0.005) << "shape " << i;
  }
}

TEST_F(CanvasTest, ThinLinesStayVisible) {
  for (const Vec2 to : {Vec2{60, 3}, Vec2{3, 60}, Vec2{60, 60}, Vec2{60, 10}}) {
    Canvas canvas(64, 64);
    canvas.line({3, 3}, to, 0.01F, {}, {});
    double covered = 0;
    for (const std::uint32_t pixel : canvas.pixels().data) covered += (pixel >> 24) / 255.0;
    // The sum of the alpha equals the length if the line is drawn about one pixel wide, however
    // thin it was asked to be. From (3, 3) to (60, 3) that is 57.
    EXPECT_NEAR(covered, (to - Vec2{3, 3}).length(), 1);
  }
}

TEST_F(CanvasTest, SmallPicturesShowTheMeanOfWhatTheyHide) {
  Drawing stripes;
  for (int i = 0; i < 64; ++i) stripes.push_back(i % 2 ? std::string(64, '.') : std::string(64, 'w'));
  const Picture picture = drawn(stripes);
  Canvas canvas(8, 8);
  canvas.picture(*picture.texture, picture.rect, {8, 8}, upright(canvas), {});
  // Each pixel stands for eight rows, four white and four empty, so its alpha is 255 / 2. Picking
  // single rows would give 0 or 255 instead.
  for (const std::uint32_t pixel : canvas.pixels().data) EXPECT_NEAR(pixel >> 24, 128, 1);
}

TEST_F(CanvasTest, FramesOnASheetDontBleedIntoEachOther) {
  Drawing sheet;
  for (int i = 0; i < 16; ++i) sheet.push_back("ggggg" + std::string(11, 'r') + "bbbbbbb");
  const Picture picture = drawn(sheet);
  for (float size = 1; size < 30; size += 0.7F) {
    Canvas canvas(32, 32);
    // The frame is the red middle, with green to the left and blue to the right. Sizes such as 1.7
    // end within a pixel, and even there the result must be full red or nothing, without a mixed
    // edge.
    canvas.picture(*picture.texture, {5, 0, 11, 16}, {size, size}, upright(canvas), {});
    for (const std::uint32_t pixel : canvas.pixels().data)
      EXPECT_TRUE(pixel == 0 || pixel == 0xff0000ff) << size;
  }
}

// What a broken layout or a runaway animation may ask for.
TEST_F(CanvasTest, AbsurdTransformsAreHarmless) {
  const float nan = std::numeric_limits<float>::quiet_NaN();
  const float infinite = std::numeric_limits<float>::infinity();
  const Picture pictures[] = {drawn({"r"}), drawn({"rg", "gr"}), drawn(Drawing(33, std::string(47, 'b')))};
  const float values[] = {0, 1, -1, 1e-20F, 1e-5F, 0.3F, 1e5F, -1e9F, 1e30F, nan, infinite};
  Canvas canvas(16, 16);
  // There is nothing to expect of the pixels in these rounds: coming through them without a crash
  // or a hang is the test. The picture after them shows that the canvas still works.
  for (const float a : values) {
    for (const float b : values) {
      canvas.pixels();
      canvas.clear({BLACK, 0});
      for (const float d : values) {
        const Affine place{a, b, d, a, b, d};
        for (const Picture& picture : pictures) {
          canvas.picture(*picture.texture, picture.rect, {3, 3}, place, {});
          canvas.picture(*picture.texture, {a, b, d, a}, {b, d}, {}, {});
        }
        canvas.polygon(std::array{Vec2{a, b}, Vec2{3, 9}, Vec2{b, d}}, place, {});
        canvas.line({a, b}, {4, d}, d, place, {});
        canvas.beginClip(box(a, b, d, 3), place, Canvas::Keep::Outside);
        canvas.polygon(box(0, 0, 9, 9), {}, {});
        canvas.endClip();
      }
    }
  }
  canvas.clear({BLACK, 0});
  // One red pixel stretched over a billion units, with the canvas near its middle.
  canvas.picture(*pictures[0].texture, pictures[0].rect, {1e9F, 1e9F}, {1, 0, 0, 1, -5e8F, -5e8F}, {});
  EXPECT_EQ(read(canvas), Drawing(16, std::string(16, 'r')));
}

// A crowd of all kinds of shapes, of which a few move each time: some within a tile, some across many.
TEST_F(CanvasTest, AFrameDrawnInPartsEqualsAWholeOne) {
  constexpr int width = 300;
  constexpr int height = 200;
  const auto pattern = [](int w, int h) {
    Pixels pixels{w, h, {}};
    for (int i = 0; i < w * h; ++i) {
      const auto alpha = static_cast<std::uint32_t>(i * 7 % 256);
      // All four bytes get the alpha, then green loses half of it: 77 becomes 0x4D4D274D. No
      // colour byte exceeds its alpha and no subtraction borrows from the next byte. Every fifth
      // pixel is empty.
      pixels.data.push_back(i % 5 == 0 ? 0 : alpha * 0x01010101 - (alpha / 2 * 0x000100));
    }
    return make<Texture>(std::move(pixels));
  };
  const Ref<Texture> pictures[] = {pattern(90, 70), pattern(31, 47), pattern(1, 9), pattern(300, 1)};
  // A fixed seed, so that a failing frame comes again in the next run.
  std::mt19937 random(1);
  const auto chance = [&](float low, float high) {
    return std::uniform_real_distribution<float>(low, high)(random);
  };
  struct Thing {
    int kind;
    Affine place;
    ColorAlpha color;
  };
  const auto anyThing = [&] {
    const float scale = random() % 3 == 0 ? 1 : chance(0.1F, 5);
    Affine place = placed({chance(-50, width), chance(-50, height)}, random() % 3 == 0 ? chance(0, 360) : 0,
                          {random() % 4 == 0 ? -scale : scale, scale});
    // Kinds 0 to 3 are the pictures, 4 to 6 a box, a polygon and a line, and 7 opens a clip.
    return Thing{static_cast<int>(random() % 8),
                 place,
                 {{static_cast<std::uint8_t>(random() % 256), 200, 255},
                  static_cast<std::uint8_t>(random() % 2 ? 255 : 130)}};
  };
  const auto draw = [&](Canvas& canvas, const std::vector<Thing>& things) {
    canvas.clear({BLACK, 255});
    for (const auto& [kind, place, color] : things) {
      if (kind < 4)
        canvas.picture(*pictures[kind], {0, 0, pictures[kind]->size().width, pictures[kind]->size().height},
                       pictures[kind]->size(), place, color);
      if (kind == 4) canvas.polygon(box(0, 0, 40, 30), place, color);
      if (kind == 5)
        canvas.polygon(std::array{Vec2{0, 0}, Vec2{90, 20}, Vec2{30, 25}, Vec2{50, 80}}, place, color);
      if (kind == 6) canvas.line({0, 0}, {70, 30}, 2, place, color);
      if (kind == 7)
        canvas.beginClip(box(-200, -150, 400, 250), place,
                         color.alpha == 255 ? Canvas::Keep::Inside : Canvas::Keep::Outside);
      // Clips are closed at random, so endClip may come with none open, and a list may end with
      // some still open. The kept canvas must not carry those into its next frame, or it would
      // differ from the new one.
      if (kind != 7 && color.color.r % 4 == 0) canvas.endClip();
    }
  };

  std::vector<Thing> things;
  for (int i = 0; i < 60; ++i) things.push_back(anyThing());
  Workers workers;
  Canvas inParts(width, height, &workers);
  std::size_t least = 100;
  for (int frame = 0; frame < 300; ++frame) {
    draw(inParts, things);
    // A new canvas has no earlier frame to build on, so it serves as the measure.
    Canvas whole(width, height);
    draw(whole, things);
    ASSERT_EQ(inParts.pixels().data, whole.pixels().data) << "frame " << frame;
    // Starts above the limit and keeps the smallest number of changed areas. One frame with two or
    // fewer proves that the kept canvas did not just repaint everything.
    least = std::min(least, inParts.changes().size());
    things[random() % things.size()] = anyThing();
  }
  EXPECT_LE(least, 2) << "otherwise nothing was compared";
}

}  // namespace
}  // namespace engine
