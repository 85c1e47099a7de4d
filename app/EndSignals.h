#pragma once

namespace app {

// While this exists, whatever ends a program from outside (Ctrl+C, a closed terminal, a reader of its output
// that has gone) only asks it to: the frame loop sees that it came, and lets the game save.
class EndSignals {
 public:
  EndSignals();
  ~EndSignals();
  EndSignals(const EndSignals&) = delete;
  EndSignals& operator=(const EndSignals&) = delete;

  static bool came();
};

}  // namespace app
