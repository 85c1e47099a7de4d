#include "shop/MyShop.h"

#include "Kelpmoor.h"
#include "common/ExitPopupHandler.h"
#include "common/QtGraphics.h"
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

void MyShop::keyReleased(int code) {
  if (code != engine::KEY_BACK || m_kelpmoor->isSpinnerEnabled()) return;
  if (QtLayer* top = m_kelpmoor->backKeyObject()) {
    top->backKeyClicked();
  } else {
    m_kelpmoor->showAlert(this, POPUP_YES_NO, tr("게임을 종료하시겠어요?", "Do you want to quit the game?"),
                          engine::make<ExitPopupHandler>());
  }
}
