#pragma once

#include <charconv>
#include <cstdint>
#include <string_view>
#include <vector>

namespace server {

// The pieces between blanks and ends of lines.
inline std::vector<std::string_view> words(std::string_view text) {
  std::vector<std::string_view> found;
  for (std::size_t end = 0; end != text.npos; text.remove_prefix(end == text.npos ? 0 : end + 1)) {
    end = text.find_first_of(" \n");
    if (const std::string_view word = text.substr(0, end); !word.empty()) found.push_back(word);
  }
  return found;
}

// The number at that place between the blanks; 0 where there is none.
inline std::int64_t numberAt(std::string_view text, std::size_t place) {
  const std::vector<std::string_view> all = words(text);
  std::int64_t number = 0;
  if (place < all.size()) std::from_chars(all[place].data(), all[place].data() + all[place].size(), number);
  return number;
}

}  // namespace server
