#pragma once

#include <string>

#include "engine/base/Geometry.h"

// The phone's text box, laid over the game. There is only one: it belongs to the text view that showed it
// last and goes with that.
class TextView {
 public:
  TextView() = default;
  ~TextView();
  TextView(const TextView&) = delete;
  TextView& operator=(const TextView&) = delete;

  // The place is in device pixels from the upper left corner, cut to whole numbers. A hint shows while the
  // box is empty and is never its text. `code` is for the phone's side.
  void showTextView(const std::string& text, bool isHint, int code, const engine::Rect& rect);
  void setVisible(bool visible);
  std::string getText() const;
  void setText(const std::string& text);

 private:
  // A closed screen is destroyed at the end of the frame, when the next one may have shown the box already.
  static inline const TextView* s_owner = nullptr;
};
