/*
 * Takes UTF-8 apart one letter at a time, to measure a text, judge it or cut it down for display.
 * The public functions all rest on takeLetter, which shortens the view it is given by at least one
 * byte, so their loops come to an end. Bytes that form no letter come back as nullopt.
 */
#include "Classes/rules/Texts.h"

#include <optional>

namespace rules {
namespace {

constexpr std::size_t LONGEST_LETTER = 4;  // in bytes

// Takes the next letter off the text, or else one byte.
std::optional<char32_t> takeLetter(std::string_view& text) {
  const auto lead = static_cast<unsigned char>(text.front());
  const std::size_t size = lead < 0x80   ? 1
                           : lead < 0xC0 ? 0
                           : lead < 0xE0 ? 2
                           : lead < 0xF0 ? 3
                           : lead < 0xF8 ? 4
                                         : 0;
  // A single byte keeps all its bits, a longer lead loses those that tell its length: 0xC3 0xA9
  // gives 3, then 3 << 6 | 0x29 = 0xE9.
  char32_t letter = size < 2 ? lead : lead & (0x7F >> size);
  bool isLetter = size > 0 && size <= text.size();
  for (std::size_t i = 1; isLetter && i < size; ++i) {
    isLetter = (text[i] & 0xC0) == 0x80;
    letter = letter << 6 | (text[i] & 0x3F);
  }
  // There is one way to write each, and none for half a pair of UTF-16.
  constexpr char32_t least[] = {0, 0, 0x80, 0x800, 0x10000};
  const bool isHalf = letter >= 0xD800 && letter < 0xE000;
  // 0xC0 0xAF would come out as 0x2F, below the 0x80 where two bytes begin, and is refused.
  isLetter = isLetter && letter >= least[size] && letter <= 0x10FFFF && !isHalf;
  // After a broken lead just one byte goes, so a good letter right behind it is still found.
  text.remove_prefix(isLetter ? size : 1);
  return isLetter ? std::optional(letter) : std::nullopt;
}

bool isReadable(std::optional<char32_t> letter, const TextKind& kind) {
  if (!letter) return false;
  const bool isControl = *letter < ' ' || (*letter >= 0x7F && *letter < 0xA0);
  return !isControl || (kind.hasLines && *letter == '\n');
}

}  // namespace

std::ptrdiff_t lettersIn(std::string_view text) {
  std::ptrdiff_t count = 0;
  for (; !text.empty(); ++count) takeLetter(text);
  return count;
}

bool isTooLong(std::string_view text, const TextKind& kind) {
  // No letter takes more than four bytes, so a NAME of over 80 bytes is refused without counting.
  return text.size() > kind.longest * LONGEST_LETTER || lettersIn(text) > kind.longest;
}

bool isReadable(std::string_view text, const TextKind& kind) {
  while (!text.empty())
    if (!isReadable(takeLetter(text), kind)) return false;
  return true;
}

std::string readablePart(std::string_view text, const TextKind& kind) {
  std::string part;
  text = text.substr(0, kind.longest * LONGEST_LETTER);
  for (int letters = 0; letters < kind.longest && !text.empty();) {
    const std::string_view from = text;
    // What is skipped here doesn't use up any of the permitted length.
    if (!isReadable(takeLetter(text), kind)) continue;
    part += from.substr(0, from.size() - text.size());
    ++letters;
  }
  return part;
}

}  // namespace rules
