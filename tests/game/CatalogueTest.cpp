/*
 * Tests how the catalogue loads its tables and answers questions about them: values by floor,
 * rewards, selling prices, news, grades, expansions, training and prizes. A test usually writes
 * small files with put(), which take the place of the game's own, and then calls Init() or one of
 * the separate loaders. The order matters, since a file written after loading has no effect until
 * the next load. Several tests also ask before loading, to fix what an empty catalogue answers.
 */
#include <set>
#include <tuple>

#include "character/CharacterInfo.h"
#include "deco/InteriorInfo.h"
#include "tests/game/CatalogueFixture.h"

namespace {

TEST_F(CatalogueTest, PlacedItemsTakeTheirValuesFromTheirFloor) {
  // Item 4 is in both lists with different values, and in the second one it stands behind item 9,
  // so that its id and its place differ.
  put("deco/deco01_info.xml",
      "<root><decoInfo><deco id='4' mgrLv='3' exp='15'/></decoInfo>"
      "<decoInfo2><deco id='9'/><deco id='4' mgrLv='3' "
      "exp='7'><name2>Haru</name2></deco></decoInfo2></root>");
  ASSERT_TRUE(catalogue.Init());
  ItemInfo oven(0);
  oven.kind = OVEN;
  oven.itemId = 4;

  ASSERT_TRUE(catalogue.getItemInfo(&oven));
  // Experience is doubled on loading, 15 to 30 here and 7 to 14 on the other floor. The manager's
  // level is taken over for floor 1 only and stays 0 here, although the file says 3.
  EXPECT_EQ(oven.values.exp, 30);
  EXPECT_EQ(oven.values.mgrLevel, 0);
  // getItemInfo() goes by the floor of the player's shop; the item itself isn't changed.
  shop->setFloor(1);
  ASSERT_TRUE(catalogue.getItemInfo(&oven));
  EXPECT_EQ(oven.values.exp, 14);
  EXPECT_EQ(oven.values.mgrLevel, 3);
  // The place in the list, counted from 0, and not the id.
  EXPECT_EQ(oven.values.position, 1);
  EXPECT_EQ(oven.getName(), "Haru");

  oven.itemId = 5;
  // An unknown id is refused and leaves the earlier values in place.
  EXPECT_FALSE(catalogue.getItemInfo(&oven));
  EXPECT_EQ(oven.values.exp, 14);
  // Chairs are the same on both floors.
  EXPECT_TRUE(catalogue.getItemInfoById(CHAIR, 0));
}

TEST_F(CatalogueTest, ABrokenFileSaysWhatIsWrong) {
  put("deco/deco28_info.xml", "<root><decoInfo2><deco id='0'/>");
  EXPECT_FALSE(catalogue.Init());
  EXPECT_EQ(game->userManager->getErrMsg(), "There is an error in the interior information.");
  EXPECT_TRUE(catalogue.items(1, OUTER_WALL_ACC).empty());
  EXPECT_TRUE(catalogue.expansions(0).empty());

  // An empty root is valid and merely holds no items. It clears the first error so that the next
  // Init() gets as far as the pet table, whose empty file is an error.
  put("deco/deco28_info.xml", "<root/>");
  put("etc/pet_upgrade_info.xml", "");
  speakKorean();
  EXPECT_FALSE(catalogue.Init());
  EXPECT_EQ(game->userManager->getErrMsg(), "펫 업그레이드 정보 오류입니다.");
}

TEST_F(CatalogueTest, LoadsAnewAtEachStart) {
  ASSERT_TRUE(catalogue.Init() && catalogue.InitIngredientInfo() && catalogue.InitFoodDecoInfo());
  // A loader that added to its old list instead of replacing it would show larger numbers the
  // second time.
  const auto sizes = [this] {
    return std::vector{catalogue.items(0, CHAIR).size(), catalogue.expansions(1).size(),
                       catalogue.goldPacks().size(), catalogue.petLevels().size(),
                       catalogue.foodDecos(0, 0).size()};
  };
  const auto first = sizes();
  ASSERT_TRUE(catalogue.Init() && catalogue.InitIngredientInfo() && catalogue.InitFoodDecoInfo());
  EXPECT_EQ(sizes(), first);

  // These two are read again during the game, which goes on with the old ones.
  put("cook/ingredient_info.xml", "<");
  put("fooddeco/bdeco_info.xml", "<");
  EXPECT_FALSE(catalogue.InitIngredientInfo());
  EXPECT_FALSE(catalogue.InitFoodDecoInfo());
  // sizes() doesn't count the ingredients, so they are asked for on their own.
  EXPECT_TRUE(catalogue.getIngredientInfo(0, 0));
  EXPECT_EQ(sizes(), first);
}

TEST_F(CatalogueTest, RewardsNameDecorationsByCode) {
  ASSERT_TRUE(catalogue.Init());
  // The shop stands on floor 1 to show that the code alone decides the floor: 0, 1, 8, 13 and 14
  // still lead to floor 0.
  shop->setFloor(1);
  constexpr struct {
    int code;
    DecoKind kind;
    int floor;
  } cases[] = {{0, FOOD_TABLE, 0},  {1, CHAIR, 0},           {8, FENCE, 0},       {9, BACKGROUND, 1},
               {10, DOOR, 1},       {12, OUTER_WALL_ACC, 1}, {14, TOGO_TABLE, 0}, {15, FOOD_TABLE, 0},
               {-1, FOOD_TABLE, 0}, {13, CLEANER, 0}};
  // Codes without a kind of their own, here 15 and -1, fall back to the food table of floor 0.
  // Pointers are compared, so it must be the very same entry.
  for (const auto& one : cases) {
    EXPECT_EQ(catalogue.getItemInfoByReward(one.code, 0), catalogue.getItemInfoById(one.floor, one.kind, 0))
        << one.code;
  }
}

TEST_F(CatalogueTest, SoldItemsBringHalfTheirPrice) {
  put("deco/deco10_info.xml",
      "<root><decoInfo><deco id='0' gold='131' cash='9' version='12'/><deco id='1' cash='3' diamond='9'/>"
      "<deco id='2' diamond='3'/><deco id='3'/></decoInfo></root>");
  // Chairs take their grades from the second list, which is why the first is left empty.
  put("etc/deco_upgrade_info.xml",
      "<decoUpgradeInfo><upgradeInfo/><upgradeInfo><upgrade gold='1000'/></upgradeInfo></decoUpgradeInfo>");
  ASSERT_TRUE(catalogue.Init());
  constexpr struct {
    int id, grade, price;
  } cases[] = {{0, 0, 65}, {0, 1, 500}, {1, 0, 1500}, {2, 0, 15000}, {3, 0, 0}, {4, 0, 0}};
  // The first price that is set counts, in the order gold, cash, diamond. Item 0 brings 131 / 2 =
  // 65, rounded down, and its 9 cash are ignored. Item 1 brings 1500 for 3 cash despite its
  // diamonds, and item 2 brings 15000 for 3 diamonds. Once raised to grade 1, item 0 brings half
  // of that grade's 1000 instead. Without a price, or with an unknown id, it is 0.
  for (const auto& one : cases) {
    InteriorInfo chair(CHAIR.group, CHAIR.category, one.id);
    chair.grade = one.grade;
    EXPECT_EQ(catalogue.getGoldSell(chair), one.price) << one.id;
    EXPECT_EQ(catalogue.getVersion(chair), one.id == 0 ? 12 : 0);
  }
}

TEST_F(CatalogueTest, MarksWhatCameWithTheLastUpdate) {
  put("deco/deco10_info.xml", "<root><decoInfo><deco version='12'/></decoInfo></root>");
  put("deco/deco11_info.xml", "<root><decoInfo><deco version='13' theme='3'/></decoInfo></root>");
  put("deco/deco07_info.xml", "<root><decoInfo><deco version='14' theme='3'/></decoInfo></root>");
  put("deco/deco21_info.xml", "<root><decoInfo><deco version='15'/></decoInfo></root>");
  ASSERT_TRUE(catalogue.Init());
  constexpr struct {
    int latest;
    bool any, themed, themeThree, themeFour, fence;
  } cases[] = {{0, false, false, false, false, false},
               {12, true, false, false, false, false},
               {13, false, true, true, false, false},
               {14, false, false, false, false, false},  // takeout stands have no theme
               {15, false, false, false, false, true}};
  // Only an exact match with the latest version is new: at 13 the chair of version 12 no longer
  // counts. Themed pieces are reported by checkNewTheme() and not by checkNew(), and a new fence
  // only when its own group and category are asked for. A latest version of 0 marks nothing.
  for (const auto& one : cases) {
    game->userManager->userInfo->newVersion = one.latest;
    EXPECT_EQ(catalogue.checkNew(), one.any) << one.latest;
    EXPECT_EQ(catalogue.checkNewTheme(), one.themed) << one.latest;
    EXPECT_EQ(catalogue.checkNewTheme(3), one.themeThree) << one.latest;
    EXPECT_EQ(catalogue.checkNewTheme(4), one.themeFour) << one.latest;
    EXPECT_EQ(catalogue.checkNew(2, 0), one.fence) << one.latest;
  }
}

TEST_F(CatalogueTest, GradesFollowTheScore) {
  std::string grades = "<gradeInfo>";
  // Thirteen grades that start at the scores 10, 110, 210 and so on up to 1210.
  for (int i = 0; i < 13; ++i) grades += "<grade score='" + std::to_string(10 + i * 100) + "'/>";
  put("etc/grade_info.xml", grades + "</gradeInfo>");
  EXPECT_EQ(catalogue.getGrade(500), 0);
  ASSERT_TRUE(catalogue.Init());
  constexpr struct {
    int score, grade, band;
  } cases[] = {{-5, 0, 0},  {9, 0, 0},   {109, 0, 0},   {110, 1, 0},   {510, 5, 0},
               {609, 5, 0}, {610, 6, 1}, {1110, 11, 2}, {99999, 12, 2}};
  // A grade begins exactly at its score: 609 is still grade 5 and 610 is grade 6. Scores below the
  // first row give grade 0, and those beyond the last stay at 12. The bands change at grades 6 and
  // 11.
  for (const auto& one : cases) {
    EXPECT_EQ(catalogue.getGrade(one.score), one.grade) << one.score;
    EXPECT_EQ(catalogue.getGrade2(one.score), one.band) << one.score;
  }
  EXPECT_FALSE(catalogue.getGradeInfo(13));
}

TEST_F(CatalogueTest, DecorationGradesEndWithTheirLastRow) {
  put("etc/deco_upgrade_info.xml",
      "<decoUpgradeInfo><upgradeInfo><upgrade sp='1'/></upgradeInfo>"
      "<upgradeInfo><upgrade sp='2'/><upgrade sp='3'/></upgradeInfo></decoUpgradeInfo>");
  // Before loading there are no rows, and the answer is an empty one.
  EXPECT_EQ(catalogue.getDecoUpgradeInfo(CHAIR, 0).sp, 0);
  ASSERT_TRUE(catalogue.Init());
  // A row outside the table is moved to its nearest end: -3 gives the first row and 7 the last.
  // Tables use the second list and floor tiles the first, which has a single row.
  EXPECT_EQ(catalogue.getDecoUpgradeInfo(TABLE, -3).sp, 2);
  EXPECT_EQ(catalogue.getDecoUpgradeInfo(TABLE, 7).sp, 3);
  EXPECT_EQ(catalogue.getDecoUpgradeInfo(FLOOR_TILE, 7).sp, 1);
}

TEST_F(CatalogueTest, TheNextExpansionIsTheFirstLargerOne) {
  put("deco/deco20_info.xml",
      "<root><decoInfo><deco h='8' v='8' gold='1500.5' exp='4'/><deco h='9' v='8'/><deco h='9' "
      "v='9'/></decoInfo></root>");
  ASSERT_TRUE(catalogue.Init());
  EXPECT_EQ(catalogue.getExpandInfo(0, 8, 8)->gold, 1500.5);
  EXPECT_EQ(catalogue.getExpandInfo(0, 8, 8)->exp, 8);
  // Each size leads to the one after it, and the largest to null.
  EXPECT_EQ(catalogue.getNextExpandInfo(0, 8, 8), catalogue.getExpandInfo(0, 9, 8));
  EXPECT_EQ(catalogue.getNextExpandInfo(0, 9, 8), catalogue.getExpandInfo(0, 9, 9));
  EXPECT_FALSE(catalogue.getNextExpandInfo(0, 9, 9));
  // The file has no list for floor 1, and that of floor 0 doesn't stand in for it.
  EXPECT_FALSE(catalogue.getExpandInfo(1, 8, 8));
}

TEST_F(CatalogueTest, StaffAreTrainedByTheirOwnTables) {
  put("etc/chef_upgrade_info.xml",
      "<root><chefUpgradeInfo><upgrade level='1' mgrLv='5' exp='3'/></chefUpgradeInfo>"
      "<chefUpgradeInfo2><upgrade level='1' mgrLv='5'/></chefUpgradeInfo2></root>");
  put("etc/cashier_upgrade_info.xml",
      "<root><cashierUpgradeInfo2><upgrade capacity='3'/></cashierUpgradeInfo2></root>");
  put("etc/server_upgrade_info.xml",
      "<serverUpgradeInfo><upgrade level='2' capacity='3'/></serverUpgradeInfo>");
  ASSERT_TRUE(catalogue.Init());
  EXPECT_EQ(catalogue.getCharacterUpgradeInfo(0, KIND_CHEF, 0)->level, 1);
  EXPECT_EQ(catalogue.getCharacterUpgradeInfo(0, KIND_CHEF, 0)->exp, 6);
  // On floor 1 the level required comes from mgrLv, on floor 0 from level; the same numbers in the
  // file give 5 here and 1 above.
  EXPECT_EQ(catalogue.getCharacterUpgradeInfo(1, KIND_CHEF, 0)->level, 5);
  EXPECT_EQ(catalogue.getCharacterUpgradeInfo(1, KIND_CASHIER, 0)->capacity, 3);
  EXPECT_EQ(catalogue.getCharacterUpgradeInfo(1, KIND_SERVER, 0)->level, 2);
  // The server table has no part for floor 1, yet it answers for that floor with its level, while
  // the capacity of 3 is not taken over.
  EXPECT_EQ(catalogue.getCharacterUpgradeInfo(1, KIND_SERVER, 0)->capacity, 0);
  // Unlike the grades of decorations, a level outside the table gives null and not the nearest
  // row.
  EXPECT_FALSE(catalogue.getCharacterUpgradeInfo(0, KIND_CHEF, 1));
  EXPECT_FALSE(catalogue.getCharacterUpgradeInfo(0, KIND_CHEF, -1));
  EXPECT_FALSE(catalogue.getCharacterUpgradeInfo(0, KIND_PET, 0));
}

TEST_F(CatalogueTest, PrizesArePlainSideDishes) {
  EXPECT_FALSE(catalogue.getRandomFoodDecoInfo());
  const auto dishes = [](const char* list, int count) {
    std::string text;
    for (int i = 0; i < count; ++i)
      text += std::string("<bdeco ") + list + " id3='" + std::to_string(i) + "' file='cake_'/>";
    return text;
  };
  // Two valid lists of 3 and 8 dishes, and two whose category or subcategory lies outside the
  // range and which are dropped on loading.
  put("fooddeco/bdeco_info.xml", "<category>" + dishes("id1='0' id2='0'", 3) + dishes("id1='7' id2='4'", 8) +
                                     dishes("id1='8' id2='0'", 3) + dishes("id1='0' id2='-1'", 3) +
                                     "</category>");
  ASSERT_TRUE(catalogue.InitFoodDecoInfo());
  EXPECT_EQ(catalogue.getFoodDecoInfoById(7, 4, 7)->largePicture, "cake_l.png");
  EXPECT_FALSE(catalogue.getFoodDecoInfoById(8, 0, 0));
  std::set<std::tuple<int, int, int>> drawn;
  // Only the first third of each list can be drawn, rounded down: 1 of 3 and 2 of 8, three dishes
  // in all. A hundred draws leave hardly any chance of missing one, provided that they are about
  // equally likely.
  for (int i = 0; i < 100; ++i) {
    const FoodDecoItemInfo* dish = catalogue.getRandomFoodDecoInfo();
    ASSERT_TRUE(dish);
    drawn.emplace(dish->category, dish->subCategory, dish->id);
  }
  EXPECT_EQ(drawn, (std::set<std::tuple<int, int, int>>{{0, 0, 0}, {7, 4, 0}, {7, 4, 1}}));
}

}  // namespace
