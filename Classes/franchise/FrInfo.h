#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Object.h"

namespace engine {
class Sprite;
}
namespace pugi {
class xml_node;
}

// A member's place in the club. Whoever has left it keeps a row in the missions they took part in.
enum ClubRole { LEFT = -1, MEMBER = 0, CO_CEO = 1, CEO = 2 };
enum ClubJoinType { ON_REQUEST = 0, ANYONE = 1 };
std::string clubRoleName(int role);
std::string clubJoinTypeName(int joinType);

// A club of players, as one of them sees it. `frId` is 0 for a player without a club.
class FrInfo : public engine::Object {
 public:
  // As the login and the club's own page tell it; and a row of a list.
  void read(const pugi::xml_node& told);
  void readListed(const pugi::xml_node& row);
  // What others see of the club, and the player's role in it. What the player has read there stays.
  void copy(FrInfo* target) const;
  void drawIcon(engine::Sprite* background, engine::Sprite* emblem) const;

  int frId = 0;
  std::string name;
  int level = 1, exp = 0;
  std::string greeting;
  int iconBg = 0, icon = 0;
  int chatLang = 0;
  int joinType = ON_REQUEST, minLevel = 0;
  int ceoId = 0;
  std::string ceoNickname;
  int memberCnt = 0, maxCnt = 30;
  std::string creDate;
  int autoStart = 0, autoStart2 = 0;  // missions and sales missions start by themselves

  // --- The player and the club ---
  int role = MEMBER;
  bool isOfficer() const { return role >= CO_CEO; }
  // Of the club that is looked at: whoever is neither member nor applicant can apply.
  static constexpr int CAN_APPLY = -1;
  int frStatus = 0;
  int joinRequest = 0;  // 1 while the player waits for an answer
  double joinTime = 0;
  std::int64_t firstChatId = 0, lastChatId = 0;  // the oldest line that the player may see; the last one read
  int lastMailId = 0;                            // the newest note that the player has read
  int requestCnt = 0, mailCnt = 0;               // waiting requests, new notes

  // --- In a list ---
  int index = 0;
  int score = 0, rank = 0;
};
