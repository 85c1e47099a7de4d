/*
 * Runs the game in an SDL window: events become input for the host, and the host's canvas goes to
 * the screen. After the constructor has opened the window, each frame handles the events, steps
 * the host, follows the edit box, shows the picture and sleeps until the next one is due. Much of
 * the state serves typing: m_typing tells that an edit box is open, m_syllable holds what the
 * input method hasn't finished, and m_returned hands over the keys it gave back. A remembered
 * window saves the settings when it is destroyed or the program exits.
 */
#include "app/Window.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <iterator>
#include <optional>
#include <stdexcept>
#include <string_view>
#include <thread>
#include <utility>
#include <vector>

#include "app/ReturnedKeys.h"
#include "app/WindowPlace.h"
#include "engine/Host.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Pictures.h"
#include "engine/input/EditBox.h"
#include "engine/input/Input.h"
#include "engine/system/Clock.h"
#include "engine/system/NativeViews.h"
#include "engine/system/Settings.h"

namespace app {

using engine::EditKey;
using engine::Vec2;

namespace {

// Twenty frames a second.
constexpr auto FRAME_TIME = std::chrono::milliseconds(50);

// The mouse counts as finger 0; those of a touch screen come after it.
constexpr long MOUSE = 0;
constexpr long FIRST_TOUCH = 1;

// Takes SDL's last error, so it has to be called before another SDL call can replace that.
[[noreturn]] void fail(const std::string& what) {
  throw std::runtime_error(what + ": " + SDL_GetError() + "; --headless needs no window");
}

// SDL heeds these when it creates the window and its context, so they have to be set before.
void requestSurface(const engine::SurfaceAttributes& surface) {
  SDL_GL_SetAttribute(SDL_GL_RED_SIZE, surface.red);
  SDL_GL_SetAttribute(SDL_GL_GREEN_SIZE, surface.green);
  SDL_GL_SetAttribute(SDL_GL_BLUE_SIZE, surface.blue);
  SDL_GL_SetAttribute(SDL_GL_ALPHA_SIZE, surface.alpha);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, surface.depth);
  SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, surface.stencil);
  SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, surface.samples > 0 ? 1 : 0);
  SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, surface.samples);
}

struct EditingKey {
  SDL_Keycode key;
  int held;  // besides Shift where that selects
  EditKey does;
};
// The first row that fits wins. Shift+Delete has to stand before plain Delete, whose row fits with
// Shift held as well.
constexpr EditingKey EDITING_KEYS[] = {
    {SDLK_LEFT, KMOD_NONE, EditKey::Left},       {SDLK_LEFT, KMOD_CTRL, EditKey::WordLeft},
    {SDLK_RIGHT, KMOD_NONE, EditKey::Right},     {SDLK_RIGHT, KMOD_CTRL, EditKey::WordRight},
    {SDLK_UP, KMOD_NONE, EditKey::Up},           {SDLK_DOWN, KMOD_NONE, EditKey::Down},
    {SDLK_HOME, KMOD_NONE, EditKey::LineStart},  {SDLK_HOME, KMOD_CTRL, EditKey::TextStart},
    {SDLK_END, KMOD_NONE, EditKey::LineEnd},     {SDLK_END, KMOD_CTRL, EditKey::TextEnd},
    {SDLK_a, KMOD_CTRL, EditKey::SelectAll},     {SDLK_c, KMOD_CTRL, EditKey::Copy},
    {SDLK_x, KMOD_CTRL, EditKey::Cut},           {SDLK_v, KMOD_CTRL, EditKey::Paste},
    {SDLK_INSERT, KMOD_CTRL, EditKey::Copy},     {SDLK_DELETE, KMOD_SHIFT, EditKey::Cut},
    {SDLK_INSERT, KMOD_SHIFT, EditKey::Paste},   {SDLK_BACKSPACE, KMOD_NONE, EditKey::Erase},
    {SDLK_DELETE, KMOD_NONE, EditKey::Delete},   {SDLK_RETURN, KMOD_NONE, EditKey::Return},
    {SDLK_KP_ENTER, KMOD_NONE, EditKey::Return},
};

