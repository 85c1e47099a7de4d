/*
 * Hands out scripted values first, then generator draws halved to fit an int; seeding keeps the
 * script.
 */
#include "engine/system/Random.h"

namespace engine {

int Random::next() {
  if (!m_script.empty()) {
    const int value = m_script.front();
    m_script.pop_front();
    return value;
  }
  return static_cast<int>(m_generator() >> 1);
}

void Random::seed(unsigned value) {
  m_generator.seed(value);
}

}  // namespace engine
