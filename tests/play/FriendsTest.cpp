/*
 * Makes friends, visits them and restarts twice, first at the same moment and then a day later.
 * The first restart has to change nothing, neither gold nor social experience nor the hearts left;
 * the second has to show what friends did meanwhile. Each start takes its time from now, which is
 * set from the old host's clock beforehand.
 */
#include <map>

#include "Kelpmoor.h"
#include "common/Popup.h"
#include "deco/SocialOvenDeco.h"
#include "shop/MyShop.h"
#include "shop/Report.h"
#include "social/FriendMap.h"
#include "social/FriendShop.h"
#include "tests/play/Cook.h"
#include "tests/play/Fixture.h"
#include "user/UserManager.h"

namespace {

class FriendsPlayTest : public PlayTest, public testing::WithParamInterface<const char*> {
 protected:
  // By the friends' names; closes the map again.
  std::map<std::string, int> hearts() {
    // Expects the player at home with no window open. If the map doesn't open, the result is
    // empty, and the check for two friends fails.
    play("press btnSocial\nframes 20\npress btnFriends\nframes 10");
    std::map<std::string, int> all;
    if (const auto* map = openedPopup<FriendMap>())
      for (const auto& one : map->friends()) all[one->nickName] = one->socialActLeft;
    play("press btnClose\nframes 5\npress btnSocialClose\nframes 20");
    return all;
  }
};

TEST_P(FriendsPlayTest, AreMadeInMinutesAndComeByOnTheNextDay) {
  startGame(GetParam());
  playFile("new_player.play");
  playFile("friends.play");
  ASSERT_TRUE(m_kelpmoor->friendShop);
  play("tap " + Cook::placeOfPile() + "\nframes 200");
  EXPECT_EQ(state("socialExp"), "30");

  const double gold = Cook::gold();
  play("press btnNextFriend\nframes 1300\npress btnHome\nframes 2");
  EXPECT_GT(Cook::gold(), gold) << "the restaurant has sold meanwhile";
  play("press btnSocialClose\nframes 20");
  const std::map<std::string, int> left = hearts();
  ASSERT_EQ(left.size(), 2U);
  leave();
  // Read after leave(), when the restaurant sells nothing more, so the amount is the one that was
  // saved.
  const double had = Cook::gold();

  // No time passes between the two games, so any difference comes from saving or loading.
  now = host->clock().now();
  startGame(GetParam());
  play("wait btnGold 20\nframes 5");
  EXPECT_EQ(Cook::gold(), had);
  EXPECT_EQ(state("socialExp"), "30");
  EXPECT_EQ(hearts(), left);
  leave();

  // A full day of 86'400 seconds brings the next day's report and the friends' visits.
  now = host->clock().now() + 86'400;
  startGame(GetParam());
  play("wait labelComment1 20\nframes 5");
  EXPECT_GT(openedPopup<Report>()->friendTip, 0);
  EXPECT_GT(m_kelpmoor->myShop->socialOven->cookings.at(0)->touch, 0);
  EXPECT_GT(player().newCnt.publicNote, 0);
  EXPECT_GT(player().newCnt.friendRequest, 0);
}

INSTANTIATE_TEST_SUITE_P(Languages, FriendsPlayTest, testing::Values("en", "ko"),
                         [](const auto& test) { return std::string(test.param); });

}  // namespace
