/*
 * Checks the window between SDL and the game: pointer, wheel, keys and composed text on the way
 * in, pixels, size and place on the way out, and what happens when it is minimised or closed.
 * Events are handed to a ToldWindow, and nothing is heard of them until the window takes its next
 * step. A listener in the scene and the application then write into one diary, which after()
 * returns and empties. SDL's dummy driver stands in for the screen, so no desktop is needed.
 */
#include "app/Window.h"

#include <SDL.h>
#include <stdlib.h>

#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "engine/draw/Canvas.h"
#include "engine/input/EditBox.h"
#include "engine/input/ListView.h"
#include "engine/node/Label.h"
#include "engine/node/Scene.h"
#include "engine/system/Desktop.h"
#include "engine/system/Http.h"
#include "engine/system/Settings.h"
#include "tests/app/ToldWindow.h"
#include "tests/engine/Fixture.h"
#include "tests/engine/Responder.h"

namespace app {
namespace {

using namespace engine;

class Game : public Application {
 public:
  // The diary belongs to the test and has to outlive the game.
  explicit Game(std::string* diary) : m_diary(diary) {}
  bool launched() override { return true; }
  void enterBackground() override { *m_diary += "left "; }
  void enterForeground() override { *m_diary += "back "; }

 private:
  std::string* m_diary;
};

class Listener : public Layer {
 public:
  bool init(std::string* diary) {
    m_diary = diary;
    listen({.mode = Touches::All});
    listenToKeys(true);
    return Layer::init();
  }
  void touchesBegan(std::span<const Touch> touches) override { note("began", touches); }
  void touchesMoved(std::span<const Touch> touches) override { note("moved", touches); }
  void touchesEnded(std::span<const Touch> touches) override { note("ended", touches); }
  void wheelTurned(Vec2 pointer, float notches) override {
    *m_diary += "wheel:" + std::to_string(std::lround(pointer.x)) + "," +
                std::to_string(std::lround(pointer.y)) + ":" + std::to_string(std::lround(notches)) + " ";
  }
  void keyPressed(int code) override { *m_diary += "down:" + std::to_string(code) + " "; }
  void keyReleased(int code) override { *m_diary += "up:" + std::to_string(code) + " "; }

 private:
  // Rounded, because the way from window to design goes through fractions.
  void note(const std::string& what, std::span<const Touch> touches) {
    *m_diary += what;
    for (const Touch& touch : touches) {
      *m_diary += ":" + std::to_string(std::lround(touch.position.x)) + "," +
                  std::to_string(std::lround(touch.position.y));
    }
    *m_diary += " ";
  }

  std::string* m_diary = nullptr;
};

// A window on a screen that SDL only imagines. The frame is half as large as the design.
class WindowTest : public HostTest {
 protected:
  // The driver has to be chosen before the window is made. The first step and the clearing drop
  // whatever the opening itself wrote into the diary.
  explicit WindowTest(Size frame = {540, 360}) : HostTest(options(frame)) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    host.launch(std::make_unique<Game>(&diary));
    window = std::make_unique<ToldWindow>(host, SurfaceAttributes{});
    scene->addChild(create<Listener>(&diary));
    window->step();
    diary.clear();
  }

  // Static, because the base class needs its result before this object exists.
  static HostOptions options(Size frame) {
    HostOptions options;
    options.frame = frame;
    options.canvas = true;
    return options;
  }

  void push(const SDL_Event& event) const { window->tell(event); }
  // Places are in pixels of the window, counted from its top left corner. The left button is meant
  // throughout.
  void mouse(Uint32 type, int x, int y) {
    SDL_Event event{};
    event.type = type;
    if (type == SDL_MOUSEMOTION) {
      event.motion.x = x;
      event.motion.y = y;
    } else {
      event.button.button = SDL_BUTTON_LEFT;
      event.button.x = x;
      event.button.y = y;
    }
    push(event);
  }
  void key(Uint32 type, SDL_Keycode code) {
    SDL_Event event{};
    event.type = type;
    event.key.keysym.sym = code;
    push(event);
  }
  void text(Uint32 type, const char* text) {
    SDL_Event event{};
    event.type = type;
    std::strcpy(type == SDL_TEXTINPUT ? event.text.text : event.edit.text, text);
    push(event);
  }
  void windowEvent(SDL_WindowEventID id) {
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = id;
    push(event);
  }

