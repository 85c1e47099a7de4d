#pragma once

#include <array>
#include <initializer_list>
#include <vector>

// How each screen of the game is opened, for the test that looks at them all. A feature has a file of its own
// here, with a line for each of its screens:
//
//   const Screens CAFE(Screens::RESTAURANT, {
//       {"CafeMenu", [] { openPopup<CafeMenu>(); }},
//   });
//
// The restaurant is that of a new player, with a new cafe above it; what a screen needs besides, its line
// makes.
class Screens {
 public:
  enum Place { TITLE, RESTAURANT };
  struct Screen {
    const char* name;
    void (*open)();
  };

  Screens(Place place, std::initializer_list<Screen> screens) {
    of(place).insert(of(place).end(), screens.begin(), screens.end());
  }
  static std::vector<Screen>& of(Place place) {
    static std::array<std::vector<Screen>, 2> all;
    return all[place];
  }
};
