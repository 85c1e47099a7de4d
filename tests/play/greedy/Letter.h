#pragma once

#include <ctime>
#include <functional>
#include <pugixml.hpp>
#include <random>
#include <string>
#include <vector>

#include "server/Player.h"
#include "server/Row.h"

// A request as the game has sent it, to be changed and signed again.
class Letter {
 public:
  Letter(const std::string& document, std::time_t date);
  Letter(const Letter& other);
  Letter& operator=(const Letter&) = delete;

  int opcode() const { return m_opcode; }
  const server::Row* row() const { return m_row; }
  std::time_t date() const { return m_date; }
  pugi::xml_node fields() const { return m_fields.first_child(); }
  std::int64_t user() const { return fields().child("userId").text().as_llong(); }

  void setValue(const char* name, const std::string& value);
  // Signed with the player's session.
  std::string document(const std::string& session) const;

 private:
  int m_opcode = 0;
  const server::Row* m_row = nullptr;
  std::time_t m_date;
  pugi::xml_document m_document;  // its body's block is written anew
  pugi::xml_document m_fields;
};

// One thing that somebody could say instead.
struct Lie {
  std::string what;
  std::function<void(Letter& letter)> tell;
};

// Every number as another one, every list with one element more, less or unknown, and every text of things
// with more, better or larger ones. Texts that the row keeps and the request left out are told as well.
std::vector<Lie> liesAbout(const Letter& letter, const server::Player& player, std::mt19937& random);