// Control has to match exactly, while Shift counts only where the row asks for it. So
// Ctrl+Shift+Left finds WordLeft, and handleKey passes the Shift on as selecting; Ctrl+Up finds
// nothing.
const EditingKey* editingKey(const SDL_Keysym& pressed) {
  const bool control = (pressed.mod & KMOD_CTRL) != 0;
  const bool shift = (pressed.mod & KMOD_SHIFT) != 0;
  const auto found = std::ranges::find_if(EDITING_KEYS, [&](const EditingKey& each) {
    return each.key == pressed.sym && (each.held == KMOD_CTRL) == control &&
           (each.held != KMOD_SHIFT || shift);
  });
  return found == std::end(EDITING_KEYS) ? nullptr : found;
}

// On Wayland the desktop itself asks the input method, and hands the window what that returns. SDL 3 may do
// so anywhere; where it stands in for SDL 2, its version ends in 50 or more.
bool missesReturnedKeys() {
  SDL_version version;
  SDL_GetVersion(&version);
  return version.patch < 50 && !isWayland();
}

// The one that a person plays in.
Window* played = nullptr;

}  // namespace

// Has no parent window and may be called before SDL is started.
void showMessage(const std::string& text) {
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Kelpmoor", text.c_str(), nullptr);
}

Window::Window(engine::Host& host, const engine::SurfaceAttributes& surface, Opens as)
    : FrameLoop(host), m_isRemembered(as == Opens::AS_LAST_TIME) {
  // Mouse and touch screen each speak for themselves.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  // A click that brings the window forward also presses what it hits, as in other programs.
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
  // SDL reads this when video starts, so it has to be set before SDL_InitSubSystem.
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "0");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) fail("there is no screen");
  try {
    // Where there is none, SDL may imagine one, which nobody sees.
    if (!SDL_getenv("SDL_VIDEODRIVER") && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen")
      throw std::runtime_error("there is no screen; --headless needs none");
    open(surface);
  } catch (...) {
    // No destructor runs for an object whose constructor throws, so video is shut down here.
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    throw;
  }
}

