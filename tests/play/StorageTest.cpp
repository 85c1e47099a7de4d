/*
 * Plays the moving of cooked portions between ovens, food tables and food storage, and counts them
 * in the running game's own objects. The fixture prepares the restaurant and offers the three
 * counts. One test plays a fixed script in two languages; the other does random deeds while the
 * server refuses some requests, and balances the sum of the three counts around each deed. Both
 * start the game again at the end, so the counts must also outlive the game.
 */
#include <random>

#include "Kelpmoor.h"
#include "cipher/Base64.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "foodStorage/FoodStorageManager.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"

namespace {

// The restaurant has no chairs, so nobody eats: what was cooked is there until it is thrown away.
class StoragePlayTest : public PlayTest {
 protected:
  // Leaves the game ended, so the caller starts it, in its own language or after restarting the
  // server. The record is changed only between games.
  void openWithoutChairs() {
    startGame();
    playFile("new_player.play");
    endGame();
    changeRecord(
        playersFile(), 1,
        {{"gold", "900000"},
         {"decoInfo", cipher::base64_encode("<di h='8' v='8'><fc i='1' h='1' v='0' d='1'/>"
                                            "<ti i='0' h='0' v='4' d='2'/><ov i='0' h='3' v='1' d='3'/>"
                                            "<ov i='1' h='5' v='1' d='3'/><ca i='0' h='7' v='1' d='3'/>"
                                            "<ft i='0' h='7' v='3' d='0' f='1'/>"
                                            "<ft i='0' h='7' v='4' d='0' f='2'/></di>")}});
  }

  static int onTables() {
    int portions = 0;
    for (const auto& table : m_kelpmoor->myShop->foodTableList)
      portions += table->food ? table->food->quantity : 0;
    return portions;
  }
  // Slots are read from index 0 until the manager answers null, so no slot count is needed.
  static int stored() {
    int portions = 0;
    for (int i = 0; const FoodStorageInfo* slot = m_kelpmoor->foodStorageManager->getFoodStorageInfo(i, 0);
         ++i)
      portions += slot->count;
    return portions;
  }
  static int onOvens() {
    int portions = 0;
    for (const auto& oven : m_kelpmoor->myShop->ovenList)
      for (const auto& cooking : oven->cookings) portions += cooking->quantity;
    return portions;
  }
};

class StorageLanguagesTest : public StoragePlayTest, public testing::WithParamInterface<const char*> {};

TEST_P(StorageLanguagesTest, IsAsThePlayerLeftItAfterARestart) {
  openWithoutChairs();
  startGame(GetParam());
  play("wait btnGold 20\nframes 20");
  const int before = onTables();
  playFile("storage.play");
  EXPECT_EQ(onTables(), before + 12);
  // Of 30 stored portions, 12 turn up on the tables and 8 in neither count, so 10 remain.
  EXPECT_EQ(stored(), 30 - 12 - 8);
  EXPECT_EQ(m_kelpmoor->myShop->foodStorage->upgradeLevel, 1);

  startGame(GetParam());
  play("wait btnGold 20");
  EXPECT_EQ(onTables(), before + 12);
  EXPECT_EQ(stored(), 30 - 12 - 8);
  EXPECT_EQ(m_kelpmoor->myShop->foodStorage->upgradeLevel, 1);
}

INSTANTIATE_TEST_SUITE_P(Languages, StorageLanguagesTest, testing::Values("ko", "en"),
                         [](const auto& test) { return std::string(test.param); });

// A player who cooks and moves dishes about at random, while one request in ten is refused.
class TroubledStorageTest : public StoragePlayTest {
 protected:
  // A step that can't be played is an answer here, not a failure of the test, because random deeds
  // often meet a restaurant that doesn't allow them.
  bool can(const std::string& line) { return !tryToPlay(line); }
  int random(int least, int most) { return std::uniform_int_distribution(least, most)(m_random); }
  std::string any(std::initializer_list<const char*> lines) {
    return lines.begin()[random(0, static_cast<int>(lines.size()) - 1)];
  }

