/*
 * Keeps framed boxes, at most one per kind, and draws each with its text or, if that is empty, its
 * address. A label is cached under the kind, and pageOf refreshes it before drawing and before
 * scrolling, so the height that limits scrolling belongs to the current text. Box and label leave
 * together in remove, which show runs first.
 */
#include "engine/system/NativeViews.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/draw/Canvas.h"
#include "engine/node/Label.h"

namespace engine {

namespace {

constexpr Color FRAME{110, 116, 130};
constexpr Color PAPER{250, 250, 246};
constexpr Color ADDRESS{40, 90, 170};
constexpr Color TEXT{40, 40, 44};
constexpr float BORDER = 3;
// Counted from the view's outer edge, so 9 pixels of paper lie between the frame and the text.
constexpr float MARGIN = 12;

// Both boxes and texts are placed in a space of their own with the view's upper left corner as origin.
std::array<Vec2, 4> corners(Size size, float inset) {
  // Up is positive here, so the lower edge lies at -height; drawView's matrix flips that into
  // pixels.
  return {{{inset, inset - size.height},
           {size.width - inset, inset - size.height},
           {size.width - inset, -inset},
           {inset, -inset}}};
}

}  // namespace

NativeViews::NativeViews() = default;

NativeViews::~NativeViews() = default;

Label* NativeViews::pageOf(const View& view) const {
  const bool isPage = !view.text.empty();
  Ref<Label>& label = m_pages[view.kind];
  if (!label) label = create<Label>("", view.fontSize, Size{}, Align::Left);
  label->setText(isPage ? view.text : view.address);
  label->setFontSize(view.fontSize);
  label->setBox({view.rect.width - 2 * MARGIN, 0});
  label->setColor(isPage ? TEXT : ADDRESS);
  return label;
}

void NativeViews::drawView(Canvas& canvas, const View& view) const {
  const Size size{view.rect.width, view.rect.height};
  const Affine toPixels{1, 0, 0, -1, view.rect.x, view.rect.y};
  canvas.polygon(corners(size, 0), toPixels, {FRAME, 255});
  canvas.polygon(corners(size, BORDER), toPixels, {PAPER, 255});
  canvas.beginClip(corners(size, BORDER), toPixels, Canvas::Keep::Inside);
  Label* page = pageOf(view);
  page->setAnchor(0, 1);
  page->setPosition(MARGIN, view.scrolled - MARGIN);
  page->visit(&canvas, toPixels);
  canvas.endClip();
}

void NativeViews::show(View view) {
  remove(view.kind);
  view.exact = view.rect;
  m_views.push_back(std::move(view));
}

void NativeViews::remove(std::string_view kind) {
  std::erase_if(m_views, [&](const View& view) { return view.kind == kind; });
  std::erase_if(m_pages, [&](const auto& page) { return page.first == kind; });
}

NativeViews::View* NativeViews::find(std::string_view kind) {
  const auto found = std::ranges::find(m_views, kind, &View::kind);
  // The pointer goes into the vector: the next show or remove may leave it dangling.
  return found == m_views.end() ? nullptr : &*found;
}

bool NativeViews::scroll(Vec2 place, float distance) {
  const auto view = std::ranges::find_if(
      m_views, [&](const View& each) { return each.visible && each.rect.contains(place); });
  if (view == m_views.end()) return false;
  // A text 500 high in a box of 300 hides 500 + 24 - 300 = 224. A negative result means that all
  // of it fits, and the upper bound below is then 0.
  const float hidden = pageOf(*view)->size().height + 2 * MARGIN - view->rect.height;
  view->scrolled = std::clamp(view->scrolled + distance, 0.0F, std::max(0.0F, hidden));
  return true;
}

void NativeViews::move(const Affine& pixels) {
  for (View& view : m_views) {
    const Vec2 corner = pixels.apply({view.exact.x, view.exact.y});
    // Scaling starts from the exact size: 101 halved is 50.5, shown as 51, and doubled again it is
    // 101 and not 102. One factor serves both directions, so the matrix must scale evenly.
    view.exact = {corner.x, corner.y, view.exact.width * pixels.a, view.exact.height * pixels.a};
    view.rect = {std::round(corner.x), std::round(corner.y), std::round(view.exact.width),
                 std::round(view.exact.height)};
    view.fontSize *= pixels.a;
    view.scrolled *= pixels.a;
  }
}

void NativeViews::draw(Canvas& canvas) const {
  constexpr float smallest = 2 * MARGIN;
  for (const View& view : m_views) {
    if (view.visible && view.rect.width > smallest && view.rect.height > smallest) drawView(canvas, view);
  }
}

}  // namespace engine
