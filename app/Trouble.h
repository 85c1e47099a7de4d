#pragma once

#include <stdexcept>
#include <string>
#include <utility>

namespace app {

// Why the game can't be played, for the person at the machine. It comes before anybody knows the player's
// language, so a window shows both texts.
class Trouble : public std::runtime_error {
 public:
  Trouble(const std::string& english, std::string korean)
      : std::runtime_error(english), m_korean(std::move(korean)) {}
  const std::string& korean() const { return m_korean; }

 private:
  std::string m_korean;
};

}  // namespace app
