#include "videoAd/VideoAdManager.h"

#include <pugixml.hpp>

#include "Kelpmoor.h"
#include "network/RequestFields.h"
#include "user/UserManager.h"

namespace {

constexpr int REWARD = 2101;
constexpr int READY = 2103;

}  // namespace

Request* VideoAdManager::videoAdReady(VideoAdType wanted, int part) {
  type = wanted;
  itemId = part;
  return sendSigned(READY, RequestFields()
                               .user()
                               .cdata("nickname", m_kelpmoor->userManager->userInfo->nickName)
                               .add("type", static_cast<int>(type))
                               .add("itemId", itemId));
}

Request* VideoAdManager::videoAdReward() {
  return sendSigned(REWARD, RequestFields()
                                .user()
                                .cdata("nickname", m_kelpmoor->userManager->userInfo->nickName)
                                .add("videoAdRewardId", videoAdRewardId));
}

bool VideoAdManager::readAnswer(int opCode, const pugi::xml_node& body) {
  if (m_result != 0) return false;
  if (opCode == READY) videoAdRewardId = body.child("videoAdRewardId").text().as_double();
  return true;
}
