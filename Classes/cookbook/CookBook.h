#pragma once

#include <vector>

#include "common/IShowsOffers.h"
#include "common/QtScroll.h"
#include "cookbook/CookBookItemInfo.h"
#include "cookbook/RecipePanel.h"

class CookingInfo;
class IngredientPanel;
class OvenDeco;
class Request;

// The cook book of an oven: the player picks one of its recipes and cooks it. The oven's places and
// the chef's boost are parts of their own (CookingQueue, BoostPanel), and so are a dessert's ingredients.
//
// A cooking costs what the book shows when the player presses the button, also when a sale ends before the
// server has agreed.
class CookBook : public QtScroll, public ICookBook, public IShowsOffers {
 public:
  // In the place of the open one.
  static void open(OvenDeco* oven);
  // The present step of a tutorial goes on in that oven's book.
  static bool isTaughtAt(const OvenDeco& oven);

  ~CookBook() override;
  bool init(OvenDeco* oven);
  void process() override;
  void closeClicked() override;
  void offersChanged() override { drawFoodInfo(); }
  HandPlace taught() override;

  // --- The recipes, by their place in the list ---
  int cellCount(engine::ListView* list) override;
  engine::Size cellSize(engine::ListView* list, int index) override;
  engine::ListCell* cellAt(engine::ListView* list, int index) override;
  const FoodInfo* getSelectedFood() const override { return m_food; }
  void foodSelected(FoodInfo* food) override;
  void setItemInfo(CookBookItemInfo* cell) override;
  void showFoodHelp(FoodInfo* food, RecipeLocks locks) override;

 private:
  bool readBook();
  void keepPlace() const;
  void InitFoodList();
  // Grows with each cooking and with the chef's level.
  int progress() const;
  FoodInfo* getDefaultFood() const;
  // The chosen recipe; also after it has changed.
  void drawFoodInfo();
  void drawCookButton();
  // A tutorial has the player cook now.
  bool isTaughtToCook() const;
  // The dish has to be carried away before the next one, or its plate to be decorated.
  bool isLater() const;

  void makeClicked();
  Request* cookingCreate(const RecipePanel::Offer& offer);
  void onCookingCreateCompleted();
  void upgradeClicked();
  void decoClicked();
  void leftChefClicked() { open(neighbour(-1)); }
  void rightChefClicked() { open(neighbour(1)); }
  // The next oven to that side; after the last one comes the first.
  OvenDeco* neighbour(int step) const;

  engine::Ref<OvenDeco> m_oven;
  engine::Ref<FoodInfo> m_food;  // chosen; none in an empty book
  RecipePanel m_panel;
  RecipePanel::Offer m_offer;                   // what it shows
  engine::Ref<CookingInfo> m_newCooking;        // on its way to the server
  engine::Weak<IngredientPanel> m_ingredients;  // in the cafe

  struct Recipe {
    engine::Ref<FoodInfo> food;
    engine::Ref<CookBookItemInfo> cell;  // made when it comes into sight
  };
  std::vector<Recipe> m_recipes;  // the seasonal ones first
  int m_progress = 0;             // when the list was filled
  engine::Weak<CookBookItemInfo> m_selectedCell;
};
