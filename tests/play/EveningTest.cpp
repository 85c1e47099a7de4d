/*
 * Plays whole evenings and compares what the player owns before and after a restart, with a slow
 * server and with one that refuses requests. Belongings holds the exact state for evenings without
 * refusals; the troubled one can't foresee each step and checks the total worth against the number
 * of dishes cooked. The drawn evenings look at the picture instead: Watcher takes the place of the
 * frame loop and checks each frame.
 */
#include "Kelpmoor.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/FoodTable.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Pictures.h"
#include "shop/MyShop.h"
#include "tests/play/Cook.h"
#include "tests/play/Fixture.h"
#include "user/UserManager.h"

namespace {

struct Evening {
  const char* name;
  const char* language;
  std::vector<std::string> faults;
};

void PrintTo(const Evening& evening, std::ostream* out) {
  *out << evening.name;
}

class EveningTest : public PlayTest {
 protected:
  // What the player would miss first.
  struct Belongings {
    double gold = 0;  // with what guests who have been served are about to pay
    std::string exp;
    int cookings = 0;  // of the first recipe
    std::vector<int> portions;

    // Compares each member exactly, and the portions table by table.
    friend bool operator==(const Belongings& a, const Belongings& b) = default;
    friend void PrintTo(const Belongings& all, std::ostream* out) {
      *out << all.gold << " gold, " << all.exp << " exp, " << all.cookings << " cooked, dishes:";
      for (int portions : all.portions) *out << " " << portions;
    }
  };
  Belongings belongings() const {
    Belongings all;
    all.gold = Cook::gold();
    all.exp = state("exp");
    all.cookings = m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(0, 0, 0)->cookingCnt;
    for (const auto& table : m_kelpmoor->myShop->foodTableList) {
      // An empty table counts as 0 and keeps its place, so that 30, 0, 12 isn't the same as 30,
      // 12.
      all.portions.push_back(table->food ? table->food->quantity : 0);
    }
    return all;
  }
};

class EveningsTest : public EveningTest, public testing::WithParamInterface<Evening> {};

TEST_P(EveningsTest, IsAllThereAfterTheProgramWasKilled) {
  restartServer(GetParam().faults);
  startGame(GetParam().language);
  playFile("evening.play");
  leave();
  // Read after leaving and before the next start, so it includes whatever changed until the very
  // end.
  const Belongings evening = belongings();
  EXPECT_GE(evening.gold, 19'700 + 10 * 20) << "at least ten guests have paid";
  EXPECT_EQ(evening.cookings, 1);

  startGame(GetParam().language);
  play("wait btnGold 20");
  EXPECT_EQ(belongings(), evening);
}

using TroubledEveningTest = EveningTest;

// One request in ten is refused.
TEST_F(TroubledEveningTest, NothingIsPaidTwiceAndNothingConfirmedIsLost) {
  startGame();
  playFile("new_player.play");
  play("frames 1");
  const double before = Cook::worth();

  restartServer({"refuse any 7103 /10"});
  // tryToPlay gives something that counts as false when the line holds, so its result is turned
  // round for Cook.
  const auto can = [this](const std::string& line) { return !tryToPlay(line); };
  // Each round either starts a game that has ended or takes one step. The second look at hasEnded
  // is needed because that step may have ended the game.
  for (int i = 0; i < 120; ++i) {
    host->hasEnded() ? startGame() : Cook(can).goOn();
    if (!host->hasEnded()) can("frames 100");
  }
  // Without faults from here on, so that the last start shows what the server has kept.
  restartServer({});
  startGame();
  play("wait btnGold 20");
  const int cooked = Cook::cookings();
  EXPECT_GE(cooked, 3) << "there always was a way on";
  // Each dish adds 30 * 32 - 300 = 660, so three dishes add 1980. Less means that something was
  // lost, and more than 5 percent above it that something was paid twice.
  const double expected = before + cooked * (Cook::PORTIONS * Cook::PRICE - Cook::COST);
  EXPECT_GE(Cook::worth(), expected);
  EXPECT_LE(Cook::worth(), expected * 1.05) << "tips come on top";
}

// Looks at each frame that was drawn in parts, and whether a whole one is the same.
class Watcher : public app::FrameLoop {
 public:
  using FrameLoop::FrameLoop;

 protected:
  // The frame has to be drawn before it can be compared. After a first failure the rest is
  // skipped, so one wrong frame doesn't bring a message for each that follows.
  void frame() override {
    FrameLoop::frame();
    const engine::Canvas* shown = host().canvas();
    if (HasFailure() || host().hasEnded() || !shown) return;
    EXPECT_TRUE(shown->pixels().data == host().picture()->pixels().data) << "frame " << host().frames();
  }

 private:
  // Watcher isn't a test itself, so it asks the running test through the static function.
  static bool HasFailure() { return testing::Test::HasFailure(); }
};

class DrawnEveningTest : public PlayTest {
 protected:
  std::unique_ptr<app::FrameLoop> frameLoop() override { return std::make_unique<Watcher>(*host); }
};

TEST_F(DrawnEveningTest, EachFrameDrawnInPartsEqualsAWholeOne) {
  // These settings have to be made before startGame, which begins the game with them.
  isDrawn = true;
  frameSize = {432, 288};
  startGame();
  playFile("evening.play");
}

TEST_F(DrawnEveningTest, TheRestaurantsPicturesAreReadWhileTheGaugeFills) {
  isDrawn = true;
  startGame();
  playFile("new_player.play");
  // The second start is that of somebody who already has a restaurant, whose pictures have to be
  // read while the gauge is still filling and myShop isn't there yet.
  startGame();
  play("wait layerProgress 2\nframes 25\nexpect-not myShop");
  EXPECT_TRUE(host->pictures().get("deco/DECO_10/DECO_10_01.png").texture->isRead());
}

INSTANTIATE_TEST_SUITE_P(Evenings, EveningsTest,
                         testing::Values(Evening{"English", "en", {}}, Evening{"Korean", "ko", {}},
                                         Evening{"SlowServer", "en", {"late any 2 /5"}}),
                         [](const auto& test) { return std::string(test.param.name); });

}  // namespace
