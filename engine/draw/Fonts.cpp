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

constexpr std::string_view FONT_FILE = "NanumSquareRoundB.ttf";
constexpr int RULER_SIZE = 1000;
constexpr char32_t UNKNOWN = 0xFFFD;

std::string findFont() {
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
    fs::recursive_directory_iterator entry(folder, fs::directory_options::skip_permission_denied, error);
    for (; !error && entry != fs::recursive_directory_iterator(); entry.increment(error)) {
      if (entry->path().filename() == FONT_FILE) return entry->path();
    }
  }
  return {};
}

// Takes the next character off the text. Bytes that are no UTF-8 count as one unknown character each; so does
// everything beyond the first 65536 characters, of which the font has none.
char32_t takeCharacter(std::string_view& text) {
  const auto lead = static_cast<unsigned char>(text.front());
  const std::size_t length = lead < 0x80                   ? 1
                             : lead >= 0xC2 && lead < 0xE0 ? 2
                             : lead >= 0xE0 && lead < 0xF0 ? 3
                                                           : 4;
  char32_t character = length == 1 ? lead : lead & (0xFF >> (length + 1));
  const bool isLead = lead < 0x80 || (lead >= 0xC2 && lead < 0xF5);
  for (std::size_t i = 1; i < length; ++i) {
    if (!isLead || i >= text.size() || (text[i] & 0xC0) != 0x80) {
      text.remove_prefix(1);
      return UNKNOWN;
    }
    character = character << 6 | (text[i] & 0x3F);
  }
  text.remove_prefix(length);
  return character > 0xFFFF ? UNKNOWN : character;
}

bool isHangul(char32_t character) {
  return (character >= 0xAC00 && character <= 0xD7A3) || (character >= 0x3131 && character <= 0x318E);
}

std::string_view withoutSpacesBehind(std::string_view text) {
  return text.substr(0, text.find_last_not_of(' ') + 1);
}

// Copies what the font library drew, as white of the same strength.
void copyStrength(const SDL_Surface& from, Pixels& to, int left, int top) {
  const int width = std::min(from.w, to.width - left);
  const int height = std::min(from.h, to.height - top);
  for (int y = 0; y < height; ++y) {
    const auto* source = reinterpret_cast<const std::uint32_t*>(static_cast<const char*>(from.pixels) +
                                                                std::ptrdiff_t{from.pitch} * y);
    std::uint32_t* target = to.row(top + y) + left;
    // Lines may overlap by a descender.
    for (int x = 0; x < width; ++x) target[x] = std::max(target[x], (source[x] >> 24) * 0x01010101U);
  }
}

}  // namespace

struct Fonts::Face {
  // One point at a resolution of 72 is one pixel; the resolution gives sizes between whole points.
  Face(const std::string& path, int points, int resolution, int hinting)
      : font(TTF_OpenFontDPI(path.c_str(), points, static_cast<unsigned>(resolution),
                             static_cast<unsigned>(resolution))) {
    if (!font) return;
    TTF_SetFontHinting(font, hinting);
    TTF_SetFontKerning(font, 0);
  }
  ~Face() {
    if (font) TTF_CloseFont(font);
  }
  Face(const Face&) = delete;
  Face& operator=(const Face&) = delete;

  TTF_Font* font;
};

Fonts::Fonts() = default;

Fonts::~Fonts() {
  m_sizes.clear();
  m_ruler = nullptr;
  if (m_searched) TTF_Quit();
}

bool Fonts::open() {
  if (m_searched) return m_ruler->font;
  m_searched = true;
  m_advances.assign(0x10000, -1);
  TTF_Init();
  m_path = findFont();
  m_ruler = std::make_unique<Face>(m_path, RULER_SIZE, 72, TTF_HINTING_NONE);
  if (!m_ruler->font) {
    log("[Fonts] Texts can't be shown: %s",
        m_path.empty() ? "no NanumSquareRoundB.ttf in the font folders (package fonts-nanum)" : TTF_GetError());
    return false;
  }
  m_lineHeight = static_cast<float>(TTF_FontHeight(m_ruler->font)) / RULER_SIZE;
  return true;
}

