#pragma once

#include <string>
#include <vector>

#include "common/LayoutNodes.h"
#include "common/ListTap.h"
#include "cookbook/RecipeValues.h"
#include "engine/input/ListView.h"

// Base of the recipes in a cook book's list: the dish with its stars and the cookings towards the next one,
// or why it is locked.
class RecipeCell : public engine::ListCell, protected LayoutNodes {
 public:
  static constexpr engine::Size SIZE{254, 280};

 protected:
  // Once for each cell. The pictures lie on each other.
  bool drawRecipe(const RecipeValues& recipe, bool isLocked, const std::vector<std::string>& pictures);
  // Why it is locked, and the number that stands on that one of the layout's locks.
  void explain(const char* lock, int x, int y, const std::string& number, const std::string& reason) const;
  void explainLevel(int level, const std::string& reason) const;
  virtual void onButtonClicked() = 0;

 private:
  void drawProgress(const RecipeValues& recipe) const;
  void btnBackClicked(engine::Object* sender, engine::ButtonEvent event);

  ListTap m_tap;
};
