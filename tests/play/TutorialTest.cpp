#include <random>
#include <utility>

#include "Kelpmoor.h"
#include "cipher/Base64.h"
#include "common/QtPopup.h"
#include "deco/FloorAcc.h"
#include "deco/OvenDeco.h"
#include "engine/Host.h"
#include "engine/input/Input.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "tutorial/CafeTutorialManager.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/TutorialPointer.h"
#include "user/UserManager.h"

namespace {

struct Way {
  const char* language;
  engine::Size screen;
  // After each step:
  bool endsGame = false;    // and comes back
  bool isRestless = false;  // presses anything for a while
};

// A newcomer who taps only where the hand points, and "Confirm".
class TutorialTest : public PlayTest, public testing::WithParamInterface<Way> {
 protected:
  TutorialTest() {
    frameSize = GetParam().screen;
    serverFolder = SOURCE_DIR + "/server";
    restartServer({});
  }

  void open() {
    startGame(GetParam().language);
    play("wait btnMain 30\nframes 10");
    tryToPlay("press btnClose");  // the day's calendar
  }

  // The steps that were told, in their order.
  template <class Manager>
  std::vector<int> learn(engine::Ref<Manager> Kelpmoor::*which) {
    std::vector<int> steps;
    const auto tutorial = [&]() -> TutorialSteps& { return *(m_kelpmoor->*which); };
    for (int taps = 0; taps < 400 && !tutorial().isTutorialCompleted(); ++taps) {
      if (steps.empty() || steps.back() != tutorial().step) {
        if (!steps.empty() && GetParam().endsGame) {
          now = host->clock().now() + 60;
          open();
        }
        steps.push_back(tutorial().step);
        m_isRestless = GetParam().isRestless;
      }
      if (tutorial().active && std::exchange(m_isRestless, false)) tapAnywhere();
      followHand();
    }
    return steps;
  }

  void followHand() {
    const TutorialPointer& hand = *m_kelpmoor->tutorialPointer();
    if (m_kelpmoor->isSpinnerEnabled()) return play("frames 5");
    if (hand.parent() && hand.isRunning()) {
      const engine::Vec2 place = hand.toScreen({});
      play("tap " + std::to_string(place.x) + " " + std::to_string(place.y));
      play("frames 8");
    } else if (tryToPlay("press btnConfirm")) {
      play("frames 5");
    }
  }

 private:
  // Whatever the game asks then is answered with no.
  void tapAnywhere() {
    std::uniform_int_distribution<int> x(0, 1079);
    std::uniform_int_distribution<int> y(0, 719);
    for (int taps = 0; taps < 60; ++taps) {
      play("tap " + std::to_string(x(m_random)) + " " + std::to_string(y(m_random)) + "\nframes 4");
      if (openedPopup<QtPopup>() && tryToPlay("press btnCancel")) play("press btnConfirm");
    }
  }

  std::mt19937 m_random{1};
  bool m_isRestless = false;
};

TEST_P(TutorialTest, TheHandLeadsThroughTheFirstHour) {
  startGame(GetParam().language);
  playFile("new_player.play");
  EXPECT_EQ(learn(&Kelpmoor::tutorialManager), (std::vector{0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11}));
  play("frames 80");  // the reward is on its way
  const double gold = std::stod(state("gold"));
  EXPECT_GT(gold, 50'000);

  open();
  constexpr double sales = 1000;  // meanwhile
  EXPECT_NEAR(std::stod(state("gold")), gold, sales);
  EXPECT_TRUE(m_kelpmoor->tutorialManager->isTutorialCompleted());
}

TEST_P(TutorialTest, TheHandLeadsThroughTheCafe) {
  startGame(GetParam().language);
  playFile("new_player.play");
  endGame();
  changeRecord(
      playersFile(), 1,
      {{"level", "100"},
       {"tutorial", "-1"},
       {"upgradeInfo", cipher::base64_encode("<upgradeInfo><upgrade><category>20</category><itemId>0</itemId>"
                                             "<upgradeLevel>1</upgradeLevel></upgrade></upgradeInfo>")}});
  open();
  EXPECT_EQ(learn(&Kelpmoor::cafeTutorialManager), (std::vector{0, 1, 2, 3}));
  EXPECT_EQ(ownFloor(1)->ovenList[0]->cookings.size(), 1U);
  play("frames 80");
  const std::string diamonds = state("diamond");
  open();
  EXPECT_EQ(state("diamond"), diamonds);
}

INSTANTIATE_TEST_SUITE_P(Ways, TutorialTest,
                         testing::Values(Way{"en", {1080, 720}, false}, Way{"ko", {2400, 1080}, false},
                                         Way{"ko", {1080, 720}, true}, Way{"en", {2400, 1080}, true},
                                         Way{.language = "en", .screen = {1080, 720}, .isRestless = true}));

}  // namespace
