/*
 * Checks the script language with which the program is played from outside: what each command does
 * to the game, and what it says when it fails. play() runs a text through a new ScriptPlayer and
 * returns its complaint, or nothing when the script held. Scripts act on a scene whose Diary
 * writes down touches, keys, presses and answers, and a test reads that back. Host and frame loop
 * belong to the fixture, so clock, frame count and scene go on from one script to the next within
 * a test.
 */
#include "app/ScriptPlayer.h"

#include <filesystem>
#include <fstream>
#include <sstream>

#include "app/FrameLoop.h"
#include "engine/draw/Photos.h"
#include "engine/draw/PictureFile.h"
#include "engine/input/Button.h"
#include "engine/input/EditBox.h"
#include "engine/node/Label.h"
#include "engine/node/Scene.h"
#include "engine/system/Http.h"
#include "engine/system/Java.h"
#include "engine/system/NativeViews.h"
#include "engine/system/Sound.h"
#include "tests/engine/Fixture.h"
#include "tests/engine/Responder.h"

namespace app {
namespace {

using namespace engine;

// Has fixed values for the state commands, and measures on the game's clock how long it was in the
// background.
class Game : public Application {
 public:
  bool launched() override { return true; }
  void enterBackground() override { left = host().clock().now(); }
  void enterForeground() override { away = host().clock().now() - left; }
  std::map<std::string, std::string> state() const override { return {{"gold", "90"}, {"level", "3"}}; }

  double left = 0;
  double away = 0;
};

// Hears everything that a script does, and writes it down.
class Diary : public Layer {
 public:
  bool init() {
    listen({.mode = Touches::All});
    listenToKeys(true);
    return Layer::init();
  }
  void touchesBegan(std::span<const Touch> touches) override { note("began", touches); }
  void touchesMoved(std::span<const Touch> touches) override { note("moved", touches); }
  void touchesEnded(std::span<const Touch> touches) override { note("ended", touches); }
  void keyReleased(int code) override { text << "key " << code << "\n"; }
  void pressed(Object* sender, ButtonEvent) {
    text << "pressed " << static_cast<Button*>(sender)->tag() << "\n";
  }
  // The frame number shows when the answer came in, and the label lets a script wait for its text.
  void answered(const HttpResponse& response) {
    text << "answer " << response.body << " in frame " << host().frames() << "\n";
    label->setText(response.body);
  }
  void shown(const Picture& photo) {
    text << "photo " << photo.rect.width << " wide in frame " << host().frames() << "\n";
  }

  // Empties the diary too, so each check sees just what happened since the last one.
  std::string read() {
    std::string all = text.str();
    text.str("");
    return all;
  }

  std::ostringstream text;
  Weak<Label> label;

 private:
  void note(const char* what, std::span<const Touch> touches) {
    text << what;
    for (const Touch& touch : touches)
      text << " " << touch.id << ":" << touch.position.x << "," << touch.position.y;
    text << "\n";
  }
};

class ScriptPlayerTest : public HostTest {
 protected:
  ScriptPlayerTest() {
    host.launch(std::make_unique<Game>());
    diary = create<Diary>();
    scene->addChild(diary);
    // The quotation marks in the text show how complaints and the tree write them.
    diary->label = addLabel("Gold \"90\"", {200, 600});
  }

  Label* addLabel(const char* text, Vec2 position) {
    auto* label = create<Label>(text, 24.0F);
    label->setPosition(position);
    scene->addChild(label);
    return label;
  }

  // The tag is what the diary writes when the button is pressed, which tells buttons of the same
  // name apart. Tests that want the button in another layer add it there afterwards, and it keeps
  // its tag.
  Button* addButton(const char* name, Vec2 position, int tag) {
    auto* button = create<Button>();
    button->setSize({100, 50});
    button->setPosition(position);
    button->setName(name);
    button->setSelector("rowClicked");
    button->setHandler({diary.get(), &Diary::pressed});
    scene->addChild(button, 0, tag);
    return button;
  }

  // What was wrong; empty when the whole script held.
  std::string play(const std::string& script) { return ScriptPlayer(frames, out).play(script).value_or(""); }

