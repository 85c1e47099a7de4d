#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <string_view>

#include "Classes/rules/Goods.h"

namespace server {

// One player's values by name, as the login answer names them: balances, counters, timers and the Base64
// texts of the restaurant's state. The second floor has some of the same names, with "cafe." in front.
class Player {
 public:
  using Values = std::map<std::string, std::string, std::less<>>;

  Player() = default;
  Player(std::int64_t id, Values values) : m_id(id), m_values(std::move(values)) {}

  std::int64_t id() const { return m_id; }
  const std::string& text(std::string_view name) const;  // empty when there is none
  std::int64_t number(std::string_view name) const;      // 0 when there is none
  void set(std::string_view name, std::string value);
  void set(std::string_view name, std::int64_t value) { set(name, std::to_string(value)); }

  // "exp", "socialExp" and "foodBankExp" raise their level by themselves.
  void earn(std::string_view balance, std::int64_t amount);
  // What is no number, such as a decoration, comes with the texts of the restaurant.
  void earn(const rules::Amount& amount);
  // Refuses when there is less.
  void pay(std::string_view balance, std::int64_t amount);
  void pay(const rules::Amount& price) { pay(rules::balanceOf(price.good), price.count); }

  const Values& values() const { return m_values; }
  const std::set<std::string, std::less<>>& changed() const { return m_changed; }

 private:
  std::int64_t m_id = 0;
  Values m_values;
  std::set<std::string, std::less<>> m_changed;
};

}  // namespace server
