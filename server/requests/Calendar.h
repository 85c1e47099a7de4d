#pragma once

#include <chrono>
#include <cstdint>
#include <ctime>
#include <string>

namespace server {

inline std::tm localDay(std::time_t now) {
  std::tm day{};
  localtime_r(&now, &day);
  return day;
}

// The midnight at which a day of this month begins, in local time. Days and months past the end run on into
// the next month and year.
inline std::int64_t midnight(std::tm day) {
  constexpr std::int64_t hour = 3600;
  day.tm_hour = day.tm_min = day.tm_sec = 0;
  day.tm_isdst = -1;
  const std::int64_t time = std::mktime(&day);
  // Where the clock goes back to midnight, the day has begun at the first of the two.
  return localDay(time - hour).tm_mday == day.tm_mday ? time - hour : time;
}

// As players read it.
inline std::string dateText(std::time_t now) {
  const std::tm day = localDay(now);
  char text[11];
  return {text, std::strftime(text, sizeof text, "%Y-%m-%d", &day)};
}

inline std::int64_t lastMidnight(std::time_t now) {
  return midnight(localDay(now));
}

// The same for a date, which is easier to reckon with.
inline std::int64_t midnight(std::chrono::year_month_day date) {
  std::tm day{};
  day.tm_year = static_cast<int>(date.year()) - 1900;
  day.tm_mon = static_cast<int>(static_cast<unsigned>(date.month())) - 1;
  day.tm_mday = static_cast<int>(static_cast<unsigned>(date.day()));
  return midnight(day);
}

inline std::chrono::sys_days localDate(std::time_t now) {
  const std::tm day = localDay(now);
  return std::chrono::year(day.tm_year + 1900) / (day.tm_mon + 1) / day.tm_mday;
}

inline std::int64_t nextMidnight(std::time_t now) {
  std::tm day = localDay(now);
  ++day.tm_mday;
  return midnight(day);
}

}  // namespace server
