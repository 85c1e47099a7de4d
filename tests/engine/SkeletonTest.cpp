/*
 * Checks skeleton figures by what they look like, what they report and how they fail. The fixture
 * writes a small picture, its atlas and a figure file, puts the figure into the scene and reads
 * single pixels back as letters. Animations move on with step(), 0.05 s a frame, so ten steps play
 * one round of "idle". Listeners join what they hear into one string, which shows the order of
 * events and loops. The last tests read the game's own figures and pictures and look for gaps in
 * them.
 */
#include "engine/skeleton/Skeleton.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/PictureFile.h"
#include "engine/draw/Pictures.h"
#include "engine/system/Files.h"
#include "engine/system/Log.h"
#include "tests/engine/Fixture.h"
#include "tests/engine/LogLines.h"

namespace engine {
namespace {

using namespace std::string_literals;

// A red square on the body, a green one beside it on the hand that belongs to the body.
constexpr const char* FIGURE = R"({
  "bones": {"body": {}, "hand": {"in": "body", "at": [20, 0]}},
  "slots": {
    "chest": {"on": "body", "pin": [5, 5], "wears": "red"},
    "glove": {"on": "hand", "pin": [5, 5], "wears": "green", "fits": {"*lue": {"pin": [5, 25]}}},
  },
  "animations": {
    "idle": {"lasts": 0.5, "events": [[0, "start"], [0.2, "eye_closed"], [0.5, "end"]]},
    "once": {"lasts": 0.2, "events": [[0.1, "now"]]},
    "jump": {"lasts": 1, "bones": {"body": {"move": [[0, 0, 40]]}, "hand": {"move": [[0, 0, 20]]}}},
    "wave": {"lasts": 1, "bones": {"hand": {"move": [[0, 0, -20]]}}, "slots": {"chest": {"shows": [[0, false]]}}},
    "slide": {"lasts": 1, "bones": {"body": {"move": [[0, 0, 0], [0.5, 60, 0]]}}},
  },
})";

// Holds the figure at (100, 100). Its files must be on the disk before create() reads them, so the
// constructor writes them first.
class SkeletonTest : public HostTest {
 protected:
  SkeletonTest() {
    Pixels colours{30, 10, {}};
    // Columns 0 to 9 become red, 10 to 19 green, 20 to 29 blue, with red in the lowest byte and
    // alpha in the highest. For i = 45 the column is 15, 15 / 10 * 8 is a shift of 8, and the
    // pixel is 0xff00ff00.
    for (int i = 0; i < 300; ++i) colours.data.push_back(0xff000000 | 0xffU << (i % 30 / 10 * 8));
    writePng(colours, host.files().writablePath() + "figure.png");
    // Name, then left, top, width and height. The figure asks for "green" and gets "green.png", so
    // the ending doesn't matter.
    write("figure.atlas", "figure.png\nred 0 0 10 10\ngreen.png 10 0 10 10\nblue 20 0 10 10\n");
    write("figure.json", FIGURE);
    figure = create<Skeleton>("figure.json", "figure.atlas");
    scene->addChild(figure);
    figure->setPosition(100, 100);
  }

  // A fatal assertion needs a function that returns void, which a constructor is not, so it has
  // its place here.
  void write(const std::string& name, std::string_view text) {
    ASSERT_TRUE(writeWhole(host.files().writablePath() + name, text));
  }

  // The colour at a place, seen from the figure's feet.
  char colour(float x, float y) {
    const auto canvas = host.picture();
    const Vec2 pixel = host.toPixels().apply(figure->position() + Vec2{x, y});
    // Alpha is masked off. Only pure colours have a letter, so a blended edge gives '?'; black
    // paint and the empty background both give '.'.
    switch (canvas->pixels().row(static_cast<int>(pixel.y))[static_cast<int>(pixel.x)] & 0xffffff) {
      case 0x0000ff:
        return 'r';
      case 0x00ff00:
        return 'g';
      case 0xff0000:
        return 'b';
      case 0:
        return '.';
      default:
        return '?';
    }
  }

  Ref<Skeleton> figure;
};

// Writes down what it hears, and does what a chef, a popup or a guest would do then.
class Listener : public Object {
 public:
  explicit Listener(Skeleton* of) : figure(of) {}

