#pragma once

#include <span>
#include <vector>

#include "engine/draw/Sketch.h"
#include "engine/draw/Texture.h"

namespace engine {

class Workers;

// The pixels of a sketch, and of the next one: only tiles that look different are drawn again. What a tile
// looked like is remembered as a fingerprint of all shapes that touch it.
class Tiles {
 public:
  Tiles(int width, int height, Workers* workers);

  void expectChange() { m_isStale = true; }
  const Pixels& show(const Sketch& sketch);
  std::span<const Area> changes() const { return m_changes; }

 private:
  static constexpr int SIDE = 64;

  static Run tilesOf(Run pixels) { return {pixels.left / SIDE, (pixels.right + SIDE - 1) / SIDE}; }
  std::size_t at(int column, int row) const { return static_cast<std::size_t>(row) * m_columns + column; }
  void look(const Sketch& sketch);
  void findChanges();
  // Reads the pictures that are seen for the first time.
  void readPictures(const Sketch& sketch) const;
  bool willBeDrawn(const Area& area) const;
  void share(std::size_t count, const std::function<void(std::size_t)>& part) const;

  Pixels m_pixels;
  int m_columns;
  int m_rows;
  Workers* m_workers;
  bool m_isStale = false;
  std::vector<Fingerprint> m_shown;  // by tile, row by row
  std::vector<Fingerprint> m_looks;  // what the sketch asks for
  std::vector<Area> m_changes;
};

}  // namespace engine
