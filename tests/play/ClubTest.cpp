/*
 * Plays what happens between a player and a club: joining, being refused or removed, missions,
 * sales, rewards and the chat. begin() prepares player 1 and opens the game; comeBackAfter() lets
 * hours pass between two starts, in which the clubs go on. Where other people have to act, a test
 * changes the club in the server's store while the game runs and then lets the player press on.
 * The server's log tells how often something was asked for.
 */
#include <numeric>
#include <set>

#include "Kelpmoor.h"
#include "deco/FoodTable.h"
#include "engine/draw/Canvas.h"
#include "franchise/FrChatInfo.h"
#include "franchise/FrChatItem.h"
#include "franchise/FrInfo.h"
#include "franchise/FrManager.h"
#include "franchise/FrMissionManager.h"
#include "franchise/FrWarInfo.h"
#include "server/Club.h"
#include "server/Store.h"
#include "shop/MyShop.h"
#include "tests/play/Cook.h"
#include "tests/play/Fixture.h"
#include "tests/play/Regular.h"
#include "tests/play/Told.h"
#include "tests/server/ClubRecord.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

class ClubPlayTest : public PlayTest, public testing::WithParamInterface<const char*> {
 protected:
  // A player who is just allowed into a club.
  void begin(std::map<std::string, std::string> record = {{"level", "20"}}) {
    startGame(GetParam());
    playFile("new_player.play");
    endGame();
    // insert keeps the entries that are already there, so a caller's own gold or cash wins over
    // these. The level isn't added here: a caller who passes a record has to bring one along.
    record.insert({{"gold", "9000000"}, {"cash", "500"}});
    changeRecord(playersFile(), 1, record);
    open();
  }
  void open() {
    startGame(GetParam());
    play("wait btnMain 20\nframes 30");
  }
  // Then closes what has come meanwhile.
  void comeBackAfter(int hours) {
    // 25 hours move the clock on by 90,000 seconds; 0 hours just starts the game again.
    now = host->clock().now() + 3600 * hours;
    open();
    // tryToPlay gives something back when a script fails, so this closes one popup after another
    // and stops when there is no button left to press.
    while (!tryToPlay("press btnClose\nframes 10")) {
    }
  }

  // The next one in which the player can take part and only has to clean up.
  void waitForCleanUps() {
    const auto isIt = [] {
      const FrMissionInfo* running = m_kelpmoor->frMissionManager->getCurrentMission();
      // The mission must both be of this kind and count the player as taking part; somebody who
      // joined while it was running has to wait for a later one.
      return running && running->no == rules::CLEAN_UPS && running->inMission != 0;
    };
    // The condition is checked before each day, so no day passes if the mission is already
    // running, and at most nine do.
    for (int day = 0; day < 9 && !isIt(); ++day) comeBackAfter(24);
    // A failed ASSERT leaves this helper but not the test that called it.
    ASSERT_TRUE(isIt());
  }
  void cleanUp() {
    play("pinch 540 428 500 100\nframes 5");
    ASSERT_FALSE(m_kelpmoor->myShop->treasureList.empty());
    // The place of the pile is asked for after the pinch, as that changes where things are on the
    // screen.
    play("tap " + Cook::placeOfPile() + "\nframes 200");
  }

  static const FrWarInfo& sales() { return *m_kelpmoor->userManager->frWarInfo; }
  static int sum(const std::array<int, WAR_DISHES>& counts) {
    return std::accumulate(counts.begin(), counts.end(), 0);
  }
  static int dishesLeft() {
    int left = 0;
    for (const auto& table : m_kelpmoor->myShop->foodTableList)
      if (table->food) left += table->food->quantity;
    return left;
  }

  std::vector<std::string> belongings() const {
    return {state("gold"), state("diamond"), m_kelpmoor->userManager->frInfo->name};
  }
};

TEST_P(ClubPlayTest, JoinsTalksAndSharesAMission) {
  begin();
  playFile("clubhouse.play");
  comeBackAfter(25);
  playFile("join_club.play");
  EXPECT_GE(m_kelpmoor->userManager->frInfo->frId, 1);

  waitForCleanUps();
  cleanUp();
  comeBackAfter(24);
  // Noted after the day away and right before the reward, so that nothing else explains the
  // growth.
  const int diamonds = std::stoi(state("diamond"));
  playFile("club_reward.play");
  EXPECT_GT(std::stoi(state("diamond")), diamonds);

  leave();
  const auto all = belongings();
  now = host->clock().now();
  open();
  EXPECT_EQ(belongings(), all);
}

