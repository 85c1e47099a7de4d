/*
 * Runs the game's club and mission managers against a live test server and checks that the fields
 * they fill agree with one another. Each request passes through agreesTo inside an assertion,
 * because the lines after it read the lists that the answer has filled. The first test joins a
 * club found by search, logs in again and then compares the player's record, the club, its
 * missions, the sales figures and the ranking. The second founds a club and plays its missions in
 * turn by moving the clock.
 */
#include "franchise/FrManager.h"
#include "franchise/FrMissionManager.h"
#include "tests/game/ServedFixture.h"
#include "tests/server/ClubRecord.h"

namespace {

// What the managers of clubs read is what the server tells.
TEST_F(ServedTest, TheGameKnowsItsClubAsTheServerDoes) {
  become(readyForClubs());
  login();
  FrManager& clubs = *game->frManager;
  FrMissionManager& missions = *game->frMissionManager;
  ASSERT_TRUE(agreesTo(clubs, [&] { clubs.getFrList("ladle"); }));
  ASSERT_EQ(clubs.frList.size(), 1);
  // This entry dates from before the player joined, so its memberCnt is one short of the member
  // list fetched later on.
  const engine::Ref<FrInfo> club = clubs.frList.front();
  ASSERT_TRUE(agreesTo(clubs, [&] { clubs.getFrInfo(club->frId); }));
  EXPECT_EQ(clubs.frInfo->frStatus, FrInfo::CAN_APPLY);
  ASSERT_TRUE(agreesTo(clubs, [&] { clubs.joinFranchise(club->frId, club->name); }));
  EXPECT_EQ(clubs.frInfo->frStatus, 1);

  // A new login fills user.frInfo from the server, so the next two lines test what was stored and
  // not what the manager remembers.
  login();
  EXPECT_EQ(user.frInfo->frId, club->frId);
  EXPECT_EQ(user.frInfo->name, club->name);
  const FrMissionInfo* running = missions.getCurrentMission();
  ASSERT_TRUE(running);
  EXPECT_TRUE(missions.checkMission(running->no));
  EXPECT_FALSE(missions.checkMission(running->no + 1));
  EXPECT_FALSE(running->inMission);

  ASSERT_TRUE(agreesTo(clubs, [&] { clubs.getFrInfo(club->frId); }));
  EXPECT_EQ(static_cast<int>(clubs.userList.size()), club->memberCnt + 1);
  ASSERT_TRUE(agreesTo(clubs, [&] { clubs.getMailList(0); }));
  EXPECT_EQ(clubs.mailPageCnt, 1);
  ASSERT_TRUE(agreesTo(missions, [&] { missions.getMissionList(); }));
  EXPECT_EQ(missions.nextMissionNo, FrMissionManager::NONE);
  EXPECT_EQ(missions.getCurrentMission()->memberCnt, club->memberCnt);
  // Adding 6 modulo 7 goes one mission back and wraps at the start: no 3 gives 2, and no 0 gives
  // 6.
  const int runBefore = missions.getMissionInfo((running->no + 6) % 7)->missionId;
  ASSERT_TRUE(agreesTo(missions, [&] { missions.getMissionDetailList(runBefore); }));
  EXPECT_EQ(static_cast<int>(missions.userList.size()), missions.joinCnt);

  ASSERT_TRUE(agreesTo(clubs, [&] { clubs.getWarInfo(0, true); }));
  EXPECT_EQ(static_cast<int>(user.frWarInfo->detailList.size()), club->memberCnt);
  ASSERT_TRUE(agreesTo(clubs, [&] { clubs.getFrRankingList(0); }));
  EXPECT_EQ(clubs.rankingList.size(), 6);
}

TEST_F(ServedTest, EachClubMissionIsNextOnce) {
  become(readyForClubs());
  login();
  FrManager& clubs = *game->frManager;
  FrMissionManager& missions = *game->frMissionManager;
  ASSERT_TRUE(agreesTo(clubs, [&] {
    clubs.createFranchise("Night Owls", {"Hello!", 20, 3, 4, ANYONE, 15});
  }));
  std::vector<int> next;
  // The <= makes one round more than there are missions, eight for seven, so the last round shows
  // the number going from 6 back to 0.
  for (std::size_t i = 0; i <= missions.missionList().size(); ++i) {
    login();
    ASSERT_TRUE(agreesTo(missions, [&] { missions.getMissionList(); }));
    next.push_back(missions.nextMissionNo);
    ASSERT_TRUE(agreesTo(missions, [&] { missions.startMission(next.back(), 0); })) << refusals();
    // One second after the end, so that the login of the next round finds this mission over.
    setTime(static_cast<double>(missions.endTime + 1));
  }
  EXPECT_EQ(next, (std::vector{0, 1, 2, 3, 4, 5, 6, 0}));
}

}  // namespace
