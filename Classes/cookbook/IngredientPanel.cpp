/*
 * Draws what the chosen recipe needs beside what the pantry holds, and offers to buy the shortfall
 * at once. show sets the recipe, and update then compares the pantry and the store with what was
 * last drawn: changed counts rebuild the cells, a changed shortfall redraws the offer. Both
 * remembered states are optional, and an empty one forces a drawing. init has to come first, since
 * the drawing looks up nodes of the layout that it reads.
 */
#include "cookbook/IngredientPanel.h"

#include <algorithm>
#include <string>
#include <tuple>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "foodStore/FoodStore.h"
#include "pantry/PantryManager.h"
#include "shop/ShopInfoManager.h"
#include "user/Payment.h"

namespace {

constexpr float WIDTH = 400;
constexpr float CELL_WIDTH = 96;
constexpr float CELLS_Y = 158;
constexpr float BALLOON_Y = 140;

// Numbers of what there is, and of what isn't enough.

}  // namespace

bool IngredientPanel::init() {
  Layer::init();
  if (!readBelow(this, "ccb/cooking/cookbook_ingredients.ccbi",
                 engine::Bindings()
                     .selector("buyAllClicked", this, &IngredientPanel::buyAllClicked)
                     .selector("moveClicked", this, &IngredientPanel::moveClicked)))
    return false;
  startUpdate();
  return true;
}

void IngredientPanel::show(FoodInfo* recipe) {
  m_recipe = recipe;
  // Forgets what was drawn, so that update draws cells and offer even if the new recipe has the
  // same counts as the last. With a null recipe update returns at once, and isComplete stays
  // false.
  m_missing.reset();
  m_owned.reset();
  update(0);
}

// A dish takes some out of the pantry, and each second the store may have more.
void IngredientPanel::update(float) {
  if (!m_recipe) return;
  std::vector<int> owned;
  for (const auto& [shelf, id, needed] : m_recipe->ingredients)
    owned.push_back(m_kelpmoor->pantryManager->getIngredientCnt(shelf, id));
  // An empty optional differs from any vector, even an empty one, so the first pass after show
  // draws the cells.
  if (m_owned != owned) {
    m_owned = owned;
    drawIngredients();
  }
  // Reckoned anew in each pass, since prices and the wait depend on the store's stock and the
  // server's clock. The comparison covers the missing units too, not just the sums.
  const MissingIngredients missing(*m_recipe);
  if (missing == m_missing) return;
  // Nobody pays for a wait that is over.
  if (m_missing && m_missing->viroru > 0 && missing.viroru == 0) withdraw(m_question);
  m_missing = missing;
  drawOffer();
}

// --- The ingredients ---

void IngredientPanel::drawIngredients() {
  node("layerIngredients")->removeAllChildren();
  // The held button went with the old cells, so its release can't be counted on to hide the
  // balloon.
  node("layerItemBalloon")->setVisible(false);
  m_buttons.clear();
  for (const IngredientItemInfo& needed : m_recipe->ingredients) drawIngredient(needed);
}

void IngredientPanel::drawIngredient(const IngredientItemInfo& needed) {
  engine::Weak<engine::Button> press;
  engine::Weak<engine::Sprite> picture;
  engine::Weak<engine::Layer> number;
  engine::Node* cell =
      engine::readLayout("ccb/cooking/cookbook_ingredient.ccbi",
                         engine::Bindings()
                             .member("btnIngredient", press)
                             .member("sprIngredient", picture)
                             .member("layerNumber", number)
                             .selector("ingredientClicked", this, &IngredientPanel::ingredientClicked));
  const IngredientInfo* ingredient = m_kelpmoor->shopInfoManager->getIngredientInfo(needed.shelf, needed.id);
  if (!cell || !ingredient) return;
  // Cells spread over WIDTH but stand at most 124.8 apart, and the row stays centred. Two
  // ingredients: step 124.8, places -1 and 0, so x is 200 - 124.8 + 14.4 = 89.6 and then 214.4;
  // the row ends at 310.4, as far from 400 as it begins from 0. Five: step 80, so neighbours
  // overlap by 16.
  const float step = std::min(WIDTH / static_cast<float>(m_recipe->ingredients.size()), 1.3F * CELL_WIDTH);
  const float place =
      static_cast<float>(m_buttons.size()) - static_cast<float>(m_recipe->ingredients.size()) / 2;
  cell->setPosition(WIDTH / 2 + step * place + (step - CELL_WIDTH) / 2, CELLS_Y);
  node("layerIngredients")->addChild(cell);
  // Added after the position is reckoned, because the size of this list is the cell's index there.
  m_buttons.emplace_back(press);

  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const int owned = m_kelpmoor->pantryManager->getIngredientCnt(needed.shelf, needed.id);
  graphics.setSprite(picture, ingredient->file);
  graphics.drawNumber(owned < needed.cnt ? NumberType::RED : NumberType::YELLOW, engine::Align::Right, -10, 0,
                      owned, number);
  graphics.drawNumber(NumberType::WHITE, engine::Align::Center, 0, 0, "/", number);
  graphics.drawNumber(NumberType::WHITE, engine::Align::Left, 10, 0, needed.cnt, number);
}

