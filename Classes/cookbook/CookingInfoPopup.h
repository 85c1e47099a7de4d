#pragma once

#include "cookbook/CookingCompletePopup.h"
#include "shop/BubblePopup.h"

class CookingInfo;
class OvenDeco;

// The bubble beside an oven, about the dish that stands first in it: while it cooks, and when it is ready. It
// goes when that changes.
class CookingInfoPopup : public BubblePopup, public ICookingComplete {
 public:
  bool init(OvenDeco* oven);
  void process() override;

  void onCompleteCooking(int cash, int potion) override;
  void onClose() override { m_completePopup = nullptr; }

 private:
  bool readFace();
  void drawDish() const;
  void drawTimer();
  void end();

  void leftClicked();
  void rightClicked();
  void adClicked();
  void menuClicked();
  void cookingDelete();

  engine::Ref<OvenDeco> m_oven;
  engine::Ref<CookingInfo> m_cooking;
  bool m_isReady = false;  // when it opened
  int m_secondsLeft = -1;  // as drawn
  // The question whether to throw it away or to watch a video, and the one how to pay for finishing it.
  engine::Weak<engine::Object> m_question;
  engine::Weak<CookingCompletePopup> m_completePopup;
};
