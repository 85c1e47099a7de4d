#include "event/EventReward.h"

#include <pugixml.hpp>

void EventReward::readReward(const pugi::xml_node& event) {
  const auto number = [&event](const char* name) { return event.attribute(name).as_int(); };
  reward.good = rules::goodOf(&rules::GoodNames::event, number("rewardType"));
  reward.count = number(reward.good == rules::DECORATION ? "itemCnt" : "reward");
  reward.decoId = number("decoId");
  reward.itemId = number("itemId");
  reward.itemGrade = number("itemGrade");
}
