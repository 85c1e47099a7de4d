#pragma once

#include <map>
#include <string>
#include <string_view>

namespace engine {

// Small values that outlive the program, by key. They reach the disk with `save`.
//
// The file is text, one `key=value` a line. A backslash, a line end and a zero byte are written as \\, \n, \r
// and \0, and "=" in a key as \=.
class Settings {
 public:
  // A file that is damaged is met with a line in the log: what can still be read of it counts.
  explicit Settings(std::string path);

  // `missing` also stands for a text that is no whole number.
  int getInt(std::string_view key, int missing = 0) const;
  std::string getText(std::string_view key, std::string_view missing = "") const;
  void setInt(std::string_view key, int value);
  void setText(std::string_view key, std::string_view value);
  void remove(std::string_view key);
  // Whether the file now holds the values; the old file stays where it doesn't.
  bool save();

 private:
  std::string m_path;
  std::map<std::string, std::string, std::less<>> m_values;
};

}  // namespace engine
