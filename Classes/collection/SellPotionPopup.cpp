/*
 * Sells magic things by running the purchase flow the other way round. offerMagic asks about a
 * single item directly and otherwise opens the popup, where the player picks an amount; both ways
 * end in sell. Once the sale has gone through, MagicSale hands out the viroru and then calls back,
 * so that the shop or the popup can redraw.
 */
#include "collection/SellPotionPopup.h"

#include "Kelpmoor.h"
#include "challenge/ChallengeManager.h"
#include "common/AmountPicker.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "parts/PartTrade.h"
#include "rules/Prices.h"
#include "shop/Restaurant.h"
#include "user/GoodInfo.h"
#include "user/Payment.h"
#include "user/Rewards.h"

namespace {

// The price of a sale is the magic thing, and what the player has for it are viroru.
class MagicSale : public engine::Object {
 public:
  // Carries the sum and the callback from sell to the completion, which takes no arguments of its
  // own.
  MagicSale(int viroru, engine::Callback<> sold) : m_viroru(viroru), m_sold(sold) {}
  void finish() {
    give(ownFloor(), {{rules::VIRORU, m_viroru}}, {.delay = AFTER_THE_PRICE});
    m_sold();
  }

 private:
  int m_viroru;
  engine::Callback<> m_sold;
};

void sell(rules::Good good, int count, engine::Callback<> sold) {
  // If one item brings 20 viroru, three bring 60. The good must be a magic thing, because magicOf
  // is dereferenced untested.
  const int viroru = count * rules::magicOf(good)->viroru;
  const std::string name = nameOf(good);
  // In English, a single item is asked about with its article, several with their number and a
  // plural. The request copies good and count, and names the kind by its distance from SCROLL, so
  // a scroll is sent as 0.
  buy({.price = {{good, count}},
       .question = tr("{0} {1}개를\n{2} 가리비에\n판매하시겠습니까?",
                      count == 1 ? "Do you want to sell\n{3} {0}\nfor {2} Viroru?"
                                 : "Do you want to sell\n{1} {0}{s}\nfor {2} Viroru?",
                      name, count, viroru, QtUtil::getArticle(name)),
       .request = [=] { return m_kelpmoor->challengeManager->sellPotion(good - rules::SCROLL, count); }},
      engine::make<MagicSale>(viroru, sold), &MagicSale::finish);
}

}  // namespace

void offerMagic(CollectionShop* shop, rules::Good good) {
  // With one item there is no amount to choose.
  if (partsOwned(good) == 1) {
    sell(good, 1, engine::Callback<>(shop, &CollectionShop::refresh));
  } else {
    openPopupOver<SellPotionPopup>(shop, shop, good);
  }
}

bool SellPotionPopup::init(CollectionShop* shop, rules::Good good) {
  if (!read("ccb/collection/sellPopup.ccbi",
            engine::Bindings().selector("confirmClicked", this, &SellPotionPopup::confirmClicked)))
    return false;
  m_shop = shop;
  m_good = good;
  const char* english = good == rules::SCROLL   ? "Sell {}\n({} Viroru per scroll)"
                        : good == rules::POTION ? "Sell {}\n({} Viroru per potion)"
                                                : "Sell {}\n({} Viroru per book)";
  label("labelDesc")
      ->setText(tr("{} 판매\n(1개당 {} 가리비)", english, nameOf(good), rules::magicOf(good)->viroru));
  m_kelpmoor->qtGraphics->setSprite(sprite("sprItem"), pictureOf(good));
  drawCnt();
  return true;
}

// All that are left, until the player wants to sell fewer.
void SellPotionPopup::drawCnt() {
  const int owned = partsOwned(m_good);
  engine::Node* layer = node("layerNumber");
  layer->removeAllChildren();
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Center, 0, 0, owned, layer);
  // What is owned is both the start and the limit. The picker's limit is set only in its init, so
  // each sale needs a new picker.
  m_amount = engine::create<AmountPicker>(owned, owned, AmountPicker::AROUND);
  node("layerAmount")->removeAllChildren();
  node("layerAmount")->addChild(m_amount);
}

void SellPotionPopup::confirmClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  sell(m_good, m_amount->amount(), engine::Callback<>(this, &SellPotionPopup::onSellPotionCompleted));
}

void SellPotionPopup::onSellPotionCompleted() {
  if (m_shop) m_shop->refresh();
  // After a partial sale the popup stays open: with 5 owned and 2 sold, the new picker stands at 3
  // of 3.
  if (partsOwned(m_good) > 0) {
    drawCnt();
  } else {
    closeClicked();
  }
}