// Held, it tells its name.
void IngredientPanel::ingredientClicked(engine::Object* sender, engine::ButtonEvent event) {
  engine::Node* balloon = node("layerItemBalloon");
  // A press shows the balloon, a drag inside the button leaves it, and any other event hides it.
  if (event != engine::ButtonEvent::Down) {
    if (event != engine::ButtonEvent::DragInside) balloon->setVisible(false);
    return;
  }
  const auto place =
      std::ranges::find(m_buttons, sender, &engine::Weak<engine::Button>::get) - m_buttons.begin();
  if (place >= std::ssize(m_buttons)) return;
  const IngredientItemInfo& held = m_recipe->ingredients[place];
  const IngredientInfo& ingredient = *m_kelpmoor->shopInfoManager->getIngredientInfo(held.shelf, held.id);
  label("labelItem")->setText(tr(ingredient.name.c_str(), ingredient.name2.c_str()));
  // Centred over the cell, but kept 118 from both ends of the row: a first cell at x 2 has its
  // middle at 50, which becomes 118.
  balloon->setPosition(std::clamp(m_buttons[place]->parent()->x() + CELL_WIDTH / 2, 118.0F, WIDTH - 118.0F),
                       BALLOON_Y);
  balloon->setVisible(true);
}

// --- What is missing ---

void IngredientPanel::drawOffer() {
  const MissingIngredients& missing = *m_missing;
  const bool isForSale = missing.fitsPantry && missing.fitsShelves;
  node("layerBuy")->setVisible(!missing.isEmpty());
  node("layerPrices")->setVisible(isForSale);
  node("labelBuyAll")->setVisible(!isForSale);
  // If both limits fail, the pantry's text wins.
  label("labelBuyAll")
      ->setText(missing.fitsPantry ? tr("식재료 상점\n최대 재고 부족", "Insufficient\nMax Stock")
                                   : tr("식재료 저장고\n용량 부족", "Insufficient\nPantry Capacity"));
  button("btnBuyAll")->setEnabled(isForSale);
  node("layerTime")->setVisible(isForSale && missing.viroru > 0);
  if (isForSale) drawPrices();
}

void IngredientPanel::drawPrices() {
  constexpr float middle = 158;
  constexpr float apart = 62;
  const auto [gold, viroru, seconds] = std::tuple(m_missing->gold, m_missing->viroru, m_missing->seconds);
  // A single price stands at 158; two move apart to 96 for viroru and 220 for gold.
  const bool isBoth = gold > 0 && viroru > 0;
  node("layerCash")->setVisible(viroru > 0);
  node("layerCash")->setX(isBoth ? middle - apart : middle);
  node("layerGold")->setVisible(gold > 0);
  node("layerGold")->setX(isBoth ? middle + apart : middle);
  drawPrice("sprCash", viroru);
  drawPrice("sprGold", gold);
  node("layerTimeNumber")->removeAllChildren();
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Left, 0, 0,
                                     m_kelpmoor->qtUtil->getRemainTime2(seconds), node("layerTimeNumber"));
}

// The player pays what was shown, also for what has come while they were asked.
void IngredientPanel::buyAllClicked() {
  // A copy, since update may replace m_missing while the question is open; the request then buys
  // the same units at the same prices.
  const MissingIngredients missing = *m_missing;
  std::string question;
  if (missing.viroru > 0 && missing.gold > 0) {
    question = tr("부족한 재료를 {} 가리비와 {} 골드에 구매합니다.",
                  "Do you want to buy the lacking ingredients for {} viroru and {} gold?", missing.viroru,
                  missing.gold);
  } else if (missing.viroru > 0) {
    question = tr("부족한 재료를 {} 가리비에 구매합니다.",
                  "Do you want to buy the lacking ingredients for {} viroru?", missing.viroru);
  }
  // Kept so that update can withdraw the question once no viroru is needed any more.
  m_question = buy({.price = {{rules::VIRORU, missing.viroru}, {rules::GOLD, missing.gold}},
                    .question = question,
                    .saveReason = SaveReason::INGREDIENTS,
                    .request = [missing] { return missing.buy(); }},
                   this, &IngredientPanel::drawOffer);
}

// To the shelf of what is missing.
void IngredientPanel::moveClicked() {
  FoodStore* store = FoodStoreManager::building();
  if (!store || !m_missing) return;
  store->shownShelf = m_missing->shelf();
  store->open(m_recipe);
}
