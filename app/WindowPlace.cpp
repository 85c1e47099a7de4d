#include "app/WindowPlace.h"

#include <SDL.h>

#include <algorithm>
#include <string_view>
#include <utility>

#include "engine/Host.h"
#include "engine/system/Settings.h"

namespace app {

namespace {

// How the player left the window, in the settings.
constexpr const char* WIDTH = "windowWidth";
constexpr const char* HEIGHT = "windowHeight";
constexpr const char* LEFT = "windowLeft";
constexpr const char* TOP = "windowTop";
constexpr const char* FULL_SCREEN = "fullScreen";
constexpr const char* MAXIMISED = "maximised";

// Whoever drags the window smaller than that couldn't read anything, nor find it after the next start.
constexpr SDL_Point SMALLEST{360, 240};

bool isSame(SDL_Point one, SDL_Point other) {
  return one.x == other.x && one.y == other.y;
}

// A window that is larger than that screen, with the frame that the desktop puts around it, keeps its shape.
SDL_Point fitToScreen(int screen, engine::Size window, SDL_Point frame = {}) {
  SDL_Rect usable;
  float fit = 1;
  if (SDL_GetDisplayUsableBounds(screen, &usable) == 0) {
    fit = std::min({fit, static_cast<float>(usable.w - frame.x) / window.width,
                    static_cast<float>(usable.h - frame.y) / window.height});
  }
  return {std::max(1, static_cast<int>(window.width * fit)),
          std::max(1, static_cast<int>(window.height * fit))};
}

// As the player left it; the first one takes three quarters of the screen's height.
engine::Size lastSize(const engine::Settings& settings) {
  const engine::Size last{static_cast<float>(settings.getInt(WIDTH)),
                          static_cast<float>(settings.getInt(HEIGHT))};
  if (last.width >= SMALLEST.x && last.height >= SMALLEST.y) return last;
  SDL_Rect screen;
  if (SDL_GetDisplayBounds(0, &screen) != 0) return engine::DESIGN;
  const float height = static_cast<float>(screen.h) * 3 / 4;
  return {height * engine::DESIGN.width / engine::DESIGN.height, height};
}

SDL_Point lastCorner(const engine::Settings& settings) {
  constexpr int nowhere = -1'000'000;
  return {settings.getInt(LEFT, nowhere), settings.getInt(TOP, nowhere)};
}

// The screen that has the middle of a window there. It may have been taken away since.
std::optional<int> screenOf(SDL_Point corner, engine::Size size) {
  const SDL_Point middle{corner.x + static_cast<int>(size.width / 2),
                         corner.y + static_cast<int>(size.height / 2)};
  for (int screen = 0; screen < SDL_GetNumVideoDisplays(); ++screen) {
    SDL_Rect bounds;
    if (SDL_GetDisplayBounds(screen, &bounds) == 0 && SDL_PointInRect(&middle, &bounds)) return screen;
  }
  return std::nullopt;
}

}  // namespace

bool isWayland() {
  return std::string_view(SDL_GetCurrentVideoDriver()) == "wayland";
}

WindowPlace::WindowPlace(engine::Size frame, engine::Settings* settings)
    : m_settings(settings),
      m_wanted(settings ? lastSize(*settings) : frame),
      m_lastScreen(settings ? screenOf(lastCorner(*settings), m_wanted) : std::nullopt),
      m_asked(fitToScreen(m_lastScreen.value_or(0), m_wanted)),
      m_window(nullptr, SDL_DestroyWindow) {
  const bool isFull = settings && settings->getInt(FULL_SCREEN) == 1;
  m_returnsMaximised = settings && settings->getInt(MAXIMISED) == 1;
  // Wayland knows nothing of a window that hasn't shown anything yet.
  m_maximisesSoon = m_returnsMaximised && !isFull && isWayland();
  unsigned flags = SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  if (isFull) {
    flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
  } else if (m_returnsMaximised && !m_maximisesSoon) {
    flags |= SDL_WINDOW_MAXIMIZED;
  }
  const int middle = static_cast<int>(SDL_WINDOWPOS_CENTERED_DISPLAY(m_lastScreen.value_or(0)));
  m_window.reset(SDL_CreateWindow("Kelpmoor", middle, middle, m_asked.x, m_asked.y, flags));
  if (!m_window || !settings) return;
  SDL_SetWindowMinimumSize(window(), SMALLEST.x, SMALLEST.y);
  m_returnsToCorner = m_lastScreen && (isFull || m_returnsMaximised) && !isWayland();
  if (m_returnsToCorner) resized();  // not every desktop makes it large
}

void WindowPlace::fit(float pixelsPerUnit) {
  SDL_PumpEvents();  // the desktop may have another size in mind
  if (is(SDL_WINDOW_FULLSCREEN_DESKTOP) || is(SDL_WINDOW_MAXIMIZED) || !isGiven(m_asked)) return;
  shrink(m_settings ? 1 : pixelsPerUnit);
  if (m_lastScreen && isGiven(m_asked)) returnToLastCorner();
}

// Only an open window knows its frame.
void WindowPlace::shrink(float pixelsPerUnit) {
  int top = 0;
  int left = 0;
  int bottom = 0;
  int right = 0;
  SDL_GetWindowBordersSize(window(), &top, &left, &bottom, &right);
  const int screen = std::max(SDL_GetWindowDisplayIndex(window()), 0);
  const SDL_Point fitting =
      fitToScreen(screen, {m_wanted.width / pixelsPerUnit, m_wanted.height / pixelsPerUnit},
                  {left + right, top + bottom});
  if (isSame(fitting, m_asked)) return;
  // A desktop that tiles its windows may need a moment to give this one its place. It would refuse another
  // size, and nobody would hear of that.
  for (int i = 0; i < 10; ++i) {
    SDL_Delay(20);
    SDL_PumpEvents();
    if (!isGiven(m_asked)) return;
  }
  const int middle = static_cast<int>(SDL_WINDOWPOS_CENTERED_DISPLAY(screen));
  SDL_SetWindowSize(window(), fitting.x, fitting.y);
  SDL_SetWindowPosition(window(), middle, middle);
}

// The desktop puts a frame around it some time later, and moves it by that.
void WindowPlace::returnToLastCorner() {
  const SDL_Point corner = lastCorner(*m_settings);
  if (!isSame(this->corner(), corner)) SDL_SetWindowPosition(window(), corner.x, corner.y);
}

void WindowPlace::follow() {
  if (m_returnsToCorner && !is(SDL_WINDOW_FULLSCREEN_DESKTOP) && !isMaximised()) returnToLastCorner();
  if (Time::now() > m_sizeRests) remember();
}

void WindowPlace::shown() {
  if (std::exchange(m_maximisesSoon, false)) SDL_MaximizeWindow(window());
}

void WindowPlace::switchFullScreen() {
  const bool on = !is(SDL_WINDOW_FULLSCREEN_DESKTOP);
  remember();
  if (on) m_returnsMaximised = isMaximised();
  if (SDL_SetWindowFullscreen(window(), on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0) != 0) return;
  if (!on && m_returnsMaximised) SDL_MaximizeWindow(window());
  if (m_settings) m_settings->setInt(FULL_SCREEN, on ? 1 : 0);
}

void WindowPlace::remember() {
  m_sizeRests = Time::time_point::max();
  if (!m_settings) return;
  const bool isFull = is(SDL_WINDOW_FULLSCREEN_DESKTOP);
  const bool isLarge = isFull || isMaximised();
  if (!isFull) m_settings->setInt(MAXIMISED, isLarge ? 1 : 0);
  if (!isLarge) {
    m_returnsToCorner = false;
    m_settings->setInt(WIDTH, size().x);
    m_settings->setInt(HEIGHT, size().y);
  } else if (screenOf(lastCorner(*m_settings), lastSize(*m_settings)) ==
             SDL_GetWindowDisplayIndex(window())) {
    return;  // and may become small again where it was
  }
  if (isWayland()) return;  // which tells nobody
  m_settings->setInt(LEFT, corner().x);
  m_settings->setInt(TOP, corner().y);
}

bool WindowPlace::is(unsigned flag) const {
  return (SDL_GetWindowFlags(window()) & flag) == flag;
}

// SDL forgets it of a window that was minimised since. What is no longer maximised has another size.
bool WindowPlace::isMaximised() {
  if (is(SDL_WINDOW_MAXIMIZED)) m_maximised = size();
  return isGiven(m_maximised);
}

bool WindowPlace::isGiven(SDL_Point wanted) const {
  return isSame(size(), wanted);
}

SDL_Point WindowPlace::size() const {
  SDL_Point size;
  SDL_GetWindowSize(window(), &size.x, &size.y);
  return size;
}

SDL_Point WindowPlace::corner() const {
  SDL_Point corner;
  SDL_GetWindowPosition(window(), &corner.x, &corner.y);
  return corner;
}

}  // namespace app
