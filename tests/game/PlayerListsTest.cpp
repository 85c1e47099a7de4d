/*
 * Plays through the screens that list other players by tapping named buttons, then judges the
 * outcome from labels, row counts and the requests a server has received. The first fixture brings
 * its own server with one fixed XML answer per path, so a test decides what comes next by changing
 * the address before it taps. The later fixtures build on ServedTest, where neighbours act as the
 * clock moves on and records can be altered behind the game's back. Answers come asynchronously,
 * so a test settles and steps before it looks; where it taps without settling, the answer being
 * under way is the point.
 */
#include "common/QtPopup.h"
#include "common/Questions.h"
#include "engine/input/EditBox.h"
#include "engine/input/ListView.h"
#include "network/Constants.h"
#include "rules/Results.h"
#include "rules/Week.h"
#include "social/FriendBlocked.h"
#include "social/FriendManager.h"
#include "social/FriendRecommend.h"
#include "social/FriendRequest.h"
#include "social/FriendSearch.h"
#include "social/HallOfFame.h"
#include "social/NeighborItemInfo.h"
#include "social/Ranking.h"
#include "tests/engine/Responder.h"
#include "tests/game/ServedFixture.h"

namespace {

constexpr int MINA = 7;

// Extra tags stand before the fixed status, so a row can carry its own: player(1,
// "<status>0</status>") holds 0 and then 1. The search test expects that row to be inactive, which
// needs the first of the two to win.
std::string player(int id, const std::string& told = "") {
  return "<friend><userId>" + std::to_string(id) + "</userId><nickName>Player" + std::to_string(id) +
         "</nickName>" + told + "<status>1</status></friend>";
}

// A refusal is told by the result in the header, while the reply itself is still a 200. The same
// errMsg goes out with successes too, so "No room" on the screen shows that the result was looked
// at.
engine::Responder::Reply answer(int opCode, const std::string& rows, int result = 0) {
  return {engine::Responder::answer(200, "<wabri><header><result>" + std::to_string(result) +
                                             "</result><opCode>" + std::to_string(opCode) +
                                             "</opCode></header><body><errMsg>No room</errMsg><friendList>" +
                                             rows + "</friendList></body></wabri>")};
}

// The lists of other players, with a server that says what the test wants.
class PlayerListsTest : public GameTest {
 protected:
  PlayerListsTest() {
    // The search test relies on this name and number: looking for either must not reach the
    // server.
    UserInfo& mina = *game->userManager->userInfo;
    mina.userId = MINA;
    mina.nickName = "Mina";
    mina.shopNumber = 12;
  }

  // Sends nothing by itself; it decides which answer the next request gets, so it has to come
  // before the tap. Paths are given without the "?lang=1" that the table of answers has.
  void hearsFrom(const char* path) { game->constants->requestUrl = server.address(path); }
  template <class Screen>
  Screen* open(const char* path) {
    // Has to come before the popup opens, since some lists, such as the requests, are asked for
    // without any further tap.
    hearsFrom(path);
    auto* screen = openPopup<Screen>();
    settle();
    step(5);
    return screen;
  }
  void press(const char* button) {
    tap(button);
    settle();
    step(5);
  }
  void search(const char* text) {
    find<engine::EditBox>("editSearch")->setText(text);
    press("btnSearch");
  }
  // A missing label reads as an empty text, so a check fails with a readable difference instead of
  // following a null pointer.
  std::string text(const char* label) {
    const auto* found = find<engine::Label>(label);
    return found ? found->text() : "";
  }
  // Needs at least one request to have been sent, as it looks at the last one. Give whole tags:
  // "<friendId>1</friendId>" can't be mistaken for player 11.
  bool lastSays(const char* part) { return server.requests().back().find(part) != std::string::npos; }
  std::size_t sent() { return server.requests().size(); }

