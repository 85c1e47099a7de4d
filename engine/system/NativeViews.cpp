#include "engine/system/NativeViews.h"

#include <algorithm>
#include <array>

#include "engine/draw/Canvas.h"
#include "engine/node/Label.h"

namespace engine {

namespace {

constexpr Color FRAME{110, 116, 130};
constexpr Color PAPER{250, 250, 246};
constexpr Color ADDRESS{40, 90, 170};
constexpr Color TEXT{40, 40, 44};
constexpr float BORDER = 3;
constexpr float MARGIN = 12;

// Both boxes and texts are placed in a space of their own with the view's upper left corner as origin.
std::array<Vec2, 4> corners(Size size, float inset) {
  return {{{inset, inset - size.height},
           {size.width - inset, inset - size.height},
           {size.width - inset, -inset},
           {inset, -inset}}};
}

// Answers how far down the text reaches.
float writeText(Canvas& canvas, const Affine& toPixels, const std::string& text, float top, float width,
                Color color) {
  if (text.empty()) return top;
  constexpr float fontSize = 20;
  const Ref<Label> label = create<Label>(text, fontSize, Size{width, 0}, Align::Left);
  label->setAnchor(0, 1);
  label->setPosition(MARGIN, -top);
  label->setColor(color);
  label->visit(&canvas, toPixels);
  return top + label->size().height + MARGIN;
}

void drawView(Canvas& canvas, const NativeViews::View& view) {
  const Size size{view.rect.width, view.rect.height};
  const Affine toPixels{1, 0, 0, -1, view.rect.x, view.rect.y};
  canvas.polygon(corners(size, 0), toPixels, {FRAME, 255});
  canvas.polygon(corners(size, BORDER), toPixels, {PAPER, 255});
  canvas.beginClip(corners(size, BORDER), toPixels, Canvas::Keep::Inside);
  const float width = size.width - 2 * MARGIN;
  const float top = writeText(canvas, toPixels, view.address, MARGIN, width, ADDRESS);
  writeText(canvas, toPixels, view.text, top, width, TEXT);
  canvas.endClip();
}

}  // namespace

void NativeViews::show(View view) {
  remove(view.kind);
  m_views.push_back(std::move(view));
}

void NativeViews::remove(std::string_view kind) {
  std::erase_if(m_views, [&](const View& view) { return view.kind == kind; });
}

NativeViews::View* NativeViews::find(std::string_view kind) {
  const auto found = std::ranges::find(m_views, kind, &View::kind);
  return found == m_views.end() ? nullptr : &*found;
}

void NativeViews::draw(Canvas& canvas) const {
  constexpr float smallest = 2 * MARGIN;
  for (const View& view : m_views) {
    if (view.visible && view.rect.width > smallest && view.rect.height > smallest) drawView(canvas, view);
  }
}

}  // namespace engine
