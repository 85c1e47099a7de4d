#pragma once

#include <utility>
#include <vector>

#include "common/LayoutNodes.h"
#include "cookbook/CookingCompletePopup.h"
#include "cookbook/CookingSlot.h"

// The places of whoever cooks, in the cook book. The player calls cookings off, finishes them at once, throws
// dishes away and opens the last places. A balloon over an oven's running dish offers a video that finishes
// it.
//
// Nothing is paid and nothing changes before the server agrees. Then it is what the question said, however
// long the player thought.
class CookingQueue : public engine::Layer, public ICookingComplete, private LayoutNodes {
 public:
  bool init(Stove* stove);
  void update(float seconds) override;

  void onCompleteCooking(int cash, int potion) override;
  void onClose() override { m_completePopup = nullptr; }

 private:
  void slotClicked(int number);
  void askAbout(int number);
  void confirmClicked();
  void cancelClicked();
  void finishNow();
  void throwAway();
  void endQuestion();

  // The dish that cooks; -1 when none does.
  int runningSlot() const;
  void drawBalloon();
  void adClicked();

  void offerSlot(int number);
  void tellTraining(int number) const;
  void onCookingSlotUpgradeCompleted();

  engine::Listener<Stove> m_stove;
  engine::Ref<engine::Object> m_kept;  // the stove, as long as the book is open
  std::vector<engine::Weak<CookingSlot>> m_slots;

  // Where the balloon stands, and how many videos had been watched when it was drawn.
  std::pair<int, int> m_balloon{-1, 0};

  // What the player was asked about a dish.
  struct {
    int number = 0;
    engine::Ref<Cooking> cooking;
    CookingSlot::State state = CookingSlot::WAITING;
    int refund = 0;
  } m_question;
  engine::Weak<engine::Object> m_alert;
  engine::Weak<CookingCompletePopup> m_completePopup;
};