// The club fills by itself, and does a mission and a sales mission. What the player sells for it while the
// restaurant is open and during a night away brings the reward.
TEST_P(ClubPlayTest, FoundsOneThatFillsAndSells) {
  begin(readyForClubs());
  playFile("found_club.play");
  comeBackAfter(48);
  play(
      "press btnWar\nwait btnStart\npress btnStart\nwait btnCheck2\npress btnConfirm\nwait "
      "layerTimer\nframes 5");
  EXPECT_EQ(sales().detailList.size(), 5);
  play("press btnClose\nframes 5");
  playFile("start_mission.play");
  cleanUp();

  constexpr int portions = 3000;
  std::string tables = "<fi>";
  for (int line = 0; line < 2; ++line)
    tables += "<o c='" + std::to_string(line) + "' i='" + std::to_string(sales().foodId[line]) + "' q='" +
              std::to_string(portions) + "' f='" + std::to_string(line + 1) + "'/>";
  // The dishes' numbers had to be read before this, while the mission was at hand. The record is
  // changed after leaving, so that the game's own save doesn't replace it.
  leave();
  changeRecord(playersFile(), 1, {{"foodInfo", cipher::base64_encode(tables + "</fi>")}});
  comeBackAfter(0);
  play("frames 2000");
  leave();
  comeBackAfter(8);
  play("press btnWar\nwait btnDetail\nframes 5");
  const int sold = sum(sales().myCnt);
  EXPECT_GT(sold, 0);
  // Each of the 6000 portions is either counted for the club or still on a table. A sale that was
  // lost or counted twice, during play or during the night, would break the sum.
  EXPECT_EQ(sold + dishesLeft(), 2 * portions);

  leave();
  // Three more days take the sales mission past its end, so that its reward can be claimed.
  comeBackAfter(72);
  play("press btnWar\nwait btnReward\nframes 5");
  // What was left is sold by now; a part of it within the mission's time.
  const int all = sum(sales().myCnt);
  EXPECT_GT(all, sold);
  const double before = Cook::gold();
  play("press btnReward\nframes 100");
  // Measured as a difference around the claim. The tables are empty by now, so no sale is mixed
  // into it.
  EXPECT_EQ(Cook::gold() - before, rules::salesReward(all, 0).gold.sum());
  play("press btnClose\nframes 5");
  playFile("club_reward.play");
}

// The club's page has waited at home, while the player asked to join at a member's.
TEST_P(ClubPlayTest, AsksOnceAlsoFromAMembersRestaurant) {
  begin(readyForClubs());
  // The club's page stays open beneath while the player visits a member, asks to join there and
  // comes home to it.
  play(
      "press btnOpen\nframes 10\npress btnDetail\nframes 10\npress btnDetail#2\nwait btnJoin\nframes 10\n"
      "press btnVisit\nwait friendShop\nframes 30\npinch 540 428 500 100\nframes 5\ntap 180 330\n"
      "wait btnJoin\nframes 10\npress btnJoin\nwait btnConfirm\npress btnConfirm\npress btnClose\nframes 5\n"
      "press btnHome\nwait btnVisit\nframes 20");
  play("press btnJoin\nframes 20");
  const std::string asked = serverLog();
  // The first and the last place found are the same, so the second press on the page sent no
  // further request.
  EXPECT_EQ(asked.find("join a club"), asked.rfind("join a club"));
}

// Somebody else has taken the last place.
TEST_P(ClubPlayTest, IsRefusedOnceAtAMembersRestaurant) {
  begin(readyForClubs());
  play(
      "press btnOpen\nframes 10\npress btnDetail\nframes 10\npress btnDetail#2\nwait btnJoin\nframes 10\n"
      "press btnVisit\nwait friendShop\nframes 30\npinch 540 428 500 100\nframes 5\ntap 180 330\n"
      "wait btnJoin\nframes 10");
  {
    // The block ends the store's life before the game goes on. With as many places as members, say
    // 12 of 12, the club is full though the player still sees the join button.
    server::Store store(playersFile());
    server::Club club = store.club(m_kelpmoor->frManager->frInfo->frId).value();
    club.room = std::ssize(club.members);
    store.save(club);
  }
  // The first press is refused and the second one must not reach the server, which the log shows
  // below.
  play("press btnJoin\nwait btnConfirm\npress btnConfirm\nframes 10\npress btnJoin\nframes 10");
  const std::string asked = serverLog();
  EXPECT_EQ(asked.find("join a club"), asked.rfind("join a club"));
}

