#pragma once

#include "common/QtLayer.h"
#include "engine/base/Listener.h"
#include "engine/input/Button.h"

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
class CookingCompletePopup : public QtLayer {
 public:
  bool init(ICookingComplete* listener, int price);
  void closeClicked(engine::Object* sender = nullptr,
                    engine::ButtonEvent event = engine::ButtonEvent::ReleaseInside);
  void backKeyClicked() override { closeClicked(); }

 private:
  void viroruClicked(engine::Object* sender, engine::ButtonEvent event);
  void diamondClicked(engine::Object* sender, engine::ButtonEvent event);

  engine::Listener<ICookingComplete> m_listener;
  int m_price = 0;  // viroru
};
