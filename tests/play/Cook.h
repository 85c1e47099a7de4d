#pragma once

#include <functional>
#include <map>
#include <string>
#include <utility>

// Somebody who cooks ramen all evening in a new restaurant, serves takeout guests, and does what the game
// offers when something goes wrong.
class Cook {
 public:
  // `can` plays lines of a script and answers whether they hold.
  explicit Cook(std::function<bool(const std::string&)> can) : m_can(std::move(can)) {}

  // The next thing to do, if there is one. The game may end with it.
  void goOn() const;
  // A takeout guest who waits, if there is one.
  bool answerGuest() const;

  // What the restaurant that is open has seen. The gold is the player's and that of guests who have been
  // served; with the worth of all dishes it only grows by tips, whoever sells them.
  static double gold();
  static double worth();
  static int cookings();  // begun so far
  // All that counts for a goal: by achievements, and below 0 by the season's types.
  static std::map<int, int> counts();
  // Where a finger finds the first pile of garbage; the map moves if a bar lies over it.
  static std::string placeOfPile();

  static constexpr int PORTIONS = 30;
  static constexpr int PRICE = 32;  // of a portion
  static constexpr int COST = 300;  // of them all

 private:
  std::function<bool(const std::string&)> m_can;
};
