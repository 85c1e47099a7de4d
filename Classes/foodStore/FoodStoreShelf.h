#pragma once

#include <utility>
#include <vector>

#include "common/Popup.h"
#include "cookbook/FoodInfo.h"

class FoodStore;
class FoodStoreItem;

// The ingredient store's window: one of its shelves, with what is for sale there. A purchase is in the pantry
// at once; the server hears of all of them together when the window closes, or before a shelf gets better.
class FoodStoreShelf : public Popup {
 public:
  // What the recipe takes is marked.
  bool init(FoodInfo* recipe);
  void process() override;
  void closeClicked() override;
  HandPlace taught() override;
  // Whether there is gold, stock and room for what the cafe's tutorial still asks for.
  static bool canLearn();
  // After one unit of an ingredient was asked for.
  void buyUnit(FoodStoreItem* item);
  // After the shelf, its stock or what the player has was changed elsewhere.
  void drawShelf();

 private:
  // Of the cafe's tutorial: two of each that the first dessert takes.
  static bool isTaught();
  // What the lesson doesn't need waits until it is over. The player is told.
  static bool refuses();
  static bool hasLearned(int shelf);

  void fillShelf();
  void drawTotals() const;
  void showNextShelf(int step);
  void leftClicked();
  void rightClicked();
  void upgradeClicked();
  void skillClicked();

  void foodStoreUpdate(void (FoodStoreShelf::*then)());
  void send();
  void onCompleteUpdateFoodStore() { (this->*m_afterSave)(); }
  void popupUpgrade();
  void leave();

  engine::Weak<FoodStore> m_store;
  engine::Ref<FoodInfo> m_recipe;
  std::vector<engine::Weak<FoodStoreItem>> m_items;
  std::pair<int, int> m_drawn;  // the largest stock, and what the pantry holds
  void (FoodStoreShelf::*m_afterSave)() = nullptr;
};
