#pragma once

#include "cookbook/CookBookInfoManager.h"
#include "foodTruck/TruckCookBookInfoManager.h"
#include "network/QtHttpClient.h"
#include "social/SocialCookBookInfoManager.h"
#include "user/UserInfo.h"

// Friends and visits.
class FriendManager : public QtHttpClient {
 public:
  // Whose restaurant is being visited; none at home.
  engine::Ref<UserInfo> friendInfo;
  // Their recipes.
  engine::Ref<CookBookInfoManager> cookBookInfoManager = engine::make<CookBookInfoManager>();
  engine::Ref<SocialCookBookInfoManager> socialCookBookInfoManager =
      engine::make<SocialCookBookInfoManager>();
  engine::Ref<TruckCookBookInfoManager> truckCookBookInfoManager = engine::make<TruckCookBookInfoManager>();
};