  // Shared by all players of a test, so a later script starts at the frame and time where the last
  // one stopped.
  FrameLoop frames{host};
  std::ostringstream out;
  Weak<Diary> diary;
};

TEST_F(ScriptPlayerTest, FailuresNameLineCommandAndWhatWasThereInstead) {
  addButton("btnShop", {500, 300}, 1);
  // Neither this label nor the next may be listed among the texts in sight: one is invisible and
  // the other lies left of the screen.
  addLabel("behind the door", {300, 300})->setVisible(false);
  addLabel("off the screen", {-300, 300});
  // Reads one whole number. `bought yes` gives it a text, on which std::get throws, and a bare
  // `bought` gives it nothing, on which at() throws. Both have to come back as complaints instead
  // of ending the program.
  host.java().exportMethod("Shop", "bought",
                           [](const JavaArguments& arguments) { std::get<int>(arguments.at(0)); });

  struct Case {
    std::string command;
    std::string reason;
  };
  const Case cases[] = {
      {"fly 3", "no such command"},
      {"frames", "it is written `frames N`"},
      {"frames many", "`many` is no number"},
      {"frames -1", "`-1` is no number"},
      {"expect \"open", "no closing quotation mark"},
      {"expect \"behind\"", R"(texts in sight: "Gold \"90\"")"},
      {"expect \"off\"", R"(texts in sight: "Gold \"90\"")"},
      {"expect-not \"old\"", R"("Gold \"90\"" is in sight)"},
      {"expect btnBar", "names in sight: btnShop"},
      {"expect-not btnShop", "btnShop is in sight"},
      {"wait \"Welcome\" 0.2", R"(not within 0.2 s; texts in sight: "Gold \"90\"")"},
      {"wait btnBar 1", "not within 1 s; names in sight: btnShop"},
      {"press btnBar", "buttons in reach: btnShop"},
      {"press btnShop#2", "buttons in reach: btnShop"},
      {"press btnShop#0", "`0` is no number"},
      {"tap 3 up", "`up` is no number"},
      {"type \"Mina\"", "no edit box is open"},
      {"java Shop sold", "no such function"},
      {"java Shop bought yes", "other kinds of arguments"},
      {"java Shop bought", "more arguments"},
      {"state gems", "no such value"},
      {"expect-state gems 3", "no such value"},
      {"expect-state gold 100", "it is 90"},
      {"expect-sound twinkle", "played since then: none"},
      {"expect-music title", "no music runs"},
      {"tree /nowhere/tree.txt", "can't write /nowhere/tree.txt"},
      {"shot /nowhere/shot.png", "can't write /nowhere/shot.png"},
  };
  for (const Case& given : cases) {
    const std::string failure = play("frames 1\n\n  " + given.command + "  # why\nframes 1");
    EXPECT_TRUE(failure.starts_with("line 3: " + given.command)) << failure;
    EXPECT_NE(failure.find(given.reason), std::string::npos) << given.reason << "\nbut got: " << failure;
  }
}

TEST_F(ScriptPlayerTest, FingersAndKeysArriveAsAPersonWouldSendThem) {
  EXPECT_EQ(play("tap 10 20"), "");
  EXPECT_EQ(diary->read(), "began 0:10,20\nended 0:10,20\n");

  // From 100,100 to 300,200 in two moves, so the first one ends halfway, at 200,150.
  EXPECT_EQ(play("drag 100 100 300 200 2"), "");
  EXPECT_EQ(diary->read(), "began 0:100,100\nmoved 0:200,150\nmoved 0:300,200\nended 0:300,200\n");

  // Two fingers around 500,300 go from 100 to 300 apart. After the first move they are 120 apart,
  // 60 to each side, which gives 440 and 560. At the end they are 300 apart, at 350 and 650.
  EXPECT_EQ(play("pinch 500 300 100 300"), "");
  const std::string pinch = diary->read();
  EXPECT_NE(pinch.find("moved 0:440,300 1:560,300\n"), std::string::npos) << pinch;
  EXPECT_NE(pinch.find("moved 0:350,300 1:650,300\n"), std::string::npos) << pinch;

  // The diary writes a key down when it is released, so this shows that the key was let go as
  // well.
  EXPECT_EQ(play("back"), "");
  EXPECT_EQ(diary->read(), "key 6\n");
}

TEST_F(ScriptPlayerTest, PressFindsTheFrontmostButtonByNameOrSelector) {
  auto* shop = create<Layer>();
  scene->addChild(shop, 10);
  // Rows of a list come back in any order when it scrolls.
  shop->addChild(addButton("btnBuy", {500, 300}, 3));
  // Within the layer the order is from top to bottom and then from left to right. Tag 1 is highest
  // at 500, and of the two at 300 tag 2 stands left of tag 3.
  shop->addChild(addButton("btnBuy", {300, 300}, 2));
  shop->addChild(addButton("btnBuy", {700, 500}, 1));
  shop->addChild(addButton("btnBuy", {100, 500}, 0));
  // Hides tag 0, which was added last. It would otherwise come first, being as high as tag 1 and
  // further left.
  shop->children().back()->setVisible(false);
  // Higher up than all the others, but its layer is behind theirs, so it is counted last.
  addButton("btnBuy", {100, 600}, 4);
  EXPECT_EQ(play("press btnBuy\npress btnBuy#2\npress rowClicked#3\npress btnBuy#4"), "");
  EXPECT_EQ(diary->read(), "pressed 1\npressed 2\npressed 3\npressed 4\n");
}

// A bubble that has only its own half of the screen.
class Bubble : public Layer {
 public:
  bool init() {
    listen({.mode = Touches::Single, .swallows = true});
    return Layer::init();
  }
  // Tells without a real touch whether one would be taken here, and touchBegan() keeps to the same
  // answer. 540 is half of the 1080 that the screen is wide.
  bool wouldClaim(Vec2 screen) const override { return screen.x < 540; }
  bool touchBegan(const Touch& touch) override { return wouldClaim(touch.position); }
};

TEST_F(ScriptPlayerTest, PressLeavesOutWhatIsCovered) {
  auto* map = create<Layer>();
  scene->addChild(map);
  // Tag 0 lies in the bubble's half, and tag 2 lies under btnSell, which is added later at the
  // same place. That leaves tag 1 as the only btnBuy that a finger could reach.
  map->addChild(addButton("btnBuy", {100, 500}, 0));
  map->addChild(addButton("btnBuy", {700, 300}, 1));
  map->addChild(addButton("btnBuy", {800, 300}, 2));
  map->addChild(addButton("btnSell", {800, 300}, 3));
  scene->addChild(create<Bubble>());
  EXPECT_EQ(play("press btnBuy"), "");
  EXPECT_EQ(diary->read(), "pressed 1\n");
  EXPECT_NE(play("press btnBuy#2").find("buttons in reach: btnBuy, btnSell"), std::string::npos);
}

TEST_F(ScriptPlayerTest, TypedTextReachesTheOpenBox) {
  auto* box = create<EditBox>(Size{300, 60}, "");
  box->setPosition(100, 300);
  scene->addChild(box);
  // The script itself sees \" for each quotation mark inside the text; the other backslashes are
  // for C++.
  EXPECT_EQ(play("tap 200 300\ntype \"김치 \\\"찌개\\\"\""), "");
  EXPECT_EQ(box->text(), "김치 \"찌개\"");
  EXPECT_TRUE(box->isEditing());
  // The line break ends the editing as the enter key would, and doesn't get into the text.
  EXPECT_EQ(play("expect \"김치\"\ntype \"!\\n\""), "");
  EXPECT_EQ(box->text(), "김치 \"찌개\"!");
  EXPECT_FALSE(box->isEditing());
}

TEST_F(ScriptPlayerTest, TimeStandsStillWhileAnAnswerIsAwaited) {
  using namespace std::chrono_literals;
  // The answer takes 150 ms, far longer than a frame, so a player that didn't wait would be past
  // the frame already.
  Responder server({{"/slow", {Responder::answer(200, "Welcome"), 150ms}}});
  const auto ask = [&] {
    host.http().send({server.address("/slow"), false, "", {diary.get(), &Diary::answered}, nullptr});
  };
  const double start = host.clock().now();
  ask();
  EXPECT_EQ(play("frames 1\nexpect \"Welcome\""), "");
  // Frame 0 means that the answer was there before the first step. The clock then moves by that
  // one frame alone, however long the waiting took.
  EXPECT_EQ(diary->read(), "answer Welcome in frame 0\n");
  EXPECT_NEAR(host.clock().now() - start, FRAME_SECONDS, 1e-6);

  // Reading takes time as well, after the download. Frame 1 for both photos shows that the player
  // waits for the reading too, and for more than one photo.
  const auto reader = [](std::string_view, const std::atomic<bool>&) {
    std::this_thread::sleep_for(50ms);
    return Pixels{7, 1, std::vector<std::uint32_t>(7)};
  };
  for (const char* path : {"/slow", "/slow?another"})
    host.photos().get(server.address(path), reader, {diary.get(), &Diary::shown});
  EXPECT_EQ(play("frames 1"), "");
  EXPECT_EQ(diary->read(), "photo 7 wide in frame 1\nphoto 7 wide in frame 1\n");

  // Takes away the first answer, so that the text can only come from the second one.
  diary->label->setText("");
  ask();
  host.http().hold(true);  // the server may be faster than five frames
  EXPECT_EQ(play("rush 5\nexpect-not \"Welcome\""), "");
  host.http().hold(false);
  EXPECT_EQ(play("wait \"Welcome\""), "");
  // One frame for the first script, one for the photos, five for the rush and one for the wait.
  EXPECT_EQ(host.frames(), 8U);
}

TEST_F(ScriptPlayerTest, AwayPassesOnBothClocks) {
  const double boot = host.clock().sinceBoot();
  EXPECT_EQ(play("away 300"), "");
  // now() counts seconds and sinceBoot() milliseconds, so the 300 s show as 300 here and as a
  // little over 300,000 below.
  EXPECT_NEAR(static_cast<Game*>(host.application())->away, 300, 1e-6);
  EXPECT_NEAR(host.clock().sinceBoot() - boot, 300'050, 1);
}

TEST_F(ScriptPlayerTest, JavaCallsCarryTextsNumbersAndBooleans) {
  JavaArguments heard;
  host.java().exportMethod("Login", "done", [&](const JavaArguments& arguments) { heard = arguments; });
  // Bare words become numbers or booleans where they can. The quoted 42 stays a text, and so does
  // the last number, which is too large for an int.
  EXPECT_EQ(play("java Login done mina 42 \"42\" true -7 99999999999"), "");
  EXPECT_EQ(heard, (JavaArguments{std::string("mina"), 42, std::string("42"), true, -7,
                                  std::string("99999999999")}));
}

TEST_F(ScriptPlayerTest, SoundsAreExpectedByName) {
  // Scripts name a sound by its file name without folder and ending.
  host.sound().playMusic("mp3/main_day.mp3", true);
  host.sound().playEffect("mp3/twinkle.mp3", false);
  // The effect was played before the script began and three frames before it is asked for, and
  // still counts.
  EXPECT_EQ(play("expect-music main_day\nframes 3\nexpect-sound twinkle"), "");
  host.sound().playEffect("mp3/leave_tip.mp3", false);
  // The effect that was already expected no longer counts, so only the new one is listed.
  EXPECT_TRUE(play("expect-sound twinkle").ends_with("played since then: leave_tip"));
  EXPECT_TRUE(play("expect-music title").ends_with("main_day runs"));
}

TEST_F(ScriptPlayerTest, TreeStateAndPictureAreWritten) {
  Button* button = addButton("btnShop", {500, 300}, 7);
  // Mirrored, which the tree has to show as a scale of -1,1.
  button->setScale(-1, 1);
  auto* hidden = create<Layer>();
  hidden->setName("layerShop");
  // A hidden layer gets its line in the tree, but what is inside it is left out. The label below
  // must therefore not turn up.
  hidden->setVisible(false);
  hidden->addChild(create<Label>("secret", 20.0F));
  scene->addChild(hidden, 933);
  // Such a view is no node of the scene. Its address still counts as a text in sight, and the tree
  // lists it too.
  host.nativeViews().show({"web", "http://localhost/notice", "", {0, 0, 100, 50}});

  EXPECT_EQ(play("state\ntree\nshot " + folder.path + "shot.png\nexpect \"localhost/notice\""), "");
  const std::string text = out.str();
  EXPECT_TRUE(text.starts_with("gold = 90\nlevel = 3\nscene ")) << text;
  // The tree writes texts as they are, without the backslashes that complaints put before
  // quotation marks.
  for (const char* part :
       {"\n  label z 0 at 200,600 \"Gold \"90\"\"\n", "\n  layer layerShop z 933 at 0,0 hidden\n",
        "\n  button btnShop tag 7 z 0 at 500,300 scale -1,1 selector rowClicked\n", "native web"}) {
    EXPECT_NE(text.find(part), std::string::npos) << part << "\nisn't in\n" << text;
  }
  EXPECT_EQ(text.find("secret"), std::string::npos);

  std::ifstream file(folder.path + "shot.png", std::ios::binary);
  const std::string png{std::istreambuf_iterator<char>(file), {}};
  // Decoding the file shows that it is a whole picture, and its size has to be that of the frame.
  const Pixels pixels = decodePicture(png);
  EXPECT_EQ(pixels.width, 1080);
  EXPECT_EQ(pixels.height, 720);
}

TEST_F(ScriptPlayerTest, NothingIsSteppedAfterTheGameHasEnded) {
  host.end();
  EXPECT_EQ(play("expect \"Gold\"\nframes 1"), "line 2: frames 1: the game has ended");
}

}  // namespace
}  // namespace app
