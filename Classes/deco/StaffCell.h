#pragma once

#include "deco/ShopItemCell.h"

class CharacterInfo;
class PetInfo;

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

// A pet with its house. One that lives here is shown with its name, its level and its way to the next one.
class PetCell : public ShopItemCell {
 protected:
  void drawFacts() override;
  void drawPicture() const override;
  void tellSoldOut() override;

 private:
  void drawPetUpgradeInfo(const PetInfo& pet) const;
  // None before its house is placed.
  PetInfo* owned() const;
};

// The second floor's manager, who came with it and can be trained.
class ManagerCell : public DecoCell {
 public:
  bool init();

 protected:
  void onButtonClicked() override;
};
