#pragma once

#include <atomic>
#include <ctime>

namespace engine {

// Wall clock and time since boot. Each can be set, so that hours can pass in a test.
class Clock {
 public:
  // Follows the machine's clocks until it is set or moved. When the machine's wall clock is set back, time
  // goes on from where it was.
  double now() const;        // seconds since 1970, with microseconds
  double sinceBoot() const;  // milliseconds; never goes back
  std::tm local(double seconds) const;
  std::tm local() const { return local(now()); }

  // From then on time passes only by `advance`.
  void set(double seconds);
  void advance(double seconds);
  bool isManual() const { return m_manual; }

 private:
  bool m_manual = false;
  double m_now = 0;
  double m_sinceBoot = 0;
  mutable std::atomic<double> m_atBoot =
      0;  // the wall clock at the machine's start, as its latest setting has it
};

}  // namespace engine
