#pragma once

#include <cstdlib>
#include <ctime>
#include <string>

// Another time zone than the tests', as long as it lives. It is written out, as in
// "NZST-12NZDT,M9.5.0,M4.1.0/3", so no machine lacks it.
class Zone {
 public:
  explicit Zone(const std::string& rules) : m_before(std::getenv("TZ")) { set(rules); }
  ~Zone() { set(m_before); }
  Zone(const Zone&) = delete;
  Zone& operator=(const Zone&) = delete;

 private:
  static void set(const std::string& rules) {
    ::setenv("TZ", rules.c_str(), 1);
    ::tzset();
  }

  std::string m_before;
};
