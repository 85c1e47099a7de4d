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
  // --- The wall that it hangs on ---
  virtual Shop* building() const { return getShop(); }  // whose walls these are
  virtual bool isFree(int place) const;
  virtual void mark(int value) const;
  virtual engine::Vec2 wallPosition() const;
  virtual bool isOnMirroredWall() const;
  // The piece of it that is cut: its tag, its height, and how far below `wallPosition` a cut counts from.
  struct Piece {
    int tag, z;
    float drop;
  };
  virtual Piece piece() const;

  engine::Vec2 picturePosition() const override;
  int sortIndex() const override;
  bool isMirrored() const override { return !hasTwoPictures() && isOnMirroredWall(); }
  std::string backLayout() const override { return hasTwoPictures() ? layoutWith("_b.ccbi", 5) : ""; }
  bool isSeenFromBehind() const override { return hasTwoPictures() && isOnMirroredWall(); }
  engine::Rect touchBox() const override;

 private:
  bool hasTwoPictures() const { return itemId == 4006 || itemId == 4008 || itemId == 4009; }
};
