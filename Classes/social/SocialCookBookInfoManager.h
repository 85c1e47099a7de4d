#pragma once

#include "cookbook/StallRecipes.h"
#include "social/SocialFoodInfo.h"

// The recipes of the stand for friends.
class SocialCookBookInfoManager : public StallRecipes<SocialFoodInfo> {
 public:
  SocialCookBookInfoManager() : StallRecipes("cook/social_food_info.xml") {}
};
