#pragma once

#include <cstdint>
#include <ctime>

namespace server {

// The midnight at which a day of this month begins, in local time. Days and months past the end run on into
// the next month and year.
inline std::int64_t midnight(std::tm day) {
  day.tm_hour = day.tm_min = day.tm_sec = 0;
  day.tm_isdst = -1;
  return std::mktime(&day);
}

inline std::tm localDay(std::time_t now) {
  std::tm day{};
  localtime_r(&now, &day);
  return day;
}

inline std::int64_t lastMidnight(std::time_t now) {
  return midnight(localDay(now));
}

inline std::int64_t nextMidnight(std::time_t now) {
  std::tm day = localDay(now);
  ++day.tm_mday;
  return midnight(day);
}

}  // namespace server
