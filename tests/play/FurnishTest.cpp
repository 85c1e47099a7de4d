/*
 * Furnishes a restaurant and checks that it comes back unchanged after a restart, then checks that
 * a second layout goes on selling while the game is off. Both tests write the player's record
 * directly to reach a state that would take long to play, and start the game again to load it.
 */
#include "Kelpmoor.h"
#include "deco/ChairInfo.h"
#include "deco/FoodTable.h"
#include "deco/TableInfo.h"
#include "shop/MyShop.h"
#include "shop/ShopInfoManager.h"
#include "shop/StorageManager.h"
#include "tests/play/Fixture.h"
#include "tests/server/LargeFloor.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

class FurnishPlayTest : public PlayTest, public testing::WithParamInterface<const char*> {
 protected:
  // All that the player sees and owns of it.
  struct Restaurant {
    std::string layout, storage, gold, exp;
    friend bool operator==(const Restaurant&, const Restaurant&) = default;
  };
  // Takes layout and storage as the XML that the game's own managers write, so a piece that moved,
  // turned up or went missing changes the text.
  Restaurant restaurant() const {
    return {m_kelpmoor->shopInfoManager->decoInfoToXml2(m_kelpmoor->myShop),
            m_kelpmoor->storageManager->storageInfoToXml2(), state("gold"), state("exp")};
  }
};

TEST_P(FurnishPlayTest, EverythingStandsAsItWasLeft) {
  startGame(GetParam());
  playFile("new_player.play");
  changeRecord(playersFile(), player().userId, {{"gold", "20000"}, {"level", "3"}});
  startGame(GetParam());
  playFile("furnish.play");
  const Restaurant left = restaurant();
  EXPECT_EQ(m_kelpmoor->myShop->sizeH, 9);

  startGame(GetParam());
  play("wait btnMain 20");
  EXPECT_EQ(restaurant().layout, left.layout);
  EXPECT_EQ(restaurant().storage, left.storage);
  EXPECT_EQ(restaurant().gold, left.gold);
}

INSTANTIATE_TEST_SUITE_P(Languages, FurnishPlayTest, testing::Values("en", "ko"));

using SecondLayoutTest = PlayTest;

TEST_F(SecondLayoutTest, SellsWhileThePlayerIsAway) {
  constexpr int portions = 300;
  startGame();
  playFile("new_player.play");
  endGame();
  changeRecord(playersFile(), 1, {{"decoInfo", largeFloor()}, {"sizeIndex", "24"}, {"cash", "700"}});
  startGame();
  playFile("second_layout.play");
  const double gold = std::stod(state("gold"));
  // The game has to be closed here, or it could save over the dish that is put into the record
  // next.
  endGame();
  const std::string dish = "<fi><o c='0' i='0' q='" + std::to_string(portions) + "' f='1'/></fi>";
  changeRecord(playersFile(), 1, {{"foodInfo", cipher::base64_encode(dish)}});

  // No host is left to ask for the time, so the hour is added to the last start.
  now += 3600;
  startGame();
  play("wait btnConfirm 20\npress btnConfirm\nframes 60");
  const MyShop& shop = *m_kelpmoor->myShop;
  EXPECT_EQ(shop.chairList.size(), 1U);
  ASSERT_EQ(shop.foodTableList.size(), 1U);
  // A table without food counts as 0 portions, as the whole dish may have been sold.
  EXPECT_LT(shop.foodTableList[0]->food ? shop.foodTableList[0]->food->quantity : 0, portions);
  EXPECT_GT(std::stod(state("gold")), gold);
}

}  // namespace
