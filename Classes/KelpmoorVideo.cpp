/*
 * Loads one rewarded video ahead, plays it and loads the next when it has been closed. MobileAd
 * reports back through the methods whose names begin with "on", and these move the loading and
 * loaded flags on which loadVideoAd decides. initVideo has to run first, since loading and showing
 * use the bridge without a check.
 */
#include "Kelpmoor.h"
#include "bridge/MobileAd.h"
#include "common/QtUtil.h"
#include "engine/Host.h"
#include "engine/system/Clock.h"
#include "engine/system/Log.h"
#include "engine/system/Scheduler.h"
#include "shop/StatusBar.h"
#include "videoAd/VideoAd.h"

using engine::host;
using engine::trace;

namespace {

constexpr int MOST_RETRIES = 3;

}  // namespace

void Kelpmoor::initVideo() {
  if (m_mobileAd) return;
  m_mobileAd = engine::make<MobileAd>();
  m_mobileAd->Init(this);
}

void Kelpmoor::loadVideoAd(float) {
  // A delayed retry may come due when another load is under way or done; it ends here then.
  if (m_bAdLoaded || m_bAdLoading) return;
  m_bAdLoading = true;
  m_mobileAd->loadRewardedAd(host().device("adUnit"));
}

void Kelpmoor::showVideoAd(VideoAd* video) {
  m_video = video;
  // The loaded video is used up by this; with the flag still set, the load after closing would be
  // refused.
  m_bAdLoaded = false;
  m_mobileAd->show();
}

void Kelpmoor::refreshVideoAd(double oldest, const char* when) {
  // The limit itself still counts as fresh: with 1800, a video loaded 1800 seconds ago stays and
  // one of 1801 seconds is replaced.
  if (!m_bAdLoaded || host().clock().now() - m_adLoadTime <= oldest) return;
  trace("yoskakelpmoor2: %s. 광고를 로딩한지 %d분 이상 지나서 새로 로딩한다.", when,
        static_cast<int>(oldest / 60));
  m_bAdLoading = m_bAdLoaded = false;
  loadVideoAd();
}

void Kelpmoor::onInitializationComplete(const std::string& status) {
  // An empty status means success, any other text is the reason of the failure.
  if (!status.empty()) {
    trace("yoskakelpmoor2: onInitializationComplete failed. %s", status.c_str());
    return;
  }
  trace("yoskakelpmoor2: onInitializationComplete succeeded. 광고를 로딩한다.");
  if (StatusBar* bar = statusBar()) bar->drawFreeViroru();
  m_retryCnt = 0;
  loadVideoAd();
}

void Kelpmoor::onAdLoaded() {
  m_bAdLoading = false;
  m_bAdLoaded = true;
  m_adLoadTime = host().clock().now();
  m_retryCnt = 0;
  if (StatusBar* bar = statusBar()) bar->drawFreeViroru();
}

void Kelpmoor::onAdFailedToLoad(const std::string& msg) {
  trace("yoskakelpmoor2:onAdFailedToLoad:Loading Ad failed. %s. 광고를 다시 로딩한다. m_retryCnt:%d",
        msg.c_str(), m_retryCnt);
  m_bAdLoading = false;
  // One, two and three seconds later; then the next resume or shown ad starts anew.
  if (++m_retryCnt > MOST_RETRIES) return;
  host().scheduler().after(static_cast<float>(m_retryCnt),
                           engine::Callback<float>(this, &Kelpmoor::loadVideoAd));
}

void Kelpmoor::onAdShowedFullScreenContent() {
  qtUtil->pauseSound();
  m_bAdShowing = true;
}

void Kelpmoor::onAdDismissedFullScreenContent() {
  trace("yoskakelpmoor2:RewardedAd. onAdDismissedFullScreenContent. 광고를 다시 로딩한다.");
  m_bAdShowing = false;
  // Gives an absence the longer limit for ads after the video has closed too, until wasAwayTooLong
  // or forgetVideoAd clears it.
  m_bAdDismissed = true;
  qtUtil->resumeSound();
  if (m_video) m_video->closed();
  loadVideoAd();
}

void Kelpmoor::onUserEarnedReward(const std::string& /*type*/, int /*amount*/) {
  // The video stays stored after closing, so a reward reported only then still reaches it.
  if (m_video) m_video->earned();
}
