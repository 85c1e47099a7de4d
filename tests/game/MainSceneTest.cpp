/*
 * Drives the restaurant's main screen frame by frame and looks at what it shows: popups of news,
 * counters, badges, menus and the pointing hand. The shop is opened with the fixture, so each test
 * starts on that screen. News is added by calls such as setLegendRecipeOpen() and comes out as
 * popups in later frames if nothing holds it back, so step() is needed between cause and check. An
 * empty title() means that no popup with a title is open.
 */
#include "achievement/Actions.h"
#include "common/Questions.h"
#include "cookbook/CookBookInfoManager.h"
#include "effect/LegendRecipeOpen.h"
#include "engine/input/EditBox.h"
#include "engine/node/Label.h"
#include "mission/MissionManager.h"
#include "shop/ShopLayer.h"
#include "shop/StatusBar.h"
#include "tests/game/RequestFixture.h"
#include "tutorial/TutorialManager.h"

namespace {

// The restaurant with its status bar and menus, at a server that agrees to everything.
class MainSceneTest : public RequestTest {
 protected:
  std::string title() {
    const auto* label = find<engine::Label>("labelTitle");
    return label ? label->text() : "";
  }
  // The popups that come one after the other, each closed by the player.
  std::vector<std::string> news() {
    std::vector<std::string> titles;
    // Two frames let the next popup come, at the start and after each closing, and the loop ends
    // when they bring none. The title is read first, since closing takes the popup away.
    for (step(2); QtLayer* popup = game->backKeyObject(); step(2)) {
      titles.push_back(title());
      popup->backKeyClicked();
    }
    return titles;
  }
  std::string recipe(int line, int id) {
    return game->userManager->cookBookInfoManager->getFoodInfoById(line, id, 0)->getName();
  }

