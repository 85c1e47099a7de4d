#pragma once

#include <string_view>
#include <vector>

namespace server {

// The pieces between blanks.
inline std::vector<std::string_view> words(std::string_view text) {
  std::vector<std::string_view> found;
  for (std::size_t end = 0; end != text.npos; text.remove_prefix(end == text.npos ? 0 : end + 1)) {
    end = text.find(' ');
    if (const std::string_view word = text.substr(0, end); !word.empty()) found.push_back(word);
  }
  return found;
}

}  // namespace server
