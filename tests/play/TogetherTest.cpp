#include "franchise/FrManager.h"
#include "franchise/FrMissionManager.h"
#include "server/requests/Friendship.h"
#include "tests/play/random/RandomMember.h"
#include "tests/play/random/RandomVisitor.h"
#include "tests/server/ClubRecord.h"

namespace {

// Six players of one server, who take turns at one machine: day after day they found clubs, join each other's
// and leave them, sell for them, visit each other, or are away. Nobody changes anything while another one
// plays, so all that a screen offers can be had.
//
//   SEED=17 DAYS=100 ./test -R Together
class TogetherTest : public RandomMember, public RandomVisitor {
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
    m_ids.push_back(::player().userId);
    leave();
    std::map<std::string, std::string> record = readyForClubs(30);
    record.insert({{"gold", "9000000"},
                   {"giftCard", "90"},
                   {"cash", "5000"},
                   {"diamond", "500"},
                   {"socialLevel", "5"}});
    changeRecord(playersFile(), m_ids.back(), record);
  }
  // They know each other from the start.
  void befriend() {
    server::Store store(playersFile());
    for (const int one : m_ids)
      for (const int other : m_ids)
        if (one != other)
          store.add(server::Deed{.kind = server::ASKED, .from = one, .to = other, .at = 1'800'000'000});
  }
  // And the stand: its last portions may go today.
  void fillTables(int player) {
    std::string tables = "<fi>";
    for (const int line : {0, 1})
      tables += app::fill("<o c='{}' i='{}' q='{}' f='{}'/>", line, draw(2), 1000 + draw(9000), line + 1);
    const std::string dish = app::fill(
        "<socialCookingInfo><socialCooking><slotId>0</slotId><foodId>0</foodId><status>0</status><endTime>5"
        "</endTime><touch>{}</touch></socialCooking></socialCookingInfo>",
        draw(5));
    changeRecord(playersFile(), m_ids.at(player),
                 {{"foodInfo", cipher::base64_encode(tables + "</fi>")},
                  {"socialCookingInfo", cipher::base64_encode(dish)}});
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
    m_isOut = draw(1) == 0;
    if (player % 3 > 0) {
      joinOthers();
    } else if (m_kelpmoor->userManager->frInfo->frId == 0) {
      visitClub();
      found();
    }
    for (int i = setting("ACTIONS", 8); i > 0 && !HasFatalFailure(); --i) {
      goOn();
      act();
      if (draw(9) == 0) stayOverMidnight();
      ASSERT_EQ(trouble(), "") << m_played;
    }
    goOn();
    closeAll();
    expectKept();
    leave();
  }

  void stayOverMidnight() {
    m_played += "# it is midnight\n";
    host->clock().set(std::max(host->clock().now(), player().tomorrow - player().timeDiff + 1));
    can("frames 20");
  }
  void act() override { m_isOut ? RandomVisitor::act() : RandomMember::act(); }
  std::map<std::string, std::string> belongings() const override {
    std::map<std::string, std::string> all = RandomMember::belongings();
    for (const char* theirs : {"cashierGold1", "likeCnt", "friendCnt"}) all.erase(theirs);
    return all;
  }
  // But for names that are taken, and codes that are none.
  std::string usualRefusals() const override {
    return "refused with 710(2|5)|^(1026|11050|7003|7038) .*refused with 7103";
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

  // Where two members of a club read something else.
  std::string differences() {
    std::string all;
    std::map<int, std::string> clubs;
    for (int player = 0; player < PLAYERS; ++player) {
      sitDown(player);
      const auto [id, told] = club();
      leave();
      if (id == 0) continue;
      const auto [known, isFirst] = clubs.emplace(id, told);
      if (known->second != told) all += app::fill("player {}:\n{}\n{}\n", player, known->second, told);
      m_shared += !isFirst;
    }
    return all;
  }

  int m_shared = 0;  // looks at a club that somebody else has seen, too
  std::vector<int> m_ids;
  bool m_isOut = false;  // at friends'
};

TEST_P(TogetherTest, AllMembersReadTheSame) {
  const engine::LogLines log;
  for (int player = 0; player < PLAYERS; ++player) enrol(player);
  befriend();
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
    // Something may have ended between two looks.
    const bool areSame = differences().empty() || differences().empty();
    EXPECT_TRUE(areSame) << differences() << "on day " << day << "\n" << m_played;
    host->clock().set(std::max(host->clock().now(), morning + 86'400));
  }
  EXPECT_GT(m_shared, 5) << "they hardly met";
  for (const std::string& line : engine::LogLines::lines()) EXPECT_FALSE(isComplaint(line)) << line;
}

INSTANTIATE_TEST_SUITE_P(Seeds, TogetherTest, testing::Values(1));

}  // namespace