  MyShop* shop = openShop();
};

TEST_F(MainSceneTest, BothFloorsLiveWhicheverIsShownAndRestDuringAVisit) {
  struct Cafe : Shop {
    void processShop() override { ++frames; }
    int frames = 0;
  };
  const engine::Ref<Cafe> cafe = engine::create<Cafe>();
  shop->restaurant->setFloor(1, cafe);
  const auto framesOf = [&](int shown) {
    shop->setFloor(shown);
    // Read after setFloor(), so that only the frame of step() counts.
    const int before = cafe->frames;
    step();
    return cafe->frames - before;
  };
  EXPECT_EQ(framesOf(0), 1);
  EXPECT_EQ(framesOf(1), 1);
  game->m_bVisiting = true;
  EXPECT_EQ(framesOf(0), 0);
}

TEST_F(MainSceneTest, NewsWaitsUntilAllRewardsHaveBeenCelebrated) {
  constexpr int celebration = 36;  // frames
  for (const rules::Good good : {rules::VIRORU, rules::BOOK}) shop->showCashup(good, 1);
  setLegendRecipeOpen(1);
  // Two rewards of 36 frames each, one after the other, take 72. After 67 the second is still
  // running, after 77 both are over.
  step(2 * celebration - 5);
  EXPECT_EQ(title(), "");
  step(10);
  EXPECT_EQ(title(), recipe(1, 7) + " Recipe Opened");
}

// It lies in front, and would float across what is read.
TEST_F(MainSceneTest, NewsWaitsUntilTheNightsGoldIsGone) {
  shop->closeReport(500);
  setLegendRecipeOpen(1);
  // The gold is still in the way after 35 frames and gone by 50.
  step(35);
  EXPECT_EQ(title(), "");
  step(15);
  EXPECT_EQ(title(), recipe(1, 7) + " Recipe Opened");
}

TEST_F(MainSceneTest, NewsWaitsUntilThePlayerHasWritten) {
  auto* line = engine::create<engine::EditBox>();
  shop->addChild(line);
  line->beginEditing();
  setLegendRecipeOpen(1);
  step(5);
  EXPECT_EQ(title(), "");
  line->endEditing();
  step(2);
  EXPECT_EQ(title(), recipe(1, 7) + " Recipe Opened");
}

TEST_F(MainSceneTest, NewsComeOneAtATimeAndInTheirOrder) {
  const std::vector<std::string> fromCooking{recipe(0, 1) + " Level Up", recipe(2, 8) + " Recipe Opened"};
  const auto cook = [&] {
    // Added in the opposite order to the one in which they are told: the level up comes before the
    // recipe.
    addMasterRecipeOpen(2);
    shop->addFoodLevelUp(0, 0, 1);
  };
  cook();
  player.socialLevel = 3;
  shop->addSocialExp(user.getNextSocialExp());
  // Legend recipes are told before the social level and the cooking, though they are added last.
  // Among themselves they keep the order of the calls, 1 before 0.
  setLegendRecipeOpen(1);
  setLegendRecipeOpen(0);

  game->showAlert(shop, POPUP_CONFIRM, "Wait", {});
  step(5);
  EXPECT_EQ(title(), "") << "a popup is open";
  tap("btnConfirm");
  EXPECT_EQ(news(),
            (std::vector<std::string>{recipe(1, 7) + " Recipe Opened", recipe(0, 7) + " Recipe Opened",
                                      "Social Level Up", fromCooking[0], fromCooking[1]}));

  // While the server is asked something, only what cooking has brought is told.
  cook();
  setLegendRecipeOpen(1);
  game->showSpinner(shop, true);
  EXPECT_EQ(news(), fromCooking);
  game->showSpinner(shop, false);
  // The legend recipe has waited for the spinner to go.
  EXPECT_EQ(news().size(), 1U);
}

TEST_F(MainSceneTest, TheCountersCanBeShownWithoutLeadingAnywhere) {
  shop->statusBar->setTopMenuTouchEnabled(false);
  tap("btnSp");
  EXPECT_FALSE(game->isBackKeyObject());
  shop->statusBar->setTopMenuTouchEnabled(true);
  tap("btnSp");
  EXPECT_TRUE(game->isBackKeyObject());
}

TEST_F(MainSceneTest, AHandCanPointAtTheLevel) {
  MissionManager& missions = *game->missionManager;
  EXPECT_TRUE(game->checkMyShop()) << "there is a button to point at";
  // Missions count from 0 here, so 3 is the fourth and gets no hand.
  missions.startPointer(3);
  EXPECT_FALSE(game->tutorialPointer()->target()) << "only for the first three";
  missions.startPointer(0);
  EXPECT_EQ(game->tutorialPointer()->target(), find("btnLevel"));
  missions.stopPointer();
  EXPECT_FALSE(game->tutorialPointer()->target());
}

TEST_F(MainSceneTest, AChangedNumberHopsOnce) {
  // The digit is looked up at each call, as a changed number may be drawn with new nodes.
  const auto height = [&] { return shop->statusBar->find("layerGoldNumber")->children().front()->y(); };
  const float before = height();
  shop->addGold(5);
  std::vector<float> hops;
  for (int i = 0; i < 3; ++i) {
    step();
    hops.push_back(height() - before);
  }
  // Heights above the start after one, two and three frames: the top is reached once and isn't
  // returned to.
  EXPECT_EQ(hops, (std::vector<float>{2, 1, 1}));
}

TEST_F(MainSceneTest, NothingReactsWhileTheServerIsAsked) {
  const auto pan = [&] {
    const engine::Vec2 before = shop->shopLayer()->position();
    host.input().fingerDown(0, {540, 300});
    step();
    host.input().fingerMoved(0, {540, 260});
    step();
    host.input().fingerUp(0, {540, 260});
    step();
    return shop->shopLayer()->position().y - before.y;
  };
  // The map follows the finger, so 300 to 260 gives -40. Without this first result, the 0 under
  // the spinner would prove nothing.
  EXPECT_EQ(pan(), -40);
  game->showSpinner(shop, true);
  EXPECT_EQ(pan(), 0);
  tap("btnMain");
  step(10);
  EXPECT_FALSE(find("btnStorage"));
  shop->keyReleased(engine::KEY_BACK);
  EXPECT_FALSE(game->isBackKeyObject());
}

TEST_F(MainSceneTest, TheBackKeyClosesAMenuBeforeTheGame) {
  for (const auto& [menu, inside] :
       {std::pair("btnMain", "btnDeco"), std::pair("btnSocial", "btnRecommend")}) {
    tap(menu);
    step(10);
    EXPECT_TRUE(find(inside));
    shop->keyReleased(engine::KEY_BACK);
    step(10);
    // The menu uses up the key, so no popup may open with it.
    EXPECT_FALSE(find(inside) || game->isBackKeyObject());
  }
  shop->keyReleased(engine::KEY_BACK);
  EXPECT_TRUE(game->isBackKeyObject());
}

// Each action comes here while a star waits to be claimed.
TEST_F(MainSceneTest, WhatCountsForAnAchievementRedrawsNoOtherBadge) {
  player.newCnt.news = 3;
  shop->statusBar->drawCnt();
  const engine::Node* digit = find("layerNewsNumber")->children().front();
  count(Action::COLLECT_BIKE, {.amount = 1000});
  EXPECT_TRUE(find("sprAchievement"));
  // The same node as before means that the news badge wasn't drawn anew.
  EXPECT_EQ(find("layerNewsNumber")->children().front(), digit);
}

TEST_F(MainSceneTest, MissionsHaveNoBadgeUntilTheServerHasToldWhichArePaid) {
  player.level = 100;
  // There are missions to count, so a lack of them can't be the reason for the missing badge.
  ASSERT_GT(game->missionManager->getCnt(), 0);
  shop->statusBar->drawCnt();
  EXPECT_FALSE(find("sprMissionNew"));
}

TEST_F(MainSceneTest, TheTutorialOpensOnlyTheMenuThatItNeeds) {
  struct {
    int step;
    const char* menu;
    const char* inside;  // none: the menu stays closed
  } const cases[] = {{rules::ADD_SIDE_DISH, "btnMain", nullptr},
                     {rules::HIRE_CHEF, "btnMain", "btnDeco"},
                     {rules::HIRE_CHEF, "btnSocial", nullptr},
                     {rules::ASK_FOR_FRIENDSHIP, "btnSocial", "btnRecommend"}};
  player.gold = 10'000;  // enough for the chef
  for (const auto& each : cases) {
    SCOPED_TRACE(each.menu + std::to_string(each.step));
    teach(each.step);
    player.gold = 1'000'000;
    tap(each.menu);
    step(10);
    if (each.inside) {
      EXPECT_EQ(hand(), find(each.inside));
      // An open menu takes its own button away.
      EXPECT_FALSE(find(each.menu));
    } else {
      EXPECT_EQ(find<engine::Label>("ttf")->text(), "You need to finish the tutorial.");
      // The alert has to be closed, or it would still be open in the next case.
      tap("btnConfirm");
    }
  }
}

// Later buttons and what slides out are drawn over the one that it points at.
TEST_F(MainSceneTest, TheHandLiesOverItsWholeScreenAndUnderWhatOpensThere) {
  teach(rules::ASK_FOR_FRIENDSHIP);
  tap("btnSocial");
  step(10);
  ASSERT_EQ(hand(), find("btnRecommend"));
  const TutorialPointer& pointer = *game->tutorialPointer();
  ASSERT_EQ(pointer.parent(), shop);
  // The last child is drawn last and so lies over its siblings.
  EXPECT_EQ(shop->children().back(), &pointer);
  const engine::Vec2 button = hand()->toScreen({hand()->size().width / 2, hand()->size().height / 2});
  // The pointer's own origin has to lie on the middle of the button.
  EXPECT_NEAR((pointer.toScreen(engine::Vec2{}) - button).length(), 0, 0.1);
  tell("Wait.");
  EXPECT_NE(shop->children().back(), &pointer);
}

TEST_F(MainSceneTest, TheHandCoversNoLineOfAnAlert) {
  teach(rules::ASK_FOR_FRIENDSHIP);
  tell("One\ntwo\nthree");
  const engine::Node* button = hand();
  ASSERT_EQ(button, find("btnConfirm"));
  const engine::Node* picture = find("sprHand");
  // The larger of both edges is the picture's top even if it is turned upside down. It has to stay
  // below the top of the button, as the text lies above that.
  const float height = picture->size().height;
  EXPECT_LT(std::max(picture->toScreen({0, 0}).y, picture->toScreen({0, height}).y),
            button->toScreen({0, button->size().height}).y);
}

}  // namespace
