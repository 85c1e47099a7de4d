/*
 * Shows a whale in the shop, either as an offer with its price or, when one is here, with its
 * progress. A tap leads a present whale to its upgrade and otherwise starts a purchase: the price
 * and question go to the payment, whose request and completion share one WhalePurchase object. The
 * baby is paid in viroru and needs a grade, the parents cost gift cards and bring coupons.
 */
#include "deco/WhaleCell.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "deco/DecoWindow.h"
#include "grade/GradeQuestion.h"
#include "shop/CatalogueRecords.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"
#include "user/Payment.h"
#include "user/Rewards.h"
#include "user/UserManager.h"
#include "whale/Whale.h"
#include "whale/WhaleHelp.h"

namespace {

constexpr int STARS = 6;
constexpr int AFTER_THE_PRICE = 20;  // frames

// None as well when it can be had again.
Whale* presentOf(int kind) {
  Whale* whale = Whale::of(ownFloor(), kind);
  // A whale without a next step counts as absent, which is what offers a parent for sale again.
  return whale && whale->hasNext() ? whale : nullptr;
}

bool isBaby(const WhaleInfo& kind) {
  return kind.id == rules::BABY_WHALE;
}

rules::Amount priceOf(const WhaleInfo& kind) {
  return isBaby(kind) ? rules::Amount{rules::VIRORU, kind.cash}
                      : rules::Amount{rules::GIFT_CARD, kind.giftCard};
}

std::string questionOf(const WhaleInfo& kind) {
  const int price = priceOf(kind).count;
  if (isBaby(kind))
    return tr("아기 고래를 구매하는데\n{} 가리비가 사용됩니다.\n\n아기 고래를 구매하시겠어요?",
              "It costs {} Viroru\nto buy the baby whale.\nDo you want to buy it?", price);
  // The arguments are numbered because the two languages name them in different order: {0} is the
  // whale, {1} the coupons, {2} the gift cards.
  return tr(
      "{0}{와} 요리의 달인 쿠폰 {1}장을\n구매하는데 상품권 {2}장이 사용됩니다.\n\n{0}{을} 구매하시겠어요?",
      "It costs {2} gift card{s}\nto buy the {0} and\n{1} cooking mastery coupon{s}.\nDo you want to buy it?",
      nameOfWhale(kind.id), rules::couponsWithWhale(kind.id), price);
}

// The baby comes hungry: the server is told what it wants.
class WhalePurchase : public engine::Object {
 public:
  // Only a reference is kept, so the record has to outlive the purchase.
  explicit WhalePurchase(const WhaleInfo& kind) : m_kind(kind) {}

  Request* buyWhale() {
    UserManager& server = *m_kelpmoor->userManager;
    if (!isBaby(m_kind)) return server.buyWithGiftCard(m_kind.giftCard, 0, m_kind.id, 0, 0, 0);
    m_baby = engine::make<Whale>(ownFloor(), m_kind.id);
    // The order has to be set before the request below reads its dish and count. The same whale
    // joins the shop after the answer, so it wants just what the server was told.
    m_baby->setOrder();
    return server.buyWhale(m_baby->chefId, m_baby->foodId, m_baby->foodCnt);
  }

  void onBuyWhaleCompleted() {
    // `m_baby` is filled only by a baby's request, so an empty one means a parent was bought.
    if (!m_baby) return addWhale(m_kind, AFTER_THE_PRICE);
    MyShop* shop = m_kelpmoor->myShop;
    shop->add(m_baby);
    m_baby->draw();
    give(shop, {{rules::EXP, m_kind.exp}, {rules::REPUTATION, m_kind.sp}}, {.delay = AFTER_THE_PRICE});
    DecoWindow::refreshOpen();
  }

 private:
  const WhaleInfo& m_kind;
  engine::Ref<Whale> m_baby;
};

}  // namespace

bool WhaleCell::init(const WhaleInfo* kind) {
  m_kind = kind;
  if (!read("ccb/decoShop/whaleItem.ccbi")) return false;
  const Whale* whale = presentOf(kind->id);
  const ShopInfoManager& catalogue = *m_kelpmoor->shopInfoManager;
  label("labelName")->setText(whale ? whale->getName() : kind->getName());
  m_kelpmoor->qtGraphics->drawCcbi(kind->ccbi, 140, 215, node("layerImage"));
  node("sprSp")->setVisible(isBaby(*kind));
  node("sprCoupon")->setVisible(!isBaby(*kind));

  // The number at the right is reputation for the baby and coupons for a parent.
  int brings = isBaby(*kind) ? kind->sp : rules::couponsWithWhale(kind->id);
  if (whale) {
    // The reputation of the level reached replaces the one from the offer. Levels count from 0 and
    // index the list directly.
    if (isBaby(*kind)) brings = catalogue.petLevels()[whale->getWhaleLevel()].sp;
    drawWhaleUpgradeInfo(*whale);
  } else {
    // The lock and the grey only show that the grade is missing; the tap checks it again.
    const bool isLocked = isBaby(*kind) && !hasGrade(rules::TIER_FOR_BABY_WHALE);
    node("layerGradeLock")->setVisible(isLocked);
    if (isLocked) drawGrey();
    drawExpCashGold(priceOf(*kind), kind->exp);
  }
  drawNumber("layerNumber", 258, 243, brings, engine::Align::Right);
  return true;
}

// How far it has come: the baby to its next level, its parents to the last of their gifts.
void WhaleCell::drawWhaleUpgradeInfo(const Whale& whale) const {
  // Levels start at 0 but the stars at 1: level 2 is drawn as 3 of 6.
  if (isBaby(*m_kind)) drawStars(node("layerNumber"), {65, 110}, whale.getWhaleLevel() + 1, STARS);
  node("layerTimer")->setVisible(true);
  whale.drawProgress(sprite("sprGauge"), node("layerTimerNumber"));
}

void WhaleCell::infoTapped() {
  openPopup<WhaleHelp>(m_kind);
}

void WhaleCell::onButtonClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (Whale* whale = presentOf(m_kind->id)) return whale->upgradeWhaleClicked();
  // needsGrade answers true when the grade is missing, and the purchase ends here.
  if (isBaby(*m_kind) &&
      needsGrade(rules::TIER_FOR_BABY_WHALE,
                 "아기 고래를 사려면\n크리스탈 등급을 획득해야 합니다.\n\n현재 등급은 {} 입니다.",
                 "You need to get the crystal grade\nto buy the baby whale.\n\nYour current grade is {}."))
    return;
  // The request holds a Ref, which keeps the purchase alive after this method returns, and with it
  // the baby that the completion needs.
  auto* purchase = engine::make<WhalePurchase>(*m_kind);
  buy({.price = {priceOf(*m_kind)},
       .question = questionOf(*m_kind),
       .request = [purchase = engine::Ref(purchase)] { return purchase->buyWhale(); }},
      purchase, &WhalePurchase::onBuyWhaleCompleted);
}
