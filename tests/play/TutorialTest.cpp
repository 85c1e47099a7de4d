#include <functional>
#include <map>
#include <ostream>
#include <random>
#include <utility>

#include "Kelpmoor.h"
#include "cipher/Base64.h"
#include "common/QtPopup.h"
#include "cookbook/CookBook.h"
#include "deco/FloorAcc.h"
#include "deco/OvenDeco.h"
#include "engine/Host.h"
#include "engine/input/Input.h"
#include "pantry/PantryManager.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "social/FriendRecommend.h"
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
  bool endsGame = false;  // and comes back
  unsigned restless = 0;  // presses anything for a while; another number is another player
};

void PrintTo(const Way& way, std::ostream* out) {
  *out << way.language << ", " << way.screen.width << " wide";
  if (way.endsGame) *out << ", ends the game";
  if (way.restless > 0) *out << ", restless player " << way.restless;
}

// A newcomer who taps only where the hand points, and "Confirm".
class NewcomerTest : public PlayTest {
 protected:
  explicit NewcomerTest(const Way& way = {"en", {1080, 720}}) : m_way(way), m_random(way.restless) {
    frameSize = way.screen;
    serverFolder = SOURCE_DIR + "/server";
    restartServer({});
  }

  void begin() {
    startGame(m_way.language);
    playFile("new_player.play");
  }
  void beginWithCafe() {
    begin();
    comeBackWith({{"level", "100"},
                  {"tutorial", "-1"},
                  {"upgradeInfo",
                   cipher::base64_encode("<upgradeInfo><upgrade><category>20</category><itemId>0</itemId>"
                                         "<upgradeLevel>1</upgradeLevel></upgrade></upgradeInfo>")}});
  }
  void comeBackWith(const std::map<std::string, std::string>& record) {
    endGame();
    changeRecord(playersFile(), 1, record);
    open();
  }
  void open() {
    startGame(m_way.language);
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
        if (!steps.empty() && m_way.endsGame) {
          now = host->clock().now() + 60;
          open();
        }
        steps.push_back(tutorial().step);
        m_isRestless = m_way.restless > 0;
      }
      if (tutorial().active && std::exchange(m_isRestless, false)) tapAnywhere();
      followHand();
    }
    return steps;
  }

  void followHandUntil(const std::function<bool()>& isThere) {
    for (int taps = 0; taps < 60 && !isThere(); ++taps) followHand();
    ASSERT_TRUE(isThere());
  }

  void followHandTo(int step) {
    followHandUntil([&] { return m_kelpmoor->tutorialManager->checkTutorial(step); });
  }

 private:
  // Whatever the game asks then is answered with no.
  void tapAnywhere() {
    const engine::Size screen = host->visibleSize();
    std::uniform_int_distribution<int> x(0, static_cast<int>(screen.width) - 1);
    std::uniform_int_distribution<int> y(0, static_cast<int>(screen.height) - 1);
    for (int taps = 0; taps < 60; ++taps) {
      play("tap " + std::to_string(x(m_random)) + " " + std::to_string(y(m_random)) + "\nframes 4");
      if (openedPopup<QtPopup>() && tryToPlay("press btnCancel")) play("press btnConfirm");
    }
  }

  const Way m_way;
  std::mt19937 m_random;
  bool m_isRestless = false;
};

class TutorialTest : public NewcomerTest, public testing::WithParamInterface<Way> {
 protected:
  TutorialTest() : NewcomerTest(GetParam()) {}
};

TEST_P(TutorialTest, TheHandLeadsThroughTheFirstHour) {
  begin();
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
  beginWithCafe();
  EXPECT_EQ(learn(&Kelpmoor::cafeTutorialManager), (std::vector{0, 1, 2, 3}));
  EXPECT_EQ(ownFloor(1)->ovenList[0]->cookings.size(), 1U);
  play("frames 80");
  const std::string diamonds = state("diamond");
  open();
  EXPECT_EQ(state("diamond"), diamonds);
}

