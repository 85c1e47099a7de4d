/*
 * Small helpers for reading and building text, of which trimmed and linesOf return views into the
 * caller's text, which therefore has to outlive them.
 */
#pragma once

#include <algorithm>
#include <charconv>
#include <optional>
#include <sstream>
#include <string>
#include <string_view>
#include <vector>

namespace app {

// The whole text as a number; none when anything else is in it or it doesn't fit.
template <class Number>
std::optional<Number> toNumber(std::string_view text) {
  Number number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // Reading stops at the first character that doesn't fit, so "12px" ends early and gives none.
  if (error != std::errc{} || end != text.data() + text.size()) return std::nullopt;
  return number;
}

// The sentence with its gaps `{}` filled in, one after another.
template <class... Parts>
std::string fill(std::string_view sentence, const Parts&... parts) {
  // Needs a gap for each part; gaps left over stay as they are. A `{}` inside a part is not
  // filled, since the search goes on in the sentence alone.
  std::ostringstream text;
  const auto fillNext = [&](const auto& part) {
    const std::size_t gap = sentence.find("{}");
    text << sentence.substr(0, gap) << part;
    sentence.remove_prefix(gap + 2);
  };
  (fillNext(parts), ...);
  text << sentence;
  return text.str();
}

// Never cuts: "abc" at width 5 gets two spaces, at width 2 none.
inline std::string padded(std::string text, std::size_t width) {
  text.resize(std::max(width, text.size()), ' ');
  return text;
}

inline std::string_view trimmed(std::string_view text) {
  const std::size_t first = text.find_first_not_of(" \t\r");
  if (first == text.npos) return {};
  return text.substr(first, text.find_last_not_of(" \t\r") - first + 1);
}

// "a\n\nb\n" gives "a", "" and "b": empty lines count, but no line follows the last break.
inline std::vector<std::string_view> linesOf(std::string_view text) {
  std::vector<std::string_view> lines;
  while (!text.empty()) {
    const std::size_t end = text.find('\n');
    lines.push_back(text.substr(0, end));
    text.remove_prefix(end == text.npos ? text.size() : end + 1);
  }
  return lines;
}

}  // namespace app
