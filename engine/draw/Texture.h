#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"
#include "engine/draw/Area.h"

namespace engine {

// Pixels from the top row down, each 0xAABBGGRR in memory order R, G, B, A, colours already multiplied by
// alpha.
struct Pixels {
  int width = 0;
  int height = 0;
  std::vector<std::uint32_t> data;

  std::uint32_t* row(int y) { return data.data() + static_cast<std::size_t>(y) * width; }
  const std::uint32_t* row(int y) const { return data.data() + static_cast<std::size_t>(y) * width; }
};

// Where pixels aren't empty: of each row all between its empty ends, and the box around these.
struct Filled {
  std::vector<Run> rows;
  Area box;
};

// A picture in memory, shared by all nodes that show it or a part of it.
class Texture : public Object {
 public:
  explicit Texture(Pixels pixels);
  // Its pixels are read when they are first drawn, maybe by another thread. Nothing shows when they can't be.
  Texture(Size size, std::function<Pixels()> read);

  Size size() const { return m_size; }
  const Pixels& pixels() const;
  bool isRead() const { return !m_read; }

  // The picture at 1 / 2^halvings of its size, each pixel the mean of those it stands for; drawing from it
  // keeps small pictures calm while they move. Has at least two texels each way: a single one is repeated.
  const Pixels& shrunk(int halvings) const;
  // Whether that is there already, as in all that was ever drawn. Then several threads may draw from it.
  bool isReady(int halvings) const { return static_cast<int>(m_shrunk.size()) > halvings; }
  // Of what is ready.
  const Filled& filled(int halvings) const { return m_filled[halvings]; }

  // The same picture with twice as many texels each way, if there is one. It is drawn in its place where a
  // design unit has more than one pixel; all sizes are still measured in this one.
  void setSharper(Texture* sharper) { m_sharper = sharper; }
  const Texture* sharper() const { return m_sharper; }

  // No other texture ever has it.
  std::uint64_t id() const { return m_id; }

 private:
  const Size m_size;
  const std::uint64_t m_id;
  mutable std::function<Pixels()> m_read;
  mutable Pixels m_pixels;
  mutable std::vector<Pixels> m_shrunk;  // the first one only where it differs from the whole picture
  mutable std::vector<Filled> m_filled;
  Ref<Texture> m_sharper;
};

// What a sprite shows: a part of a texture. `rect` counts from the texture's upper left corner.
struct Picture {
  Ref<Texture> texture;
  Rect rect;
  std::string name;  // the file or frame it came from

  explicit operator bool() const { return texture; }
};

}  // namespace engine
