#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/draw/Sketch.h"
#include "engine/draw/Texture.h"

namespace engine {

class Tiles;
class Workers;

// Draws into pixels, the same ones for a window, a picture taken in a test and a render target.
//
// It works on the processor on purpose: a frame is then the same to the last bit on every machine, with a
// screen or without. All transforms lead from the shape's own space (y upward) to canvas pixels (y downward).
//
// A pixel belongs to a picture, a rectangle or a clip when its centre does. So neighbours that share an edge
// leave no gap and draw no pixel twice.
//
// Shapes are only noted at first. Who asks for the pixels gets them drawn, but for those that are right
// already since the last time. Textures have to live until then.
class Canvas {
 public:
  // Without workers it draws on the caller's thread alone.
  Canvas(int width, int height, Workers* workers = nullptr);
  ~Canvas();

  // Whether pictures that are enlarged show their sharper version: where a design unit has more than a pixel.
  void setSharp(bool sharp) { m_sharp = sharp; }
  // Forgets all shapes and clips.
  void clear(ColorAlpha color);

  // The part `source` of the texture, stretched over the box from (0, 0) to `size`; `tint` multiplies. A
  // picture that is neither scaled nor turned is copied pixel for pixel.
  void picture(const Texture& texture, const Rect& source, Size size, const Affine& toPixels,
               ColorAlpha tint);
  // Any simple polygon. Its edges are smooth; those of an upright rectangle lie between pixels.
  void polygon(std::span<const Vec2> points, const Affine& toPixels, ColorAlpha fill);
  // However thin it is, it stays a pixel wide.
  void line(Vec2 from, Vec2 to, float width, const Affine& toPixels, ColorAlpha color);

  // Until the matching `endClip`, only what lies inside (or outside) a convex polygon is drawn. Clips nest.
  enum class Keep { Inside, Outside };
  void beginClip(std::span<const Vec2> convex, const Affine& toPixels, Keep keep);
  void endClip();

  int width() const { return m_whole.columns.right; }
  int height() const { return m_whole.rows.right; }
  const Pixels& pixels() const;
  // The parts that were drawn when somebody last asked for the pixels and there was something new.
  std::span<const Area> changes() const;

 private:
  const Area& bounds() const { return m_clip < 0 ? m_whole : m_sketch.clips[m_clip].bounds; }
  bool transform(std::span<const Vec2> points, const Affine& toPixels);
  Area visiblePart(const Rect& part, const Affine& place);
  void note(Stroke stroke);

  Area m_whole;
  bool m_sharp = false;
  Sketch m_sketch;
  int m_clip = -1;             // the innermost one that is open
  std::vector<Vec2> m_points;  // the shape that is being noted; kept between calls for its memory
  const std::unique_ptr<Tiles> m_tiles;
};

}  // namespace engine
