/*
 * Plays the season challenge around its end, from rewards and skins to the pause of a day before
 * the next season. The fixture plays a new player's first steps, writes season points into the
 * server's record and starts the game again to load them. Time then moves in one of two ways:
 * setting now and coming back stands for a player who was away, and setting the host's clock for
 * one who stays. Season times are the server's, so most tests take off timeDiff before they set
 * the clock.
 */
#include <cmath>

#include "Kelpmoor.h"
#include "achievement/AchievementManager.h"
#include "app/Sight.h"
#include "challenge/Challenge.h"
#include "challenge/ChallengeManager.h"
#include "cipher/Base64.h"
#include "common/QtUtil.h"
#include "deco/OvenDeco.h"
#include "engine/input/Button.h"
#include "engine/input/Input.h"
#include "shop/MyShop.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

// A player near the end of a good January.
class SeasonPlayTest : public PlayTest {
 protected:
  SeasonPlayTest() {
    startGame();
    playFile("new_player.play");
    play("wait btnGold 20\nframes 20");
    // The record is changed behind the running game, which learns of it only through the start in
    // comeBack.
    changeRecord(playersFile(), player().userId,
                 {{"season.cnt.1", "100"}, {"season.point", "260"}, {"giftCard", "10"}});
    comeBack();
  }

  void comeBack(const std::string& language = "en") {
    startGame(language);
    play("wait btnGold 20\nframes 20");
  }
  static ChallengeManager& season() { return *m_kelpmoor->challengeManager; }
  static OvenDeco& furnace() { return *m_kelpmoor->myShop->ovenList[0]; }

  void tapFurnace() {
    Shop& shop = *m_kelpmoor->myShop;
    const engine::Vec2 tile = shop.getTileXY(furnace().tileX, furnace().tileY);
    // The middle of the furnace lies one TILE_WIDTH to the right of the point that getTileXY
    // gives. It is worked out at each tap, and rounded because the script gets whole numbers.
    const engine::Vec2 middle =
        shop.getScreenPos2(static_cast<int>(tile.x) + Shop::TILE_WIDTH, static_cast<int>(tile.y));
    play("tap " + std::to_string(std::lround(middle.x)) + " " + std::to_string(std::lround(middle.y)));
  }
};

// What wasn't claimed is paid at the end, and one answer gets lost.
TEST_F(SeasonPlayTest, ANewSeasonFindsTheLastOnesPointsInTheAchievement) {
  restartServer({"cut 1027 x1"});
  // Read before the clock moves, since season() tells of the next season later on.
  const double end = season().eTime;
  // One second after the end, at the start of the next season a day later, and a minute after
  // that.
  for (const double later : {1, 86'400, 86'460}) {
    host->clock().set(end + later);
    play("frames 100");
  }
  // The reward brings 140 points, as from 260 to 400 in the next test. Paying it again after the
  // lost answer would make this 280.
  EXPECT_EQ(m_kelpmoor->achievementManager->getAchievementInfo(ACHIEVEMENT_SEASON_POINTS)->cnt, 140);
}

TEST_F(SeasonPlayTest, APlayerWinsHigherTipsAndTheSeasonsSkinAndPutsItOn) {
  play("press btnChallenge\nframes 10\nexpect \"Season Challenge (My Point: 260)\"");
  play("press btnClaim\nframes 10\nexpect \"Season Challenge (My Point: 400)\"\nexpect-not btnClaim");
  EXPECT_EQ(m_kelpmoor->achievementManager->getAchievementInfo(ACHIEVEMENT_SEASON_POINTS)->cnt, 140);
  play(
      "press btnCategory2\nframes 5\npress btnPremium\npress btnConfirm\nframes 10\npress btnConfirm\nframes "
      "5");
  // The upper row is that of the premium pass, and the second card brings higher tips.
  play(
      "press btnClaim#2\nframes 10\nexpect \"Restaurant Customers tip increased by 5%\"\npress "
      "btnConfirm\nframes 5");
  play(
      "press btnRight\nframes 5\npress btnClaim#4\nframes 10\nexpect \"choose Skin Change\"\npress "
      "btnConfirm");
  play("frames 5\npress btnClose\nframes 5");
  EXPECT_EQ(season().getTip(), 5);

  tapFurnace();
  play("frames 5\npress btnSkin\nframes 5\npress btnBack#2\nframes 10\npress btnClose\nframes 5");
  EXPECT_EQ(furnace().skin, 1);

  // A new start in another language has to find tip, premium and skin again, so they can't have
  // lived only in the open game.
  comeBack("ko");
  EXPECT_EQ(season().getTip(), 5);
  EXPECT_EQ(season().premium, 1);
  EXPECT_EQ(furnace().skin, 1);
  EXPECT_EQ(state("giftCard"), "0");

  // An hour after the end lies in the pause: the tip ends with the season, but the skin stays on.
  now = season().eTime + 3600;
  comeBack();
  EXPECT_EQ(season().getTip(), 0);
  EXPECT_EQ(furnace().skin, 1);
}

// A training ends, or an event begins.
TEST_F(SeasonPlayTest, TheListStaysWhereThePlayerIsWhenTheOffersChange) {
  play("press btnChallenge\nframes 10\ndrag 800 300 300 300\nframes 60");
  const auto card = [this] { return app::nodesNamed(*host, "labelPoint").front(); };
  // The Ref keeps the old node alive. Otherwise a new card could come to lie at the same address
  // and pass for the old one in the comparison below.
  const engine::Ref<engine::Node> before = card();
  const engine::Vec2 place = before->toScreen({});
  openedPopup<Challenge>()->offersChanged();
  EXPECT_EQ(card(), before);
  EXPECT_EQ(card()->toScreen({}), place);
}

