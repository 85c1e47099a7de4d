#include "cookbook/CookingInfoPopup.h"

#include <utility>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "cookbook/CookBook.h"
#include "cookbook/CookingRemoval.h"
#include "cookbook/CookingVideo.h"
#include "cookbook/FoodMove.h"
#include "deco/OvenDeco.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/UserManager.h"

namespace {

constexpr NumberType STYLE = 0;

bool isDone(const CookingInfo& cooking) {
  return cooking.status == CookingInfo::DONE;
}

}  // namespace

bool CookingInfoPopup::init(OvenDeco* oven) {
  m_oven = oven;
  m_cooking = oven->getCookingInfo(0);
  if (!m_cooking || !oven->getFoodInfo(0)) return false;
  m_isReady = isDone(*m_cooking);
  if (!readFace()) return false;
  drawDish();
  process();
  return true;
}

bool CookingInfoPopup::readFace() {
  const char* face = m_isReady ? "ccb/effect/smallInfoPopup.ccbi" : "ccb/effect/smallInfoPopup3.ccbi";
  if (!readBubble(face,
                  engine::Bindings()
                      .selector("adClicked", this, &CookingInfoPopup::adClicked)
                      .selector("leftClicked", this, &CookingInfoPopup::leftClicked)
                      .selector("rightClicked", this, &CookingInfoPopup::rightClicked)
                      .selector("menuClicked", this, &CookingInfoPopup::menuClicked),
                  *m_oven))
    return false;
  label("labelName")->setText(m_oven->getFoodInfo(0)->getName());
  if (!m_isReady) {
    CookingVideo::drawCount(node("layerAdNumber"));
    button("btnAd")->setEnabled(m_kelpmoor->userManager->userInfo->checkFreeCookingFinish());
  }
  // The menu hangs on the side away from the oven.
  for (const char* name : {"btnMenu", "labelMenu"})
    if (isLeft()) node(name)->setX(-node(name)->x());
  return true;
}

void CookingInfoPopup::drawDish() const {
  const FoodInfo& recipe = *m_oven->getFoodInfo(0);
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Node* item = node("layerItem");
  recipe.drawSmallFood(-100, 6, item, true);
  graphics.drawNumber(STYLE, engine::Align::Center, -96, 3, m_cooking->quantity, item);
  graphics.drawNumber(STYLE, engine::Align::Right, 117, 5, recipe.getPrice(), item);
}

void CookingInfoPopup::process() {
  if (m_oven->getCookingInfo(0) != m_cooking || isDone(*m_cooking) != m_isReady) {
    end();
  } else if (!m_isReady) {
    drawTimer();
  }
}

void CookingInfoPopup::drawTimer() {
  const ChefInfo& chef = *m_oven->chef;
  const int left = chef.getCookingTimeLeft();
  if (std::exchange(m_secondsLeft, left) == left) return;
  m_kelpmoor->qtGraphics->drawTimer(sprite("sprGauge"), chef.getCookingProgress(),
                                    m_kelpmoor->qtUtil->getRemainTime2(left), node("layerTimer"));
}

// What it asks ends with it.
void CookingInfoPopup::end() {
  withdraw(m_question);
  if (m_completePopup) m_completePopup->closeClicked();
  close();
}

// --- The buttons ---

void CookingInfoPopup::leftClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (m_isReady) {
    m_oven->getShop()->restaurant->enter<FoodMove>(m_oven, false);
    close();
    return;
  }
  const int price = m_cooking->getInstant(m_oven->chef->getCookingTimeLeft());
  m_completePopup = openPopup<CookingCompletePopup>(this, price);
}

void CookingInfoPopup::onCompleteCooking(int cash, int potion) {
  m_oven->getFoodInfo(0)->addCookingCnt(m_cooking, m_oven->chef->getName(), cash, potion);
  end();
}

void CookingInfoPopup::rightClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  const std::string question =
      m_isReady
          ? tr("요리를 정말 버리실건가요?\n완료된 요리는 골드를 돌려받지 못합니다.",
               "Do you really want to throw away the food?\nYou cannot get a refund on a completed food.")
          : tr("요리를 취소하고\n{} 골드를 돌려받으시겠어요?",
               "Do you want to cancel the food\nand refund {} gold?", m_cooking->cost);
  m_question = askPlayer(question, this, &CookingInfoPopup::cookingDelete).get();
}

void CookingInfoPopup::cookingDelete() {
  engine::make<CookingRemoval>(m_oven, m_cooking, m_isReady ? 0 : m_cooking->cost)->send();
  end();
}

void CookingInfoPopup::adClicked() {
  m_question = CookingVideo::offer(m_oven, m_cooking);
}

void CookingInfoPopup::menuClicked() {
  CookBook::open(m_oven);
}
