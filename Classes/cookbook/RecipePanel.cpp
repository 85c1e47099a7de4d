/*
 * Draws the chosen recipe's dish, name, costs and yield into nodes that the page's layout
 * provides. bind registers those nodes for the reading of the layout; offerOf works out the
 * figures of the moment, and draw puts them on the page. The nodes are held weakly and checked
 * before use, so a part whose node is absent is left out. Drawing empties a layer before filling
 * it again.
 */
#include "cookbook/RecipePanel.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "event/EventManager2.h"

namespace {

constexpr engine::Color NAME{54, 54, 54};
constexpr engine::Color REMARK{78, 78, 78};

// Numbers as they are, better than usual, and on sale.

constexpr int DISH_X = 540;
constexpr int DISH_Y = 366;
constexpr int NUMBER_X = 838;

}  // namespace

RecipePanel::Offer RecipePanel::offerOf(const FoodInfo& food) {
  const EventManager2& events = *m_kelpmoor->eventManager2;
  const int discount = food.getTotalDiscount();
  // On floor 0 a sale is the one for the dish's category or the general one; other floors look at
  // the cafe's sale alone.
  const bool isSale = food.floor == 0 ? events.getEventInfo(EVENT_COOK_BOOK_SALE, food.category) ||
                                            events.getEventInfo(EVENT_COOKING_SALE)
                                      : events.getEventInfo(EVENT_CAFE_COOKING_SALE) != nullptr;
  // A running sale counts only together with a discount, so isSale is false while the discount is
  // 0.
  return {.cost = food.getTotalCost(),
          .discount = discount,
          .isSale = discount > 0 && isSale,
          .portions = food.getAddedQuantity(),
          .bonus = food.getBonus(),
          .price = food.getPrice()};
}

void RecipePanel::bind(engine::Bindings& bindings) {
  // Only dishes from ovens have side dishes.
  bindings.member("layerDecoCnt", layerDecoCnt).member("sprBgNum", sprBgNum).optional();
  bindings.member("layerBakery", layerBakery)
      .member("layerFoodName", layerFoodName)
      .member("layerNumber", layerNumber)
      .member("sprNameBg", sprNameBg);
}

void RecipePanel::draw(const FoodInfo& food, const Offer& offer) const {
  // The cast picks the overload for RecipeValues; without it this method would call itself without
  // end.
  draw(static_cast<const RecipeValues&>(food), offer);
  drawDish(food);
  drawDecoCnt(food);
}

void RecipePanel::draw(const RecipeValues& recipe, const Offer& offer) const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  if (layerFoodName && sprNameBg) {
    layerFoodName->removeAllChildren();
    graphics.drawBorderedString(static_cast<int>(sprNameBg->x()), static_cast<int>(sprNameBg->y()),
                                recipe.getName(), layerFoodName,
                                {.fontSize = 28, .color = NAME, .outline = engine::WHITE});
  }
  if (!layerNumber) return;
  // Cleared before drawBonuses, which adds its texts to the same layer.
  layerNumber->removeAllChildren();
  drawBonuses(offer);
  // White for the full cost, green for a discount during a sale, yellow for one from elsewhere: 10
  // percent without a sale is yellow.
  const NumberType cost = offer.discount < 1 ? NumberType::WHITE
                          : offer.isSale     ? NumberType::GREEN
                                             : NumberType::YELLOW;
  graphics.drawNumber(cost, engine::Align::Left, NUMBER_X, 590, offer.cost, layerNumber);
  graphics.drawNumber(NumberType::WHITE, engine::Align::Left, NUMBER_X, 532,
                      m_kelpmoor->qtUtil->getRemainTime(recipe.sec), layerNumber);
  graphics.drawNumber(offer.bonus < 1 ? NumberType::WHITE : NumberType::YELLOW, engine::Align::Left, NUMBER_X,
                      480, offer.portions, layerNumber);
  graphics.drawNumber(NumberType::WHITE, engine::Align::Left, NUMBER_X, 406, offer.price, layerNumber);
}

void RecipePanel::drawDish(const FoodInfo& food) const {
  if (!layerBakery) return;
  layerBakery->removeAllChildren();
  // In the cafe the ingredients lie over it.
  food.drawFood(DISH_X, DISH_Y, layerBakery, food.floor == 0 ? 255 : 128, 0.8F, true);
}

void RecipePanel::drawBonuses(const Offer& offer) const {
  const bool isKorean = m_kelpmoor->isKorean();
  // Each below its number.
  const auto draw = [this](int y, const std::string& text) {
    m_kelpmoor->qtGraphics->drawBorderedString(
        NUMBER_X, y, text, layerNumber,
        {.fontSize = 20, .align = engine::Align::Left, .color = REMARK, .outline = engine::WHITE});
  };
  if (offer.discount > 0) {
    // A discount of 15 reads "(Cost 15% Off)" at 562, between the cost at 590 and the time at 532.
    const std::string percent = std::to_string(offer.discount);
    draw(562, isKorean ? "(재료비 " + percent + "% DC)" : "(Cost " + percent + "% Off)");
  }
  if (offer.bonus > 0) {
    const std::string percent = std::to_string(offer.bonus);
    draw(452, isKorean ? "(요리양 " + percent + "% Up)" : "(Quantity " + percent + "% Up)");
  }
}

// How many more side dishes fit on the plate.
void RecipePanel::drawDecoCnt(const FoodInfo& food) const {
  if (!layerDecoCnt || !sprBgNum) return;
  layerDecoCnt->removeAllChildren();
  // Three places with one side dish leave 2. A full plate hides the background, and its old number
  // has already been removed.
  const int free = food.getDecoCnt() - static_cast<int>(food.sideDishes.size());
  sprBgNum->setVisible(free > 0);
  if (free < 1) return;
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Center,
                                     static_cast<int>(sprBgNum->x()), static_cast<int>(sprBgNum->y()), free,
                                     layerDecoCnt);
}
