#pragma once

#include <vector>

#include "social/SocialFoodInfo.h"

// The recipes of the stand for friends. A dish's id is its place in the list.
class SocialCookBookInfoManager : public engine::Object {
 public:
  SocialFoodInfo* getFoodInfo(int id) const {
    return id >= 0 && id < static_cast<int>(foods.size()) ? foods[id].get() : nullptr;
  }

  std::vector<engine::Ref<SocialFoodInfo>> foods;
};
