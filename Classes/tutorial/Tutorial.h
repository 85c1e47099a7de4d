#pragma once

#include "common/Popup.h"

class Request;
class TutorialSteps;

// A tutorial's popup: who teaches the player, what they say, and the way on. The player may also skip the
// rest, which leads to the last step with its reward.
class TutorialPopup : public Popup {
 protected:
  bool open(TutorialSteps* tutorial);
  virtual void confirmClicked() = 0;
  virtual void skipped() = 0;

  engine::Ref<TutorialSteps> m_tutorial;

 private:
  void closeClicked() override { confirmClicked(); }
  void cancelClicked();
  void skip();
};

// Welcomes the player to a floor that has just opened.
class Opening : public TutorialPopup {
 public:
  bool init(TutorialSteps* tutorial) { return open(tutorial); }

 private:
  void confirmClicked() override;
  void skipped() override { confirmClicked(); }
};

// Tells of the present step. At the last one the player gets the reward.
class Tutorial : public TutorialPopup {
 public:
  bool init(TutorialSteps* tutorial);

 private:
  void confirmClicked() override;
  void skipped() override { drawTutorial(); }
  void drawTutorial();
  void onTutorialCompleted();
};
