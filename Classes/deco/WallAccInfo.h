#pragma once

#include "deco/ItemInfo.h"

// Hangs on one of the two back walls and cuts its shape out of the wall behind it. Its place along the walls
// is its tile x.
class WallAccInfo : public ItemInfo {
 public:
  using ItemInfo::ItemInfo;

  void block() override;
  void unblock() override;
  void checkVersion(const Shop*) override {}
  bool canInstall() const override;
  void movePosition(engine::Vec2 point) override;
  Tile getBuyOneMorePoint(const ItemInfo* before) const override;
  void clipWall();
  void restoreWall();

 protected:
  engine::Vec2 picturePosition() const override;
  int sortIndex() const override;
  bool isMirrored() const override { return !hasTwoPictures() && isOnSecondWall(); }
  std::string backLayout() const override { return hasTwoPictures() ? layoutWith("_b.ccbi", 5) : ""; }
  bool isSeenFromBehind() const override { return hasTwoPictures() && isOnSecondWall(); }
  engine::Rect touchBox() const override;

 private:
  bool isOnSecondWall() const;
  bool hasTwoPictures() const { return itemId == 4006 || itemId == 4008 || itemId == 4009; }
};
