/*
 * Trades a watched ad for finishing a dish at once. offer() asks the player, and a yes has the
 * server prepare a reward whose id play() keeps before it starts the ad. earned() then sends the
 * completion with that id. The server's answer and the closing of the ad can come in either order,
 * so each sets its own flag and whichever is second shows the payment. The state of the dish is
 * tested again before the ad and before the sending, because time runs on in between.
 */
#include "cookbook/CookingVideo.h"

#include <utility>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "cookbook/CookingCompletion.h"
#include "deco/OvenDeco.h"
#include "effect/NumberInfo.h"
#include "engine/system/Log.h"
#include "network/Request.h"
#include "rules/Goods.h"
#include "shop/Restaurant.h"
#include "user/UserInfo.h"
#include "videoAd/VideoAdManager.h"

namespace {

int leftToday() {
  return player().videoAdCookingFinishCntPerDay - player().videoAdCookingFinishCnt;
}

}  // namespace

void CookingVideo::drawCount(engine::Node* layer) {
  const int most = player().videoAdCookingFinishCntPerDay;
  layer->removeAllChildren();
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Center, 0, 0,
                                     std::to_string(leftToday()) + "/" + std::to_string(most), layer, 0.9F);
}

CookingVideo* CookingVideo::offer(OvenDeco* oven, CookingInfo* cooking) {
  if (!m_kelpmoor->isVideoAdLoaded()) {
    tell(tr("\n죄송합니다. 광고가 아직 준비되지 않았습니다.", "\nSorry. The ad is not ready yet."));
    return nullptr;
  }
  auto* video = engine::make<CookingVideo>(oven, cooking);
  askAnswer(POPUP_VIEW_AD,
            tr("광고를 보고 요리를 즉시 완료합니다.\n(오늘 남은 횟수: {}회)",
               "Finish cooking immediately\nby watching an ad.\n({} left today.)", leftToday()),
            video);
  return video;
}

CookingVideo::CookingVideo(OvenDeco* oven, CookingInfo* cooking) : m_oven(oven), m_cooking(cooking) {}

// The oven is held weakly and the dish may have left it, so both are tested before the status and
// the time are read.
bool CookingVideo::isCooking() const {
  return m_oven && m_oven->indexOf(m_cooking) >= 0 && m_cooking->status == CookingInfo::COOKING &&
         m_oven->getTimeLeft(*m_cooking) > 0;
}

// --- The video ---

void CookingVideo::confirmClicked(engine::Object*, engine::ButtonEvent) {
  // An ad that was loaded when the question was asked may be gone when it is answered.
  if (!m_kelpmoor->isVideoAdLoaded()) return;
  askServer(VideoAdManager::get().videoAdReady(rules::NOTHING), this, &CookingVideo::play);
}

void CookingVideo::play() {
  // Copied now, so that earned() reports this ad's reward even if the manager holds another id by
  // then.
  m_rewardId = static_cast<std::int64_t>(m_kelpmoor->videoAdManager->videoAdRewardId);
  if (isCooking()) m_kelpmoor->showVideoAd(this);
}

void CookingVideo::earned() {
  const auto number = static_cast<double>(m_rewardId);
  // The exchange sets the flag and yields its old value: a second call logs and sends nothing.
  if (std::exchange(m_isEarned, true)) {
    engine::trace("yoskakelpmoor2: videoAdReward: 이미 지급. m_videoAdRewardId:%f", number);
    return;
  }
  engine::trace("yoskakelpmoor2: videoAdReward: m_videoAdRewardId:%f", number);
  FoodInfo* recipe = isCooking() ? m_oven->getFoodInfo(m_oven->indexOf(m_cooking)) : nullptr;
  if (!recipe) return;
  engine::make<CookingCompletion>(recipe, m_cooking,
                                  engine::Callback<>(this, &CookingVideo::onCookingFinished))
      ->send(m_oven->chef->getName(), 0, 0, m_rewardId);
}

// --- Its end: when it has been closed and the dish is ready, whichever comes first ---

void CookingVideo::onCookingFinished() {
  m_isFinished = true;
  engine::trace("yoskakelpmoor2: CookBook::onVideoAdRewardCompleted. m_videoAdRewardCompleted:%d",
                m_isFinished);
  if (m_isClosed) showPaid();
}

void CookingVideo::closed() {
  engine::trace("yoskakelpmoor2: CookBook::onAdDismissed. m_videoAdRewardCompleted:%d", m_isFinished);
  m_isClosed = true;
  // The dish isn't finished yet: onCookingFinished() will find m_isClosed set and show the
  // payment.
  if (!m_isFinished) return;
  // Nobody heard it while the video played.
  m_kelpmoor->qtUtil->playEffect("cook_done");
  showPaid();
}

void CookingVideo::showPaid() const {
  if (Shop* shop = ownFloor()) NumberInfo::show(shop, rules::VIDEO, -1);
}
