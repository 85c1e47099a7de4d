#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Object.h"

// Writes the documents that go to the server, one element a line, indented by tabs. Every operation returns a
// new piece of text; the caller puts the pieces together in order. Text is escaped here and nowhere else.
class XmlWriter : public engine::Object {
 public:
  // The document's start with the fields that every request carries.
  static std::string getRequestHeader(int opCode, int forKakao = 0);

  // An opening tag, or the closing one.
  static std::string writeEleName(std::string_view name, int tabs, int close);
  // A whole element. Without a text (a null pointer) the element is left out.
  static std::string writeEleComplete(std::string_view name, const char* value, int tabs);
  static std::string writeEleComplete(std::string_view name, const std::string& value, int tabs);
  static std::string writeEleComplete(std::string_view name, int value, int tabs);
  static std::string writeEleComplete(std::string_view name, long value, int tabs);
  static std::string writeEleComplete(std::string_view name, double value, int tabs);
  static std::string writeEleCdata(std::string_view name, const char* value, int tabs);
  static std::string writeEleCdata(std::string_view name, const std::string& value, int tabs);
  // Keys and values go together by position.
  static std::string writeEleCompleteWithAttributes(std::string_view name, int tabs,
                                                    const std::vector<std::string>& keys,
                                                    const std::vector<std::string>& values);
  static std::string writeEleNameWithAttributes(std::string_view name, int tabs,
                                                const std::vector<std::string>& keys,
                                                const std::vector<std::string>& values);
  static std::string insertTab(int count);
};
