#pragma once

#include "shop/BubblePopup.h"

class ItemInfo;
class Restaurant;

// A strip along the lower edge about a piece that the player has tapped: its name, its stars, and the way to
// the next one. The piece glows meanwhile.
class DecoInfo : public BubblePopup {
 public:
  bool init(ItemInfo* item);
  void show(engine::Node* over) override;
  void process() override;
  // It goes down first.
  void closeClicked() override;
  bool wouldClaim(engine::Vec2 screen) const override;

  void drawStar() const;

 private:
  void upgradeClicked();

  engine::Ref<ItemInfo> m_item;
};

// Whether the player has switched on that furniture there takes taps.
bool canTapFurniture(const Restaurant& restaurant);
// After a tap on a piece that has grades.
void openDecoInfo(ItemInfo* item);
void exitDecoInfo();
