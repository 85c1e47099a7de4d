/*
 * Plays the club pages of the game while a second client acts on the same server, and checks that
 * each side learns what the other did. Requests of that client go out through asJuno; the game
 * notices them by its own polling, which isSoon drives frame by frame. Other tests press buttons
 * by name and read labels, or write the player's sales figures directly and move the clock. The
 * constructor leaves both players able to use clubs but in none, so a test first founds or joins
 * one.
 */
#include <algorithm>

#include "cipher/Base64.h"
#include "common/QtPopup.h"
#include "engine/input/EditBox.h"
#include "franchise/FrClub.h"
#include "franchise/FrEditor.h"
#include "franchise/FrHome.h"
#include "franchise/FrManager.h"
#include "franchise/FrMissionManager.h"
#include "franchise/FrMissionSetting.h"
#include "franchise/FrSearch.h"
#include "franchise/FrWar.h"
#include "shop/StatusBar.h"
#include "social/Note.h"
#include "tests/game/ServedFixture.h"
#include "tests/server/Client.h"
#include "tests/server/ClubRecord.h"

namespace {

// Two players on one server: Mina plays the game, and Juno's game is somewhere else.
class ClubTest : public ServedTest {
 protected:
  // Juno's clock is set before her login, so that both players live at the same time. Mina's
  // record is changed before login(), which is what brings the new values into the game, and the
  // shop opens after that.
  ClubTest() {
    juno.clock = host.clock().now();
    juno.login(juno.join("Juno"));
    changeRecord(folder.path + "players.db", juno.user(), readyForClubs());
    become(readyForClubs());
    // Founding a club and renaming it leaves 500,000 of this gold in TheCeoLeadsTheClub, so
    // another amount here has to be followed there.
    become({{"gold", "1500000"}});
    login();
    openShop();
    settle();
  }

  // Puts Juno's id and session in front of the given values and sends them. A result other than 0
  // fails the test but doesn't stop it, and the answer is returned either way for the caller to
  // read.
  Client::Answer asJuno(int opcode, Client::Values values = {}) {
    values.insert(values.begin(), {{"userId", std::to_string(juno.user())}, {"sessionId", juno.session()}});
    const Client::Answer answer = juno.plain(opcode, values);
    EXPECT_EQ(answer.result, 0) << answer.message;
    return answer;
  }
  // Returns the id of the new club. With isOpen a player who joins is a member at once, as
  // joinJunosClub needs; without it the player has to wait until Juno confirms the request.
  std::string foundAsJuno(bool isOpen) {
    return asJuno(7003, {{"frName", "Night Owls"},
                         {"greeting", "Hello!"},
                         {"minLevel", "20"},
                         {"maxCnt", "15"},
                         {"iconBg", "3"},
                         {"icon", "4"},
                         {"joinType", isOpen ? "1" : "0"}})
        .body.at("frId");
  }
  // The login at the end brings the membership into user.frInfo. The helper returns nothing
  // because the ASSERT macros can only stand in functions that return void.
  void joinJunosClub() {
    foundAsJuno(true);
    FrManager& clubs = *game->frManager;
    ASSERT_TRUE(agreesTo(clubs, [&] { clubs.getFrList("owls"); }));
    const engine::Ref<FrInfo> found = clubs.frList.front();
    ASSERT_TRUE(agreesTo(clubs, [&] { clubs.joinFranchise(found->frId, found->name); }));
    login();
  }
  // Mina's game notices it within ten seconds, without being touched.
  template <class Seen>
  bool isSoon(Seen seen) {
    // Stops at the first frame in which seen() holds, and after 200 frames at the latest. The
    // condition is asked once more for the result, so it must not change anything itself.
    for (int frame = 0; frame < 200 && !seen(); ++frame) {
      step();
      settle();
    }
    return seen();
  }
  void closeTop() { press("btnClose"); }
  // Gives an empty text when there is no such label, so a test can also state that no message is
  // on the screen.
  std::string told() {
    const auto* text = find<engine::Label>("ttf");
    return text ? text->text() : "";
  }
  // Goes through user.frInfo at each call, so that a condition passed to isSoon sees the present
  // state, even if the record has been exchanged in the meantime.
  const FrInfo& club() const { return *user.frInfo; }

