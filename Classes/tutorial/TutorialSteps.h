#pragma once

#include <span>

#include "network/QtHttpClient.h"
#include "rules/Tutorial.h"
#include "tutorial/HandPlace.h"

class CharacterInfo;
class RequestFields;
enum class Notice;

// One of the two tutorials: steps that follow each other. A popup tells of each (tutorial/Tutorial.h), and
// the step goes on from when the player has read it until its task is done.
//
// A screen that a step leads through says three things, each in a line:
//
//   if (tutorial.checkTutorial(rules::DRAW_LOT)) return;   what would lead away from the step is refused
//   HandPlace taught() override { … }                      where the hand points, see Popup and Mode
//   tutorial.stepDone(rules::DRAW_LOT);                    the server has agreed to what the step asks for
//
// On a screen that says nothing of the step, and once that is done, the hand shows the way out.
class TutorialSteps : public QtHttpClient {
 public:
  struct Text {
    const char *korean, *english;
  };
  struct Step {
    Text title, text;
  };
  // What one tutorial is made of.
  struct Course {
    Notice notice;         // its popups
    int opcode;            // tells the server of a step
    const char* layout;    // of its popups
    const char* welcomed;  // under that name is saved that the player has answered the welcome
    std::span<const Step> steps;
    std::span<const rules::Amount> reward;
  };

  explicit TutorialSteps(const Course& taught) : course(taught) {}
  const Course& course;

  int step = -1;        // below 0: behind the player
  bool active = false;  // the player is at it
  bool isTutorialCompleted() const { return step < 0 || step > lastStep(); }
  int lastStep() const { return static_cast<int>(course.steps.size()) - 1; }
  // Whether the player is at that step now.
  bool checkTutorial(int which) const { return active && step == which; }

  // The popup of the present step comes in the next quiet moment, after so many frames. Before the first one
  // the player is welcomed, at each start until they have answered.
  void awaitPopup(int delay = 0);
  void welcomeAnswered();
  // The player has read it.
  void startTutorial();
  void endTutorial();
  // What that step asks for is done, if the player is at it; the next popup comes.
  void stepDone(int which);
  // The request for what that step asks for also tells the server which step comes next.
  void tellNext(RequestFields& fields, int which) const;
  // The player wants to know nothing more: only the reward is left.
  void skip() { step = lastStep(); }
  // Tells the server which step comes next, where no other request does; or that the last one was it.
  Request* tutorialComplete(int next = rules::TUTORIAL_DONE);

  // The last step was it, and the server agrees.
  virtual void completed() { step = rules::TUTORIAL_DONE; }

  // Each frame: the hand shows where the step goes on.
  static void pointHand();

  // Why a button does nothing yet.
  static void tellToFinish();

  // Who tells of its steps.
  virtual const CharacterInfo* teacher() const = 0;

 protected:
  // What the present step needs before the player can do it.
  virtual void prepareStep() {}
  // Where it goes on when no screen is open.
  virtual HandPlace placeOnMap() = 0;

 private:
  bool isWelcomed() const;
  HandPlace nextPlace();

  bool m_isDone = false;  // the step before; the player may still be where it ended
};
