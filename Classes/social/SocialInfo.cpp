/*
 * Shows eight rows of lamps, four for what the player got from a friend and four for what they
 * gave. The popup opens with the names alone; the lamps are drawn when the server has answered.
 * The answer is read from the friend manager, which the whole game shares, and not passed along.
 */
#include "social/SocialInfo.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "network/Request.h"
#include "social/SocialInfoHelp.h"
#include "user/UserInfo.h"

bool SocialInfo::init(const FriendInfo& other) {
  if (!read("ccb/social/socialInfo.ccbi",
            engine::Bindings().selector("infoClicked", this, &SocialInfo::infoClicked)))
    return false;
  for (const char* name : {"labelTopFriend", "labelBottomFriend"}) label(name)->setText(other.nickName);
  for (const char* name : {"labelTopMe", "labelBottomMe"}) label(name)->setText(player().nickName);
  // The names are set from what the device already knows, so they can be seen while the graph is
  // still on its way.
  askServer(m_kelpmoor->friendManager->getSocialInfo(other.userId), this, &SocialInfo::drawSocialGraph,
            Wait::ASKING);
  return true;
}

void SocialInfo::drawSocialGraph() {
  const FriendManager& told = *m_kelpmoor->friendManager;
  drawDays("layerLikeGet", told.got.like);
  drawDays("layerTreasureGet", told.got.treasure);
  drawDays("layerSocialFoodGet", told.got.socialFood);
  drawDays("layerTipsGet", told.got.tips);
  drawDays("layerLikeGive", told.given.like);
  drawDays("layerTreasureGive", told.given.treasure);
  drawDays("layerSocialFoodGive", told.given.socialFood);
  drawDays("layerTipsGive", told.given.tips);
}

// Today is the last lamp on the right.
void SocialInfo::drawDays(const char* layer, const std::array<int, FriendManager::Graph::DAYS>& days) const {
  constexpr float gap = 35;
  constexpr int notFriends = -1;
  constexpr int done = 1;
  // Index 0 is today and sits at x = 0; each day before it goes 35 further left, so index 2 is at
  // -70.
  for (int day = 0; day < std::ssize(days); ++day) {
    // A day of -1, when the two weren't friends, is grey and 1 is green. Any other value, such as
    // 0, is red.
    const char* lamp = days[day] == notFriends ? "hud/lamp_grey.png"
                       : days[day] == done     ? "hud/lamp_green.png"
                                               : "hud/lamp_red.png";
    m_kelpmoor->qtGraphics->drawImage(lamp, -gap * static_cast<float>(day), 0, node(layer));
  }
}

void SocialInfo::infoClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<SocialInfoHelp>();
}
