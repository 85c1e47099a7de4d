/*
 * Cuts, converts and measures texts, and finds the particle or article that suits a word. Words
 * come in as UTF-8; endingOf turns them into UTF-16, where a Hangul syllable is a single unit
 * whose final consonant can be computed. The getPostPosition methods pass their forms to particle,
 * which chooses by that ending. utf8_to_utf16 answers malformed input with an empty text, so such
 * a word gets no particle.
 */
#include <algorithm>
#include <array>
#include <cctype>
#include <cstdio>
#include <sstream>

#include "common/QtUtil.h"
#include "engine/Host.h"
#include "engine/system/Files.h"

// Appends to the list without clearing it. Empty pieces between delimiters are kept, but none
// follows a last delimiter: "a,,b" gives three pieces, "a," gives one and an empty text none.
void split(std::string_view text, char delimiter, std::vector<std::string>& list) {
  std::istringstream pieces{std::string(text)};
  for (std::string piece; std::getline(pieces, piece, delimiter);) list.push_back(piece);
}

std::vector<std::string> split(std::string_view text, char delimiter) {
  std::vector<std::string> list;
  split(text, delimiter, list);
  return list;
}

std::string itoa(int value) {
  return std::to_string(value);
}

std::string ltoa(long value) {
  return std::to_string(value);
}

std::string dtoa(double value) {
  std::array<char, 64> text{};
  // 20 digits with sign, point and exponent stay well below 64 characters. So many digits also
  // show how a double is stored: 0.1 becomes 0.10000000000000000555, while 5 stays "5".
  const int length = std::snprintf(text.data(), text.size(), "%.20g", value);
  return {text.data(), static_cast<std::size_t>(length)};
}

std::string ftoa(float value) {
  return dtoa(value);
}

namespace {

// How many bytes the character takes that starts with this one; 0 when none does.
int characterLength(unsigned char lead) {
  if (lead < 0x80) return 1;
  if ((lead & 0xE0) == 0xC0) return 2;
  if ((lead & 0xF0) == 0xE0) return 3;
  if ((lead & 0xF8) == 0xF0) return 4;
  // Bytes from 0x80 to 0xBF continue a character and can't start one.
  return 0;
}

// UTF-16 keeps 0xD800 to 0xDFFF for the halves of pairs, so no character may have such a number.
constexpr char32_t SURROGATES = 0xD800;
constexpr char32_t AFTER_SURROGATES = 0xE000;
constexpr char32_t LAST_CODE_POINT = 0x10FFFF;

// Rieul stands apart from the other consonants because getPostPosition4 treats it like a vowel.
// None means that there was nothing to read.
enum class Ending { None, Vowel, Consonant, Rieul };

// As the last syllable, digit or letter is read aloud; brackets and the like are silent.
Ending endingOf(std::string_view word) {
  constexpr std::u16string_view consonants = u"036mnMN";  // 영, 삼, 육, 엠, 엔
  constexpr std::u16string_view rieuls = u"178lL";        // 일, 칠, 팔, 엘
  const std::u16string units = utf8_to_utf16(word);
  // From the end, so that "물)" is judged by its syllable and not by the bracket.
  for (auto unit = units.rbegin(); unit != units.rend(); ++unit) {
    // The syllables stand in order, 28 with each vowel: first the one without a final consonant.
    if (*unit >= 0xAC00 && *unit <= 0xD7A3) {
      // 0 means no final consonant and 8 is ㄹ. 물 is 0xBB3C, 3900 places after the first syllable,
      // and 3900 % 28 is 8.
      const int final = (*unit - 0xAC00) % 28;
      return final == 0 ? Ending::Vowel : final == 8 ? Ending::Rieul : Ending::Consonant;
    }
    // Both lists must be searched before the general test below, which takes the remaining letters
    // and digits for vowels.
    if (rieuls.find(*unit) != rieuls.npos) return Ending::Rieul;
    if (consonants.find(*unit) != consonants.npos) return Ending::Consonant;
    // The bound comes first, as the cast would cut a larger unit down to some other character.
    if (*unit < 0x80 && std::isalnum(static_cast<unsigned char>(*unit))) return Ending::Vowel;
  }
  return units.empty() ? Ending::None : Ending::Vowel;
}

std::string particle(std::string_view word, const char* afterVowel, const char* afterConsonant) {
  const Ending ending = endingOf(word);
  if (ending == Ending::None) return {};
  // Rieul counts as a consonant here; a caller for whom it differs passes the form that suits it.
  return ending == Ending::Vowel ? afterVowel : afterConsonant;
}

}  // namespace

