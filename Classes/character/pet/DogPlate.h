#pragma once

#include "character/pet/StreetPetInfo.h"
#include "shop/MapThing.h"

// The plate at the quay, with what the next stray likes to eat. While it is empty a tap tells how long the
// player has to wait, and offers to call one.
class DogPlate : public MapThing {
 public:
  explicit DogPlate(Shop* world);
  ~DogPlate() override;

  void draw() override;
  void process() override;
  void leave() override { m_stray->hide(); }
  void arrive() override { m_stray->Init(); }

 private:
  void drawFood();
  void dogPlateClicked();

  engine::Weak<Shop> m_shop;
  engine::Ref<StreetPetInfo> m_stray;  // that comes for the food
  engine::Weak<engine::Node> m_plate;
  int m_food = -1;  // that lies there; -1: none
};
