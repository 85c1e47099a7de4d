/*
 * Checks that the cafe's ingredients, levels, food and money are the same after a restart.
 * openCafe prepares the player's record, a script plays, and kept() takes a picture of the state
 * that is compared with the one after the next start. The second test also lets time pass, so that
 * a dessert is baked, served and partly sold between the pictures.
 */
#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "cipher/Base64.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "foodStore/FoodStore.h"
#include "pantry/PantryManager.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

class FoodStorePlayTest : public PlayTest, public testing::WithParamInterface<const char*> {
 protected:
  // The stair is repaired, and some parts are there.
  void openCafe() {
    // Ends the game before the record is changed, so that the running game can't save over it. No
    // game runs afterwards, and the caller has to start one.
    startGame(GetParam());
    playFile("new_player.play");
    endGame();
    changeRecord(playersFile(), 1,
                 {{"level", "100"},
                  {"gold", "2000000"},
                  {"cash", "500"},
                  {"upgradeInfo",
                   cipher::base64_encode("<upgradeInfo><upgrade><category>20</category><itemId>0</itemId>"
                                         "<upgradeLevel>1</upgradeLevel></upgrade></upgradeInfo>")}});
  }

  // The default comparison covers every field, so one that is added here is checked in all tests
  // at once.
  struct Kept {
    int flour, milk, pantryLevel, shelfLevel, parts;
    std::string gold, cash, exp;

    bool operator==(const Kept&) const = default;
  };
  // Reads the live game, so the upper floor has to be there: after a start, wait for btnStair
  // first.
  Kept kept() const {
    const PantryManager& pantry = *m_kelpmoor->pantryManager;
    return {pantry.getIngredientCnt(0, 0),
            pantry.getIngredientCnt(1, 0),
            ownFloor(1)->pantry->upgradeLevel,
            ownFloor()->thing<FoodStore>()->getShelfInfo(0)->upgradeLevel,
            m_kelpmoor->cafeManager->foodStoreItem[0],
            state("gold"),
            state("cash"),
            state("exp")};
  }
};

TEST_P(FoodStorePlayTest, IngredientsAndLevelsAreThereAfterARestart) {
  openCafe();
  startGame(GetParam());
  playFile("ingredients.play");
  const Kept before = kept();
  EXPECT_EQ(before.flour, 1) << "of three, two were thrown away";
  EXPECT_EQ(before.milk, 1);
  EXPECT_EQ(before.pantryLevel, 1);
  EXPECT_EQ(before.shelfLevel, 1);

  startGame(GetParam());
  play("wait btnStair 20");
  EXPECT_EQ(kept(), before);
}

TEST_P(FoodStorePlayTest, ADessertIsBakedFromWhatItsBookBuys) {
  constexpr double bakes = 600;
  openCafe();
  startGame(GetParam());
  playFile("bake.play");
  const OvenDeco& oven = *ownFloor(1)->ovenList[0];
  ASSERT_EQ(oven.cookings.size(), 1U);
  EXPECT_EQ(m_kelpmoor->pantryManager->getIngredientCnt(), 0);
  const Kept baking = kept();

  // Moves the clock on by the 600 seconds of baking; the state has to stay as it was until the
  // dessert is served.
  now = host->clock().now() + bakes;
  startGame(GetParam());
  play("wait btnStair 20");
  EXPECT_EQ(kept(), baking);
  playFile("serve.play");
  const Kept served = kept();
  const FoodInfo* left = ownFloor(1)->foodTableList[0]->food;
  ASSERT_TRUE(left);
  EXPECT_EQ(left->quantity, 60) << "of twenty, ten were sold meanwhile";
  EXPECT_TRUE(ownFloor(1)->ovenList[0]->cookings.empty());

  startGame(GetParam());
  play("wait btnStair 20");
  EXPECT_EQ(kept(), served);
  // Looks the food up anew, because left points into the game before this restart.
  EXPECT_EQ(ownFloor(1)->foodTableList[0]->food->quantity, 60);
}

INSTANTIATE_TEST_SUITE_P(Languages, FoodStorePlayTest, testing::Values("en", "ko"));

}  // namespace
