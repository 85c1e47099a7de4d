#pragma once

#include <vector>

#include "common/QtScroll.h"
#include "cookbook/RecipePanel.h"
#include "foodTruck/TruckCookBookItemInfo.h"
#include "foodTruck/TruckCookingInfo.h"
#include "foodTruck/TruckFoodInfo.h"

class FoodTruck;
class Request;

// The cook book of the food truck: all its dishes, of which the player picks one and cooks it. The truck's
// places and its boost are parts of their own (CookingQueue, BoostPanel).
class TruckCookBook : public QtScroll {
 public:
  ~TruckCookBook() override;
  bool init(FoodTruck* truck);
  void process() override;
  void closeClicked() override;

  int cellCount(engine::ListView* list) override;
  engine::Size cellSize(engine::ListView* list, int index) override;
  engine::ListCell* cellAt(engine::ListView* list, int index) override;
  void foodSelected(TruckFoodInfo* food);

 private:
  void fillList();
  // Grows with each cooking and with the truck's level.
  int progress() const;
  void drawFoodInfo();

  void makeClicked();
  Request* cookingCreate();
  void onCookingCreateCompleted();

  engine::Ref<FoodTruck> m_truck;
  engine::Ref<TruckFoodInfo> m_food;  // chosen
  RecipePanel m_panel;
  RecipePanel::Offer m_offer;                  // what it shows
  engine::Ref<TruckCookingInfo> m_newCooking;  // on its way to the server

  std::vector<engine::Ref<TruckCookBookItemInfo>> m_cells;  // made when they come into sight
  int m_progress = 0;                                       // when the list was filled
};
