#pragma once

#include "deco/ItemInfo.h"
#include "engine/base/Callback.h"

// What the player has picked up while they decorate. It follows the finger from tile to tile, shows whether
// it may stand there, and has its buttons around it. A new covering shows on the map instead of the old one.
//
// It doesn't end by itself: whoever made it hears what the player has done, and deselects.
class DecoSelection : public engine::Object, public IMapTouch {
 public:
  enum Deed { MOVED, BOUGHT, ONE_MORE, SOLD, STORED, CANCELLED };
  // `isNew` for something that doesn't belong to the floor yet. It does when BOUGHT is told; what didn't come
  // from the storage is still unpaid then.
  DecoSelection(ItemInfo* selected, bool isNew, engine::Callback<Deed> done);
  ~DecoSelection() override { deselect(); }
  // What the player hasn't confirmed goes back to where it was.
  void deselect();
  // Something new becomes part of the floor, if it may stand there.
  void install();

  ItemInfo* getItem() const { return m_item; }
  // All that its buttons cover of the screen.
  engine::Rect buttonsOnScreen() const;
  struct Place {
    Tile tile;
    int direction = 0;
  };
  // Where it stays if the player lets go now.
  Place getPlace() const;
  // What buys something new; none for other things.
  engine::Button* buyButton() const { return m_btnBuy; }
  bool shopTouchBegan(const engine::Touch& touch) override;
  bool shopTouchMoved(const engine::Touch& touch) override;
  bool shopTouchEnded(const engine::Touch& touch) override;

 private:
  void checkClicked(engine::Object* sender, engine::ButtonEvent event);
  void buyClicked(engine::Object*, engine::ButtonEvent) { install(); }
  void plusClicked(engine::Object* sender, engine::ButtonEvent event);
  void cancelClicked(engine::Object* sender, engine::ButtonEvent event);
  void rotateClicked(engine::Object* sender, engine::ButtonEvent event);
  void sellClicked(engine::Object* sender, engine::ButtonEvent event);
  void storageClicked(engine::Object* sender, engine::ButtonEvent event);
  void sell();
  void store();

  void open();
  void drawStars();
  void refresh();
  void placeChanged();
  void showPlace(bool isFree);
  engine::Vec2 foot() const;
  bool isOnWall() const {
    return m_item->kind == WALL_ACC || m_item->kind == WALL || m_item->kind == OUTER_WALL_ACC;
  }

  void leaveOthersTile();
  bool leaveFloor();
  void settle();

  engine::Ref<ItemInfo> m_item;
  bool m_isNew;
  engine::Callback<Deed> m_done;
  const Place m_before;
  bool m_isHeld = false;
  bool m_isDone = false;  // installed or off the floor: nothing is left to put in order
  engine::Weak<engine::Node> m_bar, m_marker;
  engine::Weak<engine::Button> m_btnCheck, m_btnBuy, m_btnRotate, m_btnPlus, m_btnSell, m_btnStorage;
};