  // Whatever shows is closed, and what has ended begins again.
  void returnToRestaurant() {
    for (int i = 0; i < 100; ++i) {
      if (host->hasEnded()) {
        // The new game takes over the ended one's clock, so time doesn't jump back.
        now = host->clock().now();
        startGame();
      }
      const Restaurant* restaurant = ownRestaurant();
      const bool isOpen = restaurant && !m_kelpmoor->m_bExit && !restaurant->isBusy() &&
                          m_kelpmoor->openPopups().empty() && !m_kelpmoor->isSpinnerEnabled();
      if (isOpen && can("expect-not ttf\nexpect btnGold")) return;
      if (restaurant && restaurant->isBusy()) {
        // One round does one thing at most: the chain stops at the first button that could be
        // pressed, and the next round looks afresh.
        can("back");
      } else if (!can("press btnClose") && !can("press btnConfirm") && !can("press btnStart")) {
        can("tap 540 120");  // small popups go
      }
      if (!host->hasEnded()) can("frames 5");
    }
    // This only leaves the method, not the test, which is why the test's loops ask HasFailure().
    FAIL() << "the player is stuck";
  }

  // Answers how many portions are gone if the server agrees.
  int doSomething() {
    const std::string table = any({"tap 751 515", "tap 821 480"});
    // Of eleven values, 0 and 1 cook, 2 to 4 carry a finished dish to the storage or a table, 5
    // and 6 press btnFillup, 7 and 8 take portions out to a table, 9 and 10 throw some away.
    const int choice = random(0, 10);
    if (choice < 2) {
      can("press balloon01Clicked\nwait btnCook 2\npress btnCook\nframes 5\npress btnClose");
      return 0;
    }
    if (choice < 5) {
      can("press balloon02Clicked\nframes 5\npress btnLeft\nframes 5\n" +
          any({"tap 146 405", table.c_str()}));
      return 0;
    }
    if (!can("tap 146 405\nwait btnFillup 2")) return 0;
    if (choice < 7) {
      can("press btnFillup\nframes 5\npress " + any({"btnTop", "btnBottom"}));
      return 0;
    }
    const int portions = random(1, 9);
    const std::string slot = "press btnBack#" + std::to_string(random(1, 3)) +
                             "\nwait btnRemove 2\ntap 520 358\ntype \"" + std::to_string(portions) +
                             "\\n\"\n";
    if (choice < 9) {
      can(slot + "press btnConfirm\nframes 5\n" + table);
      return 0;
    }
    const int before = stored();
    can(slot + "press btnRemove\nframes 5");
    can("press btnConfirm");
    // An upper bound: with 9 typed and 4 stored it is 4, and if the deed was refused nothing may
    // be gone at all.
    return std::min(portions, before);
  }

 private:
  // The fixed seed gives the same draws in each run, so a failure can be repeated.
  std::mt19937 m_random{7};
};

TEST_F(TroubledStorageTest, NoPortionIsLostOrComesFromNowhere) {
  openWithoutChairs();
  // Logins have no part in it.
  std::vector<std::string> faults;
  for (const char* opcode : {"6042", "6016", "6023", "16022", "6018", "11100"})
    faults.push_back(std::string("refuse ") + opcode + " 7103 /10");
  restartServer(faults);
  startGame();
  returnToRestaurant();
  int cooked = 0;
  int thrownAway = 0;
  constexpr int minutes = 60;
  for (int minute = 0; minute < minutes && !HasFailure(); ++minute) {
    for (int i = 0; i < 5 && !HasFailure(); ++i) {
      const int cooking = onOvens();
      const int before = onTables() + stored() + cooking;
      const int gone = doSomething();
      returnToRestaurant();
      const int after = onTables() + stored() + onOvens();
      if (after == before) continue;
      // Moving keeps the sum, so a change has two causes. More on the ovens means a dish was
      // begun, which adds exactly 20 or 30 portions.
      if (onOvens() > cooking) {
        ++cooked;
        EXPECT_TRUE(after - before == 30 || after - before == 20) << after - before;
      } else {
        ++thrownAway;
        // Other deeds answer 0, so a move that turns 50 portions into 47 fails here with 3 > 0,
        // and a gain without cooking fails at the next check.
        EXPECT_LE(before - after, gone);
        EXPECT_GT(before, after);
      }
    }
    can("frames 1000");
    returnToRestaurant();
  }
  // Without these the test could pass with nearly all deeds refused.
  EXPECT_GE(cooked, 10);
  EXPECT_GE(thrownAway, 5);

  const int last = onTables() + stored() + onOvens();
  now = host->clock().now();
  restartServer({});
  startGame();
  play("wait btnGold 20");
  EXPECT_EQ(onTables() + stored() + onOvens(), last);
}

}  // namespace
