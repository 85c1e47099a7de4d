/*
 * Words remaining and past times for the player and reads the host's clock. The getRemainTime
 * methods start from splitTime or hoursAndMinutes, which both take a negative time as 0; getMinute
 * divides for itself. Where the wording depends on the language, isKorean is asked at each call,
 * so a change shows in the next text. The methods differ mainly in how many units they show and
 * whether zeros stay.
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "engine/Host.h"
#include "engine/system/Clock.h"

using engine::host;

namespace {

constexpr int MINUTE = 60;
constexpr int HOUR = 60 * MINUTE;
constexpr int DAY = 24 * HOUR;

struct Split {
  int days, hours, minutes, seconds;
};

// Each remainder takes away the larger units before the division: 93784 seconds are 1 day, 2
// hours, 3 minutes and 4 seconds.
Split splitTime(int seconds) {
  const int t = std::max(seconds, 0);
  return {t / DAY, t % DAY / HOUR, t % HOUR / MINUTE, t % MINUTE};
}

struct Units {
  const char* day;
  const char* hour;
  const char* minute;
  const char* second;
};

constexpr Units ENGLISH{"d", "h", "m", "s"};
constexpr Units KOREAN{"일", "시간", "분", "초"};

// "3h", or "3h 5m" when the smaller unit isn't 0.
std::string pair(int big, const char* bigUnit, int small, const char* smallUnit) {
  std::string text = itoa(big) + bigUnit;
  if (small > 0) text += " " + itoa(small) + smallUnit;
  return text;
}

// The two largest units, zeros left out.
std::string shortForm(int seconds, const Units& units) {
  const Split t = splitTime(seconds);
  // The second unit is the very next one, even when it is 0: a day and five minutes give "1d", not
  // "1d 5m".
  if (t.days > 0) return pair(t.days, units.day, t.hours, units.hour);
  if (t.hours > 0) return pair(t.hours, units.hour, t.minutes, units.minute);
  if (t.minutes > 0) return pair(t.minutes, units.minute, t.seconds, units.second);
  return itoa(t.seconds) + units.second;
}

// Hours and minutes without days; nothing below a minute.
std::string hoursAndMinutes(int seconds, const char* hourUnit, const char* minuteUnit) {
  // Days go into the hours: 90000 seconds are 25 hours.
  const int hours = std::max(seconds, 0) / HOUR;
  const int minutes = std::max(seconds, 0) % HOUR / MINUTE;
  if (hours > 0) return pair(hours, hourUnit, minutes, minuteUnit);
  return minutes > 0 ? itoa(minutes) + minuteUnit : "";
}

// Plural before singular, the reverse of the order in which the lambda in ago takes them. Korean
// has one form, so its table repeats it.
struct AgoUnits {
  const char* days;
  const char* day;
  const char* hours;
  const char* hour;
  const char* minutes;
  const char* minute;
  const char* now;
};

constexpr AgoUnits AGO_KOREAN{"일 전", "일 전", "시간 전", "시간 전", "분 전", "분 전", "방금"};
constexpr AgoUnits AGO_ENGLISH{" days ago",    " day ago",    " hours ago",  " hour ago",
                               " minutes ago", " minute ago", "a moment ago"};
constexpr AgoUnits AGO_SHORT{" d ago", " d ago", " h ago", " h ago", " m ago", " m ago", "now"};

// Names the largest unit alone and rounds down: 2879 minutes are still "1 day ago". 0 and negative
// minutes, as when clocks disagree, give the text for now.
std::string ago(int minutes, const AgoUnits& units) {
  constexpr int minutesPerDay = 1440;
  const auto text = [](int count, const char* one, const char* many) {
    return itoa(count) + (count == 1 ? one : many);
  };
  if (minutes >= minutesPerDay) return text(minutes / minutesPerDay, units.day, units.days);
  if (minutes >= 60) return text(minutes / 60, units.hour, units.hours);
  if (minutes >= 1) return text(minutes, units.minute, units.minutes);
  return units.now;
}

}  // namespace

std::string QtUtil::getRemainTime(int seconds) const {
  return shortForm(seconds, ENGLISH);
}

std::string QtUtil::getRemainTime5(int seconds) const {
  return shortForm(seconds, m_kelpmoor->isKorean() ? KOREAN : ENGLISH);
}

// Seconds always show, and below the largest unit zeros stay: 3605 gives "1h 0m 5s". Each test
// adds up the larger units, so that no unit in the middle is missing.
std::string QtUtil::getRemainTime2(int seconds) const {
  const Split t = splitTime(seconds);
  std::string text = itoa(t.seconds) + "s";
  if (t.days + t.hours + t.minutes > 0) text = itoa(t.minutes) + "m " + text;
  if (t.days + t.hours > 0) text = itoa(t.hours) + "h " + text;
  if (t.days > 0) text = itoa(t.days) + "d " + text;
  return text;
}

// Zeros stay here too, but seconds disappear from one hour on: 86400 gives "1d 0h 0m", and 3605
// gives "1h 0m".
std::string QtUtil::getRemainTime6(int seconds) const {
  const Split t = splitTime(seconds);
  if (t.days > 0) return itoa(t.days) + "d " + itoa(t.hours) + "h " + itoa(t.minutes) + "m";
  if (t.hours > 0) return itoa(t.hours) + "h " + itoa(t.minutes) + "m";
  if (t.minutes > 0) return itoa(t.minutes) + "m " + itoa(t.seconds) + "s";
  return itoa(t.seconds) + "s";
}

// Below one minute the text is empty, so a caller that must show something needs another form.
std::string QtUtil::getRemainTime3(int seconds) const {
  return m_kelpmoor->isKorean() ? hoursAndMinutes(seconds, "시간", "분") : hoursAndMinutes(seconds, "h", "m");
}

std::string QtUtil::getRemainTime4(int seconds) const {
  if (m_kelpmoor->isKorean()) return hoursAndMinutes(seconds, "시간", "분");
  // The same division as in hoursAndMinutes, done beforehand because the English units depend on
  // the counts: 3660 gives "1 hour 1 minute". The plural chosen for 0 doesn't appear, as that part
  // is left out.
  const int hours = std::max(seconds, 0) / HOUR;
  const int minutes = std::max(seconds, 0) % HOUR / MINUTE;
  return hoursAndMinutes(seconds, hours == 1 ? " hour" : " hours", minutes == 1 ? " minute" : " minutes");
}

// Never empty, unlike getRemainTime3: a few seconds or a negative time give "0m". Days are counted
// as hours.
std::string QtUtil::getMinute(int seconds) const {
  const int hours = seconds > HOUR ? seconds / HOUR : 0;
  const int rest = seconds - hours * HOUR;
  const int minutes = rest > MINUTE ? rest / MINUTE : 0;
  return hours > 0 ? pair(hours, "h", minutes, "m") : itoa(minutes) + "m";
}

std::string QtUtil::getMinutesAgo(int minutes) const {
  return ago(minutes, m_kelpmoor->isKorean() ? AGO_KOREAN : AGO_ENGLISH);
}

std::string QtUtil::getMinutesAgo2(int minutes) const {
  return ago(minutes, m_kelpmoor->isKorean() ? AGO_KOREAN : AGO_SHORT);
}

std::int64_t QtUtil::getCurrentTime() const {
  // The clock counts seconds with a fraction. Widening to 64 bits is needed, as today's
  // milliseconds don't fit 32.
  return static_cast<std::int64_t>(host().clock().now() * 1000);
}

bool QtUtil::isNight() const {
  const int hour = host().clock().local().tm_hour;
  // Night runs from 18:00 to 5:59 by local time. It passes midnight, hence the "or".
  return hour < 6 || hour >= 18;
}

int QtUtil::getMonth() const {
  // tm_mon counts from 0, so January becomes 1.
  return host().clock().local().tm_mon + 1;
}

int QtUtil::getDayOfYear() const {
  // Counts from 0, unlike getMonth: 1 January is day 0.
  return host().clock().local().tm_yday;
}

// Gives the local time of day, without leading zeros: five past nine is "9:5:0".
std::string QtUtil::getDate(std::int64_t seconds) const {
  const std::tm time = host().clock().local(static_cast<double>(seconds));
  return itoa(time.tm_hour) + ":" + itoa(time.tm_min) + ":" + itoa(time.tm_sec);
}
