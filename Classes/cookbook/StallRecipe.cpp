/*
 * Reads a stall's recipe from its data node, works out what one cooking costs and yields, and
 * draws the dish. The numbers build on each other: the bonus gives the portions, portions and star
 * discount give the total cost, and all of these go into the offer and the price of finishing
 * early. Finished cookings raise the count and update the grade, from which the discount is taken.
 */
#include "cookbook/StallRecipe.h"

#include <cstdint>
#include <pugixml.hpp>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "rules/Cooking.h"
#include "rules/Prices.h"
#include "rules/Recipes.h"

namespace {

// The anchor is the middle of the lower edge, so all layers of a dish share one point and stay
// aligned at each scale.
void drawStanding(const std::vector<std::string>& pictures, int x, int y, engine::Node* layer, float scale) {
  for (const std::string& picture : pictures)
    m_kelpmoor->qtGraphics->drawImage(picture, static_cast<float>(x), static_cast<float>(y), layer, scale,
                                      scale, {0.5F, 0});
}

}  // namespace

// An attribute that isn't listed gives 0 or an empty string; reading goes on without an error.
void StallRecipe::read(const pugi::xml_node& listed) {
  const auto number = [&listed](const char* attribute) { return listed.attribute(attribute).as_int(); };
  id = number("foodId");
  level = number("level");
  cost = number("gold");
  price = number("price");
  sec = number("sec");
  quantity = number("quantity");
  name = listed.attribute("name").value();
  name2 = listed.attribute("name2").value();
  file = listed.attribute("file").value();
}

// --- Costs, portions, prices ---

int StallRecipe::getAddedQuantity() const {
  return rules::portionsOf(quantity, getBonus());
}

int StallRecipe::getTotalDiscount() const {
  return rules::discountOfStars(grade);
}

// The cost is worked out for the portions with the bonus, not for the plain quantity.
int StallRecipe::getTotalCost() const {
  return static_cast<int>(rules::costOfCooking(cost, getAddedQuantity(), getTotalDiscount()));
}

int StallRecipe::getInstant(int secondsLeft) const {
  // The product is taken in 64 bits: 50,000 portions at 50,000 gold would be 2.5 billion, more
  // than an int holds. With 200 portions at 15 and a total cost of 1,000, the profit is 2,000.
  const std::int64_t profit = std::int64_t{getAddedQuantity()} * price - getTotalCost();
  return static_cast<int>(rules::priceToFinishSale(secondsLeft, sec, profit));
}

RecipePanel::Offer StallRecipe::getOffer() const {
  return {.cost = getTotalCost(),
          .discount = getTotalDiscount(),
          .portions = getAddedQuantity(),
          .bonus = getBonus(),
          .price = price};
}

// --- A cooking is done ---

void StallRecipe::addCookingCnt() {
  m_kelpmoor->qtUtil->playEffect("cook_done");
  // An open cook book sums these counts in progress(), so this step also makes it redraw.
  ++cookingCnt;
  setGrade();
}

// Counts nothing; that is left to addCookingCnt.
void StallRecipe::onCookingCompleteCompleted() {
  m_kelpmoor->qtUtil->playEffect("cook_done");
}

// --- Drawing ---

void StallRecipe::drawFood(int x, int y, engine::Node* layer, float scale) const {
  drawStanding(getPictures(), x, y, layer, scale);
}

void StallRecipe::drawSmallFood(int x, int y, engine::Node* layer) const {
  drawStanding(getSmallPictures(), x, y, layer, 1);
}

// Without a plate below it there is room for a larger one, as far as the widest fits.
void StallRecipe::drawInBalloon(engine::Node* icon) const {
  constexpr int middle = 47;
  // More than one picture means that a plate lies below the dish, which then keeps its plain size;
  // a single one is drawn a quarter larger and 7 lower.
  const std::vector<std::string> pictures = getSmallPictures();
  if (pictures.size() > 1) {
    drawStanding(pictures, middle, 40, icon, 1);
  } else {
    drawStanding(pictures, middle, 33, icon, 1.25F);
  }
}
