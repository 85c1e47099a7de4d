#pragma once

#include <map>
#include <string>

#include "tests/play/Told.h"

// All that the player sees: each open screen, and behind them home, or a friend's, with the floor that is
// shown. Who walks around there doesn't count.
class Seen {
 public:
  // Looks again, and tells what has changed since; of a screen that has opened, everything. What lies behind
  // open screens only if it is asked for.
  std::string update(bool alsoBehind = true);

  // Those who walk around, what they do and what they carry.
  static std::string people();
  static const engine::Node& map();

 private:
  std::map<std::string, Told> m_views;
  std::string m_pages;
};
