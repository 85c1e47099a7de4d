#pragma once

#include <string>

// What every recipe has, wherever it is cooked: in an oven, in the truck, at the stand for friends. A cook
// book shows these.
struct RecipeValues {
  int id = 0;               // in the cook book
  int level = 0;            // the cook's, from which it can be cooked; 0 for any
  int cost = 0, price = 0;  // gold, for one portion
  int sec = 0;              // cooking time
  int quantity = 0;         // portions that one cooking gives, or that are left of a dish
  int cookingCnt = 0;
  int grade = 1;            // stars for cooking it often, 0 to 6
  std::string name, name2;  // Korean, English
  std::string file;         // what the names of its pictures begin with

  const std::string& getName() const;  // in the player's language
  std::string getLargePicture() const { return file + "_L.png"; }
  // 0 the whole dish, 1 and 2 with less and less on the plate.
  std::string getSmallPicture(int eaten = 0) const { return file + "_S_0" + std::to_string(eaten) + ".png"; }

  void setGrade();          // after a change of the number of cookings
  int getGradeCnt() const;  // cookings at which the next star comes
};
