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
  void clipWall();
  void restoreWall();

 protected:
  engine::Vec2 picturePosition() const override;
  int sortIndex() const override;
  bool isMirrored() const override;
};
