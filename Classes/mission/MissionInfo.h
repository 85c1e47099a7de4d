#pragma once

#include <string>

#include "engine/base/Object.h"

// A goal that opens with the player's level and is done once.
class MissionInfo : public engine::Object {
 public:
  int no = 0;
  int type = 0;  // what has to be done
  int level = 0;
  int h = 0, v = 0;  // for a size of the floor
  int cnt = 0;       // for a number of things, or the pet house to be placed
  // The reward. The experience is social for a social mission.
  int cash = 0, gold = 0, exp = 0;
  int claimed = 0;
  std::string title, title2;  // Korean, English
  std::string description, description2;

  const std::string& getTitle() const;
  const std::string& getDescription() const;
};
