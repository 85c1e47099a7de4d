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
  const char* old;
  const char* today = nullptr;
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
  int number(StateName attribute) const;

  // The content of the first child element of that name, for the kinds whose records keep their values so.
  std::string textOf(const char* child) const;
  int numberOf(const char* child) const;
  double timeOf(const char* child) const;  // seconds of the server's clock

 private:
  pugi::xml_node m_node;
  bool m_isOld = false;
};

// A whole text, by the name of its top-level element.
//
//   const StateText text(received, {"foodInfo", "fi"});
//   if (text.isEmpty()) return true;
//   if (!text.isReadable()) return false;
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

// Blanks, a sign, and digits up to the first other character; without digits 0. A number too large for the
// type becomes the largest one.
int stateNumber(std::string_view text);
// The same for a decimal number.
double stateTime(std::string_view text);
// A time where only whole seconds are kept.
int wholeSeconds(double time);
