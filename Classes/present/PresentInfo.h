#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Object.h"
#include "user/Rewards.h"

// A present in the mailbox: one kind of thing, from a friend or from the game's makers.
class PresentInfo : public engine::Object {
 public:
  int presentId = 0;
  int userId = 0;  // who sent it; 0: the game's makers
  std::string nickName;
  int level = 0;
  std::int64_t moment = 0;  // when it was sent
  std::string message;      // shown instead of the sender

  Reward reward;
  int whale = 0;  // in place of that: 1 the daddy, 2 the mommy

  bool claimed = false;
};
