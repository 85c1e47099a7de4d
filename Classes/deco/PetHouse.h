#pragma once

#include "character/pet/PetInfo.h"
#include "deco/ItemInfo.h"

// The home of one pet, inside or along the front edges outside (then tile x is -1 or tile y is the floor's
// `sizeV`). A tap offers its skins and the pet's levels.
class PetHouse : public ItemInfo {
 public:
  using ItemInfo::ItemInfo;

  void Init(Shop* shop);
  bool isOut(const Shop* shop) const;
  // Its place along the front edges when it stands outside.
  int getIndex(const Shop* shop) const;
  void block() override;
  void unblock() override;
  bool canInstall() const override;
  void itemClicked() override;

  engine::Ref<PetInfo> pet;  // none before the house stands somewhere

 protected:
  int sortIndex() const override;
  engine::Vec2 picturePosition() const override;
  engine::Rect touchBox() const override;
  bool takesTouches() const override { return true; }
  void keepOnGrid() override;

 private:
  void mark(int value);
};
