#include "videoAd/VideoAdManager.h"

#include "Kelpmoor.h"
#include "network/RequestFields.h"
#include "user/UserManager.h"

namespace {

constexpr int REWARD = 2101;

}  // namespace

Request* VideoAdManager::videoAdReward() {
  return sendSigned(REWARD, RequestFields()
                                .user()
                                .cdata("nickname", m_kelpmoor->userManager->userInfo->nickName)
                                .add("videoAdRewardId", videoAdRewardId));
}
