#pragma once

#include <string>
#include <vector>

#include "engine/draw/Canvas.h"
#include "engine/node/Node.h"

namespace engine {

// Small pictures as text, a letter a pixel: "rgb", "." for an empty one.
using Drawing = std::vector<std::string>;

struct Letter {
  char letter;
  std::uint32_t pixel;
};
inline constexpr Letter LETTERS[] = {
    {'.', 0}, {'r', 0xff0000ff}, {'g', 0xff00ff00}, {'b', 0xffff0000}, {'w', 0xffffffff}, {'h', 0x80808080},
};

inline Picture drawn(const Drawing& rows) {
  Pixels pixels{static_cast<int>(rows[0].size()), static_cast<int>(rows.size()), {}};
  for (const std::string& row : rows) {
    for (const char letter : row)
      pixels.data.push_back(std::ranges::find(LETTERS, letter, &Letter::letter)->pixel);
  }
  const Rect whole{0, 0, static_cast<float>(pixels.width), static_cast<float>(pixels.height)};
  return {make<Texture>(std::move(pixels)), whole, "drawn"};
}

// Any colour without a letter reads as "?".
inline Drawing read(const Canvas& canvas) {
  Drawing rows;
  for (int y = 0; y < canvas.height(); ++y) {
    std::string& row = rows.emplace_back();
    for (int x = 0; x < canvas.width(); ++x) {
      const auto* found = std::ranges::find(LETTERS, canvas.pixels().row(y)[x], &Letter::pixel);
      row += found == std::end(LETTERS) ? '?' : found->letter;
    }
  }
  return rows;
}

// Design units are pixels here, from the lower left corner.
inline Affine upright(const Canvas& canvas) {
  return {1, 0, 0, -1, 0, static_cast<float>(canvas.height())};
}

inline Drawing draw(Node* node, int width, int height) {
  Canvas canvas(width, height);
  node->visit(&canvas, upright(canvas));
  return read(canvas);
}

}  // namespace engine
