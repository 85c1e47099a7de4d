#pragma once

#include <string>

class AchievementInfo;

// What an achievement's star asks for, in words.
std::string goalOf(const AchievementInfo& info, int target);

// A count of that achievement as the player reads it: "12x12" for the size of a floor, the name of a grade,
// or a number.
std::string countText(int achievement, int count);
// How far the restaurant that is shown has come.
std::string progressText(int achievement, int count);
bool countsGrades(int achievement);