  // The window keeps its SDL handle to itself, so the ids are tried from 1 upwards. One has to be
  // open, or the search doesn't end. A reopened window has another id, so the result mustn't be
  // kept across that.
  static SDL_Window* opened() {
    Uint32 id = 1;
    while (!SDL_GetWindowFromID(id)) ++id;
    return SDL_GetWindowFromID(id);
  }

  std::string after() {
    window->step();
    return std::exchange(diary, "");
  }

  std::string diary;
  std::unique_ptr<ToldWindow> window;
};

TEST_F(WindowTest, MouseIsAFingerAndEscapeTheBackKey) {
  // Without a button held down this is no finger, so the diary must not mention it.
  mouse(SDL_MOUSEMOTION, 5, 5);
  // The frame is half the design and the design counts from below: 270 becomes 540, and 90 becomes
  // 720 - 180 = 540.
  mouse(SDL_MOUSEBUTTONDOWN, 270, 90);
  mouse(SDL_MOUSEMOTION, 300, 90);
  mouse(SDL_MOUSEBUTTONUP, 300, 90);
  EXPECT_EQ(after(), "began:540,540 moved:600,540 ended:600,540 ");
  key(SDL_KEYDOWN, SDLK_ESCAPE);
  EXPECT_EQ(after(), "down:6 ");
  key(SDL_KEYUP, SDLK_ESCAPE);
  EXPECT_EQ(after(), "up:6 ");
}

TEST_F(WindowTest, ShowsEachFrameThoughOnlyPartsOfItAreNew) {
  auto* text = create<Label>("1", 60);
  scene->addChild(text);
  for (int frame = 0; frame < 5; ++frame) {
    // The label leaves its old place each time, so both that place and the new one have to be
    // drawn anew. A part that was forgotten would show as a difference from the whole picture.
    text->setPosition(static_cast<float>(100 + 40 * frame), static_cast<float>(200 + 90 * frame));
    window->step();
    const SDL_Surface* surface = SDL_GetWindowSurface(opened());
    Pixels shown{surface->w, surface->h, std::vector<std::uint32_t>(std::size_t{540} * 360)};
    // The buffer above is made for exactly this size, so a surface of another size has to stop the
    // test before the pixels are converted into it.
    ASSERT_EQ(shown.width, 540);
    ASSERT_EQ(shown.height, 360);
    SDL_ConvertPixels(shown.width, shown.height, surface->format->format, surface->pixels, surface->pitch,
                      SDL_PIXELFORMAT_RGBA32, shown.data.data(), shown.width * 4);
    EXPECT_TRUE(shown.data == host.picture()->pixels().data) << "frame " << frame;
    // Few areas mean that the changes are reported as parts, which is the case this test is about.
    EXPECT_LT(host.canvas()->changes().size(), 9U);
  }
}

// On a screen of 1024 x 768.
class LargeWindowTest : public WindowTest {
 protected:
  LargeWindowTest() : WindowTest({2160, 1440}) {}
};

TEST_F(LargeWindowTest, IsShownSmallerAndHitWhereThePointerIs) {
  int width = 0;
  int height = 0;
  SDL_GetWindowSize(opened(), &width, &height);
  EXPECT_LE(width, 1024);
  EXPECT_LE(height, 768);

  SDL_Event event{};
  event.type = SDL_MOUSEBUTTONDOWN;
  event.button.windowID = SDL_GetWindowID(opened());
  event.button.button = SDL_BUTTON_LEFT;
  // The middle of the window has to be the middle of the design, 540,360, whatever size the window
  // got. One pixel is more than one unit here, hence the tolerance of 2.
  event.button.x = width / 2;
  event.button.y = height / 2;
  push(event);
  const std::string heard = after();
  int x = 0;
  int y = 0;
  ASSERT_EQ(std::sscanf(heard.c_str(), "began:%d,%d", &x, &y), 2) << heard;
  EXPECT_NEAR(x, 540, 2);
  EXPECT_NEAR(y, 360, 2);
}

TEST_F(WindowTest, TheWheelTurnsWhereThePointerIsAndPressesNothing) {
  SDL_Event wheel{};
  wheel.type = SDL_MOUSEWHEEL;
  wheel.wheel.preciseY = 2;
  // A wheel event is told without a place here, so the window has to remember where the pointer
  // was last.
  mouse(SDL_MOUSEMOTION, 270, 90);
  push(wheel);
  EXPECT_EQ(after(), "wheel:540,540:2 ");

  auto* cover = create<Layer>();
  // A layer that swallows touches also keeps the wheel from what lies beneath it.
  cover->listen({.mode = Touches::Single, .swallows = true});
  scene->addChild(cover);
  push(wheel);
  EXPECT_EQ(after(), "");
}

class Cells : public ListSource {
 public:
  int cellCount(ListView*) override { return 10; }
  ListCell* cellAt(ListView*, int) override { return create<ListCell>(); }
};

TEST_F(WindowTest, ASwipeToTheRightScrollsAHorizontalListTowardsItsEnd) {
  Cells cells;
  SDL_Event swipe{};
  swipe.type = SDL_MOUSEWHEEL;
  // Mostly sideways, with the little drift upwards that a hand on a touchpad makes. That drift
  // alone must not count as a turn of the wheel.
  swipe.wheel.preciseX = 1.5F;
  swipe.wheel.preciseY = 0.25F;
  mouse(SDL_MOUSEMOTION, 270, 180);
  push(swipe);
  EXPECT_EQ(after(), "") << "a map isn't zoomed";

  auto* list = create<ListView>(&cells, Size{1080, 720});
  scene->addChild(list);
  list->reload();
  const auto swiped = [&] {
    const Vec2 start = list->offset();
    push(swipe);
    // The list takes several frames to get there, so its offset is read after ten of them.
    for (int frame = 0; frame < 10; ++frame) window->step();
    return list->offset() - start;
  };
  // One notch is 100 units: 1.5 to the right moves the content 150 to the left, towards the end of
  // the list.
  EXPECT_EQ(swiped(), (Vec2{-150, 0}));
  swipe.wheel.preciseX = -1;
  EXPECT_EQ(swiped(), (Vec2{100, 0}));

  list->setDirection(Direction::Vertical);
  list->reload();
  // The swipe is still mainly sideways, and a vertical list has nowhere to go with it.
  EXPECT_EQ(swiped(), Vec2{});
  // The list points to the cells, which end with this function, while the scene lives on in the
  // fixture.
  list->removeFromParent();
}

TEST_F(WindowTest, FramesHaveItsPixelsWhateverItsSize) {
  SDL_SetWindowSize(opened(), 800, 360);
  window->step();
  EXPECT_EQ(host.frameSize(), (Size{800, 360}));
  EXPECT_EQ(host.canvas()->width(), 800);

  // The scene keeps its 1080 x 720 between bars, on which nothing can be pressed.
  mouse(SDL_MOUSEBUTTONDOWN, 400, 90);
  // In a window of 800 the scene takes 540, which leaves bars of 130 on both sides. 400 - 130 =
  // 270 is the scene's middle, 540 in the design, while the press at 60 falls on the left bar.
  mouse(SDL_MOUSEBUTTONUP, 400, 90);
  mouse(SDL_MOUSEBUTTONDOWN, 60, 90);
  mouse(SDL_MOUSEBUTTONUP, 60, 90);
  EXPECT_EQ(after(), "began:540,540 ended:540,540 ");
}

// The screen has 1024 x 768.
TEST_F(WindowTest, OpensAsThePlayerLeftIt) {
  const auto reopen = [&] {
    // The old window goes before the new one is made, so the new one can know its size only from
    // what was written down.
    window.reset();
    window = std::make_unique<ToldWindow>(host, SurfaceAttributes{}, Window::Opens::AS_LAST_TIME);
    window->step();
  };
  reopen();
  // Nothing is written down yet. Three quarters of 768 are 576, and the design's shape of 3 to 2
  // makes it 864 wide.
  EXPECT_EQ(host.frameSize(), (Size{864, 576})) << "three quarters of the height";
  SDL_SetWindowSize(opened(), 700, 500);
  after();
  reopen();
  EXPECT_EQ(host.frameSize(), (Size{700, 500}));
  key(SDL_KEYDOWN, SDLK_F11);
  key(SDL_KEYUP, SDLK_F11);
  after();
  EXPECT_NE(SDL_GetWindowFlags(opened()) & SDL_WINDOW_FULLSCREEN_DESKTOP, 0U);
  reopen();
  EXPECT_NE(SDL_GetWindowFlags(opened()) & SDL_WINDOW_FULLSCREEN_DESKTOP, 0U);
  if (!isOnSdl3()) {  // whose imagined screen leaves every window its size
    EXPECT_EQ(host.frameSize(), (Size{1024, 768}));
  }
  // The full screen must not replace the size that the window goes back to. The settings are read
  // anew from the file, so this is what a later start would find.
  EXPECT_EQ(Settings(folder.path + "settings").getInt("windowWidth"), 700);
}

// The imagined screen doesn't maximise, as some desktops don't.
TEST_F(WindowTest, GoesWhereThePlayerPutsItThoughItWasMaximisedLastTime) {
  // What a window leaves behind that was maximised when it closed, with the place and size it had
  // before.
  for (const auto& [name, value] : {std::pair("maximised", 1),
                                    {"windowWidth", 700},
                                    {"windowHeight", 500},
                                    {"windowLeft", 50},
                                    {"windowTop", 50}})
    host.settings().setInt(name, value);
  window.reset();
  window = std::make_unique<ToldWindow>(host, SurfaceAttributes{}, Window::Opens::AS_LAST_TIME);
  // Gives the window time to do all it does after opening. If it were still waiting to be
  // maximised, it might take the later move for its own and undo it.
  for (int frame = 0; frame < 15; ++frame) window->step();
  SDL_SetWindowPosition(opened(), 200, 150);
  window->step();
  SDL_Point corner;
  SDL_GetWindowPosition(opened(), &corner.x, &corner.y);
  EXPECT_EQ(std::pair(corner.x, corner.y), std::pair(200, 150));
}

TEST_F(WindowTest, TextGoesToAndFromOtherPrograms) {
  auto* box = create<EditBox>(Size{300, 60}, "");
  scene->addChild(box);
  box->beginEditing();
  after();
  // Takes a step after each key, so that one has done its work before the next is told.
  const auto press = [&](SDL_Keycode code, Uint16 held) {
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym = {.scancode = {}, .sym = code, .mod = held, .unused = 0};
    push(event);
    after();
  };
  // Pasted twice this gives ABAB. Left goes before the last B, Shift and Home select ABA, which is
  // copied, and Delete leaves B.
  host.desktop().copy("AB");
  press(SDLK_v, KMOD_LCTRL);
  press(SDLK_INSERT, KMOD_RSHIFT);
  press(SDLK_LEFT, KMOD_NONE);
  press(SDLK_HOME, KMOD_LSHIFT);
  press(SDLK_c, KMOD_LCTRL);
  EXPECT_EQ(host.desktop().paste(), "ABA");
  press(SDLK_DELETE, KMOD_NONE);
  EXPECT_EQ(box->text(), "B");
}

TEST_F(WindowTest, HangulShowsWhileItIsComposed) {
  auto* box = create<EditBox>(Size{300, 60}, "");
  box->setPosition(100, 100);
  scene->addChild(box);
  box->beginEditing();
  after();
  // What the player sees in the box, with the syllable still being composed. text() has only what
  // is finished.
  const auto shown = [&] {
    window->step();
    return dynamic_cast<Label*>(box->children().back().get())->text();
  };
  text(SDL_TEXTEDITING, "ㄱ");
  // Both are told before one step. A composing text replaces the last one and isn't added to it.
  text(SDL_TEXTEDITING, "기");
  EXPECT_EQ(shown(), "기");
  text(SDL_TEXTEDITING, "김");
  EXPECT_EQ(shown(), "김");
  EXPECT_EQ(box->text(), "");
  text(SDL_TEXTINPUT, "김");
  // The finished syllable is now part of the text, and the next one shows behind it without being
  // in text() yet.
  text(SDL_TEXTEDITING, "밥");
  EXPECT_EQ(shown(), "김밥");
  EXPECT_EQ(box->text(), "김");

  // The last syllable isn't lost when the player goes on without finishing it.
  mouse(SDL_MOUSEBUTTONDOWN, 500, 10);
  window->step();
  EXPECT_FALSE(box->isEditing());
  EXPECT_EQ(box->text(), "김밥");
}

// SDL tells first of the key, and then that the input method has finished its syllable.
TEST_F(WindowTest, AKeyThatFinishesASyllableFollowsIt) {
  auto* box = create<EditBox>(Size{300, 60}, "");
  box->setPosition(100, 100);
  scene->addChild(box);
  box->beginEditing();
  after();
  // The order in which an input method lets go of a syllable: first nothing is composed any more,
  // then the finished text comes.
  const auto handOver = [&](const char* syllable) {
    text(SDL_TEXTEDITING, "");
    text(SDL_TEXTINPUT, syllable);
    after();
  };
  text(SDL_TEXTEDITING, "김");
  after();
  // The key and its blank are told before the syllable they finish, and still have to come after
  // it. The text is then 김 and a blank.
  key(SDL_KEYDOWN, SDLK_SPACE);
  text(SDL_TEXTINPUT, " ");
  handOver("김");
  text(SDL_TEXTEDITING, "밥");
  after();
  // Left has to wait for the syllable too. It then stands before 밥, which is where the next one is
  // composed.
  key(SDL_KEYDOWN, SDLK_LEFT);
  text(SDL_TEXTINPUT, "밥");
  text(SDL_TEXTEDITING, "");
  after();
  EXPECT_EQ(box->text(), "김 밥");

  // Elsewhere the next one begins, however late the last one is handed over.
  text(SDL_TEXTEDITING, "초");
  after();
  // In the design this is 106,100, the left end of the box, so the cursor goes to the beginning of
  // the text.
  mouse(SDL_MOUSEBUTTONDOWN, 53, 310);
  mouse(SDL_MOUSEBUTTONUP, 53, 310);
  after();
  // It belongs where it was composed, before 밥, and not where the cursor is now. The next syllable
  // goes to the new place at the beginning.
  handOver("초");
  text(SDL_TEXTEDITING, "참");
  handOver("참");
  EXPECT_EQ(box->text(), "참김 초밥");
}

TEST_F(WindowTest, MinimisedIsInTheBackgroundAndClosedIsTheEnd) {
  windowEvent(SDL_WINDOWEVENT_MINIMIZED);
  EXPECT_EQ(after(), "left ");
  const unsigned long frames = host.frames();
  // Nothing is heard, and the frame count stands still: a minimised game isn't stepped.
  EXPECT_EQ(after(), "");
  EXPECT_EQ(host.frames(), frames);
  windowEvent(SDL_WINDOWEVENT_RESTORED);
  EXPECT_EQ(after(), "back ");

  SDL_Event quit{};
  quit.type = SDL_QUIT;
  push(quit);
  // Closing sends the game into the background first, so it has the same chance to save as when it
  // is minimised.
  EXPECT_EQ(after(), "left ");
  EXPECT_TRUE(host.hasEnded());
}

class AnxiousGame : public Application {
 public:
  bool launched() override { return true; }
  // The test below runs this in a process of its own, of which it sees only the exit code and the
  // error output.
  void enterBackground() override { std::fputs("saved", stderr); }
};

// The desktop's library calls it in the middle of a frame when there is nobody left to talk to.
TEST_F(WindowTest, AnExitFromWithinSavesToo) {
  // Starts the test program anew for the child instead of only forking it, since a fork would take
  // along just one of the threads.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  const auto exitFromWithin = [&] {
    host.launch(std::make_unique<AnxiousGame>());
    window.reset();
    window = std::make_unique<ToldWindow>(host, SurfaceAttributes{}, Window::Opens::AS_LAST_TIME);
    // Leaves without coming back here, so neither the fixture nor its window is destroyed on the
    // way out. The saving can't rely on their destructors.
    std::exit(1);
  };
  EXPECT_EXIT(exitFromWithin(), testing::ExitedWithCode(1), "saved");
}

