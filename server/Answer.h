#pragma once

#include <concepts>
#include <cstdint>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace server {

std::string element(std::string_view name, std::string_view text);

struct Value {
  Value(const char* called, std::string value) : name(called), text(std::move(value)) {}
  Value(const char* called, std::integral auto value) : name(called), text(std::to_string(value)) {}

  const char* name;
  std::string text;
};
// Several at once, such as a row of a list.
std::string elements(const std::vector<Value>& values);

// The body of an answer, which grows as the request is worked on.
class Answer {
 public:
  void add(std::string_view name, std::string_view text) { m_body += element(name, text); }
  void add(std::string_view name, std::int64_t value) { add(name, std::to_string(value)); }
  // One whose rows are elements already.
  void addList(std::string_view name, std::string_view rows);
  // An element with all that is in it.
  void copy(pugi::xml_node element);
  // A block that the game checks: the Base64 text of these values inside an element of that name, and its
  // signature.
  void addSigned(std::string_view name, std::string_view values, std::string_view key);
  // The same for a block that is an element already.
  void addSigned(std::string_view name, pugi::xml_node element, std::string_view key);

  // For what is granted, but not quite as it was asked.
  void warn(int result, std::string_view message);

  std::string document(int opcode, int result) const;

 private:
  void addSignedText(std::string_view name, const std::string& xml, std::string_view key);

  std::string m_body;
  int m_warning = 0;
};

}  // namespace server
