/*
 * Chooses how a stroke is drawn and lays rows of colours onto the pixels through its clips. Both
 * forms of `draw` set clip and tint first, because `blend` takes them from the members. Positions
 * stay those of the sketch until the last step of `blend` subtracts the brush's own left and top.
 */
#include "engine/draw/Brush.h"

#include <algorithm>

namespace engine {

void Brush::draw(const Stroke& stroke, const Area& area) {
  using Way = Stroke::Way;
  const auto* texture = stroke.texels.texture;
  if (texture && texture->shrunk(stroke.texels.halvings).data.empty()) return;
  m_clip = stroke.clip;
  m_tint = texture ? Tint(stroke.color) : Tint();
  switch (stroke.way) {
    case Way::Copy:
      return copy(stroke.texels, area);
    case Way::Stretch:
      return stretch(stroke.texels, area);
    case Way::Turn:
      return turn(stroke, area);
    case Way::Box:
      return fillBox(stroke.color, area);
    case Way::Polygon:
      return fillPolygon(stroke, area);
  }
}

void Brush::draw(const Stroke& stroke, const Pixels& picture, const Area& area) {
  m_clip = stroke.clip;
  m_tint = Tint();
  const auto& [columns, rows] = stroke.area;
  for (int y = area.rows.left; y < area.rows.right; ++y)
    blend(y, area.columns, picture.row(y - rows.left) + area.columns.left - columns.left);
}

void Brush::blend(int y, Run run, const std::uint32_t* colors, int clips) {
  for (; clips >= 0 && !run.isEmpty(); clips = m_sketch.clips[clips].around) {
    const Clip& clip = m_sketch.clips[clips];
    const Run polygon = clip.at(y);
    const int from = run.left;
    if (clip.inside) {
      run = common(run, polygon);
    } else if (!common(run, polygon).isEmpty()) {
      // The polygon is a hole here: what lies left of it goes through the remaining clips by
      // itself, and the loop goes on to its right. For a run from 0 to 10 and a hole from 3 to 6,
      // `colors` then moves on by 6.
      blend(y, {run.left, polygon.left}, colors, clip.around);
      run.left = polygon.right;
    }
    colors += run.left - from;
  }
  if (!run.isEmpty()) blendRow(m_pixels.row(y - m_top) + run.left - m_left, colors, run.length(), m_tint);
}

// Room for so many pixels, and for the rest of the last four.
std::uint32_t* Brush::row(int width) {
  m_row.resize(std::max<std::size_t>(m_row.size(), width + 4));
  return m_row.data();
}

}  // namespace engine
