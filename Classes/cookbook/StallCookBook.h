#pragma once

#include <vector>

#include "common/IShowsOffers.h"
#include "common/QtScroll.h"
#include "cookbook/Stall.h"
#include "cookbook/StallRecipeCell.h"
#include "user/SaveReason.h"

// Base of the cook books of those who sell from where they cook: all their dishes, of which the player picks
// one and cooks it. Their places are a part of its own (CookingQueue).
class StallCookBook : public QtScroll, public IShowsOffers {
 public:
  ~StallCookBook() override;
  void process() override;
  void closeClicked() override;
  void offersChanged() override { drawFoodInfo(); }

  int cellCount(engine::ListView* list) override;
  engine::Size cellSize(engine::ListView* list, int index) override;
  engine::ListCell* cellAt(engine::ListView* list, int index) override;
  void foodSelected(StallRecipe* food);

 protected:
  using Recipes = std::vector<engine::Ref<StallRecipe>>;
  // Gold that the server hasn't heard of is reported before a dish is paid, with that reason.
  bool init(Stall* stall, Recipes recipes, SaveReason saveReason);

 private:
  void fillList();
  // Grows with each cooking, and when a recipe opens.
  int progress() const;
  void drawFoodInfo();

  void makeClicked();
  Request* cookConfirm(const RecipePanel::Offer& offer);
  void onCookingCreateCompleted();

  engine::Listener<Stall> m_stall;
  engine::Ref<engine::Object> m_kept;  // the stall, as long as the book is open
  Recipes m_recipes;
  SaveReason m_saveReason = SaveReason::IN_PLAY;
  engine::Ref<StallRecipe> m_food;  // chosen
  RecipePanel m_panel;
  RecipePanel::Offer m_offer;        // what it shows
  engine::Ref<StallDish> m_newDish;  // on its way to the server

  std::vector<engine::Ref<StallRecipeCell>> m_cells;  // made when they come into sight
  int m_progress = 0;                                 // when the list was filled
};
