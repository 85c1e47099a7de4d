#pragma once

#include "tutorial/TutorialSteps.h"

// The first floor's tutorial: a newcomer's first dishes, staff, furniture and friends.
class TutorialManager : public TutorialSteps {
 public:
  TutorialManager();

  using TutorialSteps::checkTutorial;
  // Whether something has to wait until the tutorial of the floor that is shown is over. The player is told.
  bool checkTutorial() const;
  // The same for what none of the first floor's steps needs.
  bool refuses() const { return !isTutorialCompleted() && checkTutorial(); }
  // And for what the first floor's steps from one to the other lead to, or one of them.
  bool refuses(int firstStep, int lastStep) const;
  bool refuses(int allBut) const { return refuses(allBut, allBut); }

  // Piles of gold have waited for it.
  void completed() override;
  const CharacterInfo* teacher() const override;
  // The player has furnished the restaurant; where that was the step's task, the next one begins.
  void endFurnishing();
  // The decoration that the hand points to; any other does as well.
  static constexpr int SHOWN_DECORATION = 2;
  // What the steps for a chef and a decoration ask for stands in the restaurant.
  bool tutorialOvenPlaced = false;
  bool tutorialFloorAccPlaced = false;
  bool isTaskPlaced() const { return tutorialOvenPlaced || tutorialFloorAccPlaced; }
  // And it is paid for.
  bool isTaskBought() const;

 protected:
  void prepareStep() override;
  HandPlace placeOnMap() override;

 private:
  bool waitsForGold();

  bool m_waitsForGold = false;  // and the player knows
};
