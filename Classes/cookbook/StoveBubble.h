#pragma once

#include "cookbook/CookingCompletePopup.h"
#include "cookbook/DishGauge.h"
#include "cookbook/Stove.h"
#include "shop/BubblePopup.h"

// Base of the bubbles beside whoever cooks, about the dish that stands first there. While it cooks, the
// player can have it done at once or call it off; later throw it away. The bubble goes when that changes.
class StoveBubble : public BubblePopup, public ICookingComplete {
 public:
  void process() override;

  void onCompleteCooking(int cash, int potion) override;
  void onClose() override { m_completePopup = nullptr; }

 protected:
  // First: whose dish it is. False when there is none.
  bool choose(Stove* stove);
  bool isReady() const { return m_isReady; }
  // The layout's buttons.
  engine::Bindings buttons();
  // After the layout and the dish's picture: its name and portions, and what each brings.
  void drawFace(int price) const;

  // It is ready, and the player presses the left button; in either state the one for the cook book.
  virtual void readyClicked() = 0;
  virtual void menuClicked() = 0;
  // Away with it; the player is asked first.
  virtual void rightClicked();
  // Whether it shall go, with what is lost or comes back.
  virtual std::string lossQuestion() const;
  void end();

 private:
  void leftClicked();
  void cookingDelete();

  engine::Listener<Stove> m_stove;
  engine::Ref<engine::Object> m_kept;  // the stove, as long as the bubble is open
  engine::Ref<Cooking> m_cooking;
  bool m_isReady = false;  // when it opened
  DishGauge m_gauge;
  int m_refund = 0;  // as asked
  // How to pay for finishing it.
  engine::Weak<CookingCompletePopup> m_completePopup;
};