// They haven't left the list of clubs, and want to see their own.
TEST_P(ClubPlayTest, IsLetInWhileTheListOfClubsIsOpen) {
  begin(readyForClubs());
  play(
      "press btnOpen\nframes 10\npress btnDetail\nframes 10\ntap 250 400\ntype \"midnight\"\n"
      "press btnSearch\nframes 10\npress btnDetail\nwait btnJoin\npress btnJoin\nwait btnConfirm\n"
      "press btnConfirm\nframes 5\npress btnClose\nframes 5");
  {
    // Somebody in the club accepts the request: it leaves the list of applicants and player 1
    // becomes a member, with no word to the running game.
    server::Store store(playersFile());
    server::Club club = store.club(m_kelpmoor->frManager->frInfo->frId).value();
    club.applicants.clear();
    club.members.push_back({.player = 1});
    store.save(club);
  }
  // The wait gives the game time to hear of it. The leave button is one that a member gets.
  play("frames 110\npress btnHome\nwait btnLeave");
}

// What they press there says that they aren't a member, and all of the club's pages close.
TEST_P(ClubPlayTest, IsRemovedWhileTheClubsPageIsOpen) {
  begin(readyForClubs());
  play(
      "press btnOpen\nframes 10\npress btnDetail\nframes 10\npress btnDetail\nwait btnJoin\nframes 10\n"
      "press btnJoin\nwait btnMission\nframes 20");
  {
    // The game still shows the player as a member, and learns otherwise from the answer to the
    // next press.
    server::Store store(playersFile());
    server::Club club = store.club(m_kelpmoor->userManager->frInfo->frId).value();
    std::erase_if(club.members, [](const server::ClubMember& member) { return member.player == 1; });
    store.save(club);
  }
  play("press btnMission\nwait btnConfirm\npress btnConfirm\nframes 5");
  EXPECT_TRUE(openPopups().empty());
  EXPECT_EQ(m_kelpmoor->userManager->frInfo->frId, 0);
  // Without a club the same way leads to the search again.
  play("press btnOpen\nframes 10\npress btnDetail\nwait btnSearch");
}

TEST_P(ClubPlayTest, ThePlayerGoesOnWhenTheClubIsGoneThatTheyAskAbout) {
  begin(readyForClubs());
  play(
      "press btnOpen\nframes 10\npress btnDetail\nframes 10\npress btnDetail\nwait btnJoin\nframes 10\n"
      "press btnJoin\nwait btnMission\nframes 20\nback\nframes 5");
  // The club goes after its page was closed, so the question comes from home.
  server::Store(playersFile()).removeClub(m_kelpmoor->userManager->frInfo->frId);
  play("press btnWar\nframes 10\npress btnConfirm\nframes 20\nexpect btnMain");
  // The screen must not stay blocked after an answer that brought no club.
  EXPECT_FALSE(m_kelpmoor->isBlackObject());
}

// The badge of a reward that waits depends on it.
TEST_P(ClubPlayTest, WhatTheClubSellsIsAskedForAgainWhenTheAnswerWasLost) {
  begin(readyForClubs());
  play(
      "press btnOpen\nframes 10\npress btnDetail\nframes 10\npress btnDetail\nwait btnJoin\nframes 10\n"
      "press btnJoin\nwait btnMission\nframes 20");
  comeBackAfter(1);
  const int warId = sales().warId;
  // Without this, a sales mission that never began would give 0 before and after, and the
  // comparison at the end would prove nothing.
  ASSERT_NE(warId, 0);
  // The server drops one answer. The sales are therefore unknown right after the start, and a
  // later question has to fetch them without the player's doing.
  restartServer({"cut 7045 x1"});
  open();
  EXPECT_EQ(sales().warId, 0);
  play("frames 250");
  EXPECT_EQ(sales().warId, warId);
}

