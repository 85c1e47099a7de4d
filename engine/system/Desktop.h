#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// What lies around the program on this machine: the browser and the clipboard.
class Desktop {
 public:
  // `reachable`: use them, not only record what was asked for.
  explicit Desktop(bool reachable) : m_reachable(reachable) {}

  // Whether a person sits at it, and no script or test.
  bool isReachable() const { return m_reachable; }

  // Shows a web page in the browser. Anything but an http or https address is refused with a line in the log.
  void open(std::string_view address);
  void copy(std::string_view text);
  // What was copied last, here or in another program.
  std::string paste() const;

  // For tests.
  const std::vector<std::string>& opened() const { return m_opened; }
  const std::string& clipboard() const { return m_clipboard; }

 private:
  bool m_reachable;
  std::vector<std::string> m_opened;
  std::string m_clipboard;
};

}  // namespace engine
