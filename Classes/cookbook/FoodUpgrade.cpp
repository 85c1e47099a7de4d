/*
 * Sells a recipe the next level up or down in its floor's table, for mastery coupons and one of
 * three currencies. drawFoodInfo() finds both neighbours, and drawCheck() shows the title and
 * price of the chosen one. ask() remembers that level in m_bought before buying, and
 * onUpgradeFoodCompleted() writes it into the recipe, redraws and tells the opener through its
 * callback.
 */
#include "cookbook/FoodUpgrade.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/CookingManager.h"
#include "rules/Cooking.h"
#include "rules/Prices.h"
#include "shop/CatalogueRecords.h"
#include "shop/ShopInfoManager.h"
#include "user/UserInfo.h"

namespace {

// Where the layout offers each currency.
constexpr struct {
  rules::Good currency;
  // Names in the layout. The rows follow its columns from left to right, and drawCheck() moves one
  // column on after each.
  const char *button, *icon, *coupon;
} PAYMENTS[] = {
    {rules::DIAMOND, "btnDiamond", "sprDiamond", "sprCouponLeft"},
    {rules::VIRORU, "btnCash", "sprCash", "sprCouponCenter"},
    {rules::GOLD, "btnGold", "sprGold", "sprCouponRight"},
};

int priceIn(rules::Good currency) {
  // The result is used without a test, so each currency in PAYMENTS needs an entry among the
  // prices.
  return std::ranges::find(rules::RECIPE_LEVEL_PRICES, currency, &rules::Amount::good)->count;
}

// Heights of the two offers, shared by their numbers and the check mark so that these stay in
// line.
constexpr int UP_Y = 480;
constexpr int DOWN_Y = 364;

}  // namespace

int FoodUpgradeInfo::getAddedQuantity(const FoodInfo& recipe) const {
  // The same bonus as for the present level, so that the portions shown can be compared.
  return rules::portionsOf(quantity, recipe.getBonus());
}

bool FoodUpgrade::init(FoodInfo* food, engine::Callback<> changed) {
  m_food = food;
  m_changed = changed;
  if (!read("ccb/cooking/food_upgrade.ccbi",
            engine::Bindings()
                .selector("upgradeClicked", this, &FoodUpgrade::upgradeClicked)
                .selector("downgradeClicked", this, &FoodUpgrade::downgradeClicked)
                .selector("diamondClicked", this, &FoodUpgrade::diamondClicked)
                .selector("cashClicked", this, &FoodUpgrade::cashClicked)
                .selector("goldClicked", this, &FoodUpgrade::goldClicked)))
    return false;
  const bool isMastered = food->grade == MASTER_GRADE;
  node("sprMaster")->setVisible(isMastered);
  label("labelMaster")->setVisible(!isMastered);
  // ask() doesn't test the currency, so one that can't pay for this recipe has to be stopped at
  // its button.
  for (const auto& payment : PAYMENTS)
    button(payment.button)->setEnabled(rules::paysRecipeLevel(payment.currency, isMastered));
  drawCouponNumber();
  drawDish();
  drawFoodInfo();
  return true;
}

void FoodUpgrade::drawDish() const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  for (const std::string& picture :
       {FoodInfo::getPlate(m_food->category, m_food->floor), m_food->getLargePicture()})
    graphics.drawImage(picture, 230, 380, root(), 0.5F, 0.5F, {0.5F, 0});
  for (int star = 0; star < MASTER_GRADE; ++star) {
    graphics.drawImage(
        star < m_food->grade ? "ui/08COOK/COOK_book_star.png" : "ui/08COOK/COOK_book_star_BG.png",
        static_cast<float>(155 + 30 * star), 548, root());
  }
}

void FoodUpgrade::drawCouponNumber() {
  // Drawn again after a purchase, so the old number has to go first.
  engine::Node* number = node("layerCouponNumber");
  number->removeAllChildren();
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Right, 912, 566,
                                     player().cookingMasterCoupon, number);
}

