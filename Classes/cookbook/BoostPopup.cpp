#include "cookbook/BoostPopup.h"

#include <utility>

#include "Kelpmoor.h"
#include "common/AlertAnswer.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "engine/node/Label.h"
#include "engine/node/Layout.h"
#include "engine/node/Sprite.h"
#include "event/EventManager2.h"
#include "rules/Cooking.h"
#include "shop/MyShop.h"
#include "user/UserManager.h"

namespace {

constexpr NumberType STYLE = 0;
constexpr int HOURS = rules::BOOST_SECONDS / 3600;

// The sale's banner, with the time that is left of it.
struct Banner {
  engine::Weak<engine::Layer> layerDiscount, layerTimerNumber;
  engine::Weak<engine::Sprite> sprGauge;

  void draw(const EventInfo2* sale) const {
    if (layerDiscount) layerDiscount->setVisible(sale);
    if (!sale || !sprGauge || !layerTimerNumber) return;
    constexpr int x = 712;
    const double now = m_kelpmoor->userManager->getServerTimeSecs();
    const std::string left = m_kelpmoor->qtUtil->getRemainTime(static_cast<int>(sale->endTime - now));
    const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
    graphics.drawNumber(STYLE, engine::Align::Center, x, static_cast<int>(sprGauge->y()) + 2, left,
                        layerTimerNumber, 0.8F);
    graphics.setGauge(sprGauge,
                      static_cast<float>((now - sale->startTime) / (sale->endTime - sale->startTime)));
  }
};

}  // namespace

bool BoostPopup::init(engine::Callback<int, int, int> chosen) {
  QtLayer::init();
  setName("boostPopup");
  m_chosen = std::move(chosen);
  UserManager& user = *m_kelpmoor->userManager;
  const bool isOnSale = user.checkBoosterEvent();
  m_price = {user.userInfo->boostCash, user.userInfo->boostCoupon, user.userInfo->boostDiamond};
  m_kelpmoor->pushBlackObject(this);
  setEventListener(true);

  engine::Weak<engine::Label> offer;
  engine::Weak<engine::Sprite> cash, coupon, diamond;
  Banner banner;
  addLayout(engine::readLayout("ccb/cooking/boost_popup.ccbi",
                               engine::Bindings()
                                   .member("ttf", offer)
                                   .member("sprCash", cash)
                                   .member("sprCoupon", coupon)
                                   .member("sprDiamond", diamond)
                                   .member("layerDiscount", banner.layerDiscount)
                                   .member("layerTimerNumber", banner.layerTimerNumber)
                                   .member("sprGauge", banner.sprGauge)
                                   .member("layerCouponNumber", m_layerCouponNumber)
                                   .selector("cashClicked", this, &BoostPopup::cashClicked)
                                   .selector("couponClicked", this, &BoostPopup::couponClicked)
                                   .selector("diamondClicked", this, &BoostPopup::diamondClicked)
                                   .selector("closeClicked", this, &BoostPopup::closeClicked)));
  if (offer) {
    const std::string viroru = std::to_string(m_price.cash);
    const std::string coupons = std::to_string(m_price.coupon);
    const std::string diamonds = std::to_string(m_price.diamond);
    offer->setY(isOnSale ? 400 : 380);
    offer->setText(m_kelpmoor->isKorean()
                       ? viroru + " 가리비 또는 요리의 달인 쿠폰 " + coupons + "장 또는\n보석 " + diamonds +
                             "개를 사용해서\n2시간 동안 요리를 4배 빨리 만듭니다."
                       : "Do you want to boost cooking\n4 times faster for 2 hours\nwith " + viroru +
                             " Viroru or " + coupons + " cooking mastery coupon\nor " + diamonds +
                             " Diamond?");
  }
  banner.draw(isOnSale ? m_kelpmoor->eventManager2->getEventInfo(EVENT_BOOSTER_SALE) : nullptr);
  drawCouponNumber();

  const auto drawPrice = [](int x, int price, engine::Sprite* icon) {
    if (icon) m_kelpmoor->qtGraphics->drawNumber(STYLE, x, price, icon->parent(), {}, icon);
  };
  drawPrice(385, m_price.cash, cash);
  drawPrice(540, m_price.coupon, coupon);
  drawPrice(695, m_price.diamond, diamond);
  return true;
}

void BoostPopup::drawCouponNumber() {
  if (!m_layerCouponNumber) return;
  m_layerCouponNumber->removeAllChildren();
  m_kelpmoor->qtGraphics->drawNumber(STYLE, engine::Align::Right, 442, 500,
                                     m_kelpmoor->userManager->userInfo->cookingMasterCoupon,
                                     m_layerCouponNumber);
}

void BoostPopup::cashClicked(engine::Object*, engine::ButtonEvent) {
  if (m_kelpmoor->myShop->checkCash(this, m_price.cash)) ask(CASH);
}

void BoostPopup::couponClicked(engine::Object*, engine::ButtonEvent) {
  if (m_kelpmoor->myShop->checkCoupon(this, m_price.coupon)) ask(COUPON);
}

void BoostPopup::diamondClicked(engine::Object*, engine::ButtonEvent) {
  if (m_kelpmoor->myShop->checkDiamond(this, m_price.diamond)) ask(DIAMOND);
}

void BoostPopup::closeClicked(engine::Object*, engine::ButtonEvent) {
  close();
}

void BoostPopup::ask(Payment payment) {
  m_payment = payment;
  const struct {
    int price;
    const char *korean, *koreanEnd, *english;
  } words[] = {
      {m_price.cash, "", " 가리비를", " Viroru"},
      {m_price.coupon, "요리의 달인 쿠폰 ", "장을", " cooking mastery coupons"},
      {m_price.diamond, "보석 ", "개를", " Diamond"},
  };
  const auto& [price, korean, koreanEnd, english] = words[payment];
  const std::string amount = std::to_string(price);
  const std::string hours = std::to_string(HOURS);
  m_kelpmoor->showAlert(
      this, POPUP_YES_NO,
      m_kelpmoor->isKorean()
          ? korean + amount + koreanEnd + " 사용해서\n" + hours + "시간 동안\n요리를 4배 빨리 만듭니다."
          : "It costs " + amount + english + "\nto boost cooking 4 times faster\nfor " + hours + " hours.",
      engine::make<AlertAnswer>(engine::Callback<>(this, &BoostPopup::boost)));
}

void BoostPopup::boost() {
  close();
  m_chosen(m_payment == CASH, m_payment == COUPON, m_payment == DIAMOND);
}