// The order matters: the place is noted while the window still exists and before the settings are
// saved. The members are reset by hand, the screen before the window it draws in, because they
// would otherwise outlive SDL's video.
Window::~Window() {
  played = nullptr;
  m_place->remember();
  if (m_isRemembered) host().settings().save();
  m_returned.reset();
  m_screen.reset();
  m_place.reset();
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::open(const engine::SurfaceAttributes& surface) {
  requestSurface(surface);
  m_place = std::make_unique<WindowPlace>(host().frameSize(), m_isRemembered ? &host().settings() : nullptr);
  if (!m_place->window()) fail("the window doesn't open");
  setIcon();
  m_screen = Screen::of(m_place->window());
  if (!m_screen) fail("nothing can draw in the window");
  // Called before and after fit: pixelsPerUnit needs the frame size in pixels to work with, and
  // fit may change the size of the window.
  followSize();
  m_place->fit(pixelsPerUnit());
  followSize();
  // SDL 2 may begin with text input switched on; here it waits for an edit box.
  SDL_StopTextInput();
  if (!m_isRemembered) return;
  // The handler is registered when no played window stood before this one. It takes no arguments
  // and finds the window through `played`.
  if (!std::exchange(played, this)) std::atexit(saveAtExit);
}

void Window::setIcon() {
  const engine::Picture picture = host().pictures().get("icon.png");
  if (!picture) return;
  // The surface borrows these pixels instead of copying them. They are declared first and so
  // outlive it.
  engine::Pixels pixels = picture.texture->pixels();
  const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> icon(
      SDL_CreateRGBSurfaceWithFormatFrom(pixels.data.data(), pixels.width, pixels.height, 32,
                                         pixels.width * 4, SDL_PIXELFORMAT_RGBA32),
      SDL_FreeSurface);
  SDL_SetWindowIcon(m_place->window(), icon.get());
}

// Covers an exit that destroys no Window, as std::exit leaves objects on the stack alone. The
// qualified call passes over Window::leave, which would hide the window too.
void Window::saveAtExit() {
  if (!played) return;
  played->m_place->remember();
  played->FrameLoop::leave();
  played->host().settings().save();
}

// A size of zero is passed over, so the host keeps its last real frame size.
void Window::followSize() {
  const engine::Size size = m_screen->size();
  if (size.width > 0 && size.height > 0) host().setFrameSize(size);
}

// How many drawn pixels one unit of SDL's window coordinates covers: a frame 1600 wide in a window
// of 800 gives 2. A window without width gives 1, which avoids a division by zero.
float Window::pixelsPerUnit() const {
  int width = 0;
  SDL_GetWindowSize(m_place->window(), &width, nullptr);
  return width > 0 ? host().frameSize().width / static_cast<float>(width) : 1;
}

// Events come before the step, so input counts in the same frame. The edit box is looked at after
// it, since the step may have opened, moved or closed one.
void Window::frame() {
  handleEvents();
  m_place->follow();
  if (host().clock().isManual()) host().clock().advance(engine::FRAME_SECONDS);
  host().step();
  followEditBox();
  present();
  keepPace();
}

// Events are handled here as well, without a step of the host, so the window can still be closed.
void Window::pause() {
  handleEvents();
  FrameLoop::pause();
}

bool Window::hear(SDL_Event& event) {
  return SDL_PollEvent(&event) != 0;
}

// A key that finishes a syllable, as a space does, is told before what the input method has to say of it.
void Window::handleEvents() {
  std::vector<SDL_Event> keys;
  const auto handleKeys = [&] {
    // The list is emptied before its keys are handled.
    for (const SDL_Event& key : std::exchange(keys, {})) handle(key);
  };
  bool isPressed = false;  // and its own text may follow
  for (SDL_Event event; hear(event);) {
    if (event.type == SDL_SYSWMEVENT) continue;
    if (m_syllable.empty()) handleReturnedKeys();  // none was begun when they were returned
    const bool isText = event.type == SDL_TEXTINPUT || event.type == SDL_TEXTEDITING;
    // Text right after a key press is taken for that key's own, unless it equals the open
    // syllable; then the input method is finishing that.
    const bool isOfKey = std::exchange(isPressed, event.type == SDL_KEYDOWN) && event.type == SDL_TEXTINPUT &&
                         m_syllable != event.text.text;
    // While typing, keys and their own text wait so that the input method's text can overtake
    // them. With a syllable open, Return is held back, the syllable goes in, and then Return acts
    // on a text that contains it.
    if (m_typing && (isPressed || isOfKey || event.type == SDL_KEYUP)) {
      keys.push_back(event);
      continue;
    }
    // Any other event, such as a click, first lets the waiting keys through, so they keep their
    // place before it.
    if (!isText) handleKeys();
    handle(event);
    if (m_returned && event.type == SDL_TEXTINPUT) m_returned->told(event.text.text);
  }
  if (m_returned) m_returned->allTold();
  // Nothing more can overtake the keys now. Returned ones go first, then those still waiting.
  handleReturnedKeys();
  handleKeys();
}

void Window::handleReturnedKeys() {
  for (SDL_Event key; m_returned && m_returned->next(key);) {
    if (m_hasFocus) handle(key);  // else it is another program's
  }
}

// Puts the open syllable into the text before a click or an editing key acts on it. m_finished
// remembers it, because the input method may still send the same text, which handle then drops.
// Stopping and starting text input makes the input method let go of it.
void Window::finishSyllable() {
  if (m_syllable.empty()) return;
  host().input().text(m_syllable);
  m_finished = std::exchange(m_syllable, "");
  SDL_StopTextInput();
  SDL_StartTextInput();
}

// From window units through pixels to design units. At two pixels a unit, (100,50) is pixel
// (200,100).
Vec2 Window::place(float x, float y) {
  return host().fromPixels(Vec2{x, y} * pixelsPerUnit());
}

bool Window::isOnScene(Vec2 position) const {
  constexpr float rim = 1;  // for rounding
  const engine::Size scene = host().visibleSize();
  return engine::Rect{-rim, -rim, scene.width + 2 * rim, scene.height + 2 * rim}.contains(position);
}

void Window::handle(const SDL_Event& event) {
  engine::Input& input = host().input();
  switch (event.type) {
    case SDL_QUIT:
      leave();
      break;
    case SDL_WINDOWEVENT:
      handleWindow(event.window.event);
      break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.button != SDL_BUTTON_LEFT) break;
      if (event.type == SDL_MOUSEBUTTONDOWN) finishSyllable();
      m_pointer = place(static_cast<float>(event.button.x), static_cast<float>(event.button.y));
      // A press beside the scene leaves m_pressed false, so the moves after it go nowhere.
      m_pressed = event.type == SDL_MOUSEBUTTONDOWN && isOnScene(m_pointer);
      m_pressed ? input.fingerDown(MOUSE, m_pointer, true) : input.fingerUp(MOUSE, m_pointer);
      break;
    case SDL_MOUSEMOTION:
      m_pointer = place(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y));
      if (m_pressed) input.fingerMoved(MOUSE, m_pointer);
      break;
    case SDL_MOUSEWHEEL:
      turnWheel({event.wheel.preciseX, event.wheel.preciseY});
      break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: {
      const long finger = FIRST_TOUCH + static_cast<long>(event.tfinger.fingerId);
      // SDL gives touches as fractions of the window, so they are scaled by the frame and need no
      // pixelsPerUnit: 0.5 of 1600 is pixel 800.
      const engine::Size frame = host().frameSize();
      const Vec2 position =
          host().fromPixels({event.tfinger.x * frame.width, event.tfinger.y * frame.height});
      if (event.type == SDL_FINGERDOWN && isOnScene(position)) input.fingerDown(finger, position, true);
      if (event.type == SDL_FINGERMOTION) input.fingerMoved(finger, position);
      if (event.type == SDL_FINGERUP) input.fingerUp(finger, position);
      break;
    }
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      if (event.key.keysym.sym == SDLK_F11) {
        // Repeats are passed over, or holding the key would switch back and forth.
        if (event.type == SDL_KEYDOWN && !event.key.repeat) m_place->switchFullScreen();
        break;
      }
      handleKey(event.key.keysym, event.type == SDL_KEYDOWN);
      break;
    case SDL_TEXTINPUT:
      m_syllable.clear();
      // Drops the text once if finishSyllable has already put it in. The exchange forgets it
      // either way, so the same syllable typed again goes through.
      if (std::exchange(m_finished, "") != event.text.text) input.text(event.text.text);
      break;
    case SDL_TEXTEDITING:
      m_syllable = event.edit.text;
      // A new syllable has begun, so the old one is no longer waited for; otherwise an equal new
      // one would be swallowed.
      if (!m_syllable.empty()) m_finished.clear();
      input.compose(m_syllable);
      break;
    default:
      break;
  }
}

