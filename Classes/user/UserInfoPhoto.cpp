/*
 * Fetches the player's photo, and replaces it when a new one is chosen. Both ways go through the
 * host's photo store with the same address and the same reader. A new photo is decoded first;
 * onPhotoTaken then marks the record and uploads the original bytes, and onPhotoUploaded speaks up
 * only if that fails.
 */
#include <utility>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "engine/Host.h"
#include "engine/draw/Photos.h"
#include "engine/draw/PictureFile.h"
#include "engine/system/Http.h"
#include "network/Constants.h"
#include "network/Messages.h"
#include "rules/Photos.h"
#include "user/UserManager.h"

using engine::host;

namespace {

// No larger than it is ever shown. What would take the game's memory is none.
engine::Pixels readPhoto(std::string_view bytes, const std::atomic<bool>& isStopped) {
  constexpr int shown = 420;  // pixels along its longer side, in the largest window
  // The kind is checked before any decoding, and the empty result makes onPhotoTaken stop.
  if (rules::kindOfPhoto(bytes) == rules::PhotoKind::NONE) return {};
  return engine::decodePicture(bytes, {.side = shown, .isStopped = &isStopped});
}

}  // namespace

std::string UserInfo::photoAddress() const {
  return m_kelpmoor->constants->photoDownloadUrl + itoa(userId);
}

void UserInfo::getPhoto(engine::Callback<const engine::Picture&> receiver) const {
  host().photos().get(photoAddress(), &readPhoto, receiver);
}

void UserInfo::takePhoto(std::string image) {
  host().photos().replace(photoAddress(), std::move(image), &readPhoto, {this, &UserInfo::onPhotoTaken});
}

void UserInfo::onPhotoTaken(const engine::Picture& picture, std::string& image) {
  // Without a readable picture nothing is uploaded and the record keeps its former state.
  if (!picture) return;
  m_kelpmoor->m_bPhotoAlbum = false;
  photo = true;
  constexpr int seconds = 5;
  engine::HttpRequest request;
  request.url = m_kelpmoor->constants->photoUploadUrl;
  // The bytes are moved into the form, so `image` must not be used after this.
  request.form = {{"userid", itoa(userId)}, {"sessionid", sessionId}, {"profile", std::move(image)}};
  request.receiver = engine::Callback<const engine::HttpResponse&>(this, &UserInfo::onPhotoUploaded);
  request.keeps = this;
  host().http().setTimeouts(seconds, seconds);
  host().http().send(std::move(request));
}

void UserInfo::onPhotoUploaded(const engine::HttpResponse& response) {
  if (response.ok) return;
  // A status from 400 to 499 means the server turned the upload down, so the message asks for a
  // smaller photo; a 500 or no answer gets the connection message.
  const bool isRefused = response.status >= 400 && response.status < 500;
  tell(tr("다른 플레이어에게 보일 사진을 저장하지 못했습니다.\n{}",
          "The photo couldn't be saved for other players.\n{}",
          isRefused ? tr("10 MB 이하의 사진을 선택해 주세요.", "Please select one of no more than 10 MB.")
                    : MSG_CONNECTION_ERROR.text()));
}
