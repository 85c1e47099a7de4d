/*
 * Builds the player's record with its companions, and answers questions about server time and
 * running events. Time is the device clock plus the record's timeDiff. The event checks ask the
 * event manager anew at each call and leave their result in a field as well, so such a field is
 * only as fresh as the last check.
 */
#include "user/UserManager.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "cookbook/CookBookInfoManager.h"
#include "engine/Host.h"
#include "engine/system/Clock.h"
#include "event/EventManager2.h"
#include "foodTruck/TruckCookBookInfoManager.h"
#include "franchise/FrInfo.h"
#include "franchise/FrWarInfo.h"
#include "network/Messages.h"
#include "rules/Results.h"
#include "social/SocialCookBookInfoManager.h"

UserInfo& player() {
  return *m_kelpmoor->userManager->userInfo;
}

UserManager::UserManager()
    : userInfo(engine::make<UserInfo>()),
      frInfo(engine::make<FrInfo>()),
      frWarInfo(engine::make<FrWarInfo>()),
      cookBookInfoManager(engine::make<CookBookInfoManager>()),
      socialCookBookInfoManager(engine::make<SocialCookBookInfoManager>()),
      truckCookBookInfoManager(engine::make<TruckCookBookInfoManager>()) {}

UserManager::~UserManager() = default;

void UserManager::onHttpRequestFailed(const engine::Callback<bool>& callback) {
  callback(fail(MSG_CONNECTION_ERROR, rules::SERVER_ERROR));
}

double UserManager::getServerTimeSecs() const {
  // The clock is cut to whole seconds before the difference is added: 100.9 with a difference of 2
  // gives 102.
  return static_cast<double>(static_cast<std::int64_t>(engine::host().clock().now())) + userInfo->timeDiff;
}

std::int64_t UserManager::getServerTimeMillis() const {
  // Cut to whole seconds first, so the result is a multiple of 1000.
  return static_cast<std::int64_t>(getServerTimeSecs()) * 1000;
}

void UserManager::checkItemDiscount() {
  // Cleared first, so that the discount of an event that has ended doesn't linger.
  userInfo->itemDiscount = {};
  const double now = getServerTimeSecs();
  for (const auto& event : m_kelpmoor->eventManager2->events()) {
    if (event->eventType != EVENT_DECO_DISCOUNT || !event->isRunning(now)) continue;
    // The subtype serves as the index below and must lie within the list.
    if (event->subType < 0 || event->subType >= static_cast<int>(userInfo->itemDiscount.size())) continue;
    // If two running events share a subtype, the later one in the list wins.
    userInfo->itemDiscount[event->subType] = event->discountRatio;
  }
}

int UserManager::getDiscount() {
  checkItemDiscount();
  // Takes the first discount above 0 in subtype order, not the largest: 0, 20, 30 gives 20.
  const auto found = std::ranges::find_if(userInfo->itemDiscount, [](int discount) { return discount > 0; });
  return found == userInfo->itemDiscount.end() ? 0 : *found;
}

bool UserManager::checkBoosterEvent() {
  const bool cheaper = m_kelpmoor->eventManager2->checkEvent(EVENT_BOOSTER_SALE);
  boosterEvent = cheaper ? 1 : 0;
  return cheaper;
}

bool UserManager::checkGiftCard2xEvent() {
  giftCard2xEvent = m_kelpmoor->eventManager2->checkEvent(EVENT_GIFT_CARD_2X) ? 1 : 0;
  return giftCard2xEvent != 0;
}
