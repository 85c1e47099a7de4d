/*
 * Reads and writes the XML in which a floor's state is kept. StateText decodes and parses a text
 * and finds out from its root whether it uses old or today's names; each StateElement carries that
 * choice on to its children, so callers pass a StateName and needn't know the form. StateLine
 * builds elements with today's names only. Numbers pass through stateNumber and stateDecimal,
 * which keep them within fixed limits and give 0 for what isn't a number.
 */
#include "shop/StateText.h"

#include <algorithm>
#include <charconv>
#include <limits>

#include "cipher/Base64.h"
#include "network/XmlReader.h"
#include "network/XmlWriter.h"

namespace {

constexpr int LARGEST = 1'000'000'000;
// Whole numbers up to here are exact in a double, and far from any limit of what is computed from them.
constexpr double LATEST_TIME = 1e15;

// Without the blanks and the plus sign, which std::from_chars doesn't take.
std::string_view startOfNumber(std::string_view text) {
  text.remove_prefix(std::min(text.find_first_not_of(" \t\r\n"), text.size()));
  // The plus sign stays in front of a minus, so that "+-5" is no number instead of -5.
  if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
  return text;
}

}  // namespace

int stateNumber(std::string_view text) {
  text = startOfNumber(text);
  int number = 0;
  const auto end = std::from_chars(text.data(), text.data() + text.size(), number);
  // from_chars leaves the number at 0 when it doesn't fit, so the sign has to pick the limit. The
  // text can't be empty in this case.
  if (end.ec == std::errc::result_out_of_range) return text[0] == '-' ? -LARGEST : LARGEST;
  return std::clamp(number, -LARGEST, LARGEST);
}

double stateDecimal(std::string_view text) {
  text = startOfNumber(text);
  double number = 0;
  std::from_chars(text.data(), text.data() + text.size(), number);
  // Also false for what is no number at all.
  return number >= -LATEST_TIME && number <= LATEST_TIME ? number : 0;
}

int wholeNumber(double number) {
  constexpr double least = std::numeric_limits<int>::min();
  constexpr double most = std::numeric_limits<int>::max();
  // The clamp comes first because casting a double that doesn't fit an int is undefined. 2.9
  // becomes 2, and 3e9 the largest int.
  return static_cast<int>(std::clamp(number, least, most));
}

// --- Reading ---

const char* StateElement::nameOf(StateName name) const {
  const char* own = m_isOld ? name.old : name.today;
  // No XML name is empty, so a name that this form lacks finds nothing and the value counts as
  // missing.
  return own ? own : "";
}

std::vector<StateElement> StateElement::children(StateName name) const {
  std::vector<StateElement> found;
  for (const pugi::xml_node& child : m_node.children(nameOf(name))) found.emplace_back(child, m_isOld);
  return found;
}

// The view points into the parsed document and lasts only as long as that does.
std::string_view StateElement::text(StateName attribute) const {
  return m_node.attribute(nameOf(attribute)).value();
}

void StateElement::read(StateName attribute, int& field) const {
  // An old text that lacks the attribute leaves the field alone; in today's form a missing one
  // means 0.
  field = number(attribute, m_isOld ? field : 0);
}

int StateElement::number(StateName attribute, int missing) const {
  const std::string_view value = text(attribute);
  return value.empty() ? missing : stateNumber(value);
}

double StateElement::decimal(StateName attribute) const {
  return stateDecimal(text(attribute));
}

std::string StateElement::textOf(StateName child) const {
  return xml::textOf(m_node, nameOf(child));
}

int StateElement::numberOf(StateName child, int missing) const {
  const std::string value = textOf(child);
  return value.empty() ? missing : stateNumber(value);
}

double StateElement::timeOf(StateName child) const {
  return stateDecimal(textOf(child));
}

StateText::StateText(const std::string& base64, StateName root) : m_isEmpty(base64.empty()) {
  const std::string text = cipher::base64_decode(base64);
  if (!m_document.load_buffer(text.data(), text.size(), pugi::parse_default, pugi::encoding_utf8)) return;
  const pugi::xml_node old = m_document.child(root.old);
  // The old root wins if it is there. A StateName with just one name has only the old form, so its
  // text is always read as old.
  const pugi::xml_node node = old || !root.today ? old : m_document.child(root.today);
  m_root = StateElement(node, !old.empty());
  m_isReadable = !node.empty();
}

// --- Writing ---

StateLine& StateLine::add(StateName attribute, std::string value) {
  // Names and values are matched by position, so they must grow together. The attribute needs a
  // name in today's form.
  m_names.emplace_back(attribute.today);
  m_values.push_back(std::move(value));
  return *this;
}

std::string StateLine::whole() const {
  return XmlWriter::writeEleCompleteWithAttributes(m_element, m_tabs, m_names, m_values);
}

std::string StateLine::opening() const {
  // Without attributes there is no blank behind the name.
  return m_names.empty() ? XmlWriter::writeEleName(m_element, m_tabs, 0)
                         : XmlWriter::writeEleNameWithAttributes(m_element, m_tabs, m_names, m_values);
}

std::string StateLine::closing() const {
  return XmlWriter::writeEleName(m_element, m_tabs, 1);
}
