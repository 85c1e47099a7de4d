/*
 * Checks that what a player has just done survives two minutes away, whether the window was
 * minimised or the machine slept. begin() prepares a game, each test makes one change, and
 * goAwayForTwoMinutes() waits for earnings, lets the time pass and waits for the report. Then the
 * same value is read again from the running game. The last test is about saving: a piece of
 * furniture in the hand must not be stored on top of another.
 */
#include "Kelpmoor.h"
#include "character/chef/UpgradeChef.h"
#include "cipher/Base64.h"
#include "common/Option.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/CashierDeco.h"
#include "deco/Furnishing.h"
#include "deco/OvenDeco.h"
#include "deco/TableInfo.h"
#include "foodStore/FoodStore.h"
#include "pantry/PantryManager.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopLayer.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

// Minimised goes through the script's own command, asleep is a bare jump of the clock between two
// frames.
enum Absence { MINIMISED, ASLEEP };

// What the player has just done is there when they come back, although a guest had paid before.
class PauseTest : public PlayTest, public testing::WithParamInterface<Absence> {
 protected:
  // The record can only be changed once a newcomer has played, and it is changed while the game is
  // closed, so the second start reads it. Without riches the game is restarted all the same.
  void begin(const std::map<std::string, std::string>& riches = {}) {
    startGame();
    playFile("new_player.play");
    leave();
    if (!riches.empty()) changeRecord(playersFile(), 1, riches);
    startGame();
    play("wait btnMain 20\nframes 20");
  }
  void goAwayForTwoMinutes() {
    // The absence has to begin with gold that a guest has paid, otherwise the case under test
    // doesn't arise. The loop gives up after 6000 frames and the assertion then says so.
    for (int second = 0; second < 300 && player().getEarnGold() < 1; ++second) play("frames 20");
    ASSERT_GE(player().getEarnGold(), 1);
    if (GetParam() == MINIMISED) {
      play("away 120");
    } else {
      host->clock().advance(120);
    }
    play("wait labelTips 20");  // of the report
  }
};

// The level, gold and upgrade for the tests that buy ingredients. The upgrades are stored as
// base64 of their XML.
const std::map<std::string, std::string> OPEN_CAFE{
    {"level", "100"},
    {"gold", "2000000"},
    {"upgradeInfo", cipher::base64_encode("<upgradeInfo><upgrade><category>20</category><itemId>0</itemId>"
                                          "<upgradeLevel>1</upgradeLevel></upgrade></upgradeInfo>")}};
constexpr const char* OPEN_STORE = "pinch 540 428 500 100\nframes 3\ntap 954 350\nwait btnGold";

TEST_P(PauseTest, IngredientsStay) {
  begin(OPEN_CAFE);
  play(OPEN_STORE);
  play("press btnGold#1\npress btnGold#1\npress btnGold#1");
  // Three purchases, three units: this makes sure that they went through before the absence
  // begins.
  ASSERT_EQ(m_kelpmoor->pantryManager->getIngredientCnt(0, 0), 3);
  goAwayForTwoMinutes();
  EXPECT_EQ(m_kelpmoor->pantryManager->getIngredientCnt(0, 0), 3);
}

TEST_P(PauseTest, IngredientsStayWhileAReportIsOut) {
  begin(OPEN_CAFE);
  play(OPEN_STORE);
  play("press btnGold#1\npress btnGold#1\npress btnGold#1");
  // Set after the purchases and before leaving, so the whole absence falls into the time of
  // waiting.
  m_kelpmoor->m_bLock = true;  // as while the server thinks about the last one
  goAwayForTwoMinutes();
  EXPECT_EQ(m_kelpmoor->pantryManager->getIngredientCnt(0, 0), 3);
}

