#pragma once

#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

// The texts in which the server keeps a restaurant: Base64 around a small XML document. Many kinds have an
// old dialect, with long names, and today's, with names of one to three letters. Readers take both through
// these classes and name every element and attribute once; writers write today's.

// A name in the old dialect and in today's; none where the dialect hasn't got it.
struct StateName {
  constexpr StateName(const char* oldName, const char* todaysName = nullptr)
      : old(oldName), today(todaysName) {}

  const char* old;
  const char* today;
};

// An element, read in the dialect of its text.
class StateElement {
 public:
  StateElement() = default;
  StateElement(pugi::xml_node node, bool isOld) : m_node(node), m_isOld(isOld) {}

  bool isOld() const { return m_isOld; }
  std::vector<StateElement> children(StateName name) const;

  // Reads an attribute. One that is missing or empty leaves the field as it is in the old dialect, and sets
  // it to 0 in today's.
  void read(StateName attribute, int& field) const;
  int number(StateName attribute, int missing = 0) const;
  double decimal(StateName attribute) const;
  std::string_view text(StateName attribute) const;

  // The content of the first child element of that name.
  std::string textOf(StateName child) const;
  int numberOf(StateName child, int missing = 0) const;
  double timeOf(StateName child) const;  // seconds of the server's clock

 private:
  const char* nameOf(StateName name) const;

  pugi::xml_node m_node;
  bool m_isOld = false;
};

// A whole text, by the name of its top-level element.
//
//   const StateText text(received, {"foodInfo", "fi"});
//   if (!text.isReadable()) return text.isEmpty();
//   for (const StateElement& food : text.root().children({"food", "o"})) ...
class StateText {
 public:
  StateText(const std::string& base64, StateName root);

  // Nothing was sent, so nothing changes.
  bool isEmpty() const { return m_isEmpty; }
  // The text arrived whole and is of this kind.
  bool isReadable() const { return m_isReadable; }
  const StateElement& root() const { return m_root; }

 private:
  pugi::xml_document m_document;
  StateElement m_root;
  bool m_isEmpty;
  bool m_isReadable = false;
};

// An element to write, with its attributes in the order in which they are added.
class StateLine {
 public:
  StateLine(StateName element, int tabs) : m_element(element.today), m_tabs(tabs) {}

  StateLine& add(StateName attribute, int value) { return add(attribute, std::to_string(value)); }
  StateLine& add(StateName attribute, std::string value);
  std::string whole() const;
  std::string opening() const;
  std::string closing() const;

 private:
  std::string m_element;
  int m_tabs;
  std::vector<std::string> m_names, m_values;
};

// Blanks, a sign, and digits up to the first other character; without digits 0. No number is larger than a
// billion, so that one can be added to another.
int stateNumber(std::string_view text);
// The same for a decimal number, which may be a time.
double stateDecimal(std::string_view text);
// Without what stands behind the point.
int wholeNumber(double number);