  // The base fixture is constructed before the members, so the server's port is known here, and
  // the constructor's body can already use this client.
  Client juno{port()};
  const std::string mina = std::to_string(player.userId);
};

TEST_F(ClubTest, TheApplicantSoonSeesWhatTheCeoDecides) {
  const std::string owls = foundAsJuno(false);
  openPopup<FrSearch>();
  settle();
  // The club is called \"Night Owls\": neither the blanks around the word nor its small letter may
  // keep the search from finding it.
  find<engine::EditBox>("editSearch")->setText(" owls ");
  press("btnSearch");
  press("btnDetail");
  press("btnJoin");
  EXPECT_EQ(told(), "Successfully requested to join the franchise.");
  press("btnConfirm");
  // A second press has to do nothing. That told() is empty shows it on the screen, and the
  // requestCnt of 1 that Juno is given below shows it on the server.
  press("btnJoin");
  EXPECT_EQ(told(), "") << "once is enough";
  while (find("btnClose")) press("btnClose");

  EXPECT_EQ(asJuno(804, {{"frId", owls}, {"chatId", "0"}, {"recent", "1"}}).body["requestCnt"], "1");
  // From here on Mina's game isn't touched. Being accepted, the message on the board, the
  // promotion and the dismissal must each arrive by polling.
  asJuno(7023, {{"friendId", mina}, {"confirm", "1"}});
  EXPECT_TRUE(isSoon([&] { return club().frId > 0; }));
  EXPECT_EQ(club().name, "Night Owls");
  EXPECT_TRUE(isSoon([&] { return find("sprClubSign") != nullptr; }));

  step(200);
  settle();
  asJuno(7029, {{"mailId", "0"}, {"message", "Bring soup."}});
  EXPECT_TRUE(isSoon([&] { return club().mailCnt > 0 && find("sprPlus"); }));
  EXPECT_EQ(club().mailCnt, 1);
  asJuno(7037, {{"friendId", mina}, {"promote", "1"}});
  EXPECT_TRUE(isSoon([&] { return club().role == CO_CEO; }));
  asJuno(7024, {{"friendId", mina}});
  EXPECT_TRUE(isSoon([&] { return club().frId == 0; }));
  // isSoon returns in the very frame in which the club is gone from the record, so the sign gets
  // one more frame to follow.
  step();
  EXPECT_FALSE(find("sprClubSign"));
}

// The same from the other side.
TEST_F(ClubTest, TheCeoLeadsTheClub) {
  FrManager& clubs = *game->frManager;
  // ON_REQUEST matters here: Juno's attempt to join has to wait as a request, or there would be
  // nothing to accept.
  const FrManager::Club wishes{"Hello!", 20, 3, 4, ON_REQUEST, 15};
  ASSERT_TRUE(agreesTo(clubs, [&] { clubs.createFranchise("Night Owls", wishes); }));
  EXPECT_EQ(club().name, "Night Owls");
  EXPECT_TRUE(club().isOfficer());
  asJuno(7021, {{"frId", std::to_string(club().frId)}});
  EXPECT_TRUE(isSoon([&] { return find("sprPlus") != nullptr; }));

  openPopup<FrHome>();
  settle();
  press("btnRequest");
  press("btnAccept");
  EXPECT_EQ(told(), "Confirmed franchise join request successfully.");
  press("btnConfirm");
  closeTop();
  // Asks the server as Juno, so the membership is proved from her side and not just by the message
  // in Mina's game.
  EXPECT_EQ(asJuno(7027).body["frName"], "Night Owls");

  press("btnRole");
  press("btnPromote");
  press("btnConfirm");
  EXPECT_EQ(told(), "Juno has been promoted to Co-CEO.");
  press("btnConfirm");
  EXPECT_EQ(asJuno(7012, {{"frId", std::to_string(club().frId)}}).body["frRole"], "1");

  press("btnEdit");
  press("btnEditName");
  find<engine::EditBox>("editName")->setText("Eagles");
  press("btnConfirm");
  // The question that follows the new name is confirmed by a button of the same name, so the tap
  // is aimed at that popup.
  tap("btnConfirm", openedPopup<QtPopup>());
  settle();
  EXPECT_EQ(club().name, "Eagles");
  // Of the 1,500,000 from the constructor, founding and renaming have taken 1,000,000.
  EXPECT_EQ(player.gold, 500'000);
}

// The game's clock may be a little ahead of the server's, which counts whole seconds.
TEST_F(ClubTest, TheNextMissionCanBeStartedOnceTheCountdownHasEnded) {
  ASSERT_TRUE(agreesTo(*game->frManager, [&] {
    game->frManager->createFranchise("Night Owls", {"Hello!", 20, 3, 4, ANYONE, 15});
  }));
  FrHome::withMissions();
  settle();
  press("btnStart");
  press("btnConfirm");
  const FrMissionInfo* run = game->frMissionManager->getCurrentMission();
  ASSERT_TRUE(run);
  step();
  // Each round looks first and moves the clock afterwards. Round 0 looks while the mission runs,
  // round 1 at exactly endTime, where the button must still be missing, and the check behind the
  // loop at endTime + 1, where it must be there.
  for (const int after : {0, 1}) {
    EXPECT_FALSE(find("btnStart")) << after;
    setTime(static_cast<double>(run->endTime) + after);
    step();
    settle();
  }
  EXPECT_TRUE(find("btnStart"));

  // The club has done it before.
  for (const auto& mission : game->frMissionManager->missionList()) mission->score = mission->lv[0];
  // Whichever mission comes next now carries an old score, lv[0], and starting it has to bring
  // that back to 0.
  press("btnStart");
  press("btnConfirm");
  settle();
  ASSERT_TRUE(game->frMissionManager->getCurrentMission());
  EXPECT_EQ(game->frMissionManager->getCurrentMission()->score, 0) << "what it brings from now on";
}

// In the list of a mission's members.
TEST_F(ClubTest, WhoHasHandedOverChoosesNoAutoStart) {
  ASSERT_TRUE(agreesTo(*game->frManager, [&] {
    game->frManager->createFranchise("Night Owls", {"Hello!", 20, 3, 4, ANYONE, 15});
  }));
  asJuno(7021, {{"frId", std::to_string(club().frId)}});
  FrHome::withMissions();
  settle();
  EXPECT_TRUE(find("btnMissionSetting"));
  // Tells the manager directly that Juno is now the CEO, without a request. The list is already
  // open, so it has to drop the button by itself in the next frame.
  game->frManager->memberChanged(juno.user(), "Juno", CEO);
  step();
  EXPECT_FALSE(find("btnMissionSetting"));
}

TEST_F(ClubTest, ItsRoomIsNeverLessThanItsMembers) {
  ASSERT_TRUE(agreesTo(*game->frManager, [&] {
    game->frManager->createFranchise("Night Owls", {"Hello!", 20, 3, 4, ANYONE, 25});
  }));
  {
    // The store lives in a block of its own, so it is closed again before the game goes on talking
    // to the server.
    server::Store store(folder.path + "players.db");
    server::Club crowd = store.club(club().frId).value();
    // Fills the club up to 16 members with neighbours who are in no club yet. The size is tested
    // again for each one, so the loop adds nobody once 16 is reached.
    for (const auto& [name, neighbour] : store.playersBy("neighbour"))
      if (crowd.members.size() < 16 && !store.clubOf(neighbour))
        crowd.members.push_back({.player = neighbour, .level = 20});
    store.save(crowd);
  }
  openPopup<FrHome>();
  settle();
  press("btnEdit");
  // The first press goes from 25 to 20. The second would end below the 16 members, so it must
  // leave the number at 20, and the server has to accept that.
  for (int i = 0; i < 2; ++i) press("btnMinusCnt");
  tap("btnCash", openedPopup<FrEditor>());
  settle();
  EXPECT_EQ(refusals(), "");
  EXPECT_EQ(club().maxCnt, 20);
}

// During a visit that page waits at home.
TEST_F(ClubTest, OnlyTheClubsOwnPageChangesRoles) {
  ASSERT_TRUE(agreesTo(*game->frManager, [&] {
    game->frManager->createFranchise("Night Owls", {"Hello!", 20, 3, 4, ANYONE, 15});
  }));
  asJuno(7021, {{"frId", std::to_string(club().frId)}});
  openPopup<FrHome>();
  settle();
  press("btnVisit");
  // The player's own club is opened by its id while visiting. Its page then shows Juno's role as a
  // label, without the button that would change it.
  auto* page = openPopup<FrClub>(club().frId);
  settle();
  step(3);
  EXPECT_TRUE(findIn(page, "labelRole"));
  EXPECT_FALSE(findIn(page, "btnRole"));
  page->closeClicked();
  press("btnHome");

  // At home the same page has its buttons again: the role, the dismissal, the question whether to
  // do it and the message that it was done. The member count of 1 shows that Juno has left.
  for (const char* button : {"btnRole", "btnKickout", "btnConfirm", "btnConfirm"}) press(button);
  EXPECT_EQ(find<engine::Label>("labelMember")->text(), "Member: 1/15");
}

// Then the player may be in a club or not, and the next start tells.
TEST_F(ClubTest, ALostAnswerStartsTheGameAgain) {
  foundAsJuno(true);
  ASSERT_TRUE(agreesTo(*game->frManager, [&] { game->frManager->getFrList("owls"); }));
  const std::string server = game->constants->requestUrl;
  // Points the game at an address where no server answers, taps the button and expects the game to
  // want to end. Afterwards it closes the message and restores the flag and the address. If
  // m_bExit stayed set, the next call would pass without having shown anything.
  const auto loseAnswerTo = [&](const char* button, engine::Node* on = nullptr) {
    game->constants->requestUrl = "http://127.0.0.1:1/";
    tap(button, on);
    settle();
    step(3);
    EXPECT_TRUE(game->m_bExit) << button;
    openedPopup<QtPopup>()->close();
    game->m_bExit = false;
    game->constants->requestUrl = server;
  };
  auto* editor = openPopup<FrEditor>(nullptr);
  step(3);
  find<engine::EditBox>("editName")->setText("Eagles");
  // The second edit box is taken as the last child of the running scene. The cast to a reference
  // throws if another kind of node stands there, instead of going on with a null pointer.
  dynamic_cast<engine::EditBox&>(*host.runningScene()->children().back()).setText("Hello!");
  loseAnswerTo("btnCash", editor);
  editor->close();
  openPopup<FrClub>(game->frManager->frList.front()->frId);
  settle();
  loseAnswerTo("btnJoin");
  // This time the address is right again and the player really joins, which is what brings up the
  // button to leave. The answer to leaving is then lost in its turn.
  press("btnJoin");
  press("btnLeave");
  loseAnswerTo("btnConfirm");
}

// Whose account plays elsewhere learns it from the chat's next question, and it asks no more.
TEST_F(ClubTest, TheChatTellsThatTheSessionHasEnded) {
  ASSERT_TRUE(agreesTo(*game->frManager, [&] {
    game->frManager->createFranchise("Night Owls", {"Hello!", 20, 3, 4, ON_REQUEST, 15});
  }));
  // With a single session the chat asks for a while and no popup may appear. This makes sure that
  // the one expected below comes from the second login.
  step(200);
  settle();
  EXPECT_FALSE(openedPopup<QtPopup>());
  // Logs in to Mina's own account from another client, which ends the session that the game still
  // uses.
  Client elsewhere{port()};
  elsewhere.clock = host.clock().now();
  elsewhere.login(player.userId);
  ASSERT_TRUE(isSoon([] { return openedPopup<QtPopup>() != nullptr; }));
  openedPopup<QtPopup>()->close();
  step(200);
  // After the message the game gets 200 more frames, and no request may be under way at their end.
  EXPECT_EQ(host.http().pending(), 0U);
}

// The board's notes stand among the secret ones of the guest book, where only guests' notes can be reported.
TEST_F(ClubTest, ItsNotesStandOutInTheGuestBook) {
  joinJunosClub();
  // Used twice, because the guest's note is sent only after the book was closed; opening it again
  // loads both notes.
  const auto open = [&] {
    openPopup<Note>(&player);
    settle();
    press("btnPrivate");
  };
  asJuno(7029, {{"mailId", "0"}, {"message", "Bring soup."}});
  open();
  const auto* message = find<engine::Label>("labelMessage");
  ASSERT_TRUE(message);
  EXPECT_EQ(message->text(), "Bring soup.");
  // The colour sets the board's note apart from the others. It also offers a visit but no report.
  EXPECT_EQ(message->color(), (engine::Color{128, 192, 255}));
  EXPECT_TRUE(find("btnVisit"));
  EXPECT_FALSE(find("btnReport"));
  closeTop();

  // A guest's message travels as Base64, unlike the one for the board above, which is sent as
  // plain text.
  asJuno(3002, {{"receiverId", mina}, {"message", cipher::base64_encode("Psst!")}, {"type", "2"}});
  open();
  EXPECT_TRUE(find("btnReport"));
}

TEST_F(ClubTest, TheOpenChatFollowsWhatTheClubsPageChanges) {
  FrManager& clubs = *game->frManager;
  const FrManager::Club wishes{"Hello!", 20, 3, 4, ON_REQUEST, 15};
  ASSERT_TRUE(agreesTo(clubs, [&] { clubs.createFranchise("Night Owls", wishes); }));
  step();
  tap("btnOpen");
  step(20);
  // The label is looked up once and read again at the end. The chat has to change the name on this
  // very label, while it stays open.
  const auto* name = find<engine::Label>("labelName");
  EXPECT_EQ(name->text(), "Night Owls");
  ASSERT_TRUE(agreesTo(clubs, [&] { clubs.changeName("Eagles"); }));
  // The chat stays open behind the club's home, and it has to show the new name once that page has
  // been closed.
  auto* home = openPopup<FrHome>();
  settle();
  home->closeClicked();
  step(2);
  EXPECT_EQ(name->text(), "Eagles");
}

TEST_F(ClubTest, ANewCeoSeesWhatTheFormerOneHasChosen) {
  joinJunosClub();
  // Juno chooses this while she is still the CEO. Mina is then raised in two steps, to Co-CEO and
  // from there to CEO, and must find the choice on her own settings page.
  asJuno(7005, {{"autoStart", "1"}});
  for (const char* role : {"1", "2"}) asJuno(7037, {{"friendId", mina}, {"promote", role}});
  openSalesMission();
  settle();
  openPopup<FrMissionSetting>(FrMissionSetting::SALES_MISSIONS);
  EXPECT_TRUE(find("sprCheck3"));
}

TEST_F(ClubTest, TheChatsLinesGrowOldBeforeTheReadersEyes) {
  joinJunosClub();
  asJuno(802, {{"message", "Good morning!"}});
  tap("btnOpen");
  ASSERT_TRUE(isSoon([&] { return find("labelMinute") != nullptr; }));
  // Looks the label up at each call, since the chat may have drawn its lines anew between the two
  // readings.
  const auto age = [this] { return find<engine::Label>("labelMinute")->text(); };
  const std::string young = age();
  // Ten minutes pass for the clock at once, and the frames after that give the open chat time to
  // draw the new age.
  setTime(host.clock().now() + 600);
  step(200);
  settle();
  EXPECT_NE(age(), young);
}

TEST_F(ClubTest, ASalesMissionEndsInFrontOfThePlayer) {
  const double now = host.clock().now();
  FrWarInfo& war = *user.frWarInfo;
  war.warId = 1;
  // The cast drops the fraction, so the end lies between one and two seconds ahead: a time of
  // 100.7 gives 102. The first two frames are still before it, and now + 3 is past it.
  war.endTime = static_cast<std::int64_t>(now) + 2;
  const engine::Node* rewardWaits = statusBar()->find("layerWarNumber");
  step(2);
  EXPECT_FALSE(rewardWaits->isVisible());
  setTime(now + 3);
  step(2);
  EXPECT_TRUE(rewardWaits->isVisible());

  openPopup<FrWar>();
  step();
  // The title is searched for in the page's last child alone, so a label of the same name
  // elsewhere on the screen can't be taken for it.
  const auto* title = dynamic_cast<const engine::Label*>(
      engine::namedNode(openedPopup<FrWar>()->children().back(), "labelTitle"));
  ASSERT_TRUE(title);
  const std::string untilNext = title->text();
  // Two hours later the open page must have changed its title by itself.
  setTime(now + 7200);
  step(2);
  EXPECT_NE(title->text(), untilNext);
}

TEST_F(ClubTest, ASalesMissionTellsTheBonusThatItPays) {
  FrWarInfo& war = *user.frWarInfo;
  war.endTime = static_cast<std::int64_t>(host.clock().now()) + 7200;
  war.totalCnt.fill(20000);
  war.myCnt.fill(5000);
  openPopup<FrWar>();
  step();
  // The page has to show what the reward's own rule yields for the same figures. The share is
  // multiplied by 100 before dividing: a bonus of 3 on a base of 20 reads 15 %.
  const rules::SalesReward::Part gold = rules::salesReward(WAR_DISHES * 5000, WAR_DISHES * 2).gold;
  EXPECT_EQ(find<engine::Label>("labelBonus")->text(),
            "Bonus: " + std::to_string(100 * gold.bonus / gold.base) + " %");
}

TEST_F(ClubTest, TheNextSalesMissionNeverMixesWithTheLast) {
  const auto now = static_cast<std::int64_t>(host.clock().now());
  FrWarInfo& war = *user.frWarInfo;
  war.warId = 1;
  war.endTime = now - 10;
  openPopup<FrWar>();
  // Lies on top of the sales page. While it does, the sales page must stay open even though
  // another mission has begun, and it may close only once it is the top page again.
  openPopup<FrMissionSetting>(FrMissionSetting::SALES_MISSIONS);
  step();
  war.warId = 2;
  war.endTime = now + 7200;
  step(2);
  ASSERT_TRUE(openedPopup<FrWar>());
  openedPopup<FrMissionSetting>()->closeClicked();
  step(2);
  EXPECT_FALSE(openedPopup<FrWar>()) << "it opens anew";
}

// Who has read the chat isn't told of the same lines after the next login.
TEST_F(ClubTest, WhatWasReadIsntNewAgain) {
  joinJunosClub();
  // The server's id of the line, kept to compare it with what the next login reports as read.
  const std::string said = asJuno(802, {{"message", "Good morning!"}}).body["chatId"];
  step(200);
  settle();
  EXPECT_TRUE(find("sprPlus"));
  tap("btnOpen");
  step(20);
  tap("btnClose");
  // After the chat was closed the game gets time to tell the server how far the player has read.
  // Without that, the login would bring back the older mark.
  step(200);
  settle();
  login();
  EXPECT_EQ(std::to_string(club().lastChatId), said);
}

}  // namespace
