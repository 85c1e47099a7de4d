/*
 * Puts XML elements together as strings. The public writers differ in how they turn a value into
 * content, as escaped text, character data or a number, and then share two helpers that add the
 * tabs, the tag and the line end. Nothing is kept between calls, so a piece takes its place in the
 * document only when the caller joins it to the others.
 */
#include "network/XmlWriter.h"

#include <cstdio>

#include "Kelpmoor.h"
#include "cipher/XmlText.h"
#include "common/Option.h"
#include "common/QtUtil.h"

namespace {

// Expects content that is already escaped or needs no escaping, since it is copied as it is.
std::string element(std::string_view name, std::string_view content, int tabs) {
  std::string result = XmlWriter::insertTab(tabs);
  result.append("<").append(name).append(">").append(content).append("</").append(name).append(">\n");
  return result;
}

// `end` closes the tag and decides whether the element is complete or stays open for children.
std::string tagWithAttributes(std::string_view name, int tabs, const std::vector<std::string>& keys,
                              const std::vector<std::string>& values, std::string_view end) {
  std::string result = XmlWriter::insertTab(tabs);
  result.append("<").append(name).append(" ");
  for (std::size_t i = 0; i < keys.size(); ++i) {
    // Reading by at() throws std::out_of_range if there are fewer values than keys; surplus values
    // are ignored. Only the values are escaped, so a key must be a valid attribute name.
    result.append(keys[i]).append("=\"").append(cipher::xmlAttribute(values.at(i))).append("\" ");
  }
  return result.append(end);
}

}  // namespace

std::string XmlWriter::insertTab(int count) {
  // A negative count would turn into a huge length, so it counts as 0.
  return std::string(count > 0 ? count : 0, '\t');
}

std::string XmlWriter::writeEleName(std::string_view name, int tabs, int close) {
  return insertTab(tabs).append(close ? "</" : "<").append(name).append(">\n");
}

std::string XmlWriter::writeEleComplete(std::string_view name, const char* value, int tabs) {
  // A null pointer gives no element at all, while an empty text gives an element with nothing in
  // it.
  return value ? element(name, cipher::xmlText(value), tabs) : "";
}

std::string XmlWriter::writeEleComplete(std::string_view name, const std::string& value, int tabs) {
  return element(name, cipher::xmlText(value), tabs);
}

std::string XmlWriter::writeEleComplete(std::string_view name, int value, int tabs) {
  return element(name, std::to_string(value), tabs);
}

std::string XmlWriter::writeEleComplete(std::string_view name, long value, int tabs) {
  return element(name, std::to_string(value), tabs);
}

std::string XmlWriter::writeEleComplete(std::string_view name, double value, int tabs) {
  // Numbers with a fraction go through dtoa(), as std::to_string() would write six decimals for
  // each: 0.5 as 0.500000.
  return element(name, dtoa(value), tabs);
}

std::string XmlWriter::writeEleCdata(std::string_view name, const char* value, int tabs) {
  return value ? element(name, cipher::xmlCdata(value), tabs) : "";
}

std::string XmlWriter::writeEleCdata(std::string_view name, const std::string& value, int tabs) {
  return element(name, cipher::xmlCdata(value), tabs);
}

std::string XmlWriter::writeEleCompleteWithAttributes(std::string_view name, int tabs,
                                                      const std::vector<std::string>& keys,
                                                      const std::vector<std::string>& values) {
  return tagWithAttributes(name, tabs, keys, values, "/>\n");
}

std::string XmlWriter::writeEleNameWithAttributes(std::string_view name, int tabs,
                                                  const std::vector<std::string>& keys,
                                                  const std::vector<std::string>& values) {
  // The element stays open: the caller writes the children and then the closing tag with
  // writeEleName().
  return tagWithAttributes(name, tabs, keys, values, ">\n");
}

std::string XmlWriter::getRequestHeader(int opCode, int forKakao) {
  // The header is closed at the end but "wabri" is not: the body follows inside it, and the caller
  // has to close it.
  return writeEleName("wabri", 0, 0) + writeEleName("header", 1, 0) + writeEleComplete("opCode", opCode, 2) +
         writeEleComplete("lang", m_kelpmoor->option->lang, 2) +
         writeEleComplete("appVersion", m_kelpmoor->qtUtil->getVersionCode(), 2) +
         writeEleComplete("carrier", m_kelpmoor->qtUtil->getCarrier(), 2) +
         writeEleComplete("flag", m_kelpmoor->m_bFlag ? 1 : 0, 2) +
         writeEleComplete("forKakao", forKakao, 2) + writeEleName("header", 1, 1);
}
