#include "shop/MyShop.h"

#include "Kelpmoor.h"
#include "common/AlertAnswer.h"
#include "common/ExitPopupHandler.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "engine/node/Label.h"
#include "user/UserManager.h"

MyShop::~MyShop() = default;

engine::Scene* MyShop::scene() {
  auto* shop = engine::create<MyShop>();
  if (!shop) return nullptr;
  auto* scene = engine::create<engine::Scene>();
  scene->addChild(shop);
  return scene;
}

bool MyShop::init() {
  Shop::init();
  setName("myShop");
  m_kelpmoor->myShop = this;
  m_kelpmoor->m_bVisiting = false;
  m_kelpmoor->qtGraphics->drawTitle(this);
  m_kelpmoor->qtGraphics->drawString(Kelpmoor::SCREEN_WIDTH / 2, 60,
                                     m_kelpmoor->userManager->userInfo->getShopName2(), this, engine::WHITE,
                                     40, engine::Align::Center);
  listenToKeys(true);
  startUpdate();
  return true;
}

void MyShop::update(float) {
  processShop();
  m_ready = true;
}

bool MyShop::checkCash(engine::Node* layer, int amount) {
  const int missing = amount - m_kelpmoor->userManager->userInfo->getCash();
  if (missing <= 0) return true;
  const std::string count = QtUtil::getDecimalFormat(missing);
  const std::string name = m_kelpmoor->getCashName();
  m_kelpmoor->showAlert(layer, POPUP_YES_NO,
                        m_kelpmoor->isKorean()
                            ? count + " " + name + "가 부족합니다.\n" + name + "를 구매하시겠어요?"
                            : "You need " + count + " more " + name + ".\nDo you want to buy it?",
                        engine::make<AlertAnswer>(engine::Callback<>(this, &MyShop::showCashPacks)));
  return false;
}

void MyShop::showCashPacks() {
  constexpr int currencies = 3;
  decoShopClicked(currencies, 0);
}

void MyShop::keyReleased(int code) {
  if (code != engine::KEY_BACK || m_kelpmoor->isSpinnerEnabled()) return;
  if (QtLayer* top = m_kelpmoor->backKeyObject()) {
    top->backKeyClicked();
  } else {
    m_kelpmoor->showAlert(this, POPUP_YES_NO, tr("게임을 종료하시겠어요?", "Do you want to quit the game?"),
                          engine::make<ExitPopupHandler>());
  }
}