  void hear(const std::string& event) { heard += event + " "; }
  void loop() { heard += "loop "; }
  // Puts itself on the queued "idle" again, so each round of "idle" that ends starts the next
  // "once". The callback belongs to one entry and would be lost with the old one.
  void stirOnce() {
    heard += "stir ";
    figure->setAnimation(0, "once", false);
    figure->addAnimation(0, "idle", true)->onLoop(Callback<>(this, &Listener::stirOnce));
  }
  // Drops the tracks, the place in the scene and the listener's own reference while the figure is
  // still sending the event. The figure has to last until that call is over.
  void leave(const std::string& event) {
    hear(event);
    figure->clearTracks();
    figure->removeFromParent();
    figure = nullptr;
  }

  // The entry must not be null, which is what setAnimation() returns for an unknown animation or
  // track.
  void listenTo(TrackEntry* entry) {
    entry->onEvent({this, &Listener::hear});
    entry->onLoop({this, &Listener::loop});
  }

  Ref<Skeleton> figure;
  std::string heard;
};

TEST_F(SkeletonTest, EveryLoopSendsItsEventsOnTime) {
  const Ref<Listener> listener = make<Listener>(figure);
  listener->listenTo(figure->setAnimation(0, "idle", true));
  for (int frame = 1; frame <= 20; ++frame) {
    step();
    // Marks frames 4, 10, 14 and 20, that is 0.2 s and 0.5 s into each round. The tenth step has
    // to deliver "end", the loop and the "start" of the next round, in this order.
    if (frame % 10 == 4 || frame % 10 == 0) listener->heard += "| ";
  }
  EXPECT_EQ(listener->heard, "start eye_closed | end loop start | eye_closed | end loop start | ");
}

TEST_F(SkeletonTest, QueuedAnimationFollowsTheLoopAndAnEmptyTrackStartsAtOnce) {
  const Ref<Listener> listener = make<Listener>(figure);
  figure->addAnimation(0, "idle", true);
  EXPECT_EQ(figure->animation(0), "idle");
  listener->listenTo(figure->addAnimation(0, "once", false));
  // "once" waits until the round of "idle" is over: after 0.45 s "idle" still plays, and the next
  // step changes over.
  step(9);
  EXPECT_EQ(figure->animation(0), "idle");
  step();
  EXPECT_EQ(figure->animation(0), "once");
  step(20);
  EXPECT_EQ(listener->heard, "now loop ") << "played once";

  figure->addAnimation(0, "jump", true);
  EXPECT_EQ(figure->animation(0), "jump") << "nothing was left to wait for";
  // Neither an unknown animation nor a track that isn't there disturbs what is playing.
  EXPECT_EQ(figure->setAnimation(0, "fly", true), nullptr);
  EXPECT_EQ(figure->setAnimation(2, "jump", true), nullptr);
  EXPECT_EQ(figure->animation(0), "jump");
}

TEST_F(SkeletonTest, EndOfALoopMaySetTheNextAnimation) {
  const Ref<Listener> listener = make<Listener>(figure);
  figure->setAnimation(0, "idle", true)->onLoop({listener.get(), &Listener::stirOnce});
  step(10);
  EXPECT_EQ(figure->animation(0), "once");
  // "once" lasts 0.2 s, so four steps lead back to "idle", and ten more end its round for the
  // second "stir".
  step(4);
  EXPECT_EQ(figure->animation(0), "idle");
  step(10);
  EXPECT_EQ(listener->heard, "stir stir ");
}

TEST_F(SkeletonTest, ListenerMayTakeTheFigureAwayOrBeGoneItself) {
  const Ref<Listener> listener = make<Listener>(figure);
  figure->setAnimation(0, "idle", true)->onEvent({listener.get(), &Listener::leave});
  // No reference is kept to this listener, so the loop may find it gone.
  figure->setAnimation(1, "idle", true)->onLoop({make<Listener>(nullptr), &Listener::loop});
  const Weak<Skeleton> handle = figure;
  // From here on only the scene and the listener hold the figure, and leave() lets go of both. The
  // weak handle must then be empty.
  figure = nullptr;
  step(20);
  EXPECT_EQ(listener->heard, "start ");
  EXPECT_FALSE(handle);
}

