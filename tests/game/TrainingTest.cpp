/*
 * Trains the staff and buys their clothes through the screens, then starts the game again to see
 * what the server has kept. A test opens a popup for the chef or the waiter, presses its buttons
 * and lets the server answer with settle(). startAgain() logs in and builds a new restaurant,
 * which discards whatever was changed in the game alone. Staff are looked up at each use, since
 * that restart replaces them.
 */
#include "character/CostumeManager.h"
#include "character/chef/UpgradeChef.h"
#include "character/server/ServerInfo.h"
#include "character/server/UpgradeServer.h"
#include "cookbook/CookBook.h"
#include "deco/OvenDeco.h"
#include "engine/input/EditBox.h"
#include "foodStorage/FoodStorageManager.h"
#include "tests/game/ServedFixture.h"

namespace {

// The staff of a new player, in front of their screens.
class TrainingTest : public ServedTest {
 protected:
  TrainingTest() {
    game->foodStorageManager = engine::make<FoodStorageManager>();
    EXPECT_TRUE(game->shopInfoManager->Init());
    EXPECT_TRUE(game->costumeManager->Init());
    openRestaurant();
  }

  void openRestaurant() {
    scene = MyShop::scene();
    host.runScene(scene);
    game->myShop->startUpdate();
    settle();
  }
  // What the player finds who starts the game again.
  void startAgain() {
    login();
    openRestaurant();
  }

  ChefInfo& chef() { return *game->myShop->ovenList.front()->chef; }
  ServerInfo& waiter() { return *game->myShop->serverList.front(); }
  std::string title() { return find<engine::Label>("labelUpgrade")->text(); }

