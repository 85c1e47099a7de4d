#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Texture.h"

namespace engine {

// The font of all texts, Hangul and Latin, at any size. A second one has the letters that it lacks, such as
// é in a player's name.
//
// Measuring adds up widths that are remembered for each character and touches no pixel, so texts may change
// thousands of times a second while nobody looks. Without the font, texts keep a plausible size and show
// nothing.
class Fonts {
 public:
  Fonts();
  ~Fonts();
  Fonts(const Fonts&) = delete;
  Fonts& operator=(const Fonts&) = delete;

  struct Line {
    std::string_view text;
    float width;
  };
  // Breaks at "\n". With a `wrapWidth` above 0 also between words, and inside a word that fills more than a
  // line: between Hangul syllables if it has any, else anywhere. `even` lines of a paragraph are about as
  // long as each other, so that no word stands alone in the last one.
  std::vector<Line> breakLines(std::string_view text, float fontSize, float wrapWidth = 0, bool even = false);
  float lineHeight(float fontSize);

  // The lines in white, one below the other. `pixelSize` is the font size in pixels; `lean` places short
  // lines: 0 left, 0.5 in the middle, 1 right. None without a font or without a visible character.
  Ref<Texture> draw(std::span<const Line> lines, float pixelSize, float lean);

 private:
  struct Face;    // a font at one size
  struct Family;  // and at all sizes
  // Characters of a line that one font draws.
  struct Run {
    Family* family;
    std::string text;
    float width;  // in parts of the font size
  };

  bool open();
  float advance(char32_t character);
  // Takes off the paragraph what fits into a line; widths in parts of the font size.
  Line takeLine(std::string_view& paragraph, float limit);
  // The narrowest limit with which the paragraph has as few lines as with this one, and breaks no other word.
  float evenLimit(std::string_view paragraph, float limit);
  Family& familyOf(char32_t character);
  std::vector<Run> runsOf(std::string_view line);

  bool m_searched = false;
  std::unique_ptr<Family> m_main;
  std::unique_ptr<Family> m_spare;
  float m_lineHeight = 1.15F;     // like the widths below, in parts of the font size
  std::vector<float> m_advances;  // by character; below 0: not asked for yet
};

}  // namespace engine
