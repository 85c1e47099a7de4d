#pragma once

#include <SDL.h>

#include <chrono>
#include <deque>
#include <memory>
#include <string>
#include <string_view>

struct DBusConnection;

namespace app {

// Keys that an input method takes and gives back.
//
// The Hangul engine of ibus takes every key and returns those that write no Hangul: spaces, digits, arrows,
// F11. SDL 2 asks ibus about each key, but doesn't hear what it returns. Here the engine itself is heard.
class ReturnedKeys {
 public:
  // Hears nothing where ibus doesn't run.
  ReturnedKeys();
  ~ReturnedKeys();
  ReturnedKeys(const ReturnedKeys&) = delete;
  ReturnedKeys& operator=(const ReturnedKeys&) = delete;

  // The next one as SDL would tell it: that it is pressed, its text, that it is released. What was typed
  // after a text of the input method waits until that is told.
  bool next(SDL_Event& event);
  void told(std::string_view text);
  // SDL has nothing more to tell: nothing waits any longer.
  void allTold();

 private:
  struct Heard {
    SDL_Event key;
    std::string text;  // of the input method, in place of a key
  };
  struct Closer {
    void operator()(DBusConnection* connection) const;
  };

  void hear();
  void add(unsigned keysym, unsigned state);

  std::unique_ptr<DBusConnection, Closer> m_ibus;
  std::deque<Heard> m_heard;
  unsigned m_lastKey = 0;
  std::chrono::steady_clock::time_point m_lastTime;
};

}  // namespace app
