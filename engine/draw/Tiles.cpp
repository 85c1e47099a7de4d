/*
 * Draws again only those tiles of a canvas whose look has changed. show() folds the strokes over
 * each tile into a fingerprint and compares it with the one last shown; changed tiles side by side
 * become areas, which are shared out for drawing. Two things are kept between frames: a tile's
 * ground, which is its pixels below the first new stroke, and pictures of scaled or turned strokes
 * that lie above new ones. Textures must be read before either is drawn, and m_shown takes the new
 * looks only at the end.
 */
#include "engine/draw/Tiles.h"

#include <map>

#include "engine/draw/Brush.h"
#include "engine/system/Workers.h"

namespace engine {

namespace {

void copy(const Pixels& from, Pixels& to, const Area& part) {
  for (int y = part.rows.left; y < part.rows.right; ++y)
    std::copy_n(from.row(y) + part.columns.left, part.columns.length(), to.row(y) + part.columns.left);
}

void fill(Pixels& pixels, const Area& part, std::uint32_t color) {
  for (int y = part.rows.left; y < part.rows.right; ++y)
    std::fill_n(pixels.row(y) + part.columns.left, part.columns.length(), color);
}

}  // namespace

Tiles::Tiles(int width, int height, Workers* workers)
    : m_pixels{width, height, std::vector<std::uint32_t>(static_cast<std::size_t>(width) * height)},
      m_columns(tilesOf({0, width}).right),
      m_rows(tilesOf({0, height}).right),
      m_workers(workers),
      m_looks(static_cast<std::size_t>(m_columns) * m_rows),
      m_kept(m_looks.size()),
      m_strokes(m_rows) {
  // The pixels begin as zeros, just what a sketch without strokes shows on background 0, so tiles
  // that look like that aren't drawn in the first frame.
  look({});
  m_shown = m_looks;
}

const Pixels& Tiles::show(const Sketch& sketch) {
  if (!std::exchange(m_isStale, false)) return m_pixels;
  // A ground holds only strokes known from the frame before, so the first frame gets by without
  // this second canvas.
  if (!m_known.empty() && m_grounds.data.empty()) m_grounds = m_pixels;
  look(sketch);
  findChanges();
  readPictures(sketch);
  keepPictures(sketch);
  share(m_changes.size(), [&](std::size_t i) { draw(sketch, m_changes[i]); });
  m_shown.swap(m_looks);
  return m_pixels;
}

void Tiles::look(const Sketch& sketch) {
  Fingerprint empty;
  empty.add(std::uint64_t{sketch.background});
  std::ranges::fill(m_looks, empty);
  for (Ground& kept : m_kept) kept.end = 0;
  constexpr int unknown = -1;
  m_resting.assign(m_looks.size(), {empty, unknown});
  for (std::vector<int>& strokes : m_strokes) strokes.clear();
  m_above.clear();
  for (int i = 0; i < std::ssize(sketch.strokes); ++i) {
    const Run columns = tilesOf(sketch.strokes[i].area.columns);
    const Run rows = tilesOf(sketch.strokes[i].area.rows);
    const std::uint64_t stroke = sketch.looks[i].value();
    const bool isNew = !std::ranges::binary_search(m_known, stroke);
    bool isAbove = false;
    for (int row = rows.left; row < rows.right; ++row) {
      m_strokes[row].push_back(i);
      for (int column = columns.left; column < columns.right; ++column) {
        // The first new stroke over a tile marks what lies beneath as resting. With nothing
        // beneath, the end is 0 and nothing will be kept.
        const std::size_t tile = at(column, row);
        if (isNew && m_resting[tile].end == unknown)
          m_resting[tile] = {m_looks[tile], m_looks[tile] == empty ? 0 : i};
        isAbove = isAbove || m_resting[tile].end != unknown;
        m_looks[tile].add(stroke);
        // The ground holds the tile up to this stroke, so drawing can begin with the next.
        if (m_looks[tile] == m_kept[tile].look) m_kept[tile].end = i + 1;
      }
    }
    // These haven't changed, but are drawn again because something beneath them did, so their
    // pixels are worth keeping.
    if (isAbove && !isNew) m_above.push_back(i);
  }
  m_known.clear();
  for (const Fingerprint look : sketch.looks) m_known.push_back(look.value());
  std::ranges::sort(m_known);
}

// Tiles side by side are drawn together, but not so many that a core would have nothing to do.
void Tiles::findChanges() {
  constexpr int most = 512 / SIDE;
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
      // Makes up for the loop's own step: with tiles 2 to 4 changed, column is 5 here, goes back
      // to 4 and then on to 5.
      --column;
    }
  }
}

