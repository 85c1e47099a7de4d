#pragma once

#include <SDL.h>

#include <deque>

#include "app/Window.h"

// What stands in for SDL 2 there has a version that ends in 50 or more.
inline bool isOnSdl3() {
  SDL_version version;
  SDL_GetVersion(&version);
  return version.patch >= 50;
}

// A window that hears what a test tells it. SDL itself takes made-up events only where it isn't put on top of
// its next version.
class ToldWindow : public app::Window {
 public:
  using Window::Window;
  void tell(const SDL_Event& event) { m_told.push_back(event); }

 protected:
  bool hear(SDL_Event& event) override {
    if (m_told.empty()) return Window::hear(event);
    event = m_told.front();
    m_told.pop_front();
    return true;
  }

 private:
  std::deque<SDL_Event> m_told;
};
