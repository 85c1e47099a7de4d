/*
 * Keeps log lines where a test can search them: constructing one empties a static list and sets a
 * listener that appends to it, destroying it unsets the listener but leaves the list.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/system/Log.h"

namespace engine {

// What was logged while this exists.
class LogLines {
 public:
  LogLines() {
    lines().clear();
    setLogListener([](std::string_view line) { lines().emplace_back(line); });
  }
  ~LogLines() { setLogListener(nullptr); }

  static std::vector<std::string>& lines() {
    static std::vector<std::string> all;
    return all;
  }
  static bool contains(std::string_view part) {
    for (const std::string& line : lines()) {
      if (line.find(part) != std::string::npos) return true;
    }
    return false;
  }
};

}  // namespace engine
