/*
 * Opens the popups for upgrading, levelling up and explaining a recipe in a bare shop and uses
 * them as a player would. A test prepares the recipe and the player's purse, opens a popup,
 * presses buttons by name, and then compares labels, recipe and purse. Buying goes through the
 * server, so sendTo decides whether it succeeds.
 */
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/FoodHelp.h"
#include "cookbook/FoodLevelUp.h"
#include "cookbook/FoodUpgrade.h"
#include "engine/node/Label.h"
#include "tests/game/RequestFixture.h"

namespace {

// The popups about one recipe.
class RecipePopupsTest : public RequestTest {
 protected:
  RecipePopupsTest() {
    EXPECT_TRUE(game->shopInfoManager->Init());
    openBareShop();
  }

  void open(QtLayer* popup) {
    game->myShop->addChild(popup);
    step(5);
  }
  // Settles before stepping, because a button may send a request whose answer changes what the
  // popup shows.
  void press(const char* button) {
    tap(button);
    settle();
    step(3);
  }
  // A label that isn't there gives "", so a comparison with "" also says that no such message is
  // open.
  std::string text(const char* label) {
    const auto* node = find<engine::Label>(label);
    return node ? node->text() : "";
  }

  // A reference to the recipe in the player's own book, not a copy: what a popup buys is seen here
  // at once.
  FoodInfo& soup = *game->userManager->cookBookInfoManager->getFoodInfoById(0, 2, 0);  // 15 minutes
};

TEST_F(RecipePopupsTest, ARecipeMovesALevelUpOrDown) {
  player.cookingMasterCoupon = 10;
  player.cash = 500;
  player.diamond = 50;
  open(engine::create<FoodUpgrade>(&soup, engine::Callback<>()));
  press("btnGold");  // is for mastered recipes
  EXPECT_EQ(text("ttf"), "");

  press("btnCash");
  EXPECT_EQ(text("ttf"), "It costs 4 cooking mastery coupons and 500 Viroru to upgrade.");
  press("btnConfirm");
  EXPECT_EQ(soup.foodLevel, 4);
  EXPECT_EQ(soup.sec, 2700);
  EXPECT_EQ(soup.quantity, 420);
  // The price is the one that was asked for above: 500 - 500 leaves 0 cash, and 10 - 4 leaves 6
  // coupons.
  EXPECT_EQ(player.cash, 0);
  EXPECT_EQ(player.cookingMasterCoupon, 6);

  press("btnDown");
  EXPECT_EQ(text("labelTitle"), "Egg Ribbon Soup Downgrade");
  press("btnDiamond");
  press("btnConfirm");
  // The way back ends at the 15 minutes the recipe started with, and takes all 50 diamonds.
  EXPECT_EQ(soup.sec, 900);
  EXPECT_EQ(player.diamond, 0);
}

TEST_F(RecipePopupsTest, ARefusedStepChangesNothing) {
  player.cookingMasterCoupon = 10;
  player.cash = 500;
  // The server doesn't know this path, so the request fails. Time, cash and coupons must stay,
  // which means that nothing may be taken before the server agrees.
  sendTo("/refused");
  open(engine::create<FoodUpgrade>(&soup, engine::Callback<>()));
  press("btnCash");
  press("btnConfirm");
  EXPECT_EQ(soup.sec, 900);
  EXPECT_EQ(player.cash, 500);
  EXPECT_EQ(player.cookingMasterCoupon, 10);
}

TEST_F(RecipePopupsTest, GoldIsReportedBeforeItPays) {
  soup.grade = MASTER_GRADE;
  player.cookingMasterCoupon = 10;
  player.gold = 600'000;
  player.earnGold(EARN_FOOD, 200'000);
  open(engine::create<FoodUpgrade>(&soup, engine::Callback<>()));
  press("btnGold");
  // This looks at the last request sent, which has to be the upgrade itself. By then no earnings
  // may be left unreported.
  EXPECT_TRUE(fields([&] { tap("btnConfirm"); }).starts_with("6048"));
  EXPECT_EQ(player.getEarnGold(), 0);
  EXPECT_EQ(player.gold, 100'000);
}

TEST_F(RecipePopupsTest, AnotherStarIsANews) {
  soup.grade = 3;
  open(engine::create<FoodLevelUp>(soup));
  EXPECT_EQ(text("labelTitle"), "Egg Ribbon Soup Level Up");
  EXPECT_EQ(find("layerStar")->children().size(), 1U);
  press("btnConfirm");
  EXPECT_FALSE(find("foodLevelUp") || game->isBlackObject());

  soup.grade = MASTER_GRADE;
  open(engine::create<FoodLevelUp>(soup));
  EXPECT_EQ(text("labelTitle"), "Egg Ribbon Soup Master");
  EXPECT_TRUE(find("sprMaster"));
}

TEST_F(RecipePopupsTest, TheStarsStandInTheMiddle) {
  for (const int grade : {2, 3, MASTER_GRADE}) {
    soup.grade = grade;
    open(engine::create<FoodLevelUp>(soup));
    const engine::Node* stars = find("layerStars");
    const engine::Node* added = find("layerStar");
    const float first = stars->toScreen(stars->children()[0]->position()).x;
    // With two stars the last one stands among the others in layerStars; from three on it is the
    // added one in layerStar. Screen positions make the two parents comparable.
    const float last = grade == 2 ? stars->toScreen(stars->children()[1]->position()).x
                                  : added->toScreen(added->children().back()->position()).x;
    // The outermost stars must be equally far from 540, as 460 and 620 would be.
    EXPECT_EQ((first + last) / 2, 540) << grade;
    // Closes the popup, or the next round could find the stars of this one.
    press("btnConfirm");
  }
}

TEST_F(RecipePopupsTest, ALockedRecipeIsExplainedByItsFirstLock) {
  // Both locks are set and the level is the one that is named; the coupon gets its turn when it is
  // alone.
  open(engine::create<FoodHelp>(&soup, RecipeLocks{.level = true, .coupon = true}));
  EXPECT_EQ(text("labelDesc"), "Unlocks at chef level 2.");
  press("btnConfirm");
  open(engine::create<FoodHelp>(&soup, RecipeLocks{.coupon = true}));
  EXPECT_EQ(text("labelDesc"), "Legendary recipe unlocks when you have 10 White recipe pieces.");
}

}  // namespace
