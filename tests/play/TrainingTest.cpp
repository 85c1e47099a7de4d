/*
 * Trains a new player's first chef, lets him cook, dresses and renames the first waiter, and
 * checks that all this outlasts two more starts of the game, in Korean and in English.
 */
#include "Kelpmoor.h"
#include "character/server/ServerInfo.h"
#include "deco/OvenDeco.h"
#include "engine/skeleton/Skeleton.h"
#include "shop/MyShop.h"
#include "tests/play/Fixture.h"
#include "user/UserManager.h"

namespace {

// A new player's first chef and first waiter.
class TrainingTest : public PlayTest {
 protected:
  // Looked up at each call, so nothing is held over from one start of the game to the next.
  static OvenDeco& oven() { return *m_kelpmoor->myShop->ovenList[0]; }
  static ServerInfo& waiter() { return *m_kelpmoor->myShop->serverList[0]; }

  // With a finger, where they are now.
  void tapOn(const CharacterInfo& who) {
    // Taps on whichever of the two figures is shown, 40 above its origin, so it must be called
    // while the character is in sight.
    const Figure& shown = who.front.isVisible() ? who.front : who.back;
    const engine::Vec2 body = shown.skeleton->toScreen({0, 40});
    play("tap " + std::to_string(body.x) + " " + std::to_string(body.y) + "\nframes 8");
  }
};

TEST_F(TrainingTest, ATrainedChefCooksMoreAndAWaiterIsKnownByTheirHatAndName) {
  startGame("en");
  playFile("new_player.play");
  play("frames 10");

  tapOn(*oven().chef);
  play(R"(
    press btnGold
    press btnConfirm
    wait btnBook 2
    press btnBook
    expect "with a magic book?"
    press btnConfirm
    wait "to level 3?" 2
    press btnClose
    frames 5)");
  // The field counts from zero: it is 1 when the screen already offers the way to level 3.
  EXPECT_EQ(oven().chef->upgradeLevel, 1);

  play(R"(
    press balloon01Clicked
    frames 10
    press btnBackClicked#3
    press btnCook
    frames 10
    press btnClose
    frames 5)");
  // Has to stop the test when it fails, since the next line reads the first entry.
  ASSERT_EQ(oven().cookings.size(), 1U);
  const int dish = oven().cookings[0]->foodId;
  EXPECT_EQ(dish, 2);

  tapOn(waiter());
  play(R"(
    press btnSub4
    frames 3
    press btnBackClicked#2
    press btnCostumeBuy
    expect "It costs 1,500 Gold"
    press btnConfirm
    frames 10
    expect-not btnCostumeBuy
    tap 296 614
    type " 2세"
    press btnClose
    frames 10)");
  // A copy, to compare with after the game has started anew. What was typed went behind the name
  // that was there.
  const std::string name = waiter().getName();
  EXPECT_TRUE(name.ends_with(" 2세")) << name;

  now = host->clock().now();
  for (const char* language : {"ko", "en"}) {
    startGame(language);
    play("wait myShop 20");
    EXPECT_EQ(oven().chef->upgradeLevel, 1);
    EXPECT_FALSE(oven().chef->upgrading);
    ASSERT_EQ(oven().cookings.size(), 1U);
    EXPECT_EQ(oven().cookings[0]->foodId, dish);
    EXPECT_EQ(waiter().getName(), name);
    // Compares the whole costume: apart from acc, every part must still have its default.
    EXPECT_EQ(waiter().costume, Costume{.acc = 1});
    EXPECT_EQ(state("book"), "0");
  }
}

}  // namespace
