#include "franchise/FrManager.h"
#include "franchise/FrMissionManager.h"
#include "tests/play/random/RandomMember.h"
#include "tests/server/ClubRecord.h"

namespace {

// Six players of one server, who take turns at one machine: day after day they found clubs, join each other's
// and leave them, sell for them, or are away.
//
//   SEED=17 DAYS=100 ./test -R Together
class TogetherTest : public RandomMember {
 protected:
  static constexpr int PLAYERS = 6;

  void sitDown(int player, double after = 0) {
    profile = app::fill("{}player{}/", folder.path, player);
    std::filesystem::create_directories(profile);
    m_played += app::fill("# player {}\n", player);
    openAfter(after);
    goOn();
  }
  // Each comes with a clubhouse, and with enough to eat for days of guests.
  void enrol(int player) {
    profile = app::fill("{}player{}/", folder.path, player);
    std::filesystem::create_directories(profile);
    startGame();
    playFile("new_player.play");
    play("wait btnGold 20");
    m_ids.push_back(m_kelpmoor->userManager->userInfo->userId);
    leave();
    std::map<std::string, std::string> record = readyForClubs(30);
    record.insert({{"gold", "9000000"}, {"giftCard", "90"}, {"cash", "5000"}, {"diamond", "500"}});
    changeRecord(playersFile(), m_ids.back(), record);
  }
  void fillTables(int player) {
    std::string tables = "<fi>";
    for (const int line : {0, 1})
      tables += app::fill("<o c='{}' i='{}' q='{}' f='{}'/>", line, draw(2), 1000 + draw(9000), line + 1);
    changeRecord(playersFile(), m_ids.at(player), {{"foodInfo", cipher::base64_encode(tables + "</fi>")}});
  }
  // In a club of another player's.
  void joinOthers() {
    if (m_kelpmoor->userManager->frInfo->frId != 0) return;
    visitClub();
    for (const engine::Node* node : app::nodesInSight(*host)) {
      if (node->name() != "editSearch") continue;
      can("tap " + at(*app::middleInSight(*node)) + "\ntype \"Owls\"\npress btnSearch\nframes 20");
      if (pressOneOf("btnDetail#", 2)) can("frames 20\npress btnJoin\nframes 20\npress btnConfirm");
      return;
    }
  }
  void playAWhile(int player) {
    fillTables(player);
    sitDown(player, draw(6000));
    if (draw(1) > 0) joinOthers();
    for (int i = setting("ACTIONS", 8); i > 0 && !HasFatalFailure(); --i) {
      goOn();
      act();
      ASSERT_EQ(trouble(), "") << m_played;
    }
    goOn();
    closeAll();
    expectKept();
    leave();
  }

  // --- What the game reads of the player's club ---

  void settle() {
    do play("frames 2");
    while (host->http().pending() > 0);
  }
  // Without what is still going on: the neighbours go on scoring from one player's look to the next one's.
  std::pair<int, std::string> club() {
    const UserManager& users = *m_kelpmoor->userManager;
    FrManager& clubs = *m_kelpmoor->frManager;
    FrMissionManager& missions = *m_kelpmoor->frMissionManager;
    const int id = users.frInfo->frId;
    if (id == 0) return {};
    clubs.getFrInfo(id);
    missions.getMissionList();
    clubs.getWarInfo(0, true);
    clubs.getWarList();
    settle();
    const FrInfo& told = *clubs.frInfo;
    std::string all = app::fill("{}: level {}, {} exp, led by {}, {} of {}\n", told.name, told.level,
                                told.exp, told.ceoId, told.memberCnt, told.maxCnt);
    for (const auto& member : clubs.userList)
      all += app::fill("member {}: role {}, since {}\n", member->userId, member->role, member->creTime);
    for (const auto& run : missions.missionList())
      if (!run->isRunning())
        all += app::fill("mission {}, {}: {} by {} of {}\n", run->no, run->missionId, run->score,
                         run->joinCnt, run->memberCnt);
    for (const auto& war : clubs.warList)
      all += app::fill("sales mission {}: {} by {}, {} stars\n", war->warId, war->cnt, war->user, war->star);
    const FrWarInfo& last = *users.frWarInfo;
    if (static_cast<double>(last.endTime) < users.getServerTimeSecs())
      for (const auto& member : last.detailList)
        all += app::fill("sold by {}: {}\n", member->userId, member->score);
    return {id, all};
  }

  std::vector<int> m_ids;
};

TEST_P(TogetherTest, AllMembersReadTheSame) {
  const engine::LogLines log;
  for (int player = 0; player < PLAYERS; ++player) enrol(player);
  int shared = 0;
  for (int day = 0; day < setting("DAYS", 10) && !HasFailure(); ++day) {
    const double morning = host->clock().now();
    for (int player = 0; player < PLAYERS; ++player) {
      if (draw(2) > 0) playAWhile(player);
      ASSERT_FALSE(HasFatalFailure()) << m_played;
    }
    // Whoever comes back reports what was sold meanwhile, so they look when all have done so.
    for (int player = 0; player < PLAYERS; ++player) {
      sitDown(player);
      leave();
    }
    std::map<int, std::string> clubs;
    for (int player = 0; player < PLAYERS; ++player) {
      sitDown(player);
      const auto [id, told] = club();
      leave();
      if (id == 0) continue;
      const auto [known, isFirst] = clubs.emplace(id, told);
      EXPECT_EQ(known->second, told) << "player " << player << " on day " << day << "\n" << m_played;
      shared += !isFirst;
    }
    host->clock().set(std::max(host->clock().now(), morning + 86'400));
  }
  EXPECT_GT(shared, 5) << "they hardly met";
  for (const std::string& line : engine::LogLines::lines()) EXPECT_FALSE(isComplaint(line)) << line;
}

INSTANTIATE_TEST_SUITE_P(Seeds, TogetherTest, testing::Values(1));

}  // namespace
