#pragma once

#include "boatOrder/BoatOrderManager.h"
#include "common/Popup.h"

class BoatOrder;
class FoodInfo;

// The boat at the dock: four rows of four boxes. The player loads one box, or all that there are dishes for,
// and is paid for each. When all are loaded the boat leaves and brings more than that.
class BoatOrderPopup : public Popup {
 public:
  bool init(BoatOrder* boat);
  void process() override;
  // What one box of each row costs.
  std::int64_t getTotalPrice() const;

 private:
  void boxClicked(engine::Object* sender, engine::ButtonEvent event);
  void loadAllClicked();
  void loadClicked();
  void loadFoodCompleted();
  void completeClicked();
  void completeOrderCompleted();

  // The boxes for which there are dishes.
  BoatVisit::Boxes findLoadable() const;
  int countChosen(int row) const;
  int goldOfChosen() const;
  Reward drawReward() const;

  void drawFood();
  void drawTopBox();
  void drawFoodNumber();
  void drawBoat();
  void drawBonus();
  void drawTimer();

  engine::Weak<BoatOrder> m_boat;
  std::array<const FoodInfo*, rules::BOAT_ROWS> m_dishes{};  // of each row
  BoatVisit::Boxes m_chosen{};
  int m_row = -1, m_box = -1;  // the only one chosen; none while all that can be loaded are
  int m_stock = -1;            // as shown, of that dish
  int m_left = -1;             // as shown, until it leaves
  int m_level = -1;            // as shown, of the boat

  // What a complete order brings.
  int m_exp = 0;
  int m_gold = 0;
  Reward m_reward;
};
