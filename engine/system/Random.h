#pragma once

#include <deque>
#include <initializer_list>
#include <random>

namespace engine {

// The one source of chance. A seed or a list of values makes it repeatable.
class Random {
 public:
  // 0 to 2^31 - 1.
  int next();
  void seed(unsigned value);
  // These come first, in order.
  void script(std::initializer_list<int> values) { m_script.assign(values); }

 private:
  std::mt19937 m_generator;
  std::deque<int> m_script;
};

}  // namespace engine
