#pragma once

#include "cafe/CafeManager.h"

// What the server tells of a visited friend's second floor. Only what can be seen there is told; its
// reputation is reckoned from the floor.
class FriendCafeManager : public CafeManager {
 public:
  Request* getFriendCafeInfo();

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;
};
