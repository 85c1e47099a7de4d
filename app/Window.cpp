#include "app/Window.h"

#include <SDL.h>

#include <algorithm>
#include <stdexcept>
#include <thread>
#include <utility>

#include "engine/Host.h"
#include "engine/draw/Canvas.h"
#include "engine/input/EditBox.h"
#include "engine/input/Input.h"
#include "engine/system/Clock.h"
#include "engine/system/NativeViews.h"

namespace app {

using engine::Vec2;

namespace {

constexpr auto FRAME_TIME = std::chrono::milliseconds(50);

// The mouse counts as finger 0; those of a touch screen come after it.
constexpr long MOUSE = 0;
constexpr long WHEEL = 1;
constexpr long FIRST_TOUCH = 2;

// The wheel's fingers are so far to either side of the pointer that they press nothing on the screen.
constexpr Vec2 WHEEL_REACH{10'000, 0};
constexpr Vec2 WHEEL_STEP{16, 0};  // of each finger, for a notch
// They slide into their places, farther than any tap.
constexpr Vec2 WHEEL_SLIDE{1000, 1000};

[[noreturn]] void fail(const std::string& what) {
  throw std::runtime_error(what + ": " + SDL_GetError() + "; --headless needs no window");
}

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

// A frame that is larger than the screen is shown smaller, whole.
float fitToScreen(engine::Size frame) {
  SDL_Rect screen;
  if (SDL_GetDisplayUsableBounds(0, &screen) != 0) return 1;
  return std::min(
      {1.0F, static_cast<float>(screen.w) / frame.width, static_cast<float>(screen.h) / frame.height});
}

}  // namespace

void showMessage(const std::string& text) {
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Kelpmoor", text.c_str(), nullptr);
}

Window::Window(engine::Host& host, const engine::SurfaceAttributes& surface)
    : FrameLoop(host), m_window(nullptr, SDL_DestroyWindow) {
  // Mouse and touch screen each speak for themselves.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "0");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) fail("there is no screen");
  try {
    open(surface);
  } catch (...) {
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    throw;
  }
}

Window::~Window() {
  m_screen.reset();
  m_window.reset();
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::open(const engine::SurfaceAttributes& surface) {
  requestSurface(surface);
  const engine::Size frame = host().frameSize();
  const int width = static_cast<int>(frame.width);
  const int height = static_cast<int>(frame.height);
  const float fit = fitToScreen(frame);
  m_window.reset(SDL_CreateWindow("Kelpmoor", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                  std::max(1, static_cast<int>(frame.width * fit)),
                                  std::max(1, static_cast<int>(frame.height * fit)), 0));
  if (!m_window) fail("the window doesn't open");
  m_screen = Screen::of(m_window.get(), width, height);
  if (!m_screen) fail("nothing can draw in the window");
  SDL_StopTextInput();
}

void Window::frame() {
  handleEvents();
  pinch();
  if (host().clock().isManual()) host().clock().advance(engine::FRAME_SECONDS);
  host().step();
  followEditBox();
  present();
  keepPace();
}

void Window::pause() {
  handleEvents();
  FrameLoop::pause();
}

void Window::handleEvents() {
  SDL_Event event;
  while (SDL_PollEvent(&event)) handle(event);
}

Vec2 Window::place(float x, float y) {
  return host().fromPixels({x, y});
}

void Window::handle(const SDL_Event& event) {
  engine::Input& input = host().input();
  const engine::Size frame = host().frameSize();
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
      if (m_pinching) dropFingers();
      m_notches = 0;
      m_pressed = event.type == SDL_MOUSEBUTTONDOWN;
      m_pointer = place(static_cast<float>(event.button.x), static_cast<float>(event.button.y));
      m_pressed ? input.fingerDown(MOUSE, m_pointer) : input.fingerUp(MOUSE, m_pointer);
      break;
    case SDL_MOUSEMOTION:
      m_pointer = place(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y));
      if (m_pressed) input.fingerMoved(MOUSE, m_pointer);
      break;
    case SDL_MOUSEWHEEL:
      if (!m_pressed && !scrollPage(event.wheel.preciseY)) m_notches += event.wheel.preciseY;
      break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: {
      const long finger = FIRST_TOUCH + static_cast<long>(event.tfinger.fingerId);
      const Vec2 position = place(event.tfinger.x * frame.width, event.tfinger.y * frame.height);
      if (event.type == SDL_FINGERDOWN) input.fingerDown(finger, position);
      if (event.type == SDL_FINGERMOTION) input.fingerMoved(finger, position);
      if (event.type == SDL_FINGERUP) input.fingerUp(finger, position);
      break;
    }
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      handleKey(event.key.keysym.sym, event.type == SDL_KEYDOWN);
      break;
    case SDL_TEXTINPUT:
      input.text(event.text.text);
      break;
    case SDL_TEXTEDITING:
      input.compose(event.edit.text);
      break;
    default:
      break;
  }
}

void Window::handleWindow(int event) {
  if (event == SDL_WINDOWEVENT_MINIMIZED) {
    dropFingers();
    host().enterBackground();
  } else if (event == SDL_WINDOWEVENT_RESTORED) {
    host().enterForeground();
  } else if (event == SDL_WINDOWEVENT_EXPOSED || event == SDL_WINDOWEVENT_SIZE_CHANGED) {
    m_isDamaged = true;
  }
}

void Window::handleKey(int key, bool down) {
  engine::Input& input = host().input();
  if (key == SDLK_ESCAPE) {
    down ? input.keyDown(engine::KEY_BACK) : input.keyUp(engine::KEY_BACK);
  } else if (m_typing && down && key == SDLK_BACKSPACE) {
    input.eraseLast();
  } else if (m_typing && down && (key == SDLK_RETURN || key == SDLK_KP_ENTER)) {
    input.returnKey();
  }
}

void Window::leave() {
  SDL_HideWindow(m_window.get());
  FrameLoop::leave();
}

void Window::dropFingers() {
  m_pressed = m_pinching = false;
  m_notches = 0;
  host().input().fingersCancelled();
}

bool Window::scrollPage(float notches) {
  constexpr float step = 60;
  return host().nativeViews().scroll(host().toPixels().apply(m_pointer), -notches * step);
}

// Takes two frames: how far apart fingers are counts from their first move on, and a frame knows only one.
void Window::pinch() {
  if (m_notches == 0 && !m_pinching) return;
  engine::Input& input = host().input();
  const auto both = [&](void (engine::Input::*tell)(long, Vec2), Vec2 reach, Vec2 beside = {}) {
    (input.*tell)(MOUSE, m_pointer - reach + beside);
    (input.*tell)(WHEEL, m_pointer + reach + beside);
  };
  if (!m_pinching) {
    m_pinching = true;
    both(&engine::Input::fingerDown, WHEEL_REACH, WHEEL_SLIDE);
    both(&engine::Input::fingerMoved, WHEEL_REACH);
  } else {
    both(&engine::Input::fingerMoved, WHEEL_REACH + WHEEL_STEP * m_notches);
    dropFingers();
  }
}

void Window::followEditBox() {
  const engine::EditBox* box = host().input().edited();
  if (m_typing == (box != nullptr)) return;
  m_typing = box;
  if (!m_typing) {
    SDL_StopTextInput();
    return;
  }
  // An input method opens its own window below the text.
  const Vec2 corner = host().toPixels().apply(box->toScreen({0, box->size().height}));
  const SDL_Rect rect{static_cast<int>(corner.x), static_cast<int>(corner.y),
                      static_cast<int>(box->size().width), static_cast<int>(box->size().height)};
  SDL_SetTextInputRect(&rect);
  SDL_StartTextInput();
}

void Window::present() {
  const engine::Canvas* canvas = host().canvas();
  if (!canvas) return;
  const engine::Area whole{{0, canvas->width()}, {0, canvas->height()}};
  if (std::exchange(m_isDamaged, false)) {
    m_screen->show(canvas->pixels(), {&whole, 1});
  } else if (m_frames != host().frames()) {
    m_screen->show(canvas->pixels(), canvas->changes());
  }
  m_frames = host().frames();
}

void Window::keepPace() {
  // A late frame is late: the next one comes a whole interval after it, and none is made up.
  m_next = std::max(m_next + FRAME_TIME, Time::now());
  std::this_thread::sleep_until(m_next);
}

}  // namespace app
