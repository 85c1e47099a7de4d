/*
 * Plays through a stand whose dishes the player cooks and friends buy, with the game talking to a
 * server. become() and sell() change what the server has recorded, and the game learns of it
 * through a login or a tap on the balloon. The helpers act on the stand that was fetched last, so
 * open() has to run again after a change of player. Agreement is tested by logging in once more
 * and comparing the figures from before and after.
 */
#include <tuple>

#include "cipher/Base64.h"
#include "common/QtPopup.h"
#include "deco/SocialOvenDeco.h"
#include "shop/MyShop.h"
#include "social/FriendManager.h"
#include "social/FriendShop.h"
#include "social/SocialCookBook.h"
#include "social/SocialCookBookInfoManager.h"
#include "social/SocialCookingInfoPopup.h"
#include "social/Visit.h"
#include "tests/game/ServedFixture.h"

namespace {

constexpr int PORTIONS = 5;  // of the first dish
constexpr int PRICE = 300;
constexpr int COST = 300;  // of all of them
constexpr int SECONDS = 1800;

// A new restaurant's stand, against a real server.
class StandTest : public ServedTest {
 protected:
  StandTest() {
    // Has to come before open(), whose login brings these amounts into the game.
    become({{"gold", "50000"}, {"cash", "500"}});
    open();
  }
  void open() {
    login();
    stand = openShop()->socialOven;
    step(2);
  }
  // What the game shows is what the server has.
  void expectAgreement() {
    const auto shown = [this] {
      return std::tuple(player.gold, player.cash, player.potion, player.socialExp, player.socialCookingSlot);
    };
    // Taken before the login, which reads the player's figures from the server again. A change
    // that was made in the game alone shows up as a difference.
    const auto before = shown();
    login();
    EXPECT_EQ(shown(), before);
  }

  void tapBalloon() {
    stand->balloonClicked();
    settle();
    step(3);
  }
  // In its cook book, which stays open.
  void cook(int dish = 0) {
    const int before = stand->cookingCount();
    // A book left open by an earlier call is used again, so two dishes can be chosen in a row.
    if (!openedPopup<SocialCookBook>()) stand->openCookBook();
    openedPopup<SocialCookBook>()->foodSelected(user.socialCookBookInfoManager->getFoodInfo(dish));
    step(3);
    press("btnCook");
    // A failed ASSERT leaves this helper, not the test that called it.
    ASSERT_EQ(stand->cookingCount(), before + 1);
  }
  void pass(double seconds) {
    setTime(host.clock().now() + seconds);
    step(2);
    settle();
  }
  // Friends have bought so many while the player wasn't looking.
  void sell(int portions) {
    // Replaces the whole record by one cooking of dish 0 in slot 0, whatever was there before. The
    // stand shows its old count until the server is asked, as a tap on the balloon does.
    become(
        {{"socialCookingInfo",
          cipher::base64_encode("<socialCookingInfo><socialCooking><slotId>0</slotId><foodId>0</foodId>"
                                "<status>0</status><endTime>5</endTime><touch>" +
                                std::to_string(portions) + "</touch></socialCooking></socialCookingInfo>")}});
  }
  std::string told() { return find<engine::Label>("ttf")->text(); }

