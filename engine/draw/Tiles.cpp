#include "engine/draw/Tiles.h"

#include <map>

#include "engine/draw/Brush.h"
#include "engine/system/Workers.h"

namespace engine {

Tiles::Tiles(int width, int height, Workers* workers)
    : m_pixels{width, height, std::vector<std::uint32_t>(static_cast<std::size_t>(width) * height)},
      m_columns(tilesOf({0, width}).right),
      m_rows(tilesOf({0, height}).right),
      m_workers(workers),
      m_looks(static_cast<std::size_t>(m_columns) * m_rows) {
  look({});
  m_shown = m_looks;
}

const Pixels& Tiles::show(const Sketch& sketch) {
  if (!std::exchange(m_isStale, false)) return m_pixels;
  look(sketch);
  findChanges();
  readPictures(sketch);
  share(m_changes.size(), [&](std::size_t i) { Brush(m_pixels, sketch).draw(m_changes[i]); });
  m_shown.swap(m_looks);
  return m_pixels;
}

void Tiles::look(const Sketch& sketch) {
  Fingerprint empty;
  empty.add(std::uint64_t{sketch.background});
  std::ranges::fill(m_looks, empty);
  for (std::size_t i = 0; i < sketch.strokes.size(); ++i) {
    const Run columns = tilesOf(sketch.strokes[i].area.columns);
    const Run rows = tilesOf(sketch.strokes[i].area.rows);
    const std::uint64_t stroke = sketch.looks[i].value();
    for (int row = rows.left; row < rows.right; ++row) {
      for (int column = columns.left; column < columns.right; ++column) m_looks[at(column, row)].add(stroke);
    }
  }
}

// Tiles side by side are drawn together, but not so many that a core would have nothing to do.
void Tiles::findChanges() {
  constexpr int most = 8;
  m_changes.clear();
  for (int row = 0; row < m_rows; ++row) {
    const Run rows{row * SIDE, std::min((row + 1) * SIDE, m_pixels.height)};
    for (int column = 0; column < m_columns; ++column) {
      const int first = column;
      while (column < m_columns && column - first < most &&
             m_looks[at(column, row)] != m_shown[at(column, row)])
        ++column;
      if (column == first) continue;
      m_changes.push_back({{first * SIDE, std::min(column * SIDE, m_pixels.width)}, rows});
      --column;
    }
  }
}

void Tiles::readPictures(const Sketch& sketch) const {
  std::map<const Texture*, int> missing;
  for (const Stroke& stroke : sketch.strokes) {
    const auto& [texture, halvings, columns, rows, place] = stroke.texels;
    if (!texture || texture->isReady(halvings) || !willBeDrawn(stroke.area)) continue;
    int& most = missing[texture];
    most = std::max(most, halvings);
  }
  const std::vector<std::pair<const Texture*, int>> each(missing.begin(), missing.end());
  share(each.size(), [&](std::size_t i) { each[i].first->shrunk(each[i].second); });
}

bool Tiles::willBeDrawn(const Area& area) const {
  return std::ranges::any_of(m_changes, [&](const Area& change) { return !common(area, change).isEmpty(); });
}

void Tiles::share(std::size_t count, const std::function<void(std::size_t)>& part) const {
  if (m_workers) return m_workers->share(count, part);
  for (std::size_t i = 0; i < count; ++i) part(i);
}

}  // namespace engine
