#pragma once

#include <SDL.h>

#include <chrono>
#include <memory>
#include <optional>

#include "engine/base/Geometry.h"

namespace engine {
class Settings;
}

namespace app {

// A desktop that tells no program where its window is, nor puts it anywhere for it.
bool isWayland();

// A window of the desktop: where it stands, how large it is, and how the next start finds it there again.
//
// The desktop has the last word. It may tile its windows, refuse a size, put a frame around them some time
// later, or have taken a screen away.
class WindowPlace {
 public:
  // As the player left it by these settings, which it then keeps; without them as large as the frame.
  WindowPlace(engine::Size frame, engine::Settings* settings);

  // None when it doesn't open.
  SDL_Window* window() const { return m_window.get(); }
  // What was asked for may be too large, or in other units: a high-DPI screen has several pixels for each.
  void fit(float pixelsPerUnit);

  // To be called in each frame, once it is shown, and when the desktop tells of another size.
  void follow();
  void shown();
  void resized() { m_sizeRests = Time::now() + SIZE_RESTS; }

  void switchFullScreen();
  // The size that a window has while it is neither maximised nor full is the one to which it returns.
  void remember();

 private:
  using Time = std::chrono::steady_clock;
  // A window that the desktop maximises has its new size some time before or after it counts as maximised.
  static constexpr auto SIZE_RESTS = std::chrono::milliseconds(500);

  bool is(unsigned flag) const;
  bool isMaximised();
  bool isGiven(SDL_Point wanted) const;
  SDL_Point size() const;
  SDL_Point corner() const;
  void shrink(float pixelsPerUnit);
  void returnToLastCorner();

  engine::Settings* m_settings;
  engine::Size m_wanted;
  std::optional<int> m_lastScreen;  // where the player left it, if it is still there
  SDL_Point m_asked;                // as large as its screen allows
  std::unique_ptr<SDL_Window, void (*)(SDL_Window*)> m_window;
  bool m_returnsMaximised = false;  // from the full screen
  bool m_maximisesSoon = false;     // once it has shown something
  bool m_returnsToCorner = false;   // from a start in which it was large, until its size rests
  SDL_Point m_maximised{};          // the size that it had when it was last known to be that
  Time::time_point m_sizeRests = Time::time_point::max();  // nothing changes it any more
};

}  // namespace app
