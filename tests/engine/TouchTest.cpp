/*
 * Plays finger movements on a scene and compares who heard them, and in what order, with an
 * expected line of words. A map that takes touches in sets lies at the back; a case puts popups,
 * buttons or a scrolling list over it and then moves fingers through the host's input. The
 * listeners append to one shared string, which is compared at the end. Events wait for the next
 * step of the scene, so several given before one step arrive together.
 */
#include <functional>

#include "engine/input/Button.h"
#include "engine/input/Input.h"
#include "engine/input/ListView.h"
#include "tests/engine/Fixture.h"

namespace engine {
namespace {

// What was heard, in order: "+" began, "?" declined, "~" moved, "-" ended, each after the listener's name.
using Heard = std::string;

void note(Heard& heard, const std::string& word) {
  heard += heard.empty() ? word : " " + word;
}

// Stands for a popup, a sign or whatever else claims a single finger. It swallows what it claims;
// with `claims` false it notes "?" and the touch goes on to what lies behind.
class Screen : public Layer {
 public:
  bool init(Heard* heard, std::string_view name, bool claims = true) {
    m_heard = heard;
    m_claims = claims;
    setName(name);
    listen({.mode = Touches::Single, .swallows = true});
    return Layer::init();
  }
  bool touchBegan(const Touch&) override {
    note(*m_heard, name() + (m_claims ? "+" : "?"));
    return m_claims;
  }
  void touchMoved(const Touch&) override { note(*m_heard, name() + "~"); }
  void touchEnded(const Touch&) override { note(*m_heard, name() + "-"); }

 private:
  Heard* m_heard = nullptr;
  bool m_claims = true;
};

// Hears all touches at once and notes their ids.
class Map : public Layer {
 public:
  bool init(Heard* heard) {
    m_heard = heard;
    listen({.mode = Touches::All});
    return Layer::init();
  }
  void touchesBegan(std::span<const Touch> touches) override { noteAll("map+", touches); }
  void touchesMoved(std::span<const Touch> touches) override { noteAll("map~", touches); }
  void touchesEnded(std::span<const Touch> touches) override { noteAll("map-", touches); }

 private:
  void noteAll(std::string word, std::span<const Touch> touches) {
    // Ids are strung together without a gap: touches 0 and 1 moved in one call give "map~01",
    // while two calls would give "map~0 map~1".
    for (const Touch& touch : touches) word += std::to_string(touch.id);
    note(*m_heard, word);
  }
  Heard* m_heard = nullptr;
};

// Notes the events of the buttons it handles, then does what the case asks for.
class Handler : public Object {
 public:
  explicit Handler(Heard* heard) : m_heard(heard) {}
  void clicked(Object* sender, ButtonEvent event) {
    // The reference keeps the button alive through `then`, which may remove it or its popup from
    // the scene.
    const Ref<Button> button = dynamic_cast<Button*>(sender);
    // Events are written as numbers: 1 is Down, 2 DragInside, 8 DragOut and 32 ReleaseInside. 64
    // comes when the finger lifts outside, and 128 when the press is cancelled.
    note(*m_heard, button->name() + std::to_string(static_cast<int>(event)));
    if (event == when) then(button);
  }
  // Starts as zero, which is none of the events the cases hear, so the empty `then` isn't called
  // before `on` has set both.
  ButtonEvent when{};
  std::function<void(Button*)> then;

