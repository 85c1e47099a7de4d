/*
 * Repairs the food bank, donates twice and restarts the game between the steps, so that each check
 * reads what was stored and not what was still in memory. Time passes through comeBack, which
 * moves the clock on and starts the game anew in the test's language.
 */
#include "cipher/Base64.h"
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/FoodInfo.h"
#include "foodBank/FoodBank.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

class FoodBankPlayTest : public PlayTest, public testing::WithParamInterface<const char*> {
 protected:
  static int ramen() {
    return m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(0, 0, 0)->getFoodCnt();
  }
  void comeBack(double later) {
    now = host->clock().now() + later;
    startGame(GetParam());
  }
  // Nobody eats meanwhile what isn't on a table.
  void donate(int times) {
    // The limit is 800 portions at the first donation and 800 - 100 = 700 at the second.
    const int before = 800 - 100 * (times - 1);
    playFile("foodbank.play");
    EXPECT_LE(ramen(), before);
    EXPECT_EQ(player().foodBankCnt[0], times);
  }
};

TEST_P(FoodBankPlayTest, IsRepairedAndTakesDishesEveryHour) {
  startGame(GetParam());
  playFile("new_player.play");
  changeRecord(playersFile(), player().userId,
               {{"level", "100"},
                {"gold", "12000000"},
                {"foodStorageInfo", cipher::base64_encode("<fi><o c='0' i='0' q='800'/></fi>")}});
  comeBack(0);
  play(
      "wait btnMain 20\nframes 30\ndrag 791 220 400 645 10\nframes 5\npress btnFoodBank\npress btnGold\n"
      "press btnConfirm\nwait btnBook\npress btnClose\nframes 5");

  // One second more than a day, after which the repair has to be done.
  comeBack(86'401);
  play("wait btnMain 20\nframes 60");
  ASSERT_EQ(ownFloor()->thing<FoodBank>()->upgradeLevel, 1);
  comeBack(1);
  donate(1);
  // It is closed right after a donation; the next one is made 3600 seconds later.
  EXPECT_FALSE(ownFloor()->thing<FoodBank>()->checkOpen());
  comeBack(3600);
  donate(2);
  const int level = player().level;
  const int exp = player().exp;
  comeBack(1);
  play("wait btnMain 20");
  EXPECT_EQ(std::pair(player().level, player().exp), std::pair(level, exp));
  EXPECT_EQ(player().foodBankCnt[0], 2);
}

INSTANTIATE_TEST_SUITE_P(Languages, FoodBankPlayTest, testing::Values("en", "ko"));

}  // namespace