float Fonts::advance(char32_t character) {
  float& known = m_advances[character];
  if (known >= 0) return known;
  int width = RULER_SIZE / 2;
  if (character < ' ') {
    width = 0;
  } else if (m_ruler->font) {
    TTF_GlyphMetrics32(m_ruler->font, character, nullptr, nullptr, nullptr, nullptr, &width);
  }
  return known = static_cast<float>(width) / RULER_SIZE;
}

float Fonts::lineHeight(float fontSize) {
  open();
  return m_lineHeight * fontSize;
}

std::vector<Fonts::Line> Fonts::breakLines(std::string_view text, float fontSize, float wrapWidth) {
  open();
  const bool wraps = wrapWidth > 0 && fontSize > 0;
  const float limit = wraps ? wrapWidth / fontSize : std::numeric_limits<float>::infinity();
  std::vector<Line> lines;
  for (bool more = true; more;) {
    const std::size_t end = text.find('\n');
    more = end != std::string_view::npos;
    std::string_view paragraph = text.substr(0, end);
    do {
      lines.push_back(takeLine(paragraph, limit));
      lines.back().width *= fontSize;
    } while (!paragraph.empty());
    if (more) text.remove_prefix(end + 1);
  }
  return lines;
}

Fonts::Line Fonts::takeLine(std::string_view& paragraph, float limit) {
  // Where the line may end, if it has to: behind `length` bytes.
  struct Break {
    std::size_t length = 0;
    float width = 0;
  };
  Break word;
  Break syllable;
  Break here;
  float wordWidth = 0;  // without the spaces behind the last word
  char32_t before = 0;
  for (std::string_view rest = paragraph; !rest.empty(); here.length = paragraph.size() - rest.size()) {
    const char32_t character = takeCharacter(rest);
    if (before == ' ' && character != ' ' && wordWidth > 0) word = {here.length, wordWidth};
    if (isHangul(before) && isHangul(character)) syllable = here;
    const float width = here.width + advance(character);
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
  return {std::exchange(paragraph, {}), here.width};
}

const Fonts::Face& Fonts::sized(float pixelSize) {
  const int resolution = std::max(1, static_cast<int>(std::lround(pixelSize * 72)));
  std::unique_ptr<Face>& face = m_sizes[resolution];
  // This hinting lets widths grow evenly with the size, as they were measured.
  if (!face) face = std::make_unique<Face>(m_path, 1, resolution, TTF_HINTING_LIGHT_SUBPIXEL);
  return *face;
}

Ref<Texture> Fonts::draw(std::span<const Line> lines, float pixelSize, float lean) {
  TTF_Font* font = open() ? sized(pixelSize).font : nullptr;
  if (!font) return nullptr;

  using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
  std::vector<Surface> drawn;
  int width = 0;
  for (const Line& line : lines) {
    SDL_Surface* surface = nullptr;
    if (!line.text.empty()) {
      surface = TTF_RenderUTF8_Blended(font, std::string(line.text).c_str(), {255, 255, 255, 255});
    }
    if (surface) width = std::max(width, surface->w);
    drawn.emplace_back(surface, &SDL_FreeSurface);
  }
  if (width == 0) return nullptr;

  const float lineHeight = m_lineHeight * pixelSize;
  const int height = static_cast<int>(std::ceil(lineHeight * static_cast<float>(lines.size())));
  Pixels pixels{width, height, std::vector<std::uint32_t>(static_cast<std::size_t>(width) * height)};
  for (std::size_t i = 0; i < drawn.size(); ++i) {
    if (!drawn[i]) continue;
    const auto left = static_cast<int>(lean * static_cast<float>(width - drawn[i]->w));
    copyStrength(*drawn[i], pixels, left, static_cast<int>(lineHeight * static_cast<float>(i)));
  }
  return make<Texture>(std::move(pixels));
}

}  // namespace engine
