#pragma once

#include "cookbook/FoodInfo.h"
#include "deco/DecoCell.h"
#include "rules/SeasonalRecipes.h"

// A recipe of a season. It can be bought in its month, and then be switched on and off: only what is on is
// offered to guests and has a food table.
class SeasonalRecipeCell : public DecoCell {
 public:
  bool init(FoodInfo* recipe);
  void update(float seconds) override;

 protected:
  void onButtonClicked() override;
  void infoTapped() override;

 private:
  bool isBought() const;
  bool isOn() const;
  bool isOnSale() const;
  void drawOffer();
  void drawEventFoodTimer() const;
  void setSprite() const;

  void offer();
  void onCompleteHalloweenRecipeBuy();
  void onCompleteHalloweenRecipeOn();

  engine::Ref<FoodInfo> m_food;
  rules::SeasonalRecipe m_recipe;
};