INSTANTIATE_TEST_SUITE_P(Ways, TutorialTest,
                         testing::Values(Way{"en", {1080, 720}}, Way{"ko", {2400, 1080}},
                                         Way{"ko", {1080, 720}, true}, Way{"en", {2400, 1080}, true},
                                         Way{"en", {1080, 720}, false, 1}, Way{"ko", {2400, 1080}, false, 2},
                                         Way{"en", {1080, 720}, false, 3},
                                         Way{"ko", {2400, 1080}, false, 4}));

// The game may be closed on the first day's calendar, before it comes.
TEST_F(NewcomerTest, TheWelcomeComesUntilItIsAnswered) {
  begin();
  startGame();
  play("wait btnMain 30\nframes 20\nexpect \"Your restaurant opens\"\npress btnConfirm");
  startGame();
  play("wait btnMain 30\nframes 20\nexpect \"First we need to cook\"");
}

TEST_F(NewcomerTest, TheChatWaitsForTheFirstDishes) {
  begin();
  play("wait btnConfirm\npress btnConfirm\nwait btnCancel\npress btnConfirm\nframes 5\npress btnOpen");
  play("expect \"You need to finish the tutorial.\"");
}

TEST_F(NewcomerTest, WhoHasLearnedItAllElsewhereIsLeftAlone) {
  begin();
  followHandTo(rules::COOK_FIRST_DISH);
  changeRecord(playersFile(), 1, {{"tutorial", "-1"}});
  play("away 100\nwait btnClose 30\nframes 5\npress btnClose\nframes 20");
  EXPECT_FALSE(m_kelpmoor->tutorialPointer()->isRunning());
}

// Who cooks in the second before the next lesson might fill the oven, or throw away what the lesson is about.
TEST_F(NewcomerTest, BetweenTwoLessonsTheOvenTakesNoOrders) {
  begin();
  const TutorialManager& tutorial = *m_kelpmoor->tutorialManager;
  followHandUntil([&] { return tutorial.step == rules::COOK_SECOND_DISH; });
  play("frames 4\npress btnBalloon01\nframes 2\nexpect \"You need to finish the tutorial.\"");
  EXPECT_FALSE(openedPopup<CookBook>());
  followHandTo(rules::FILL_STORAGE);
}

// As an older game may have left it.
TEST_F(NewcomerTest, AnOvenThatIsFullOrEmptyIsNoCircle) {
  begin();
  followHandTo(rules::HIRE_CHEF);
  play("press btnBalloon01\nframes 20\npress btnCook\nframes 5\npress btnCook\nframes 5");
  comeBackWith({{"tutorial", "2"}});
  followHandTo(rules::SERVE_FROM_STORAGE);
  comeBackWith({{"tutorial", "1"}, {"cookingInfo", ""}, {"taughtDish", "0"}});
  followHandTo(rules::COOK_SECOND_DISH);
}

// What the hand leads to may ask whether the player is sure.
TEST_F(NewcomerTest, TheHandAnswersWhatItHasAskedFor) {
  begin();
  followHandTo(rules::BUY_DECORATION);
  followHandUntil([&] { return !tryToPlay("expect btnItemBuy"); });
  player().gold = 0;  // spent on something else
  followHandUntil([&] { return !ownRestaurant()->mode(); });
}

// The map stays where it is while a dish is carried over it: the storage is where the player saw it.
TEST_F(NewcomerTest, TheDishIsDraggedToWhereTheStorageWasSeen) {
  begin();
  followHandTo(rules::FILL_STORAGE);
  followHandUntil([] { return m_kelpmoor->tutorialManager->active && !openedPopup<QtPopup>(); });
  play("frames 20");
  const auto written = [](engine::Vec2 at) {
    return " " + std::to_string(at.x) + " " + std::to_string(at.y);
  };
  const engine::Vec2 dish = m_kelpmoor->tutorialPointer()->toScreen({});
  const engine::Vec2 storage = ownFloor()->foodStorage->shownPicture()->toScreen({100, 58});
  play("drag" + written(dish) + written(storage) + " 20\nframes 5");
  EXPECT_FALSE(m_kelpmoor->tutorialManager->checkTutorial(rules::FILL_STORAGE));
}

