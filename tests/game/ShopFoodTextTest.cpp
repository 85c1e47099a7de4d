/*
 * Feeds the game the texts that tell of dishes, recipes and cookings, and checks what becomes of
 * them on the floor and in the cookbooks. The fixture lays out a floor with ovens, a stand, food
 * tables and a truck, since those texts only fill things that already stand there. Several rules
 * recur: entries for unknown recipes or places are skipped without failing the whole text, reading
 * a text twice adds nothing, and a broken one leaves the old state.
 */
#include "cookbook/CookBookInfoManager.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "deco/SocialOvenDeco.h"
#include "foodTruck/FoodTruck.h"
#include "foodTruck/TruckCookBookInfoManager.h"
#include "social/FriendManager.h"
#include "social/SocialCookBookInfoManager.h"
#include "tests/game/ShopTextFixture.h"

namespace {

// A floor for dishes, with a stand and a truck.
class ShopFoodTextTest : public ShopTextTest {
 protected:
  ShopFoodTextTest() {
    // The two tables with f="3" share a number on purpose: a dish meant for 3 must go to the first
    // of them only.
    shop->add(engine::make<FoodTruck>(shop));
    EXPECT_TRUE(readLayout(R"(<di h="8" v="8"><ov i="0"/><ov i="1"/><so i="0"/>)"
                           R"(<ft i="0" f="3"/><ft i="0" f="3"/><ft i="0" f="7"/></di>)"));
  }

  // Of book 2.
  const FoodInfo& recipe(int id) const { return *user.cookBookInfoManager->getFoodInfoById(2, id, 0); }

  // The dish and its portions, by table.
  std::string dishes() const {
    // Tables come in the order of the layout, and an empty one is a dash: "5x40 - 4x9 " is 40
    // portions of dish 5, nothing, and 9 of dish 4.
    std::string list;
    for (const auto& table : shop->foodTableList) {
      const FoodInfo* dish = table->food;
      list += dish ? std::to_string(dish->id) + "x" + std::to_string(dish->quantity) + " " : "- ";
    }
    return list;
  }

