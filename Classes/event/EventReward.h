#pragma once

#include "engine/base/Object.h"
#include "user/Rewards.h"

namespace pugi {
class xml_node;
}

// The reward part of an event.
class EventReward : public engine::Object {
 public:
  Reward reward;

  std::string getName() const { return reward.getName(); }
  void readReward(const pugi::xml_node& event);
};
