#pragma once

#include <array>

#include "common/IShowsOffers.h"
#include "common/Popup.h"
#include "rules/Delivery.h"
#include "user/Rewards.h"

class BikeOrder;
class FoodInfo;

// The order on the bike's board: who wants which dishes, how many of them are there, and what it pays. When
// all are there the bike can go.
class BikeOrderPopup : public Popup, public IShowsOffers {
 public:
  bool init(BikeOrder* bike);
  void process() override;
  void offersChanged() override { drawPayment(); }

 private:
  void drawFood();
  void drawPayment();
  void confirmClicked();
  void bikeOrderStartCompleted();
  Reward findOnTheWay(int luck) const;

  engine::Weak<BikeOrder> m_bike;
  struct Dish {
    const FoodInfo* food = nullptr;
    int portions = 0;
    int stock = -1;  // as shown
  };
  std::vector<Dish> m_dishes;
  int m_total = 0;
  int m_bonus = 0;  // percent, while an event runs
  // Of the trip that the server is asked for.
  Reward m_found;
  int m_exp = 0;
  int m_promised = 0;  // the bonus
};
