#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

// The text in the player's language. Both stand side by side where they are used.
const char* tr(const char* korean, const char* english);

// A name or an amount in a text. Numbers get their commas.
class Filling {
 public:
  Filling(const std::string& word);
  Filling(std::string_view word);
  Filling(const char* word);
  template <class Number>
  requires std::is_arithmetic_v<Number> Filling(Number amount)
      : m_text(withCommas(static_cast<double>(amount))) {}

  const std::string& text() const { return m_text; }

 private:
  static std::string withCommas(double amount);

  std::string m_text;
};

// The same with names and amounts in their places: {} is the next one, {0} the first. In Korean {을}, {은},
// {이}, {으로} and {와} are the particle that follows the word before it; in English {s} and {es} are there
// unless the last number before them is 1. Names have no plural: "{} x {}". What is paid is written by
// textOf(price), in user/Payment.h. tests/tools/texts_test.py knows these rules.
//
//   tr("{}{을} {}골드에 판매하시겠습니까?", "Do you want to sell {} for {} Gold?", name, price)
//   tr("보석 {}개", "{} diamond{s}", diamonds)
std::string fillIn(std::string_view text, std::initializer_list<Filling> fillings);
template <class... Values>
requires(sizeof...(Values) > 0) std::string
    tr(const char* korean, const char* english, const Values&... values) {
  return fillIn(tr(korean, english), {Filling(values)...});
}
