/*
 * Walks through the friends' map with a real server behind it: visiting one friend after another,
 * sorting, accepting and removing friends, and coming home. The map stays open under each visit,
 * so the tests check that its list, its place and its music are as expected on the way back.
 * Visits can also go wrong, with an unreadable restaurant, a deleted account or a friendship that
 * has ended, and the game has to return to a usable map. Gold and hearts are compared with what a
 * new login brings.
 */
#include "social/FriendMap.h"

#include "common/Age.h"
#include "common/QtPopup.h"
#include "deco/CashierDeco.h"
#include "engine/input/Button.h"
#include "engine/node/Label.h"
#include "engine/system/Sound.h"
#include "server/requests/Friendship.h"
#include "social/FriendActs.h"
#include "social/FriendBlocked.h"
#include "social/FriendRequest.h"
#include "social/FriendSearch.h"
#include "social/FriendShop.h"
#include "social/FriendShopLoading.h"
#include "social/Visit.h"
#include "tests/game/ServedFixture.h"

namespace {

// A player with three friends, in front of the map.
class FriendMapTest : public ServedTest {
 protected:
  // The friends are made first, because makeFriend() logs in as each of them in turn. When the
  // shop opens, the player is back in their own account.
  FriendMapTest() {
    for (const char* name : {"Ara", "Bora", "Chan"}) makeFriend(name);
    openShop();
    openPopup<FriendMap>();
    settle();
    step(3);
  }

  // Registers a new player, who asks for the friendship, and then goes back to the first player,
  // who accepts it. Whoever player.userId names is the one acting, and login() has to follow each
  // change so that the managers hold that player's data.
  void makeFriend(const char* name) {
    FriendManager& friends = *game->friendManager;
    const int self = player.userId;
    player.nickName = name;
    EXPECT_TRUE(agreesTo([&] { user.registerUser("", "", "", "", ""); }));
    login();
    FriendInfo other;
    other.userId = player.userId;
    EXPECT_TRUE(agreesTo(friends, [&] { friends.requestFriend(self); })) << friends.getErrMsg();
    player.userId = self;
    login();
    EXPECT_TRUE(agreesTo(friends, [&] { friends.acceptFriend(other, true, false); })) << friends.getErrMsg();
  }

