#pragma once

#include <cstdint>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

namespace server {

// The values of one block of a request. They come from outside: a number that is none, or that no honest game
// could send, refuses the request.
class Fields {
 public:
  explicit Fields(pugi::xml_node block = {}) : m_block(block) {}

  bool has(std::string_view name) const;
  std::string text(std::string_view name) const;                   // empty when missing
  std::int64_t number(std::string_view name) const;                // 0 when missing
  std::int64_t amount(std::string_view name) const;                // a number that isn't negative
  std::vector<std::int64_t> numbers(std::string_view name) const;  // for a field that comes several times
  // Fields that have attributes in place of a value.
  std::vector<Fields> elements(const char* name) const;
  std::vector<std::int64_t> attributeNumbers(const char* name) const;  // with commas between them
  std::int64_t attribute(const char* name) const;                      // 0 when missing, never negative

 private:
  pugi::xml_node m_block;
};

}  // namespace server
