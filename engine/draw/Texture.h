#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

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

// Reads PNG or JPEG bytes; empty pixels when they are no picture.
Pixels decodePicture(const void* bytes, std::size_t size);
bool writePng(const Pixels& pixels, const std::string& path);

// A picture in memory, shared by all nodes that show it or a part of it.
class Texture : public Object {
 public:
  explicit Texture(Pixels content) : pixels(std::move(content)) {}

  Size size() const { return {static_cast<float>(pixels.width), static_cast<float>(pixels.height)}; }

  // The picture at 1 / 2^halvings of its size, each pixel the mean of those it stands for. Made when first
  // asked for; drawing from it keeps small pictures calm while they move.
  const Pixels& shrunk(int halvings) const;

  Pixels pixels;

 private:
  mutable std::vector<Pixels> m_shrunk;
};

// What a sprite shows: a part of a texture. `rect` counts from the texture's upper left corner.
struct Picture {
  Ref<Texture> texture;
  Rect rect;
  std::string name;  // the file or frame it came from

  explicit operator bool() const { return texture; }
};

}  // namespace engine
