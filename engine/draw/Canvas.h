#pragma once

#include <span>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/draw/Texture.h"

namespace engine {

// Draws into pixels, the same ones for a window, a picture taken in a test and a render target.
//
// It works on the processor on purpose: a frame is then the same to the last bit on every machine, with a screen
// or without. All transforms lead from the shape's own space (y upward) to canvas pixels (y downward).
class Canvas {
 public:
  Canvas(int width, int height);

  void clear(ColorAlpha color);

  // The part `source` of the texture, stretched over the box from (0, 0) to `size`; `tint` multiplies.
  void picture(const Texture& texture, const Rect& source, Size size, const Affine& toPixels, ColorAlpha tint);
  // Any simple polygon.
  void polygon(std::span<const Vec2> points, const Affine& toPixels, ColorAlpha fill);
  void line(Vec2 from, Vec2 to, float width, const Affine& toPixels, ColorAlpha color);

  // Until the matching `endClip`, only what lies inside (or outside) a convex polygon is drawn. Clips nest.
  enum class Keep { Inside, Outside };
  void beginClip(std::span<const Vec2> convex, const Affine& toPixels, Keep keep);
  void endClip();

  int width() const { return m_pixels.width; }
  int height() const { return m_pixels.height; }
  const Pixels& pixels() const { return m_pixels; }

 private:
  struct Clip {
    std::vector<Vec2> polygon;  // in pixels, counter-clockwise as seen on the canvas
    Keep keep;
  };

  Pixels m_pixels;
  std::vector<Clip> m_clips;
};

}  // namespace engine
