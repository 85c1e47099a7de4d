#pragma once

#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <type_traits>

#include "rules/Texts.h"

// How the fields of the server's documents are read. What is missing reads as an empty text or 0.
namespace xml {

// The header of a request or an answer; none for anything else. Any well-formed page may come back on a
// foreign network, and only our own document is an answer.
inline pugi::xml_node readHeader(pugi::xml_document& document, std::string_view text) {
  const bool isWhole = document.load_buffer(text.data(), text.size());
  return isWhole ? document.child("wabri").child("header") : pugi::xml_node();
}

// The element's text whole: a writer may have split it over several CDATA sections.
inline std::string textOf(const pugi::xml_node& parent, const char* name) {
  std::string text;
  for (const pugi::xml_node& piece : parent.child(name)) text += piece.value();
  return text;
}

inline void read(const pugi::xml_node& parent, const char* name, std::string& field) {
  field = textOf(parent, name);
}

// What other players have written comes through a server that may be anybody's.
inline void read(const pugi::xml_node& parent, const char* name, std::string& field,
                 const rules::TextKind& kind) {
  field = rules::readablePart(textOf(parent, name), kind);
}

template <class Number>
requires std::is_arithmetic_v<Number>
void read(const pugi::xml_node& parent, const char* name, Number& field) {
  const pugi::xml_text text = parent.child(name).text();
  if constexpr (std::is_same_v<Number, bool>) {
    field = text.as_int() != 0;
  } else if constexpr (std::is_same_v<Number, int>) {
    field = text.as_int();
  } else if constexpr (std::is_integral_v<Number>) {
    field = static_cast<Number>(text.as_double());
  } else {
    field = text.as_double();
  }
}

// The same from attributes, which hold the records of data files and long lists.
inline void readAttribute(const pugi::xml_node& node, const char* name, std::string& field) {
  field = node.attribute(name).value();
}

template <class Number>
requires std::is_arithmetic_v<Number>
void readAttribute(const pugi::xml_node& node, const char* name, Number& field) {
  const pugi::xml_attribute value = node.attribute(name);
  if constexpr (std::is_same_v<Number, int>) {
    field = value.as_int();
  } else if constexpr (std::is_integral_v<Number>) {
    field = static_cast<Number>(value.as_llong());
  } else {
    field = value.as_double();
  }
}

}  // namespace xml
