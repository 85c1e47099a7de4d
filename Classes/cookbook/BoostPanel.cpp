#include "cookbook/BoostPanel.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/BoostPopup.h"
#include "deco/OvenDeco.h"
#include "effect/NumberInfo.h"
#include "engine/node/Label.h"
#include "rules/Cooking.h"
#include "shop/MyShop.h"
#include "tutorial/TutorialManager.h"
#include "user/UpgradeManager.h"
#include "user/UserManager.h"

BoostPanel::BoostPanel() = default;
BoostPanel::~BoostPanel() = default;

bool BoostPanel::init(OvenDeco* oven) {
  Layer::init();
  m_oven = oven;
  engine::Weak<engine::Label> caption;
  engine::Node* root = engine::readLayout("ccb/cooking/cookbook_boost.ccbi",
                                          engine::Bindings()
                                              .member("labelBoost", caption)
                                              .member("layerBoostCash", m_layerBoostCash)
                                              .member("layerBoostTimer", m_layerBoostTimer)
                                              .member("layerBoostTimerNumber", m_layerBoostTimerNumber)
                                              .member("sprBoostGauge", m_sprBoostGauge)
                                              .selector("boostClicked", this, &BoostPanel::boostClicked));
  if (!root || !m_layerBoostCash || !m_layerBoostTimer) return false;
  addChild(root);
  if (caption && m_kelpmoor->isKorean()) caption->setText("4배 부스터(2시간)");
  update(0);
  startUpdate();
  return true;
}

void BoostPanel::update(float) {
  const UserManager& user = *m_kelpmoor->userManager;
  const int left = std::max(0, static_cast<int>(m_oven->chef->boostEndTime - user.getServerTimeSecs()));
  if (std::exchange(m_secondsLeft, left) == left) return;
  m_layerBoostCash->setVisible(left == 0);
  m_layerBoostTimer->setVisible(left > 0);
  if (left == 0) return;
  const float past = 1 - static_cast<float>(left) / static_cast<float>(rules::BOOST_SECONDS);
  m_kelpmoor->qtGraphics->drawTimer(m_sprBoostGauge, past, m_kelpmoor->qtUtil->getRemainTime(left),
                                    m_layerBoostTimerNumber);
}

void BoostPanel::boostClicked(engine::Object*, engine::ButtonEvent) {
  if (m_kelpmoor->tutorialManager->isRunning()) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_kelpmoor->myShop->addChild(
      engine::create<BoostPopup>(engine::Callback<int, int, int>(this, &BoostPanel::boost)), Z_POPUP);
}

void BoostPanel::boost(int cash, int coupon, int diamond) {
  m_payment = {cash, coupon, diamond};
  m_kelpmoor->showSpinner(m_kelpmoor->myShop, true);
  if (!m_upgradeManager) m_upgradeManager = engine::make<UpgradeManager>();
  m_upgradeManager->setHttpRequestCallback(this, &BoostPanel::onBoostCompleted);
  m_upgradeManager->boost(m_oven->itemId, m_oven->chef->getName(), cash, coupon, diamond, m_oven->floor);
}

void BoostPanel::onBoostCompleted(bool ok) {
  MyShop* shop = m_kelpmoor->myShop;
  m_kelpmoor->showSpinner(shop, false);
  if (!shop->succeeded(ok, *m_upgradeManager)) return;
  pay();
  hurryCookings();
  const UserManager& user = *m_kelpmoor->userManager;
  ChefInfo& chef = *m_oven->chef;
  chef.boosted = true;
  chef.boostStartTime = user.getServerTimeSecs();
  chef.boostEndTime = chef.boostStartTime + rules::BOOST_SECONDS;
}

// The prices stay in the player's record from the moment at which the popup read them.
void BoostPanel::pay() const {
  MyShop* shop = m_kelpmoor->myShop;
  UserInfo& player = *m_kelpmoor->userManager->userInfo;
  const bool isSale = m_kelpmoor->userManager->boosterEvent != 0;
  if (m_payment.cash) {
    shop->spendCash(player.boostCash);
    NumberInfo::show(shop, isSale ? NUMBER_SALE_CASH : NUMBER_CASH, -player.boostCash);
  } else if (m_payment.coupon) {
    player.cookingMasterCoupon -= player.boostCoupon;
    NumberInfo::show(shop, isSale ? NUMBER_SALE_MASTER_COUPON : NUMBER_MASTER_COUPON, -player.boostCoupon);
  } else {
    shop->spendDiamond(player.boostDiamond);
    NumberInfo::show(shop, isSale ? NUMBER_SALE_DIAMOND : NUMBER_DIAMOND, -player.boostDiamond);
  }
}

void BoostPanel::hurryCookings() const {
  const double now = m_kelpmoor->userManager->getServerTimeSecs();
  for (const auto& cooking : m_oven->cookings) {
    if (cooking->status != CookingInfo::COOKING) continue;
    cooking->setCookingEndTime(now, static_cast<int>(cooking->endTime - now), now + rules::BOOST_SECONDS);
  }
}
