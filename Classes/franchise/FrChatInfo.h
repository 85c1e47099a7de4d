#pragma once

#include <cstdint>
#include <string>

#include "franchise/FrUserInfo.h"

// What a line of the club's chat tells.
enum ChatKind {
  CHAT_CLUB_CREATED = 0,
  CHAT_CLUB_CLOSED = 1,
  CHAT_TEXT = 2,
  CHAT_JOINED = 3,
  CHAT_LEFT = 4,
  CHAT_REMOVED = 5,
  CHAT_NOW_CO_CEO = 6,
  CHAT_NOW_CEO = 7,
  CHAT_CO_CEO_AGAIN = 8,
  CHAT_MEMBER_AGAIN = 9,
  CHAT_CLUB_CHANGED = 10,
  CHAT_MISSION_STARTED = 11,
  CHAT_MISSION_RESULT = 12,
  CHAT_MEMBER_SCORE = 13,
  CHAT_MISSION_ENDS_SOON = 14,
  CHAT_MISSION_ENDED = 15,
  CHAT_NOTE = 16,
  CHAT_CLUB_LEVEL = 17,
  CHAT_DADDY_WHALE = 19,
  CHAT_MOMMY_WHALE = 20,
  CHAT_WEEKLY_PRIZE = 21,
  CHAT_SALES_STARTED = 24,
  CHAT_SALES_STAR = 25,
  CHAT_SALES_END_SOON = 26,
  CHAT_SALES_ENDED = 27,
  CHAT_MISSION_AUTO_START = 28,
  CHAT_SALES_AUTO_START = 29,
  CHAT_KINDS = 30,
};

// A line of the club's chat: what a member says, or what has happened in the club. The writer's role is the
// one they had then.
class FrChatInfo : public FrUserInfo {
 public:
  void read(const pugi::xml_node& told);
  // Members talk on one tab, the club's news stand on the other.
  bool isChat() const;
  // The club's own news, without a member's name.
  bool isOfClub() const;
  std::string getText() const;
  enum class Mood { PLAIN, OWN, GOOD, SAD };
  Mood getMood() const;
  const char* getPicture() const;  // beside it; none for most

  std::int64_t chatId = 0;
  int type = CHAT_TEXT;
  std::string message;  // of a text; else a name, or numbers with commas
  bool isNew = false;   // it came while the player was looking
};
