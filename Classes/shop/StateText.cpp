#include "shop/StateText.h"

#include <algorithm>
#include <charconv>
#include <limits>

#include "cipher/Base64.h"

namespace {

// Whole numbers up to here are exact in a double, and far from any limit of what is computed from them.
constexpr double LATEST_TIME = 1e15;

// Without the blanks and the plus sign, which std::from_chars doesn't take.
std::string_view startOfNumber(std::string_view text) {
  text.remove_prefix(std::min(text.find_first_not_of(" \t\r\n"), text.size()));
  if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
  return text;
}

}  // namespace

int stateNumber(std::string_view text) {
  text = startOfNumber(text);
  int number = 0;
  const auto end = std::from_chars(text.data(), text.data() + text.size(), number);
  if (end.ec != std::errc::result_out_of_range) return number;
  return text[0] == '-' ? std::numeric_limits<int>::min() : std::numeric_limits<int>::max();
}

double stateTime(std::string_view text) {
  text = startOfNumber(text);
  double time = 0;
  std::from_chars(text.data(), text.data() + text.size(), time);
  // Also false for what is no number at all.
  return time >= -LATEST_TIME && time <= LATEST_TIME ? time : 0;
}

int wholeSeconds(double time) {
  constexpr double least = std::numeric_limits<int>::min();
  constexpr double most = std::numeric_limits<int>::max();
  return static_cast<int>(std::clamp(time, least, most));
}

std::vector<StateElement> StateElement::children(StateName name) const {
  std::vector<StateElement> found;
  const char* wanted = m_isOld ? name.old : name.today;
  if (!wanted) return found;
  for (const pugi::xml_node& child : m_node.children(wanted)) found.emplace_back(child, m_isOld);
  return found;
}

void StateElement::read(StateName attribute, int& field) const {
  const char* name = m_isOld ? attribute.old : attribute.today;
  const std::string_view value = name ? m_node.attribute(name).value() : "";
  if (!value.empty() || !m_isOld) field = stateNumber(value);
}

int StateElement::number(StateName attribute) const {
  int value = 0;
  read(attribute, value);
  return value;
}

std::string StateElement::textOf(const char* child) const {
  // A writer may have split the text over several CDATA sections.
  std::string text;
  for (const pugi::xml_node& piece : m_node.child(child)) text += piece.value();
  return text;
}

int StateElement::numberOf(const char* child) const {
  return stateNumber(textOf(child));
}

double StateElement::timeOf(const char* child) const {
  return stateTime(textOf(child));
}

StateText::StateText(const std::string& base64, StateName root) : m_isEmpty(base64.empty()) {
  const std::string text = cipher::base64_decode(base64);
  if (!m_document.load_buffer(text.data(), text.size(), pugi::parse_default, pugi::encoding_utf8)) return;
  const pugi::xml_node old = m_document.child(root.old);
  const pugi::xml_node node = old || !root.today ? old : m_document.child(root.today);
  m_root = StateElement(node, !old.empty());
  m_isReadable = !node.empty();
}
