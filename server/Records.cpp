/*
 * Turns one of a player's state texts, Base64 around XML, into a document whose records can be
 * looked up and changed, and back into a text. `find` and `findOrAdd` hand out nodes that point
 * into the document, `setValue` changes them in place, and the player sees nothing of it until
 * `keep`. `replaceState` takes a whole text instead and stores it as it came.
 */
#include "server/Records.h"

#include <algorithm>
#include <sstream>

#include "Classes/cipher/Base64.h"
#include "server/Player.h"
#include "server/Refusal.h"

namespace server {

Records::Records(const Player& player, std::string text, const char* root, const char* record)
    : m_text(std::move(text)), m_record(record) {
  const std::string xml = cipher::base64_decode(player.text(m_text));
  m_document.load_buffer(xml.data(), xml.size());
  m_root = m_document.child(root);
  // pugixml ignores an append to a null node, so without a root each new record would be lost.
  if (!m_root) m_root = m_document.append_child(root);
}

pugi::xml_node Records::find(Key key) const& {
  return m_root.find_child([&](pugi::xml_node record) {
    // A missing element reads as 0, so a key that asks for 0 also fits a record without it.
    return std::all_of(key.begin(), key.end(),
                       [&](const auto& value) { return valueOf(record, value.first) == value.second; });
  });
}

pugi::xml_node Records::findOrAdd(Key key) {
  if (const pugi::xml_node record = find(key)) return record;
  pugi::xml_node record = m_root.append_child(m_record);
  for (const auto& [name, value] : key) setValue(record, name, value);
  return record;
}

void Records::keep(Player& player) const {
  player.set(m_text, encodeState(m_document));
}

std::int64_t valueOf(pugi::xml_node record, const char* name) {
  return record.child(name).text().as_llong();
}

void setValue(pugi::xml_node record, const char* name, std::int64_t value) {
  setValue(record, name, std::to_string(value));
}

void setValue(pugi::xml_node record, const char* name, const std::string& text) {
  pugi::xml_node element = record.child(name);
  if (!element) element = record.append_child(name);
  element.text().set(text.c_str());
}

std::string encodeState(const pugi::xml_document& document) {
  std::ostringstream xml;
  document.save(xml, "", pugi::format_raw | pugi::format_no_declaration);
  return cipher::base64_encode(xml.str());
}

void replaceState(Player& player, std::string_view name, const std::string& text) {
  // Twice what the fullest storage takes. Whoever lists players loads it.
  constexpr std::size_t longest = 200'000;
  if (text.empty()) return;
  pugi::xml_document document;
  // The length comes first, so a longer text isn't even decoded. `refuseDamaged` throws, which
  // keeps `set` from being reached.
  if (text.size() > longest || !document.load_string(cipher::base64_decode(text).c_str()))
    refuseDamaged(std::string(name));
  player.set(name, text);
}

}  // namespace server
