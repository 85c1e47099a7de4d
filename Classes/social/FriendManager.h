#pragma once

#include "network/QtHttpClient.h"
#include "user/UserInfo.h"

// Friends and visits.
class FriendManager : public QtHttpClient {
 public:
  // Whose restaurant is being visited; none at home.
  engine::Ref<UserInfo> friendInfo;
};