 private:
  Heard* m_heard;
};

// Ten rows of 100, each with a button "row" in its lower half. Notes each step of scrolling.
class Rows : public Layer, public ListSource, public ListDelegate {
 public:
  bool init(Heard* heard, Handler* handler) {
    m_heard = heard;
    m_handler = handler;
    // Shows 300 of the 1000 that ten rows take up. Row 0 lies at the top and the list begins
    // there, with an offset of -700. A finger 25 above the lower edge is thus at 725 in the
    // content: in row 2, which reaches from 700 to 800, and in the half with the button.
    list = create<ListView>(this, Size{200, 300});
    list->setDirection(Direction::Vertical);
    list->setDelegate(this);
    addChild(list);
    list->reload();
    return Layer::init();
  }
  int cellCount(ListView*) override { return 10; }
  Size cellSize(ListView*, int) override { return {200, 100}; }
  ListCell* cellAt(ListView*, int) override {
    auto* cell = create<ListCell>();
    Button* button = create<Button>();
    button->setName("row");
    button->setSize({200, 50});
    button->setPosition(100, 25);
    button->setHandler({m_handler.get(), &Handler::clicked}, ALL_BUTTON_EVENTS);
    cell->addChild(button);
    return cell;
  }
  void scrolled(ListView*) override { note(*m_heard, "scrolled"); }
  void cellTouched(ListView*, ListCell* cell) override {
    note(*m_heard, "cell" + std::to_string(cell->index()));
  }

  Ref<ListView> list;

 private:
  Heard* m_heard = nullptr;
  Ref<Handler> m_handler;
};

class TouchTest : public HostTest {
 public:
  using HostTest::host;
  using HostTest::scene;
  using HostTest::step;

  TouchTest() { scene->addChild(create<Map>(&heard)); }

  Screen* add(std::string_view name, bool claims = true) {
    Screen* screen = create<Screen>(&heard, name, claims);
    scene->addChild(screen);
    return screen;
  }
  Button* addButton(Node* parent, Vec2 middle, std::string_view name = "btn") {
    Button* button = create<Button>();
    button->setName(name);
    button->setSize({100, 100});
    button->setPosition(middle);
    button->setHandler({handler.get(), &Handler::clicked}, ALL_BUTTON_EVENTS);
    parent->addChild(button);
    return button;
  }
  Rows* addRows(Node* parent) {
    Rows* rows = create<Rows>(&heard, handler);
    parent->addChild(rows);
    heard.clear();
    return rows;
  }
  void on(ButtonEvent event, std::function<void(Button*)> then) {
    handler->when = event;
    handler->then = std::move(then);
  }

  void down(Vec2 at, long finger = 0) {
    host.input().fingerDown(finger, at);
    step();
  }
  void move(Vec2 to, long finger = 0) {
    host.input().fingerMoved(finger, to);
    step();
  }
  void up(Vec2 at, long finger = 0) {
    host.input().fingerUp(finger, at);
    step();
  }
  void tap(Vec2 at, bool ofPerson = false) {
    host.input().fingerDown(0, at, ofPerson);
    host.input().fingerUp(0, at);
    step();
  }

