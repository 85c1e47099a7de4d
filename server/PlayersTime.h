#pragma once

#include <cstdint>

namespace server {

// The time that all players of a file share. The machine's clock may be ahead for an evening, begin in 1970
// or be set to and fro: time never goes back, and who has put the clock right goes on whole days ahead of it,
// so that midnight stays midnight and each day brings what it brings.
class PlayersTime {
 public:
  // What the players' file knows, in seconds since 1970.
  struct Past {
    double firstCame = 0;        // the first player; 0 when there is none
    double heard = 0;            // the last moment that anybody was there
    std::int64_t daysAhead = 0;  // of the clock
  };
  explicit PlayersTime(const Past& past)
      : m_firstCame(past.firstCame), m_now(past.heard), m_days(past.daysAhead) {}

  // What the machine's clock says, and the uptime, which no setting of the clock changes. While nobody sets
  // it, time keeps its difference to the clock, because that is what players were told at their login.
  void follow(double clock, double uptime);

  double now() const { return m_now; }
  std::int64_t daysAhead() const { return m_days; }  // for the file

 private:
  void start(double clock);

  double m_firstCame;
  double m_now;
  std::int64_t m_days;
  bool m_hasStarted = false;
  double m_clock = 0, m_uptime = 0;  // the last ones
  double m_ahead = 0;                // of the clock, in seconds
};

}  // namespace server
