#pragma once

#include "common/QtLayer.h"
#include "engine/input/Button.h"

class FoodInfo;

// Congratulates the player: a recipe has gained a star, and one more side dish fits on its plate.
class FoodLevelUp : public QtLayer {
 public:
  bool init(const FoodInfo& food);
  void backKeyClicked() override { close(); }

 private:
  void closeClicked(engine::Object* sender, engine::ButtonEvent event);
};
