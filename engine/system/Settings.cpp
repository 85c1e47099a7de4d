#include "engine/system/Settings.h"

#include <algorithm>
#include <charconv>
#include <fstream>
#include <iterator>
#include <optional>
#include <utility>

#include "engine/system/Files.h"
#include "engine/system/Log.h"

namespace engine {

namespace {

struct Escape {
  char character;
  char letter;
};
constexpr Escape ESCAPES[] = {{'\\', '\\'}, {'\n', 'n'}, {'\r', 'r'}, {'\0', '0'}, {'=', '='}};

void appendEscaped(std::string& line, std::string_view text, bool isKey) {
  for (const char character : text) {
    const auto* escape = std::ranges::find(ESCAPES, character, &Escape::character);
    if (escape == std::end(ESCAPES) || (character == '=' && !isKey)) {
      line += character;
    } else {
      line += '\\';
      line += escape->letter;
    }
  }
}

using Entry = std::pair<std::string, std::string>;

std::optional<Entry> readLine(std::string_view line) {
  Entry entry;
  std::string* part = &entry.first;
  for (std::size_t i = 0; i < line.size(); ++i) {
    if (line[i] == '\0') return {};
    if (line[i] == '=' && part == &entry.first) {
      part = &entry.second;
    } else if (line[i] != '\\') {
      *part += line[i];
    } else {
      const auto* escape = std::ranges::find(ESCAPES, ++i < line.size() ? line[i] : ' ', &Escape::letter);
      if (escape == std::end(ESCAPES)) return {};
      *part += escape->character;
    }
  }
  return part == &entry.second ? std::optional(entry) : std::nullopt;
}

}  // namespace

Settings::Settings(std::string path) : m_path(std::move(path)) {
  std::ifstream file(m_path, std::ios::binary);
  const std::string content{std::istreambuf_iterator<char>(file), {}};
  int damaged = 0;
  for (std::size_t start = 0; start < content.size();) {
    const std::size_t end = content.find('\n', start);
    // Where the file was cut, half a number would still look like a number: a line counts only with its end.
    const bool isWhole = end != std::string::npos;
    const auto entry =
        isWhole ? readLine(std::string_view(content).substr(start, end - start)) : std::nullopt;
    if (entry) {
      m_values[entry->first] = entry->second;
    } else {
      ++damaged;
    }
    start = isWhole ? end + 1 : content.size();
  }
  if (damaged > 0) log("%s: %d damaged lines left out", m_path.c_str(), damaged);
}

int Settings::getInt(std::string_view key, int missing) const {
  const auto found = m_values.find(key);
  if (found == m_values.end()) return missing;
  const char* end = found->second.data() + found->second.size();
  int value = 0;
  const auto result = std::from_chars(found->second.data(), end, value);
  return result.ec == std::errc() && result.ptr == end ? value : missing;
}

std::string Settings::getText(std::string_view key, std::string_view missing) const {
  const auto found = m_values.find(key);
  return found == m_values.end() ? std::string(missing) : found->second;
}

void Settings::setInt(std::string_view key, int value) {
  setText(key, std::to_string(value));
}

void Settings::setText(std::string_view key, std::string_view value) {
  m_values.insert_or_assign(std::string(key), std::string(value));
}

void Settings::remove(std::string_view key) {
  const auto found = m_values.find(key);
  if (found != m_values.end()) m_values.erase(found);
}

bool Settings::save() {
  std::string content;
  for (const auto& [key, value] : m_values) {
    appendEscaped(content, key, true);
    content += '=';
    appendEscaped(content, value, false);
    content += '\n';
  }
  if (writeWhole(m_path, content)) return true;
  log("%s: can't be written", m_path.c_str());
  return false;
}

}  // namespace engine