  UserManager& user = *game->userManager;
};

TEST_F(ShopFoodTextTest, DishesStandOnTheirTables) {
  // The short names stand for the old ones used further down: c for chefId, i for foodId, q for
  // quantity and f for ftId.
  const std::string text =
      "<fi>\n\t<o c=\"2\" i=\"5\" q=\"40\" f=\"3\" />\n\t<o c=\"2\" i=\"4\" q=\"9\" f=\"7\" />\n</fi>\n";
  ASSERT_TRUE(texts.foodInfoToObj(shop, sent(text), 0));
  EXPECT_EQ(dishes(), "5x40 - 4x9 ");
  EXPECT_EQ(texts.foodInfoToXml2(shop), text);
  // The dish on the table has a quantity of its own; the recipe in the book must not change with
  // it.
  EXPECT_NE(recipe(5).quantity, 40);

  // A recipe and a table that aren't there, an empty dish, and the old names.
  ASSERT_TRUE(texts.foodInfoToObj(shop,
                                  sent(R"(<foodInfo><food chefId="2" foodId="99" ftId="3" quantity="1"/>)"
                                       R"(<food chefId="2" foodId="5" ftId="8" quantity="1"/>)"
                                       R"(<food chefId="2" foodId="4" ftId="3"/></foodInfo>)"),
                                  0));
  // Only the third entry counts. Without a quantity it puts 0 portions on the first table, while
  // the last table keeps its dish from the reading before, as tables that aren't named are left
  // alone. Writing then drops the dish with 0 portions.
  EXPECT_EQ(dishes(), "4x0 - 4x9 ");
  EXPECT_EQ(texts.foodInfoToXml2(shop), "<fi>\n\t<o c=\"2\" i=\"4\" q=\"9\" f=\"7\" />\n</fi>\n");
}

TEST_F(ShopFoodTextTest, AFriendServesTheirOwnRecipes) {
  // Only the friend's book is given this grade, so finding it on the dish shows which book was
  // asked.
  game->friendManager->cookBookInfoManager->getFoodInfoById(2, 5, 0)->grade = 6;
  shop->restaurant = engine::make<Restaurant>(user.userInfo, game->friendManager->cookBookInfoManager, false);
  EXPECT_TRUE(texts.foodInfoToObj(shop, sent(R"(<fi><o c="2" i="5" q="1" f="7"/></fi>)"), 0));
  EXPECT_EQ(shop->foodTableList.back()->food->grade, 6);
}

TEST_F(ShopFoodTextTest, RecipesKnowWhatThePlayerHasMadeOfThem) {
  // Of these four items two remain, as the others don't name a side dish that is known.
  const std::string plate = sent(R"(<f><o a="0" b="0" i="1" x="12" y="-30" f="1" r="3" t="45.9"/>)"
                                 R"(<o a="0" b="1" i="0"/><o a="8" b="0" i="0"/><o i="0"/></f>)");
  const std::string oldPlate =
      sent(R"(<foodDecoInfo><foodItem ca="0" sub="0" id="2" ratio="1.5"/></foodDecoInfo>)");
  // The plates are encoded themselves before they go into this text, which is encoded again as a
  // whole. Dish 4 has both kinds of plate and must use the newer one, the second entry has no
  // dish, and dish 5 has only the old plate and no level.
  const std::string text =
      "<foodInfo><food><chefId>2</chefId><foodId>4</foodId><foodLevel>3</foodLevel>"
      "<cookingCnt>40</cookingCnt><foodDecoInfo2>" +
      plate + "</foodDecoInfo2><foodDecoInfo>" + oldPlate +
      "</foodDecoInfo></food><food><chefId>2</chefId></food>"
      "<food><chefId>2</chefId><foodId>5</foodId><foodDecoInfo>" +
      oldPlate + "</foodDecoInfo></food></foodInfo>";
  const std::pair before(recipe(5).sec, recipe(5).quantity);
  // Reading it again adds nothing.
  ASSERT_TRUE(texts.foodBaseInfoToObj(shop, sent(text), 0) && texts.foodBaseInfoToObj(shop, sent(text), 0));
  // Levels count from 1 but the upgrades from 0, so level 3 is found at 2.
  const FoodUpgradeInfo& third = *texts.getFoodUpgradeInfo(0, 2);
  EXPECT_EQ(std::pair(recipe(4).sec, recipe(4).quantity), std::pair(third.sec, third.quantity));
  // The grade comes from the 40 cookings, not from the level, which happens to be 3 too.
  EXPECT_EQ(recipe(4).grade, 3);
  ASSERT_EQ(recipe(4).sideDishes.size(), 2U);
  const FoodDecoItemInfo& first = *recipe(4).sideDishes.front();
  EXPECT_EQ(first.name2, texts.getFoodDecoInfoById(0, 0, 1)->name2);
  // The rotation loses its fraction: 45.9 becomes 45.
  EXPECT_EQ(std::tuple(first.x, first.y, first.flipped, first.rotation), std::tuple(12, -30, true, 45));
  // The newer plates give the size as a step, where 3 means 2.0 and a missing one 0.5. The old
  // ones give the scale itself, as the 1.5 below.
  EXPECT_EQ(std::pair(first.scale, recipe(4).sideDishes.back()->scale), std::pair(2.0F, 0.5F));
  EXPECT_EQ(std::pair(recipe(5).sec, recipe(5).quantity), before);
  EXPECT_EQ(recipe(5).sideDishes.front()->scale, 1.5F);

  // A plate that was cut short is empty; the rest is there.
  const std::string damaged =
      "<foodInfo><food><chefId>2</chefId><foodId>4</foodId><foodLevel>2</foodLevel><foodDecoInfo2>" +
      plate.substr(0, 40) + "</foodDecoInfo2></food></foodInfo>";
  // The outer text is whole, so reading succeeds. The side dishes of the last reading must not
  // stay behind.
  EXPECT_TRUE(texts.foodBaseInfoToObj(shop, sent(damaged), 0));
  EXPECT_TRUE(recipe(4).sideDishes.empty());
  EXPECT_EQ(recipe(4).foodLevel, 2);
}

TEST_F(ShopFoodTextTest, StarsFollowTheCookings) {
  // Star n + 1 takes 10 * n * n cookings: 10, 40, 90, 160 and 250 for the second to the sixth,
  // where it ends. A recipe with 0 cookings has one star already, and -1 gives none.
  const struct {
    int cookings, stars;
  } cases[] = {{-1, 0}, {0, 1},   {9, 1},   {10, 2},  {39, 2},  {40, 3},
               {90, 4}, {160, 5}, {249, 5}, {250, 6}, {9999, 6}};
  for (const auto& one : cases) EXPECT_EQ(rules::starsOf(one.cookings), one.stars) << one.cookings;
  // Dish 77 isn't in the book; it is passed over, and the one after it is still read.
  EXPECT_TRUE(texts.socialFoodInfoToObj(
      sent("<socialFoodInfo><socialFood><foodId>77</foodId></socialFood>"
           "<socialFood><foodId>1</foodId><cookingCnt>160</cookingCnt></socialFood></socialFoodInfo>")));
  EXPECT_EQ(user.socialCookBookInfoManager->getFoodInfo(1)->grade, 5);
  EXPECT_TRUE(
      texts.truckFoodInfoToObj(sent("<truckFoodInfo><truckFood><foodId>0</foodId><cookingCnt>10</"
                                    "cookingCnt></truckFood></truckFoodInfo>")));
  EXPECT_EQ(user.truckCookBookInfoManager->getFoodInfo(0)->grade, 2);
}

TEST_F(ShopFoodTextTest, OvensGoOnCooking) {
  EXPECT_TRUE(readLayout(R"(<di h="8" v="8"><ov i="0"/><ov i="1"/><ph i="1"/></di>)"));
  const auto cooking = [](const char* oven, const char* food, const char* more) {
    return std::string("<cooking><chefId>") + oven + "</chefId><foodCategory>2</foodCategory><foodId>" +
           food + "</foodId>" + more + "</cooking>";
  };
  // The chefId is the number of the oven. Oven 2 and dish 99 don't exist, so only the two cookings
  // of oven 1 remain, and oven 0 stays empty.
  ASSERT_TRUE(texts.cookingInfoToObj(
      shop,
      sent("<cookingInfo>" + cooking("1", "4", "<slotId>0</slotId><qty>7</qty><status>0</status>") +
           cooking("1", "5",
                   "<slotId>1</slotId><price>90</price><status>1</status><endTime>1700000300.5</endTime>") +
           cooking("2", "5", "") + cooking("0", "99", "") + "</cookingInfo>"),
      0));
  const OvenDeco& oven = *shop->ovenList.back();
  ASSERT_EQ(oven.cookings.size(), 2U);
  EXPECT_EQ(oven.cookings.front()->quantity, 7);
  const CookingInfo& second = *oven.cookings.back();
  EXPECT_EQ(std::tuple(second.slotId, second.cost, second.endTime), std::tuple(1, 90, 1700000300.5));
  // No quantity was sent for this one, so it is reckoned from the recipe with 5 percent more, in
  // whole portions: a recipe for 50 would give 52.
  EXPECT_EQ(second.quantity, recipe(5).quantity * 105 / 100);  // the kitchen's pet helps
  // One slot with status 1 is enough for the chef, though the other has 0.
  EXPECT_EQ(oven.chef->status, 1);
  EXPECT_TRUE(shop->ovenList.front()->cookings.empty());
}

TEST_F(ShopFoodTextTest, TheStandAndTheTruckGoOnSelling) {
  const std::string values =
      "<slotId>0</slotId><foodId>1</foodId><price>30</price><qty>12</qty><status>0</status>"
      "<touch>4</touch><endTime>5</endTime><creDate>3</creDate>";
  const SocialOvenDeco& stand = *shop->socialOven;
  const std::string dish = "<socialCooking>" + values + "</socialCooking>";
  const std::string unknown = "<socialCooking><foodId>99</foodId></socialCooking>";
  // The second round finds the dish already there and must replace it: one cooking, not two.
  for (int i = 0; i < 2; ++i) {
    ASSERT_TRUE(texts.socialCookingInfoToObj(
        shop, sent("<socialCookingInfo>" + unknown + dish + "</socialCookingInfo>")));
    ASSERT_EQ(stand.cookings.size(), 1U);
  }
  EXPECT_EQ(std::tuple(stand.getStatus(), stand.cookings[0]->cost, stand.cookings[0]->touch),
            std::tuple(Stall::SELLING, 30, 4));
  // The closing tag is missing. The text is refused before the old dish is touched.
  EXPECT_FALSE(texts.socialCookingInfoToObj(shop, sent("<socialCookingInfo>" + dish)));
  EXPECT_EQ(stand.cookings.size(), 1U);

  ASSERT_TRUE(texts.truckCookingInfoToObj(
      shop, sent("<truckCookingInfo><truckCooking>" + values + "</truckCooking></truckCookingInfo>")));
  const TruckCookingInfo& sold = *shop->thing<FoodTruck>()->cookings.at(0);
  EXPECT_EQ(std::tuple(sold.cost, sold.quantity, sold.touch, sold.creDate), std::tuple(30, 12, 4, 3.0));
  EXPECT_EQ(shop->thing<FoodTruck>()->getStatus(), FoodTruck::SELLING);

  // A friend's stand sells one dish, whose values stand in the text itself.
  ASSERT_TRUE(readLayout(R"(<di h="8" v="8"><so i="0"/></di>)"));
  EXPECT_TRUE(texts.friendSocialCookingInfoToObj(
      shop, sent("<socialCookingInfo>" + values + "</socialCookingInfo>")));
  EXPECT_EQ(shop->socialOven->cookings.at(0)->foodId, 1);
}

}  // namespace
