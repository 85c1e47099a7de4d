/*
 * Escapes text for XML by plain search and replace, with attributes building on the escaping for
 * element text.
 */
#include "Classes/cipher/XmlText.h"

namespace cipher {
namespace {

std::string replaced(std::string_view text, std::string_view what, std::string_view by) {
  std::string result;
  result.reserve(text.size());
  for (std::size_t at; (at = text.find(what)) != std::string_view::npos; text.remove_prefix(at + what.size()))
    result.append(text.substr(0, at)).append(by);
  return result.append(text);
}

}  // namespace

std::string xmlText(std::string_view text) {
  // Ampersands are replaced first; in the other order, the ampersand of a freshly written entity
  // would be escaped a second time.
  return replaced(replaced(text, "&", "&amp;"), "<", "&lt;");
}

std::string xmlAttribute(std::string_view text) {
  return replaced(xmlText(text), "\"", "&quot;");
}

std::string xmlCdata(std::string_view text) {
  return "<![CDATA[" + replaced(text, "]]>", "]]]]><![CDATA[>") + "]]>";
}

}  // namespace cipher
