/*
 * Checks how numbers, texts, pictures, lines and badges are put on the screen. Most tests draw
 * into the scene and then read its children back as frame names and positions, so a child left
 * over from an earlier drawing would spoil the result. The lines are the exception: they are
 * looked up in the pixels of a rendered frame.
 */
#include "common/QtGraphics.h"

#include "common/QtEffect.h"
#include "common/QtPopup.h"
#include "engine/draw/Canvas.h"
#include "engine/node/Label.h"
#include "engine/node/Sprite.h"
#include "grade/GradeMark.h"
#include "tests/game/GameFixture.h"

namespace {

using engine::Align;
using engine::Sprite;

class GraphicsTest : public GameTest {
 protected:
  struct Drawn {
    std::string frame;
    float x;
    bool operator==(const Drawn&) const = default;
  };
  // Lists the scene's children in their order. One that isn't a sprite stays in the list with an
  // empty name, so the size is always the number of children.
  std::vector<Drawn> drawn() const {
    std::vector<Drawn> list;
    for (const auto& child : scene->children()) {
      const auto* sprite = dynamic_cast<const Sprite*>(child.get());
      list.push_back({sprite ? sprite->picture().name : "", child->x()});
    }
    return list;
  }

  const QtGraphics& graphics = *game->qtGraphics;
};

TEST_F(GraphicsTest, PlacesTheDigitsOfAValue) {
  struct Case {
    NumberType style;
    Align align;
    int x;
    double value;
    QtGraphics::NumberFormat format;
    int width;
    float firstX;
    std::size_t signs;
  };
  // A left-aligned 0 that is 16 wide starts at 100, so its centre lies at 108. 1234567 has nine
  // signs with its two commas, and its 191 are squeezed to 100 by maxWidth. With minDigits 6 the
  // value 1234 takes six signs in all.
  const Case cases[] = {
      {NumberType::WHITE, Align::Left, 100, 0, {}, 16, 108, 1},
      {NumberType::LARGE_WHITE, Align::Center, 0, 1234567, {}, 191, -82, 9},
      {NumberType::LARGE_WHITE, Align::Right, 0, 1234567, {}, 191, -178, 9},
      {NumberType::LARGE_WHITE, Align::Center, 0, 1234567, {.maxWidth = 100}, 100, -37, 9},
      {NumberType::WHITE, Align::Left, 0, 5, {.minDigits = 2}, 32, 8, 2},
      {NumberType::WHITE, Align::Left, 0, 1234, {.minDigits = 6}, 86, 8, 6},
      {NumberType::GIANT, Align::Left, 0, 10, {.scale = 0.5F}, 56, 29, 2},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.value);
    EXPECT_EQ(graphics.drawNumber(each.style, each.align, each.x, 0, each.value, scene, each.format),
              each.width);
    ASSERT_EQ(drawn().size(), each.signs);
    EXPECT_EQ(drawn().front().x, each.firstX);
    // The next case counts all children of the scene, so these have to go first.
    scene->removeAllChildren();
  }
  // A negative value has no picture here: the width is 0 and nothing is added.
  EXPECT_EQ(graphics.drawNumber(NumberType::WHITE, Align::Left, 0, 0, -5, scene), 0);
  EXPECT_TRUE(drawn().empty());
}

TEST_F(GraphicsTest, ThreeDigitsFitABadge) {
  auto* badge = engine::create<engine::Node>();
  badge->setSize({48, 42});
  graphics.drawCount({24, 21}, 128, *badge, badge);
  for (const auto& digit : badge->children()) {
    // A node's position is its centre, so half of the scaled width on either side gives the edges
    // that must stay within the badge's 48.
    const float half = digit->size().width * digit->scaleX() / 2;
    EXPECT_GE(digit->x() - half, 0);
    EXPECT_LE(digit->x() + half, 48);
  }
}

TEST_F(GraphicsTest, WritesSignsBetweenDigits) {
  // The first three signs are 16 wide each and end at 48, which leaves 23 of the 71 for the wider
  // percent sign.
  EXPECT_EQ(graphics.drawNumber(NumberType::WHITE, Align::Left, 0, 0, "+10%", scene), 71);
  EXPECT_EQ(drawn(), (std::vector<Drawn>{{"COM_w_01num_plus.png", 8},
                                         {"COM_w_01num_01.png", 24},
                                         {"COM_w_01num_00.png", 40},
                                         {"COM_w_01num_percent.png", 59}}));
}

// Some styles lack a sign and borrow it; a frame that isn't there would leave a hole in the number.
TEST_F(GraphicsTest, HasAPictureForEverySignInEveryStyle) {
  constexpr std::string_view signs = "0123456789,.%+-/xgdhms";
  for (int style = 0; style < NUMBER_STYLES; ++style) {
    graphics.drawNumber(static_cast<NumberType>(style), Align::Left, 0, 0, signs, scene);
    EXPECT_EQ(drawn().size(), signs.size()) << style;
    // The first sign is the digit 0 and serves as the measure. A sign borrowed from a larger style
    // would stand out by its height.
    const float digit = scene->children().front()->size().height;
    for (const auto& sign : scene->children()) EXPECT_LT(sign->size().height, digit * 1.5F) << style;
    scene->removeAllChildren();
  }
}