// Each tile from its ground upward.
void Tiles::draw(const Sketch& sketch, const Area& part) {
  // Parts that are drawn at the same time share no tile, so each writes to m_pixels, m_grounds and
  // m_kept where no other does.
  const int row = part.rows.left / SIDE;
  const Run columns = tilesOf(part.columns);
  const auto areaOf = [&](Run tiles) {
    return common(part, {{tiles.left * SIDE, tiles.right * SIDE}, part.rows});
  };
  for (int column = columns.left; column < columns.right; ++column) {
    const Area tile = areaOf({column, column + 1});
    m_kept[at(column, row)].end > 0 ? copy(m_grounds, m_pixels, tile)
                                    : fill(m_pixels, tile, sketch.background);
  }

  Brush brush(m_pixels, sketch);
  for (const int i : m_strokes[row]) {
    const Stroke& stroke = sketch.strokes[i];
    const Run touched = common(tilesOf(stroke.area.columns), columns);
    // What rests is kept before the first stroke that doesn't.
    for (int column = touched.left; column < touched.right; ++column) {
      Ground& kept = m_kept[at(column, row)];
      const Ground& resting = m_resting[at(column, row)];
      // Say strokes 0, 1 and 5 cover a tile and 5 is new: when 5 comes, the tile shows 0 and 1 and
      // is copied. If the ground has that look already, its end is 2, which is below 5, and only
      // comparing the looks saves the copy.
      if (i != resting.end || i <= kept.end || kept.look == resting.look) continue;
      copy(m_pixels, m_grounds, areaOf({column, column + 1}));
      kept = resting;
    }
    // Tiles side by side are drawn in one go, without those whose ground has the stroke.
    int first = touched.left;
    // One step past the end closes the last group. With tiles 3 to 6 touched and the stroke
    // already in the ground of 5, this draws 3 and 4 together, then 6.
    for (int column = first; column <= touched.right; ++column) {
      if (column < touched.right && i >= m_kept[at(column, row)].end) continue;
      const Area area = common(stroke.area, areaOf({first, column}));
      first = column + 1;
      if (area.isEmpty()) continue;
      m_drawn[i] ? brush.draw(stroke, *m_drawn[i], area) : brush.draw(stroke, area);
    }
  }
}

void Tiles::readPictures(const Sketch& sketch) const {
  std::map<const Texture*, int> missing;
  for (const Stroke& stroke : sketch.strokes) {
    const auto& [texture, halvings, columns, rows, place] = stroke.texels;
    if (!texture || texture->isReady(halvings) || !willBeDrawn(stroke.area)) continue;
    // One entry a texture, with the deepest level needed, which brings those before it. shrunk()
    // has no lock, so no two threads may be given the same texture.
    int& most = missing[texture];
    most = std::max(most, halvings);
  }
  const std::vector<std::pair<const Texture*, int>> each(missing.begin(), missing.end());
  share(each.size(), [&](std::size_t i) { each[i].first->shrunk(each[i].second); });
}

// Not the largest ones, of which little is drawn at a time.
void Tiles::keepPictures(const Sketch& sketch) {
  constexpr int most = 512 * 512;  // pixels
  std::map<std::uint64_t, Pixels> before;
  // Pictures that no stroke takes over from here are freed when this method ends.
  before.swap(m_pictures);
  m_drawn.assign(sketch.strokes.size(), nullptr);
  std::vector<std::pair<int, Pixels*>> missing;
  for (const int i : m_above) {
    const Stroke& stroke = sketch.strokes[i];
    if (stroke.way != Stroke::Way::Stretch && stroke.way != Stroke::Way::Turn) continue;
    const int width = stroke.area.columns.length();
    const int height = stroke.area.rows.length();
    // 600 by 400 is kept, 600 by 500 isn't: its m_drawn stays null, and draw() draws the stroke
    // itself.
    if (width * height > most) continue;
    const std::uint64_t look = sketch.looks[i].value();
    const auto [picture, isFirst] = m_pictures.try_emplace(look);
    // Strokes with the same look share one picture. Its address stays good while the map grows.
    m_drawn[i] = &picture->second;
    if (!isFirst) continue;
    if (const auto kept = before.find(look); kept != before.end()) {
      picture->second = std::move(kept->second);
    } else {
      picture->second = {width, height, std::vector<std::uint32_t>(static_cast<std::size_t>(width) * height)};
      missing.emplace_back(i, &picture->second);
    }
  }
  share(missing.size(), [&](std::size_t i) {
    const auto& [index, picture] = missing[i];
    Stroke stroke = sketch.strokes[index];
    // Only this copy loses its clip, so the picture holds the whole area; the sketch's stroke
    // still has it in draw().
    stroke.clip = -1;
    Brush(*picture, sketch, stroke.area.columns.left, stroke.area.rows.left).draw(stroke, stroke.area);
  });
}

bool Tiles::willBeDrawn(const Area& area) const {
  return std::ranges::any_of(m_changes, [&](const Area& change) { return !common(area, change).isEmpty(); });
}

void Tiles::share(std::size_t count, const std::function<void(std::size_t)>& part) const {
  // show() goes on as if each step were finished when this returns, so all parts must be done by
  // then.
  if (m_workers) return m_workers->share(count, part);
  for (std::size_t i = 0; i < count; ++i) part(i);
}

}  // namespace engine