std::u16string utf8_to_utf16(std::string_view text) {
  std::u16string units;
  for (std::size_t i = 0; i < text.size();) {
    const auto lead = static_cast<unsigned char>(text[i]);
    const int length = characterLength(lead);
    // A character cut off at the end spoils the whole text; no part of it is returned.
    if (length == 0 || i + length > text.size()) return {};
    // Keeps the payload bits of the first byte; each further byte adds 6. For 가, EA B0 80, that
    // makes 0xA, 0x2B0 and 0xAC00.
    char32_t point = length == 1 ? lead : lead & (0x7F >> length);
    for (int k = 1; k < length; ++k) {
      const auto next = static_cast<unsigned char>(text[i + k]);
      if ((next & 0xC0) != 0x80) return {};
      point = point << 6 | (next & 0x3F);
    }
    if (point > LAST_CODE_POINT || (point >= SURROGATES && point < AFTER_SURROGATES)) return {};
    if (point <= 0xFFFF) {
      units.push_back(static_cast<char16_t>(point));
    } else {
      // Beyond 16 bits a character takes two units: 0x1F600 becomes 0xD83D and 0xDE00. The lower
      // half needs no subtraction, since 0x10000 leaves the low ten bits alone.
      units.push_back(static_cast<char16_t>(0xD800 + ((point - 0x10000) >> 10)));
      units.push_back(static_cast<char16_t>(0xDC00 + (point & 0x3FF)));
    }
    i += length;
  }
  return units;
}

std::string QtUtil::trim(std::string_view text) {
  // Tabs and carriage returns aren't among the blanks and stay.
  constexpr std::string_view blanks = " \n";
  const std::size_t first = text.find_first_not_of(blanks);
  if (first == std::string_view::npos) return {};
  return std::string(text.substr(first, text.find_last_not_of(blanks) - first + 1));
}

int QtUtil::utf8_strlen(std::string_view text) {
  int count = 0;
  for (std::size_t i = 0; i < text.size(); ++count) {
    // Steps by first bytes alone and doesn't look at the bytes between. One that can't start a
    // character makes the whole count 0.
    const int length = characterLength(static_cast<unsigned char>(text[i]));
    if (length == 0) return 0;
    i += length;
  }
  return count;
}

std::string QtUtil::getStringFromFile(const std::string& path) {
  return engine::host().files().read(path);
}

std::string QtUtil::getDecimalFormat(double value) {
  std::string text = dtoa(value);
  const int firstDigit = text.starts_with('-') ? 1 : 0;
  const std::size_t end = std::min(text.find('.'), text.size());
  // Goes from right to left, so that an inserted comma doesn't shift the places still to come:
  // 1234567.5 becomes 1234,567.5 and then 1,234,567.5. Stopping at the first digit keeps -123456
  // from becoming "-,123,456".
  for (int i = static_cast<int>(end) - 3; i > firstDigit; i -= 3) text.insert(i, 1, ',');
  return text;
}

std::string QtUtil::getPostPosition(std::string_view word) {
  return particle(word, "를", "을");
}

std::string QtUtil::getPostPosition2(std::string_view word) {
  return particle(word, "는", "은");
}

std::string QtUtil::getPostPosition3(std::string_view word) {
  return particle(word, "가", "이");
}

std::string QtUtil::getPostPosition4(std::string_view word) {
  // After ㄹ the short form is right as after a vowel: 물로, but 밥으로.
  return particle(word, "로", endingOf(word) == Ending::Rieul ? "로" : "으로");
}

std::string QtUtil::getPostPosition5(std::string_view word) {
  return particle(word, "와", "과");
}

std::string QtUtil::getArticle(std::string_view word) {
  if (word.empty()) return {};
  return std::string_view("AEIOUaeiou").find(word.front()) == std::string_view::npos ? "a" : "an";
}