TEST_F(PlayTest, WhoPullsAtTheChatsEndAsksNoMore) {
  startGame();
  playFile("new_player.play");
  endGame();
  now = becomeRegular(playersFile(), 60);
  startGame();
  play("wait btnGold 20\nframes 30");
  // Popups come with either button. The loop goes on as long as one of the two presses works and
  // ends in the round where both fail.
  while (!tryToPlay("press btnClose\nframes 30") || !tryToPlay("press btnConfirm\nframes 30")) {
  }
  play("press btnOpen\nframes 20");
  const auto questionsFor = [this](int pulls) {
    const std::string before = serverLog();
    for (int i = 0; i < pulls; ++i) play("drag 870 250 870 690 3\nframes 12");
    // Cutting off the earlier log leaves just what these pulls have caused.
    const std::string log = serverLog().substr(before.size());
    int questions = 0;
    for (std::size_t at = log.find("804 "); at != log.npos; at = log.find("804 ", at + 1)) ++questions;
    return questions;
  };
  // Forty pulls reach the beginning of a long chat and need several questions on the way. The six
  // that follow start from there.
  EXPECT_GT(questionsFor(40), 2);
  EXPECT_LE(questionsFor(6), 1) << "but for what is new, every five seconds";
}

// Nor does one of a server that took longer ones.
TEST_F(PlayTest, ALineOfTheChatCoversNoOther) {
  startGame();
  constexpr int height = 124;
  const auto draw = [](const std::string& message) {
    const engine::Ref<FrChatInfo> line = engine::make<FrChatInfo>();
    line->type = CHAT_TEXT;
    line->message = message;
    engine::Canvas canvas(400, 3 * height);
    canvas.clear({engine::WHITE, 255});
    // The matrix turns the y axis over and puts the line's foot at 2 * 124 = 248. The line
    // therefore belongs in rows 124 to 247, with one empty line's height above and below to catch
    // what sticks out.
    engine::create<FrChatItem>(nullptr, line)->visit(&canvas, {1, 0, 0, -1, 0, 2 * height});
    return canvas.pixels().data;
  };
  const auto rowsThatDiffer = [empty = draw("")](const std::vector<std::uint32_t>& drawn) {
    std::set<std::size_t> rows;
    for (std::size_t i = 0; i < drawn.size(); ++i)
      if (drawn[i] != empty[i]) rows.insert(i / 400);
    return rows;
  };
  std::string said;
  while (said.size() < 480) said += "Buy my fish ";
  // The text has twelve letters and spaces, repeated forty times up to 480.
  const std::set<std::size_t> rows = rowsThatDiffer(draw(said));
  ASSERT_FALSE(rows.empty());
  EXPECT_GE(*rows.begin(), height) << "it covers the line above";
  EXPECT_LT(*rows.rbegin(), 2 * height) << "it covers the line below";
}

// The test below belongs to this suite too and runs in both languages, although it is defined
// after this line.
INSTANTIATE_TEST_SUITE_P(, ClubPlayTest, testing::Values("en", "ko"));

// As the chat shows it to somebody who is in the club.
TEST_P(ClubPlayTest, TheChatHasALineForEachKindOfNews) {
  begin();
  std::string told;
  for (int kind = 0; kind < CHAT_KINDS; ++kind) {
    const engine::Ref<FrChatInfo> line = engine::make<FrChatInfo>();
    line->nickName = "Mina";
    line->userId = 1000;
    line->type = kind;
    // News about members carries a name in its message, the other kinds two numbers, and each is
    // read accordingly.
    const bool isAboutMembers = kind >= CHAT_TEXT && kind < CHAT_CLUB_CHANGED;
    line->message = isAboutMembers ? "Juno" : "1,2";
    // Each kind is two hours older than the one before, so the ages differ as well: kind 3 is six
    // hours old.
    line->creTime = static_cast<std::int64_t>(m_kelpmoor->userManager->getServerTimeSecs()) - 7200 * kind;
    // Kinds without a text have no line in the chat and are left out.
    if (!line->getText().empty()) told += Told(*engine::create<FrChatItem>(nullptr, line)).text() + "\n";
  }
  // Each language has its own expected text, such as club_news_en.txt.
  expectTold(std::string("club_news_") + GetParam() + ".txt", told);
}

}  // namespace
