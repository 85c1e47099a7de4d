#pragma once

#include "common/Popup.h"

class ItemInfo;

// A small popup in a bubble, beside something that stands on the map. Touches beside the bubble are for the
// map, and the next tap there closes it. One is open at most.
class BubblePopup : public Popup {
 public:
  void show(engine::Node* over) override;
  bool wouldClaim(engine::Vec2 screen) const override;
  bool touchBegan(const engine::Touch& touch) override { return wouldClaim(touch.position); }

 protected:
  // Without closing what else is open.
  void appear(engine::Node* over);
  // Reads the bubble, whose 0,0 is its middle, and shows it on the side of the thing where there is more
  // room. Its tails point to either side. False when it can't be read.
  bool readBubble(const char* layout, const engine::Bindings& bindings, const ItemInfo& beside);
  // Beside that point of the screen.
  bool readBubble(const char* layout, const engine::Bindings& bindings, engine::Vec2 beside);
  bool isLeft() const { return m_isLeft; }

 private:
  bool m_isLeft = false;
};

// Closes the small popups; answers whether one was open.
bool deletePopup();
