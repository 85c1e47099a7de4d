/*
 * Picks the Korean or the English text and fills its places in braces, from left to right in one
 * pass. On the way fillIn remembers the last word for the Korean particles and the last number for
 * the English plurals.
 */
#include "common/Text.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtUtil.h"

namespace {

// What follows a word or a number as its end asks for.
struct Particle {
  std::string_view name;
  std::string (*of)(std::string_view word);
};
constexpr Particle PARTICLES[] = {
    {"을", QtUtil::getPostPosition},    {"은", QtUtil::getPostPosition2}, {"이", QtUtil::getPostPosition3},
    {"으로", QtUtil::getPostPosition4}, {"와", QtUtil::getPostPosition5},
};

bool isNumber(std::string_view word) {
  return word.find_first_not_of("0123456789,") == word.npos;
}

}  // namespace

const char* tr(const char* korean, const char* english) {
  return m_kelpmoor->isKorean() ? korean : english;
}

Filling::Filling(const std::string& word) : m_text(word) {}
Filling::Filling(std::string_view word) : m_text(word) {}
Filling::Filling(const char* word) : m_text(word) {}

std::string Filling::withCommas(double amount) {
  return QtUtil::getDecimalFormat(amount);
}

std::string fillIn(std::string_view text, std::initializer_list<Filling> fillings) {
  std::string result;
  std::size_t next = 0;
  std::string_view before;  // the word that a particle follows
  std::string_view count;   // the last number
  while (!text.empty()) {
    const std::size_t open = text.find('{');
    result += text.substr(0, open);
    if (open == text.npos) break;
    text.remove_prefix(open + 1);
    const std::string_view place = text.substr(0, text.find('}'));
    // Without a closing brace the place runs to the end of the text, and the minimum keeps the cut
    // inside it.
    text.remove_prefix(std::min(place.size() + 1, text.size()));

    if (place == "s" || place == "es") {
      // "{} coupon{s} or {} Diamond{s}" with 1 and 3 becomes "1 coupon or 3 Diamonds".
      if (count != "1") result += place;
      continue;
    }
    const auto* particle = std::ranges::find(PARTICLES, place, &Particle::name);
    if (particle != std::end(PARTICLES)) {
      result += particle->of(before);
      continue;
    }
    // A numbered place doesn't move `next`. One digit is read, and whatever lies past the last
    // filling is left out.
    const std::size_t index = place.empty() ? next++ : static_cast<std::size_t>(place.front() - '0');
    if (index >= fillings.size()) continue;
    // A view into the filling, which outlives this call.
    before = std::data(fillings)[index].text();
    if (isNumber(before)) count = before;
    result += before;
  }
  return result;
}
