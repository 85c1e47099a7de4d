#pragma once

#include "engine/base/Object.h"
#include "user/Rewards.h"

class RequestFields;
namespace pugi {
class xml_node;
}

// The reward part of an event.
class EventReward : public engine::Object {
 public:
  Reward reward;

  std::string getName() const { return reward.getName(); }
  void readReward(const pugi::xml_node& event);
  // What a claim sends. One that the player has claimed may have put something into the storage, which goes
  // along.
  RequestFields claimFields(int eventId, bool isClaimed) const;
};
