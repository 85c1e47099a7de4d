#pragma once

#include "cookbook/FoodInfo.h"
#include "deco/DecoItemCell.h"

// The piece comes to the floor, to be put in its place; the shop closes.
void placeFromShop(const ItemInfo& item);
// The same from any of the windows.
void placeFromWindow(const ItemInfo& item, int grade);
// There can be as many food tables as open recipes.
void tellFoodTableLimit();
// Nobody is trained while the player furnishes, who is told so.
bool refusesTraining();

// A thing for sale: its price, and what the player still lacks for it. A tap puts it on the floor, where it
// is paid.
class ShopItemCell : public DecoItemCell {
 public:
  // The tutorial's hand shows this one.
  bool isTaught() const;

 protected:
  void drawFacts() override;
  void onButtonClicked() override;

  // The floor can't have another one.
  bool isSoldOut() const;
  // A tap on one that can be had, and on one that can't be had again.
  virtual void get();
  virtual void tellSoldOut();

 private:
  void drawDiscount() const;
  // Answers whether something is missing.
  bool drawLocks() const;
  bool drawLevelLock() const;
  void drawLock(const char* layer, int number) const;
  FoodInfo* missingRecipe() const;

  engine::Ref<FoodInfo> m_recipe;  // to be mastered first
};

// Something that only events give. What the player has of it lies in the storage.
class EventItemCell : public DecoItemCell {
 protected:
  void drawFacts() override;
  void onButtonClicked() override;
};
