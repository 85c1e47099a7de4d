#include "cookbook/CookingInfoPopup.h"

#include <utility>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/CookingRemoval.h"
#include "deco/OvenDeco.h"
#include "engine/node/Label.h"
#include "engine/node/Layout.h"
#include "shop/MyShop.h"
#include "user/UserManager.h"

namespace {

constexpr NumberType STYLE = 0;

bool isDone(const CookingInfo& cooking) {
  return cooking.status == CookingInfo::DONE;
}

}  // namespace

bool CookingInfoPopup::init(OvenDeco* oven) {
  QtLayer::init();
  setName("cookingInfoPopup");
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
  engine::Weak<engine::Button> btnMenu;
  engine::Weak<engine::Layer> layerAdNumber;
  engine::Weak<engine::Label> labelName, labelLeft, labelRight, labelMenu;
  engine::Bindings bindings;
  bindings.member("btnMenu", btnMenu)
      .member("layerItem", m_layerItem)
      .member("layerTimer", m_layerTimer)
      .member("sprGauge", m_sprGauge)
      .member("layerAdNumber", layerAdNumber)
      .member("labelName", labelName)
      .member("labelLeft", labelLeft)
      .member("labelRight", labelRight)
      .member("labelMenu", labelMenu)
      .optional()
      .selector("leftClicked", this, &CookingInfoPopup::leftClicked)
      .selector("rightClicked", this, &CookingInfoPopup::rightClicked)
      .selector("menuClicked", this, &CookingInfoPopup::menuClicked);
  const char* face = m_isReady ? "ccb/effect/smallInfoPopup.ccbi" : "ccb/effect/smallInfoPopup3.ccbi";
  if (!readBubble(face, bindings, *m_oven)) return false;
  if (labelName) labelName->setText(m_oven->getFoodInfo(0)->getName());
  setText(labelMenu, "메뉴\n보기", "show\nmenu");
  if (m_isReady) {
    setText(labelLeft, "진열", "Place");
    setText(labelRight, "버리기", "Throw away");
  } else {
    setText(labelLeft, "즉시 완료", "Finish\nnow");
    setText(labelRight, "취소하기", "Cancel");
  }
  if (layerAdNumber) {
    const UserInfo& player = *m_kelpmoor->userManager->userInfo;
    const int left = player.videoAdCookingFinishCntPerDay - player.videoAdCookingFinishCnt;
    m_kelpmoor->qtGraphics->drawNumber(
        STYLE, engine::Align::Center, 0, 0,
        std::to_string(left) + "/" + std::to_string(player.videoAdCookingFinishCntPerDay), layerAdNumber,
        0.9F);
  }
  // The menu hangs on the side away from the oven.
  for (engine::Node* node :
       {static_cast<engine::Node*>(btnMenu.get()), static_cast<engine::Node*>(labelMenu.get())})
    if (node && isLeft()) node->setX(-node->x());
  return true;
}

void CookingInfoPopup::drawDish() const {
  if (!m_layerItem) return;
  const FoodInfo& recipe = *m_oven->getFoodInfo(0);
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  recipe.drawSmallFood(-100, 6, m_layerItem, true);
  graphics.drawNumber(STYLE, engine::Align::Center, -96, 3, m_cooking->quantity, m_layerItem);
  graphics.drawNumber(STYLE, engine::Align::Right, 117, 5, recipe.getPrice(m_kelpmoor->m_bVisiting),
                      m_layerItem);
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
  m_kelpmoor->qtGraphics->drawTimer(m_sprGauge, chef.getCookingProgress(),
                                    m_kelpmoor->qtUtil->getRemainTime2(left), m_layerTimer);
}

// What it asks ends with it.
void CookingInfoPopup::end() {
  if (m_alert) m_kelpmoor->closePopup();
  if (m_completePopup) m_completePopup->closeClicked();
  close();
}

// --- The buttons ---

void CookingInfoPopup::leftClicked(engine::Object*, engine::ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (m_isReady) {
    m_kelpmoor->myShop->openFoodMove(m_oven, false);
    close();
    return;
  }
  const int price = m_cooking->getInstant(m_oven->chef->getCookingTimeLeft());
  m_completePopup = engine::create<CookingCompletePopup>(this, price);
  addChild(m_completePopup);
}

void CookingInfoPopup::onCompleteCooking(int cash, int potion) {
  m_oven->getFoodInfo(0)->addCookingCnt(m_cooking, m_oven->chef->getName(), cash, potion);
  end();
}

void CookingInfoPopup::rightClicked(engine::Object*, engine::ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  const std::string gold = QtUtil::getDecimalFormat(m_cooking->cost);
  const std::string question =
      m_isReady
          ? tr("요리를 정말 버리실건가요?\n완료된 요리는 골드를 돌려받지 못합니다.",
               "Do you really want to throw away the food?\nYou cannot get a refund on a completed food.")
      : m_kelpmoor->isKorean() ? "요리를 취소하고\n" + gold + " 골드를 돌려받으시겠어요?"
                               : "Do you want to cancel the food\nand refund " + gold + " gold?";
  m_alert = engine::make<AlertAnswer>(engine::Callback<>(this, &CookingInfoPopup::cookingDelete));
  m_kelpmoor->showAlert(m_kelpmoor->myShop, POPUP_YES_NO, question, m_alert.get());
}

void CookingInfoPopup::cookingDelete() {
  engine::make<CookingRemoval>(m_oven, m_cooking, m_isReady ? 0 : m_cooking->cost)->send();
  end();
}

void CookingInfoPopup::menuClicked(engine::Object*, engine::ButtonEvent) {
  m_kelpmoor->myShop->openCookbook(m_oven);
}
