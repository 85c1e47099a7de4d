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

  // Those who walk around: who they are by their faces, <what they do>, what they wear that isn't usual, what
  // they carry and (what shows over them), on which tiles and which way they look. Of some kinds only, when
  // the beginnings of their names are given: "guest wait".
  static std::string people(const std::string& kinds);
  // The first one who is told so; none when nobody is.
  static const engine::Node* person(const std::string& kind);
  static const engine::Node& map();

 private:
  std::map<std::string, Told> m_views;
  std::string m_pages;
};