void FoodUpgrade::drawFoodInfo() {
  const ShopInfoManager& catalogue = *m_kelpmoor->shopInfoManager;
  // A level says how many rows are reached and rows count from 0, so it is also the row of the
  // next level. At level 3 that is row 3, and the way down is row 1; below level 2 the way down
  // asks for row -1.
  m_up = catalogue.getFoodUpgradeInfo(m_food->floor, m_food->getFoodLevel());
  // A time between two rows has both as neighbours: with 60 and 120 seconds, a recipe of 100 can
  // go up to 120 or down to 60.
  m_down = catalogue.getFoodUpgradeInfo(m_food->floor, m_food->getPrevFoodLevel() - 1);
  node("layerNumber")->removeAllChildren();
  drawLevel(160, 330, m_food->sec, m_food->getAddedQuantity());
  node("layerUp")->setVisible(m_up);
  node("layerDown")->setVisible(m_down);
  if (m_up) drawLevel(720, UP_Y, m_up->sec, m_up->getAddedQuantity(*m_food));
  if (m_down) drawLevel(720, DOWN_Y, m_down->sec, m_down->getAddedQuantity(*m_food));
  // At either end of the table the choice is forced to the way that is left, also when a purchase
  // has just led there.
  if (!m_down) m_isUpgrade = true;
  if (!m_up) m_isUpgrade = false;
  drawCheck();
}

void FoodUpgrade::drawLevel(int x, int y, int sec, int portions) const {
  constexpr int line = 40;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  graphics.drawNumber(NumberType::WHITE, engine::Align::Left, x, y, m_kelpmoor->qtUtil->getRemainTime(sec),
                      node("layerNumber"));
  graphics.drawNumber(NumberType::WHITE, engine::Align::Left, x, y - line, portions, node("layerNumber"));
}

// The way that is chosen, with its price.
void FoodUpgrade::drawCheck() {
  const FoodUpgradeInfo* level = target();
  if (!level) return;
  label("labelTitle")
      ->setText(m_isUpgrade ? tr("{} 업그레이드", "{} Upgrade", m_food->getName())
                            : tr("{} 다운그레이드", "{} Downgrade", m_food->getName()));
  node("sprCheck")->setY(static_cast<float>(m_isUpgrade ? UP_Y : DOWN_Y) - 20);
  node("layerCost")->removeAllChildren();
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  // The layout has a column for each.
  int column = 275;
  for (const auto& payment : PAYMENTS) {
    graphics.drawNumber(NumberType::WHITE, column, priceIn(payment.currency), node("layerCost"), {},
                        sprite(payment.icon));
    // As many coupons as the level's number, so 4 for level 4, whether it is reached from below or
    // from above. ask() charges by the same rule.
    graphics.drawNumber(NumberType::WHITE, column, level->level, node("layerCost"), {},
                        sprite(payment.coupon));
    // The columns stand at 275, 540 and 805.
    column += 265;
  }
}

// --- The player's choice ---

void FoodUpgrade::choose(bool isUpgrade) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_isUpgrade = isUpgrade;
  drawCheck();
}

void FoodUpgrade::ask(rules::Good currency) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // m_up and m_down are looked up anew after a purchase, so the level in question is kept apart
  // for the request and its answer. There must be one, as it is read at once.
  m_bought = target();
  const int coupons = m_bought->level;
  const int amount = priceIn(currency);
  const Price price{{rules::MASTERY_COUPON, coupons}, {currency, amount}};
  buy({.price = price,
       .question =
           tr("{}{을} {} 하기 위하여 {}{이} 소모됩니다.", "It costs {2} to {1}.", m_food->getName(),
              m_isUpgrade ? tr("업그레이드", "upgrade") : tr("다운그레이드", "downgrade"), textOf(price)),
       .questionType = POPUP_CONFIRM,
       .saveReason = SaveReason::RECIPE,
       .request =
           [this, currency, amount] {
             // The request has a place for each currency, and those not chosen get 0: paying with
             // viroru passes 0, the amount, 0. Both captured values are copies, so they outlast
             // ask().
             const auto paid = [&](rules::Good other) { return currency == other ? amount : 0; };
             return m_kelpmoor->cookingManager->FoodUpgrade(m_food->floor, m_food->category, m_food->id,
                                                            m_bought->level, paid(rules::DIAMOND),
                                                            paid(rules::VIRORU), paid(rules::GOLD));
           }},
      this, &FoodUpgrade::onUpgradeFoodCompleted);
}

void FoodUpgrade::onUpgradeFoodCompleted() {
  // The recipe changes before anything is drawn, because drawFoodInfo() finds the new neighbours
  // by its level.
  m_food->foodLevel = m_bought->level;
  m_food->setSec(m_bought->sec);
  // The level's own portions, without the pet's bonus, which getAddedQuantity() adds each time.
  m_food->setQuantity(m_bought->quantity);
  drawCouponNumber();
  drawFoodInfo();
  // Last, so that the opener finds the new values in the recipe.
  m_changed();
}
