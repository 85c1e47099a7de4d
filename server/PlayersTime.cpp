#include "server/PlayersTime.h"

#include <algorithm>
#include <cmath>

namespace server {
namespace {

constexpr double DAY = 86'400;
// What a time server puts right is no setting. The game goes along with it, and so does its server.
constexpr double CORRECTION = 10;
// 2027-01-01. A right clock has passed it; one that begins in 1970, or when its machine was built, has not.
constexpr double RELEASE = 20'819 * DAY;

}  // namespace

void PlayersTime::follow(double clock, double uptime) {
  const double passed = uptime - m_uptime;
  if (!m_hasStarted) {
    start(clock);
  } else if (std::abs(clock - m_clock - passed) > CORRECTION) {
    m_now += passed;
    start(clock);
  } else {
    m_now = std::max(m_now, clock + m_ahead);
  }
  m_hasStarted = true;
  m_clock = clock;
  m_uptime = uptime;
}

void PlayersTime::start(double clock) {
  if (m_firstCame == 0) m_firstCame = clock;
  if (clock >= m_now) {
    m_days = 0;
  } else if (m_days == 0 && clock >= std::min(m_firstCame, RELEASE)) {
    // Not a second time, or each setting to and fro would gain days; and not by a clock that begins in 1970,
    // which would leave time decades ahead of the right one. The first player alone doesn't tell: they may
    // have come while the clock was ahead.
    m_days = static_cast<std::int64_t>((m_now - clock) / DAY);
  }
  m_now = std::max(clock + static_cast<double>(m_days) * DAY, m_now);
  m_ahead = m_now - clock;
}

}  // namespace server
