#pragma once

#include <vector>

#include "engine/node/Node.h"

namespace engine {

// Plain shapes drawn by code: backdrops, outlines, guide lines.
class ShapeNode : public Node {
 public:
  std::string_view kind() const override { return "shape"; }

  void addRect(Vec2 from, Vec2 to, ColorAlpha fill);
  void addPolygon(std::vector<Vec2> points, ColorAlpha fill, float outlineWidth = 0, ColorAlpha outline = {});
  void addLine(Vec2 from, Vec2 to, float width, ColorAlpha color);
  void clear() { m_shapes.clear(); }

 protected:
  void draw(Canvas& canvas, const Affine& toPixels) override;

 private:
  struct Shape {
    std::vector<Vec2> points;
    ColorAlpha fill;
    float outlineWidth;
    ColorAlpha outline;
  };
  std::vector<Shape> m_shapes;
};

// Shows its children everywhere except inside a convex polygon (or, not inverted, only inside it).
class ClipNode : public Node {
 public:
  bool init(std::vector<Vec2> polygon, bool inverted);
  std::string_view kind() const override { return "clip"; }

 protected:
  void drawChildren(Canvas* canvas, const Affine& toPixels) override;

 private:
  std::vector<Vec2> m_polygon;
  bool m_inverted = false;
};

}  // namespace engine
