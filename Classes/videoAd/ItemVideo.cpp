/*
 * Takes one video from the request to the reward. start asks the server first, the video plays on
 * its answer, earned claims the reward, and only the answer to that claim credits the good.
 */
#include "videoAd/ItemVideo.h"

#include <utility>

#include "Kelpmoor.h"
#include "engine/system/Log.h"
#include "network/Request.h"
#include "shop/Restaurant.h"
#include "shop/StatusBar.h"
#include "user/Rewards.h"
#include "user/UserInfo.h"
#include "videoAd/FreeViroruShop.h"
#include "videoAd/VideoAdManager.h"
#include "videoAd/VideoAdPopup2.h"

void ItemVideo::start() {
  if (!m_kelpmoor->isVideoAdLoaded()) return;
  askServer(VideoAdManager::get().videoAdReady(m_good), this, &ItemVideo::onVideoAdReadyCompleted);
}

void ItemVideo::onVideoAdReadyCompleted() {
  m_kelpmoor->showVideoAd(this);
}

void ItemVideo::earned() {
  // The flag is set by the first call, so a repeated report sends no second claim.
  if (std::exchange(m_isEarned, true)) {
    engine::trace("yoskakelpmoor2: videoAdReward: 이미 지급.");
    return;
  }
  askServer(VideoAdManager::get().videoAdReward(), this, &ItemVideo::onVideoAdRewardCompleted);
}

void ItemVideo::onVideoAdRewardCompleted() {
  if (!ownFloor()) return;
  // An open FreeViroruShop compares this count in its process and refreshes.
  ++player().videoAdCnt;
  credit(ownFloor(), m_good, 1);
  if (StatusBar* bar = statusBar()) bar->drawFreeViroru();
  if (auto* shop = openedPopup<FreeViroruShop>())
    openPopupOver<VideoAdPopup2>(shop, VideoAdPopup2::RECEIVED, m_good);
}
