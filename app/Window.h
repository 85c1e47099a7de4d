#pragma once

#include <chrono>
#include <memory>
#include <string>

#include "app/FrameLoop.h"
#include "app/Screen.h"
#include "engine/base/Geometry.h"

struct SDL_Keysym;
union SDL_Event;

namespace engine {
struct SurfaceAttributes;
}

namespace app {

class ReturnedKeys;
class WindowPlace;

// In a window of its own, until the person has read it; without a screen it does nothing.
void showMessage(const std::string& text);

// Shows the host's frames at the game's pace and gives it the fingers, keys and texts of a person at the
// window.
//
// Its frames have the window's own pixels, whatever size the player gives it; F11 fills the screen. The mouse
// is the first finger, Escape is the back key. Minimised, the game is in the background; closing the window
// sends it there and ends it, and so does the desktop's end.
class Window : public FrameLoop {
 public:
  // As large as the host's frame, or as the player left it, which the profile remembers then.
  enum class Opens { AS_THE_FRAME, AS_LAST_TIME };
  Window(engine::Host& host, const engine::SurfaceAttributes& surface, Opens as = Opens::AS_THE_FRAME);
  ~Window() override;

 protected:
  void frame() override;
  void pause() override;
  void leave() override;
  // The next thing that the desktop has told.
  virtual bool hear(SDL_Event& event);

 private:
  // The desktop's library ends the program from within a frame when the desktop has gone.
  static void saveAtExit();
  void open(const engine::SurfaceAttributes& surface);
  void setIcon();
  void followSize();
  // A high-DPI screen has several for each unit in which the desktop counts.
  float pixelsPerUnit() const;
  void handleEvents();
  void handle(const SDL_Event& event);
  // Those that the input method had no use for.
  void handleReturnedKeys();
  // The player goes elsewhere while an input method still puts a syllable together.
  void finishSyllable();
  void handleWindow(int event);
  void handleKey(const SDL_Keysym& key, bool down);
  // To the right and away from the player.
  void turnWheel(engine::Vec2 notches);
  // The wheel moves a page that lies under the pointer.
  bool scrollPage(float notches);
  void followEditBox();
  void present();
  void keepPace();

  // The desktop's units to design units.
  engine::Vec2 place(float x, float y);
  // Nothing is on the black bars beside the scene.
  bool isOnScene(engine::Vec2 position) const;

  using Time = std::chrono::steady_clock;

  const bool m_isRemembered;
  std::unique_ptr<WindowPlace> m_place;
  std::unique_ptr<Screen> m_screen;
  unsigned long m_frames = 0;  // of the host when it was last shown
  bool m_isDamaged = true;     // the screen has lost what the window showed
  Time::time_point m_next = Time::now();
  engine::Vec2 m_pointer;
  bool m_pressed = false;
  bool m_hasFocus = true;
  bool m_typing = false;
  std::unique_ptr<ReturnedKeys> m_returned;  // while the player types
  std::string m_syllable;                    // as far as the input method has put it together
  std::string m_finished;                    // without it, which may still hand it over
  engine::Rect m_typedAt;                    // in pixels
};

}  // namespace app
