/*
 * Checks drawing pixel by pixel: nodes are drawn on small canvases and compared with pictures made
 * of letters. Rows are written from the top while positions count from the bottom, so a node at y
 * = 1 leaves the last row empty. Sprites come first, with their placement, children, colours and
 * change of picture. Nine-slices, clipping and outlines follow, mostly as tables of cases that are
 * drawn one after the other.
 */
#include "engine/node/Sprite.h"

#include "engine/node/Shapes.h"
#include "tests/engine/Drawing.h"
#include "tests/engine/Fixture.h"

namespace engine {
namespace {

// Has no symmetry, so each flip, mirroring or turn gives a different drawing.
const Drawing FLAG{"rgb", "wrg"};

// One way to set up a new sprite showing FLAG, and what a canvas of 6 by 4 must show then. The
// lambdas capture nothing, so they fit a plain function pointer.
struct Placement {
  const char* name;
  void (*place)(Sprite&);
  Drawing expected;
};

const Placement PLACEMENTS[] = {
    {"left lower corner",
     [](Sprite& s) {
       s.setAnchor(0, 0);
       s.setPosition(1, 1);
     },
     {"......", ".rgb..", ".wrg..", "......"}},
    {"its middle by default",
     [](Sprite& s) { s.setPosition(3.5F, 2); },
     {"......", "..rgb.", "..wrg.", "......"}},
    {"between pixels it stays crisp",
     [](Sprite& s) { s.setPosition(3.7F, 2.3F); },
     {"......", "..rgb.", "..wrg.", "......"}},
    {"partly outside", [](Sprite& s) { s.setPosition(0.5F, 4); }, {"rg....", "......", "......", "......"}},
    {"flipped in its place",
     [](Sprite& s) {
       // Flipping swaps the columns inside the same box, whereas a negative scale, as in the next
       // case, carries the box to the other side of the anchor.
       s.setPosition(3.5F, 2);
       s.setFlippedX(true);
     },
     {"......", "..bgr.", "..grw.", "......"}},
    {"mirrored about its anchor",
     [](Sprite& s) {
       s.setAnchor(0, 0);
       // The three columns reach left from x = 4, so they cover 1 to 4.
       s.setPosition(4, 1);
       s.setScaleX(-1);
     },
     {"......", ".bgr..", ".grw..", "......"}},
    {"upside down",
     [](Sprite& s) {
       s.setPosition(3.5F, 2);
       s.setScaleY(-1);
     },
     {"......", "..wrg.", "..rgb.", "......"}},
    {"a quarter clockwise about its anchor",
     [](Sprite& s) {
       s.setAnchor(0, 0);
       s.setPosition(1, 4);
       // What pointed right now points down, and what pointed up points right. The lower row "wrg"
       // becomes the left column, read downwards.
       s.setRotation(90);
     },
     {".wr...", ".rg...", ".gb...", "......"}},
    {"a part of its picture",
     [](Sprite& s) {
       // Left, top, width and height, counted from the top of the picture: the "gb" of the upper
       // row.
       s.setTextureRect({1, 0, 2, 1});
       s.setAnchor(0, 0);
       s.setPosition(1, 1);
     },
     {"......", "......", ".gb...", "......"}},
    {"a part beyond its picture",
     [](Sprite& s) {
       // Only one pixel of this part lies within the picture, the last of the lower row, and only
       // that one is drawn.
       s.setTextureRect({2, 1, 9, 9});
       s.setAnchor(0, 1);
       s.setPosition(1, 4);
     },
     {".g....", "......", "......", "......"}},
    {"hidden",
     [](Sprite& s) {
       s.setAnchor(0, 0);
       s.setVisible(false);
     },
     {"......", "......", "......", "......"}},
};

using SpriteTest = HostTest;

TEST_F(SpriteTest, StandsWhereItsPlaceSays) {
  for (const Placement& placement : PLACEMENTS) {
    Sprite* sprite = create<Sprite>(drawn(FLAG));
    placement.place(*sprite);
    EXPECT_EQ(draw(sprite, 6, 4), placement.expected) << placement.name;
  }
}

TEST_F(SpriteTest, ChildrenCountFromItsLowerLeftCorner) {
  Sprite* plate = create<Sprite>(drawn({"www", "www", "www"}));
  // The plate covers x from 1 to 4 and y from 0 to 3, so its children count from (1, 0) and not
  // from its anchor in the middle.
  plate->setPosition(2.5F, 1.5F);
  Sprite* above = create<Sprite>(drawn({"r"}));
  above->setAnchor(0, 0);
  plate->addChild(above);
  Sprite* behind = create<Sprite>(drawn({"gggg"}));
  behind->setAnchor(0, 0);
  behind->setPosition(1, 1);
  // A negative order draws it before its parent: of the four green pixels, two stay covered by the
  // plate.
  plate->addChild(behind, -1);
  EXPECT_EQ(draw(plate, 6, 3), (Drawing{".www..", ".wwwgg", ".rww.."}));
}

TEST_F(SpriteTest, TintAndOpacityMultiply) {
  Sprite* sprite = create<Sprite>(drawn({"w"}));
  sprite->setAnchor(0, 0);
  sprite->setColor({255, 128, 0});
  sprite->setOpacity(128);
  Canvas canvas(1, 1);
  // Over blue, red becomes 255 * 128 / 255 = 128, green 128 * 128 / 255 = 64, and 127 of the blue
  // remains: 0x80, 0x40 and 0x7f, with red in the lowest byte.
  canvas.clear({{0, 0, 255}, 255});
  sprite->visit(&canvas, upright(canvas));
  // Half of the blue shows through, and the canvas stays opaque.
  EXPECT_EQ(canvas.pixels().data[0], 0xff7f4080);
}

TEST_F(SpriteTest, AnotherPictureBringsItsSizeAndAMissingOneChangesNothing) {
  Sprite* sprite = create<Sprite>(drawn(FLAG));
  sprite->setPicture(drawn({"rrrrr"}));
  EXPECT_EQ(sprite->size(), (Size{5, 1}));
  // A failed change returns false and keeps both picture and size; a sprite that has nothing to
  // begin with isn't created at all.
  EXPECT_FALSE(sprite->setPicture("nobody/drew/this.png"));
  EXPECT_EQ(sprite->size(), (Size{5, 1}));
  EXPECT_EQ(create<Sprite>("nobody/drew/this.png"), nullptr);
}

TEST_F(SpriteTest, NineSliceStretchesOnlyItsMiddle) {
  struct {
    Size size;
    Drawing expected;
  } const cases[] = {
      {{3, 3}, {"rgr......", "bwb......", "rgr......"}},
      {{9, 3}, {"rgggggggr", "bwwwwwwwb", "rgggggggr"}},
      {{5, 2}, {"rgggr....", "rgggr...."}},  // no room for a middle row
      {{4, 6}, {"rggr.....", "bwwb.....", "bwwb.....", "bwwb.....", "bwwb.....", "rggr....."}},
  };
  // The corners keep their one pixel. At 9 by 3 the middle column grows to 7, at 4 by 6 the middle
  // is 2 wide and 4 high.
  for (const auto& [size, expected] : cases) {
    NineSlice* frame = create<NineSlice>(drawn({"rgr", "bwb", "rgr"}));
    frame->setAnchor(0, 0);
    frame->setSize(size);
    EXPECT_EQ(draw(frame, 9, static_cast<int>(size.height)), expected);
  }
}

// A gap or an overlap between its parts would show in a translucent one.
TEST_F(SpriteTest, NineSliceHasNoSeams) {
  const Picture glass = drawn(Drawing(11, std::string(11, 'h')));
  // The plain sprite is the measure: it is stretched in one piece and so has no seams. An overlap
  // would blend twice and come out denser, a gap would show the background.
  Node* const panes[] = {create<NineSlice>(glass), create<Sprite>(glass)};
  // The odd step puts the inner edges at ever different places between the pixels.
  for (float scale = 0.2F; scale < 1.5F; scale += 0.0371F) {
    for (const float degrees : {0.0F, 33.0F}) {
      for (Node* pane : panes) {
        pane->setSize({40, 23});
        pane->setPosition(32.5F, 32.5F);
        pane->setScale(scale);
        pane->setRotation(degrees);
      }
      ASSERT_EQ(draw(panes[0], 64, 64), draw(panes[1], 64, 64)) << scale << ", " << degrees << " degrees";
    }
  }
}

TEST_F(SpriteTest, ClipNodeShowsOneSideOfItsPolygon) {
  struct {
    const char* name;
    std::vector<Vec2> polygon;
    bool inverted;
    Drawing expected;
  } const cases[] = {
      {"inside a box", {{1, 1}, {4, 1}, {4, 3}, {1, 3}}, false, {"......", ".rrr..", ".rrr..", "......"}},
      {"outside a box", {{1, 1}, {4, 1}, {4, 3}, {1, 3}}, true, {"rrrrrr", "r...rr", "r...rr", "rrrrrr"}},
      {"outside a diamond", {{3, 0}, {6, 2}, {3, 4}, {0, 2}}, true, {"rr..rr", "r....r", "r....r", "rr..rr"}},
      {"inside a triangle", {{0, 0}, {6, 0}, {0, 4}}, false, {"r.....", "rr....", "rrrr..", "rrrrr."}},
      {"inside nothing", {}, false, {"......", "......", "......", "......"}},
      {"outside nothing", {}, true, {"rrrrrr", "rrrrrr", "rrrrrr", "rrrrrr"}},
      {"outside what lies elsewhere",
       {{9, 9}, {12, 9}, {9, 12}},
       true,
       {"rrrrrr", "rrrrrr", "rrrrrr", "rrrrrr"}},
  };
  for (const auto& [name, polygon, inverted, expected] : cases) {
    // A pixel belongs to the side on which its middle lies. In the triangle's lowest row, at y =
    // 0.5, the slope is at x = 5.25, so the middles 0.5 to 4.5 are inside: five pixels.
    ClipNode* clip = create<ClipNode>(polygon, inverted);
    clip->addChild(create<ColorLayer>(ColorAlpha{{255, 0, 0}, 255}, Size{6, 4}));
    EXPECT_EQ(draw(clip, 6, 4), expected) << name;
  }
}

TEST_F(SpriteTest, OutlineMeetsAtTheCorners) {
  auto* shape = make<ShapeNode>();
  // The outline is 2 wide and lies half inside and half outside the edge. The box from 2 to 6
  // becomes red from 1 to 7, and only 2 by 1 green pixels are left within.
  shape->addPolygon({{2, 2}, {6, 2}, {6, 5}, {2, 5}}, {{0, 255, 0}, 255}, 2, {{255, 0, 0}, 255});
  EXPECT_EQ(draw(shape, 8, 7),
            (Drawing{"........", ".rrrrrr.", ".rrrrrr.", ".rrggrr.", ".rrrrrr.", ".rrrrrr.", "........"}));
}

}  // namespace
}  // namespace engine