  Heard heard;
  Ref<Handler> handler = make<Handler>(&heard);
};

struct Case {
  const char* name;
  void (*play)(TouchTest&);
  const char* heard;
};

// GoogleTest finds this function by the type of its argument and shows a case by its name; without
// it a failure would print the bytes of the struct.
void PrintTo(const Case& each, std::ostream* out) {
  *out << each.name;
}

const Case CASES[] = {
    {"MapTapped",
     [](TouchTest& t) {
       t.tap({50, 50});
     },
     "map+0 map-0"},
    {"PopupOverMap",
     [](TouchTest& t) {
       t.add("popup");
       t.tap({50, 50});
     },
     "popup+ popup-"},
    {"PopupOverListThatWantsToBeFirst",
     [](TouchTest& t) {
       // Priority counts among the listeners of one popup. Here -1 doesn't lift the list above a
       // screen that was added later.
       t.addRows(t.scene)->list->setTouchPriority(-1);
       t.add("popup");
       t.tap({50, 25});
     },
     "popup+ popup-"},
    {"ButtonInPopup",
     [](TouchTest& t) {
       t.addButton(t.add("popup"), {50, 50});
       t.tap({50, 50});
     },
     "btn1 btn32"},
    {"SpinnerOverPopup",
     [](TouchTest& t) {
       t.addButton(t.add("popup"), {50, 50})->listen({Touches::Single, true, -3});
       t.add("spinner");
       t.tap({50, 50});
     },
     "spinner+ spinner-"},
    {"BubbleThatDeclines",
     [](TouchTest& t) {
       t.add("bubble", false);
       t.tap({50, 50});
     },
     "bubble? map+0 map-0"},
    {"HiddenPopup",
     [](TouchTest& t) {
       Screen* popup = t.add("popup");
       t.addButton(popup, {50, 50});
       popup->setVisible(false);
       t.tap({50, 50});
     },
     "map+0 map-0"},
    {"ButtonScaledToNothing",
     [](TouchTest& t) {
       t.addButton(t.scene, {50, 50})->setScale(0);
       t.tap({50, 50});
     },
     "map+0 map-0"},
    {"LowerPriorityFirstWithinOnePopup",
     [](TouchTest& t) {
       Screen* popup = t.add("popup");
       t.addButton(popup, {50, 50}, "tab")->listen({Touches::Single, true, -2});
       t.addButton(popup, {50, 50}, "front");
       t.tap({50, 50});
     },
     "tab1 tab32"},
    {"RowButtonTapped",
     [](TouchTest& t) {
       t.addRows(t.add("popup"));
       t.tap({50, 25});
     },
     "row1 cell2 row32"},
    {"RowButtonDraggedWithItsList",
     [](TouchTest& t) {
       t.addRows(t.add("popup"));
       t.down({50, 25});
       // The list moves 60 with the finger, so the finger stays over the same button and each move
       // is a drag inside it. After such a drag the row isn't reported as touched, and the last
       // "scrolled" comes from the list gliding on.
       t.move({50, 85});
       t.move({50, 145});
       t.up({50, 145});
     },
     "row1 scrolled row2 scrolled row2 row32 scrolled"},
    {"RowThatLeavesUnderTheFinger",
     [](TouchTest& t) {
       Rows* rows = t.addRows(t.add("popup"));
       t.down({50, 25});
       // At offset 0 the finger is over row 9 instead of row 2. The pressed button is cancelled
       // before the scroll is reported, and the release then counts for the row that is there now.
       rows->list->setOffset({0, 0});
       t.up({50, 25});
     },
     "row1 row128 scrolled cell9"},
    {"ClippedPartOfARow",
     [](TouchTest& t) {
       Rows* rows = t.addRows(t.scene);
       rows->list->setPosition(0, 200);
       rows->list->setOffset({0, -720});  // the lowest row in sight ends 20 below the edge
       t.heard.clear();
       // The list begins at 200, but row 2 hangs down to 180 and its button covers 180 to 230. The
       // point 190 is on the button yet outside the list, so the touch goes to the map.
       t.tap({50, 190});
     },
     "map+0 map-0"},
    {"DishDraggedOutOfItsBalloon",
     [](TouchTest& t) {
       t.addButton(t.scene, {50, 50}, "balloon");
       // Once the button stops taking touches, the map takes over the finger within the same move.
       // It hears the moves to 300 and 400 and the end, without a "map+0" before them.
       t.on(ButtonEvent::DragOut, [](Button* balloon) { balloon->setTakesTouches(false); });
       t.down({50, 50});
       t.move({70, 50});
       t.move({300, 50});
       t.move({400, 50});
       t.up({400, 50});
     },
     "balloon1 balloon2 balloon8 map~0 map~0 map-0"},
    {"PopupClosedUnderTheFinger",
     [](TouchTest& t) {
       t.addButton(t.add("popup"), {50, 50});
       // Unlike with the balloon, nobody inherits the finger when the button leaves the scene: its
       // press is cancelled, and the move to 300 and the release go unheard.
       t.on(ButtonEvent::DragInside, [](Button* button) { button->parent()->removeFromParent(); });
       t.down({50, 50});
       t.move({70, 50});
       t.move({300, 50});
       t.up({300, 50});
     },
     "btn1 btn2 btn128"},
    {"ButtonDisabledWhilePressed",
     [](TouchTest& t) {
       t.addButton(t.scene, {50, 50});
       t.on(ButtonEvent::Down, [](Button* button) { button->setEnabled(false); });
       t.tap({50, 50});
       // A disabled button still swallows touches, so the map doesn't hear this tap either. The
       // press during which it was disabled ends without a word too.
       t.tap({50, 50});
     },
     "btn1"},
    {"GreyButtonInARow",
     [](TouchTest& t) {
       t.addRows(t.add("popup"));
       t.on(ButtonEvent::Down, [](Button* button) { button->setEnabled(false); });
       t.tap({50, 25});
       t.heard.clear();
       t.down({50, 25});
       t.move({50, 85});
       t.up({50, 85});
     },
     "scrolled scrolled"},
    {"Pinch",
     [](TouchTest& t) {
       t.down({100, 100}, 7);
       t.down({200, 100}, 9);
       // Finger 7 has id 0 and finger 9 has id 1. Both moves fall in one step and come as one
       // call, in order of id and not of arrival. When finger 7 lifts, its id becomes free and
       // goes to finger 8.
       t.host.input().fingerMoved(9, {300, 100});
       t.host.input().fingerMoved(7, {50, 100});
       t.step();
       t.up({50, 100}, 7);
       t.move({310, 100}, 9);
       t.down({100, 100}, 8);
       t.up({310, 100}, 9);
     },
     "map+0 map+1 map~01 map-0 map~1 map+0 map-1"},
    {"SecondFingerBesideAHeldButton",
     [](TouchTest& t) {
       t.addButton(t.scene, {50, 50});
       t.down({50, 50}, 0);
       // The finger held by the button uses up none of the map's ids, so this second finger is 0
       // there.
       t.down({300, 100}, 1);
       t.move({60, 50}, 0);
       t.move({310, 100}, 1);
     },
     "btn1 map+0 btn2 map~0"},
    {"SecondFingerOnAHeldPopup",
     [](TouchTest& t) {
       t.add("popup");
       t.down({50, 50}, 0);
       t.down({300, 100}, 1);
       t.move({310, 100}, 1);
       t.up({310, 100}, 1);
       t.up({50, 50}, 0);
     },
     "popup+ popup-"},
    {"SecondTapOfADoubleTap",
     [](TouchTest& t) {
       t.addButton(t.add("popup"), {50, 50});
       t.on(ButtonEvent::ReleaseInside, [](Button* button) { button->parent()->removeFromParent(); });
       t.tap({50, 50});
       t.tap({50, 50}, true);
       t.tap({50, 50});
       t.tap({50, 50}, true);
     },
     "btn1 btn32 map+0 map-0 map+0 map-0"},
    {"SecondTapOfADoubleTapOnWhatLayBehindTheButton",
     [](TouchTest& t) {
       t.addButton(t.scene, {50, 50});
       t.on(ButtonEvent::ReleaseInside, [](Button* button) { button->removeFromParent(); });
       t.tap({50, 50}, true);
       t.tap({50, 50}, true);
     },
     "btn1 btn32"},
    {"SecondTapOfAnUnsteadyHand",
     [](TouchTest& t) {
       t.addButton(t.scene, {50, 50});
       t.on(ButtonEvent::ReleaseInside, [&t](Button*) { t.add("question"); });
       // Released 15 away from where it began, which the button hears as a drag before the
       // release. The next tap lands another 15 further on, 30 from the first touch, and is still
       // dropped as part of a double tap.
       t.host.input().fingerDown(0, {35, 50}, true);
       t.up({50, 50});
       t.tap({65, 50}, true);
     },
     "btn1 btn2 btn32"},
    {"QuickTapsOnAButton",
     [](TouchTest& t) {
       t.addButton(t.add("popup"), {50, 50});
       t.tap({50, 50});
       t.tap({50, 50}, true);
     },
     "btn1 btn32 btn1 btn32"},
    {"QuickTapsWhileABusySignCame",
     [](TouchTest& t) {
       t.addButton(t.add("popup"), {50, 50});
       t.tap({50, 50}, true);
       Screen* sign = t.add("sign");
       // With `isPassing`, a layer that comes and goes doesn't count as something new under the
       // finger. The tap during the sign goes unheard, but the next one reaches the button at
       // once.
       sign->listen({.mode = Touches::Single, .swallows = true, .isPassing = true});
       t.tap({50, 50}, true);
       sign->removeFromParent();
       t.tap({50, 50}, true);
     },
     "btn1 btn32 btn1 btn32"},
    {"ThirdQuickTapOnWhatTheSecondOneHasOpened",
     [](TouchTest& t) {
       t.addButton(t.scene, {50, 50});
       t.tap({50, 50}, true);
       t.on(ButtonEvent::ReleaseInside, [&t](Button*) { t.add("question"); });
       t.tap({50, 50}, true);
       t.tap({50, 50}, true);
       t.step(4);  // since it came, and not since the tap that nobody heard
       t.tap({50, 50}, true);
     },
     "btn1 btn32 btn1 btn32 question+ question-"},
    {"FlickFromWhereTheLastOneEnded",
     [](TouchTest& t) {
       t.addRows(t.add("popup"));
       for (const float from : {25.0F, 125.0F}) {
         t.heard.clear();
         t.host.input().fingerDown(0, {50, from}, true);
         t.host.input().fingerUp(0, {50, from + 100});
         t.step();
       }
     },
     "popup+ scrolled popup~ popup- scrolled"},
    {"DragFromWhereTheLastOneEnded",
     [](TouchTest& t) {
       t.addButton(t.scene, {50, 50});
       t.host.input().fingerDown(0, {50, 50}, true);
       t.host.input().fingerUp(0, {300, 50});
       // The finger had left the button before it lifted, so this touch isn't taken for the second
       // half of a double tap and reaches the map.
       t.host.input().fingerDown(0, {300, 50}, true);
       t.step();
     },
     "btn1 btn8 btn64 map+0"},
    {"RowOfAGlidingList",
     [](TouchTest& t) {
       t.addRows(t.add("popup"));
       t.down({50, 25});
       t.move({50, 85});
       t.up({50, 145});
       t.heard.clear();
       t.tap({50, 25});
     },
     "popup+ popup-"},
    {"CancelledBySystem",
     [](TouchTest& t) {
       t.addButton(t.scene, {50, 50});
       t.down({50, 50}, 0);
       t.down({300, 100}, 1);
       // Ends both touches. The button hears 128, while the map, which has no function of its own
       // for this, hears an ordinary end. The later release of finger 1 finds nothing left to end.
       t.host.input().fingersCancelled();
       t.step();
       t.up({300, 100}, 1);
     },
     "btn1 map+0 btn128 map-0"},
    {"SceneReplacedUnderTheFinger",
     [](TouchTest& t) {
       t.down({50, 50});
       Scene* next = create<Scene>();
       next->addChild(create<Map>(&t.heard));
       // Touches don't carry over to another scene: this map never saw the finger begin, so it
       // hears neither the move nor the release.
       t.host.runScene(next);
       t.move({90, 50});
       t.up({90, 50});
     },
     "map+0"},
};

class WhoHearsWhichTouch : public TouchTest, public testing::WithParamInterface<Case> {};

TEST_P(WhoHearsWhichTouch, InOrder) {
  GetParam().play(*this);
  EXPECT_EQ(heard, GetParam().heard);
}

INSTANTIATE_TEST_SUITE_P(Touch, WhoHearsWhichTouch, testing::ValuesIn(CASES),
                         [](const auto& each) { return each.param.name; });

}  // namespace
}  // namespace engine
