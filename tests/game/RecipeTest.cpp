/*
 * Checks the recipes of the game in a restaurant with one oven: where they stand in their books,
 * what they cost and bring in, when they open, and how their portions are taken and cooked. Some
 * tests walk through all recipes to find wrong data; others change one recipe, the player or the
 * shop and follow the numbers. Recipes from recipe() belong to the player's books and keep their
 * changes for the rest of a test, while serve() puts clones on the tables.
 */
#include <pugixml.hpp>
#include <string>

#include "cookbook/CookBookInfoManager.h"
#include "cookbook/CookingInfo.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "event/EventManager2.h"
#include "foodStorage/FoodStorageManager.h"
#include "social/FriendManager.h"
#include "tests/game/CatalogueFixture.h"

namespace {

// The game's own recipes in a restaurant with the first chef.
class RecipeTest : public CatalogueTest {
 protected:
  RecipeTest() {
    EXPECT_TRUE(catalogue.Init());
    game->foodStorageManager = engine::make<FoodStorageManager>();
    shop = openBareShop();
    oven = addOven(0);
  }

  // The chef gets the oven's id, which is the category of the book that this chef opens. The
  // shop's list holds the oven, so the pointer is good as long as it stays there.
  OvenDeco* addOven(int id) {
    auto* added = engine::make<OvenDeco>(0, OVEN, id);
    added->Init();
    added->chef->setId(id);
    shop->ovenList.emplace_back(added);
    return added;
  }
  // The recipe must exist, as the pointer is followed without a check.
  FoodInfo& recipe(int category, int id, int floor = 0) {
    return *books.getFoodInfoById(category, id, floor);
  }
  template <class Visit>
  void eachRecipe(Visit visit) const {
    for (const int floor : {0, 1}) {
      for (int category = 0; category < FIRST_SEASONAL_CATEGORY + 12; ++category) {
        const CookBookInfo* book = books.getCookBookInfo(category, floor);
        // Not every category has a book on both floors, and the gaps are skipped.
        if (!book) continue;
        for (const auto& food : book->recipes) visit(*food);
      }
    }
  }
  // Clones the dish, so that selling from a table leaves the recipe in the book alone. The result
  // refers to the food itself and not to the list, so it survives further calls.
  FoodInfo& serve(const FoodInfo& dish, int quantity, int reserved = 0) {
    const auto& table = shop->foodTableList.emplace_back(engine::make<FoodTable>(0, FOOD_TABLE, 0));
    table->food = dish.clone();
    table->food->quantity = quantity;
    table->food->reserved = reserved;
    return *table->food;
  }

