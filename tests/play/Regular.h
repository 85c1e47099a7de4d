#pragma once

#include <map>
#include <string>

// Enough for whatever is tried.
std::map<std::string, std::string> money();

// The file's first player gets what somebody who plays three times a day has after so many days, their
// friends and club included. Answers the second at which they come.
double becomeRegular(const std::string& playersFile, int day);