  const FriendManager::Friends& friends() { return openedPopup<FriendMap>()->friends(); }
  bool isEnabled(const char* button) { return find<engine::Button>(button)->isEnabled(); }
  float streetsPlace() {
    // The first child of the layer has to be the list itself; the cast throws if it isn't. The
    // offset is 0 at the beginning of the street and falls below 0 as it scrolls to the right.
    return dynamic_cast<engine::ListView&>(*find("layerList")->children().front()).offset().x;
  }
  std::string visited() { return game->friendShop ? game->friendShop->owner().nickName : ""; }
  // The next restaurant opens after a moment on the way.
  void pressAndWait(const char* button) {
    press(button);
    settle();
    step(3);
  }
};

TEST_F(FriendMapTest, LeadsFromFriendToFriendAndBack) {
  ASSERT_EQ(friends().size(), 3U);
  EXPECT_EQ(find<engine::Label>("labelFriendCnt")->text(), "3/30");
  const std::string map = "mp3/_bgm_intro.mp3";
  EXPECT_EQ(host.sound().music(), map);
  pressAndWait("btnZipA");
  EXPECT_EQ(visited(), friends()[0]->nickName);
  EXPECT_NE(host.sound().music(), map);
  // The first friend has no previous one, and further down the last has no next one.
  EXPECT_FALSE(isEnabled("btnPrevFriend"));

  // tap() doesn't wait, so the player is between two restaurants here. The map's tile lies
  // beneath, and touching it must not start a second visit. The next friend and not the first is
  // reached.
  tap("btnNextFriend");
  EXPECT_TRUE(game->m_bVisiting) << "also on the way";
  tap("btnZipA");  // the tile there is no door
  settle();
  step(3);
  EXPECT_EQ(visited(), friends()[1]->nickName);
  const double gold = player.gold;
  // The tip is granted, but its coins are still flying when the player moves on. They are credited
  // all the same, which the gold at the third friend shows.
  EXPECT_TRUE(game->friendShop->acts->takeTip(game->friendShop->cashierList[0]->cashier));
  settle();
  pressAndWait("btnNextFriend");
  EXPECT_EQ(visited(), friends()[2]->nickName);
  EXPECT_FALSE(isEnabled("btnNextFriend"));
  EXPECT_EQ(player.gold, gold + 500) << "what still flew was the player's";

  pressAndWait("btnPrevFriend");
  // This button leads back to the map, with its music. The tip at the second friend used one act,
  // so that friend now has fewer left than the third.
  press("btnMyFriend");
  EXPECT_FALSE(game->friendShop);
  EXPECT_FALSE(Visit::current() || game->m_bVisiting);
  EXPECT_EQ(host.sound().music(), map);
  EXPECT_LT(friends()[1]->socialActLeft, friends()[2]->socialActLeft);

  pressAndWait("btnZipA");
  // The home button leaves the visit and the map together. The new login then reads the gold from
  // the server, and the tip is in it.
  press("btnHome");
  EXPECT_FALSE(openedPopup<FriendMap>()) << "home is behind the map";
  EXPECT_TRUE(game->myShop->shopLayer()->isVisible());
  EXPECT_NE(host.sound().music(), map);
  login();
  EXPECT_EQ(player.gold, gold + 500);
}

TEST_F(FriendMapTest, TheRestaurantSellsWhileItsOwnerIsOut) {
  const double gold = player.gold;
  pressAndWait("btnZipA");
  // Ten minutes pass during the visit. The sales are added on the return, and logging in again
  // gives the same sum, so they have been reported and not just shown.
  setTime(host.clock().now() + 600);
  press("btnMyFriend");
  settle();
  EXPECT_GT(player.gold, gold);
  const double afterwards = player.gold;
  login();
  EXPECT_EQ(player.gold, afterwards) << "the server knows";
}

TEST_F(FriendMapTest, ARestaurantThatCannotBeReadLeadsBackToTheMap) {
  pressAndWait("btnZipA");
  const double gold = player.gold;
  setTime(host.clock().now() + 600);
  // The second friend's furniture is spoiled in the server's record after the first visit has
  // begun, so the failure comes on the way from one restaurant to the next.
  changeRecord(folder.path + "players.db", friends()[1]->userId, {{"decoInfo", "none"}});
  pressAndWait("btnNextFriend");
  EXPECT_TRUE(openedPopup<QtPopup>());
  // Nothing of the visit may remain, neither the restaurant nor the loading window, or the map
  // couldn't be used. The ten minutes of sales count even though the visit failed.
  EXPECT_FALSE(game->friendShop);
  EXPECT_FALSE(Visit::current());
  EXPECT_FALSE(openedPopup<FriendShopLoading>());
  EXPECT_TRUE(openedPopup<FriendMap>());
  EXPECT_EQ(host.sound().music(), "mp3/_bgm_intro.mp3");
  EXPECT_GT(player.gold, gold) << "what was sold meanwhile";
}

TEST_F(FriendMapTest, WhoIsNoFriendAnyMoreHasGoneAfterTheVisit) {
  const int former = friends()[0]->userId;
  pressAndWait("btnZipA");
  // The friendship ends on the server while the game still shows the restaurant. The next act is
  // refused with a message, and the map drops the friend when the player returns to it.
  server::Store(folder.path + "players.db").removeOf(former, server::ASKED);
  game->friendShop->acts->takeTip(game->friendShop->cashierList[0]->cashier);
  settle();
  EXPECT_TRUE(openedPopup<QtPopup>());
  press("btnConfirm");
  press("btnMyFriend");
  settle();
  EXPECT_EQ(friends().size(), 2U);
}

// The game goes on, and the others can still be visited.
TEST_F(FriendMapTest, AFriendWhoHasDeletedTheAccountIsntThere) {
  changeRecord(folder.path + "players.db", friends()[1]->userId, {{"deletedAt", "1800000000"}});
  // The first friend opens as usual, and the way to the next leads to the deleted account. The
  // game doesn't exit, and the first friend can be visited again from the map.
  for (const char* button : {"btnZipA", "btnNextFriend"}) pressAndWait(button);
  EXPECT_EQ(find<engine::Label>("ttf")->text(), "This restaurant isn't there any more.");
  press("btnConfirm");
  EXPECT_FALSE(game->m_bExit || Visit::current() || openedPopup<FriendShopLoading>());
  pressAndWait("btnZipA");
  EXPECT_TRUE(game->friendShop);
}

TEST_F(FriendMapTest, TheHeartsAreBackAtMidnight) {
  pressAndWait("btnZipA");
  EXPECT_TRUE(game->friendShop->acts->takeTip(game->friendShop->cashierList[0]->cashier));
  settle();
  press("btnMyFriend");
  // The friend itself is held, not its place in the list, so the same one is looked at before and
  // after the new day.
  const engine::Ref<FriendInfo> visited = friends()[0];
  EXPECT_EQ(visited->socialActLeft, 1);
  openedPopup<FriendMap>()->dayBegins();
  EXPECT_EQ(visited->socialActLeft, 2);
}

// Nobody has asked for it.
TEST_F(FriendMapTest, MidnightLeavesTheStreetAsThePlayerHasIt) {
  // The player has chosen an order and scrolled. The friends are loaded again at midnight, and
  // neither may be lost. A disabled sort button marks the order in use.
  auto* map = openedPopup<FriendMap>();
  tap("btnSortTime");
  press("btnRight");
  const float place = streetsPlace();
  ASSERT_LT(place, 0);
  map->dayBegins();
  settle();
  EXPECT_FALSE(isEnabled("btnSortTime"));
  EXPECT_EQ(streetsPlace(), place);

  pressAndWait("btnZipA");
  while (isEnabled("btnNextFriend")) pressAndWait("btnNextFriend");
  map->dayBegins();
  press("btnMyFriend");
  EXPECT_FALSE(isEnabled("btnSortTime"));
  EXPECT_EQ(streetsPlace(), place) << "at the last friend";

  // No server answers there. The player hasn't asked for the midnight request, so its failure
  // shows no message.
  game->constants->requestUrl = "http://127.0.0.1:1/";
  map->dayBegins();
  settle();
  EXPECT_FALSE(openedPopup<QtPopup>()) << "nothing is said of a lost answer";
}

TEST_F(FriendMapTest, WhoeverOffersMostStandsFirst) {
  // Two friends were last there 90 back and one 5 back, so the third must come first by time.
  friends()[2]->moment = momentBefore(5);
  friends()[0]->moment = friends()[1]->moment = momentBefore(90);
  // Names are kept because each sort moves the friends, and friends()[1] may be somebody else
  // after the tap.
  const std::string latest = friends()[2]->nickName;
  EXPECT_FALSE(isEnabled("btnSortSocialAct")) << "it is the order of the beginning";
  tap("btnSortTime");
  EXPECT_EQ(friends()[0]->nickName, latest);
  friends()[1]->tipsReceived = 3;
  const std::string generous = friends()[1]->nickName;
  tap("btnSortTipsReceived");
  EXPECT_EQ(friends()[0]->nickName, generous);
  // The index kept in each friend is written anew with the order.
  EXPECT_EQ(friends()[0]->index, 0);
}

// Somebody who has asked is asked back at their own restaurant.
TEST_F(FriendMapTest, AFriendOfAVisitIsThereAtOnce) {
  // By an hour later others have asked for the player's friendship, and the list has something to
  // visit.
  setTime(host.clock().now() + 3600);
  press("btnRequest");
  auto* requests = openedPopup<FriendRequest>();
  const int asking = requests->cellCount(nullptr);
  pressAndWait("btnVisit");
  // Inviting somebody who has already asked makes them a friend at once. The request is gone from
  // the list, which is still open after the visit, and closing it shows four friends on the map.
  press("btnInvite");
  press("btnConfirm");
  press("btnHome");
  EXPECT_EQ(host.sound().music(), "mp3/_bgm_intro.mp3");
  EXPECT_EQ(requests->cellCount(nullptr), asking - 1);
  requests->closeClicked();
  settle();
  EXPECT_EQ(friends().size(), 4U);
}

TEST_F(FriendMapTest, FriendsComeAndGo) {
  // In edit mode a tile removes its friend instead of leading to the restaurant. Cancelling the
  // question keeps all three, and confirming leaves two.
  press("btnEdit");
  press("btnZipA");
  press("btnCancel");
  EXPECT_EQ(friends().size(), 3U);
  press("btnZipA");
  press("btnConfirm");
  EXPECT_EQ(find<engine::Label>("labelFriendCnt")->text(), "2/30");
  EXPECT_FALSE(game->friendShop) << "nobody is visited meanwhile";
  // A second press ends the edit mode.
  press("btnEdit");

  // A neighbour has asked by now.
  setTime(host.clock().now() + 3600);
  // One accepted request brings the number back to 3 after the map has been loaded again.
  press("btnRequest");
  press("btnAccept");
  openedPopup<FriendRequest>()->closeClicked();
  settle();
  EXPECT_EQ(find<engine::Label>("labelFriendCnt")->text(), "3/30");

  // Each window is closed before the next button is pressed, because the buttons of the map lie
  // beneath it.
  press("btnBlock");
  openedPopup<FriendBlocked>()->closeClicked();
  step();
  press("btnSearch");
  EXPECT_TRUE(openedPopup<FriendSearch>());
}

}  // namespace
