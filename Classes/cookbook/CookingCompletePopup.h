#pragma once

#include "common/Popup.h"
#include "engine/base/Listener.h"

// The screen that asks how to finish a cooking at once: a cook book, or the popup of an oven, the truck or
// the social stand.
class ICookingComplete {
 public:
  virtual ~ICookingComplete() = default;
  // The player pays that much viroru, or uses a magic potion (1). The other is 0; there is no third way.
  // Finishes the cooking and closes the popup, at once or when the server has agreed.
  virtual void onCompleteCooking(int cash, int potion) = 0;
  // The popup is going.
  virtual void onClose() = 0;
};

// Asks whether viroru or a magic potion is to finish a cooking. The price stays the one that the player was
// shown, however long they think.
class CookingCompletePopup : public Popup {
 public:
  bool init(ICookingComplete* listener, int price);
  void closeClicked() override;

 private:
  void viroruClicked();
  void diamondClicked();

  engine::Listener<ICookingComplete> m_listener;
  int m_price = 0;  // viroru
};
