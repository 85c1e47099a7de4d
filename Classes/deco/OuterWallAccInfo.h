#pragma once

#include "deco/ItemInfo.h"

// Hangs on the second floor's outer wall. Its place along the wall is its tile x.
class OuterWallAccInfo : public ItemInfo {
 public:
  using ItemInfo::ItemInfo;

  void block() override;
  void unblock() override;
  void checkVersion(const Shop*) override {}

 protected:
  engine::Vec2 picturePosition() const override;
  int sortIndex() const override;

 private:
  void mark(int value) const;
};
