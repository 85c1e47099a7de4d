/*
 * Draws a recipe's card once, when it is made, with the lock's picture, number and reason if it is
 * closed, and passes presses on.
 */
#include "cookbook/StallRecipeCell.h"

#include <string>

#include "Kelpmoor.h"
#include "common/QtUtil.h"

StallRecipeCell::StallRecipeCell(StallRecipe* food, Selected selected) : m_food(food), m_selected(selected) {
  const bool isOpen = food->isOpen();
  drawRecipe(*food, !isOpen, food->getPictures());
  if (isOpen) return;
  const StallRecipe::Lock lock = food->getLock();
  explain(lock.picture, 99, 116, std::to_string(lock.number), lock.reason);
}

void StallRecipeCell::onButtonClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Asks the recipe again instead of trusting what was drawn.
  if (m_food->isOpen()) m_selected(m_food);
}
