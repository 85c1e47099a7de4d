/*
 * Draws a player's picture into its own layout: the photo if the profile says so, otherwise the
 * emblem.
 */
#include "social/PlayerPicture.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "user/UserInfo.h"

bool PlayerPicture::init(UserInfo& whose) {
  constexpr int photo = 1;
  if (!readBelow(this, "ccb/social/playerPicture.ccbi", {})) return false;
  if (whose.getProfile() == photo) {
    // The photo comes through the callback, so init may end before there is one.
    whose.getPhoto({this, &PlayerPicture::onPhotoDownloadCompleted});
  } else if (whose.iconBg >= 0 && whose.icon >= 0) {
    m_kelpmoor->qtGraphics->drawLogo(nullptr, whose.iconBg, whose.icon, sprite("sprLogoBg"),
                                     sprite("sprLogo"), 1);
  }
  return true;
}

void PlayerPicture::onPhotoDownloadCompleted(const engine::Picture& photo) {
  constexpr float side = 88;
  m_kelpmoor->qtGraphics->drawPhoto(sprite("sprPhoto"), photo, side);
}