  // "/yes" and "/no" differ in their result alone, 0 against 1, while "/nobody" and
  // "/noNeighbours" succeed without any rows.
  engine::Responder server{{
      {"/asking?lang=1", answer(2007, player(1) + player(2) + player(3))},
      {"/many?lang=1", answer(2007, player(1) + player(2) + player(3) + player(4) + player(5) + player(6))},
      {"/blocked?lang=1", answer(2009, player(1))},
      {"/found?lang=1", answer(2002, player(1, "<status>0</status>") + player(2) + player(3))},
      {"/nobody?lang=1", answer(2002, "")},
      {"/neighbours?lang=1", answer(2008, player(1) + player(MINA))},
      {"/noNeighbours?lang=1", answer(2008, "")},
      {"/yes?lang=1", answer(2004, "")},
      {"/no?lang=1", answer(2004, "", 1)},
      {"/elsewhere?lang=1", answer(2002, "", rules::SIGNED_IN_ELSEWHERE)},
  }};
};

TEST_F(PlayerListsTest, WhoeverHasTheirAnswerLeavesTheRequests) {
  openShop();
  const auto* requests = open<FriendRequest>("/asking");
  // A reference, so each check below reads the count as it is by then: 3 at first, still 3 after
  // the refusal, 2 after accepting, and 0 after two declines.
  const int& waiting = game->userManager->userInfo->newCnt.friendRequest;
  EXPECT_EQ(waiting, 3);
  EXPECT_EQ(text("labelNickname"), "Player1");

  hearsFrom("/no");
  press("btnAccept");
  EXPECT_EQ(text("ttf"), "No room");
  // Closes the message about the refusal, so that the next tap reaches the list again.
  press("btnConfirm");
  EXPECT_EQ(waiting, 3);

  hearsFrom("/yes");
  press("btnAccept");
  EXPECT_TRUE(lastSays("<confirm>1</confirm>") && lastSays("<friendId>1</friendId>"));
  EXPECT_EQ(waiting, 2);
  EXPECT_EQ(text("labelNickname"), "Player2");

  // Declining asks first. Ticking the box and then cancelling must neither send anything nor leave
  // the tick behind for the next question.
  const std::size_t before = sent();
  press("btnDecline");
  press("btnCheck");
  press("btnCancel");
  EXPECT_EQ(sent(), before);
  press("btnDecline");
  press("btnConfirm");
  EXPECT_TRUE(lastSays("<confirm>0</confirm>") && !lastSays("<block>")) << "the tick was for the last one";
  press("btnDecline");
  press("btnCheck");
  press("btnConfirm");
  EXPECT_TRUE(lastSays("<block>1</block>") && lastSays("<friendId>3</friendId>"));
  EXPECT_EQ(waiting, 0);
  EXPECT_TRUE(find("labelNoList"));
  EXPECT_TRUE(requests->isRunning());
}

TEST_F(PlayerListsTest, QuickTapsAcceptOneRequestAfterTheOther) {
  openShop();
  open<FriendRequest>("/asking");
  hearsFrom("/yes");
  // The point is taken once and tapped three times, with one step in between instead of the usual
  // five. Each accepted row makes way for the next under the same finger, so three taps bring 3
  // waiting requests down to 0.
  const engine::Vec2 first = find("btnAccept")->toScreen({20, 20});
  for (int taps = 0; taps < 3; ++taps) {
    host.input().fingerDown(0, first, true);
    host.input().fingerUp(0, first);
    step();
    settle();
  }
  EXPECT_EQ(game->userManager->userInfo->newCnt.friendRequest, 0);
}

// As it does after a refusal.
TEST_F(PlayerListsTest, RequestsThatComeAnewStayWhereTheyWere) {
  auto* requests = open<FriendRequest>("/many");
  // The cast is to a reference, so it throws if the first child is anything but the list view.
  auto& list = dynamic_cast<engine::ListView&>(*find("layerList")->children().front());
  const engine::Vec2 end = list.maxOffset();
  // If the list already stood at its end, the last check would prove nothing. The six rows of
  // "/many" are there to make it long enough to scroll.
  ASSERT_NE(list.offset(), end);
  list.setOffset(end);
  requests->lookAgain();
  settle();
  step(5);
  EXPECT_EQ(list.offset(), end);
}

TEST_F(PlayerListsTest, TheLastBlockThatIsLiftedLeavesAnEmptyList) {
  // With a single row, one press has to bring both the message of success and the label for an
  // empty list.
  open<FriendBlocked>("/blocked");
  EXPECT_EQ(text("labelTitle"), "There is one friend blocked.");
  hearsFrom("/yes");
  press("btnUnblock");
  EXPECT_EQ(text("ttf"), "Unblock friend request successfully.");
  EXPECT_TRUE(find("labelNoList"));
}

TEST_F(PlayerListsTest, ASearchThatFindsNobodyKeepsThoseFoundBefore) {
  auto* screen = open<FriendSearch>("/found");
  // Blanks, the player's own name and the player's own shop number, the last with a blank in front
  // that mustn't hide the match. Each brings a message to confirm and no request, as the count of
  // 0 afterwards shows.
  for (const char* nothing : {"  ", "Mina", " 12"}) {
    search(nothing);
    press("btnConfirm");
  }
  EXPECT_EQ(sent(), 0U);

  search("Player");
  EXPECT_EQ(screen->cellCount(nullptr), 3);
  EXPECT_TRUE(find("labelInactive"));
  EXPECT_FALSE(findIn(find("friendSearchItemInfo"), "btnVisit")) << "they don't play any more";

  hearsFrom("/nobody");
  search("Nobody");
  EXPECT_EQ(text("ttf"), "Cannot find manager name or shop number Nobody.");
  press("btnConfirm");
  // The empty answer has been reported but hasn't replaced the three rows from the search before.
  EXPECT_EQ(screen->cellCount(nullptr), 3);

  hearsFrom("/yes");
  press("btnInvite");
  // The first invite button found is Player2's, as the inactive Player1 above isn't the one
  // invited.
  EXPECT_TRUE(lastSays("<friendId>2</friendId>"));
  press("btnConfirm");
  // The button stays but can't be pressed again, so the same player isn't asked twice.
  EXPECT_FALSE(find<engine::Button>("btnInvite")->isEnabled());
}

// Whatever has failed can be asked again, but not in a session that is over.
TEST_F(PlayerListsTest, WhoeverHasSignedInElsewhereSearchesNoMoreHere) {
  open<FriendSearch>("/no");
  search("Player");
  EXPECT_EQ(text("ttf"), "No room");
  press("btnConfirm");
  EXPECT_FALSE(game->m_bExit);
  // The same search with another result: an ordinary refusal left m_bExit false, this one has to
  // set it.
  hearsFrom("/elsewhere");
  search("Player");
  EXPECT_TRUE(game->m_bExit);
}

TEST_F(PlayerListsTest, EachListIsAskedForOnceUnlessItWasEmpty) {
  // Counting the requests: opening is the 1st and the other tab the 2nd, both answered without
  // rows. Going back to each asks again, the 3rd and 4th, and now brings rows. The last tap finds
  // its tab filled, so the count stays at 4.
  open<FriendRecommend>("/noNeighbours");
  EXPECT_TRUE(lastSays("<category>5</category>"));
  press("btnSameLevel");
  EXPECT_TRUE(lastSays("<category>6</category>"));
  hearsFrom("/neighbours");
  press("btnRecentLogin");
  EXPECT_EQ(sent(), 3U);
  press("btnSameLevel");
  press("btnRecentLogin");
  EXPECT_EQ(sent(), 4U);
}

TEST_F(PlayerListsTest, ARowTellsWhatItsListGoesBy) {
  // The row is made directly, with no popup or request. Its userId equals that of the signed-in
  // player, which is what must take the visit button away.
  const engine::Ref<FriendInfo> own = engine::make<FriendInfo>();
  own->userId = MINA;
  own->rank = 3;
  own->order = 4;
  own->weekly[rules::ORDER_CONTEST] = 120;
  scene->addChild(engine::create<NeighborItemInfo>(own, rules::ORDER_CONTEST));
  EXPECT_TRUE(find("sprScore"));
  EXPECT_FALSE(find("btnVisit")) << "nobody visits themselves";
}

// With the real server, whose neighbours answer and ask by themselves.
class NewFriendsTest : public ServedTest {};

TEST_F(NewFriendsTest, AreFoundAndComeByThemselves) {
  openShop();
  settle();
  openPopup<FriendSearch>();
  step(5);
  find<engine::EditBox>("editSearch")->setText("Luna");
  press("btnSearch");
  press("btnInvite");
  press("btnConfirm");
  // The invitation has been sent by now; the search must be out of the way before the requests
  // open.
  openedPopup<FriendSearch>()->closeClicked();

  constexpr double hour = 3600;
  // Neighbours act as time passes: within this hour one answers the invitation and another sends a
  // request of their own.
  setTime(host.clock().now() + hour);
  openPopup<FriendRequest>();
  settle();
  step(5);
  press("btnAccept");
  ASSERT_TRUE(agreesTo(*game->friendManager, [&] { game->friendManager->getFriendList(); }));
  // Two friends from two directions: Luna took up the invitation, and the other's request was
  // accepted here. This stops the test on a wrong count, as front() below needs a list that isn't
  // empty.
  ASSERT_EQ(game->friendManager->friendList.size(), 2U);
  EXPECT_EQ(game->friendManager->friendList.front()->nickName, "Luna");
}

TEST_F(NewFriendsTest, WhoeverIsAskedBackDuringAVisitLeavesTheRequests) {
  openShop();
  settle();
  setTime(host.clock().now() + 3600);
  openPopup<FriendRequest>();
  settle();
  step(5);
  // A copy, unlike the reference in the request test above, because the count from before the
  // visit is compared with the one after it.
  const int waiting = player.newCnt.friendRequest;
  press("btnVisit");
  press("btnInvite");
  // Inviting someone whose request is already waiting makes a friend at once, without waiting for
  // an answer. That is why the request has to leave the count too.
  EXPECT_TRUE(game->friendManager->friendInfo->isFriend());
  press("btnConfirm");
  press("btnHome");
  EXPECT_EQ(player.newCnt.friendRequest, waiting - 1);
}

TEST_F(NewFriendsTest, WhoeverHasGoneIsntOfferedAgain) {
  openShop();
  settle();
  openPopup<FriendRecommend>();
  settle();
  step(5);
  press("btnVisit");
  // Has to follow the visit, as friendInfo then names the player being visited. The record changes
  // on the server while the game still shows the shop, so the invitation is what finds out.
  changeRecord(folder.path + "players.db", game->friendManager->friendInfo->userId, {{"deletedAt", "1"}});
  press("btnInvite");
  EXPECT_EQ(find<engine::Label>("ttf")->text(), "There is no such player.");
  press("btnConfirm");
  EXPECT_FALSE(game->m_bExit);
  EXPECT_FALSE(find<engine::Button>("btnInvite")->isEnabled());
}

// The two screens of the best players, with the real server's neighbours.
class BestPlayersTest : public ServedTest {
 protected:
  BestPlayersTest() {
    // The shop is open and its requests are answered before a test opens its popup, so what is
    // under way later belongs to that popup.
    openShop();
    settle();
  }
  // Needs a popup with a title to be open, as the label is used without a check.
  std::string title() { return find<engine::Label>("labelTitle")->text(); }
};

TEST_F(BestPlayersTest, EachListGoesToTheTabThatAskedForIt) {
  holdAnswers();
  auto* hall = openPopup<HallOfFame>();
  // A plain tap, since press would settle and let the first list arrive before the tab changes.
  tap("btnDonationLevel");  // while the first list is on its way
  settle();
  step(3);
  const int donors = hall->cellCount(nullptr);
  EXPECT_GT(donors, 0);
  tap("btnRanking");
  // The answer held back earlier was kept for its own tab, so switching to it needs no new
  // request. Settling before this line would hide one.
  EXPECT_EQ(host.http().pending(), 0) << "it has come";
  const int all = hall->cellCount(nullptr);
  EXPECT_GT(all, donors);
  press("btnFloor");
  EXPECT_LT(hall->cellCount(nullptr), all) << "few have a second floor";
  EXPECT_FALSE(find("btnDonationLevel"));
}

TEST_F(BestPlayersTest, LikesThatHaveComeMeanwhileCount) {
  // Set after the shop has opened but before the hall does. The title groups the digits, so 5000
  // reads 5,000.
  become({{"likeCnt", "5000"}});
  openPopup<HallOfFame>();
  settle();
  press("btnLike");
  EXPECT_EQ(title(), "Hall of Fame (My Shop 5,000 Likes)");
}

TEST_F(BestPlayersTest, AHallThatIsLeftOpenFollowsThem) {
  auto* hall = openPopup<HallOfFame>();
  settle();
  press("btnLike");
  become({{"likeCnt", "5000"}});
  // Makes the open hall ask again without a tap; the tab with the likes stays chosen and its title
  // takes the new number.
  hall->offersChanged();
  settle();
  EXPECT_EQ(title(), "Hall of Fame (My Shop 5,000 Likes)");

  // Nobody has asked for anything, so nobody is told.
  game->constants->requestUrl += "/lost";
  // This time the address leads nowhere. A refresh the player didn't ask for has to fail silently
  // and leave the old rows in place.
  hall->offersChanged();
  settle();
  EXPECT_FALSE(openedPopup<QtPopup>());
  EXPECT_GT(hall->cellCount(nullptr), 0);
}

TEST_F(BestPlayersTest, AContestIsShownByClassAndWeek) {
  become({{"weeklyPuppyCnt", "5000"}});
  auto* ranking = openPopup<Ranking>();
  // The button is missing twice for different reasons: first the class hasn't arrived, then it has
  // and turns out to be one without a food bank.
  EXPECT_FALSE(find("btnDonation")) << "before the player's class is known";
  settle();
  step(3);
  EXPECT_FALSE(find("btnDonation")) << "beginners have no food bank";
  press("btnPuppy");
  EXPECT_EQ(title(), "You are at the Newbie level.\n1st floor newbie this week ranking(My Puppy Care 5,000)");
  EXPECT_EQ(find<engine::Label>("labelNickname")->text(), "Mina");
  press("btnMove");
  // The 5000 belong to the current week, so the previous one shows 0.
  EXPECT_EQ(title(), "You are at the Newbie level.\n1st floor newbie previous week ranking(My Puppy Care 0)");
  const int newbies = ranking->cellCount(nullptr);
  press("btnLocation4");
  EXPECT_FALSE(find("btnPuppy"));
  // The chosen week survives the change of class, while the measure falls back to the grade score
  // because this class has no puppy button.
  EXPECT_NE(title().find("2nd floor intermediate previous week ranking(My Grade Score 0)"),
            std::string::npos);
  EXPECT_LT(ranking->cellCount(nullptr), newbies);
}

TEST_F(BestPlayersTest, AnOpenRankingGoesOnWithTheNextWeek) {
  become({{"weeklyPuppyCnt", "5000"}});
  auto* ranking = openPopup<Ranking>();
  settle();
  step(3);
  press("btnPuppy");
  EXPECT_TRUE(title().ends_with("this week ranking(My Puppy Care 5,000)"));
  // Takes the number of the current week, adds one, and goes to 60 seconds after that week begins,
  // so the test works on whatever day the clock starts.
  setTime(static_cast<double>(
      rules::startOfWeek(rules::weekOf(static_cast<std::int64_t>(host.clock().now())) + 1) + 60));
  ranking->offersChanged();
  settle();
  step(3);
  // The same 5000 are now last week's: this week starts again at 0, and the press below finds them
  // under the previous week.
  EXPECT_TRUE(title().ends_with("this week ranking(My Puppy Care 0)")) << title();
  press("btnMove");
  EXPECT_TRUE(title().ends_with("previous week ranking(My Puppy Care 5,000)")) << title();
}

TEST_F(BestPlayersTest, AFriendWhoWasVisitedStaysListed) {
  auto* hall = openPopup<HallOfFame>();
  settle();
  step(3);
  const int all = hall->cellCount(nullptr);
  press("btnVisit");
  // Makes the visited player a friend directly, without an invitation. The hall must not drop the
  // row for it, and the same popup is used again after the way home.
  game->friendManager->friendInfo->confirm = FriendInfo::FRIEND;
  press("btnHome");
  EXPECT_EQ(hall->cellCount(nullptr), all);
}

}  // namespace
