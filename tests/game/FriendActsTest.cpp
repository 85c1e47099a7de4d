/*
 * Visits a friend's restaurant and tries what a guest can do there: giving a like, taking the tip,
 * clearing the pile, sending gift cards and asking to be friends. The friend is made up in the
 * fixture from the starter files, and visit() then opens the restaurant on top of the player's
 * own. What an act earns reaches the player when the hearts and coins have flown, so the tests
 * settle the request first and then collect. The daily limits are kept partly on the friend and
 * partly on the player, and both sides are checked.
 */
#include "social/FriendActs.h"

#include <fstream>

#include "character/cashier/CashierInfo.h"
#include "common/QtPopup.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/CashierDeco.h"
#include "effect/SocialLevelUp.h"
#include "engine/input/Button.h"
#include "shop/ShopLayer.h"
#include "social/FriendManager.h"
#include "social/FriendShop.h"
#include "social/GiftCardPopup.h"
#include "social/SocialInfo.h"
#include "social/Visit.h"
#include "tests/game/RequestFixture.h"
#include "title/Title.h"
#include "treasure/Treasure.h"
#include "treasure/TreasureClearing.h"
#include "whale/Whale.h"

namespace {

// In the restaurant of a friend, who has furnished it as every new player. The server agrees to everything.
class FriendActsTest : public RequestTest {
 protected:
  // Level 3 is the lowest that may give likes. The friend still has a like, a pile and a tip to
  // offer, and socialActLeft 2 stands for the last two of these.
  FriendActsTest() {
    player.socialLevel = 3;
    player.maxFriend = 30;
    player.cash = 20;
    FriendManager& friends = *game->friendManager;
    friends.friendInfo = engine::make<FriendInfo>();
    friends.friendInfo->userId = 8;
    friends.friendInfo->nickName = "Jihun";
    friends.friendInfo->confirm = FriendInfo::FRIEND;
    friends.friendInfo->like = friends.friendInfo->treasure = friends.friendInfo->cashier = 1;
    friends.friendInfo->socialActLeft = 2;
    friends.texts[DECO_INFO] = starter("decoInfo");
    friends.texts[CASHIER_INFO] = starter("cashierInfo");
  }

  // The player's own shop is opened first and told of the visit, and the friend's scene is pushed
  // above it. Tests that need other texts for the friend set them before this call, because the
  // restaurant is built from them.
  FriendShop& visit() {
    openShop();
    ownRestaurant()->enter<Visit>(VisitFrom::SEARCH);
    host.pushScene(FriendShop::scene());
    step(2);
    return *game->friendShop;
  }

  static std::string starter(const std::string& name) {
    std::ostringstream text;
    // The temporary stream lives until the end of this statement, long enough for its buffer to be
    // copied. The result is encoded because the friend's texts are kept as the server sends them.
    text << std::ifstream(serverFiles() + "/starter/" + name + ".xml").rdbuf();
    return cipher::base64_encode(text.str());
  }
  bool isEnabled(const char* button) { return find<engine::Button>(button)->isEnabled(); }
  // Gives an empty text when no message is open, so a missing message shows up as a failed
  // comparison and not as a crash.
  std::string told() {
    const auto* popup = openedPopup<QtPopup>();
    return popup ? findLabel("ttf")->text() : "";
  }
  engine::Label* findLabel(const char* name) { return find<engine::Label>(name); }
  // What has popped out has flown to its counter.
  void collect() { step(120); }

