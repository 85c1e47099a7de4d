/*
 * Turns the number of cookings into stars; after a change setGrade must run before getGradeCnt,
 * which reads the stored grade.
 */
#include "cookbook/RecipeValues.h"

#include "Kelpmoor.h"
#include "rules/Recipes.h"

const std::string& RecipeValues::getName() const {
  return m_kelpmoor->isKorean() ? name : name2;
}

void RecipeValues::setGrade() {
  grade = rules::starsOf(cookingCnt);
}

int RecipeValues::getGradeCnt() const {
  return rules::cookingsForNextStar(grade);
}
