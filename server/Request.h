#pragma once

#include <cstdint>
#include <pugixml.hpp>
#include <string>

namespace server {

// A request document as it came in.
class Request {
 public:
  explicit Request(const std::string& text, std::int64_t date = 0);

  // False for a text that is no request at all.
  bool isValid() const { return m_opcode > 0; }
  int opcode() const { return m_opcode; }
  // When it was asked, by the game's clock; 0 when that isn't known.
  std::int64_t date() const { return m_date; }
  bool isKorean() const { return header().child("lang").text().as_int() == 0; }
  pugi::xml_node header() const { return m_document.child("wabri").child("header"); }
  pugi::xml_node body() const { return m_document.child("wabri").child("body"); }

 private:
  pugi::xml_document m_document;
  int m_opcode = 0;
  std::int64_t m_date;
};

}  // namespace server
