#pragma once

#include <string>

#include "common/NumberType.h"
#include "rules/Goods.h"

class Shop;
enum class Counter;

// What the player sees of a good, and how it becomes theirs. Its names in records are those of rules::GOODS.
struct GoodInfo {
  enum class Banner { None, Picture, Amount };
  // How an amount below 0 is written. What the player can't lose has no minus sign.
  enum class Loss { Minus, Plus, NoDigits };

  rules::Good good;  // of several kinds, the first
  const char* picture;
  int number;       // of the first kind, in the picture's name
  float scale;      // of the picture
  Counter counter;  // where it flies when it has popped out; None: it doesn't
  Banner banner;
  NumberType digits;  // of an amount that floats up
  Loss loss;
  const char* icon;                           // beside that amount; none: the picture in half its size
  const char *korean, *english;               // an amount of it
  void (*gain)(Shop&, int kind, int amount);  // what comes with more of it; none: only the balance changes
};

// Also for a good that is one kind of several. Something unknown has no pictures and no name.
const GoodInfo& infoOf(rules::Good good);
// Empty where each one has its own, as decorations do.
std::string pictureOf(rules::Good good);
// "3 Diamonds"
std::string nameOf(rules::Good good, double amount);
// One thing that the player collects: "Monkey Wrench", "White recipe piece", "Cooking Finish Potion". Empty
// for what has no name of its own.
std::string nameOf(rules::Good good);
