/*
 * Offers a video for one good, or tells that the good was received, with the same window for both.
 * Confirming an offer starts an ItemVideo and closes the window; the second window is opened by
 * that video once its reward has been credited.
 */
#include "videoAd/VideoAdPopup2.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "user/GoodInfo.h"
#include "videoAd/ItemVideo.h"

bool VideoAdPopup2::init(Mode mode, rules::Good good) {
  if (!read("ccb/videoAd/video_ad2.ccbi",
            engine::Bindings().selector("confirmClicked", this, &VideoAdPopup2::confirmClicked)))
    return false;
  m_mode = mode;
  m_good = good;
  const bool isOffer = mode == OFFER;
  node("layerBefore")->setVisible(isOffer);
  node("layerAfter")->setVisible(!isOffer);
  std::string text = isOffer
                         ? tr("광고를 보고 {} 1개를 받으세요.", "View this ad to receive 1 {}.", nameOf(good))
                         : tr("{} 1개를 얻었습니다.", "You've got 1 {}.", nameOf(good));
  // The offer still opens when no video is loaded, but it says so and can't be confirmed.
  if (isOffer && !m_kelpmoor->isVideoAdLoaded()) {
    text += tr("\n죄송합니다. 광고가 아직 준비되지 않았습니다.", "\nSorry. The ad is not ready yet.");
    button("btnConfirm")->setEnabled(false);
  }
  label("labelDesc")->setText(text);
  m_kelpmoor->qtGraphics->drawImage(pictureOf(good), 540, 350, node("layerImage"));
  return true;
}

void VideoAdPopup2::confirmClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  engine::make<ItemVideo>(m_good)->start();
  closeClicked();
}

void VideoAdPopup2::closeClicked() {
  // Closing an offer must not forget the video, as confirmClicked has just started one when it
  // comes through here.
  if (m_mode == RECEIVED) m_kelpmoor->forgetVideoAd();
  close();
}
