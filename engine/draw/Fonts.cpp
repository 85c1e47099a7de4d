/*
 * Measures, breaks and draws text with a main font and a spare one. Public calls go through
 * `open`, which looks for the fonts once, at the first need; the private helpers rely on that.
 * Measuring uses a large ruler font and remembers each width as a part of the font size, so one
 * number serves every size. `breakLines` cuts text into lines by these widths, and `draw` splits
 * the lines into runs of one font, renders them and copies them into one texture.
 */
#include "engine/draw/Fonts.h"

#include <SDL_ttf.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <limits>
#include <memory>
#include <utility>

#include "engine/system/Log.h"

namespace engine {

namespace {

struct FontFile {
  const char* name;
  const char* package;
};
constexpr FontFile MAIN{"NanumSquareRoundB.ttf", "fonts-nanum"};
constexpr FontFile SPARE{"DejaVuSans.ttf", "fonts-dejavu-core"};
// Large, so that widths rounded to whole pixels are still exact to a thousandth of the font size.
constexpr int RULER_SIZE = 1000;
constexpr char32_t UNKNOWN = 0xFFFD;

// Folders are searched in this order, so a font in the user's home wins over one of the system.
// The result is empty if there is none.
std::string findFont(std::string_view name) {
  namespace fs = std::filesystem;
  std::vector<fs::path> folders;
  if (const char* home = std::getenv("HOME")) {
    folders.emplace_back(fs::path(home) / ".local/share/fonts");
    folders.emplace_back(fs::path(home) / ".fonts");
  }
  folders.emplace_back("/usr/local/share/fonts");
  folders.emplace_back("/usr/share/fonts");
  for (const fs::path& folder : folders) {
    std::error_code error;
    // A folder that doesn't exist sets `error` instead of throwing, and the search goes on with
    // the next.
    fs::recursive_directory_iterator entry(folder, fs::directory_options::skip_permission_denied, error);
    for (; !error && entry != fs::recursive_directory_iterator(); entry.increment(error)) {
      if (entry->path().filename() == name) return entry->path();
    }
  }
  return {};
}

// Takes the next character off the text. Bytes that are no UTF-8 count as one unknown character each; so does
// everything beyond the first 65536 characters, of which the font has none.
char32_t takeCharacter(std::string_view& text) {
  // The text must not be empty.
  const auto lead = static_cast<unsigned char>(text.front());
  const std::size_t length = lead < 0x80                   ? 1
                             : lead >= 0xC2 && lead < 0xE0 ? 2
                             : lead >= 0xE0 && lead < 0xF0 ? 3
                                                           : 4;
  // Keeps the payload bits of the lead byte. For é, the bytes C3 A9, that is 0xC3 & 0x1F = 3, and
  // then 3 << 6 | 0x29 = 0xE9.
  char32_t character = length == 1 ? lead : lead & (0xFF >> (length + 1));
  const bool isLead = lead < 0x80 || (lead >= 0xC2 && lead < 0xF5);
  for (std::size_t i = 1; i < length; ++i) {
    if (!isLead || i >= text.size() || (text[i] & 0xC0) != 0x80) {
      // Only one byte goes, so that a character which starts right behind a broken one is still
      // found.
      text.remove_prefix(1);
      return UNKNOWN;
    }
    character = character << 6 | (text[i] & 0x3F);
  }
  text.remove_prefix(length);
  // Results stay below 0x10000, the size of `m_advances`, which `advance` indexes without a check.
  return character > 0xFFFF ? UNKNOWN : character;
}

bool isHangul(char32_t character) {
  // Whole syllables, then single letters.
  return (character >= 0xAC00 && character <= 0xD7A3) || (character >= 0x3131 && character <= 0x318E);
}

std::string_view withoutSpacesBehind(std::string_view text) {
  // With nothing but spaces, `npos` + 1 wraps to 0 and the result is empty.
  return text.substr(0, text.find_last_not_of(' ') + 1);
}

// Copies what the font library drew, as white of the same strength. What stands out above or below is cut.
void copyStrength(const SDL_Surface& from, Pixels& to, int left, int top) {
  // Only the top is cut on its low side; `left` must be 0 or more.
  const int width = std::min(from.w, to.width - left);
  const int height = std::min(from.h, to.height - top);
  // A negative `top` skips the rows that stand out above. Rows are found by the pitch in bytes,
  // which may be more than the width takes.
  for (int y = std::max(0, -top); y < height; ++y) {
    const auto* source = reinterpret_cast<const std::uint32_t*>(static_cast<const char*>(from.pixels) +
                                                                std::ptrdiff_t{from.pitch} * y);
    std::uint32_t* target = to.row(top + y) + left;
    // Lines may overlap by a descender.
    for (int x = 0; x < width; ++x) target[x] = std::max(target[x], (source[x] >> 24) * 0x01010101U);
  }
}

}  // namespace

// Owns one open font. `font` is null if it couldn't be opened, so users must check it.
struct Fonts::Face {
  Face(const std::string& path, int pixels, int hinting)
      : font(TTF_OpenFontDPI(path.c_str(), pixels, 72, 72)) {
    if (!font) return;
    TTF_SetFontHinting(font, hinting);
    // Widths are summed character by character, so kerning would make drawn text differ from
    // measured text.
    TTF_SetFontKerning(font, 0);
  }
  ~Face() {
    if (font) TTF_CloseFont(font);
  }
  Face(const Face&) = delete;
  Face& operator=(const Face&) = delete;