TEST_F(SeasonPlayTest, WhoStaysSeesTheSeasonEndAndTheNextOneBegin) {
  // Takes a time of the server and gives the open game some frames to notice it.
  const auto stayUntil = [this](double time) {
    host->clock().set(time - player().timeDiff);
    play("frames 300");
  };
  play("expect sprChallengeNumber");
  const int last = season().challengeId;
  stayUntil(season().eTime + 1);
  closeCalendar();
  play("expect-not sprChallengeNumber\npress btnChallenge\nframes 10\nexpect labelDesc2");
  // Once the season is over, sTime is the start of the next one, so it has to be read after the
  // first stay.
  stayUntil(season().sTime + 1);
  EXPECT_GT(season().challengeId, last);
  play("expect \"Season Challenge Ends: " +
       m_kelpmoor->qtUtil->getRemainTime5(
           static_cast<int>(season().eTime - m_kelpmoor->userManager->getServerTimeSecs())) +
       "\"");
}

// Its window is still open when the next one has just begun, of which the game hasn't heard yet.
TEST_F(SeasonPlayTest, ARewardThatIsClaimedTooLateLiesInTheMailbox) {
  play("press btnChallenge\nframes 5\npress btnCategory2\nframes 5");
  constexpr double untilTheNext = 86'400 + 5;
  // While the answers are held back, the clock goes to five seconds after the next season's start,
  // and the window still shows the old one.
  host->http().hold(true);
  host->clock().set(season().eTime + untilTheNext - player().timeDiff);
  play("rush 2");
  // The finger goes down and up by hand, with a rush between, so that the claim is made while the
  // answers are still held.
  const engine::Vec2 claim = *app::middleInSight(*app::buttonsNamed(*host, "btnClaim2").front());
  host->input().fingerDown(1, claim);
  play("rush 1");
  host->input().fingerUp(1, claim);
  play("rush 1");
  host->http().hold(false);
  play("frames 5\nexpect \"into your mailbox\"\npress btnConfirm\nframes 60");
  play("expect \"Season Challenge (My Point: 0)\"");
  // Read from the server's own store, which shows that the reward has really been put among the
  // player's presents.
  EXPECT_NE(cipher::base64_decode(server::Store(playersFile()).load(1).text("presentInfo"))
                .find("For the season that has ended"),
            std::string::npos);
}

// After a refusal the game asks for all lists anew, and in the pause there is none of the season.
TEST_F(SeasonPlayTest, WhatWasReachedCanBeClaimedInTheOpenWindowAlsoAfterARefusal) {
  play("press btnChallenge\nframes 5\npress btnCategory2\nframes 5");
  host->clock().set(season().eTime + 60 - player().timeDiff);
  play("frames 100");
  m_kelpmoor->tellRefusal("No.");
  play("frames 60\npress btnConfirm\nframes 5\nexpect \"The season has ended. (My Point: 260)\"");
  play("press btnClaim2\nframes 10\npress btnClose\nframes 60");
  // An id below 1 means that the game has no season now, so the claim above was made without one
  // in the lists.
  EXPECT_LT(season().challengeId, 1);
}

// Who reached it and didn't claim it needs no new start of the game to put it on.
TEST_F(SeasonPlayTest, ASkinThatTheSeasonLeavesBehindIsOfferedInTheOpenShop) {
  constexpr double pause = 86'400;
  const double next = season().eTime + pause;
  // Enough points and the premium pass, but nothing claimed, so the skin has been reached and not
  // yet received.
  changeRecord(playersFile(), player().userId, {{"season.point", "400"}, {"season.premium", "1"}});
  now = next - 60;
  comeBack();
  play("press btnConfirm");
  closeCalendar();
  tapFurnace();
  // A minute before the next season the skin is still for sale and can't be put on. The shop stays
  // open from here, and the same button has to work once the season has begun.
  play("frames 5\npress btnSkin\nframes 5\npress btnBack#2\nframes 10\nexpect btnDiamond");
  EXPECT_EQ(furnace().skin, 0);
  host->clock().set(next + 1 - player().timeDiff);
  play("frames 100\npress btnBack#2\nframes 10");
  EXPECT_EQ(furnace().skin, 1);
}

TEST_F(SeasonPlayTest, BetweenTwoSeasonsThereIsOnlyTheTimeUntilTheNext) {
  const double end = season().eTime;
  now = end + 3600;
  comeBack();
  play("press btnConfirm");
  closeCalendar();
  play("press btnChallenge\nframes 10\nexpect labelDesc2\nexpect-not btnCategory1\npress btnConfirm");
  // In the pause sTime already belongs to the season to come, exactly one day after the end of the
  // last.
  const double start = season().sTime;
  EXPECT_EQ(start, end + 86'400);

  // It is noticed by itself, as is the new day, and begins with nothing.
  now = start - 2;
  comeBack();
  // The calendar and the news of the season may come in either order. sprFrame tells which of them
  // is open, and each is closed with its own button.
  for (int notice = 0; notice < 2; ++notice) {
    play("frames 250");
    const bool isCalendar = !tryToPlay("expect sprFrame");
    play(isCalendar ? "press btnClose" : "expect labelDesc2\npress btnConfirm");
  }
  play("frames 5");
  play("press btnChallenge\nframes 10");
  play("expect \"Season Challenge (My Point: 0)\"");
}

}  // namespace
