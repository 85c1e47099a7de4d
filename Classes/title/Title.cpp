#include "title/Title.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "bridge/KakaoLogin.h"
#include "common/ExitPopupHandler.h"
#include "common/Option.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "engine/Host.h"
#include "engine/input/Input.h"
#include "engine/node/Label.h"
#include "engine/node/Layout.h"
#include "engine/node/Sprite.h"
#include "engine/system/Scheduler.h"
#include "foodStorage/FoodStorageManager.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/MyShop.h"
#include "shop/ShopInfoManager.h"
#include "shop/StorageManager.h"
#include "title/Login.h"
#include "title/SelectServer.h"
#include "user/Profile.h"
#include "user/UserManager.h"

using engine::ButtonEvent;
using engine::host;

namespace {

// The gauge takes this long however fast the server is.
constexpr int GAUGE_FRAMES = 30;

void show(engine::Node* node, bool visible) {
  if (node) node->setVisible(visible);
}

// These live for the whole program; each start of the game begins with empty ones.
template <class Manager>
void makeEmpty(engine::Ref<Manager>& manager) {
  if (!manager) manager = engine::make<Manager>();
  manager->Init();
}

}  // namespace

Title::~Title() {
  if (m_kelpmoor) m_kelpmoor->removeUnusedTextures();
}

engine::Scene* Title::scene() {
  auto* scene = engine::create<engine::Scene>();
  scene->addChild(engine::create<Title>());
  return scene;
}

bool Title::init() {
  Layer::init();
  setName("title");
  m_kelpmoor->title = this;
  makeManagers();
  m_kelpmoor->clearStacks();
  m_kelpmoor->qtGraphics->drawTitle(this);
  addButtons();
  listenToKeys(true);
  m_kelpmoor->qtUtil->playBackground("title", true);
  readSavedAccount();
  host().scheduler().after(0.01F, engine::Callback<float>(this, &Title::versionCheck));
  return true;
}

void Title::makeManagers() {
  makeEmpty(m_kelpmoor->storageManager);
  makeEmpty(m_kelpmoor->foodStorageManager);
  makeEmpty(m_kelpmoor->foodstuffStorageManager);
  m_kelpmoor->m_profiles.clear();
  // The catalogue leaves its complaints in the new manager's error text.
  m_kelpmoor->userManager = engine::make<UserManager>();
  m_kelpmoor->shopInfoManager->Init();
}

void Title::addButtons() {
  engine::Weak<engine::Label> labelStart, labelKakao, labelServer1, labelServer2;
  engine::Node* root = engine::readLayout("ccb/title/title.ccbi",
                                          engine::Bindings()
                                              .member("layerServer", m_layerServer)
                                              .member("layerKakao", m_layerKakao)
                                              .member("layerProgress", m_layerProgress)
                                              .member("btnServer1", m_btnServer1)
                                              .member("btnServer2", m_btnServer2)
                                              .member("btnStart", m_btnStart)
                                              .member("sprGauge", m_sprGauge)
                                              .member("labelStart", labelStart)
                                              .member("labelKakao", labelKakao)
                                              .member("labelServer1", labelServer1)
                                              .member("labelServer2", labelServer2)
                                              .selector("startClicked", this, &Title::startClicked)
                                              .selector("kakaoClicked", this, &Title::kakaoClicked)
                                              .selector("guestClicked", this, &Title::guestClicked)
                                              .selector("server1Clicked", this, &Title::serverClicked)
                                              .selector("server2Clicked", this, &Title::serverClicked));
  if (!root) return;
  engine::layOut(root, host().visibleSize());
  addChild(root);
  m_kelpmoor->qtGraphics->drawBorderedString(540, 19, tr("로딩중입니다...", "Loading..."), m_layerProgress,
                                             {.color = {78, 203, 254}, .outline = {59, 59, 59}});
  show(m_layerServer, false);
  show(m_layerProgress, false);
  showSignIn(false);
  setText(labelStart, "시작하기", "Start");
  setText(labelKakao, "카카오 로그인", "Kakao login");
  setText(labelServer1, "본 서버", "Original server");
  setText(labelServer2, "카카오 서버", "Kakao server");
}

bool Title::isKakaoServer() const {
  return m_kelpmoor->option->server != 0;
}

void Title::showSignIn(bool visible) {
  show(m_btnStart, visible && !isKakaoServer());
  show(m_layerKakao, visible && isKakaoServer());
}

void Title::showKakaoButton(bool visible) {
  show(m_layerKakao, visible);
}

void Title::drawServerBtn() {
  show(m_btnServer1, !isKakaoServer());
  show(m_btnServer2, isKakaoServer());
  showSignIn(true);
}

void Title::startClicked(engine::Object*, ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_signInChooser = engine::create<Login>(this);
  addChild(m_signInChooser);
}

void Title::kakaoClicked(engine::Object*, ButtonEvent) {
  if (isKakaoServer()) kakaoId = m_kelpmoor->qtUtil->getSavedKakaoId();
  if (isKakaoServer() && !kakaoId.empty()) {
    checkLogin();
  } else {
    m_kelpmoor->m_bKakaoLogin = true;
    m_kelpmoor->kakaoLogin->openSession(this);
  }
}

void Title::guestClicked(engine::Object*, ButtonEvent) {
  setGuest();
}

void Title::serverClicked(engine::Object*, ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  addChild(engine::create<SelectServer>(this));
}

void Title::keyReleased(int code) {
  if (code != engine::KEY_BACK || m_kelpmoor->isSpinnerEnabled()) return;
  if (!m_btnStart || !m_btnStart->isVisible()) return;
  if (QtLayer* top = m_kelpmoor->backKeyObject()) {
    top->backKeyClicked();
  } else {
    m_kelpmoor->showAlert(this, POPUP_YES_NO, tr("게임을 종료하시겠어요?", "Do you want to exit the game?"),
                          engine::make<ExitPopupHandler>());
  }
}

void Title::showLoading() {
  showSignIn(false);
  show(m_layerProgress, true);
  m_gaugeFrames = 0;
  m_loggedIn = false;
  startUpdate();
}

void Title::update(float /*seconds*/) {
  m_gaugeFrames = std::min(m_gaugeFrames, GAUGE_FRAMES);
  m_kelpmoor->qtGraphics->setGauge(m_sprGauge, static_cast<float>(m_gaugeFrames) / GAUGE_FRAMES);
  const bool isFull = m_gaugeFrames++ == GAUGE_FRAMES;
  if (!isFull || !m_loggedIn) return;
  stopUpdate();
  if (engine::Scene* shop = MyShop::scene()) host().runScene(shop);
}
