/*
 * Plays at one oven through its buttons and compares the game's reckoning with the server's. A
 * test presses buttons and lets time pass, each time waiting for the answers, and then looks at
 * the oven's queue and the player's balances. expectServerAgrees() finally notes those, logs in
 * again and compares them with what the server has kept. Since a login opens the shop anew, the
 * oven is looked up again after it. Some tests alter a recipe in the game alone, to make both
 * sides disagree on purpose.
 */
#include "common/QtUtil.h"
#include "cookbook/CookBook.h"
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/CookingInfoPopup.h"
#include "deco/OvenDeco.h"
#include "engine/node/Label.h"
#include "shop/StatusBar.h"
#include "tests/game/ServedFixture.h"

namespace {

// A new player at their own stove, as they see it; the server has the last word on what they pay and get.
class KitchenTest : public ServedTest {
 protected:
  KitchenTest() { enter(); }

  // Apart from the constructor, because ASSERT_TRUE returns from its function and can't be used in
  // one.
  void enter() {
    openShop()->statusBar->hideMenus();  // they have buttons of the same names
    oven = ShopInfoManager::getOvenDeco(game->myShop, 0);
    ASSERT_TRUE(oven);
  }
  // What the server has made of it all.
  void enterAgain() {
    login();
    enter();
  }
  // A player who does something, and waits for the answer.
  void press(const char* button) {
    tap(button);
    settle();
  }
  // Hides the base version and adds three frames, in which popups can react to the answer.
  void settle() {
    GameTest::settle();
    step(3);
  }
  // Settles twice: the frames after the new time may send requests of their own, whose answers are
  // awaited as well.
  void passTime(double seconds) {
    setTime(host.clock().now() + seconds);
    settle();
    step(2);
    settle();
  }
  void openBook() {
    CookBook::open(oven);
    step(3);
  }
  // Leaves the book open, so tests go on pressing its buttons directly.
  void cook(int times = 1) {
    openBook();
    while (times-- > 0) press("btnCook");
  }
  std::string question() {
    // No label means no open question, so tests compare with "" to see that one has closed.
    const auto* text = find<engine::Label>("ttf");
    return text ? text->text() : "";
  }
  std::vector<double> endTimes() const {
    std::vector<double> ends;
    for (const auto& cooking : oven->cookings) ends.push_back(cooking->endTime);
    return ends;
  }
  // Both reckon the same, each in whole seconds, which a boost multiplies.
  void expectServerAgrees() {
    // Copied before the login, which overwrites the game's values with the server's.
    const std::vector<double> ends = endTimes();
    const double gold = player.gold;
    const int cash = player.cash;
    const int potions = player.potion;
    enterAgain();
    ASSERT_EQ(oven->cookings.size(), ends.size());
    for (std::size_t i = 0; i < ends.size(); ++i) EXPECT_NEAR(oven->cookings[i]->endTime, ends[i], 5);
    EXPECT_EQ(player.gold, gold);
    EXPECT_EQ(player.cash, cash);
    EXPECT_EQ(player.potion, potions);
  }

  // Refers to the game's own recipe. Changing it doesn't change what the server knows.
  FoodInfo& recipe(int id) { return *user.cookBookInfoManager->getFoodInfoById(0, id, 0); }

