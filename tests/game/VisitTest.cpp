/*
 * Plays visits between two accounts of one test server: the friend's restaurant and cafe as they
 * were left, tips, gifts, notes and piles, and what happens when the account is deleted meanwhile.
 * The fixture registers the second player, who becomes the current one, and keeps the first as
 * owner. Tests switch accounts by logging in again, so what one player did reaches the other only
 * through the server. Records are also changed directly in the database to set levels or delete an
 * account. The last test visits the neighbours and checks that their rooms can be used.
 */
#include "social/FriendShop.h"

#include <array>
#include <set>
#include <utility>

#include "cafe/Cafe.h"
#include "cafe/CafeManager.h"
#include "character/guest/GuestInfo.h"
#include "cipher/Base64.h"
#include "common/QtPopup.h"
#include "common/QtUtil.h"
#include "deco/CashierDeco.h"
#include "deco/ChairInfo.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "deco/TableInfo.h"
#include "news/NewsManager.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "social/FriendManager.h"
#include "social/NoteManager.h"
#include "social/Visit.h"
#include "tests/game/ServedFixture.h"
#include "treasure/Treasure.h"
#include "treasure/TreasureClearing.h"
#include "user/Rewards.h"

namespace {

// Two players of one server; the second one visits the first.
class VisitTest : public ServedTest {
 protected:
  // The first player's id is saved before the registration below replaces the current player.
  // GoogleTest's ASSERT macros can't be used in a constructor, so a failed registration throws.
  VisitTest() : owner(player.userId) {
    if (!agreesTo([&] { user.registerUser("", "", "", "", ""); })) throw std::runtime_error(user.getErrMsg());
    login();
    openShop();
    settle();
  }

  void visit() {
    Visit::to(owner, VisitFrom::SEARCH);
    settle();
    step(3);
  }

  // The owner has the last word, and plays on.
  void makeFriends() {
    FriendManager& friends = *game->friendManager;
    // Read before the switch to the owner, which overwrites the current id.
    const int visitor = player.userId;
    ASSERT_TRUE(agreesTo(friends, [&] { friends.requestFriend(owner); }));
    be(owner);
    ASSERT_TRUE(agreesTo(friends, [&] { friends.requestFriend(visitor); }));
  }

  // Changes account and loads its data, but opens no restaurant: a test that visits afterwards
  // calls openShop itself.
  void be(int account) {
    player.userId = account;
    login();
  }

  // A room is inviting if it has chairs, food tables and a till, the tables hold food, and all of
  // these can be reached.
  static void expectInviting(const Shop& floor) {
    EXPECT_FALSE(floor.chairList.empty() || floor.foodTableList.empty() || floor.cashierList.empty());
    for (const auto& table : floor.foodTableList) EXPECT_TRUE(table->food && !table->noPath);
    for (const auto& chair : floor.chairList)
      EXPECT_FALSE(chair->noPath) << chair->tileX << ", " << chair->tileY;
    for (const auto& till : floor.cashierList)
      EXPECT_FALSE(till->noPath) << till->tileX << ", " << till->tileY;
    // Nobody works on a chair or in a plant.
    std::set<std::pair<int, int>> taken;
    const auto expectRoom = [&taken](const auto& items) {
      for (const auto& item : items) {
        // Every tile of an item's footprint goes into one set shared by all the lists; emplace
        // reports false when another item already stands there.
        for (const Tile tile : item->footprint())
          EXPECT_TRUE(taken.emplace(tile.x, tile.y).second) << tile.x << ", " << tile.y;
      }
    };
    expectRoom(floor.ovenList);
    expectRoom(floor.cashierList);
    expectRoom(floor.chairList);
    expectRoom(floor.tableList);
    expectRoom(floor.foodTableList);
    expectRoom(floor.floorAccList);
  }

