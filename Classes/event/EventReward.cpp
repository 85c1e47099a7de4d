/*
 * Reads the reward from an event's element and puts together the fields with which it is claimed.
 */
#include "event/EventReward.h"

#include <pugixml.hpp>

#include "Kelpmoor.h"
#include "network/RequestFields.h"
#include "shop/StorageManager.h"
#include "user/UserInfo.h"

void EventReward::readReward(const pugi::xml_node& event) {
  const auto number = [&event](const char* name) { return event.attribute(name).as_int(); };
  reward.good = rules::goodOf(&rules::GoodNames::event, number("rewardType"));
  // The amount of a decoration stands in another attribute than that of the other goods, so the
  // kind has to be known first.
  reward.count = number(reward.good == rules::DECORATION ? "itemCnt" : "reward");
  reward.decoId = number("decoId");
  reward.itemId = number("itemId");
  reward.itemGrade = number("itemGrade");
}

RequestFields EventReward::claimFields(int eventId, bool isClaimed) const {
  RequestFields fields;
  fields.user().cdata("nickName", player().nickName).add("eventId", eventId);
  // The storage is written out as it is at this call.
  if (isClaimed && reward.good == rules::DECORATION)
    fields.state("storageInfo", m_kelpmoor->storageManager->storageInfoToXml2());
  return fields;
}