  engine::Weak<OvenDeco> oven;
};

TEST_F(KitchenTest, DishesAreCookedOneAfterTheOther) {
  const double gold = player.gold;
  cook(2);
  ASSERT_EQ(oven->cookings.size(), 2U);
  EXPECT_EQ(player.gold, gold - 600);
  EXPECT_EQ(oven->cookings[1]->endTime, oven->cookings[0]->endTime + 60);

  // Two slots are open at first, and both are in use.
  press("btnCook");
  EXPECT_EQ(question(), "There is no empty queue.");
  expectServerAgrees();
}

TEST_F(KitchenTest, TheTutorialHasEachDishCarriedAwayBeforeTheNext) {
  cook();
  for (const int lesson : {rules::FILL_TABLE, rules::FILL_STORAGE, rules::ADD_SIDE_DISH}) {
    teach(lesson);
    press("btnCook");
    EXPECT_EQ(oven->cookings.size(), 1U) << lesson;
    EXPECT_EQ(question(), "You need to finish the tutorial.") << lesson;
    // Closes the message, so that the next lesson starts with a free book and must bring its own.
    press("btnConfirm");
  }
  teach(rules::SERVE_FROM_STORAGE);
  press("btnCook");
  EXPECT_EQ(oven->cookings.size(), 2U);
}

TEST_F(KitchenTest, ARefusedCookingCostsNothing) {
  const double gold = player.gold;
  // The game would now take 1 where the server asks 300, so the server refuses.
  recipe(0).cost = 1;  // the server knows better
  cook();
  EXPECT_TRUE(oven->cookings.empty());
  EXPECT_EQ(player.gold, gold);
  EXPECT_FALSE(game->isSpinnerEnabled());
  EXPECT_FALSE(question().empty());
}

TEST_F(KitchenTest, ACancelledDishIsPaidBackAndTheNextBegins) {
  const double gold = player.gold;
  cook(2);
  passTime(20);
  press("btnSlot1");
  EXPECT_EQ(
      question(),
      "First Guest Ramen cooking...\n\nYou can finish cooking\nor cancel the food and refund 300 gold.");
  press("btnClose");  // the question's
  EXPECT_EQ(oven->cookings.size(), 2U);

  press("btnSlot1");
  press("btnCancel");
  ASSERT_EQ(oven->cookings.size(), 1U);
  // Two dishes cost 600 and one is paid back in full, though 20 of its 60 seconds had passed.
  EXPECT_EQ(player.gold, gold - 300);
  // The second dish moves up and takes its whole 60 seconds from now on, instead of ending at 120
  // as planned.
  EXPECT_NEAR(oven->cookings[0]->endTime, user.getServerTimeSecs() + 60, 2);
  expectServerAgrees();
}

TEST_F(KitchenTest, FinishingNowTakesWhatThePlayerChose) {
  const int cash = player.cash;
  ASSERT_EQ(player.potion, 1);
  cook(2);
  press("btnSlot1");
  press("btnConfirm");
  // Ten seconds with the question open leave the dish unfinished, so the choice still counts.
  passTime(10);  // the player thinks
  // This button takes the potion and leaves cash alone. With the potion used up, the second dish
  // is finished for 1 cash.
  press("btnDiamond");
  EXPECT_EQ(player.potion, 0);
  EXPECT_EQ(player.cash, cash);
  EXPECT_EQ(oven->cookings[0]->status, CookingInfo::DONE);
  EXPECT_EQ(recipe(0).cookingCnt, 1);

  press("btnSlot2");
  press("btnConfirm");
  press("btnViroru");
  EXPECT_EQ(player.cash, cash - 1);
  EXPECT_EQ(oven->cookings[1]->status, CookingInfo::DONE);
  expectServerAgrees();
}

TEST_F(KitchenTest, AQuestionEndsWithTheCookingThatItIsAbout) {
  cook();
  press("btnSlot1");
  // One second more than the dish needs, so it is done while the question is still open.
  passTime(61);
  EXPECT_EQ(question(), "");
  ASSERT_EQ(oven->cookings.size(), 1U);
  EXPECT_EQ(oven->cookings[0]->status, CookingInfo::DONE);

  press("btnSlot1");
  EXPECT_NE(question().find("You cannot get a refund on a completed food."), std::string::npos);
  const double gold = player.gold;
  press("btnConfirm");
  EXPECT_TRUE(oven->cookings.empty());
  EXPECT_EQ(player.gold, gold);
}

TEST_F(KitchenTest, TheThirdSlotIsBoughtBeforeTheFourth) {
  const int cash = player.cash;
  openBook();
  press("btnSlot4");
  EXPECT_EQ(question(), "You need to open the 3rd queue first.");
  press("btnConfirm");
  press("btnSlot3");
  press("btnConfirm");
  EXPECT_EQ(player.cash, cash - 10);
  // All three fit only if the third slot has really been opened.
  for (int i = 0; i < 3; ++i) press("btnCook");
  EXPECT_EQ(oven->cookings.size(), 3U);
  expectServerAgrees();
}

TEST_F(KitchenTest, ABoostHurriesWhatCooks) {
  cook(2);
  const double now = user.getServerTimeSecs();
  press("btnBoost");
  press("btnDiamond");
  press("btnConfirm");
  // The boost leaves a quarter of the time: 60 seconds become 15, and the second dish ends at 30
  // instead of 120.
  EXPECT_NEAR(oven->cookings[0]->endTime, now + 15, 2);
  EXPECT_NEAR(oven->cookings[1]->endTime, now + 30, 2);
  press("btnSlot1");
  press("btnCancel");
  // The next dish starts now and keeps its boosted 15 seconds.
  EXPECT_NEAR(oven->cookings[0]->endTime, now + 15, 2);
  expectServerAgrees();
}

TEST_F(KitchenTest, ALongerRecipeDoesNotSlowWhatCooks) {
  cook(2);
  press("btnBoost");
  press("btnDiamond");
  press("btnConfirm");
  const double end = oven->cookings[1]->endTime;
  // Changed after both dishes were begun. Finishing the first reckons the second's end anew, and
  // the 900 seconds must not push it back.
  recipe(0).sec = 900;
  press("btnSlot1");
  press("btnConfirm");
  press("btnViroru");
  EXPECT_LE(oven->cookings[1]->endTime, end);
}

TEST_F(KitchenTest, TheBookOpensWhereItWasLeft) {
  openBook();
  openedPopup<CookBook>()->foodSelected(&recipe(1));
  // Selected last, yet the book comes back to recipe 1: a seasonal dish isn't what it remembers.
  openedPopup<CookBook>()->foodSelected(user.cookBookInfoManager->getFoodInfo(11, 0, 0));  // a seasonal one
  press("btnClose");
  EXPECT_FALSE(openedPopup<CookBook>());
  openBook();
  EXPECT_EQ(openedPopup<CookBook>()->getSelectedFood(), &recipe(1));

  recipe(1).level = 9;  // can't be cooked any more
  openBook();
  EXPECT_EQ(openedPopup<CookBook>()->getSelectedFood(), &recipe(0));

  // With no recipe left there is nothing to select, and the cook button must do nothing at all.
  user.cookBookInfoManager->getCookBookInfo(0, 0)->recipes.clear();
  openBook();
  press("btnCook");
  EXPECT_TRUE(openedPopup<CookBook>() && oven->cookings.empty());
}

// Whatever a player thinks of, in any order.
TEST_F(KitchenTest, GameAndServerNeverReckonDifferently) {
  // btnCook stands twice, so it is drawn twice as often and the queue keeps being filled.
  static constexpr const char* BUTTONS[] = {"btnCook",  "btnCook",    "btnSlot1",  "btnSlot2",  "btnSlot3",
                                            "btnBoost", "btnConfirm", "btnCancel", "btnViroru", "btnDiamond"};
  for (int day = 0; day < 6; ++day) {
    openBook();
    for (int i = 0; i < 40; ++i) {
      const char* button = BUTTONS[QtUtil::MakeRand(0, std::size(BUTTONS) - 1)];
      if (find(button)) press(button);
      // A refusal means that the game allowed what the server didn't. The comparison comes first,
      // to show which value differs, and FAIL then names the button.
      if (!refusals().empty()) {
        expectServerAgrees();
        FAIL() << "after " << button << ": " << refusals();
      }
      // Time moves on after about one press in four, by up to 30 seconds, so dishes end at odd
      // moments between the presses.
      if (QtUtil::MakeRand(0, 3) == 0) passTime(QtUtil::MakeRand(1, 30));
      if (QtUtil::MakeRand(0, 9) == 0) openedPopup<CookBook>()->foodSelected(&recipe(QtUtil::MakeRand(0, 1)));
    }
    expectServerAgrees();
  }
}

// --- The bubble beside an oven ---

TEST_F(KitchenTest, TheBubbleGoesWhenItsDishIsReady) {
  cook();
  press("btnClose");
  openPopup<CookingInfoPopup>(oven);
  step(3);
  press("btnRight");
  EXPECT_EQ(question(), "Do you want to cancel the food\nand refund 300 gold?");
  // The dish gets ready under the open question, and both the question and the bubble have to go.
  passTime(61);
  EXPECT_EQ(question(), "");
  EXPECT_FALSE(find("cookingInfoPopup"));

  // On a finished dish the same button throws it away.
  openPopup<CookingInfoPopup>(oven);
  step(3);
  press("btnRight");
  press("btnConfirm");
  EXPECT_TRUE(oven->cookings.empty());
  EXPECT_FALSE(find("cookingInfoPopup"));
  expectServerAgrees();
}

TEST_F(KitchenTest, TheBubbleFinishesForWhatItShowed) {
  const int cash = player.cash;
  cook();
  press("btnClose");
  openPopup<CookingInfoPopup>(oven);
  step(3);
  press("btnLeft");
  press("btnViroru");
  EXPECT_EQ(player.cash, cash - 1);
  EXPECT_EQ(oven->cookings[0]->status, CookingInfo::DONE);
  // Finishing by hand must leave neither this bubble nor the one for completed dishes.
  EXPECT_FALSE(find("cookingInfoPopup") || find("cookingCompletePopup"));
  expectServerAgrees();
}

}  // namespace
