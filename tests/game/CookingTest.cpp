/*
 * Checks the kitchen's requests field by field, and then what happens in the game when a dish is
 * reported as done. The first group compares the text that fields() or counted() makes of a
 * request with the one expected, so the order of the fields matters too. The second lets answers
 * wait, arrive or be refused, and looks at the recipe's count, its grade, the spinner and the
 * notices. The fixture's one dish, cooking, serves them all.
 */
#include <functional>
#include <regex>

#include "cookbook/CookBookInfoManager.h"
#include "cookbook/CookingInfo.h"
#include "cookbook/CookingManager.h"
#include "deco/OvenDeco.h"
#include "foodStorage/FoodStorageManager.h"
#include "shop/Notices.h"
#include "shop/ShopInfoManager.h"
#include "tests/game/RequestFixture.h"
#include "tutorial/TutorialManager.h"

namespace {

// The chef of oven 4 cooks their recipe 1.
class CookingTest : public RequestTest {
 protected:
  CookingTest() : shop(openBareShop()), cooking(engine::make<CookingInfo>()) {
    EXPECT_TRUE(game->shopInfoManager->Init());
    game->foodStorageManager = engine::make<FoodStorageManager>();
    cooking->chefId = 4;
    cooking->slotId = 2;
    cooking->category = 4;
    cooking->foodId = 1;
    cooking->quantity = 30;
    cooking->endTime = 1700000600;
    cooking->status = CookingInfo::COOKING;
  }

  // The id is 1 for any category, so a test with a category of its own needs a recipe of that id
  // there.
  FoodInfo& recipe(int category = 4) {
    return *game->userManager->cookBookInfoManager->getFoodInfoById(category, 1, 0);
  }
  // Without the long report of earnings.
  std::string counted(const std::function<void()>& send) {
    // Set anew for each call, so that the expected text can be the same each time: from 8 and one
    // addUpdateCnt the request comes to updateCnt=10, with 1013 and 11 as the previous code and
    // type.
    player.setUpdateCnt(8);
    player.addUpdateCnt(1013, 11);
    // Keeps just the gold at the end of the report: a text that closes with \"gold=40\" becomes
    // \"earned=40\". The pattern is static, as building it for each call would be wasted work.
    static const std::regex report("storageIndex=\\d+ goldFood=.* gold=(\\d+)");
    return std::regex_replace(fields(send), report, "earned=$1");
  }

