/*
 * Offers a side dish's upgrades and passes the confirmed one to the upgrade screen. The two offers
 * are found by following next through the catalogue, and each shows either the stock or a price. A
 * click keeps its offer in m_asked and asks the player, and the answer closes the popup before the
 * screen does the exchange. No money or storage is changed here.
 */
#include "fooddeco/FoodDecoUpgradePopup.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "fooddeco/FoodDecoUpgrade.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/ShopInfoManager.h"

namespace {

FoodDecoItemInfo* nextOf(const FoodDecoItemInfo& dish) {
  return m_kelpmoor->shopInfoManager->getFoodDecoInfoById(dish.category, dish.subCategory, dish.next);
}

int countStored(const FoodDecoItemInfo& dish) {
  return m_kelpmoor->foodstuffStorageManager->getCnt(dish.category, dish.subCategory, dish.id);
}

}  // namespace

constexpr FoodDecoUpgradePopup::Side FoodDecoUpgradePopup::GOLD{"labelGold", "labelGoldHave", "sprGold",
                                                                "btnGold"};
constexpr FoodDecoUpgradePopup::Side FoodDecoUpgradePopup::VIRORU{"labelCash", "labelCashHave", "sprCash",
                                                                  "btnCash"};

bool FoodDecoUpgradePopup::init(FoodDecoUpgrade* screen, FoodDecoItemInfo* dish) {
  m_screen = screen;
  m_dish = dish;
  const bool isPlain = dish->grade == 0;
  // A plain dish with id 10, whose next is 11 and whose next is 12, is offered 11 for gold and 12
  // for viroru. Dish 11 itself, above grade 0, fills the gold side and still gets 12 as the best.
  m_next = isPlain ? nextOf(*dish) : dish;
  m_best = m_next ? nextOf(*m_next) : nullptr;
  // Both sides need a dish to show, so without a best one the popup doesn't open.
  if (!m_best || !read("ccb/cooking/decofood_upgrade.ccbi",
                       engine::Bindings()
                           .selector("goldClicked", this, &FoodDecoUpgradePopup::goldClicked)
                           .selector("cashClicked", this, &FoodDecoUpgradePopup::cashClicked)))
    return false;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  label("labelTitle")->setText(dish->getName());
  graphics.setSprite(sprite("sprDish"), dish->largePicture);
  graphics.drawNumber(NumberType::YELLOW, engine::Align::Left, 544, 356, dish->getPlusGold(), root());
  drawOffer(GOLD, *m_next);
  drawOffer(VIRORU, *m_best);
  // A fresh one is the next grade itself.
  button("btnGold")->setEnabled(isPlain);
  return true;
}

void FoodDecoUpgradePopup::drawOffer(const Side& side, const FoodDecoItemInfo& better) const {
  label(side.label)->setText(tr("{}{으로}\n업그레이드", "Upgrade to\n{}", better.getName()));
  const int stored = countStored(better);
  label(side.stored)->setVisible(stored > 0);
  // A stored one costs nothing, so the number owned is shown and no price is drawn.
  if (stored > 0) {
    label(side.stored)->setText(tr("{}개 보유", "You have {}.", stored));
  } else {
    drawPrice(side.icon, better.getPrice().count);
  }
}

void FoodDecoUpgradePopup::ask(FoodDecoItemInfo* better) {
  // Kept for upgrade(), which runs without arguments once the player agrees.
  m_asked = better;
  const rules::Amount price = better->getPrice();
  const bool isGold = price.good == rules::GOLD;
  // The text for a stored one has no place for the price, so the fourth value passed below isn't
  // shown. The same stock check picks the English text, and both must take their values in the
  // same order.
  const char* korean = countStored(*better) > 0 ? "{}{을} {} 골드에 팔고 {}{으로} 대치합니다."
                       : isGold ? "{}{을} {} 골드에 팔고 {}{을} {} 골드에 구매합니다."
                                : "{}{을} {} 골드에 팔고 {}{을} {} 가리비에 구매합니다.";
  const char* english = countStored(*better) > 0
                            ? "Do you want to sell '{0}' for {1} Gold and replace it with '{2}'?"
                        : isGold ? "Do you want to sell '{0}' for {1} Gold and buy '{2}' for {3} Gold?"
                                 : "Do you want to sell '{0}' for {1} Gold and buy '{2}' for {3} Viroru?";
  askPlayer(tr(korean, english, m_dish->getName(), m_dish->getSellPrice(), better->getName(), price.count),
            this, &FoodDecoUpgradePopup::upgrade);
}

void FoodDecoUpgradePopup::upgrade() {
  // Turns the weak reference into a counted one before closing, so the screen stays alive through
  // the upgrade. If it is gone already, nothing is exchanged.
  const engine::Ref<FoodDecoUpgrade> screen = m_screen.get();
  close();
  if (screen) screen->upgrade(m_dish, *m_asked);
}
