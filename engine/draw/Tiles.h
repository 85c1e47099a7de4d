#pragma once

#include <map>
#include <span>
#include <vector>

#include "engine/draw/Sketch.h"
#include "engine/draw/Texture.h"

namespace engine {

class Workers;

// The pixels of a sketch, and of the next one: only tiles that look different are drawn again. What a tile
// looked like is remembered as a fingerprint of all strokes that touch it.
//
// Where only the upper strokes change, as those of guests on a floor, the lower ones are kept as a picture:
// the tile's ground. Pictures that rest above them are kept as they were scaled or turned.
class Tiles {
 public:
  Tiles(int width, int height, Workers* workers);

  void expectChange() { m_isStale = true; }
  const Pixels& show(const Sketch& sketch);
  std::span<const Area> changes() const { return m_changes; }

 private:
  static constexpr int SIDE = 64;

  struct Ground {
    Fingerprint look;
    int end = 0;  // the first stroke of the sketch that isn't in it; 0 if there is no such ground
  };

  static Run tilesOf(Run pixels) { return {pixels.left / SIDE, (pixels.right + SIDE - 1) / SIDE}; }
  std::size_t at(int column, int row) const { return static_cast<std::size_t>(row) * m_columns + column; }
  void look(const Sketch& sketch);
  void findChanges();
  void draw(const Sketch& sketch, const Area& part);
  // Reads the pictures that are seen for the first time.
  void readPictures(const Sketch& sketch) const;
  // Makes what `m_drawn` points to.
  void keepPictures(const Sketch& sketch);
  bool willBeDrawn(const Area& area) const;
  void share(std::size_t count, const std::function<void(std::size_t)>& part) const;

  Pixels m_pixels;
  int m_columns;
  int m_rows;
  Workers* m_workers;
  bool m_isStale = false;
  std::vector<Fingerprint> m_shown;  // by tile, row by row
  std::vector<Fingerprint> m_looks;  // what the sketch asks for
  std::vector<Ground> m_kept;        // whose pictures are in `m_grounds`
  std::vector<Ground> m_resting;     // all below the first stroke that the last sketch didn't have
  Pixels m_grounds;
  std::vector<std::vector<int>> m_strokes;     // those that touch a row of tiles
  std::vector<std::uint64_t> m_known;          // the looks of the last sketch's strokes, sorted
  std::vector<int> m_above;                    // strokes that rest above some that don't
  std::map<std::uint64_t, Pixels> m_pictures;  // what such strokes draw, by their look
  std::vector<const Pixels*> m_drawn;          // the same by stroke, where there is one
  std::vector<Area> m_changes;
};

}  // namespace engine