  SocialOvenDeco* stand = nullptr;
};

TEST_F(StandTest, SellsADishToFriendsAndBringsTheGoldWhenItIsSoldOut) {
  tapBalloon();
  cook();
  press("btnClose");
  EXPECT_EQ(player.gold, 50'000 - COST);
  tapBalloon();
  EXPECT_TRUE(openedPopup<SocialCookingInfoPopup>());
  pass(SECONDS + 1);
  EXPECT_FALSE(openedPopup<SocialCookingInfoPopup>()) << "that was about cooking";
  EXPECT_EQ(stand->getStatus(), Stall::SELLING);
  EXPECT_EQ(stand->getFoodInfo(0)->cookingCnt, 1);
  expectAgreement();

  sell(PORTIONS - 1);
  tapBalloon();
  EXPECT_EQ(stand->getSoldCnt(0), PORTIONS - 1) << "the server says how many";
  EXPECT_TRUE(openedPopup<SocialCookingInfoPopup>());
  openedPopup<SocialCookingInfoPopup>()->close();
  step();

  sell(PORTIONS);
  tapBalloon();
  EXPECT_EQ(told(), "Nice-to-See-You Cotton Candy has sold out.");
  press("btnConfirm");
  listGoals();
  tapBalloon();
  step(120);
  EXPECT_EQ(stand->getStatus(), Stall::EMPTY);
  // 50,000 - 300 + 5 * 300 = 51,200.
  EXPECT_EQ(player.gold, 50'000 - COST + PORTIONS * PRICE);
  EXPECT_EQ(player.socialExp, 10);
  expectAgreement();
  expectCounted({{ACHIEVEMENT_SOCIAL_COOKING, PORTIONS}, {-CHALLENGE_SOCIAL_COOKING, PORTIONS}},
                [this] { open(); });
  EXPECT_TRUE(stand->cookings.empty());
}

TEST_F(StandTest, CooksOneDishAfterTheOther) {
  cook();
  press("btnCook");
  EXPECT_EQ(stand->cookingCount(), 1) << "there is one place";
  press("btnConfirm");
  press("btnSlot2");
  press("btnConfirm");
  // The second place costs 300 of the 500 the player began with.
  EXPECT_EQ(player.cash, 200);
  cook(1);
  // The second dish waits for the first: 1,800 seconds for that one and 3,600 of its own make
  // 5,400.
  EXPECT_NEAR(stand->getTimeLeft(*stand->getCookingInfo(1)), SECONDS + 3600, 4);

  // Two viroru for 1,200 gold that are still to be earned. Nothing changes before the server has agreed.
  press("btnSlot1");
  press("btnConfirm");
  // Holds the server's answer back until settle(), so that the checks in between see the game
  // while it waits.
  holdAnswers();
  tap("btnViroru");
  EXPECT_EQ(player.cash, 200);
  EXPECT_EQ(stand->getStatus(), Stall::COOKING);
  settle();
  EXPECT_EQ(player.cash, 198);
  EXPECT_EQ(stand->getStatus(), Stall::SELLING) << "though another dish cooks behind it";
  EXPECT_NEAR(stand->getTimeLeft(*stand->getCookingInfo(1)), 3600, 4) << "it begins at once";

  const double gold = player.gold;
  press("btnSlot2");
  press("btnCancel");
  EXPECT_EQ(player.gold, gold + 7 * 80) << "what it had cost";
  press("btnSlot1");
  press("btnConfirm");
  EXPECT_EQ(stand->getStatus(), Stall::EMPTY);
  EXPECT_EQ(player.gold, gold + 7 * 80) << "nothing for a dish that is ready";
  expectAgreement();
}

// Two friends on one server.
TEST_F(StandTest, AFriendBuysAPortionADay) {
  // Recorded for the first player, who is the owner below. The visitor therefore finds two
  // portions sold.
  sell(2);
  FriendManager& friends = *game->friendManager;
  const int owner = player.userId;
  ASSERT_TRUE(agreesTo([&] { user.registerUser("", "", "", "", ""); }));
  login();
  const int visitor = player.userId;
  ASSERT_TRUE(agreesTo(friends, [&] { friends.requestFriend(owner); }));
  player.userId = owner;
  login();
  ASSERT_TRUE(agreesTo(friends, [&] { friends.requestFriend(visitor); }));
  player.userId = visitor;
  open();

  Visit::to(owner, VisitFrom::SEARCH);
  settle();
  step(3);
  ASSERT_TRUE(game->friendShop && game->friendShop->socialOven);
  // From here on tapBalloon() taps the friend's stand, until open() fetches the player's own.
  stand = game->friendShop->socialOven;
  ASSERT_EQ(stand->getSoldCnt(0), 2);
  const int hearts = friends.friendInfo->socialActLeft;
  const double gold = player.gold;
  // The second tap finds the day's portion already bought, so both rounds expect the same figures:
  // 300 gold more, one reward and one heart less.
  for (int tap = 0; tap < 2; ++tap) {
    tapBalloon();
    step(120);
    EXPECT_EQ(player.gold, gold + PRICE);
    EXPECT_EQ(player.socialExp, FriendManager::getSocialExp());
    EXPECT_EQ(friends.friendInfo->socialActLeft, hearts - 1);
  }
  press("btnHome");
  expectAgreement();

  player.userId = owner;
  open();
  // The two from the beginning and the visitor's one.
  EXPECT_EQ(stand->getSoldCnt(0), 3);
}

}  // namespace
