/*
 * Checks the question popup and the stack of layers that decides who darkens the screen and who
 * gets the back key. A listener that merely counts takes the place of a real screen, so a press
 * that is lost, doubled or passed on to something below shows up as a wrong number.
 */
#include "common/QtPopup.h"

#include "engine/node/Label.h"
#include "engine/node/Sprite.h"
#include "rules/Results.h"
#include "tests/game/GameFixture.h"

namespace {

class Answers : public engine::Object, public IQtPopup {
 public:
  void confirmClicked(Object*, engine::ButtonEvent) override { ++confirmed; }
  void cancelClicked(Object*, engine::ButtonEvent) override { ++cancelled; }

  int confirmed = 0;
  int cancelled = 0;
};

class PopupTest : public GameTest {
 protected:
  void ask(QtPopupType type) {
    game->showAlert(scene, type, "Shall we?", answers);
    step(5);
  }

  // Held by the fixture, so the listener outlives each popup that reports to it.
  engine::Ref<Answers> answers = engine::make<Answers>();
};

TEST_F(PopupTest, CountsAQuickSecondPressOnce) {
  ask(POPUP_YES_NO);
  // Taken before the first touch, since the popup is gone after it; the second touch lands where
  // the button was.
  const engine::Vec2 confirm = find("btnConfirm")->toScreen({50, 30});
  touch(confirm);
  touch(confirm);
  EXPECT_EQ(answers->confirmed, 1);
  EXPECT_TRUE(scene->children().empty());
}

// Or it would change what the question is about.
TEST_F(PopupTest, AQuestionTakesAwayWhatAnotherFingerHolds) {
  auto* below = engine::create<engine::Button>();
  below->setSize({100, 100});
  below->setPosition(50, 50);
  // Wired to the same counter as the question, so a press that got through would show as 1.
  below->setHandler({answers.get(), &Answers::confirmClicked});
  scene->addChild(below);
  // Goes down before the question appears and up after it; without the question this would be a
  // click.
  host.input().fingerDown(1, {50, 50});
  step();
  ask(POPUP_YES_NO);
  host.input().fingerUp(1, {50, 50});
  step();
  EXPECT_EQ(answers->confirmed, 0);
}

TEST_F(PopupTest, TheCloseButtonAndTheBackKeyCancel) {
  ask(POPUP_YES_NO);
  tap("btnClose");
  EXPECT_EQ(answers->cancelled, 1);

  ask(POPUP_YES_NO);
  game->backKeyObject()->backKeyClicked();
  // The total of both ways to cancel. Once closed, the popup must also have given up the back key.
  EXPECT_EQ(answers->cancelled, 2);
  EXPECT_FALSE(game->isBackKeyObject());
}

TEST_F(PopupTest, AnErrorComesBeforeAnyQuestion) {
  ask(POPUP_YES_NO);
  game->showError(scene, POPUP_CONFIRM, "Lost", rules::NO_CONNECTION);
  // The error has replaced the first question, and this later one mustn't cover it: one child is
  // left. Without a connection its button offers a retry.
  ask(POPUP_YES_NO);
  EXPECT_EQ(scene->children().size(), 1U);
  EXPECT_EQ(find<engine::Label>("ttf")->text(), "Lost");
  EXPECT_EQ(find<engine::Label>("labelConfirm")->text(), "Retry");
}

// Also when a lower one closes first: it neither darkens the screen nor gets the back key any more.
TEST_F(PopupTest, OnlyTheTopmostLayerDarkensTheScreen) {
  std::vector<engine::Ref<QtLayer>> layers;
  for (int i = 0; i < 3; ++i) {
    layers.emplace_back(engine::create<QtLayer>());
    scene->addChild(layers.back());
    game->pushBlackObject(layers.back());
  }
  // A layer's dark cover is its first child, and its visibility is what counts here.
  const auto isDark = [&](int i) { return layers[i]->children().front()->isVisible(); };
  step();
  EXPECT_TRUE(!isDark(0) && !isDark(1) && isDark(2));
  // Closed while it isn't on top, so it must leave the stack from the middle; otherwise closing
  // the top one would hand the dark cover to a layer that is gone.
  layers[1]->close();
  layers[2]->close();
  step();
  EXPECT_TRUE(isDark(0));
  EXPECT_EQ(game->backKeyObject(), layers[0]);
}

// One that darkens nothing can still be what the back key closes.
TEST_F(PopupTest, TheBackKeyBelongsToTheTopmostLayer) {
  const auto lower = engine::Ref<QtLayer>(engine::create<QtLayer>());
  const auto upper = engine::Ref<QtLayer>(engine::create<QtLayer>());
  EXPECT_TRUE(game->checkBackKeyObject(lower)) << "nobody has it";
  game->pushBackKeyObject(lower);
  game->pushBackKeyObject(upper);
  EXPECT_EQ(game->backKeyObject(), upper);
  // True for a layer that doesn't hold the key, even while another does; false for the one that
  // holds it.
  EXPECT_TRUE(game->checkBackKeyObject(lower));
  EXPECT_FALSE(game->checkBackKeyObject(upper));
  game->popBackKeyObject(upper);
  EXPECT_EQ(game->backKeyObject(), lower);
}

TEST_F(PopupTest, OneButtonStandsInTheMiddle) {
  auto* popup = openPopupOver<QtPopup>(scene);
  popup->setType(POPUP_YES_NO);
  EXPECT_TRUE(find("btnCancel"));
  // The same popup changes its type, so the cancel button and its label from before have to go and
  // the confirm button moves.
  popup->setType(POPUP_CONFIRM);
  EXPECT_FALSE(find("btnCancel"));
  EXPECT_FALSE(find("labelCancel"));
  EXPECT_EQ(find("btnConfirm")->x(), 540);
  EXPECT_EQ(find<engine::Label>("labelConfirm")->text(), "Confirm");
}

}  // namespace
