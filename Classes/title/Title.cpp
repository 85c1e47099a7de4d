/*
 * Builds the title scene, reacts to its buttons and runs the loading gauge. init() empties the
 * managers, draws the picture and buttons, and schedules versionCheck(), from which the account
 * steps take over. When they reach a login, showLoading() starts update(), which fills the gauge
 * and reads pictures ahead; the restaurant's scene follows once the gauge is full and m_loggedIn
 * is set, whichever comes last. The list of pictures to read ahead is written by the destructor
 * and used at a later loading.
 */
#include "title/Title.h"

#include <algorithm>
#include <iterator>
#include <sstream>

#include "Kelpmoor.h"
#include "bridge/KakaoLogin.h"
#include "common/ExitPopupHandler.h"
#include "common/Option.h"
#include "common/Popup.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "engine/Host.h"
#include "engine/draw/Photos.h"
#include "engine/draw/Pictures.h"
#include "engine/input/Input.h"
#include "engine/system/Files.h"
#include "engine/system/Scheduler.h"
#include "foodStorage/FoodStorageManager.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/MyShop.h"
#include "shop/ShopInfoManager.h"
#include "shop/StorageManager.h"
#include "title/Login.h"
#include "title/SelectServer.h"
#include "user/UserManager.h"

using engine::host;

namespace {

// The gauge takes this long however fast the server is.
constexpr int GAUGE_FRAMES = 30;

// In the profile: the pictures that were drawn up to the restaurant's first frame.
constexpr const char* FIRST_PICTURES = "first_pictures";

// These live for the whole program; each start of the game begins with empty ones.
template <class Manager>
void makeEmpty(engine::Ref<Manager>& manager) {
  // Only the first start makes the object; later ones keep it and just run Init() again.
  if (!manager) manager = engine::make<Manager>();
  manager->Init();
}

}  // namespace

Title::~Title() {
  if (!m_kelpmoor) return;
  // Without a restaurant or a canvas nothing is written, and an earlier list stays as it is.
  if (m_kelpmoor->myShop && host().canvas()) {
    std::string files;
    for (const std::string& file : host().pictures().drawn()) files += file + "\n";
    engine::writeWhole(host().files().writablePath() + FIRST_PICTURES, files);
  }
  m_kelpmoor->removeUnusedTextures();
}

engine::Scene* Title::scene() {
  auto* scene = engine::create<engine::Scene>();
  scene->addChild(engine::create<Title>());
  return scene;
}

bool Title::init() {
  Layer::init();
  m_kelpmoor->title = this;
  makeManagers();
  m_kelpmoor->clearStacks();
  m_picture = engine::create<engine::Layer>();
  addChild(m_picture);
  m_kelpmoor->qtGraphics->drawTitle(m_picture);
  addButtons();
  followWindow();
  listenToKeys(true);
  m_kelpmoor->qtUtil->playBackground("title", true);
  // Scheduled instead of called, so that init() can finish before the first request is made.
  host().scheduler().after(0.01F, engine::Callback<float>(this, &Title::versionCheck));
  return true;
}

void Title::followWindow(float /*seconds*/) {
  constexpr float nextLook = 0.2F;
  // Booked before the tests below, so that an early return doesn't end the watching.
  host().scheduler().after(nextLook, engine::Callback<float>(this, &Title::followWindow));
  // An open popup puts off the new layout; the next look comes 0.2 seconds later.
  if (!host().canFillFrame() || !openPopups().empty()) return;
  host().fillFrame();
  const engine::Size now = host().visibleSize();
  host().runningScene()->setSize(now);
  setSize(now);
  // The old picture has to go first, or each look would lay another one over it.
  m_picture->removeAllChildren();
  m_kelpmoor->qtGraphics->drawTitle(m_picture);
  engine::layOut(root(), now);
}

void Title::makeManagers() {
  makeEmpty(m_kelpmoor->storageManager);
  makeEmpty(m_kelpmoor->foodStorageManager);
  makeEmpty(m_kelpmoor->foodstuffStorageManager);
  host().photos().forgetAll();
  // The catalogue leaves its complaints in the new manager's error text.
  m_kelpmoor->userManager = engine::make<UserManager>();
  m_kelpmoor->shopInfoManager->Init();
}

