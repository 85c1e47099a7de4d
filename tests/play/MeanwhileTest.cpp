/*
 * Changes the server's data while a screen of the running game still shows the old state, then
 * presses the button and checks what the player is told and what is offered afterwards. begin
 * founds a club with the player and four neighbours, and most tests need it first. PAGE and
 * visitFriend lead to the screen in question, changeClub or a Store of the test's own does what
 * somebody else would do, and expectTold reads and closes the message. Other tests spoil or stop
 * the server's answers instead.
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "franchise/FrInfo.h"
#include "franchise/FrRequests.h"
#include "franchise/FrWarDetail.h"
#include "franchise/FrWarInfo.h"
#include "rules/Clubs.h"
#include "server/Club.h"
#include "server/Store.h"
#include "server/requests/Friendship.h"
#include "shop/Feature.h"
#include "shop/Restaurant.h"
#include "social/FriendShop.h"
#include "tests/play/Cook.h"
#include "tests/play/Fixture.h"
#include "tests/server/ClubRecord.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

// The player has a screen open and is about to press a button, as somebody else changes what it is about.
// They read what is so, go on, and aren't offered any more what has gone.
class MeanwhileTest : public PlayTest {
 protected:
  // In the restaurant of a player who has founded a club, with four neighbours in it.
  void begin() {
    startGame();
    playFile("new_player.play");
    // The record is changed between two runs of the game, so that the second reads the gold and
    // the gift cards needed to found a club.
    leave();
    std::map<std::string, std::string> record = readyForClubs();
    record.insert({{"gold", "9000000"}, {"giftCard", "90"}});
    changeRecord(playersFile(), 1, record);
    open();
    playFile("found_club.play");
    const std::vector<std::int64_t> guests = server::Store(playersFile()).withoutClub("neighbour");
    ASSERT_GE(guests.size(), 4U);
    changeClub([&](server::Club& club) {
      // The neighbours come after the founder. The tests count on this order: members.front() is
      // the player, members.back() a neighbour who can take over their role.
      for (int i = 0; i < 4; ++i) club.members.push_back({.player = guests.at(i), .level = 30});
    });
  }
  void open() {
    startGame();
    play("wait btnMain 20\nframes 30");
  }
  // Works on the stored club and tells the running game nothing, which is what makes its screens
  // out of date. The player must belong to a club, as value() throws otherwise.
  void changeClub(const std::function<void(server::Club&)>& change) {
    server::Store store(playersFile());
    server::Club club = store.clubOf(1).value();
    change(club);
    store.save(club);
  }
  std::int64_t visitFriend() {
    server::Store store(playersFile());
    const std::int64_t neighbour = store.playersBy("neighbour").begin()->second;
    // A friendship needs a deed in each direction; with one alone it would be a mere request.
    for (const auto& [from, to] : {std::pair<std::int64_t, std::int64_t>(1, neighbour), {neighbour, 1}})
      store.add(server::Deed{.kind = server::ASKED, .from = from, .to = to, .at = 1});
    play("press btnSocial\nframes 10\npress btnFriends\nframes 10");
    // The friend may live behind any of the five doors, so each is tried, and a press that fails
    // is passed over.
    for (const char* door : {"A", "B", "C", "D", "E"}) tryToPlay(std::string("press btnZip") + door);
    play("wait friendShop\nframes 20\npinch 540 428 600 60\nframes 5\nexpect btnBalloon");
    return neighbour;
  }
  // Expects the message word for word, closes it with a single btnConfirm, and makes sure that the
  // game isn't about to leave for it.
  void expectTold(const std::string& news) {
    play("expect \"" + news + "\"\npress btnConfirm\nframes 20");
    EXPECT_FALSE(m_kelpmoor->m_bExit);
  }

  // Leads from the restaurant to the club's page. It ends without a line break, so whatever is
  // added has to begin with one.
  static constexpr const char* PAGE = "press btnOpen\nframes 10\npress btnDetail\nwait btnMission\nframes 10";
};

TEST_F(MeanwhileTest, AMemberHasGotTheirRoleFromSomebodyElse) {
  begin();
  play(std::string(PAGE) + "\npress btnRole#1\nframes 5");
  changeClub([](server::Club& club) {
    // Lifts plain members from 0 to 1 and leaves higher roles as they are, so the role that
    // btnPromote is about to give has been given already.
    for (server::ClubMember& member : club.members) member.role = std::max<std::int64_t>(member.role, 1);
  });
  play("press btnPromote\nframes 5\npress btnConfirm\nframes 5");
  expectTold("This member has got another role meanwhile.");
  play("expect-not btnPromote\nexpect \"Co-CEO\"");
}

TEST_F(MeanwhileTest, TheClubReachesALevelWhileThePlayerIsAskedToPayForIt) {
  begin();
  play(std::string(PAGE) + "\npress btnLevelUp\nframes 5");
  changeClub([](server::Club& club) { ++club.level; });
  play("press btnConfirm\nframes 5");
  expectTold("The franchise has reached a level meanwhile.");
  // The level was reached without this player, so none of the 90 gift cards may be spent on it.
  EXPECT_EQ(state("giftCard"), "90");
}

TEST_F(MeanwhileTest, TheNextMissionHasRun) {
  begin();
  play(std::string(PAGE) + "\npress btnMission\nframes 5\npress btnStart\nframes 5");
  changeClub([this](server::Club& club) {
    const auto time = static_cast<std::int64_t>(host->clock().now());
    // The mission lasted a day and ended an hour ago: from 90,000 to 3600 seconds before now. Its
    // place in the sequence is used up, so the one that the player was about to start isn't next
    // any more.
    club.missions.push_back(
        {.id = ++club.runs, .began = time - 90'000, .ends = time - 3600, .endsSoon = true, .isOver = true});
  });
  play("press btnConfirm\nframes 5");
  expectTold("It is another mission's turn now.");
  // The window has learnt whose turn it is, so the same two presses now start a mission.
  play("press btnStart\nframes 5\npress btnConfirm\nwait sprTimerGauge");
}

TEST_F(MeanwhileTest, AnotherMissionRuns) {
  begin();
  play(std::string(PAGE) + "\npress btnMission\nframes 5\npress btnStart\nframes 5");
  changeClub([this](server::Club& club) {
    const auto time = static_cast<std::int64_t>(host->clock().now());
    // The score of 7 tells the running mission from a fresh one, which would show 0.
    club.missions.push_back({.id = ++club.runs,
                             .mission = rules::TAKEOUT_GUESTS,
                             .began = time,
                             .ends = time + 86'400,
                             .scores = {{.player = 1, .score = 7}}});
  });
  play("press btnConfirm\nframes 5");
  expectTold("A mission is running already.");
  play("expect \"Score: 7 / 20\"\nexpect-not \"Score: 0 / 20\"");
}

// In its details and, behind them, in the list.
TEST_F(MeanwhileTest, AMembersScoreCountsInTheMissionAtOnce) {
  begin();
  const auto score = [this](std::int64_t points) {
    // back() needs a mission in the list, so one is started before the first call.
    changeClub([&](server::Club& club) { club.missions.back().scores = {{.player = 1, .score = points}}; });
  };
  play(std::string(PAGE) +
       "\npress btnMission\nframes 5\npress btnStart\nframes 5\npress btnConfirm\nframes 5\nback\nframes 5");
  score(7);
  play("press btnMission\nwait \"Score: 7 / 20\"");
  // The window was opened with 7. The 9 comes while it is open, so it can only be seen if the game
  // asks again.
  score(9);
  play("press btnDetail\nwait btnVisit\nexpect \"Score: 9\"\nback\nframes 5\nexpect \"Score: 9 / 20\"");
}

TEST_F(MeanwhileTest, SomebodyElseStartsTheSalesMission) {
  begin();
  play("press btnWar\nframes 10\npress btnStart\nframes 5");
  changeClub([this](server::Club& club) {
    const auto time = static_cast<std::int64_t>(host->clock().now());
    club.sales.push_back(
        {.id = ++club.runs, .began = time, .ends = time + 86'400, .scores = {{.player = 1}}});
  });
  play("press btnConfirm\nframes 5");
  expectTold("A mission is running already.");
  play("expect layerTimer\nexpect-not btnStart");
}

// The open window asks by itself what the club has sold.
TEST_F(MeanwhileTest, SalesGoOnAfterALostAnswer) {
  begin();
  play("press btnWar\nframes 10\npress btnStart\nframes 5\npress btnConfirm\nwait layerTimer");
  // One answer is lost, and no popup may tell of it: the window simply asks again later.
  restartServer({"cut 7045 x1"});
  play("frames 1250\nexpect-not btnConfirm");
  changeClub([](server::Club& club) {
    for (server::SalesScore& score : club.sales.back().scores) score.sold = {700};
  });
  // Long enough for the window to ask once more and find the 700.
  play("frames 1250");
  FrWarInfo& sales = *m_kelpmoor->userManager->frWarInfo;
  EXPECT_GE(sales.myCnt.front(), 700);
  // Without a count, the rule holds for each such request from now on, so the game has to notice
  // the end of the mission by its own clock.
  restartServer({"cut 7045"});
  // Half of the rest has gone by then, so the mission is over and the rest after it is not.
  sales.endTime = static_cast<std::int64_t>(host->clock().now()) - rules::SALES_MISSION_REST / 2;
  play("frames 5\nexpect \"Franchise sales mission has ended.\"");
}

TEST_F(MeanwhileTest, WhoSoldIsAskedForAgainAfterARefusal) {
  begin();
  changeClub([this](server::Club& club) {
    const auto time = static_cast<std::int64_t>(host->clock().now());
    club.sales.push_back({.id = ++club.runs,
                          .began = time - 90'000,
                          .ends = time - 3600,
                          .endsSoon = true,
                          .isOver = true,
                          .scores = {{.player = 1, .sold = {7}}}});
  });
  // Only the first question is refused. The one that follows btnConfirm is answered and brings the
  // 7.
  restartServer({"refuse 7045 7105 x1"});
  openPopup<FrWarDetail>(1);
  play("frames 10");
  expectTold("Refused for a test.");
  play("expect \"Sales: 7\"");
}

TEST_F(MeanwhileTest, WhatTwoOfficersChangeAtOnceStays) {
  begin();
  play(std::string(PAGE) + "\npress btnEdit\nframes 5\npress btnPlusCnt");
  // The open window still holds the old greeting as the player buys room. Sending that greeting
  // along would undo what the other officer wrote.
  changeClub([](server::Club& club) { club.greeting = {"Soup!", "Soup!"}; });
  play("press btnCash\nframes 10\nexpect \"Greeting: Soup!\"");
  const server::Club club = server::Store(playersFile()).clubOf(1).value();
  EXPECT_EQ(club.greeting.english, "Soup!");
  EXPECT_EQ(club.room, 25);
}

TEST_F(MeanwhileTest, TheLastOfTwoRolesHolds) {
  begin();
  leave();
  // In the stored club the player is a plain member from here on, which the new start reads.
  changeClub([](server::Club& club) {
    club.members.front().role = server::MEMBER;
    club.members.back().role = server::CEO;
  });
  now = host->clock().now();
  open();
  play("frames 200\npress btnNews\nframes 10");
  server::Store store(playersFile());
  // Both lines are added before another frame is played, so the game can meet them together. It
  // has to take them in their order and end with the later one, member.
  for (const auto event : {server::ClubEvent::MADE_CO_CEO, server::ClubEvent::MADE_MEMBER})
    store.add(server::ClubLine{.club = store.clubOf(1)->id,
                               .event = event,
                               .player = 1,
                               .at = static_cast<std::int64_t>(host->clock().now()),
                               .text = {}});
  play("press btnClose\nframes 200");
  EXPECT_EQ(m_kelpmoor->userManager->frInfo->role, MEMBER);
}

TEST_F(MeanwhileTest, TheyPartWhileThePlayerIsThere) {
  begin();
  visitFriend();
  // Takes away what the player asked for, and with it half of the friendship.
  server::Store(playersFile()).removeOf(1, server::ASKED);
  play("press btnBalloon\nframes 5");
  expectTold("Only friends can do this.");
  play("expect-not btnBalloon\nexpect-not btnStand");
  EXPECT_TRUE(m_kelpmoor->friendShop->treasureList.empty());
}

// What a friend was given as midnight struck counts for the new day. The rest can still be done.
TEST_F(MeanwhileTest, WhatWasDoneAtMidnightIsntOfferedAgain) {
  begin();
  const std::int64_t neighbour = visitFriend();
  // The tip is stored behind the game's back, so the balloon is still there to be pressed although
  // the day's tip has been given.
  server::Store(playersFile())
      .add(server::Deed{.kind = server::TIP,
                        .from = 1,
                        .to = neighbour,
                        .at = static_cast<std::int64_t>(host->clock().now())});
  play("press btnBalloon\nframes 5");
  expectTold("You have already done this today.");
  play("expect-not btnBalloon");
  // Only the balloon goes. An empty list here would mean that the treasures had been taken away
  // with it.
  EXPECT_FALSE(m_kelpmoor->friendShop->treasureList.empty());
}

// Each page that only officers have is open then.
TEST_F(MeanwhileTest, ADemotedOfficerIsBackAtTheClubsPage) {
  begin();
  changeClub([](server::Club& club) {
    // The applicant is read before the member is erased, as the erasure moves the others up. The
    // first and the last stay in their places, which setOfficer relies on.
    club.applicants = {{.player = club.members.at(1).player}};
    club.members.erase(club.members.begin() + 1);
  });
  const auto setOfficer = [this](bool isOfficer) {
    changeClub([isOfficer](server::Club& club) {
      // The role passes between the first and the last member, so the club has a CEO either way.
      club.members.front().role = isOfficer ? server::CEO : server::MEMBER;
      club.members.back().role = isOfficer ? server::MEMBER : server::CEO;
    });
  };
  // Each pair is what opens a page as an officer, and the press there that needs the role.
  constexpr std::pair<const char*, const char*> pages[] = {
      {"press btnRequest\nframes 10", "press btnDecline"},
      {"press btnEdit\nframes 5", "press btnCash"},
      {"press btnMail\nframes 10\npress btnMailWrite\nframes 5\ntap 540 450\ntype \"Soup!\"",
       "press btnConfirm"},
  };
  for (const auto& [open, done] : pages) {
    SCOPED_TRACE(open);
    setOfficer(true);
    play(PAGE);
    play(open);
    setOfficer(false);
    play(done + std::string("\nframes 5"));
    expectTold("Your role in the franchise doesn't allow this.");
    // One popup is left, the club's page; those of the officers have closed by themselves.
    EXPECT_EQ(openPopups().size(), 1U);
    play("expect btnLeave\nexpect-not btnEdit\nexpect-not btnRequest\npress btnClose\nframes 5");
  }
  setOfficer(true);
  play(PAGE);
  setOfficer(false);
  // Here no message has to be confirmed: the press finds out about the role before it asks for
  // payment, and the button goes.
  play("press btnLevelUp\nframes 5\nexpect-not btnConfirm\nexpect-not btnLevelUp");
}

TEST_F(MeanwhileTest, ADemotedCeoDoesntSetUpSalesMissions) {
  begin();
  play("press btnWar\nframes 10\npress btnStart\nframes 5\npress btnConfirm\nwait layerTimer");
  // The settings are opened and changed while the player is still CEO, so that only the last press
  // meets the new role.
  play("press btnMissionSetting\nframes 5\npress btnCheck3\nframes 5");
  changeClub([](server::Club& club) {
    club.members.front().role = server::MEMBER;
    club.members.back().role = server::CEO;
  });
  play("press btnConfirm\nframes 5");
  expectTold("Your role in the franchise doesn't allow this.");
  play("expect layerTimer\nexpect-not btnMissionSetting");
}

// Whatever they press.
TEST_F(MeanwhileTest, WhoWasRemovedReadsItOnceAndTheClubsPagesClose) {
  begin();
  const auto time = static_cast<std::int64_t>(host->clock().now());
  changeClub([time](server::Club& club) {
    // One mission is over and one is running, as the two pages need both. Entries in braces are
    // evaluated from left to right, so the finished one gets the lower number.
    club.sales = {{.id = ++club.runs, .began = time - 90'000, .ends = time - 3600, .isOver = true},
                  {.id = ++club.runs, .began = time, .ends = time + 90'000, .scores = {{.player = 1}}}};
  });
  // Kept to put the club back after each round, in which the player is removed from it.
  server::Club whole = server::Store(playersFile()).clubOf(1).value();
  constexpr std::pair<const char*, const char*> pages[] = {
      {"press btnMissionSetting\nframes 5\npress btnCheck3", "press btnConfirm"},
      {"press btnPrevMission\nframes 10", "press btnDetail"},
  };
  for (const auto& [open, done] : pages) {
    SCOPED_TRACE(open);
    play(std::string("press btnWar\nframes 10\n") + open);
    // The first member is the player.
    changeClub([](server::Club& club) { club.members.erase(club.members.begin()); });
    play(done + std::string("\nframes 5"));
    expectTold("You don't belong to a franchise.");
    EXPECT_TRUE(openPopups().empty());
    EXPECT_EQ(m_kelpmoor->userManager->frInfo->frId, 0);
    leave();
    server::Store(playersFile()).save(whole);
    now = host->clock().now();
    // `this->` is needed, as the script named `open` hides the method.
    this->open();
  }
}

// Everybody who is listed has deleted their account.
TEST_F(MeanwhileTest, WhoeverHasGoneIsntListedAnyMore) {
  begin();
  server::Store store(playersFile());
  const auto neighbours = store.playersBy("neighbour");
  const std::string number = store.load(neighbours.begin()->second).text("shopNumber");
  // Sets the time of deletion for all neighbours; 0 brings them back for the next list.
  const auto deleteAll = [&](std::int64_t at) {
    for (const auto& [name, id] : neighbours) {
      server::Player neighbour = store.load(id);
      neighbour.set("deletedAt", at);
      store.save(neighbour);
    }
  };
  // The first list is a search for one neighbour by number, the second needs no input. Both have
  // to show btnVisit before anybody is deleted.
  const std::string lists[] = {
      "press btnFriends\nframes 10\npress btnSearch\nframes 10\ntap 448 398\ntype \"" + number +
          "\"\npress btnSearch",
      "press btnFame",
  };
  play("press btnSocial\nframes 10");
  for (const std::string& list : lists) {
    SCOPED_TRACE(list);
    play(list + "\nframes 10\nexpect btnVisit");
    deleteAll(static_cast<std::int64_t>(host->clock().now()));
    play("press btnVisit\nframes 5");
    expectTold("This restaurant isn't there any more.");
    play("expect-not btnVisit");
    deleteAll(0);
    for (int open = 9; open > 0 && !openPopups().empty(); --open) play("back\nframes 5");
  }
}

// After a refusal the list comes anew, and the officer may be quicker with the next one.
TEST_F(MeanwhileTest, AnApplicantWhoIsAnsweredIsListedNoMore) {
  begin();
  // The four neighbours in the club aren't among these, so the applicants are two others.
  const std::vector<std::int64_t> guests = server::Store(playersFile()).withoutClub("neighbour");
  changeClub([&](server::Club& club) {
    club.applicants = {{.player = guests.at(0)}, {.player = guests.at(1)}};
  });
  play(std::string(PAGE) + "\npress btnRequest\nframes 10");
  // Lets the game behave as after a refusal, without the server having refused anything.
  m_kelpmoor->tellRefusal("");
  constexpr int listAnew = 7026;
  beforeAnswer(listAnew, [this] {
    // Both presses fall into the time before the new list arrives, while the window still shows
    // the old one.
    pressUnanswered("btnConfirm");
    pressUnanswered("btnDecline");
  });
  play("frames 20");
  // Of two applicants one is left: the two presses have answered one of them, and the new list
  // hasn't brought that one back.
  EXPECT_EQ(openedPopup<FrRequests>()->cellCount(nullptr), 1);
}

TEST_F(MeanwhileTest, ANoteThatHasGoneLeavesTheGuestBook) {
  begin();
  server::Store store(playersFile());
  const std::int64_t neighbour = store.playersBy("neighbour").begin()->second;
  const std::int64_t note = store.add(server::Note{.from = neighbour,
                                                   .to = 1,
                                                   .at = static_cast<std::int64_t>(host->clock().now()),
                                                   .text = {"Soup!", "Soup!"}});
  play(
      "press btnSocial\nframes 10\npress btnMessage\nframes 10\nexpect \"Soup!\"\npress btnReport\nframes 5");
  // The note goes while the player is being asked whether to report it, so the report names one
  // that the server no longer has.
  store.removeNote(note);
  play("press btnConfirm\nframes 5");
  expectTold("This note isn't there any more.");
  play("expect-not \"Soup!\"");
}

// The connection has gone. What the player only looks at may be asked for again, so nobody is led back to the
// title for it.
TEST_F(MeanwhileTest, WhoeverOpensAScreenWithoutAConnectionStaysInTheRestaurant) {
  begin();
  stopServer();
  for (const Feature* feature : features()) {
    for (const MenuButton& button : feature->buttons) {
      SCOPED_TRACE(button.selector);
      // Calls what the button does instead of touching it, so it needn't be in sight.
      button.pressed();
      play("frames 10");
      ASSERT_FALSE(m_kelpmoor->m_bExit);
      // Some buttons open a popup and others put the restaurant into a mode, so both have to be
      // left before the next one. Nine steps at most keep a screen that won't close from holding
      // up the test.
      for (int left = 9; left > 0 && (m_kelpmoor->isBackKeyObject() || ownRestaurant()->mode()); --left)
        play("back\nframes 3");
    }
  }
}

}  // namespace
