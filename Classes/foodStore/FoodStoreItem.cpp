/*
 * Shows one ingredient of a shelf and passes a click on its button to the shelf window. init reads
 * the layout and fills in what stays the same, such as picture, name and price. process brings
 * lock, stock and timer up to date from the FoodStoreManager, and remembers the count and seconds
 * drawn so that equal ones are not drawn again.
 */
#include "foodStore/FoodStoreItem.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/FoodInfo.h"
#include "effect/NumberInfo.h"
#include "foodStore/FoodStoreManager.h"
#include "foodStore/FoodStoreShelf.h"
#include "pantry/PantryManager.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "user/UserManager.h"

namespace {

constexpr engine::Color WANTED{0, 140, 0};

}  // namespace

bool FoodStoreItem::init(FoodStoreShelf* window, int shelf, int place, const FoodInfo* recipe) {
  Layer::init();
  const IngredientInfo* ingredient = m_kelpmoor->shopInfoManager->getIngredientInfo(shelf, place);
  if (!ingredient ||
      !readBelow(this, "ccb/foodStore/shelfItem.ccbi",
                 engine::Bindings().selector("goldClicked", this, &FoodStoreItem::goldClicked)))
    return false;
  setSize(root()->size());
  m_window = window;
  m_shelf = shelf;
  m_place = place;
  // The window may be open without a recipe; then nothing is marked.
  const bool isWanted = recipe && recipe->checkIngredient(shelf, place);
  sprite("sprPicture")->setPicture(ingredient->file);
  node("sprWanted")->setVisible(isWanted);
  label("labelName")->setText(tr(ingredient->name.c_str(), ingredient->name2.c_str()));
  if (isWanted) label("labelName")->setColor(WANTED);
  drawPrice("sprGold", ingredient->price, NumberType::LARGE_WHITE);
  // Sets the lock, and for an open ingredient the stock and timer, before the item is first seen.
  process();
  return true;
}

void FoodStoreItem::process() {
  const FoodStoreManager& store = *m_kelpmoor->foodStoreManager;
  const bool isSold = store.checkOpen(m_shelf, m_place);
  node("sprPicture")->setOpacity(isSold ? 255 : 90);
  node("layerLock")->setVisible(!isSold);
  node("layerFood")->setVisible(isSold);
  if (!isSold) return;
  // stock also adds the units that have come since the last call, so count and time belong
  // together here.
  const rules::Stock stock = m_kelpmoor->foodStoreManager->stock(m_shelf, m_place);
  const int whole = store.getCooldown(m_shelf, m_place);
  const bool isFull = stock.count >= store.getMaxStock(m_shelf);
  const double waited = m_kelpmoor->userManager->getServerTimeSecs() - stock.since;
  // With 300 seconds for a unit and 45.8 waited, 255 are left and the gauge stands at 0.15. A full
  // shelf waits for nothing and shows the whole time with an empty gauge.
  const int seconds = isFull ? whole : whole - static_cast<int>(waited);
  // A purchase during the booster leaves the count as it is, so this test does not notice it; the
  // player's own number changes only through a direct call of drawStock.
  if (stock.count != m_stock) drawStock();
  if (seconds == m_seconds) return;
  m_seconds = seconds;
  // The lower bound of 1 avoids a division by zero for an ingredient without a cooldown.
  m_kelpmoor->qtGraphics->drawTimer(sprite("sprGauge"),
                                    1 - static_cast<float>(seconds) / static_cast<float>(std::max(whole, 1)),
                                    m_kelpmoor->qtUtil->getRemainTime(seconds), node("layerTimerNumber"));
}

void FoodStoreItem::drawStock() {
  constexpr int x = 170;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Node* numbers = node("layerNumber");
  m_stock = m_kelpmoor->foodStoreManager->stock(m_shelf, m_place).count;
  numbers->removeAllChildren();
  // White is the store's stock, yellow what the player has in the pantry.
  graphics.drawNumber(NumberType::WHITE, engine::Align::Center, x, 172, m_stock, numbers);
  graphics.drawNumber(NumberType::YELLOW, engine::Align::Center, x, 119,
                      m_kelpmoor->pantryManager->getIngredientCnt(m_shelf, m_place), numbers);
  button("btnGold")->setEnabled(m_stock > 0);
}

void FoodStoreItem::showAmount(rules::Good good, int amount, int delay) const {
  // Converted to screen coordinates, because the number is shown with onScreen set.
  const engine::Vec2 middle = toScreen({size().width / 2, size().height / 2});
  NumberInfo::show(ownFloor(), {.x = static_cast<int>(middle.x),
                                .y = static_cast<int>(middle.y),
                                .good = good,
                                .amount = amount,
                                .delay = delay,
                                .onScreen = true,
                                .z = Z_POPUP});
}

void FoodStoreItem::goldClicked() {
  if (m_window) m_window->buyUnit(this);
}
