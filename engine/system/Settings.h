#pragma once

#include <future>
#include <map>
#include <string>
#include <string_view>

namespace engine {

// Small values that outlive the program, by key. They reach the disk with `save`.
//
// The file is text, one `key=value` a line. A backslash, a line end and a zero byte are written as \\, \n, \r
// and \0, and "=" in a key as \=. A copy lies beside it, with ".copy" behind its name: what can't be read of
// the file comes from there.
class Settings {
 public:
  // A file that is damaged is met with a line in the log, and kept under another name before it is written.
  explicit Settings(std::string path);

  // `missing` also stands for a text that is no whole number.
  int getInt(std::string_view key, int missing = 0) const;
  std::string getText(std::string_view key, std::string_view missing = "") const;
  void setInt(std::string_view key, int value);
  void setText(std::string_view key, std::string_view value);
  void remove(std::string_view key);
  // Whether the file and its copy now hold the values; the old file stays where it doesn't.
  bool save();
  // The same beside the frames: a disk may take longer than one of them. The program's end waits for it.
  void saveSoon();

 private:
  std::string copyPath() const { return m_path + ".copy"; }
  // Takes over every line that is whole. Answers whether all are.
  bool read(const std::string& path);
  std::string content() const;
  bool write(const std::string& content);

  std::string m_path;
  bool m_damaged = false;  // something in the file couldn't be read
  std::map<std::string, std::string, std::less<>> m_values;
  std::future<void> m_writing;  // last: it ends before what it uses
};

}  // namespace engine
