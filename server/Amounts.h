#pragma once

#include <string_view>

#include "Classes/rules/Goods.h"

namespace server {

// Never called, which is the point: a column that would call it doesn't compile.
void amountsAreNumbers();
void balancesAreEarned();

// The amounts of a row: balances and counters with a number each, as "exp=5 done.togoCnt=1". No amount comes
// from a request, so nothing but a number compiles here.
class Amounts {
 public:
  consteval Amounts(const char* text) : m_text(text) {
    bool isNumber = true;
    bool isValue = false;
    for (const char letter : m_text) {
      if (letter == ' ') {
        if (!isValue || !isNumber) amountsAreNumbers();
        isValue = false;
      } else if (letter == '=') {
        isValue = true;
        isNumber = false;
      } else if (isValue) {
        if (letter < '0' || letter > '9') amountsAreNumbers();
        isNumber = true;
      }
    }
    if (!m_text.empty() && (!isValue || !isNumber)) amountsAreNumbers();
  }

  std::string_view text() const { return m_text; }

 private:
  std::string_view m_text;
};

// What a row takes over from the request as it is: settings, names, and texts of the restaurant. Nothing that
// can be earned or paid compiles here.
class Wishes {
 public:
  consteval Wishes(const char* text) : m_text(text) {
    for (std::string_view rest = m_text; !rest.empty();) {
      const std::size_t end = std::min(rest.find(' '), rest.size());
      check(rest.substr(0, end));
      rest.remove_prefix(std::min(end + 1, rest.size()));
    }
  }

  std::string_view text() const { return m_text; }

 private:
  static constexpr void check(std::string_view entry) {
    entry = entry.substr(0, entry.find('='));
    if (entry.starts_with('@')) entry.remove_prefix(1);
    const std::string_view name = entry.substr(0, entry.find_last_not_of("0123456789") + 1);
    for (const rules::GoodNames& good : rules::GOODS)
      if (name == good.balance) balancesAreEarned();
    if (name.starts_with("done.") || name.ends_with("evel") || name.ends_with("Cnt")) balancesAreEarned();
  }

  std::string_view m_text;
};

}  // namespace server
