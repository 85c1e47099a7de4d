#pragma once

#include <cstdint>
#include <string>

#include "user/UserInfo.h"

namespace pugi {
class xml_node;
}

// A club member, an applicant, or whoever took part in one of its missions.
class FrUserInfo : public UserInfo {
 public:
  // Takes what the row tells; the rest keeps its value.
  void read(const pugi::xml_node& row);

  int frId = 0;
  int role = 0;   // ClubRole
  int index = 0;  // its place in the list
  static constexpr int NORMAL = 1;
  int status = NORMAL;       // anything else: the account was deleted
  int score = 0, rank = 0;   // in a mission or a sales mission
  std::int64_t creTime = 0;  // when the member joined
};

// A note on the club's board.
struct FrMailInfo : engine::Object {
  void read(const pugi::xml_node& told);

  int mailId = 0;
  int userId = 0, role = 0;  // the writer, and the role they had then
  std::string nickname;
  std::string message;
  std::int64_t moment = 0;  // when it was written
};