TEST_F(GraphicsTest, CentresANumberWithItsIcon) {
  Sprite* icon = graphics.drawImage("ui/02DECO/DECO_cash.png", 0, 70, scene);
  // Hidden on purpose, to see that drawing the number shows the icon again.
  icon->setVisible(false);
  graphics.drawNumber(NumberType::LARGE_WHITE, 300, 25, scene, {}, icon);
  EXPECT_TRUE(icon->isVisible());
  const float iconLeft = icon->x() - icon->size().width / 2;
  // The position is the centre of the last digit, and 12 is taken as half its width. The tolerance
  // of 2 below leaves room for rounding.
  const float numberRight = drawn().back().x + 12;
  EXPECT_NEAR((iconLeft + numberRight) / 2, 300, 2);
  // The icon's height of 70 wins over the 25 that was passed.
  EXPECT_EQ(scene->children().back()->y(), 70);
}

TEST_F(GraphicsTest, ChangesAnOutlinedTextByItsTags) {
  graphics.drawBorderedString(10, 10, "Old", scene, {.tag = 10});
  // An outlined text is five labels with tags from the given one on, 10 to 14 here. Each is
  // changed and removed by its own tag, so leaving one out would show the old text behind the new.
  for (int tag = 10; tag <= 14; ++tag) graphics.setBorderedString("New", scene, tag);
  for (const auto& child : scene->children()) {
    EXPECT_EQ(dynamic_cast<engine::Label*>(child.get())->text(), "New");
  }
  EXPECT_EQ(scene->children().size(), 5U);
  graphics.removeBorderedString(scene, 14);
  EXPECT_EQ(scene->children().size(), 4U);
}

TEST_F(GraphicsTest, AnEmblemStandsBeforeItsBackground) {
  graphics.drawEmblem(scene, 50, 60, 3, 12, 0.5F);
  EXPECT_EQ(drawn(), (std::vector<Drawn>{{"franchise/emblem_bg03.png", 50}, {"franchise/emblem12.png", 50}}));
}

TEST_F(GraphicsTest, LinesLieOverTheFloor) {
  auto* map = engine::create<engine::Node>();
  scene->addChild(map);
  graphics.drawLine({10, 10}, {60, 10}, map);
  graphics.drawRect({100, 100}, {200, 100}, {200, 200}, {100, 200}, map);
  // Without a node to draw on, the call has to return quietly.
  graphics.drawLine({0, 0}, {1, 1}, nullptr);
  step();
  const auto drawnMap = host.picture();
  const engine::Pixels& picture = drawnMap->pixels();
  const auto isDrawn = [&](int x, int y) {
    // The rows of the picture run from the top and the scene's y from the bottom, hence the flip.
    // Whatever differs from the corner pixel counts as drawn.
    return picture.row(picture.height - 1 - y)[x] != picture.row(0)[0];
  };
  EXPECT_TRUE(isDrawn(30, 10) && isDrawn(150, 100) && isDrawn(200, 150));
  EXPECT_FALSE(isDrawn(30, 30) || isDrawn(150, 150)) << "a frame isn't filled";
}

TEST_F(GraphicsTest, DrawsNothingForAMissingPicture) {
  EXPECT_FALSE(graphics.drawImage("ui/none.png", 0, 0, scene));
  EXPECT_FALSE(graphics.drawImage("", 0, 0, scene));
  Sprite* sprite = graphics.drawImage("ui/02DECO/DECO_cash.png", 0, 0, scene);
  // An unknown frame leaves the sprite as it is, while an unknown picture file hides it.
  graphics.setSpriteFrame(sprite, "none.png");
  EXPECT_TRUE(sprite->isVisible());
  graphics.setSprite(sprite, "ui/none.png");
  EXPECT_FALSE(sprite->isVisible());
}

TEST_F(GraphicsTest, AnEffectLeavesWhenItHasPlayed) {
  graphics.setPopout(100, 100, scene);
  graphics.setTwinkle(100, 100, scene);
  // Both effects are still playing after 5 frames and must have removed themselves after 35.
  step(5);
  EXPECT_EQ(scene->children().size(), 2U);
  step(30);
  EXPECT_TRUE(scene->children().empty());
}

TEST_F(GraphicsTest, AnUnknownTitleThemeIsReplacedForGood) {
  // There is no such theme, and the drawing also corrects the stored option, so the next title
  // starts from 1.
  game->option->title = 9;
  graphics.drawTitle(scene);
  EXPECT_EQ(game->option->title, 1);
  EXPECT_EQ(drawn().front().frame, "title/title_1.png");
}

TEST_F(GraphicsTest, ABadgeShowsTierAndStars) {
  struct Case {
    int grade;
    bool withStars;
    const char* tier;
    std::size_t stars;
  };
  // Five grades make a tier: 5 is the first tier with five stars, 6 the second with one and 25 the
  // fifth with five. Grade 0 borrows the first medal without a star.
  for (const Case& each : {Case{0, true, "shop_lv_01.png", 0}, Case{1, true, "shop_lv_01.png", 1},
                           Case{5, true, "shop_lv_01.png", 5}, Case{6, true, "shop_lv_02.png", 1},
                           Case{25, true, "shop_lv_05.png", 5}, Case{13, false, "shop_lv_03.png", 0}}) {
    const auto* mark = engine::create<GradeMark>(each.grade, each.withStars);
    // The medal is the first child and each star adds another.
    ASSERT_EQ(mark->children().size(), 1 + each.stars) << each.grade;
    EXPECT_EQ(dynamic_cast<Sprite*>(mark->children().front().get())->picture().name, each.tier);
  }
}

TEST_F(GraphicsTest, WhoNeedsAGradeSeesItsMedal) {
  auto* question = engine::create<QtPopup>();
  ASSERT_TRUE(question);
  question->setType(POPUP_GRADE_TEST_4);
  const engine::Node* mark = findIn(question, "layerIcon")->children().front();
  EXPECT_EQ(dynamic_cast<Sprite*>(mark->children().front().get())->picture().name, "shop_lv_04.png");
}

}  // namespace
