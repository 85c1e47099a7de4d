#pragma once

#include "common/QtLayer.h"
#include "cookbook/FoodInfo.h"
#include "engine/input/Button.h"

// Tells why a recipe is still locked, and what it will be like.
class FoodHelp : public QtLayer {
 public:
  bool init(const FoodInfo* food, RecipeLocks locks);
  void backKeyClicked() override { close(); }

 private:
  void closeClicked(engine::Object* sender, engine::ButtonEvent event);
};