TEST_F(SkeletonTest, WearsOnlyPicturesThatExist) {
  EXPECT_EQ(figure->attachment("chest"), "red");
  EXPECT_EQ(colour(20, 0), 'g');
  figure->setAttachment("glove", "blue");
  // "blue" matches "*lue", whose pin is 25 below the top of the picture. The middle is 5 below the
  // top, so it comes to stand 20 above the hand.
  EXPECT_EQ(colour(20, 20), 'b') << "placed by the pattern that it matches";
  EXPECT_EQ(colour(20, 0), '.');

  EXPECT_TRUE(figure->hasAttachment("glove", "red"));
  EXPECT_FALSE(figure->hasAttachment("glove", "pink"));
  EXPECT_FALSE(figure->hasAttachment("tail", "red"));
  // A picture that doesn't exist empties the slot instead of leaving the old one on.
  figure->setAttachment("glove", "pink");
  EXPECT_EQ(figure->attachment("glove"), "");
  figure->setAttachment("tail", "red");
  EXPECT_EQ(figure->attachment("tail"), "");

  // The colour multiplies the picture: red times (0, 1, 1) leaves nothing.
  figure->setSlotColor("chest", 0, 1, 1);
  EXPECT_EQ(colour(0, 0), '.') << "black";
  figure->clearAttachment("chest");
  EXPECT_EQ(figure->attachment("chest"), "");
}

TEST_F(SkeletonTest, SecondTrackRulesWhereBothMoveABone) {
  figure->setAnimation(0, "jump", true);
  EXPECT_EQ(colour(0, 40), 'r');
  // The hand hangs on the body, so the moves add up: 40 from the body and 20 of its own make 60.
  EXPECT_EQ(colour(20, 60), 'g');
  figure->setAnimation(1, "wave", true);
  EXPECT_EQ(colour(0, 40), '.');
  // The second track replaces only the hand's move. The body is still raised by the first, and 40
  // - 20 gives 20.
  EXPECT_EQ(colour(20, 20), 'g');
  EXPECT_EQ(figure->attachment("chest"), "red") << "hidden, but still worn";

  figure->clearTracks();
  step();
  EXPECT_EQ(colour(20, 20), 'g') << "stands as it was left";
  figure->setAttachment("glove", "red");
  // Bones and visibility go back to the start, but the glove stays red instead of turning green
  // again.
  figure->setToSetupPose();
  EXPECT_EQ(colour(0, 0), 'r');
  EXPECT_EQ(colour(20, 0), 'r') << "still worn";
}

TEST_F(SkeletonTest, BonesGlideAlsoAcrossTheEndOfALoop) {
  figure->setAnimation(0, "slide", true);
  step(5);
  EXPECT_EQ(colour(30, 0), 'r');
  step(5);
  EXPECT_EQ(colour(60, 0), 'r');
  // The last key is at 0.5 s, and from there the bone glides to the first key of the next round.
  // At 0.75 s it is half-way back from 60, at 30.
  step(5);
  EXPECT_EQ(colour(30, 0), 'r');
  step(5);
  EXPECT_EQ(colour(0, 0), 'r');
}

TEST_F(SkeletonTest, FiguresShareDataAndOutliveTheFirstOne) {
  Ref<Skeleton> first = std::move(figure);
  figure = create<Skeleton>(first->data());
  scene->addChild(figure);
  figure->setPosition(400, 200);
  figure->setScale(-2, 2);
  first->removeFromParent();
  first = nullptr;
  step();
  // The first figure is gone, so only the second one's use can keep the shared pictures loaded.
  host.pictures().dropUnused();
  // The red square reaches 5 from its middle, or 10 at double size, so (6, 6) is red only if the
  // scale applies. The hand's 20 turns into -40.
  EXPECT_EQ(colour(6, 6), 'r');
  EXPECT_EQ(colour(-40, 0), 'g') << "mirrored";
}

// Outside the test because the log listener below captures nothing.
std::string lastLine;

TEST_F(SkeletonTest, BrokenFileSaysWhereAndWhy) {
  struct {
    const char* text;
    // Must occur in the last line that is logged, next to the file's name.
    const char* reason;
  } const cases[] = {
      {"", "is empty"},
      {"{\n\"bones\": {\n\"body\": {},,\n", "line 3"},
      {"[]", "expected {"},
      {"{}", "no bones"},
      {R"({"bones": {"head": {"in": "body"}}})", R"(bone "head": no bone "body")"},
      {R"({"bones": {"head": {"att": [1, 2]}}})", R"(unknown word "att")"},
      {R"({"bones": {"head": {"at": [1, "2"]}}})", "expected a number"},
      {R"({"slots": {"hat": {"on": "head"}}})", R"(slot "hat": no bone "head")"},
      {R"({"animations": {"nod": {}}})", R"(animation "nod": "lasts")"},
      {R"({"animations": {"nod": {"lasts": 1, "events": [[0.5, "a"], [0.4, "b"]]}}})", "times go up"},
      {R"({"bones": {"b": {}}, "animations": {"nod": {"lasts": 1, "bones": {"b": {"turn": [[0]]}}}}})",
       R"(bone "b": expected [TIME)"},
  };
  setLogListener([](std::string_view line) { lastLine = line; });
  for (const auto& [text, reason] : cases) {
    // The same name is used for each case, so a failed file must not be remembered in place of the
    // new text.
    write("broken.json", text);
    EXPECT_EQ(create<Skeleton>("broken.json", "figure.atlas"), nullptr);
    EXPECT_TRUE(lastLine.find("broken.json: ") != std::string::npos &&
                lastLine.find(reason) != std::string::npos)
        << lastLine;
  }
  // The listener would otherwise stay in place for the tests that follow.
  setLogListener(nullptr);
}

