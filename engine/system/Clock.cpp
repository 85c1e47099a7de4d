/*
 * Passes on the machine's time until the first `set` or `advance`; from then on both readings are
 * stored numbers that only those two calls move.
 */
#include "engine/system/Clock.h"

#include <algorithm>
#include <chrono>

namespace engine {

double Clock::now() const {
  if (m_manual) return m_now;
  const double wall =
      std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
  const double boot = sinceBoot() / 1000;
  double atBoot = m_atBoot;
  // Keeps the largest gap seen between wall clock and boot time: with the wall clock set back 60
  // s, the stored gap still wins. After a successful exchange `atBoot` holds the older value,
  // hence the `max`.
  while (wall - boot > atBoot && !m_atBoot.compare_exchange_weak(atBoot, wall - boot)) {
  }
  return boot + std::max(atBoot, wall - boot);
}

double Clock::sinceBoot() const {
  if (m_manual) return m_sinceBoot;
  // Unlike the standard library's steady clock this one also counts while the machine sleeps.
  timespec time{};
  clock_gettime(CLOCK_BOOTTIME, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

std::tm Clock::local(double seconds) const {
  const auto whole = static_cast<std::time_t>(seconds);
  std::tm result{};
  localtime_r(&whole, &result);
  return result;
}

void Clock::set(double seconds) {
  // Read before `m_manual` is set, since afterwards `sinceBoot` only gives back this field.
  m_sinceBoot = sinceBoot();
  m_now = seconds;
  m_manual = true;
}

void Clock::advance(double seconds) {
  if (!m_manual) set(now());
  m_now += seconds;
  m_sinceBoot += seconds * 1000;
}

}  // namespace engine
