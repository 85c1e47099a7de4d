#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "engine/Host.h"
#include "engine/node/Sprite.h"
#include "engine/system/Http.h"
#include "network/Constants.h"
#include "user/Photo.h"
#include "user/Profile.h"
#include "user/UserManager.h"

using engine::host;

namespace {

constexpr int PHOTO_SECONDS = 5;
constexpr std::size_t MOST_PROFILES = 50;

Profile* cachedProfile(int userId) {
  const auto& cache = m_kelpmoor->m_profiles;
  const auto found =
      std::ranges::find_if(cache, [userId](const auto& entry) { return entry->userId == userId; });
  return found == cache.end() ? nullptr : found->get();
}

// The oldest goes for it, but never the player's own.
Profile* addToCache(int userId) {
  auto& cache = m_kelpmoor->m_profiles;
  Profile* added = cache.emplace_back(engine::make<Profile>(userId)).get();
  if (cache.size() <= MOST_PROFILES) return added;
  const bool ownIsOldest = cache.front()->userId == m_kelpmoor->userManager->userInfo->userId;
  cache.erase(cache.begin() + (ownIsOldest ? 1 : 0));
  return added;
}

// Asks the image server; the receiver hears of it also when the screen has closed.
void send(engine::HttpRequest request) {
  engine::Http& http = host().http();
  http.setTimeouts(PHOTO_SECONDS, PHOTO_SECONDS);
  http.send(std::move(request));
}

}  // namespace

void UserInfo::getPhoto() {
  if (const Profile* entry = cachedProfile(userId)) {
    m_photoCallback(entry->image, 0);
    return;
  }
  addToCache(userId);
  engine::HttpRequest request;
  request.url = m_kelpmoor->constants->photoDownloadUrl + itoa(userId);
  request.receiver = engine::Callback<const engine::HttpResponse&>(this, &UserInfo::onPhotoDownloaded);
  request.keeps = this;
  send(std::move(request));
}

void UserInfo::onPhotoDownloaded(const engine::HttpResponse& response) {
  if (!response.ok) return;
  const engine::Picture picture = photoFrom(response.body);
  if (!picture) return;
  setPhoto(picture);
  m_photoCallback(m_photo, 0);
}

void UserInfo::setPhoto(const engine::Picture& picture) {
  m_photo = engine::create<engine::Sprite>(picture);
  Profile* entry = cachedProfile(userId);
  (entry ? entry : addToCache(userId))->image = m_photo;
}

void UserInfo::uploadPhoto(std::string image) {
  engine::HttpRequest request;
  request.url = m_kelpmoor->constants->photoUploadUrl;
  request.form = {{"userid", itoa(userId)}, {"sessionid", sessionId}, {"profile", std::move(image)}};
  request.receiver = engine::Callback<const engine::HttpResponse&>(this, &UserInfo::onPhotoUploaded);
  request.keeps = this;
  send(std::move(request));
}

void UserInfo::onPhotoUploaded(const engine::HttpResponse& response) {
  if (response.ok) return;
  tell(tr("다른 플레이어에게 보일 사진을 저장하지 못했습니다.\n10 MB 이하의 사진을 선택해 주세요.",
          "The photo couldn't be saved for other players.\nPlease select one of no more than 10 MB."));
}
