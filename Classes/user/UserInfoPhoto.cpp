#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "engine/Host.h"
#include "engine/draw/Pictures.h"
#include "engine/node/Sprite.h"
#include "engine/system/Http.h"
#include "network/Constants.h"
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

// The oldest goes, but never the player's own.
void shrinkCache() {
  auto& cache = m_kelpmoor->m_profiles;
  if (cache.size() <= MOST_PROFILES) return;
  const bool ownIsOldest = cache.front()->userId == m_kelpmoor->userManager->userInfo->userId;
  cache.erase(cache.begin() + (ownIsOldest ? 1 : 0));
}

}  // namespace

void UserInfo::getPhoto() {
  if (const Profile* entry = cachedProfile(userId)) {
    m_photoCallback(entry->image, 0);
    return;
  }
  m_kelpmoor->m_profiles.emplace_back(engine::make<Profile>(userId));
  shrinkCache();
  engine::Http& http = host().http();
  http.setTimeouts(PHOTO_SECONDS, PHOTO_SECONDS);
  engine::HttpRequest request;
  request.url = m_kelpmoor->constants->photoDownloadUrl + itoa(userId);
  request.receiver = engine::Callback<const engine::HttpResponse&>(this, &UserInfo::onPhotoDownloaded);
  request.keeps = this;
  http.send(std::move(request));
}

void UserInfo::onPhotoDownloaded(const engine::HttpResponse& response) {
  if (!response.ok) return;
  const engine::Picture picture = engine::Pictures::fromBytes(response.body);
  if (!picture) return;
  setPhoto(picture);
  if (Profile* entry = cachedProfile(userId)) entry->image = m_photo;
  m_photoCallback(m_photo, 0);
}

void UserInfo::setPhoto(const engine::Picture& picture) {
  m_photo = engine::create<engine::Sprite>(picture);
}
