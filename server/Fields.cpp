/*
 * Reads texts and whole numbers out of one XML block of a request, and refuses the request when a
 * number isn't one. What is missing gives an empty text, 0 or an empty list. Elements and
 * attributes both go through numberIn, so the same limits hold for them; amount and attribute also
 * refuse what is negative.
 */
#include "server/Fields.h"

#include <algorithm>
#include <charconv>

#include "server/Refusal.h"

namespace server {
namespace {

// Far above all that can be earned, far below what a sum of many could overflow.
constexpr std::int64_t LARGEST = 1'000'000'000'000'000;

// Text and CDATA beside each other are separate pieces, so one value may have to be joined from
// several.
std::string textIn(pugi::xml_node element) {
  std::string text;
  for (const pugi::xml_node piece : element) text += piece.value();
  return text;
}

std::int64_t numberIn(std::string_view digits, const std::string& name) {
  if (digits.empty()) return 0;
  std::int64_t value = 0;
  const char* end = digits.data() + digits.size();
  const auto read = std::from_chars(digits.data(), end, value);
  // The number has to reach to the end of the text: "12x", " 12" and "+12" are refused, and so is
  // what doesn't fit into 64 bits.
  if (read.ec != std::errc() || read.ptr != end || value > LARGEST || value < -LARGEST) refuseDamaged(name);
  return value;
}

std::int64_t numberIn(pugi::xml_node element) {
  return numberIn(textIn(element), element.name());
}

}  // namespace

bool Fields::has(std::string_view name) const {
  return !m_block.child(std::string(name).c_str()).empty();
}

std::string Fields::text(std::string_view name) const {
  return textIn(m_block.child(std::string(name).c_str()));
}

std::int64_t Fields::number(std::string_view name) const {
  return numberIn(m_block.child(std::string(name).c_str()));
}

std::vector<std::int64_t> Fields::numbers(std::string_view name) const {
  const std::string wanted(name);  // the range only points to it
  std::vector<std::int64_t> values;
  for (const pugi::xml_node element : m_block.children(wanted.c_str())) values.push_back(numberIn(element));
  return values;
}

std::vector<Fields> Fields::elements(const char* name) const {
  std::vector<Fields> found;
  for (const pugi::xml_node element : m_block.children(name)) found.emplace_back(element);
  return found;
}

std::vector<std::int64_t> Fields::attributeNumbers(const char* name) const {
  std::vector<std::int64_t> values;
  for (std::string_view rest = m_block.attribute(name).value(); !rest.empty();) {
    const std::size_t end = std::min(rest.find(','), rest.size());
    // Nothing between two commas counts as 0, while a comma at the end adds no number: "3,,5"
    // gives 3, 0 and 5, but "3," gives 3 alone.
    values.push_back(numberIn(rest.substr(0, end), name));
    rest.remove_prefix(std::min(end + 1, rest.size()));
  }
  return values;
}

std::int64_t Fields::attribute(const char* name) const {
  const std::int64_t value = numberIn(m_block.attribute(name).value(), name);
  if (value < 0) refuseDamaged(name);
  return value;
}

std::int64_t Fields::amount(std::string_view name) const {
  const std::int64_t value = number(name);
  if (value < 0) refuseDamaged(std::string(name));
  return value;
}

}  // namespace server
