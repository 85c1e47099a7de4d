#pragma once

#include <optional>
#include <vector>

#include "common/LayoutNodes.h"
#include "cookbook/MissingIngredients.h"
#include "engine/node/Scene.h"
#include "tutorial/HandPlace.h"

// What the chosen recipe takes out of the pantry, in a cook book of the cafe. All that is missing can be
// bought here at once; a button leads to the store itself.
class IngredientPanel : public engine::Layer, private LayoutNodes {
 public:
  bool init();
  void show(FoodInfo* recipe);
  void update(float seconds) override;
  // Everything is there.
  bool isComplete() const { return m_missing && m_missing->isEmpty(); }
  // What brings the rest.
  HandPlace taught() const { return button("btnBuyAll"); }

 private:
  void drawIngredients();
  void drawIngredient(const IngredientItemInfo& needed);
  void drawOffer();
  void drawPrices();

  void ingredientClicked(engine::Object* sender, engine::ButtonEvent event);
  void buyAllClicked();
  void moveClicked();

  engine::Ref<FoodInfo> m_recipe;
  std::optional<MissingIngredients> m_missing;  // as drawn
  std::optional<std::vector<int>> m_owned;      // of each ingredient, as drawn
  std::vector<engine::Weak<engine::Button>> m_buttons;
  engine::Weak<engine::Object> m_question;  // whether to buy what is missing
};
