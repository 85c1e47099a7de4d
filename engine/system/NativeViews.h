#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"

namespace engine {

class Canvas;

// Web pages of the phone, which lie above everything drawn. Here they are framed boxes that show what the
// phone was asked to show. Places are in device pixels from the upper left corner, in
// whole numbers.
class NativeViews {
 public:
  struct View {
    std::string kind;  // "web", "web2": at most one of each
    std::string address;
    std::string text;
    Rect rect;
    bool visible = true;
    float fontSize = 20;  // in device pixels, too
    float scrolled = 0;   // how far its text has moved up
  };

  void show(View view);
  void remove(std::string_view kind);
  View* find(std::string_view kind);
  const std::vector<View>& views() const { return m_views; }

  // A finger or a wheel moves the text at that place by so much, up or down as far as there is text. Answers
  // whether there is a view.
  bool scroll(Vec2 place, float distance);

  void draw(Canvas& canvas) const;

 private:
  std::vector<View> m_views;
};

}  // namespace engine
