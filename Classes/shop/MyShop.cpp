/*
 * Sets up the player's own restaurant, gives the rest of the game access to it, and answers the
 * back key. The free functions start from the game object and give null while there is no
 * restaurant. The last methods answer the world's questions, two of them by building on what Shop
 * itself answers.
 */
#include "shop/MyShop.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "challenge/ChallengeManager.h"
#include "common/ExitPopupHandler.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "event/EventManager2.h"
#include "event/Today.h"
#include "rules/Restaurant.h"
#include "shop/BubblePopup.h"
#include "shop/Feature.h"
#include "shop/Report.h"
#include "shop/Restaurant.h"
#include "shop/StatusBar.h"
#include "user/UserManager.h"

// The light is read once, here; the member is const, so nightfall during play changes nothing.
MyShop::MyShop() : openedAtNight(m_kelpmoor->qtUtil->isNight()) {
  const UserManager& user = *m_kelpmoor->userManager;
  engine::make<Restaurant>(user.userInfo, user.cookBookInfoManager, true)->setFloor(0, this);
  m_kelpmoor->eventManager2->today = engine::make<Today>();
}
MyShop::~MyShop() = default;

Restaurant* shownRestaurant() {
  const Shop* shown = m_kelpmoor->getShop();
  return shown ? shown->restaurant.get() : nullptr;
}

Restaurant* ownRestaurant() {
  return m_kelpmoor->myShop ? m_kelpmoor->myShop->restaurant.get() : nullptr;
}

Shop* ownFloor(int number) {
  const Restaurant* own = ownRestaurant();
  return own ? own->floor(number) : nullptr;
}

StatusBar* statusBar() {
  return m_kelpmoor->myShop ? m_kelpmoor->myShop->statusBar.get() : nullptr;
}

namespace {

bool closeFeature() {
  // The search stops at the first feature whose back() answers true, so one key press closes one
  // feature at most.
  return std::ranges::any_of(features(), [](const Feature* one) { return one->back && one->back(); });
}

}  // namespace

void MyShop::keyReleased(int code) {
  if (code != engine::KEY_BACK || m_kelpmoor->isSpinnerEnabled() || m_kelpmoor->m_bVisiting) return;
  // One press is used up by the first that can take it: the top layer, then the mode, then an open
  // menu, then a popup or feature. Only when none does is the player asked about quitting.
  if (QtLayer* top = m_kelpmoor->backKeyObject()) {
    top->backKeyClicked();
  } else if (Mode* mode = restaurant->mode()) {
    mode->cancel();
  } else if (statusBar && statusBar->isMenuOpen()) {
    // With a menu open the answer doesn't matter: popup and menus go with the same press.
    deletePopup();
    statusBar->closeMenus();
  } else if (!deletePopup() && !closeFeature()) {
    m_kelpmoor->showAlert(this, POPUP_YES_NO, tr("게임을 종료하시겠어요?", "Do you want to quit the game?"),
                          engine::make<ExitPopupHandler>());
  }
}

// --- What the world asks its owner ---

int MyShop::getMaxTreasureCnt() const {
  return rules::mostTreasures(player().level);
}

int MyShop::getTipBonus() const {
  return Shop::getTipBonus() + m_kelpmoor->challengeManager->getTip();
}

// The button that shows the currency; the reward flies there.
engine::Vec2 MyShop::counterPosition(Counter counter) const {
  const auto nameOf = [](Counter which) {
    switch (which) {
      case Counter::None:
        break;
      case Counter::Gold:
        return "btnGold";
      case Counter::Cash:
        return "btnCash";
      case Counter::Diamond:
        return "btnDiamond";
      case Counter::Gacha:
        return "btnGacha";
      case Counter::GiftCard:
        return "btnGiftCard";
      case Counter::Coupon:
        return "btnCoupon";
      case Counter::Exp:
        return "sprExpGauge";
      case Counter::SocialExp:
        return "sprSocialExpGauge";
    }
    return "";
  };
  const engine::Node* button = statusBar ? statusBar->find(nameOf(counter)) : nullptr;
  // Without a status bar or such a button, the reward flies to where Shop says.
  if (!button) return Shop::counterPosition(counter);
  // The middle in the button's own coordinates, {30, 20} for one of 60 by 40, is then turned into
  // a place on the screen.
  return button->toScreen({button->size().width / 2, button->size().height / 2});
}