  engine::Ref<MyShop> shop;
  engine::Ref<CookingInfo> cooking;
  CookingManager& requests = *game->cookingManager;
};

TEST_F(CookingTest, RequestsOfTheKitchen) {
  const std::string name = recipe().name2;
  const std::string who = " signed: userId=7 sessionId=session1 ";
  const std::string whoWithName = " signed: userId=7 nickname=[Mi<na] sessionId=session1 ";
  // The names \"J&J\" and \"Mi<na\" hold characters that mean something in XML, and they have to
  // arrive unchanged.
  EXPECT_EQ(fields([&] { requests.CookingCreate(cooking, 270, 10, "J&J"); }),
            "6042" + who + "chefId=4 chefName=[J&J] slotId=2 foodCategory=4 foodId=1 name=[" + name +
                "] endTime=1700000600 gold=270 qty=30 discount=10");
  // While this step is taught the request ends with the tutorial's number. The step is set to -1
  // right after, or the requests below would have it as well.
  teach(rules::COOK_SECOND_DISH);
  EXPECT_TRUE(fields([&] { requests.CookingCreate(cooking, 1, 0, ""); }).ends_with(" discount=0 tutorial=3"));
  game->tutorialManager->step = -1;
  EXPECT_EQ(fields([&] { requests.CookingComplete(cooking, "Jun", 12, 0, 0); }),
            "6043" + whoWithName +
                "chefId=4 chefName=[Jun] slotId=2 foodCategory=4 foodId=1 cash=12 potion=0 videoAdRewardId=0 "
                "challengeId=0 itemId=0 itemCnt=0");
  EXPECT_EQ(fields([&] { requests.CookingCheckComplete(cooking, 0); }),
            "6044 signed: sessionId=session1 userId=7 nickname=[Mi<na] floor=0 chefId=4 slotId=2 "
            "foodCategory=4 foodId=1 challengeId=0 itemId=0 itemCnt=0");
  EXPECT_EQ(fields([&] { requests.CookingDelete(cooking, "Jun", 270, 1); }),
            "6017" + who + "floor=1 chefId=4 chefName=[Jun] slotId=2 foodId=1 gold=270");
  EXPECT_EQ(fields([&] { requests.upgradeCookingSlot(4, 0); }), "6020" + whoWithName + "chefId=4");
  EXPECT_EQ(fields([&] { requests.FoodUpgrade(0, 4, 1, 3, 50, 0, 0); }),
            "6048" + who + "floor=0 chefId=4 foodId=1 foodLevel=3 diamond=50 cash=0 gold=0");
  EXPECT_EQ(fields([&] { requests.HalloweenRecipeBuy(2, 3, 11); }),
            "6041" + who + "type=2 foodId=3 minVersion=11");
  EXPECT_EQ(fields([&] { requests.HalloweenRecipeOn(2, 3, true); }),
            "6047" + who + "type=2 foodId=3 foodOn=1");
}

TEST_F(CookingTest, RequestsOfTheCafe) {
  cooking->category = 0;
  // Also an empty pantry is told: its last ingredients have just been used.
  EXPECT_TRUE(fields([&] {
                requests.CafeCookingCreate(cooking, "Haru", 270, 10, {});
              }).ends_with(" endTime=1700000600 gold=270 discount=10 qty=30 3>pantryInfo=<p>"));
  const std::string taken = document([&] { requests.CafeCookingCreate(cooking, "", 1, 0, {{1, 7, 2}}); });
  // The tag \"<userInfo>\" is ten characters long, so block is where its content begins: a tag
  // found at 100 gives 110. The length for substr is then counted from there to the closing tag.
  const std::size_t block = taken.find("<userInfo>") + 10;
  EXPECT_NE(cipher::base64_decode(taken.substr(block, taken.find("</userInfo>") - block))
                .find("\t\t\t<ingredientList>\n\t<ingredient shelfId=\"1\" foodId=\"7\" cnt=\"2\" />\n"
                      "\t\t\t</ingredientList>\n"),
            std::string::npos);
  EXPECT_TRUE(fields([&] { requests.CafeCookingComplete(cooking, "Haru", 0, 1, 0); }).starts_with("1200 "));
  EXPECT_TRUE(fields([&] { requests.upgradeCookingSlot(4, 1); }).starts_with("1096 "));
}

TEST_F(CookingTest, DishesOnTheirWayReportTheEarnings) {
  const std::string who = " signed: userId=7 sessionId=session1 ";
  const std::string count = "updateCnt=10 prevCode=1013 prevType=11 ";
  // The first request reports these 40 and takes them with it, which is why the ones after it say
  // earned=0.
  player.earnGold(EARN_FOOD, 40);
  EXPECT_EQ(
      counted([&] { requests.CookingMove(cooking, 3, 30, 2, 50); }),
      "6016" + who + "chefId=4 slotId=2 exp=3 foodCnt=30 foodLevel=2 bonusExp=50 " + count + "earned=40");
  EXPECT_EQ(
      counted([&] { requests.CafeCookingMove(cooking, 3, 30, 1, 50); }),
      "1098" + who + "chefId=4 slotId=2 exp=3 foodCnt=30 bonusExp=50 pantryItem=1 " + count + "earned=0");
  EXPECT_EQ(counted([&] { requests.CookingMoveFromStorage(0); }), "16022" + who + count + "earned=0");
  EXPECT_EQ(counted([&] { requests.FoodMove(false, 0); }), "16036" + who + count + "earned=0");
  EXPECT_EQ(counted([&] { requests.FoodRemove(0, 4, 1, 12); }),
            "6035" + who + "floor=0 category=4 foodId=1 foodCnt=12 " + count + "earned=0");
}

// --- A dish is done ---

TEST_F(CookingTest, ADishThatIsGoneIsCountedAllTheSame) {
  // The answer stays out until settle(), so the test can look at the game while the request is
  // under way.
  holdAnswers();
  recipe().cookingCnt = 9;
  recipe().addCookingCnt(cooking, "Jun");
  cooking = nullptr;  // thrown away before the server has answered
  step(2);
  // Nothing was paid for this dish, so the player isn't made to wait.
  // NothingCountsThatTheServerRefuses pays 12 and does see the spinner.
  EXPECT_FALSE(game->isSpinnerEnabled());
  EXPECT_EQ(recipe().cookingCnt, 9);
  settle();
  // The count goes up only with the answer. Ten cookings reach grade 2, which also raises the
  // notice.
  EXPECT_EQ(std::pair(recipe().cookingCnt, recipe().grade), std::pair(10, 2));
  EXPECT_TRUE(game->notices->has(Notice::FOOD_LEVEL_UP));
}

TEST_F(CookingTest, EachOfTwoDishesIsCountedOnce) {
  const engine::Ref<CookingInfo> second = engine::make<CookingInfo>();
  recipe().addCookingCnt(cooking, "Jun");
  // Sent before the first answer has come. Neither may overwrite the other, so the count must end
  // at 2.
  recipe().addCookingCnt(second, "Jun");
  settle();
  EXPECT_EQ(recipe().cookingCnt, 2);
}

TEST_F(CookingTest, NothingCountsThatTheServerRefuses) {
  // The server now says no: the spinner has to go, the count has to stay at 0 and the player has
  // to be told.
  sendTo("/refused");
  recipe().addCookingCnt(cooking, "Jun", 12);
  EXPECT_TRUE(game->isSpinnerEnabled());
  settle();
  EXPECT_FALSE(game->isSpinnerEnabled());
  EXPECT_EQ(recipe().cookingCnt, 0);
  EXPECT_TRUE(find("btnConfirm"));
}

// By the last recipe that the chef learns. The master's own and the legend can only be mastered after that.
TEST_F(CookingTest, TheMastersRecipeOpensOnce) {
  // The chef's level is read from the oven in the shop, so a real oven with a chef of level 6 has
  // to stand there.
  const engine::Ref<OvenDeco> oven = engine::make<OvenDeco>(0, OVEN, 4);
  oven->standOn(shop);
  oven->Init();
  oven->chef->setId(4);
  oven->chef->upgradeLevel = 6;
  shop->ovenList = {oven};
  CookBookInfoManager& books = *game->userManager->cookBookInfoManager;
  // With all recipes at 250, the loop can take back one at a time and let a single dish complete
  // the set. That dish brings it to 250 again, so the next round starts from a full set.
  for (const auto& one : books.getCookBookInfo(4, 0)->recipes) one->cookingCnt = 250;
  for (const int last : {1, rules::MASTER_RECIPE, rules::LEGEND_RECIPE}) {
    books.getFoodInfoById(4, last, 0)->cookingCnt = 249;
    for (const auto& one : books.getCookBookInfo(4, 0)->recipes) one->setGrade();
    // Cleared in each round, or the notice from recipe 1 would still be there when the other two
    // are looked at.
    game->notices->clear();
    books.getFoodInfoById(4, last, 0)->addCookingCnt(cooking, "Jun");
    settle();
    EXPECT_EQ(game->notices->has(Notice::MASTER_RECIPE), last == 1) << last;
  }
}

TEST_F(CookingTest, AMasteredSeasonalRecipeHasANoticeOfItsOwn) {
  // A copy, because its category is changed: doing that to the chef's own recipe would spoil the
  // round for category 4.
  const engine::Ref<FoodInfo> pie = recipe().clone();
  pie->category = 12;
  game->userManager->cookBookInfoManager->getCookBookInfo(12, 0)->recipes = {pie};
  for (const int category : {4, 12}) {
    // One short of mastery, with the grade set to match, so the dish below is the one that reaches
    // MASTER_GRADE.
    recipe(category).cookingCnt = 249;
    recipe(category).setGrade();
    game->notices->clear();
    recipe(category).addCookingCnt(cooking, "Jun");
    settle();
    EXPECT_EQ(recipe(category).grade, MASTER_GRADE);
    // The two notices exclude each other: the seasonal recipe raises the one for its reward, and
    // the chef's own the one for a new level.
    EXPECT_EQ(game->notices->has(Notice::SEASONAL_REWARD), category == 12);
    EXPECT_EQ(game->notices->has(Notice::FOOD_LEVEL_UP), category != 12);
  }
}

}  // namespace
