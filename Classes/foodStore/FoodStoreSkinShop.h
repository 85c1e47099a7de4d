#pragma once

#include "deco/LookShop.h"

class FoodStore;

// The looks of the ingredient store. The cafe's manager has to be trained for them, and they cost diamonds.
class FoodStoreSkinShop : public LookShop {
 public:
  bool init(FoodStore* store);

  Look lookOf(int skin) const override;
  void drawLook(int skin, engine::Node* layer) const override;
  void chosen(int skin) override;

 private:
  static bool owns(int skin);
  void buySkin(int skin);
  void buySkinCompleted();
  void setSkin(int skin);
  void setSkinCompleted();

  engine::Ref<FoodStore> m_store;
  int m_asked = 0;
};
