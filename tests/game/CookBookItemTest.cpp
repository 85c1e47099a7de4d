/*
 * Draws single recipe cells of the cook book and checks their texts, locks and gauge, and what a
 * tap on them does. The inner Book stands in for the real page: a cell reports a chosen recipe or
 * a locked one to it, and the tests read what it has noted. Recipes are changed in place and a
 * cell is drawn afterwards, since show() builds it from the recipe's present state. The marks for
 * orders are tested on a sprite of their own.
 */
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/CookBookItemInfo.h"
#include "deco/OvenDeco.h"
#include "engine/node/Label.h"
#include "engine/node/Sprite.h"
#include "foodStorage/FoodStorageManager.h"
#include "tests/game/GameFixture.h"
#include "tutorial/TutorialManager.h"

namespace {

// The first chef's recipes, one cell at a time.
class CookBookItemTest : public GameTest {
 protected:
  class Book : public QtLayer, public ICookBook {
   public:
    const FoodInfo* getSelectedFood() const override { return selected; }
    void foodSelected(FoodInfo* food) override { selected = food; }
    void setItemInfo(CookBookItemInfo*) override {}
    void showFoodHelp(FoodInfo*, RecipeLocks locks) override { explained = locks; }

    engine::Ref<FoodInfo> selected;
    RecipeLocks explained;
  };

  CookBookItemTest() {
    game->foodStorageManager = engine::make<FoodStorageManager>();
    chef->setId(0);
    scene->addChild(book);
  }

  // Gives the recipe of the cook book itself and not a copy, so a changed count is still there
  // when show() draws the next cell.
  FoodInfo& recipe(int id) { return *game->userManager->cookBookInfoManager->getFoodInfoById(0, id, 0); }
  // The old cell goes first, so that a search by name can't find a label or lock of the recipe
  // shown before.
  void show(int id) {
    book->removeAllChildren();
    auto* cell = engine::make<CookBookItemInfo>();
    cell->drawFoodInfo(book, &recipe(id), chef);
    book->addChild(cell);
    step();
  }
  std::string reason() {
    const auto* label = find<engine::Label>("labelDescription");
    return label ? label->text() : "";
  }

  engine::Ref<Book> book = engine::create<Book>();
  engine::Ref<ChefInfo> chef = engine::make<ChefInfo>();
  UserInfo& player = *game->userManager->userInfo;
  engine::Ref<Restaurant> kitchen =
      engine::make<Restaurant>(&player, game->userManager->cookBookInfoManager, true);
};

TEST_F(CookBookItemTest, ALockedRecipeSaysWhatIsMissing) {
  show(2);
  EXPECT_EQ(reason(), "Unlocks at\nchef level 2.");
  tap("btnBack");
  EXPECT_TRUE(book->explained.level && !book->selected);

  // Three pieces are there and seven are missing, so this recipe takes ten.
  player.coupon[0] = 3;
  show(rules::LEGEND_RECIPE);
  EXPECT_EQ(reason(), "You need 7 more\nWhite recipe pieces.");
  EXPECT_TRUE(find("layerCouponLock") && !find("layerLock") && !find("layerTimer"));

  show(8);
  EXPECT_EQ(reason(), "You need\n48 more stars.");
}

TEST_F(CookBookItemTest, TheGaugeLeadsToTheNextStar) {
  // The shares are of the full width of the picture. Five cookings are half of the ten that the
  // next star takes; 300 are beyond the last star, so the gauge is full and the master's mark
  // appears.
  const struct {
    int cookings;
    float share;
  } cases[] = {{-1, 0}, {0, 0}, {5, 0.5F}, {300, 1}};
  for (const auto& one : cases) {
    recipe(0).cookingCnt = one.cookings;
    // The grade follows from the count, so it has to be set again before the cell is drawn.
    recipe(0).setGrade();
    show(0);
    const auto* gauge = find<engine::Sprite>("sprGauge");
    EXPECT_EQ(gauge->size().width, one.share * gauge->picture().texture->size().width) << one.cookings;
    EXPECT_EQ(find("sprMaster") != nullptr, one.cookings == 300);
  }
}

// The cook book stays open while a vehicle arrives and leaves.
TEST_F(CookBookItemTest, AMarkComesAndGoesWithTheOrder) {
  auto* mark = engine::create<engine::Sprite>("cooking/boat_1.png");
  mark->setVisible(false);  // as in the layout
  book->addChild(mark);
  OrderMarks marks;
  // One mark goes through the whole series. From 12 to 7 it must lose a digit, so old digits may
  // not stay behind, and the last 0 must hide it again.
  for (const auto& [portions, digits] : {std::pair{0, 0}, {12, 2}, {7, 1}, {0, 0}}) {
    marks.draw(mark, portions);
    EXPECT_EQ(mark->isVisible(), portions > 0);
    if (portions > 0) {
      EXPECT_EQ(mark->children().size(), digits);
    }
  }
}

TEST_F(CookBookItemTest, ATapChoosesAndAScrollDoesNot) {
  show(1);
  const engine::Vec2 finger = find("btnBack")->toScreen({100, 100});
  host.input().fingerDown(0, finger);
  // The finger goes down and up on the same cell, but the nine units between make it a scroll.
  host.input().fingerMoved(0, {finger.x + 9, finger.y});
  host.input().fingerUp(0, {finger.x + 9, finger.y});
  step();
  EXPECT_FALSE(book->selected);
  teach(rules::COOK_FIRST_DISH);  // is about another recipe
  tap("btnBack");
  EXPECT_FALSE(book->selected);
  tap("btnConfirm");  // it says why
  // Ends the tutorial. The same tap that had just been refused must now choose the recipe.
  game->tutorialManager->step = -1;
  tap("btnBack");
  EXPECT_EQ(book->selected, &recipe(1));
}

}  // namespace
