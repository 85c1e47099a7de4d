/*
 * Builds the XML text of an answer. Single values go through element, which passes their text
 * through cipher::xmlText, while lists and copied elements are taken as finished XML. All of it is
 * appended to one body in the order of the calls, and document puts the header before it at the
 * end.
 */
#include "server/Answer.h"

#include <sstream>

#include "Classes/cipher/Base64.h"
#include "Classes/cipher/Signature.h"
#include "Classes/cipher/XmlText.h"

namespace server {
namespace {

std::string around(std::string_view name, std::string_view xml) {
  return "<" + std::string(name) + ">" + std::string(xml) + "</" + std::string(name) + ">\n";
}

std::string textOf(pugi::xml_node element) {
  std::ostringstream xml;
  element.print(xml, "", pugi::format_raw);
  return xml.str();
}

}  // namespace

std::string element(std::string_view name, std::string_view text) {
  return around(name, cipher::xmlText(text));
}

std::string elements(const std::vector<Value>& values) {
  std::string all;
  for (const auto& [name, text] : values) all += element(name, text);
  return all;
}

void Answer::addList(std::string_view name, std::string_view rows) {
  m_body += around(name, rows);
}

void Answer::warn(int result, std::string_view message) {
  m_warning = result;
  add("errMsg", message);
}

void Answer::copy(pugi::xml_node element) {
  m_body += textOf(element) + "\n";
}

void Answer::addSigned(std::string_view name, std::string_view values, std::string_view key) {
  addSignedText(name, around(name, values), key);
}

void Answer::addSigned(std::string_view name, pugi::xml_node element, std::string_view key) {
  addSignedText(name, textOf(element), key);
}

// The signature is made from the Base64 text, not from the XML inside it, and its element follows
// directly after the block.
void Answer::addSignedText(std::string_view name, const std::string& xml, std::string_view key) {
  const std::string block = cipher::base64_encode(xml);
  add(name, block);
  add("encCrc", cipher::getEncCrc(block, key));
}

// A warning counts only when result is 0: after warn(7, ...), document(5, 0) tells 7, but
// document(5, 3) tells 3.
std::string Answer::document(int opcode, int result) const {
  const std::string header = element("result", std::to_string(result == 0 ? m_warning : result)) +
                             element("opCode", std::to_string(opcode));
  return around("wabri", around("header", header) + around("body", m_body));
}

}  // namespace server
