#pragma once

#include <span>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/draw/Texture.h"

namespace engine {

struct Tint;

// Draws into pixels, the same ones for a window, a picture taken in a test and a render target.
//
// It works on the processor on purpose: a frame is then the same to the last bit on every machine, with a
// screen or without. All transforms lead from the shape's own space (y upward) to canvas pixels (y downward).
//
// A pixel belongs to a picture, a rectangle or a clip when its centre does. So neighbours that share an edge
// leave no gap and draw no pixel twice.
class Canvas {
 public:
  Canvas(int width, int height);

  // Also ends all clips.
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

  int width() const { return m_pixels.width; }
  int height() const { return m_pixels.height; }
  const Pixels& pixels() const { return m_pixels; }

 private:
  // Pixels from `left` up to, but not with, `right`.
  struct Run {
    int left = 0;
    int right = 0;
    bool isEmpty() const { return left >= right; }
  };
  struct Area {
    Run columns;
    Run rows;
    bool isEmpty() const { return columns.isEmpty() || rows.isEmpty(); }
  };
  struct Clip {
    Keep keep;
    Area bounds;            // nothing is drawn outside, by this clip and those around it
    int top;                // the row of the first run
    std::vector<Run> runs;  // the polygon, row by row
    Run at(int y) const;
  };
  struct Source;

  static int firstPixel(float edge);
  static Run between(float low, float high) { return {firstPixel(low), firstPixel(high)}; }
  static Run common(Run a, Run b);
  static Area boundsOf(std::span<const Vec2> points);
  static Run runOf(std::span<const Vec2> convex, int y);

  Area bounds() const;
  bool transform(std::span<const Vec2> points, const Affine& toPixels);
  Area visiblePart(const Rect& part, const Affine& place);
  // Three ways to draw a picture, by what its transform does to it.
  void copy(const Source& source, const Area& area, const Tint& tint);
  void stretch(const Source& source, const Area& area, const Tint& tint);
  void turn(const Source& source, const Area& area, const Tint& tint);
  void fillUpright(std::uint32_t color);
  void fillSmooth(std::uint32_t color);
  void cover(Vec2 from, Vec2 to, int y, Run columns);
  void blend(int y, Run run, const std::uint32_t* colors, const Tint& tint) {
    blend(y, run, colors, tint, m_clips.size());
  }
  void blend(int y, Run run, const std::uint32_t* colors, const Tint& tint, std::size_t clips);

  Pixels m_pixels;
  std::vector<Clip> m_clips;

  // Kept between calls for their memory.
  std::vector<Vec2> m_points;          // the shape being drawn, in pixels
  std::vector<std::uint32_t> m_row;    // what one row of it looks like
  std::vector<std::uint32_t> m_mixed;  // two rows of a texture, mixed for the row between them
  std::vector<float> m_cover;
};

}  // namespace engine
