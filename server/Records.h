#pragma once

#include <cstdint>
#include <initializer_list>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <utility>

namespace server {

class Player;

// One of the state texts that only the server writes: a list of records whose values are child elements, such
// as
//   <whaleInfo><whale><whaleId>0</whaleId><touchCnt>3</touchCnt></whale></whaleInfo>
// Changes reach the player with `keep`.
class Records {
 public:
  using Key = std::initializer_list<std::pair<const char*, std::int64_t>>;

  // `text` is the player's value, `root` and `record` are the elements in it.
  Records(const Player& player, std::string text, const char* root, const char* record);

  // The first record with all these values; an empty node when there is none.
  // The records live no longer than this object, so nobody may ask one that is gone with the line.
  pugi::xml_node find(Key key) const&;
  pugi::xml_node find(Key key) const&& = delete;
  pugi::xml_node findOrAdd(Key key);
  auto all() const& { return m_root.children(m_record); }
  void all() const&& = delete;
  pugi::xml_node root() const { return m_root; }
  void keep(Player& player) const;

 private:
  std::string m_text;
  const char* m_record;
  pugi::xml_document m_document;
  pugi::xml_node m_root;
};

std::int64_t valueOf(pugi::xml_node record, const char* name);  // 0 when missing
void setValue(pugi::xml_node record, const char* name, std::int64_t value);
void setValue(pugi::xml_node record, const char* name, const std::string& text);

// A state document as it is stored and as it travels.
std::string encodeState(const pugi::xml_document& document);

// Takes over a state text that the game sent. An empty one says that the game had nothing to tell, and one
// that can't be read would lock the player out, so neither replaces what is there. Refuses the latter, and
// one that is longer than a whole restaurant.
void replaceState(Player& player, std::string_view name, const std::string& text);

}  // namespace server