  TTF_Font* font;
};

// The order of the members matters: `ruler` and `pen` are opened with `path`, which must be there
// before them.
struct Fonts::Family {
  explicit Family(const FontFile& file)
      : path(findFont(file.name)), ruler(path, RULER_SIZE, TTF_HINTING_NONE) {
    if (ruler.font) return;
    log("[Fonts] Some texts can't be shown: %s",
        path.empty()
            ? (std::string("no ") + file.name + " in the font folders (package " + file.package + ")").c_str()
            : TTF_GetError());
  }

  bool has(char32_t character) const { return ruler.font && TTF_GlyphIsProvided32(ruler.font, character); }
  // Good until the next size is asked for. With a file open for each, whoever pulls at the window's edge
  // would run out of files. One point at a resolution of 72 is one pixel; the resolution gives sizes between
  // whole points.
  TTF_Font* sized(float pixelSize) {
    // The pen has a size of 1 point, so 13.5 pixels are a resolution of 13.5 * 72 = 972. The size
    // is set again only when this number changes.
    const unsigned resolution = std::max(1L, std::lround(pixelSize * 72));
    if (pen.font && std::exchange(penResolution, resolution) != resolution)
      TTF_SetFontSizeDPI(pen.font, 1, resolution, resolution);
    return pen.font;
  }

