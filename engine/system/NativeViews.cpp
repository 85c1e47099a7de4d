#include "engine/system/NativeViews.h"

#include <algorithm>

#include "engine/draw/Canvas.h"

namespace engine {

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

void NativeViews::draw(Canvas&) const {}

}  // namespace engine
