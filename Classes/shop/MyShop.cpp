#include "shop/MyShop.h"

#include "Kelpmoor.h"
#include "challenge/ChallengeManager.h"
#include "common/ExitPopupHandler.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/FoodPlacing.h"
#include "rules/Restaurant.h"
#include "shop/Report.h"

MyShop::MyShop() = default;
MyShop::~MyShop() = default;

void MyShop::keyReleased(int code) {
  if (code != engine::KEY_BACK || m_kelpmoor->isSpinnerEnabled() || m_kelpmoor->friendShop) return;
  if (QtLayer* top = m_kelpmoor->backKeyObject()) {
    top->backKeyClicked();
  } else if (foodPlacing) {
    foodPlacing->cancel();
  } else if (!deletePopup()) {
    m_kelpmoor->showAlert(this, POPUP_YES_NO, tr("게임을 종료하시겠어요?", "Do you want to quit the game?"),
                          engine::make<ExitPopupHandler>());
  }
}

// --- What the world asks its owner ---

void MyShop::checkPath() {
  Shop::checkPath();
  checkChairs(false);
}

int MyShop::getMaxTreasureCnt() const {
  return rules::mostTreasures(m_kelpmoor->userManager->userInfo->level);
}

int MyShop::getTipBonus() const {
  return Shop::getTipBonus() + m_kelpmoor->challengeManager->getTip();
}

int MyShop::getSpecialPoint() {
  return m_kelpmoor->userManager->userInfo->getSpecialPoint();
}

int MyShop::getFoodCnt(int category, int foodId) const {
  const FoodInfo* recipe = m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(category, foodId, 0);
  return recipe ? recipe->getFoodCnt() : 0;
}

// The button that shows the currency; the reward flies there.
engine::Vec2 MyShop::counterPosition(Counter counter) const {
  const auto buttonOf = [this](Counter which) -> const engine::Node* {
    switch (which) {
      case Counter::Gold:
        return m_hud.btnGold;
      case Counter::Cash:
        return m_hud.btnCash;
      case Counter::Diamond:
        return m_hud.btnDiamond;
      case Counter::Gacha:
        return m_hud.btnGacha;
      case Counter::GiftCard:
        return m_hud.btnGiftCard;
      case Counter::Coupon:
        return m_hud.btnCoupon;
      case Counter::Exp:
        return m_hud.sprExpGauge;
      case Counter::SocialExp:
        return m_hud.sprSocialExpGauge;
    }
    return nullptr;
  };
  const engine::Node* button = buttonOf(counter);
  if (!button) return Shop::counterPosition(counter);
  return button->toScreen({button->size().width / 2, button->size().height / 2});
}
