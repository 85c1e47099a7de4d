#pragma once

#include "deco/ItemInfo.h"

// A tile that lies on the floor, under the furniture. The one with item id 0 is the entrance: it lies at one
// of the front edges, where the fence has its gap.
class FloorTile : public ItemInfo {
 public:
  using ItemInfo::ItemInfo;

  bool isDoor() const { return itemId == 0; }
  void block() override;
  void unblock() override;
  bool canInstall() const override;
  void movePosition(engine::Vec2 point) override;
  void putAt(Tile tile, int toDirection) override;
  bool touches(float margin = 0) const override;
  // Upstairs the manager comes there, as on the floor itself.
  void itemClicked() override;

 protected:
  int sortIndex() const override;
  // Some have a picture for each way that they lie.
  std::string backLayout() const override;
  bool isSeenFromBehind() const override;
  bool isMirrored() const override { return !hasTwoPictures() && ItemInfo::isMirrored(); }

 private:
  bool hasTwoPictures() const { return isDoor() || itemId == 4000 || itemId == 4001; }
  bool isBesidePetHouse(const Shop& shop) const;
};