  FriendInfo& owner() { return *game->friendManager->friendInfo; }
};

TEST_F(FriendActsTest, ALikeIsFreeUntilTodaysAreUsedUp) {
  // The third like of the day is still free. It takes no cash, brings one portion of social
  // experience, and blocks the button at this friend.
  player.likePress = 2;
  visit();
  EXPECT_TRUE(fields([this] { tap("btnLike"); }).starts_with("3010 signed: "));
  collect();
  EXPECT_EQ(player.likePress, 3);
  EXPECT_EQ(player.socialExp, FriendManager::getSocialExp());
  EXPECT_FALSE(isEnabled("btnLike")) << "once a day";
  EXPECT_EQ(player.cash, 20);
}

TEST_F(FriendActsTest, FurtherLikesCostViroru) {
  // With three likes given, the next one costs cash. The price is 5, so a player with 3 is told
  // that 2 are missing. With exactly the price the purchase succeeds and leaves 0, and the
  // friend's like is used up.
  player.likePress = 3;
  player.cash = 3;
  visit();
  tap("btnLikeWithCash");
  EXPECT_EQ(told(), "You need 2 more Viroru.");
  tap("btnConfirm");
  EXPECT_FALSE(openedPopup<QtPopup>()) << "nothing is sold here";

  player.cash = rules::LIKE_PRICE;
  tap("btnLikeWithCash");
  EXPECT_TRUE(fields([this] { tap("btnConfirm"); }).starts_with("3028 signed: "));
  EXPECT_EQ(player.cash, 0);
  EXPECT_EQ(owner().like, 0);
}

// The server may have counted it.
TEST_F(FriendActsTest, ALikeWhoseAnswerIsLostStartsTheGameAgain) {
  visit();
  // Requests are sent to a place that loses the answer, after the visit has opened normally. The
  // game can't tell whether the like was counted, so it exits rather than go on with a guess.
  sendTo("/lost");
  tap("btnLike");
  settle();
  EXPECT_TRUE(game->m_bExit);
}

// Somebody has sold all of it, the visitor's own portion included.
TEST_F(FriendActsTest, ASoldOutDishIsntOfferedAgainAtMidnight) {
  game->friendManager->texts[SOCIAL_COOKING_INFO] = cipher::base64_encode(
      "<socialCookingInfo><socialCooking><slotId>0</slotId><foodId>0</foodId><status>0</status><endTime>5</"
      "endTime><touch>999</touch></socialCooking></socialCookingInfo>");
  owner().socialFoodTouch = 1;
  FriendShop& shop = visit();
  ASSERT_TRUE(shop.socialOven);
  shop.acts->dayBegins();
  step();
  // The tip and the pile make two acts. The sold-out dish adds no third when the new day begins,
  // and no button is offered at the stove.
  EXPECT_EQ(owner().socialActLeft, 2);
  EXPECT_FALSE(find("btnStand"));
}

TEST_F(FriendActsTest, LikesNeedASocialLevel) {
  player.socialLevel = 2;
  visit();
  tap("btnLike");
  EXPECT_EQ(told(), "Your social level must be at least 3 to give 'Like'.");
}

// The hearts still fly when the player leaves.
TEST_F(FriendActsTest, RoomForMoreFriendsIsToldAtHome) {
  visit();
  // The player is one point short of the next level, so a single like is enough. The request has
  // been answered, yet the level is still 3, because experience counts when the hearts arrive.
  // Leaving brings them in at once, and the new level is announced at home.
  player.socialExp = user.getNextSocialExp() - 1;
  tap("btnLike");
  settle();
  EXPECT_EQ(player.socialLevel, 3);
  tap("btnHome");
  EXPECT_EQ(player.socialLevel, 4);
  step(5);
  EXPECT_TRUE(openedPopup<SocialLevelUp>());
}

TEST_F(FriendActsTest, ATipAndAPileAreHadOnceADay) {
  FriendShop& shop = visit();
  ASSERT_EQ(shop.treasureList.size(), 1U);
  CashierInfo& cashier = *shop.cashierList[0]->cashier;
  cashier.characterClicked();
  settle();
  // The tip brings 500 gold and uses one of the friend's two acts. It also raises the player's
  // count of friends looked after today to 1.
  collect();
  EXPECT_EQ(player.gold, 500);
  EXPECT_EQ(owner().socialActLeft, 1);
  EXPECT_EQ(player.socialActCnt, 1);
  // With the tip gone, the same tap has another meaning and shows the cashier's information.
  cashier.characterClicked();
  settle();
  EXPECT_TRUE(cashier.front.layerInfo->isVisible()) << "now the tap tells who it is";

  TreasureClearing::clear(shop.treasureList[0], &shop, {});
  settle();
  collect();
  EXPECT_TRUE(shop.treasureList.empty());
  EXPECT_EQ(owner().socialActLeft, 0);
  // The pile uses the friend's second act, but socialActCnt counts friends and not acts. Two acts
  // at one friend leave it at 1 while bringing experience twice.
  EXPECT_EQ(player.socialActCnt, 1) << "it is the same friend";
  EXPECT_EQ(player.socialExp, 2 * FriendManager::getSocialExp());
}

TEST_F(FriendActsTest, WhateverIsDoneFirstCountsTheFriend) {
  FriendShop& shop = visit();
  using Act = FriendActs::Act;
  // The first act raises the count from 0 to 1, and the two after it leave it there. The rule
  // hangs on whether the friend was counted today, not on which act it was.
  for (const Act act : {Act::DISH, Act::TIP, Act::PILE}) {
    shop.acts->minusSocialHeart(act);
    EXPECT_EQ(player.socialActCnt, 1);
  }
}

TEST_F(FriendActsTest, AWhaleOnlyTellsItsName) {
  game->friendManager->texts[WHALE_INFO] = cipher::base64_encode(
      "<whaleInfo><whale><whaleId>0</whaleId><chefId>0</chefId><foodId>0</foodId><foodCnt>9</foodCnt></whale>"
      "</whaleInfo>");
  FriendShop& shop = visit();
  const Whale& baby = *Whale::of(&shop, rules::BABY_WHALE);
  // The whale is due, so the missing button comes from being at a friend's and not from the
  // whale's state.
  EXPECT_TRUE(baby.isDue());
  EXPECT_FALSE(find("btnWhale0")) << "it is hungry, but not for the visitor's dishes";
  const engine::Vec2 middle{540, 360};
  // Shifts the map by the distance between the whale and the middle of the screen, so that a touch
  // at a fixed point hits it wherever it stands.
  shop.map()->setPosition(shop.map()->position() + middle - find("sprBodyF")->toScreen({}));
  touch(middle);
  ASSERT_TRUE(find("layerInfo"));
  EXPECT_EQ(findLabel("labelName")->text(), baby.getName());
  EXPECT_FALSE(game->isBackKeyObject()) << "no window opens";
  // A touch beside the whale closes the information again.
  touch({540, 200});
  EXPECT_FALSE(find("layerInfo"));
}

// Somebody who has looked after enough friends today finds no till and no pile at another one's.
TEST_F(FriendActsTest, TheDayHasRoomForSoManyFriends) {
  // The limit is reached before the visit, because the pile is left out when the restaurant is
  // built. The till is still there, but its tip is refused.
  player.socialActCnt = player.maxFriend;
  FriendShop& shop = visit();
  EXPECT_TRUE(shop.treasureList.empty());
  EXPECT_FALSE(shop.acts->takeTip(shop.cashierList[0]->cashier));
}

TEST_F(FriendActsTest, AStrangerIsAskedOnce) {
  owner().confirm = FriendInfo::STRANGER;
  visit();
  // The button is disabled after one request, so the same stranger can't be asked twice during the
  // visit.
  EXPECT_TRUE(fields([this] { tap("btnInvite"); }).starts_with("2003: "));
  EXPECT_EQ(told(), "Sent friend request successfully.");
  EXPECT_FALSE(isEnabled("btnInvite"));
}

TEST_F(FriendActsTest, GiftCardsAreGoneWhenTheyAreSent) {
  visit();
  tap("btnGift");
  EXPECT_EQ(told(), "You have no gift card.");
  tap("btnConfirm");

  player.giftCard = 5;
  // The window begins with one card, and a tap on plus makes two.
  tap("btnGift");
  tap("btnPlus");
  tap("btnConfirm");
  EXPECT_EQ(told(), "Give 2 gift cards to\nJihun?");
  // The question lies above the gift card window, and both have buttons with these names. Naming
  // the popup makes sure that the upper one is tapped. Cancelling closes just the question and
  // keeps the chosen number.
  tap("btnCancel", openedPopup<QtPopup>());
  EXPECT_TRUE(openedPopup<GiftCardPopup>()) << "the player may think again";
  tap("btnConfirm");
  // Of 5 cards 2 are sent, which leaves 3. The window closes and a message confirms it.
  EXPECT_TRUE(fields([this] { tap("btnConfirm", openedPopup<QtPopup>()); }).starts_with("928 signed: "));
  EXPECT_FALSE(openedPopup<GiftCardPopup>());
  EXPECT_EQ(player.giftCard, 3);
  EXPECT_EQ(told(), "Sent 2 gift cards to Jihun.");
}

TEST_F(FriendActsTest, ARestartEndsBothRestaurants) {
  visit();
  game->showError(game->front(), POPUP_CONFIRM, "Refused", 9002);
  step();
  tap("btnConfirm");
  step(15);
  ASSERT_TRUE(game->title);
  EXPECT_FALSE(game->friendShop);
  // If the player's own restaurant still lay under the title, taking off a scene would bring it to
  // the front. That the title goes on running shows that both were removed.
  host.popScene();
  EXPECT_TRUE(game->title->isRunning()) << "nothing lies below it";
}

}  // namespace