  std::string path;
  Face ruler;  // for measuring only
  // This hinting lets widths grow evenly with the size, as they were measured.
  Face pen{path, 1, TTF_HINTING_LIGHT_SUBPIXEL};
  unsigned penResolution = 72;
};

Fonts::Fonts() = default;

Fonts::~Fonts() {
  // The fonts must be closed before the library quits; left to the members' own destructors, they
  // would be closed after it.
  m_main = nullptr;
  m_spare = nullptr;
  if (m_searched) TTF_Quit();
}

bool Fonts::open() {
  // After the first call `m_main` and `m_spare` are set, even if no font was found. The answer is
  // whether the main one can be used.
  if (m_searched) return m_main->ruler.font;
  m_searched = true;
  m_advances.assign(0x10000, -1);
  TTF_Init();
  m_main = std::make_unique<Family>(MAIN);
  m_spare = std::make_unique<Family>(SPARE);
  if (!m_main->ruler.font) return false;
  // Without a font, the default from the header stays.
  m_lineHeight = static_cast<float>(TTF_FontHeight(m_main->ruler.font)) / RULER_SIZE;
  return true;
}

float Fonts::advance(char32_t character) {
  // `open` must have run, since it gives the table its size.
  float& known = m_advances[character];
  if (known >= 0) return known;
  int width = RULER_SIZE / 2;
  if (character < ' ') {
    width = 0;
  } else if (m_main->ruler.font) {
    TTF_GlyphMetrics32(familyOf(character).ruler.font, character, nullptr, nullptr, nullptr, nullptr, &width);
  }
  return known = static_cast<float>(width) / RULER_SIZE;
}

// What neither has is a box of the main one.
Fonts::Family& Fonts::familyOf(char32_t character) {
  // ASCII goes to the main font without a lookup. The spare one is chosen only if it has the
  // character, so its ruler is open then.
  return character < 0x80 || m_main->has(character) || !m_spare->has(character) ? *m_main : *m_spare;
}

std::vector<Fonts::Run> Fonts::runsOf(std::string_view line) {
  std::vector<Run> runs;
  for (std::string_view rest = line; !rest.empty();) {
    const std::string_view from = rest;
    const char32_t character = takeCharacter(rest);
    Family& family = familyOf(character);
    if (runs.empty() || runs.back().family != &family) runs.push_back({&family, "", 0});
    // The bytes that `takeCharacter` took off, copied as they are.
    runs.back().text += from.substr(0, from.size() - rest.size());
    runs.back().width += advance(character);
  }
  return runs;
}

float Fonts::lineHeight(float fontSize) {
  open();
  return m_lineHeight * fontSize;
}

std::vector<Fonts::Line> Fonts::breakLines(std::string_view text, float fontSize, float wrapWidth,
                                           bool even) {
  open();
  const bool wraps = wrapWidth > 0 && fontSize > 0;
  // In parts of the font size, like the widths: 200 at a font size of 20 is a limit of 10.
  const float limit = wraps ? wrapWidth / fontSize : std::numeric_limits<float>::infinity();
  std::vector<Line> lines;
  for (bool more = true; more;) {
    const std::size_t end = text.find('\n');
    more = end != std::string_view::npos;
    std::string_view paragraph = text.substr(0, end);
    const float most = even && wraps ? evenLimit(paragraph, limit) : limit;
    // Runs at least once, so an empty paragraph makes an empty line, and "a\n" makes two lines.
    // Their texts point into the caller's text, which must outlive them.
    do {
      lines.push_back(takeLine(paragraph, most));
      lines.back().width *= fontSize;
    } while (!paragraph.empty());
    if (more) text.remove_prefix(end + 1);
  }
  return lines;
}

float Fonts::evenLimit(std::string_view paragraph, float limit) {
  const auto countLines = [&](float width) {
    int count = 0;
    std::string_view rest = paragraph;
    do {
      takeLine(rest, width);
      ++count;
    } while (!rest.empty());
    return count;
  };
  const int lines = countLines(limit);
  if (lines == 1) return limit;

  // The widest word is the lower bound, as anything narrower would break it. If it exceeds the
  // limit already, the search below doesn't start.
  float tooNarrow = 0;
  float word = 0;
  for (std::string_view rest = paragraph; !rest.empty();) {
    const char32_t character = takeCharacter(rest);
    word = character == ' ' ? 0 : word + advance(character);
    tooNarrow = std::max(tooNarrow, word);
  }
  constexpr float precision = 0.2F;
  // Halves the gap while `limit` keeps the number of lines. Between 4 and 10 it tries 7; if that
  // takes more lines, 8.5 is next. The limit must be finite, or this would not end.
  while (limit - tooNarrow > precision) {
    const float width = (limit + tooNarrow) / 2;
    (countLines(width) > lines ? tooNarrow : limit) = width;
  }
  return limit;
}

Fonts::Line Fonts::takeLine(std::string_view& paragraph, float limit) {
  // Where the line may end, if it has to: behind `length` bytes.
  struct Break {
    std::size_t length = 0;
    float width = 0;
  };
  // The last place of each kind that was passed. `here` lies before the character in hand, as its
  // length moves on only at the end of each round.
  Break word;
  Break syllable;
  Break here;
  float wordWidth = 0;  // without the spaces behind the last word
  char32_t before = 0;
  for (std::string_view rest = paragraph; !rest.empty(); here.length = paragraph.size() - rest.size()) {
    const char32_t character = takeCharacter(rest);
    // A word may start here; the width is that of the line without the spaces before it. Spaces at
    // the start of a line give no break.
    if (before == ' ' && character != ' ' && wordWidth > 0) word = {here.length, wordWidth};
    if (isHangul(before) && isHangul(character)) syllable = here;
    const float width = here.width + advance(character);
    // Spaces never overflow, and at least one character is taken, so callers' loops come to an
    // end. With widths of 0.5 and a limit of 2, "ab cd" overflows at "d": three bytes go, the line
    // is "ab" with a width of 1, and "cd" stays.
    if (character != ' ' && width > limit && here.length > 0) {
      const Break end = word.length ? word : syllable.length ? syllable : here;
      const std::string_view line = paragraph.substr(0, end.length);
      paragraph.remove_prefix(end.length);
      return {withoutSpacesBehind(line), end.width};
    }
    here.width = width;
    if (character != ' ') wordWidth = width;
    before = character;
  }
  // All the rest fits, and the paragraph is left empty.
  return {std::exchange(paragraph, {}), here.width};
}

Ref<Texture> Fonts::draw(std::span<const Line> lines, float pixelSize, float lean) {
  TTF_Font* main = open() ? m_main->sized(pixelSize) : nullptr;
  if (!main) return nullptr;

  struct Piece {
    std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface;
    std::size_t line;
    int left;
    int top;  // brings all pieces onto one base line
  };
  std::vector<Piece> pieces;
  std::vector<int> widths(lines.size());
  // All lines are rendered before any is copied, because placing a short line takes the width of
  // the longest.
  for (std::size_t i = 0; i < lines.size(); ++i) {
    float left = 0;
    for (const Run& run : runsOf(lines[i].text)) {
      // `main` stays good meanwhile, as the same size is asked for each time.
      TTF_Font* font = run.family->sized(pixelSize);
      SDL_Surface* surface = TTF_RenderUTF8_Blended(font, run.text.c_str(), {255, 255, 255, 255});
      if (surface) {
        // Only the place is rounded, not the running sum, so errors don't add up along the line.
        const auto start = static_cast<int>(std::lround(left));
        widths[i] = start + surface->w;
        pieces.push_back(
            {{surface, &SDL_FreeSurface}, i, start, TTF_FontAscent(main) - TTF_FontAscent(font)});
      }
      left += run.width * pixelSize;
    }
  }
  // `max` of an empty range is undefined.
  const int width = lines.empty() ? 0 : std::ranges::max(widths);
  if (width == 0) return nullptr;

  const float lineHeight = m_lineHeight * pixelSize;
  const int height = static_cast<int>(std::ceil(lineHeight * static_cast<float>(lines.size())));
  Pixels pixels{width, height, std::vector<std::uint32_t>(static_cast<std::size_t>(width) * height)};
  for (const Piece& piece : pieces) {
    // With a width of 100, a line of 60 and a lean of 0.5, the line starts at 20.
    const auto left = static_cast<int>(lean * static_cast<float>(width - widths[piece.line]));
    copyStrength(*piece.surface, pixels, left + piece.left,
                 static_cast<int>(lineHeight * static_cast<float>(piece.line)) + piece.top);
  }
  return make<Texture>(std::move(pixels));
}

}  // namespace engine