  CookBookInfoManager& books = *game->userManager->cookBookInfoManager;
  UserInfo& player = *game->userManager->userInfo;
  MyShop* shop = nullptr;
  OvenDeco* oven = nullptr;
};

TEST_F(RecipeTest, StandInTheirBooks) {
  EXPECT_EQ(recipe(0, 0).name2, "First Guest Ramen");
  EXPECT_EQ(recipe(0, 0).getSmallPicture(), "cook/01cook/dish_00_S_00.png");
  const FoodInfo& cake = recipe(0, 2, 1);
  EXPECT_EQ(std::tuple(cake.floor, cake.idx, cake.coupon), std::tuple(1, 2, 0));
  EXPECT_TRUE(cake.checkIngredient(1, 7));
  // The order of the two arguments matters.
  EXPECT_FALSE(cake.checkIngredient(7, 1));

  const int count = static_cast<int>(books.getCookBookInfo(0, 0)->recipes.size());
  EXPECT_TRUE(books.getFoodInfo(0, count - 1, 0));
  // Positions run from 0 to count - 1; one past the end, a negative one and an unknown book all
  // give null.
  EXPECT_FALSE(books.getFoodInfo(0, count, 0) || books.getFoodInfo(0, -1, 0) || books.getFoodInfo(9, 0, 0));

  // Without its file a floor has its books, but nothing in them.
  put("cook/food_info2.xml", "<foodInfo><food");
  // The unfinished tag makes the upper floor's file unreadable. Reading everything again must
  // leave its six books empty and the ground floor's recipes in place.
  books.Init();
  EXPECT_EQ(std::pair(books.getCookBookCnt(0), books.getCookBookCnt(1)), std::pair(21, 6));
  EXPECT_FALSE(books.getFoodInfo(0, 0, 1));
  EXPECT_TRUE(books.getFoodInfo(8, 0, 0));
}

TEST_F(RecipeTest, EveryRecipeHasItsPictures) {
  eachRecipe([](FoodInfo& food) {
    auto* layer = engine::create<engine::Layer>();
    food.drawFood(0, 0, layer);
    food.drawSmallFood(0, 0, layer);
    // Each recipe gets a fresh layer, so the four nodes are those of its large and its small
    // picture together.
    EXPECT_EQ(layer->children().size(), 4U) << food.name2;
  });
}

TEST_F(RecipeTest, ADishSellsForSoManyTimesItsCost) {
  eachRecipe([](const FoodInfo& food) {
    // Downstairs a price of 100 means a cost of 30. Upstairs the factor falls with the category: 7
    // - 0.4 * 5 is 5, so there 100 means 20. The tolerance leaves room for rounding to whole gold.
    const double times = food.floor == 0 ? 10 / 3.0 : 7 - 0.4 * food.category;
    EXPECT_NEAR(food.cost, food.price / times, 0.51) << food.name2;
  });
}

TEST_F(RecipeTest, WhatACookingCostsAndGives) {
  FoodInfo& soup = recipe(2, 1);
  soup.setCost(7);
  soup.quantity = 10;
  EXPECT_EQ(soup.getTotalCost(), 70);
  game->userManager->userInfo->timeDiff = 0;
  pugi::xml_document events;
  ASSERT_TRUE(events.load_string(R"(<body><eventList>
      <eventInfo eventType="6" subType="1" startTime="0" endTime="9000000000" discountRatio="50"/>
      <eventInfo eventType="6" subType="2" startTime="0" endTime="9000000000" discountRatio="10"/>
      <eventInfo eventType="9" startTime="0" endTime="5" discountRatio="30"/>
      <eventInfo eventType="9" startTime="0" endTime="9000000000" discountRatio="5"/>
      <eventInfo eventType="10" startTime="0" endTime="9000000000" discountRatio="20"/>
      </eventList></body>)"));
  game->eventManager2->parseEventList(events.child("body"));
  // The soup is of category 2, so the 10 percent of subType 2 count, and 5 more from the type 9
  // event that still runs; the one with 30 ended long ago. 70 less 15 percent is 59.5, which
  // becomes 60.
  EXPECT_EQ(soup.getTotalCost(), 60);
  soup.cookingCnt = 250;
  soup.setGrade();
  // The grade that 250 cookings give adds 10 to the 15 percent of the events.
  EXPECT_EQ(soup.getTotalDiscount(), 25);
  // The upper floor has its own event, type 10, and none of the others apply to it.
  EXPECT_EQ(recipe(2, 1, 1).getTotalDiscount(), 20);

  // The kitchen's pet at its fourth level.
  auto* house = engine::make<PetHouse>(0, PET_HOUSE, 1);
  house->Init(shop);
  house->pet->upgradeLevel = 3;
  shop->petHouseList.emplace_back(house);
  // The pet turns 10 portions into 12, but the same recipe upstairs gets nothing from it.
  EXPECT_EQ(soup.getAddedQuantity(), 12);
  EXPECT_EQ(recipe(2, 1, 1).getAddedQuantity(), recipe(2, 1, 1).quantity);
}

TEST_F(RecipeTest, LevelsFollowTheCookingTimeUntilOneIsBought) {
  // "before" is the last level that is shorter than the time. 300 seconds are exactly level 2, so
  // the one before is 1; 1000 lie beyond level 3 without reaching 4, so stepping back leads to 3
  // itself.
  const struct {
    int sec, level, before;
  } cases[] = {{30, 0, 0}, {60, 1, 0}, {300, 2, 1}, {1000, 3, 3}, {57600, 7, 6}, {90000, 7, 7}};
  FoodInfo& soup = recipe(0, 1);
  for (const auto& one : cases) {
    soup.sec = one.sec;
    EXPECT_EQ(std::pair(soup.getFoodLevel(), soup.getPrevFoodLevel()), std::pair(one.level, one.before))
        << one.sec;
  }
  soup.foodLevel = 3;
  // The soup still has the 90000 seconds of the last case, which would be level 7, but a bought
  // level goes first.
  EXPECT_EQ(std::pair(soup.getFoodLevel(), soup.getPrevFoodLevel()), std::pair(3, 2));
  // A clone starts without the bought level.
  EXPECT_EQ(engine::Ref<FoodInfo>(soup.clone())->foodLevel, 0);
}

TEST_F(RecipeTest, ANewRecipeHasItsPlaceInTheBookAndOneOfTheLevels) {
  eachRecipe([this](const FoodInfo& food) {
    EXPECT_EQ(books.getFoodInfo(food.category, food.idx, food.floor), &food) << food.name2;
    // Or else an upgrade couldn't be taken back.
    const FoodUpgradeInfo* level = catalogue.getFoodUpgradeInfo(food.floor, food.getFoodLevel() - 1);
    // Leaves only the function for this recipe, so the remaining ones are still checked. Levels
    // count from 1 and the table from 0, which means that a recipe of level 0 ends up here as
    // well.
    ASSERT_TRUE(level) << food.name2;
    EXPECT_EQ(std::pair(food.sec, food.quantity), std::pair(level->sec, level->quantity)) << food.name2;
  });
}

// The first recipe of a set is for players of level 10, the last for level 50.
TEST_F(RecipeTest, ASeasonalRecipeEarnsMoreThanWhatElseAPlayerCanCook) {
  const auto portion = [](const FoodInfo& food) { return food.price - food.cost; };
  // The 1.0 keeps the division from being one of whole numbers, which would turn most small
  // earnings into 0.
  const auto second = [&](const FoodInfo& food) { return 1.0 * portion(food) * food.quantity / food.sec; };
  int seasonal = 0;
  eachRecipe([&](const FoodInfo& offer) {
    if (!offer.isSeasonal()) return;
    ++seasonal;
    for (const auto& chef : catalogue.items(0, OVEN)) {
      // Skips chefs the player can't have yet: the offer with id 1 is compared with chefs up to
      // level 20.
      if (chef->values.level > 10 * (offer.id + 1)) continue;
      for (const auto& food : books.getCookBookInfo(chef->itemId, 0)->recipes) {
        EXPECT_GT(portion(offer), portion(*food)) << offer.name2 << ", " << food->name2;
        EXPECT_GT(second(offer), second(*food)) << offer.name2 << ", " << food->name2;
      }
    }
  });
  // Twelve sets of five. If none were recognized as seasonal, the comparisons above would pass
  // without comparing anything.
  EXPECT_EQ(seasonal, 12 * 5);
}

TEST_F(RecipeTest, SideDishesRaiseThePriceOfEveryPortion) {
  FoodInfo& soup = recipe(0, 1);
  const engine::Ref<FoodInfo> dish = soup.clone();
  const engine::Ref<FoodDecoItemInfo> herb = engine::make<FoodDecoItemInfo>();
  herb->grade = 2;
  herb->x = 12;
  herb->y = -30;
  herb->scale = 1.5F;
  herb->rotation = 45;
  soup.sideDishes = {herb, engine::make<FoodDecoItemInfo>()};
  // The clone was made before the side dishes were added, so the 4 gold come from looking up the
  // recipe in the dish's books, not from the dish.
  EXPECT_EQ(dish->getPrice(), soup.price + 4);
  dish->books = game->friendManager->cookBookInfoManager;
  EXPECT_EQ(dish->getPrice(), soup.price);  // the friend's have none
  EXPECT_EQ(CookBookInfoManager::foodDecoInfoToXml2(&soup),
            "<f>\n\t<o a='0' b='0' i='0' x='12' y='-30' f='0' r='1.5' t='45'/>\n"
            "\t<o a='0' b='0' i='0' x='0' y='0' f='0' r='1' t='0'/>\n</f>\n");
}

TEST_F(RecipeTest, OpenWithTheChefTheirLevelAndPieces) {
  EXPECT_TRUE(recipe(0, 0).isOpen());
  EXPECT_FALSE(recipe(1, 0).isOpen());  // no such oven
  EXPECT_FALSE(recipe(0, 2).isOpen());
  oven->chef->upgradeLevel = 1;  // shown as 2
  EXPECT_TRUE(recipe(0, 2).isOpen());
  // One piece too few keeps it closed, and exactly the number asked for opens it.
  player.coupon[0] = recipe(0, rules::LEGEND_RECIPE).coupon - 1;
  EXPECT_FALSE(recipe(0, rules::LEGEND_RECIPE).isOpen());
  ++player.coupon[0];
  EXPECT_TRUE(recipe(0, rules::LEGEND_RECIPE).isOpen());

  // The master's recipe asks for the best grade of all that are learned.
  oven->chef->upgradeLevel = 9;
  for (int id = 0; id < 10; ++id)
    if (rules::isLearned(id)) recipe(0, id).grade = MASTER_GRADE;
  EXPECT_TRUE(recipe(0, 8).isOpen());
  // A single learned recipe below the best grade is enough to close it again.
  recipe(0, 3).grade = MASTER_GRADE - 1;
  EXPECT_FALSE(recipe(0, 8).isOpen());

  // A seasonal one needs no oven of its own, but has to be bought.
  const engine::Ref<FoodInfo> pie = recipe(1, 1).clone();
  pie->category = 12;
  EXPECT_FALSE(pie->isOpen());
  player.eventFood.emplace_back(engine::make<EventFoodInfo>())->type = pie->getEventFoodType();
  // The index is the id of the recipe within its set, here 1.
  player.eventFood.back()->recipeBuy[1] = 1;
  EXPECT_TRUE(pie->isOpen());
}

TEST_F(RecipeTest, OnlyPortionsThatNobodyWaitsForAreTaken) {
  const FoodInfo& soup = recipe(0, 1);
  const engine::Ref<FoodInfo> large = &serve(soup, 40, 10);
  const engine::Ref<FoodInfo> small = &serve(soup, 8);
  const engine::Ref<FoodInfo> other = &serve(recipe(0, 2), 100);
  bool outOfStorage = true;
  // 30 free portions on the large table and 8 on the small one make 38. Asking for 39 fails and
  // must not take a part of them.
  EXPECT_FALSE(soup.fetchFood(39, outOfStorage));
  EXPECT_EQ(small->quantity, 8);
  EXPECT_TRUE(soup.fetchFood(18, outOfStorage));
  EXPECT_FALSE(outOfStorage);
  // The 18 portions are the 8 of the small table and 10 of the large one. The other recipe's table
  // isn't touched.
  EXPECT_EQ(std::tuple(large->quantity, small->quantity, other->quantity), std::tuple(30, 0, 100));
  // Unlike fetchFood, this takes what it can get and returns the number: 30 less the 10 reserved
  // ones are 20.
  EXPECT_EQ(soup.fetchFood2(50), 20);
  EXPECT_EQ(large->quantity, 10);
}

// --- What cooks ---

TEST_F(RecipeTest, ABoostedChefCooksFourTimesAsFast) {
  // All cases start at 1000. With a boost until 1100, 100 seconds do the work of 400, and the
  // other 200 of 600 end at 1300. Half a second of boost changes nothing, and an end of 1002.5 is
  // rounded up to 1003.
  const struct {
    int sec;
    double boostEnd, end;
  } cases[] = {
      {600, 1100, 1300}, {200, 1100, 1050}, {600, 1000, 1600}, {600, 1000.5, 1600}, {10, 9000, 1003}};
  const engine::Ref<CookingInfo> cooking = engine::make<CookingInfo>();
  for (const auto& one : cases) {
    cooking->setCookingEndTime(1000, one.sec, one.boostEnd);
    EXPECT_EQ(cooking->endTime, one.end) << one.sec << " until " << one.boostEnd;
  }
}

TEST_F(RecipeTest, FinishingAtOnceCostsMoreForLargePotsAndInTheCafe) {
  // One second beyond a full minute already raises the price from 3 to 4. The same hour for the
  // same pot costs 7 downstairs and 38 upstairs, where the floor is the one the shop is set to.
  const struct {
    int floor, secondsLeft, quantity, price;
  } cases[] = {{0, 0, 10, 0},   {0, 1, 10, 1},     {0, 60, 900, 3},
               {0, 61, 900, 4}, {0, 3600, 100, 7}, {1, 3600, 100, 38}};
  const engine::Ref<CookingInfo> cooking = engine::make<CookingInfo>();
  for (const auto& one : cases) {
    shop->setFloor(one.floor);
    cooking->quantity = one.quantity;
    EXPECT_EQ(cooking->getInstant(one.secondsLeft), one.price) << one.secondsLeft << " on " << one.floor;
  }
}

}  // namespace
