#pragma once

#include "deco/WallAccInfo.h"

// Hangs on the second floor's outer wall, which goes around the building: its places are those of the first
// floor's front edges.
class OuterWallAccInfo : public WallAccInfo {
 public:
  using WallAccInfo::WallAccInfo;

 protected:
  Shop* building() const override;
  bool isFree(int place) const override;
  void mark(int value) const override;
  engine::Vec2 wallPosition() const override;
  bool isOnMirroredWall() const override;
  Piece piece() const override;
  int sortIndex() const override;
};
