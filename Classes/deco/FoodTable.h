#pragma once

#include "cookbook/FoodInfo.h"
#include "deco/ItemInfo.h"

class FoodStorageInfo;
class OvenDeco;

// Where cooked food waits for guests: one dish at a time, up to the table's capacity.
class FoodTable : public ItemInfo {
 public:
  using ItemInfo::ItemInfo;

  int getOriginalCapacity() const { return capacityOf(*this); }
  // Also of one in the catalogue or the storage.
  static int capacityOf(const ItemInfo& table);
  // The kitchen's pet makes room for more.
  int getCapacity() const;
  // Portions and capacity, as "20/500".
  std::string getFilling() const;
  void process();
  void drawItem(Shop* shop) override;
  void setItemOpacity(int opacity) override;

  int foodTableId = 0;  // the number by which the saved dishes find the table
  engine::Ref<FoodInfo> food;
  bool sellFirst = false;  // guests are served from it first
  void setSellFirst(bool on);

  // --- The dish. Callers know that it fits: the table is empty, or has the same one and room. ---
  // The oven's first dish, all of it.
  void addFood(OvenDeco* oven);
  // As much of the other table's dish as there is room for.
  void addFood(FoodTable* source);
  // So many portions out of that slot of the food storage, as far as there is room.
  void addFood(FoodStorageInfo* slot, int portions);
  // Nothing happens when there is none left.
  void throwFoodAway();
  void onCookingMoveCompleted();
  void onStoredFoodCompleted();
  void drawFood();
  void deleteFood();
  // A guest of the second floor took a portion.
  void foodTaken();

  // How full the table is, in numbers above it.
  void drawCapacity(bool show);

  // --- The player. While a finger is on a table, all of them tell how full they are. ---
  bool shopTouchBegan(const engine::Touch& touch) override;
  bool shopTouchMoved(const engine::Touch& touch) override;
  bool shopTouchEnded(const engine::Touch& touch) override;
  void itemClicked() override;
  void enterDeco() override;
  void exitDeco() override;

 protected:
  bool takesTouches() const override { return true; }
  std::string getLoss() const override;
  void loseContents() override;

 private:
  // An oven's dish on its way, until the server agrees.
  struct Delivery {
    engine::Weak<OvenDeco> oven;
    int bonusExpPercent = 0;
    rules::Good part = rules::NOTHING;  // for the pantry, found with it
  };

  bool isInGradeTest() const;
  void put(const FoodInfo& dish, int portions);
  void showCapacities(bool show) const;
  void drawSellFirst(bool on);
  void drawFoodTaken();
  void removeFoodTaken();

  Delivery m_delivery;
  engine::Weak<engine::Node> m_sellFirst;
  engine::Weak<engine::Layer> m_capacity;
  engine::Weak<engine::Layer> m_taken;  // the portion that rises from the dish
  int m_takenFrames = 0;                // that it still takes
};