TEST_P(PauseTest, ASideDishStays) {
  begin();
  play(R"(
      wait btnBalloon01 20
      press balloon01Clicked
      wait btnCook
      frames 10
      press btnDeco
      wait btnStorage
      press btnDeco
      wait btnShelf3
      press btnShelf3
      frames 3
      press btnBack#1
      wait btnCheck
      press btnCheck
      press btnConfirm)");
  goAwayForTwoMinutes();
  // Asked for only after the return, so it is the recipe as the game knows it then. Exactly one
  // side dish means it was neither lost nor added twice.
  const FoodInfo* ramen = m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(0, 0, 0);
  EXPECT_EQ(ramen->sideDishes.size(), 1U);
}

TEST_P(PauseTest, SettingsStay) {
  begin();
  // The button turns the setting over, so the test has to know that it was on before.
  ASSERT_EQ(m_kelpmoor->option->friendRequest, 1);
  play("press btnLevel\nframes 10\npress btnSettings\nframes 5\npress btnFriendRequest\nframes 5");
  ASSERT_EQ(m_kelpmoor->option->friendRequest, 0);
  goAwayForTwoMinutes();
  EXPECT_EQ(m_kelpmoor->option->friendRequest, 0);
}

TEST_P(PauseTest, ANameStays) {
  begin();
  // Fetches the chef anew each time instead of keeping one from before the absence, which might
  // have been replaced by then.
  const auto chef = [] { return m_kelpmoor->myShop->ovenList[0]->chef; };
  const std::string before = chef()->getName();
  openPopup<UpgradeChef>(chef().get());
  // Nothing confirms the name: the window is still open with the typed text when the absence
  // begins, and the addition has to be kept all the same.
  play("frames 10\ntap 296 614\ntype \" 2\"\nframes 5");
  goAwayForTwoMinutes();
  EXPECT_EQ(chef()->getName(), before + " 2");
}

// The names end up in those of the tests, so each way of being away can be run by itself.
INSTANTIATE_TEST_SUITE_P(Absences, PauseTest, testing::Values(MINIMISED, ASLEEP),
                         [](const auto& test) { return test.param == MINIMISED ? "Minimised" : "Asleep"; });

// Furniture that the player holds over the till is saved where it came from, and stays in the hand.
TEST_F(PlayTest, APieceInTheHandIsNotSavedInsideAnotherOne) {
  startGame();
  playFile("new_player.play");
  play("wait btnMain 20\nframes 20");
  // Gives the point to tap for a piece, as "x y" on the screen. It is worked out from the tile at
  // each call, because a dragged piece has moved.
  const auto at = [](const ItemInfo& item) {
    const Shop& floor = *ownFloor();
    const engine::Vec2 place = floor.shopLayer()->toScreen(floor.getTileXY(item.tileX, item.tileY) +
                                                           engine::Vec2{Shop::TILE_WIDTH, 0});
    return std::to_string(place.x) + " " + std::to_string(place.y);
  };
  // A function and not a pointer, since the table is asked for again after the restart.
  const auto table = [] { return ownFloor()->tableList.front().get(); };
  ASSERT_TRUE(ownRestaurant()->enter<Furnishing>());
  play("frames 5");
  // Both tiles are noted before the drag: the till's is where the table is held, the other is
  // where it must be saved.
  const Tile before = table()->getTile();
  const Tile till = ownFloor()->cashierList.front()->getTile();
  play("tap " + at(*table()) + "\nframes 5");
  play("drag " + at(*table()) + " " + at(*ownFloor()->cashierList.front()) + " 10");
  ASSERT_EQ(table()->getTile(), till);
  // Going away makes the game save while the piece hangs over the till. The player's view must not
  // change by it.
  play("away 10\nframes 5");
  EXPECT_EQ(table()->getTile(), till) << "it is still in the hand";
  // Only a new start shows what was saved, and there the table stands where it was before the
  // drag.
  startGame();
  play("wait btnMain 20\nframes 20");
  EXPECT_EQ(table()->getTile(), before);
}

}  // namespace
