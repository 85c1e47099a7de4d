/*
 * Decides how a side dish on the plate is paid for, and pays the player for one that is sold.
 * Confirming a new one leads to the storage or to a purchase, and both end in settle, which lets
 * go of the dish and shows the plate again. Purchases and sales move the money at once and are
 * also noted in trade.
 */
#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "effect/NumberInfo.h"
#include "fooddeco/FoodDeco.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tutorial/TutorialManager.h"
#include "user/Payment.h"

// A new side dish is the player's once it comes out of the storage or is bought, and one that lies on the
// plate can be sold. The server hears of it when the plate is saved.

void FoodDeco::checkClicked() {
  // One that is already the player's was only moved or changed, so it is put down without any
  // payment.
  if (!m_isNew) {
    m_kelpmoor->qtUtil->playEffect("twinkle");
    return decoDeselected();
  }
  // The tutorial gives it away.
  if (isTaught()) return settle();
  const int stored =
      m_kelpmoor->foodstuffStorageManager->getCnt(m_chosen->category, m_chosen->subCategory, m_chosen->id);
  // With none in stock it has to be bought, whatever source it was chosen from.
  if (stored <= 0) return buyItem();
  if (m_source == FROM_STORAGE) return takeFromStorage();
  askPlayer(
      tr("{}{이} 창고에 {}개 있습니다.\n창고에서 꺼내오시겠어요? 새로 구매하시겠어요?",
         "You have {1} x '{0}' in the storage.\nDo you want to take it from the storage or buy a new one?",
         m_chosen->getName(), stored),
      this, &FoodDeco::takeFromStorage, &FoodDeco::buyItem, POPUP_STORAGE_OR_BUY);
}

void FoodDeco::cancelClicked() {
  if (isTaught() && m_kelpmoor->tutorialManager->refuses()) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  removeSelectedItem();
}

void FoodDeco::takeFromStorage() {
  m_kelpmoor->foodstuffStorageManager->lend(m_chosen->category, m_chosen->subCategory, m_chosen->id);
  settle();
}

void FoodDeco::buyItem() {
  const rules::Amount price = m_chosen->getPrice();
  // When the player can't pay, the dish stays chosen and new, so it can still be cancelled.
  if (!canPay({price})) return;
  const bool isGold = price.good == rules::GOLD;
  askPlayer(tr(isGold ? "{}{을}\n{} 골드에\n구매합니다." : "{}{을}\n{} 가리비에\n구매합니다.",
               isGold ? "Do you want to buy '{}'\nfor {} Gold?" : "Do you want to buy '{}'\nfor {} Viroru?",
               m_chosen->getName(), price.count),
            this, &FoodDeco::bought);
}

void FoodDeco::bought() {
  // The callback gets no arguments, so the price is read again from the chosen dish.
  const rules::Amount price = m_chosen->getPrice();
  pay({price});
  trade.buy(price);
  settle();
}

void FoodDeco::settle() {
  m_kelpmoor->qtUtil->playEffect("twinkle");
  // The effect needs the marker's place, so it is started before the dish is deselected.
  m_kelpmoor->qtGraphics->setTwinkle(m_marker->x(), m_marker->y(), node("layerEffect"));
  decoDeselected();
  showAgain();
}

void FoodDeco::sellClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  askPlayer(tr("{}{을}\n {} 골드에 판매합니다.", "Do you want to sell\n{}\nfor {} Gold?", m_chosen->getName(),
               m_chosen->getSellPrice()),
            this, &FoodDeco::sold);
}

void FoodDeco::sold() {
  // Everything that needs m_chosen comes before removeSelectedItem, which ends the choice.
  const int gold = m_chosen->getSellPrice();
  Shop* scene = ownFloor();
  NumberInfo::show(scene, rules::GOLD, gold);
  scene->addGold(gold);
  trade.sell(gold);
  removeSelectedItem();
}