// Sends what is to be saved one after another, as the game's queue does.
class Saver : public Object {
 public:
  explicit Saver(std::vector<std::string> addresses) : m_addresses(std::move(addresses)) {}
  // It is also the receiver of the answer, so each request goes out only when the one before it
  // has been answered.
  void sendNext() {
    if (m_addresses.empty()) return;
    host().http().send(
        {.url = m_addresses.front(), .post = true, .body = "7", .receiver = {this, &Saver::sendNext}});
    m_addresses.erase(m_addresses.begin());
  }

 private:
  std::vector<std::string> m_addresses;
};

class SavingGame : public Application {
 public:
  explicit SavingGame(Saver* saver) : m_saver(saver) {}
  bool launched() override { return true; }
  void enterBackground() override { m_saver->sendNext(); }

 private:
  // Keeps the saver alive as long as the game, since nothing else in the test holds it.
  Ref<Saver> m_saver;
};

TEST_F(WindowTest, WhatTheGameSavesWhenItIsClosedReachesTheServer) {
  // Each answer takes 50 ms, and the second request doesn't exist until the first is answered.
  // Waiting only for what is under way at the moment of closing would lose /shelf.
  const Responder::Reply late{Responder::answer(200, ""), std::chrono::milliseconds(50)};
  Responder server({{"/gold", late}, {"/shelf", late}});
  host.launch(std::make_unique<SavingGame>(
      make<Saver>(std::vector{server.address("/gold"), server.address("/shelf")})));
  SDL_Event quit{};
  quit.type = SDL_QUIT;
  push(quit);
  // This one step has to see both requests through, as the game gets no further frame.
  window->step();
  EXPECT_EQ(server.requests(), (std::vector<std::string>{"POST /gold 7", "POST /shelf 7"}));
}

}  // namespace
}  // namespace app
