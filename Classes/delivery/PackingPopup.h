#pragma once

#include "common/IShowsOffers.h"
#include "common/Popup.h"
#include "delivery/PackedOrder.h"

class Courier;
class FoodInfo;

// What a customer pays for whatever the player packs. Each box that is filled is stored at once; when all are
// full the courier can go.
class PackingPopup : public Popup, public IShowsOffers {
 public:
  bool init(Courier* courier, PackedOrder* order);
  void offersChanged() override { drawFoodInfo(); }

 private:
  void drawFoodInfo();
  void drawBox(int number, const PackedOrder::Box& box) const;
  void boxClicked(engine::Object* sender, engine::ButtonEvent event);
  void loadFood(const FoodInfo* food);
  void confirmClicked();
  void startCompleted();

  engine::Weak<Courier> m_courier;
  PackedOrder* m_order = nullptr;  // the courier's
  int m_chosenBox = 0;
  int m_bonus = 0;  // percent, while an event runs
  // Of the trip that the server is asked for.
  PackedOrder::Find m_find;
  int m_promised = 0;  // the bonus
};
