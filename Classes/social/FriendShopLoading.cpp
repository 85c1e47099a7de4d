/*
 * Bridges the time between two visits with a tile of the next friend. init draws the tile and asks
 * for the visit after a short delay; process then waits for one of two ends, a new friendShop or
 * the visit being called off.
 */
#include "social/FriendShopLoading.h"

#include "Kelpmoor.h"
#include "engine/Host.h"
#include "engine/system/Scheduler.h"
#include "social/FriendMap.h"
#include "social/FriendMapItemInfo.h"
#include "social/FriendShop.h"
#include "social/Visit.h"

bool FriendShopLoading::init(int index) {
  constexpr float untilAsked = 0.1F;  // the restaurant before is gone by then
  m_index = index;
  // The friend map must be open: its list gives the friend here and again when the visit is asked
  // for.
  const auto& friends = openedPopup<FriendMap>()->friends();
  if (!read("ccb/social/loading.ccbi")) return false;
  auto* tile = engine::create<FriendMapItemInfo>();
  // The index counts from 0 and the text from 1, so index 0 of 12 friends reads "1/12".
  tile->drawFriendInfo(friends[index], std::to_string(index + 1) + "/" + std::to_string(friends.size()));
  node("layerFriend")->addChild(tile);
  engine::host().scheduler().after(untilAsked,
                                   engine::Callback<float>(this, &FriendShopLoading::getFriendInfo));
  return true;
}

void FriendShopLoading::getFriendInfo(float) {
  Visit::to(openedPopup<FriendMap>()->friends()[m_index]->userId, VisitFrom::FRIEND_MAP, m_index);
}

// The player is there; or back on the map, as it can't be opened.
void FriendShopLoading::process() {
  const bool isBack = !m_kelpmoor->m_bVisiting;
  // Still visiting but without a restaurant means that the answer is on its way.
  if (!m_kelpmoor->friendShop && !isBack) return;
  // Closed in both cases, and before the map takes over again.
  close();
  if (!isBack) return;
  openedPopup<FriendMap>()->backFromFriendShop(m_index);
  openedPopup<FriendMap>()->playerReturns();
}
