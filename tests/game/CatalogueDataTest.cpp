/*
 * Checks the game's real data tables for mistakes that still load: gaps in numbering, prices that
 * don't rise, pieces that look alike, missing pictures. SetUp() loads the catalogue, and each test
 * then walks through it, mostly with eachItem(), which visits the pieces of both floors. Lists
 * that the game reads by index are followed until the catalogue returns null, so a few tests also
 * check that a list is there at all. The checks are mainly EXPECTs with the name of the piece or
 * table in the message, so one run reports many bad rows.
 */
#include <algorithm>
#include <map>
#include <regex>
#include <set>
#include <utility>

#include "character/CharacterInfo.h"
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/FoodInfo.h"
#include "engine/system/Files.h"
#include "foodStorage/FoodStorageManager.h"
#include "rules/Sales.h"
#include "rules/SeasonalRecipes.h"
#include "tests/game/CatalogueFixture.h"

// Reads the data files as the game does, and tells a designer what the loaders wouldn't notice.
namespace {

// Its pieces are given by events; the shop sells those of the themes before it.
constexpr int EVENT_THEME = 17;

class CatalogueDataTest : public CatalogueTest {
 protected:
  // Loading is done here and not in a constructor because ASSERT_TRUE returns from the function on
  // failure. A test body doesn't run after a fatal failure in SetUp(), so the tests can rely on
  // loaded tables.
  void SetUp() override {
    ASSERT_TRUE(catalogue.Init()) << game->userManager->getErrMsg();
    ASSERT_TRUE(catalogue.InitIngredientInfo() && catalogue.InitFoodDecoInfo());
  }

  // resolve() answers with an empty string when it finds no file.
  void expectPicture(const std::string& path) { EXPECT_NE(host.files().resolve(path), "") << path; }
  // The data names a .ccbi, but the file looked for is a .layout: cutting four characters keeps
  // the dot, so "oven.ccbi" becomes "oven.layout". The ending is checked first because the cut is
  // right for that ending alone. The ASSERT leaves only this helper, and the calling test goes on
  // with the next piece.
  void expectLayout(const std::string& path) {
    ASSERT_TRUE(path.ends_with(".ccbi")) << path;
    EXPECT_NE(host.files().resolve(path.substr(0, path.size() - 4) + "layout"), "") << path;
  }