void Window::handleWindow(int event) {
  if (event == SDL_WINDOWEVENT_MINIMIZED) {
    // The release may never reach a minimized window, so open touches are cancelled before the
    // game goes to the background.
    m_pressed = false;
    host().input().fingersCancelled();
    host().enterBackground();
  } else if (event == SDL_WINDOWEVENT_RESTORED) {
    host().enterForeground();
  } else if (event == SDL_WINDOWEVENT_FOCUS_GAINED || event == SDL_WINDOWEVENT_FOCUS_LOST) {
    m_hasFocus = event == SDL_WINDOWEVENT_FOCUS_GAINED;
  } else if (event == SDL_WINDOWEVENT_EXPOSED) {
    // Makes present show the whole canvas, even if no new frame has been drawn.
    m_isDamaged = true;
  } else if (event == SDL_WINDOWEVENT_SIZE_CHANGED) {
    m_isDamaged = true;
    m_place->resized();
    followSize();
  }
}

// Escape acts as the phone's back key, both down and up. Editing keys act on the way down, repeats
// included, and only while an edit box is open.
void Window::handleKey(const SDL_Keysym& key, bool down) {
  engine::Input& input = host().input();
  if (key.sym == SDLK_ESCAPE) {
    down ? input.keyDown(engine::KEY_BACK) : input.keyUp(engine::KEY_BACK);
  } else if (const EditingKey* editing = m_typing && down ? editingKey(key) : nullptr) {
    finishSyllable();
    input.edit(editing->does, (key.mod & KMOD_SHIFT) != 0);
  }
}