  const int owner;
};

TEST_F(VisitTest, AFriendsRestaurantLivesWhileTheOwnOneStandsStill) {
  visit();
  ASSERT_TRUE(game->friendShop);
  EXPECT_EQ(game->getShop(), game->friendShop.get());
  EXPECT_EQ(game->friendShop->sizeH, game->myShop->sizeH);
  EXPECT_TRUE(game->friendShop->isRunning());
  const double gold = player.gold;
  bool someoneCame = false;
  for (int frame = 0; frame < 2000; ++frame) {
    step();
    // Collected over all frames, as a guest seen in one may have left before the last.
    for (const auto& one : game->friendShop->guestList) someoneCame |= one->status != GuestInfo::WALKING;
  }
  EXPECT_TRUE(someoneCame);
  // What the friend's guests spend must not reach the visitor.
  EXPECT_EQ(player.gold, gold);

  press("btnHome");
  EXPECT_FALSE(game->friendShop);
  EXPECT_EQ(game->getShop(), game->myShop.get());
  EXPECT_FALSE(Visit::current());
}

TEST_F(VisitTest, TheFriendsFoodBankBringsGuestsThere) {
  // Written to the database before the visit, so that the visit loads the raised food bank.
  changeRecord(folder.path + "players.db", owner,
               {{"level", "100"},
                {"foodBankLevel", "4"},
                {"upgradeInfo", cipher::base64_encode("<upgradeInfo><upgrade><category>15</category><itemId>0"
                                                      "</itemId><upgradeLevel>1</upgradeLevel></upgrade>"
                                                      "</upgradeInfo>")}});
  visit();
  // The guests that the reputation brings, plus five from the food bank.
  ASSERT_TRUE(game->friendShop);
  EXPECT_EQ(std::ssize(game->friendShop->guestList),
            QtUtil::getOrgGuestCnt(game->friendShop->getSpecialPoint()) + 5);
}

// The owner puts a chair of each floor into the storage, and goes.
TEST_F(VisitTest, BothFloorsStandAsTheirOwnerHasLeftThem) {
  const int visitor = player.userId;
  be(owner);
  // Level 100 and the finished stairs, category 20, give the owner a second floor.
  become({{"level", "100"},
          {"upgradeInfo", cipher::base64_encode("<upgradeInfo><upgrade><category>20</category><itemId>0"
                                                "</itemId><upgradeLevel>1</upgradeLevel></upgrade>"
                                                "</upgradeInfo>")}});
  std::array<std::size_t, 2> chairs{};
  for (const int number : {0, 1}) {
    // Logging in anew for each floor makes the second round start from what the server stored in
    // the first.
    login();
    MyShop* shop = openShop();
    ASSERT_TRUE(agreesTo(*game->cafeManager, [&] { game->cafeManager->getCafeInfo(); }));
    Cafe* cafe = Cafe::open(shop);
    shop->setFloor(number);
    cafe->showCafe(number == 1);
    const Shop& floor = *ownFloor(number);
    floor.chairList.front()->sell();
    // Marks both the floor and the storage as changed, so that the pause below saves them
    // together.
    shop->restaurant->decoChanged = shop->restaurant->storageChanged = true;
    // Counted after the chair has gone, as this is what the visitor should find.
    chairs[number] = floor.chairList.size();
    game->onPause();
    settle();
  }

  be(visitor);
  openShop();
  visit();
  ASSERT_TRUE(game->friendShop && game->friendShop->cafe());
  EXPECT_EQ(game->friendShop->chairList.size(), chairs[0]);
  EXPECT_EQ(game->friendShop->cafe()->chairList.size(), chairs[1]);
}

// The second floor stands over it.
TEST_F(VisitTest, NobodyTakesATipThroughTheCafe) {
  const int visitor = player.userId;
  makeFriends();
  // makeFriends has left the owner as the current player, so it is the owner who gets the level
  // and the stairs.
  become({{"level", "100"},
          {"upgradeInfo", cipher::base64_encode("<upgradeInfo><upgrade><category>20</category><itemId>0"
                                                "</itemId><upgradeLevel>1</upgradeLevel></upgrade>"
                                                "</upgradeInfo>")}});
  login();
  ASSERT_TRUE(agreesTo(*game->cafeManager, [&] { game->cafeManager->getCafeInfo(); }));
  be(visitor);
  openShop();
  visit();
  ASSERT_TRUE(game->friendShop && game->friendShop->cafe());
  EXPECT_TRUE(find("btnBalloon"));
  // The same button leads up and down: upstairs the tip button must be gone, and back below it
  // must return.
  press("btnStair");
  EXPECT_FALSE(find("btnBalloon"));
  press("btnStair");
  EXPECT_TRUE(find("btnBalloon"));
}

TEST_F(VisitTest, CardsForADeletedAccountStayThePlayers) {
  become({{"giftCard", "5"}});
  login();
  visit();
  // Only after the visit has loaded, so that the client still believes in the friend and it is the
  // server that refuses the cards.
  changeRecord(folder.path + "players.db", owner, {{"deletedAt", "1800000000"}});
  for (const char* button : {"btnGift", "btnConfirm"}) press(button);
  tap("btnConfirm", openedPopup<QtPopup>());
  settle();
  step(3);
  EXPECT_EQ(find<engine::Label>("ttf")->text(), "There is no such friend.");
  // The refusal is an ordinary message and must not end the game.
  EXPECT_FALSE(game->m_bExit);
  EXPECT_EQ(player.giftCard, 5);
}

TEST_F(VisitTest, APileOfADeletedAccountOnlySaysSo) {
  const int visitor = player.userId;
  makeFriends();
  be(visitor);
  openShop();
  visit();
  ASSERT_TRUE(game->friendShop && !game->friendShop->treasureList.empty());
  changeRecord(folder.path + "players.db", owner, {{"deletedAt", "1"}});
  // The whole storage as text, so that a side dish added early and not taken back would show in
  // the comparison at the end.
  const std::string sideDishes = game->foodstuffStorageManager->storageInfoToXml2();
  // Until one was drawn that is stored before the server agrees.
  for (int pile = 0; pile < 40; ++pile) {
    // Lays out a new pile for each round, as what lies in one is left to chance.
    game->friendShop->InitTreasure(1);
    TreasureClearing::clear(game->friendShop->treasureList.front(), game->friendShop, {});
    settle();
    step(3);
    ASSERT_TRUE(find("ttf"));
    EXPECT_EQ(find<engine::Label>("ttf")->text(), "There is no such player.");
    ASSERT_FALSE(game->m_bExit);
    press("btnConfirm");
  }
  EXPECT_EQ(game->foodstuffStorageManager->storageInfoToXml2(), sideDishes);
}

// What one of them does there, the other finds at the next start.
TEST_F(VisitTest, WhatIsGivenArrivesAtTheFriends) {
  FriendManager& friends = *game->friendManager;
  const int visitor = player.userId;
  const auto countNews = [&] {
    return agreesTo(*game->newsManager, [&] { game->newsManager->getNewCnt(); });
  };
  ASSERT_TRUE(agreesTo(friends, [&] { friends.requestFriend(owner); }));
  be(owner);
  ASSERT_TRUE(countNews());
  // There may be presents already, so the final check counts from here.
  const int presents = player.newCnt.present;
  ASSERT_TRUE(agreesTo(friends, [&] { friends.requestFriendList(); }));
  ASSERT_EQ(friends.friendRequests.size(), 1);
  const engine::Ref<FriendInfo> asking = friends.friendRequests.front();
  ASSERT_TRUE(agreesTo(friends, [&] { friends.acceptFriend(*asking, true, false); }));

  be(visitor);
  become({{"socialLevel", "3"}, {"giftCard", "5"}});
  login();
  ASSERT_TRUE(agreesTo(friends, [&] { friends.getFriendInfo(owner); }));
  EXPECT_TRUE(friends.friendInfo->isFriend());
  EXPECT_EQ(friends.friendInfo->socialActLeft, 2);
  const double gold = player.gold;
  // The first press pays both sides 500; the second on the same till is refused.
  EXPECT_TRUE(agreesTo(friends, [&] { friends.cashierPress(0, 500, 0); }));
  EXPECT_FALSE(agreesTo(friends, [&] { friends.cashierPress(0, 500, 0); }));
  EXPECT_TRUE(agreesTo(friends, [&] { friends.likePress(owner, 0); }));
  NoteManager& notes = *game->noteManager;
  EXPECT_TRUE(agreesTo(notes, [&] { notes.writeNote(owner, "Mina", "Hello!", NoteManager::PUBLIC); }));
  EXPECT_TRUE(agreesTo([&] { user.presentGiftCard(3, owner, "Mina"); }));
  ASSERT_TRUE(agreesTo(friends, [&] { friends.getFriendList(); }));
  // One act fewer than before: the till used one up, the like did not.
  EXPECT_EQ(friends.friendList.front()->socialActLeft, 1);
  const Reward found{.good = rules::SIDE_DISH, .sideDish = game->shopInfoManager->getRandomFoodDecoInfo()};
  const int sideDishes = game->foodstuffStorageManager->getTotalCnt();
  // The find goes into the visitor's own storage first, and then the server is told; the login
  // below shows what it kept.
  store(found);
  EXPECT_TRUE(agreesTo(friends, [&] { friends.treasureClear(found); }));
  login();
  EXPECT_EQ(game->foodstuffStorageManager->getTotalCnt(), sideDishes + 1) << "from the friend's pile";
  EXPECT_EQ(player.gold, gold + 500);
  EXPECT_EQ(player.socialActCnt, 1);
  EXPECT_EQ(player.likePress, 1);
  // Three of the five cards were given away.
  EXPECT_EQ(player.giftCard, 2);

  be(owner);
  EXPECT_EQ(player.cashierGold[0], 500);
  EXPECT_EQ(player.likeCnt, 1);
  ASSERT_TRUE(countNews());
  EXPECT_EQ(player.newCnt.publicNote, 1);
  EXPECT_EQ(player.newCnt.like, 1);
  // Three cards sent together arrive as one present.
  EXPECT_EQ(player.newCnt.present, presents + 1);
}

// Each has a place to sit, something to eat, and a way there; those from level 100 on also upstairs.
TEST_F(VisitTest, EveryNeighbourIsAtHome) {
  FriendManager& friends = *game->friendManager;
  int visited = 0;
  for (int id = 1; id < 60; ++id) {
    // The order matters: the greeting is read only if the player was found. Ids without a player
    // or without a greeting are passed over.
    if (!agreesTo(friends, [&] { friends.getFriendInfo(id); }) || friends.friendInfo->greeting.empty())
      continue;
    SCOPED_TRACE(friends.friendInfo->nickName);
    Visit::to(id, VisitFrom::NEIGHBOURS);
    settle();
    step(3);
    ASSERT_TRUE(game->friendShop);
    ++visited;
    EXPECT_EQ(game->friendShop->cafe() != nullptr, friends.friendInfo->level >= 100);
    expectInviting(*game->friendShop);
    if (const Shop* cafe = game->friendShop->cafe()) expectInviting(*cafe);
    // Ends this visit, so that the next one starts from the visitor's own restaurant.
    Visit::current()->goHome();
    settle();
  }
  // Without this the test would pass even if all ids had been skipped.
  EXPECT_GE(visited, 40);
}

}  // namespace
