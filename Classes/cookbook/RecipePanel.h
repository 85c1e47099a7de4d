#pragma once

#include "cookbook/FoodInfo.h"
#include "engine/node/Layout.h"

// The chosen recipe on a cook book's page: the dish, and what a cooking of it takes and gives.
struct RecipePanel {
  // At this moment. Pets, events and the season's challenge change it.
  struct Offer {
    int cost = 0;         // gold
    int discount = 0;     // percent of it
    bool isSale = false;  // an event's
    int portions = 0;
    int bonus = 0;  // percent of them
    int price = 0;  // what each is sold for
  };
  static Offer offerOf(const FoodInfo& food);

  void bind(engine::Bindings& bindings);
  // A dish from an oven, with the side dishes on its plate; or one that the book draws itself.
  void draw(const FoodInfo& food, const Offer& offer) const;
  void draw(const RecipeValues& recipe, const Offer& offer) const;

 private:
  void drawDish(const FoodInfo& food) const;
  void drawBonuses(const Offer& offer) const;
  void drawDecoCnt(const FoodInfo& food) const;

  engine::Weak<engine::Node> layerBakery, layerFoodName, layerNumber, layerDecoCnt, sprNameBg, sprBgNum;
};