void Window::leave() {
  SDL_HideWindow(m_place->window());
  FrameLoop::leave();
}

// A swipe on a touchpad is never quite straight: it goes the way in which it goes farther. The desktop has
// already turned it round for those who like that better.
void Window::turnWheel(Vec2 notches) {
  // Turning the wheel during a drag, or with the pointer beside the scene, does nothing.
  if (m_pressed || !isOnScene(m_pointer)) return;
  const bool sideways = std::abs(notches.x) > std::abs(notches.y);
  if (!scrollPage(sideways ? 0 : notches.y))
    host().input().wheelTurned(m_pointer, sideways ? -notches.x : notches.y, sideways);
}

// Offers the turn to the native views first, and the scene gets it only if this answers false. Two
// notches give -120; a sideways turn comes in as 0.
bool Window::scrollPage(float notches) {
  constexpr float step = 60;
  return host().nativeViews().scroll(host().toPixels().apply(m_pointer), -notches * step);
}

void Window::followEditBox() {
  const engine::EditBox* box = host().input().edited();
  if (!box) {
    if (std::exchange(m_typing, false)) SDL_StopTextInput();
    m_returned.reset();
    return;
  }
  // An input method opens its own window below the text.
  const Vec2 corner = box->toScreen({0, 0});
  const engine::Rect pixels =
      host().toPixels(engine::Rect{corner.x, corner.y, box->size().width, box->size().height});
  // SDL is told of the box again only when typing begins or the box has moved or changed size.
  if (!m_typing || pixels != m_typedAt) {
    // SDL wants window units: at two pixels a unit, 300 pixels become 150.
    const float unit = 1 / pixelsPerUnit();
    const SDL_Rect rect{static_cast<int>(pixels.x * unit), static_cast<int>(pixels.y * unit),
                        static_cast<int>(pixels.width * unit), static_cast<int>(pixels.height * unit)};
    SDL_SetTextInputRect(&rect);
    m_typedAt = pixels;
  }
  // The rest is for the first frame with a box. When one box follows another directly, text input
  // just goes on.
  if (std::exchange(m_typing, true)) return;
  SDL_StartTextInput();
  if (missesReturnedKeys()) m_returned = std::make_unique<ReturnedKeys>();
}

void Window::present() {
  const engine::Canvas* canvas = host().canvas();
  if (!canvas) return;
  const engine::Area whole{{0, canvas->width()}, {0, canvas->height()}};
  // Damage calls for the whole canvas and outranks the list of changes. Without damage or a new
  // frame nothing is drawn.
  if (std::exchange(m_isDamaged, false)) {
    m_screen->show(canvas->pixels(), {&whole, 1});
  } else if (m_frames != host().frames()) {
    m_screen->show(canvas->pixels(), canvas->changes());
  }
  m_place->shown();
  m_frames = host().frames();
}

// Sleeps until a due time, so the work of a frame doesn't add to the interval. If the last was due
// at 1000 ms and it is now 1020, the next is due at 1050; if it is already 1080, it comes at once
// and the one after is due at 1130.
void Window::keepPace() {
  // A late frame is late: the next one comes a whole interval after it, and none is made up.
  m_next = std::max(m_next + FRAME_TIME, Time::now());
  std::this_thread::sleep_until(m_next);
}

}  // namespace app
