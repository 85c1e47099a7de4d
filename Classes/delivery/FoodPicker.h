#pragma once

#include <vector>

#include "common/QtScroll.h"
#include "delivery/FoodChoice.h"
#include "foodStorage/DishCard.h"

// Lists the dishes of which a floor has so many portions, on its tables and in its food storage. The player
// chooses one.
class FoodPicker : public QtScroll {
 public:
  // Whoever asked hears of a dish that still has as many.
  bool init(FoodChoice* choice, int portions, engine::Callback<const FoodInfo*> chosen);
  void process() override;
  void closeClicked() override;

  int cellCount(engine::ListView*) override { return static_cast<int>(m_dishes.size()); }
  engine::Size cellSize(engine::ListView*, int) override { return DishCard::SIZE; }
  engine::ListCell* cellAt(engine::ListView* list, int index) override;

  void dishClicked(const FoodInfo* recipe);

 protected:
  // Another choice's dishes, from where the player has left them.
  void list(FoodChoice* choice);
  // Whether it shall be that dish; `loadFood` follows a yes.
  virtual void ask(const FoodInfo* recipe);
  void loadFood();

 private:
  void savePosition();
  // Those that are there now. Each goes on telling how much there is, and none goes under the player's
  // finger.
  void InitFoodList();
  void sort();
  void sortBy(int order);
  void sortQtyClicked();
  void sortPriceClicked();
  void sortFoodClicked();

  engine::Ref<FoodChoice> m_choice;
  int m_portions = 0;
  engine::Callback<const FoodInfo*> m_chosen;
  std::vector<const FoodInfo*> m_dishes;
  const FoodInfo* m_clicked = nullptr;
};
