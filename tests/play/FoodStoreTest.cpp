#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "cipher/Base64.h"
#include "deco/FloorAcc.h"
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

  struct Kept {
    int flour, milk, pantryLevel, shelfLevel, parts;
    std::string gold, cash, exp;

    bool operator==(const Kept&) const = default;
  };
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

INSTANTIATE_TEST_SUITE_P(Languages, FoodStorePlayTest, testing::Values("en", "ko"));

}  // namespace
