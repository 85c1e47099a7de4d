/*
 * Drives a button with simulated fingers and checks the events it sends and the pixels it draws.
 * The fixture puts the button into a map layer, and its finger helpers take points in the button's
 * own space, so one path serves any scale or rotation. Each helper also runs a step after the
 * input. Events collects the numbers heard until take() fetches and clears them.
 */
#include "engine/draw/Canvas.h"
#include "engine/input/Button.h"
#include "engine/input/Input.h"
#include "tests/engine/Fixture.h"

namespace engine {
namespace {

class Events : public Object {
 public:
  void clicked(Object*, ButtonEvent event) { heard.push_back(static_cast<int>(event)); }
  // Leaves the list empty, so the next case starts with nothing heard.
  std::vector<int> take() { return std::exchange(heard, {}); }

 private:
  std::vector<int> heard;
};

// A button of 100 x 40 in a map layer at (300, 200).
class ButtonTest : public HostTest {
 protected:
  ButtonTest() {
    map->setPosition(300, 200);
    scene->addChild(map);
    button->setSize({100, 40});
    // Asks for all events, so the tests also see drags and cancelled touches; one test below sets
    // a handler without this.
    button->setHandler({events.get(), &Events::clicked}, ALL_BUTTON_EVENTS);
    map->addChild(button);
  }

  void down(Vec2 own) {
    host.input().fingerDown(0, button->toScreen(own));
    step();
  }
  void move(Vec2 own) {
    host.input().fingerMoved(0, button->toScreen(own));
    step();
  }
  void up(Vec2 own) {
    host.input().fingerUp(0, button->toScreen(own));
    step();
  }
  bool isLit(Vec2 own) {
    const auto picture = host.picture();
    const Vec2 pixel = host.toPixels().apply(button->toScreen(own));
    // Only opaque pure white counts as lit, so a grey picture reads as unlit just like the
    // background.
    return picture->pixels().row(static_cast<int>(pixel.y))[static_cast<int>(pixel.x)] == 0xffffffff;
  }

  Ref<Node> map = create<Node>();
  Ref<Button> button = create<Button>();
  Ref<Events> events = make<Events>();
};

TEST_F(ButtonTest, EventsOfATouch) {
  struct Case {
    const char* name;
    std::vector<Vec2> way;  // in the button's own space: down, moves, up
    std::vector<int> heard;
  };
  // In the drag out, the moves to 90, 130 and 150 give 2, 8 and nothing, and lifting outside gives
  // 64. In the drag inside, the finger lifts at 50 after resting at 55, and that last shift counts
  // as a third 2. The trembling finger strays to 102, past the edge at 100, yet still makes a
  // plain press.
  const Case cases[] = {
      {"press", {{50, 20}, {50, 20}}, {1, 32}},
      {"press with a trembling finger", {{99, 20}, {102, 21}, {98, 19}, {101, 20}}, {1, 32}},
      {"drag inside", {{50, 20}, {60, 20}, {55, 20}, {50, 20}}, {1, 2, 2, 2, 32}},
      {"drag out", {{50, 20}, {90, 20}, {130, 20}, {150, 20}, {150, 20}}, {1, 2, 8, 64}},
      {"drag out and back", {{50, 20}, {150, 20}, {90, 20}, {90, 20}}, {1, 8, 2, 32}},
      {"beside it", {{50, 45}, {50, 20}, {50, 20}}, {}},
  };
  struct Place {
    float mapScale, x, y, rotation;
  };
  // Plain, under an enlarged map, mirrored, and enlarged with a quarter turn; the same events are
  // expected in each place.
  for (const Place& place : {Place{1, 1, 1, 0}, {1.5F, 1, 1, 0}, {1, -1, 1, 0}, {1, 1.2F, 1.2F, 90}}) {
    map->setScale(place.mapScale);
    button->setScale(place.x, place.y);
    button->setRotation(place.rotation);
    for (const Case& each : cases) {
      SCOPED_TRACE(testing::Message() << each.name << " at " << testing::PrintToString(place.mapScale)
                                      << " x " << place.x << ", " << place.rotation);
      down(each.way.front());
      for (std::size_t i = 1; i + 1 < each.way.size(); ++i) move(each.way[i]);
      up(each.way.back());
      EXPECT_EQ(events->take(), each.heard);
    }
  }
}

TEST_F(ButtonTest, SendsOnlyWhatItsHandlerAskedFor) {
  // Without a second argument the handler gets the release inside and neither the press nor the
  // drag.
  button->setHandler({events.get(), &Events::clicked});
  down({50, 20});
  move({70, 20});
  up({70, 20});
  EXPECT_EQ(events->take(), std::vector<int>{32});
}

TEST_F(ButtonTest, GrowsWhilePressedUntilSomebodyElseSetsItsScale) {
  const Ref<Texture> white = make<Texture>(Pixels{3, 3, std::vector<std::uint32_t>(9, 0xffffffff)});
  button->setPicture(Button::State::Normal, Picture{white, {0, 0, 3, 3}, "white"});
  button->setScaleX(-1);
  // Three units past the edge at 100, so it is lit only while the button is drawn larger than its
  // size.
  const Vec2 beside{103, 20};
  EXPECT_TRUE(isLit({98, 20}));
  EXPECT_FALSE(isLit(beside));
  down({50, 20});
  step(2);
  EXPECT_TRUE(isLit(beside));
  // The growth doesn't show in the scale that callers read, and the mirroring survives it.
  EXPECT_EQ(button->scaleX(), -1);
  move({50, 90});
  step(2);
  EXPECT_FALSE(isLit(beside)) << "shrinks when the finger leaves";
  move({50, 20});
  step(2);
  EXPECT_TRUE(isLit(beside));
  // The finger is still on the button, but a scale set from outside ends the growth.
  button->setScale(1);
  step(3);
  EXPECT_FALSE(isLit(beside));
  up({50, 20});

  // Removed while pressed, it comes back at rest.
  down({50, 20});
  step(2);
  // Removal cancels the touch, heard as 128 at the end, so the later up() adds no release.
  button->removeFromParent();
  step();
  map->addChild(button);
  step(3);
  EXPECT_FALSE(isLit(beside));
  up({50, 20});
  EXPECT_EQ(events->take(), (std::vector<int>{1, 8, 2, 32, 1, 128}));
}

TEST_F(ButtonTest, LooksNormalWhereAStateHasNoPicture) {
  const Ref<Texture> white = make<Texture>(Pixels{3, 3, std::vector<std::uint32_t>(9, 0xffffffff)});
  const Ref<Texture> grey = make<Texture>(Pixels{3, 3, std::vector<std::uint32_t>(9, 0xff808080)});
  button->setPicture(Button::State::Normal, Picture{white, {0, 0, 3, 3}, "white"});
  // A picture of 3 x 3 is stretched to the size set before and doesn't replace it.
  EXPECT_EQ(button->size(), (Size{100, 40}));
  button->setEnabled(false);
  EXPECT_TRUE(isLit({50, 20}));
  button->setPicture(Button::State::Disabled, Picture{grey, {0, 0, 3, 3}, "grey"});
  EXPECT_FALSE(isLit({50, 20}));
  button->setEnabled(true);
  EXPECT_TRUE(isLit({50, 20}));
  // A picture that can't be found is refused, and the one already set stays.
  EXPECT_FALSE(button->setPicture(Button::State::Normal, "no such picture.png"));
  EXPECT_TRUE(isLit({50, 20}));
}

}  // namespace
}  // namespace engine
