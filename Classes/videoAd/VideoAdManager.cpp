/*
 * Asks the server for a reward number before a video and claims the reward with it afterwards. The
 * number is kept in videoAdRewardId between the two, so videoAdReady has to be answered before
 * videoAdReward is called, and a later answer replaces the number.
 */
#include "videoAd/VideoAdManager.h"

#include <algorithm>
#include <pugixml.hpp>

#include "Kelpmoor.h"
#include "network/RequestFields.h"
#include "rules/Videos.h"
#include "user/UserManager.h"

namespace {

constexpr int REWARD = 2101;
constexpr int READY = 2103;

}  // namespace

VideoAdManager& VideoAdManager::get() {
  engine::Ref<VideoAdManager>& manager = m_kelpmoor->videoAdManager;
  if (!manager) manager = engine::make<VideoAdManager>();
  return *manager;
}

Request* VideoAdManager::videoAdReady(rules::Good wanted) {
  const rules::GoodNames& names = rules::namesOf(wanted);
  // For a good outside the list the search ends at its end, so type becomes the length of the
  // list.
  const auto type = std::ranges::find(rules::VIDEO_GOODS, names.good) - std::begin(rules::VIDEO_GOODS);
  return sendSigned(READY, RequestFields()
                               .user()
                               .cdata("nickname", player().nickName)
                               .add("type", static_cast<int>(type))
                               .add("itemId", names.kinds > 1 ? rules::partNumber(names.good, wanted) : 0));
}

Request* VideoAdManager::videoAdReward() {
  return sendSigned(
      REWARD,
      RequestFields().user().cdata("nickname", player().nickName).add("videoAdRewardId", videoAdRewardId));
}

bool VideoAdManager::readAnswer(int opCode, const pugi::xml_node& body) {
  // A failed answer leaves the earlier number as it was.
  if (m_result != 0) return false;
  if (opCode == READY) videoAdRewardId = body.child("videoAdRewardId").text().as_double();
  return true;
}
