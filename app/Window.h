#pragma once

#include <chrono>
#include <memory>
#include <string>

#include "app/FrameLoop.h"
#include "app/Screen.h"
#include "engine/base/Geometry.h"

struct SDL_Window;
union SDL_Event;

namespace engine {
struct SurfaceAttributes;
}

namespace app {

// In a window of its own, until the person has read it; without a screen it does nothing.
void showMessage(const std::string& text);

// Shows the host's frames at the game's pace and gives it the fingers, keys and texts of a person at the
// window.
//
// The mouse is the first finger, its wheel pinches about the pointer, Escape is the back key. Minimised, the
// game is in the background; closing the window sends it there and ends it.
class Window : public FrameLoop {
 public:
  Window(engine::Host& host, const engine::SurfaceAttributes& surface);
  ~Window() override;

 protected:
  void frame() override;
  void pause() override;
  void leave() override;

 private:
  void open(const engine::SurfaceAttributes& surface);
  void handleEvents();
  void handle(const SDL_Event& event);
  void handleWindow(int event);
  void handleKey(int key, bool down);
  // The wheel moves a page that lies under the pointer.
  bool scrollPage(float notches);
  void pinch();
  void dropFingers();
  void followEditBox();
  void present();
  void keepPace();

  // Frame pixels to design units.
  engine::Vec2 place(float x, float y);

  using Time = std::chrono::steady_clock;

  std::unique_ptr<SDL_Window, void (*)(SDL_Window*)> m_window;
  std::unique_ptr<Screen> m_screen;
  unsigned long m_frames = 0;  // of the host when it was last shown
  bool m_isDamaged = true;     // the screen has lost what the window showed
  Time::time_point m_next = Time::now();
  engine::Vec2 m_pointer;
  bool m_pressed = false;
  float m_notches = 0;      // that the wheel has turned and no pinch has done yet
  bool m_pinching = false;  // the wheel's fingers are down
  bool m_typing = false;
};

}  // namespace app
