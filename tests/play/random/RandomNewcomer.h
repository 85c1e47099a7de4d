#pragma once

#include "tests/play/random/RandomPlayer.h"
#include "tutorial/CafeTutorialManager.h"
#include "tutorial/Tutorial.h"
#include "tutorial/TutorialManager.h"

// Somebody who is new here, and does anything but what the tutorial asks for. Whenever they then follow its
// hand, they get on.
class RandomNewcomer : public virtual RandomPlayer {
 protected:
  RandomNewcomer() {
    serverFolder = SOURCE_DIR + "/server";
    restartServer({});
  }

  // The step that comes next; the first floor's are told before the cafe's.
  static int stepNow() {
    const TutorialSteps& first = *m_kelpmoor->tutorialManager;
    const TutorialSteps& cafe = *m_kelpmoor->cafeTutorialManager;
    return first.isTutorialCompleted() ? 100 + cafe.step : first.step;
  }
  static bool isTaught() {
    return !m_kelpmoor->tutorialManager->isTutorialCompleted() ||
           (ownFloor(1) && !m_kelpmoor->cafeTutorialManager->isTutorialCompleted());
  }

  // Nobody gives up the lessons, or they would be over.
  void press(const engine::Button& button) override {
    if (!openedPopup<TutorialPopup>() || button.name() == "btnConfirm") RandomPlayer::press(button);
  }
  void wander() {
    using Player = RandomNewcomer;
    static const Habit<Player> HABITS[] = {
        {44, &Player::pressButton}, {10, &Player::tapThing},     {10, &Player::cook},
        {10, &Player::dragDish},    {4, &Player::rearrange},     {4, &Player::tapAnywhere},
        {4, &Player::pan},          {8, &Player::waitAWhile},    {4, &Player::goBack},
        {1, &Player::minimise},     {1, &Player::closeAndReopen}};
    follow(HABITS, *this);
    goOn();
  }

  void learn() {
    while (isTaught() && !HasFatalFailure()) {
      for (int deeds = draw(setting("ACTIONS", 12)); deeds > 0 && isTaught(); --deeds) wander();
      followHandToNextStep();
      ASSERT_EQ(trouble(), "") << m_played;
    }
  }

 private:
  // From wherever they are.
  void followHandToNextStep() {
    constexpr int most = 60;
    const int before = stepNow();
    for (int taps = 0; isTaught() && stepNow() == before; ++taps) {
      ASSERT_LT(taps, most) << "no way on from step " << before << "\n" << m_played;
      const engine::Node* shown = m_kelpmoor->tutorialPointer()->target();
      m_played += shown ? "# the hand is at " + shown->name() + "\n" : "# no hand\n";
      // Before a lesson has begun, nothing leads out of what they have begun.
      const bool isElsewhere = !openPopups().empty() || ownRestaurant()->mode();
      const bool isAsked = openedPopup<QtPopup>() || openedPopup<TutorialPopup>();
      if (!shown && isElsewhere && !isAsked) can("back\nframes 3");
      followHand();
      goOn();  // "Confirm" may have answered whether to quit
      if (ownRestaurant()->isInGradeTest()) can("frames 3700");  // nothing leads out of one
    }
  }
};
