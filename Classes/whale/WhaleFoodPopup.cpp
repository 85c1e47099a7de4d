/*
 * Shows the dish that a whale has ordered and lets the player serve it or send the whale away.
 * init draws what stays the same, such as the dish, the wanted count and the total price, and then
 * calls process, which redraws the portions at hand whenever their number changes and enables the
 * confirm button only when they suffice. Both buttons close the popup and leave the outcome to the
 * whale.
 */
#include "whale/WhaleFoodPopup.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/FoodInfo.h"
#include "whale/Whale.h"

namespace {

std::string remark() {
  switch (QtUtil::MakeRand(0, 2)) {
    case 0:
      return tr("전설의 요리가 좋아요.", "I like the legendary food.");
    case 1:
      return tr("바닷속 깊은 곳에는 가리비가 많이 있어요.", "There are a lot of Viroru\nunder the deep sea.");
    default:
      return tr("나에게는 요리의 달인 쿠폰이 있어요.", "I have cooking mastery coupons.");
  }
}

}  // namespace

bool WhaleFoodPopup::init(Whale* whale) {
  m_whale = whale;
  const FoodInfo* dish = whale->getOrder();
  if (!dish || !read("ccb/whale/popup_food.ccbi",
                     engine::Bindings()
                         .selector("confirmClicked", this, &WhaleFoodPopup::confirmClicked)
                         .selector("declineClicked", this, &WhaleFoodPopup::declineClicked)))
    return false;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  Whale::drawPortrait(whale->whaleId, {270, 340}, node("layerWhale"), 1.6F);
  label("labelTitle")->setText(whale->getName());
  label("labelComment")->setText(remark());
  label("labelName")->setText(dish->getName());
  dish->drawFood(590, 300, node("layerFood"), 255, 0.5F, true);
  graphics.drawNumber(NumberType::WHITE, engine::Align::Left, 812, 408,
                      "/" + QtUtil::getDecimalFormat(whale->foodCnt), node("layerOrder"));
  graphics.drawNumber(NumberType::WHITE, engine::Align::Left, 770, 338, whale->foodCnt * dish->getPrice(),
                      node("layerOrder"));
  process();
  return true;
}

void WhaleFoodPopup::process() {
  // An order that is gone counts as no portions.
  const FoodInfo* dish = m_whale->getOrder();
  const int portions = dish ? dish->getFoodCnt() : 0;
  // m_portions starts at -1, so the first call draws even when there are 0; later calls with an
  // unchanged count end here.
  if (std::exchange(m_portions, portions) == portions) return;
  const bool isEnough = portions >= m_whale->foodCnt;
  button("btnConfirm")->setEnabled(isEnough);
  engine::Node* number = node("layerNumber");
  number->removeAllChildren();
  constexpr int end = 808, beforeNumber = 26, beforePrice = 742;
  const int width = m_kelpmoor->qtGraphics->drawNumber(isEnough ? NumberType::YELLOW : NumberType::RED,
                                                       engine::Align::Right, end, 408, portions, number);
  // The picture keeps 26 to the left of the number but never goes right of 742: a width of 30
  // gives 752 and so 742, a width of 60 gives 722.
  node("sprPortions")->setX(static_cast<float>(std::min(beforePrice, end - width - beforeNumber)));
}

void WhaleFoodPopup::confirmClicked() {
  close();
  m_whale->confirm();
}

void WhaleFoodPopup::declineClicked() {
  close();
  m_whale->decline();
}