// A finger at the screen's side moves the map, and rests until the place comes.
TEST_F(NewcomerTest, WhatComesUnderARestingFingerTakesTheDish) {
  begin();
  followHandTo(rules::FILL_STORAGE);
  followHandUntil([] { return m_kelpmoor->tutorialManager->active && !openedPopup<QtPopup>(); });
  play("frames 20\ndrag 560 160 360 160 10\nframes 5");
  const auto storage = [] { return ownFloor()->foodStorage->shownPicture()->toScreen({100, 58}); };
  ASSERT_LT(storage().x, 0);

  engine::Input& input = host->input();
  const engine::Vec2 dish = m_kelpmoor->tutorialPointer()->toScreen({});
  const engine::Vec2 side{60, storage().y};
  input.fingerDown(0, dish);
  play("frames 1");
  input.fingerMoved(0, (dish + side) / 2);
  play("frames 1");
  input.fingerMoved(0, side);
  for (int frame = 0; frame < 100 && storage().x < side.x; ++frame) play("frames 1");
  input.fingerUp(0, side);
  play("frames 5");
  EXPECT_FALSE(m_kelpmoor->tutorialManager->checkTutorial(rules::FILL_STORAGE));
}

// The button that hides the menus is the way back to them, also after a dish was taken from the storage.
TEST_F(NewcomerTest, HiddenMenusComeBack) {
  begin();
  followHandTo(rules::SERVE_FROM_STORAGE);
  play("frames 1");
  const engine::Vec2 storage = m_kelpmoor->tutorialPointer()->toScreen({});
  play("press btnUi\nframes 2\ntap " + std::to_string(storage.x) + " " + std::to_string(storage.y));
  play("wait foodStorage");
  followHandTo(rules::ADD_SIDE_DISH);
  followHandUntil([&] { return !tryToPlay("expect btnGold"); });
}

// The one whom the player is to visit stands at the top of a long list.
TEST_F(NewcomerTest, TheHandLeadsBackToWhomThePlayerHasScrolledAway) {
  begin();
  comeBackWith({{"tutorial", "10"}});
  followHandUntil([] { return openedPopup<FriendRecommend>() && !m_kelpmoor->isSpinnerEnabled(); });
  play("frames 5\ndrag 400 100 400 600\nframes 20");
  followHandUntil([] { return m_kelpmoor->tutorialManager->isTutorialCompleted(); });
}

// The chat lies over the food store, the catalogue is a mode's, and another recipe needs what nobody has.
TEST_F(NewcomerTest, TheHandLeadsBackFromWhatThePlayerDoesInstead) {
  beginWithCafe();
  const CafeTutorialManager& tutorial = *m_kelpmoor->cafeTutorialManager;
  const auto followHandToStep = [&](int step) {
    followHandUntil([&] { return tutorial.checkTutorial(step); });
  };
  followHandToStep(rules::BUY_INGREDIENTS);
  play("press btnOpen\nframes 10\nexpect btnSend");

  followHandToStep(rules::SEE_PANTRY);
  play("press btnMain\nframes 10\npress btnRelocate\nframes 5\npress btnEdit1\nframes 5");
  play("press btnRelocateShop\nframes 5");

  followHandToStep(rules::BAKE);
  m_kelpmoor->pantryManager->minusIngredient(0, 0, 2);  // thrown away
  m_kelpmoor->pantryManager->removePantryItem(0, 0, 2);
  followHandUntil([&] { return !tryToPlay("expect btnBuyAll"); });
  play("tap 330 130\nframes 5\nexpect \"Strawberry Cloud Cake\"");
  followHandUntil([&] { return tutorial.isTutorialCompleted(); });
}

// The oven has room for one cake, which the hand would send the player to bake.
TEST_F(NewcomerTest, ACakeThatIsInTheOvenAlreadyIsTheFirst) {
  beginWithCafe();
  const CafeTutorialManager& tutorial = *m_kelpmoor->cafeTutorialManager;
  followHandUntil([&] { return tutorial.checkTutorial(rules::SEE_PANTRY); });
  play("press btnStair\nframes 30\npress balloon01Clicked\nwait btnCook\npress btnCook\nframes 20");
  ASSERT_EQ(ownFloor(1)->ovenList[0]->cookings.size(), 1U);
  followHandUntil([&] { return tutorial.isTutorialCompleted(); });
}

}  // namespace
