#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "common/QtUtil.h"

namespace engine {
class Label;
}

// The words for so many whole minutes, which are below 0 while the moment lies ahead.
using AgeWords = std::function<std::string(const QtUtil&, int minutes)>;

// "5 hours ago". A window may stay open for long, so the label follows the clock for as long as it is there:
//
//   tellAge(label("labelMinute"), note->moment);
//   tellAge(label("labelMinute"), line->creTime, &QtUtil::getMinutesAgo2);
void tellAge(engine::Label* label, std::int64_t moment, AgeWords words = &QtUtil::getMinutesAgo);

// Answers tell minutes; what is kept is the moment, in seconds of the server's clock.
std::int64_t momentBefore(int minutes);
