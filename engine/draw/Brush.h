#pragma once

#include <cstdint>
#include <vector>

#include "engine/draw/Four.h"
#include "engine/draw/Sketch.h"
#include "engine/draw/Texture.h"

namespace engine {

// Draws strokes of a sketch, or parts of them, into pixels. A pixel gets the same value whatever part it is
// drawn with: all positions count from the pixel itself and from the shape, none from the part's edges.
class Brush {
 public:
  // The first pixel is that of the sketch's in this column and row.
  Brush(Pixels& pixels, const Sketch& sketch, int left = 0, int top = 0)
      : m_pixels(pixels), m_sketch(sketch), m_left(left), m_top(top) {}

  // What of the stroke lies in an area.
  void draw(const Stroke& stroke, const Area& area);
  // The same from a picture of the whole stroke, without its clip.
  void draw(const Stroke& stroke, const Pixels& picture, const Area& area);

 private:
  // Four positions in a row or column of texels: each lies between the texel `first` and the next one.
  struct Spots {
    Ints first;
    Four weight;  // of the next one, 0 to 256
  };
  class Line;

  void copy(const Texels& texels, const Area& area);
  void stretch(const Texels& texels, const Area& area);
  void turn(const Stroke& stroke, const Area& area);
  void fillBox(std::uint32_t color, const Area& area);
  void fillPolygon(const Stroke& stroke, const Area& area);
  void cover(Vec2 from, Vec2 to, int y, Run columns);
  void blend(int y, Run run, const std::uint32_t* colors) { blend(y, run, colors, m_clip); }
  void blend(int y, Run run, const std::uint32_t* colors, int clip);
  std::uint32_t* row(int width);

  Pixels& m_pixels;
  const Sketch& m_sketch;
  const int m_left;
  const int m_top;

  // Of the shape being drawn.
  int m_clip = -1;
  Tint m_tint;

  // Kept between shapes for their memory.
  std::vector<std::uint32_t> m_row;    // what one row of it looks like
  std::vector<std::uint32_t> m_mixed;  // two rows of a texture, mixed for the row between them
  std::vector<Spots> m_spots;
  std::vector<int> m_cover;
};

}  // namespace engine
