#pragma once

#include <functional>
#include <string>
#include <utility>

// Somebody at the screen. `can` plays lines of a script and answers whether they hold.
class Hands {
 public:
  explicit Hands(std::function<bool(const std::string&)> can) : m_can(std::move(can)) {}

 protected:
  bool can(const std::string& script) const { return m_can(script); }
  // Back to the restaurant, whatever is open.
  void closeAll() const;

 private:
  std::function<bool(const std::string&)> m_can;
};
