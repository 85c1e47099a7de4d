/*
 * Owns one POSIX file descriptor, which can be moved but not copied; a negative value stands for
 * none.
 */
#pragma once

#include <unistd.h>

#include <utility>

namespace server {

// Closes itself.
class Descriptor {
 public:
  explicit Descriptor(int value = -1) : m_value(value) {}
  Descriptor(Descriptor&& other) noexcept : m_value(std::exchange(other.m_value, -1)) {}
  // Swaps, so the former descriptor stays open until other is destroyed.
  Descriptor& operator=(Descriptor&& other) noexcept {
    std::swap(m_value, other.m_value);
    return *this;
  }
  ~Descriptor() {
    if (m_value >= 0) ::close(m_value);
  }
  int get() const { return m_value; }

 private:
  int m_value;
};

}  // namespace server
