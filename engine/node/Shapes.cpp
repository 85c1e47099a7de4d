#include "engine/node/Shapes.h"

#include <algorithm>

#include "engine/draw/Canvas.h"

namespace engine {

namespace {

Vec2 direction(Vec2 from, Vec2 to) {
  const Vec2 way = to - from;
  const float length = way.length();
  return length > 0 ? way / length : Vec2{};
}

// From a corner to the outline's outer edge, so that the outlines of both sides meet there.
Vec2 miter(Vec2 before, Vec2 corner, Vec2 after, float halfWidth) {
  const Vec2 in = direction(before, corner);
  const Vec2 out = direction(corner, after);
  // A sharp corner would shoot far out: it is cut at four times the width.
  const float spread = std::max(0.125F, 1 + in.x * out.x + in.y * out.y);
  return Vec2{in.y + out.y, -in.x - out.x} * (halfWidth / spread);
}

// The whole ring is one polygon, out along one edge and back along the other: its sides overlap nowhere.
std::vector<Vec2> outlineOf(const std::vector<Vec2>& points, float width) {
  const std::size_t count = points.size();
  std::vector<Vec2> ring(2 * count + 2);
  for (std::size_t i = 0; i <= count; ++i) {
    const Vec2 corner = points[i % count];
    const Vec2 outward = miter(points[(i + count - 1) % count], corner, points[(i + 1) % count], width / 2);
    ring[i] = corner + outward;
    ring[ring.size() - 1 - i] = corner - outward;
  }
  return ring;
}

}  // namespace

void ShapeNode::addRect(Vec2 from, Vec2 to, ColorAlpha fill) {
  addPolygon({from, {to.x, from.y}, to, {from.x, to.y}}, fill);
}

void ShapeNode::addPolygon(std::vector<Vec2> points, ColorAlpha fill, float outlineWidth,
                           ColorAlpha outline) {
  if (points.size() >= 3) m_shapes.push_back({std::move(points), fill, outlineWidth, outline});
}

void ShapeNode::addLine(Vec2 from, Vec2 to, float width, ColorAlpha color) {
  m_shapes.push_back({{from, to}, {}, width, color});
}

void ShapeNode::draw(Canvas& canvas, const Affine& toPixels) {
  const auto faded = [this](ColorAlpha color) {
    color.alpha = static_cast<std::uint8_t>(color.alpha * opacity() / 255);
    return color;
  };
  for (const Shape& shape : m_shapes) {
    if (shape.points.size() == 2) {
      canvas.line(shape.points[0], shape.points[1], shape.outlineWidth, toPixels, faded(shape.outline));
      continue;
    }
    canvas.polygon(shape.points, toPixels, faded(shape.fill));
    if (shape.outlineWidth > 0) {
      canvas.polygon(outlineOf(shape.points, shape.outlineWidth), toPixels, faded(shape.outline));
    }
  }
}

bool ClipNode::init(std::vector<Vec2> polygon, bool inverted) {
  m_polygon = std::move(polygon);
  m_inverted = inverted;
  return true;
}

void ClipNode::drawChildren(Canvas* canvas, const Affine& toPixels) {
  if (canvas)
    canvas->beginClip(m_polygon, toPixels, m_inverted ? Canvas::Keep::Outside : Canvas::Keep::Inside);
  Node::drawChildren(canvas, toPixels);
  if (canvas) canvas->endClip();
}

}  // namespace engine
