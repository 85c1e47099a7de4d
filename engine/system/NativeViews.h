#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

namespace engine {

class Canvas;
class Label;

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
    Rect exact{};         // `rect` before it was rounded, so that an edge which is dragged moves nothing else
  };

  NativeViews();
  ~NativeViews();

  void show(View view);
  void remove(std::string_view kind);
  View* find(std::string_view kind);
  const std::vector<View>& views() const { return m_views; }

  // A finger or a wheel moves the text at that place by so much, up or down as far as there is text. Answers
  // whether there is a view.
  bool scroll(Vec2 place, float distance);

  // The screen they lie on has another size: each stays over what it covers.
  void move(const Affine& pixels);

  void draw(Canvas& canvas) const;

 private:
  // The text as it is shown; it stays the same from frame to frame while nothing changes.
  Label* pageOf(const View& view) const;
  void drawView(Canvas& canvas, const View& view) const;

  std::vector<View> m_views;
  mutable std::map<std::string, Ref<Label>, std::less<>> m_pages;  // by the view's kind
};

}  // namespace engine
