/*
 * Loads key=value lines into a map, answers from it and writes the whole map back twice, to the
 * file and then to its copy. Loading goes the other way round, copy first, so a line that reads
 * well in the file replaces the copy's value and a broken one leaves it. Setters change memory
 * only, until save or saveSoon turns the map into text. Writes may run on another thread, but each
 * waits for the one before it, since they share m_damaged and the paths.
 */
#include "engine/system/Settings.h"

#include <algorithm>
#include <charconv>
#include <filesystem>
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
    // Only the first bare = divides a line, so one in a value needs no backslash.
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
    // appendEscaped never leaves a bare zero byte, so one here means damage.
    if (line[i] == '\0') return {};
    if (line[i] == '=' && part == &entry.first) {
      part = &entry.second;
    } else if (line[i] != '\\') {
      *part += line[i];
    } else {
      // A backslash at the very end is looked up as a space, which is no escape's letter, so the
      // line is refused.
      const auto* escape = std::ranges::find(ESCAPES, ++i < line.size() ? line[i] : ' ', &Escape::letter);
      if (escape == std::end(ESCAPES)) return {};
      *part += escape->character;
    }
  }
  return part == &entry.second ? std::optional(entry) : std::nullopt;
}

bool exists(const std::string& path) {
  std::error_code ignored;
  return std::filesystem::exists(std::filesystem::symlink_status(path, ignored));
}

// Gives what can't be read a second name, so that it outlives a new file in its place.
bool putAside(const std::string& path) {
  std::error_code error;
  if (std::filesystem::file_size(path, error) == 0) return true;
  std::string aside = path + ".damaged";
  for (int number = 2; exists(aside); ++number) aside = path + ".damaged" + std::to_string(number);
  std::filesystem::create_hard_link(path, aside, error);
  // Where linking fails, the file itself moves, and its old name stays empty until it is written
  // anew.
  if (error) std::filesystem::rename(path, aside, error);
  log("%s %s %s", path.c_str(), error ? "stays as it is: there can't be" : "is kept as", aside.c_str());
  return !error;
}

}  // namespace

Settings::Settings(std::string path) : m_path(std::move(path)) {
  // Without the file this is a new installation, whatever lies beside it.
  if (!exists(m_path)) return;
  read(copyPath());
  m_damaged = !read(m_path);
  if (m_damaged) log("%s is damaged; what can't be read comes from its copy", m_path.c_str());
}

bool Settings::read(const std::string& path) {
  const std::string content = readWhole(path);
  // Not even a new installation's file is empty.
  bool isWhole = !content.empty();
  for (std::size_t start = 0; start < content.size();) {
    const std::size_t end = content.find('\n', start);
    // Where the file was cut, half a number would still look like a number: a line counts only with its end.
    const auto entry = end == std::string::npos
                           ? std::nullopt
                           : readLine(std::string_view(content).substr(start, end - start));
    if (entry) {
      m_values[entry->first] = entry->second;
    } else {
      isWhole = false;
    }
    start = end == std::string::npos ? content.size() : end + 1;
  }
  return isWhole;
}

int Settings::getInt(std::string_view key, int missing) const {
  const auto found = m_values.find(key);
  if (found == m_values.end()) return missing;
  const char* end = found->second.data() + found->second.size();
  int value = 0;
  const auto result = std::from_chars(found->second.data(), end, value);
  // The number must fill the whole text: 12x, an empty text and one beyond the range of int all
  // give `missing`.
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
  // An older write that still runs could otherwise land last and undo this one.
  if (m_writing.valid()) m_writing.get();
  return write(content());
}

void Settings::saveSoon() {
  // The text is made now, on the caller's thread, so later setters can't race with the write.
  // Moving the old future into the task also keeps the assignment below from blocking, as a future
  // from std::async waits for its task when it is replaced.
  auto writeAfter = [this, now = content(), before = std::move(m_writing)]() mutable {
    if (before.valid()) before.get();
    write(now);
  };
  m_writing = std::async(std::launch::async, std::move(writeAfter));
}

std::string Settings::content() const {
  std::string content;
  for (const auto& [key, value] : m_values) {
    appendEscaped(content, key, true);
    content += '=';
    appendEscaped(content, value, false);
    content += '\n';
  }
  return content;
}

bool Settings::write(const std::string& content) {
  // Nothing is written over a damaged file that couldn't be put aside; m_damaged then stays set,
  // and the next save tries again.
  if (m_damaged && !putAside(m_path)) return false;
  m_damaged = false;
  // The copy comes second: there is a whole file at any moment.
  for (const std::string& path : {m_path, copyPath()}) {
    if (writeWhole(path, content)) continue;
    log("%s: can't be written", path.c_str());
    return false;
  }
  return true;
}

}  // namespace engine
