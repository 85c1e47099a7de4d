#pragma once

#include "deco/ShopItemCell.h"

class CharacterInfo;

// Somebody who can be hired, with the place where they work. Who works here already is shown as they are,
// with the stars and the time left of their training.
class StaffCell : public ShopItemCell {
 protected:
  void drawFacts() override;
  void drawPicture() const override;
  void get() override;
  void tellSoldOut() override;

 private:
  // None before they are hired.
  CharacterInfo* hired() const;
};

// A pet with its house.
class PetCell : public ShopItemCell {
 protected:
  void drawPicture() const override;
};

// The second floor's manager, who came with it.
class ManagerCell : public DecoCell {
 public:
  bool init();
};