TEST_F(SkeletonTest, ADamagedDownloadLeavesTheOwnFigure) {
  const LogLines log;
  // Cut off among the slots, so the text can't be parsed to its end. This copy is tried and
  // reported, and the figure then comes from the intact "figure.json".
  write("assets/figure.json", std::string_view(FIGURE).substr(0, 200));
  const auto own = create<Skeleton>("figure.json", "figure.atlas");
  ASSERT_TRUE(own);
  EXPECT_EQ(own->data()->bones().size(), figure->data()->bones().size());
  EXPECT_TRUE(LogLines::contains("assets/figure.json: line "));
}

// --- The people of the game

class PeopleTest : public HostTest, public testing::WithParamInterface<const char*> {};

TEST_P(PeopleTest, HaveEverySlotAndAnimation) {
  const Ref<SkeletonData> people = create<SkeletonData>(GetParam(), "char.atlas");
  ASSERT_TRUE(people);
  for (const char* slot : {"bust", "face", "hair", "acc", "acc2", "acc_back", "mask", "muffler", "bag",
                           "shadow", "arm_left_1", "arm_left_2", "arm_left_3", "arm_right_1", "arm_right_2",
                           "leg_left_1", "leg_left_2", "leg_right_1", "leg_right_2"}) {
    EXPECT_NE(people->slot(slot), SkeletonData::NONE) << slot;
  }
  for (const char* name : {"stand", "stand2", "move", "move2", "move3", "sit", "eat", "care", "calc"}) {
    const SkeletonData::Animation* animation = people->animation(name);
    ASSERT_TRUE(animation) << name;
    // The parameter is a plain pointer; the s suffix makes this a comparison of text. Only the
    // front has eyes to close.
    if (GetParam() == "char_f.json"s) {
      ASSERT_EQ(animation->events.size(), 2) << name << ": eyes close and open";
      EXPECT_EQ(animation->events[0].name, "eye_closed");
    }
  }
}

// The names follow the order of the values: index 0 is "char_f.json", so changing one means
// changing the other.
INSTANTIATE_TEST_SUITE_P(BothSides, PeopleTest, testing::Values("char_f.json", "char_b.json"),
                         [](const auto& side) { return side.index == 0 ? "Front"s : "Back"s; });

using GuestTest = HostTest;

// Looks are drawn by number, so a gap would be a guest without a head.
TEST_F(GuestTest, EveryLookIsDrawn) {
  Pictures& pictures = host.pictures();
  ASSERT_TRUE(pictures.loadSheet("char.atlas"));
  const auto expect = [&](const std::string& part, const std::string& who, int count,
                          std::initializer_list<const char*> endings) {
    for (int i = 0; i < count; ++i) {
      for (const char* ending : endings) {
        // Numbers have three digits, 7 as "007" and 12 as "012", which holds up to 99. A full name
        // is "guest/02bust_f/guest_m_bust007_01.png".
        const std::string name =
            "guest/" + part + "/guest_" + who + (i < 10 ? "00" : "0") + std::to_string(i);
        EXPECT_TRUE(pictures.frame(name + ending + ".png")) << name << ending;
      }
    }
  };
  for (const std::string gender : {"m", "w"}) {
    // Counts, not last numbers: 14 means 000 to 013.
    const int busts = gender == "m" ? 14 : 15;
    expect("02bust_f", gender + "_bust", busts, {"_00", "_01", "_02"});
    expect("02bust_b", gender + "_bust", busts, {"_00"});
    expect("01leg_f", gender + "_leg", 10, {"_01", "_02"});
    expect("03face_f", gender + "_face", 10, {"_00", "_01"});
    expect("03face_b", gender + "_face", 10, {"_00"});
    expect("04hair_f", gender + "_hair", 10, {""});
    expect("04hair_b", gender + "_hair", 10, {""});
  }
}

}  // namespace
}  // namespace engine
