#pragma once

#include <cstdint>
#include <map>
#include <pugixml.hpp>
#include <string>

#include "server/Club.h"

namespace server {

class Game;

// What neighbours say in a club's chat: neighbours/talk.xml has the words, and what they tell of missions is
// true at the moment at which they say it.
class ClubTalk {
 public:
  explicit ClubTalk(Game& game);

  static constexpr std::int64_t NOTHING = -1;
  std::int64_t topic(const char* name) const;
  // What a member's words bring up, or nothing.
  std::int64_t answerTo(const std::string& said) const;

  Text say(const ClubReply& reply, const Club& club) const;

 private:
  using Facts = std::map<std::string, Text>;
  Facts factsOf(const ClubReply& reply, const Club& club) const;

  Game& m_game;
  const pugi::xml_document& m_file;
  const pugi::xml_document& m_missions;
};

}  // namespace server
