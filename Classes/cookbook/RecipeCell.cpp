/*
 * Fills a card of the recipe list from its layout, either with the player's progress or greyed for
 * a lock. drawRecipe has to come first, since it reads the layout; for a locked recipe explain or
 * explainLevel can then add the reason to it. Taps pass through btnBackClicked to the derived
 * cell's onButtonClicked.
 */
#include "cookbook/RecipeCell.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "rules/Recipes.h"

namespace {

constexpr engine::Color TEXT{32, 32, 32};
constexpr engine::Color GREY{128, 128, 128};

// The numbers of a cell: plain ones, and what the player has reached.

}  // namespace

bool RecipeCell::drawRecipe(const RecipeValues& recipe, bool isLocked,
                            const std::vector<std::string>& pictures) {
  setSize(SIZE);
  if (!readBelow(this, "ccb/cooking/cookbook_item.ccbi",
                 engine::Bindings().selector("btnBackClicked", this, &RecipeCell::btnBackClicked)))
    return false;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const engine::Color tint = isLocked ? GREY : engine::WHITE;
  for (const std::string& picture : pictures) {
    // Drawn in the given order onto the same spot. The result may be null, so the tint is set
    // under a check.
    engine::Sprite* sprite = graphics.drawImage(picture, 127, 60, node("layerImage"), 0.3F, 0.3F, {0.5F, 0});
    if (sprite) sprite->setColor(tint);
  }
  graphics.drawBorderedString(126, 218, recipe.getName(), root(),
                              {.color = isLocked ? engine::WHITE : TEXT,
                               .outline = isLocked ? TEXT : engine::WHITE,
                               .box = {210, 90}});
  button("btnBack")->setColor(tint);
  node("layerTimer")->setVisible(!isLocked);
  if (!isLocked) drawProgress(recipe);
  return true;
}

void RecipeCell::explain(const char* lock, int x, int y, const std::string& number,
                         const std::string& reason) const {
  label("labelDescription")->setVisible(true);
  label("labelDescription")->setText(reason);
  node(lock)->setVisible(true);
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Center, x, y, number, node(lock));
}

void RecipeCell::explainLevel(int level, const std::string& reason) const {
  explain("layerLock", 99, 116, std::to_string(level), reason);
}

void RecipeCell::drawProgress(const RecipeValues& recipe) const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Node* layer = node("layerNumber");
  // A grade of 0 leaves out the row altogether, unlit stars included. Grade 2 lights the stars at
  // x 52 and 82 and draws the rest as background.
  for (int star = 0; recipe.grade > 0 && star < rules::ALL_STARS; ++star) {
    graphics.drawImage(
        star < recipe.grade ? "ui/08COOK/COOK_book_star.png" : "ui/08COOK/COOK_book_star_BG.png",
        static_cast<float>(52 + 30 * star), 180, layer);
  }
  const bool isMastered = rules::isMastered(recipe.grade);
  node("sprMaster")->setVisible(isMastered);

  constexpr int middle = 127;
  constexpr int y = 50;
  constexpr float scale = 0.8F;
  const int target = recipe.getGradeCnt();
  if (isMastered) {
    graphics.drawNumber(NumberType::YELLOW, engine::Align::Center, middle, y, recipe.cookingCnt, layer,
                        scale);
  } else {
    // Drawn in three parts so that the slash keeps its place however many digits stand on either
    // side.
    graphics.drawNumber(NumberType::YELLOW, engine::Align::Right, middle - 10, y, recipe.cookingCnt, layer,
                        scale);
    graphics.drawNumber(NumberType::WHITE, engine::Align::Center, middle, y, "/", layer, scale);
    graphics.drawNumber(NumberType::WHITE, engine::Align::Left, middle + 10, y, target, layer, scale);
  }
  // Counted from the first cooking, not from the last star: 30 cookings with the next star at 40
  // fill 0.75 of the gauge. A target of 0 would divide by zero, and the clamp holds counts beyond
  // the target at a full gauge.
  const float share = target > 0 ? static_cast<float>(recipe.cookingCnt) / static_cast<float>(target) : 0;
  graphics.setGauge(sprite("sprGauge"), std::clamp(share, 0.0F, 1.0F));
}

void RecipeCell::btnBackClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (m_tap.hear(sender, event)) onButtonClicked();
}