  template <class Visit>
  void eachItem(Visit visit) const {
    for (int floor = 0; floor < 2; ++floor) {
      // One counter runs over all pairs of group and category: the quotient is the group and the
      // remainder the category. With 10 categories, 23 would be group 2, category 3.
      for (int kind = 0; kind < DECO_GROUPS * DECO_CATEGORIES; ++kind) {
        for (const auto& item : catalogue.items(floor, {kind / DECO_CATEGORIES, kind % DECO_CATEGORIES}))
          visit(*item);
      }
    }
  }
};

// A table in which each row follows the last.
template <class Rows, class Value>
void expectRising(const Rows& rows, Value value, const char* table) {
  // The loop compares neighbours and would pass an empty table without a word, so that case is
  // caught here. Equal neighbours fail too, as the rise must be strict. The value may be a member
  // pointer or a lambda, since std::invoke takes both.
  EXPECT_FALSE(rows.empty()) << table;
  for (std::size_t i = 1; i < rows.size(); ++i) {
    EXPECT_GT(std::invoke(value, rows[i]), std::invoke(value, rows[i - 1])) << table << ", row " << i;
  }
}

// What the game finds by its place has that place as its number.
template <class Rows, class Number>
void expectPlaces(const Rows& rows, Number number, const std::string& table) {
  // Numbers count from 0, and a gap, a repeated number or a wrong order all show up as a row whose
  // number differs from its index. An empty table passes.
  for (std::size_t i = 0; i < rows.size(); ++i) {
    EXPECT_EQ(std::invoke(number, rows[i]), static_cast<int>(i)) << table << ", row " << i;
  }
}

TEST_F(CatalogueDataTest, NumbersAreUniqueAndPlacesHaveNoGaps) {
  // An id needs to be unique only within its floor, group and category. emplace() returns false in
  // second when the key is already there.
  std::set<std::tuple<int, int, int, int>> known;
  eachItem([&](const ItemInfo& item) {
    EXPECT_TRUE(known.emplace(item.floor, item.kind.group, item.kind.category, item.itemId).second)
        << item.values.name2 << " has the id of another";
  });
  // Hired and bought one after the other.
  for (int floor = 0; floor < 2; ++floor) {
    for (const DecoKind kind : {OVEN, CASHIER, SERVER, PET_HOUSE, DOOR}) {
      expectPlaces(
          catalogue.items(floor, kind), [](const ItemInfo* item) { return item->itemId; },
          "kind " + std::to_string(kind.group) + std::to_string(kind.category));
    }
  }
  // The list ends at the first null, so the index doubles as the expected id.
  for (int i = 0; const WhaleInfo* whale = catalogue.getWhaleInfo(i); ++i) EXPECT_EQ(whale->id, i);
  for (int category = 0; category < 5; ++category) {
    // An empty shelf would end the loop below at once and pass, hence the separate check of its
    // first place.
    EXPECT_TRUE(catalogue.getIngredientInfo(category, 0)) << "shelf " << category << " is empty";
    for (int i = 0; const IngredientInfo* ingredient = catalogue.getIngredientInfo(category, i); ++i) {
      EXPECT_EQ(ingredient->id, i) << ingredient->name2;
    }
  }
  expectPlaces(catalogue.petLevels(), &PetUpgradeInfo::level, "pets");
  expectPlaces(catalogue.franchiseLevels(), &UpgradeInfo::level, "clubhouse");
}

// The store opens each place of a shelf with the first recipe that needs it, and no other way.
TEST_F(CatalogueDataTest, EveryIngredientIsNeeded) {
  const auto& books = game->userManager->cookBookInfoManager->getCookBooks(1);
  for (int shelf = 0; shelf < 5; ++shelf) {
    for (int i = 0; const IngredientInfo* ingredient = catalogue.getIngredientInfo(shelf, i); ++i) {
      const auto needs = [&](const auto& recipe) { return recipe->checkIngredient(shelf, i); };
      // One recipe in any of the books is enough. An ingredient that none of them uses could never
      // be opened.
      EXPECT_TRUE(std::ranges::any_of(books, [&](const auto& book) {
        return std::ranges::any_of(book->recipes, needs);
      })) << ingredient->name2;
    }
  }
}

TEST_F(CatalogueDataTest, LevelsAndGradesRise) {
  for (const DecoKind kind : {CHAIR, WALL}) {
    for (int row = 1; row < 6; ++row) {
      // getDecoUpgradeInfo() holds the row within the table, as CatalogueTest shows. A table with
      // fewer than six rows would therefore give its last row twice, and the strict comparison
      // fails on it.
      EXPECT_GT(catalogue.getDecoUpgradeInfo(kind, row).gold,
                catalogue.getDecoUpgradeInfo(kind, row - 1).gold);
      EXPECT_GT(catalogue.getDecoUpgradeInfo(kind, row).sp, catalogue.getDecoUpgradeInfo(kind, row - 1).sp);
    }
  }
  for (int floor = 0; floor < 2; ++floor) {
    // Rows count from 0, so row 6 is the seventh level. The loop below stops at the first missing
    // row and wouldn't notice a short table.
    EXPECT_TRUE(catalogue.getFoodUpgradeInfo(floor, 6)) << "a recipe has seven levels";
    for (int row = 1; const FoodUpgradeInfo* level = catalogue.getFoodUpgradeInfo(floor, row); ++row) {
      EXPECT_GT(level->sec, catalogue.getFoodUpgradeInfo(floor, row - 1)->sec) << row;
    }
    // Height and width are added because an expansion may lengthen one side only: 8 by 8, 9 by 8
    // and 9 by 9 give 16, 17 and 18.
    expectRising(
        catalogue.expansions(floor), [](const ExpandInfo& size) { return size.h + size.v; }, "sizes");
    expectRising(catalogue.expansions(floor), &ExpandInfo::gold, "prices of sizes");
  }
  // Each level of the storage has a look, and the restaurant's last three open its skins.
  const engine::Ref<FoodStorageManager> storage = engine::make<FoodStorageManager>();
  storage->Init();
  // Pairs of a floor and its number of levels. Floor 0 must have levels 0 to 22 and floor 1 levels
  // 0 to 19, so asking for level 23 or 20 has to give null. Whoever adds a level must change the
  // number here as well.
  for (const auto& [floor, levels] : {std::pair(0, 23), std::pair(1, 20)}) {
    EXPECT_FALSE(storage->getFoodStorageUpgradeInfo(levels, floor)) << "floor " << floor;
    for (int i = 1; i < levels; ++i) {
      const FoodStorageUpgradeInfo* level = storage->getFoodStorageUpgradeInfo(i, floor);
      // Fatal, because the row is dereferenced below and again as the last one in the next pass.
      ASSERT_TRUE(level) << "floor " << floor << ", storage level " << i;
      const FoodStorageUpgradeInfo& last = *storage->getFoodStorageUpgradeInfo(i - 1, floor);
      EXPECT_GT(level->slot, last.slot) << i;
      EXPECT_GT(level->capacity, last.capacity) << i;
      EXPECT_GT(level->gold, last.gold) << i;
      EXPECT_GT(level->sp, last.sp) << i;
    }
  }
  // Starts at 1 so that there is a grade before it to compare with. A grade's number is also its
  // index.
  for (int i = 1; const GradeInfo* grade = catalogue.getGradeInfo(i); ++i) {
    EXPECT_EQ(grade->grade, i);
    EXPECT_GT(grade->score, catalogue.getGradeInfo(i - 1)->score) << grade->name2;
  }
  for (const int kind : {KIND_CHEF, KIND_CASHIER, KIND_SERVER, KIND_MANAGER}) {
    // Without its first row a table would skip the loop below and pass unseen.
    EXPECT_TRUE(catalogue.getCharacterUpgradeInfo(1, kind, 0));
    for (int floor = 0; floor < 2; ++floor) {
      for (int i = 1; const UpgradeInfo* level = catalogue.getCharacterUpgradeInfo(floor, kind, i); ++i) {
        const UpgradeInfo& last = *catalogue.getCharacterUpgradeInfo(floor, kind, i - 1);
        // A level may be paid in gold or in diamonds; the two numbers are added as they stand,
        // without conversion.
        EXPECT_GT(level->gold + level->diamond, last.gold + last.diamond)
            << "staff " << kind << ", level " << i;
        EXPECT_GT(level->sp, last.sp) << "staff " << kind << ", level " << i;
      }
    }
  }
}

// So the shop can say what newcomers bring.
TEST_F(CatalogueDataTest, StaffAndPetsHaveTheReputationOfTheirFirstLevel) {
  // Every item of the kind must agree with the first row of the training table, so a change in
  // that row has to be repeated in the item files.
  const auto expectSp = [this](int floor, DecoKind kind, int sp) {
    for (const auto& item : catalogue.items(floor, kind))
      EXPECT_EQ(item->values.sp, sp) << item->values.name2 << " on floor " << floor;
  };
  for (int floor = 0; floor < 2; ++floor) {
    expectSp(floor, OVEN, catalogue.getCharacterUpgradeInfo(floor, KIND_CHEF, 0)->sp);
    expectSp(floor, CASHIER, catalogue.getCharacterUpgradeInfo(floor, KIND_CASHIER, 0)->sp);
  }
  expectSp(0, SERVER, catalogue.getCharacterUpgradeInfo(0, KIND_SERVER, 0)->sp);
  expectSp(0, PET_HOUSE, catalogue.petLevels().front().sp);
}

// A grade's price is the way from what the piece is worth now.
TEST_F(CatalogueDataTest, EveryPieceCanBeRaised) {
  eachItem([&](const ItemInfo& item) {
    // These are the kinds whose price is held against the table of grades; the others are passed
    // over.
    const bool hasGrades = item.kind.group == 1 || item.kind == FOOD_TABLE || item.kind == CLEANER ||
                           item.kind == TOGO_TABLE || item.kind == FENCE ||
                           (item.floor == 1 && item.kind.group == 2);
    if (!hasGrades) return;
    // The next grade is found in row stars - 1: a piece with 1 star is compared with row 0, and
    // one with 6 stars with row 5, the last. With 7 there would be no further grade, and the table
    // would hand out its last row again.
    const int stars = item.getUpgradeLevel();
    EXPECT_LE(stars, 6) << item.values.name2 << " has the reputation of the last grade";
    // The dearest of the three prices counts, each turned into gold. APieceIsWorthItsPrice adds
    // them up instead.
    const int worth = std::max({item.values.gold, rules::goldFor({rules::VIRORU, item.values.cash}),
                                rules::goldFor({rules::DIAMOND, item.values.diamond})});
    EXPECT_GT(catalogue.getDecoUpgradeInfo(item.kind, stars - 1).gold, worth)
        << item.values.name2 << " is worth more than its next grade";
  });
}

// Whoever chooses one by its card gets that one.
TEST_F(CatalogueDataTest, EveryPieceHasItsOwnNameAndLook) {
  // The look is made of the contents of the picture files, not of their names, so a copied picture
  // under a new name is still found out. From a layout only the pictures it names are taken, in
  // their order; two layouts that merely arrange the same pictures differently count as alike.
  const auto lookOf = [this](const ItemValues& values) {
    std::string look = host.files().read(values.res);
    for (const char* part : {"_a.png", "_b.png"}) look += host.files().read(values.res + part);  // of fences
    static const std::regex picture("[^ ]+[.]png");
    // An empty name is kept away from the cut, where size() - 4 would wrap around to a huge
    // number.
    const std::string layout =
        values.ccbi.empty() ? ""
                            : host.files().read(values.ccbi.substr(0, values.ccbi.size() - 4) + "layout");
    for (std::sregex_iterator found(layout.begin(), layout.end(), picture), end; found != end; ++found)
      look += host.files().read(found->str());
    return look;
  };
  // Both names of every piece go into one map, across all kinds and floors. A piece whose two
  // names are equal fails as well, since the second finds the first already there.
  std::map<std::string, std::string> names;
  std::map<std::tuple<int, int, std::string>, std::string> looks;
  eachItem([&](const ItemInfo& item) {
    const ItemValues& values = item.values;
    for (const std::string& name : {values.name, values.name2})
      EXPECT_TRUE(names.emplace(name, values.name2).second)
          << values.name2 << " is called as " << names[name];
    const std::string look = lookOf(values);
    if (look.empty()) return;  // people have a figure
    // The kind is part of the key, so a chair may look like a table, but the floor is not: pieces
    // of one kind must differ across both floors. On a clash emplace() keeps the earlier entry,
    // and the message names it.
    const auto [same, isNew] =
        looks.emplace(std::tuple(item.kind.group, item.kind.category, look), values.name2);
    EXPECT_TRUE(isNew) << values.name2 << " looks like " << same->second;
  });
}

// The dearer, the better, and nothing is a bargain.
TEST_F(CatalogueDataTest, APieceIsWorthItsPrice) {
  eachItem([&](const ItemInfo& item) {
    const ItemValues& values = item.values;
    const int price = values.gold + rules::goldFor({rules::VIRORU, values.cash}) +
                      rules::goldFor({rules::DIAMOND, values.diamond});
    const bool isPiece =
        item.kind.group > 0 || item.kind == FOOD_TABLE || item.kind == CLEANER || item.kind == TOGO_TABLE;
    // Free pieces have no price to judge, and the kinds of group 0 not listed above follow other
    // rules.
    if (price == 0 || !isPiece) return;
    const bool hasOtherUse = item.kind == SOCIAL_OVEN || (item.kind == DOOR && item.floor == 0);
    // The price grows with the square of the reputation. A piece that brings 50 should cost 2 * 50
    // * 50 = 5000, and anything from 3750 to 6250 passes. Where a piece has another use its own
    // price is taken as fair, so for it only the experience below is really tested.
    const double fair = hasOtherUse ? price : 2.0 * values.sp * values.sp;
    EXPECT_NEAR(price, fair, 0.25 * fair) << values.name2 << " brings " << values.sp;
    // For a price of 5000 the experience should be 50, give or take 2 + 6.67. This is the loaded
    // value, which is twice the number in the file, as CatalogueTest shows.
    EXPECT_NEAR(values.exp, price / 100.0, 2 + price / 750.0) << values.name2;
  });
  // What costs more is for those who have come further, or almost as far.
  for (int kind = 0; kind < DECO_GROUPS * DECO_CATEGORIES; ++kind) {
    // The map sorts by price, whatever the order in the file. Of two pieces at the same price only
    // the later one is kept.
    std::map<int, std::pair<int, std::string>> byPrice;
    for (const auto& item : catalogue.items(0, {kind / DECO_CATEGORIES, kind % DECO_CATEGORIES})) {
      const ItemValues& values = item->values;
      if (!values.theme && !values.event && values.gold > 0)
        byPrice[values.gold] = {values.level, values.name2};
    }
    // exchange() hands over the level of the next cheaper piece and stores this one's for the next
    // pass. A step down of up to 3 levels is allowed: after level 10, a dearer piece at level 7
    // passes and one at level 6 fails.
    for (int last = 0; const auto& [price, piece] : byPrice)
      EXPECT_GE(piece.first + 3, std::exchange(last, piece.first)) << piece.second;
  }
}

TEST_F(CatalogueDataTest, TheShopHasSomethingNewAtEachLevel) {
  std::set<int> levels;
  std::map<int, std::set<int>> themes;
  eachItem([&](const ItemInfo& item) {
    const ItemValues& values = item.values;
    const bool hasPrice = values.gold + values.cash + values.diamond > 0;
    EXPECT_FALSE(values.special && hasPrice) << values.name2 << " comes from events only";
    if (values.theme) {
      EXPECT_EQ(values.special != 0, values.theme == EVENT_THEME) << values.name2;
      // A set of kinds, so two chairs in one theme count once and the theme needs eight different
      // kinds.
      themes[values.theme].insert(item.kind.group * DECO_CATEGORIES + item.kind.category);
    }
    if (hasPrice && !values.event && item.floor == 0) levels.insert(values.level);
  });
  // This has to come before the sizes and recipes are added below: up to level 30 the pieces alone
  // must offer something at each level, while later on a size or a recipe will do, and only at
  // every fifth level.
  for (int level = 1; level <= 30; ++level) EXPECT_TRUE(levels.contains(level)) << level;
  for (const ExpandInfo& size : catalogue.expansions(0)) levels.insert(size.level);
  for (int place = 0; place < rules::RECIPES_OF_SET; ++place) levels.insert(rules::levelFor({0, place}));
  for (int level = 35; level < 100; level += 5) EXPECT_TRUE(levels.contains(level)) << level;
  for (int theme = 1; theme < EVENT_THEME; ++theme) {
    // A theme without any piece gets an empty set from operator[] and fails with 0.
    EXPECT_EQ(themes[theme].size(), 8U) << "theme " << theme << " is a room of eight pieces";
  }
}

TEST_F(CatalogueDataTest, SideDishesGrowIntoTheirNextGrade) {
  for (int category = 0; category < SIDE_DISH_CATEGORIES; ++category) {
    for (int subCategory = 0; subCategory < SIDE_DISH_SUB_CATEGORIES; ++subCategory) {
      const auto& dishes = catalogue.foodDecos(category, subCategory);
      for (std::size_t i = 0; i < dishes.size(); ++i) {
        const FoodDecoItemInfo& dish = *dishes[i];
        // The next grade is looked up by id within the same category and subcategory.
        const FoodDecoItemInfo* next = catalogue.getFoodDecoInfoById(category, subCategory, dish.next);
        // A dish without a next one must have grade 2, since the missing grade is taken as 3. Any
        // other dish must lead exactly one grade up.
        EXPECT_EQ(next ? next->grade : 3, dish.grade + 1) << dish.name2;
        // Prizes are drawn from the first third of a list, so the plain dishes must stand there
        // and nowhere else. Of 9 dishes, places 0 to 2 have grade 0 and places 3 to 8 a higher
        // one.
        EXPECT_EQ(i < dishes.size() / 3, dish.grade == 0) << dish.name2 << ": prizes are the first third";
      }
    }
  }
}

TEST_F(CatalogueDataTest, EveryNamedFileIsThere) {
  eachItem([this](const ItemInfo& item) {
    const ItemValues& values = item.values;
    EXPECT_FALSE(values.name.empty() || values.name2.empty()) << item.itemId;
    if (!values.ccbi.empty()) expectLayout(values.ccbi);
    if (values.res.empty()) return;
    // For a fence the data holds only the beginning of the name, and its three parts complete it.
    // The return ends the visit of this piece, not the test.
    if (item.kind == FENCE) {
      for (const char* part : {"_a.png", "_b.png", "_c.png"}) expectPicture(values.res + part);
      return;
    }
    expectPicture(values.res);
    if (item.kind != WALL && item.kind != OUTER_WALL) return;
    // Here the name comes with its ending, which is cut off before the parts are added: "wall.png"
    // leads to "wall_d.png", "wall_e.png" and "wall_f.png".
    const std::string stem = values.res.substr(0, values.res.size() - 4);
    for (const char* part : {"_d.png", "_e.png", "_f.png"}) expectPicture(stem + part);
  });
  for (int i = 0; const WhaleInfo* whale = catalogue.getWhaleInfo(i); ++i) expectLayout(whale->ccbi);
  for (int category = 0; category < 5; ++category) {
    for (int i = 0; const IngredientInfo* ingredient = catalogue.getIngredientInfo(category, i); ++i) {
      expectPicture(ingredient->file);
    }
  }
  for (int list = 0; list < SIDE_DISH_CATEGORIES * SIDE_DISH_SUB_CATEGORIES; ++list) {
    for (const auto& dish :
         catalogue.foodDecos(list / SIDE_DISH_SUB_CATEGORIES, list % SIDE_DISH_SUB_CATEGORIES)) {
      expectPicture(dish->largePicture);
      expectPicture(dish->smallPicture);
    }
  }
}

}  // namespace
