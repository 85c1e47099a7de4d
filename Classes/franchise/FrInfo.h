#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Object.h"

// A club of players, as one of them sees it. `frId` is 0 for a player without a club.
class FrInfo : public engine::Object {
 public:
  int frId = 0;
  std::string frName;
  int frIconBg = 0, frIcon = 0;
  int frLevel = 1, frExp = 0;
  int frChatLang = 0;
  int frJoinType = 0, frMinLevel = 0;
  int frMaxCnt = 30, frCnt = 0;
  int frCeoId = 0;
  std::string frCeoNickname;
  std::string frCredate;
  int frRole = 0;  // the player's
  std::int64_t frFirstChatId = 0, frLastChatId = 0;
  int frLastMailId = 0;
  double frJoinTime = 0;
  int frAutoStart = 0, frAutoStart2 = 0;
  int frJoinRequest = 0;  // the club that the player has asked to join
};