  void press(const char* button) {
    // Lets five frames pass but doesn't call settle(); agree() does that after confirming.
    tap(button);
    step(5);
  }
  void agree() {
    press("btnConfirm");
    settle();
    step(5);
  }
  // By its price. The counter of gold below has the same name.
  void train() {
    touch({716, 358});
    step(5);
    agree();
  }
  // The wardrobe's piece at that place.
  void tryOn(int place) {
    // Pieces are 204 wide and touched in the middle: place 0 at 102, place 1 at 306.
    touch(find("layerList")->toScreen({204.0F * static_cast<float>(place) + 102, 113}));
    step(5);
  }
  void rename(const char* more) {
    auto* name = find<engine::EditBox>("editName");
    name->beginEditing();
    // The text goes behind the name that is already there.
    name->type(more);
    name->endEditing();
  }
};

TEST_F(TrainingTest, TheScreenGoesOnWithTheLevelThatIsReached) {
  const std::string name = chef().getName();
  const double gold = player.gold;
  openPopup<UpgradeChef>(&chef());
  step(5);
  EXPECT_EQ(title(), "Train " + name + " to level 2?");
  train();
  EXPECT_EQ(title(), "Training " + name + " to level 2");
  EXPECT_EQ(player.gold, gold - 3000);

  // The frames first let the screen notice that the time is over, then settle() brings the answer,
  // and further frames show it.
  setTime(user.getServerTimeSecs() + 600);
  step(5);
  settle();
  step(5);
  EXPECT_EQ(chef().upgradeLevel, 1);
  EXPECT_EQ(title(), "Train " + name + " to level 3?");
  const engine::Node* price = find("sprGold")->children().front();
  // The price has one child for each character. Digits left over from 3,000 would make more than
  // five.
  EXPECT_EQ(price->children().size(), std::string("4,000").size()) << "the old price is gone";

  // Set in the game alone, which is enough for the screen. The server knows nothing of it, so the
  // restart below is back at 1.
  chef().upgradeLevel = 6;
  step(5);
  EXPECT_EQ(title(), name + " Training Completed!");
  press("btnConfirm");
  EXPECT_FALSE(find("upgradeChef"));
  startAgain();
  EXPECT_EQ(chef().upgradeLevel, 1);
}

TEST_F(TrainingTest, AnOpenCookBookHasTheNewRecipeAtOnce) {
  listGoals();
  openPopup<UpgradeChef>(&chef());
  step(5);
  train();
  press("btnClose");
  CookBook::open(game->myShop->ovenList.front());
  step(5);
  // Where the locked part begins. A new recipe pushes it along by the width of one entry.
  const auto firstLocked = [this] { return find("layerLock")->toScreen({}).x; };
  const float before = firstLocked();
  // The book stays open while the training ends, so it has to change without being opened again.
  setTime(user.getServerTimeSecs() + 600);
  step(5);
  settle();
  step(5);
  EXPECT_EQ(firstLocked(), before + CookBookItemInfo::SIZE.width);
  expectCounted({{ACHIEVEMENT_RECIPES, 1}}, [this] { startAgain(); });
}

TEST_F(TrainingTest, WhatIsPaidForIsWornAndKept) {
  const double gold = player.gold;
  const int exp = player.exp;
  openPopup<UpgradeServer>(&waiter());
  step(5);
  tryOn(2);
  EXPECT_FALSE(find("btnCostumeBuy")) << "it takes two levels more";
  tryOn(1);
  press("btnSub4");
  tryOn(1);
  press("btnSub4");
  EXPECT_EQ(waiter().costume, Costume()) << "only tried on";
  press("btnCostumeBuy");
  // One purchase pays for both pieces that were tried on.
  agree();
  EXPECT_FALSE(find("btnCostumeBuy"));
  press("btnClose");
  settle();

  startAgain();
  EXPECT_EQ(waiter().costume, (Costume{.bust = 1, .acc = 1}));
  EXPECT_EQ(waiter().ownedAcc, (std::vector{0, 1}));
  EXPECT_EQ(player.gold, gold - 6500);
  // One point for each 100 gold: 6,500 / 100 = 65.
  EXPECT_EQ(player.exp, exp + 65);
}

TEST_F(TrainingTest, TheSeasonsClothesSayWhatTheyAreGoodFor) {
  waiter().costume = {.bust = 300, .acc = 300};
  openPopup<UpgradeServer>(&waiter());
  step(5);
  EXPECT_FALSE(find("sprXmasCert"));
  press("btnClose");
  user.theme.xmas = true;
  // Opened anew, because the season was switched on after the first popup had been closed.
  openPopup<UpgradeServer>(&waiter());
  step(5);
  EXPECT_TRUE(find("sprXmasCert"));
  EXPECT_EQ(find<engine::Label>("labelGhostCert")->text(), "Customer Tip 20% Up");
  tryOn(0);
  EXPECT_FALSE(find("sprXmasCert"));
  EXPECT_EQ(find<engine::Label>("labelGhostCert")->text(), "");
}

TEST_F(TrainingTest, WhoLeavesWithoutPayingKeepsTheirNewNameAlone) {
  const std::string name = waiter().getName();
  const int gender = waiter().gender;
  openPopup<UpgradeServer>(&waiter());
  step(5);
  rename(" & Son");
  tryOn(1);
  // The button for the other gender depends on which one the waiter has now.
  press(gender == MALE ? "btnGirl" : "btnBoy");
  press("btnClose");
  settle();
  startAgain();
  EXPECT_EQ(waiter().getName(), name + " & Son");
  EXPECT_EQ(waiter().costume, Costume());
  // The change was made along with clothes that weren't paid for, so it is dropped with them. The
  // second round tries nothing on, and there the change is kept.
  EXPECT_EQ(waiter().gender, gender);

  // Their own clothes fit both.
  openPopup<UpgradeServer>(&waiter());
  step(5);
  press(gender == MALE ? "btnGirl" : "btnBoy");
  press("btnClose");
  settle();
  startAgain();
  EXPECT_NE(waiter().gender, gender);
}

TEST_F(TrainingTest, ARefusedPurchaseLeavesEverybodyAsTheyWere) {
  // Takes the gold away on the server without a new login, so the game still shows the old amount
  // and it is the server that refuses.
  become({{"gold", "0"}});
  const double gold = player.gold;
  openPopup<UpgradeServer>(&waiter());
  step(5);
  tryOn(1);
  press("btnCostumeBuy");
  agree();
  EXPECT_EQ(waiter().costume, Costume());
  EXPECT_EQ(waiter().ownedBust, std::vector{0});
  EXPECT_EQ(player.gold, gold);
  EXPECT_TRUE(find("btnConfirm")) << "the player is told";
}

}  // namespace
