#pragma once

#include <vector>

#include "common/LayoutNodes.h"
#include "common/QtLayer.h"
#include "tutorial/HandPlace.h"

// A screen or popup whose looks stand in a layout file. One call opens it, over whatever shows:
//
//   bool FoodHelp::init(const FoodInfo* food) {
//     if (!read("ccb/cooking/food_info.ccbi")) return false;
//     label("labelTitle")->setText(food->getName());
//     return true;
//   }
//
//   openPopup<FoodHelp>(food);
//
// It keeps touches from what lies below, darkens it, and hears the back key. Once closed it is gone.
class Popup : public QtLayer, protected LayoutNodes {
 public:
  // The close button and the back key.
  virtual void closeClicked() { close(); }
  void backKeyClicked() override { closeClicked(); }
  // Quick clicks close one window after the other where their crosses lie in one place.
  void close();
  // Each frame of the restaurant, while the popup is open.
  virtual void process() {}
  // The game goes to the background, from where it may not come back: what the player has done here and the
  // server doesn't know is saved now.
  virtual void gamePauses() {}
  // The player comes back from somebody's restaurant, while the popup has waited at home.
  virtual void playerReturns() {}
  // The server has refused something, and what is listed here may be as old. What each start asks for has
  // just been heard anew.
  virtual void lookAgain() {}
  // Where the tutorial's hand points while its present step leads through here; nowhere at other steps.
  virtual HandPlace taught() { return {}; }
  // Where it points then: to what closes the popup.
  virtual HandPlace wayOut();
  // For `openPopup`.
  virtual void show(engine::Node* over);

 protected:
  // Reads the layout and places its 1080 x 720 in the middle of the screen. False when it can't be read:
  // nothing opens then.
  bool read(std::string_view layout, engine::Bindings bindings = {});

 private:
  engine::Button* cross() const;
};

// The popups that are open, the latest last.
const std::vector<engine::Weak<Popup>>& openPopups();

// Opens it over a screen or another popup. None when it has nothing to show.
template <class P, class... Args>
P* openPopupOver(engine::Node* screen, Args&&... args) {
  P* popup = engine::create<P>(std::forward<Args>(args)...);
  if (popup) popup->show(screen);
  return popup;
}

// The scene's screen, over which everything else opens.
engine::Node* frontScreen();

template <class P, class... Args>
P* openPopup(Args&&... args) {
  return openPopupOver<P>(frontScreen(), std::forward<Args>(args)...);
}

// The open one of that class; none while there is none.
template <class P>
P* openedPopup() {
  for (const auto& popup : openPopups()) {
    if (auto* found = dynamic_cast<P*>(popup.get())) return found;
  }
  return nullptr;
}
