/*
 * Follows the cafe from the repaired stair to its first served dessert. Each stage plays a script
 * and then starts the game again, with the clock moved on where something has to get ready. What
 * was there before a start is compared as text with what is there afterwards, so that anything
 * unsaved shows up.
 */
#include "Kelpmoor.h"
#include "cafe/Cafe.h"
#include "cipher/Base64.h"
#include "cookbook/FoodInfo.h"
#include "deco/FoodTable.h"
#include "pantry/PantryManager.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

class CafePlayTest : public PlayTest, public testing::WithParamInterface<const char*> {
 protected:
  std::string value(const std::string& name) const {
    // Read from the server's store and not from the running game, so it shows what has been saved.
    return server::Store(playersFile()).load(player().userId).text(name);
  }

  // Somebody who has seen all of the first floor.
  void growUp() {
    std::string layout = cipher::base64_decode(value("decoInfo"));
    const std::string small = R"(h="8" v="8")";
    // The layout must contain this size exactly as written, or replace throws. The floor grows
    // from 8 x 8 to 13 x 13 tiles, along with the sizeIndex set below.
    layout.replace(layout.find(small), small.size(), R"(h="13" v="13")");
    changeRecord(playersFile(), player().userId,
                 {{"level", "100"},
                  {"gold", "26000000"},
                  {"sizeIndex", "26"},
                  {"decoInfo", cipher::base64_encode(layout)}});
  }
};

TEST_P(CafePlayTest, TheRepairedStairLeadsToAFurnishedFloor) {
  constexpr double threeDays = 3 * 86400;
  startGame(GetParam());
  playFile("new_player.play");
  growUp();
  startGame(GetParam());
  playFile("stair.play");

  // Between the two scripts 259,200 seconds pass on the game's clock, without a game that runs
  // meanwhile.
  now = host->clock().now() + threeDays;
  startGame(GetParam());
  playFile("cafe.play");
  ASSERT_TRUE(ownCafe());
  EXPECT_EQ(ownRestaurant()->shownFloor, 1);
  // Taken before the restart; a piece that was placed but not saved would be missing from the
  // second text.
  const std::string layout = m_kelpmoor->shopInfoManager->decoInfoToXml2(ownCafe());
  const std::string gold = state("gold");

  startGame(GetParam());
  play("wait btnStair 20\npress btnStair\nframes 20");
  ASSERT_TRUE(ownCafe());
  EXPECT_EQ(m_kelpmoor->shopInfoManager->decoInfoToXml2(ownCafe()), layout);
  EXPECT_EQ(state("gold"), gold);

  // What is missing for a mission is found downstairs.
  ASSERT_EQ(ownRestaurant()->shownFloor, 1);
  // The player stands upstairs, and the mission's button has to take them down to floor 0 by
  // itself.
  play("press btnMission\nframes 10\npress btnGo#2\nframes 10");
  EXPECT_EQ(ownRestaurant()->shownFloor, 0);

  // The first dessert: bought, baked, served, and there the next time.
  constexpr double bakes = 600;
  startGame(GetParam());
  playFile("bake.play");
  // The dessert bakes for ten minutes, which pass between two starts.
  now = host->clock().now() + bakes;
  startGame(GetParam());
  playFile("serve.play");
  // Food on the tables, the pantry, gold and experience as four texts, so that one comparison
  // covers them and a failure shows which one differs.
  const auto belongings = [this] {
    return std::vector{m_kelpmoor->shopInfoManager->foodInfoToXml2(ownCafe()),
                       m_kelpmoor->pantryManager->pantryInfoToXml2(), state("gold"), state("exp")};
  };
  const std::vector<std::string> served = belongings();
  EXPECT_GE(ownCafe()->foodTableList[0]->food->quantity, 50);
  startGame(GetParam());
  play("wait btnStair 20");
  EXPECT_EQ(belongings(), served);
}

INSTANTIATE_TEST_SUITE_P(Languages, CafePlayTest, testing::Values("en", "ko"));

}  // namespace