void Title::addButtons() {
  if (!readBelow(this, "ccb/title/title.ccbi",
                 engine::Bindings()
                     .selector("startClicked", this, &Title::startClicked)
                     .selector("kakaoClicked", this, &Title::kakaoClicked)
                     .selector("guestClicked", this, &Title::guestClicked)
                     .selector("server1Clicked", this, &Title::serverClicked)
                     .selector("server2Clicked", this, &Title::serverClicked)))
    return;
  engine::layOut(root(), host().visibleSize());
  m_kelpmoor->qtGraphics->drawBorderedString(540, 19, tr("로딩중입니다...", "Loading..."),
                                             node("layerProgress"),
                                             {.color = {78, 203, 254}, .outline = {59, 59, 59}});
}

bool Title::isKakaoServer() const {
  return m_kelpmoor->option->server != 0;
}

// True shows exactly one of the two, by the chosen server; false hides both.
void Title::showSignIn(bool visible) {
  node("btnStart")->setVisible(visible && !isKakaoServer());
  node("layerKakao")->setVisible(visible && isKakaoServer());
}

// Unlike showSignIn(), this doesn't look at the chosen server.
void Title::showKakaoButton(bool visible) {
  node("layerKakao")->setVisible(visible);
}

void Title::drawServerBtn() {
  node("btnServer1")->setVisible(!isKakaoServer());
  node("btnServer2")->setVisible(isKakaoServer());
  showSignIn(true);
}

void Title::startClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<Login>(this);
}

void Title::kakaoClicked() {
  // On the Kakao server a saved id is enough to go on without opening a session. In the other
  // cases the answer arrives in onCompleteKakaoLogin().
  if (isKakaoServer()) kakaoId = m_kelpmoor->qtUtil->getSavedKakaoId();
  if (isKakaoServer() && !kakaoId.empty()) {
    checkLogin();
  } else {
    m_kelpmoor->m_bKakaoLogin = true;
    m_kelpmoor->kakaoLogin->openSession(this);
  }
}

void Title::guestClicked() {
  setGuest();
}

void Title::serverClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<SelectServer>(this);
}

void Title::keyReleased(int code) {
  // showSignIn(false) hides the start button during an account check and a login, and that also
  // silences the back key. Otherwise the top layer gets the key first, and only without one does
  // the question about leaving appear.
  if (code != engine::KEY_BACK || m_kelpmoor->isSpinnerEnabled() || !node("btnStart")->isVisible()) return;
  if (QtLayer* top = m_kelpmoor->backKeyObject()) {
    top->backKeyClicked();
  } else {
    askAnswer(POPUP_YES_NO, tr("게임을 종료하시겠어요?", "Do you want to exit the game?"),
              engine::make<ExitPopupHandler>());
  }
}

void Title::showLoading() {
  showSignIn(false);
  node("layerProgress")->setVisible(true);
  // A login can be repeated with the next saved account, so the gauge and the flag start afresh
  // each time.
  m_gaugeFrames = 0;
  m_loggedIn = false;
  std::istringstream files(host().files().read(FIRST_PICTURES));
  m_expected.assign(std::istream_iterator<std::string>(files), {});
  m_pictures.clear();
  startUpdate();
}

// A few with each frame, or the restaurant's first one would be late.
void Title::readPictures() {
  engine::Pictures& pictures = host().pictures();
  // Multiplied before dividing, since 10 / 30 alone would be 0 in whole numbers. With 90 files,
  // frame 10 makes 30 due and frame 30 all 90. An empty list makes none due.
  const std::size_t due = m_expected.size() * m_gaugeFrames / GAUGE_FRAMES;
  while (m_pictures.size() < due) {
    const std::string& file = m_expected[m_pictures.size()];
    // A file that is gone still adds an empty picture. The size of m_pictures is also the index of
    // the next file, so without that entry the loop would stay at the same name.
    const engine::Picture& picture =
        m_pictures.emplace_back(pictures.has(file) ? pictures.get(file) : engine::Picture());
    if (picture) picture.texture->pixels();
  }
}

void Title::update(float /*seconds*/) {
  // The count goes to 31 after a full frame and is brought back to 30 here. So the gauge counts as
  // full again in every later frame while the login's answer is awaited, and readPictures() never
  // sees more than 30.
  m_gaugeFrames = std::min(m_gaugeFrames, GAUGE_FRAMES);
  m_kelpmoor->qtGraphics->setGauge(sprite("sprGauge"), static_cast<float>(m_gaugeFrames) / GAUGE_FRAMES);
  if (host().canvas()) readPictures();
  const bool isFull = m_gaugeFrames++ == GAUGE_FRAMES;
  if (!isFull || !m_loggedIn) return;
  // Stopped before the scene is made, so that it is made only once.
  stopUpdate();
  if (engine::Scene* shop = MyShop::scene()) host().runScene(shop);
}
