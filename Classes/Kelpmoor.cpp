/*
 * Builds the root object and answers what the rest of the game asks it about the screen, the
 * language, the spinner and the restaurant in view. The constructor makes the managers in the
 * order of their list, and startUp comes after it because it already uses one of them. The weak
 * references to the scenes decide which screen counts as the front one and which restaurant is
 * meant.
 */
#include "Kelpmoor.h"

#include <algorithm>
#include <cmath>

#include "KelpmoorManagers.h"
#include "common/QtSpinner.h"
#include "common/Text.h"
#include "engine/Host.h"
#include "engine/draw/Pictures.h"
#include "engine/node/Layouts.h"
#include "engine/system/Scheduler.h"
#include "shop/MyShop.h"
#include "social/FriendShop.h"
#include "title/Title.h"
#include "user/SavedAccounts.h"

using engine::ButtonEvent;
using engine::host;

Kelpmoor* m_kelpmoor = nullptr;

Kelpmoor::Kelpmoor() {
  // Set before the managers are made, so that their constructors can reach the root; members
  // further down the list are still empty at that point.
  m_kelpmoor = this;
  SavedAccounts().arrive();
#define KELPMOOR_MAKE(Class, member) member = engine::make<Class>();
  KELPMOOR_MANAGERS(KELPMOOR_MAKE)
#undef KELPMOOR_MAKE
  host().layouts().setLanguage([] {
    // Evaluated at each call, not once, so a change of language is followed. After the destructor
    // the pointer is null and the answer is Korean.
    return !m_kelpmoor || m_kelpmoor->isKorean() ? engine::Language::Korean : engine::Language::English;
  });
}

Kelpmoor::~Kelpmoor() {
  m_kelpmoor = nullptr;
}

void Kelpmoor::startUp() {
  measureScreen();
  m_bPhotoAlbum = false;
  initVideo();
  purchaseManager->openStore();
}

void Kelpmoor::measureScreen() {
  const engine::Size visible = host().visibleSize();
  // What is as large as the screen covers all of it.
  SCREEN_WIDTH = static_cast<int>(std::ceil(visible.width));
  SCREEN_HEIGHT = static_cast<int>(std::ceil(visible.height));
  // The larger ratio wins, so that both directions are covered: 1080 x 720 gives 0.354 and 0.236,
  // and 0.354 is kept.
  MIN_SCR_RATIO = std::max(static_cast<float>(SCREEN_WIDTH) / SHOP_WIDTH,
                           static_cast<float>(SCREEN_HEIGHT) / SHOP_HEIGHT);
  // Negative on a smaller screen: a width of 1280 gives 200, one of 1000 gives -80.
  m_screenMargin = {SCREEN_WIDTH - 1080, SCREEN_HEIGHT - 720};
}

bool Kelpmoor::isKorean() const {
  return option->lang == 0;
}

const char* Kelpmoor::getAppName() const {
  return tr("요스카켈프무어2", "Yoska Kelpmoor 2");
}

void Kelpmoor::showSpinner(engine::Node* layer, bool on) {
  m_isSpinnerOn = on;
  // The layer matters only when a new spinner is made; one that already shows stays where it is.
  // Without a layer, drawSpinner puts it on the front screen.
  if (on && !m_spinner && layer) {
    m_spinner = engine::create<QtSpinner>();
    layer->addChild(m_spinner, Z_ALERT);
  }
  drawSpinner();
}

bool Kelpmoor::isSpinnerEnabled() const {
  return m_isSpinnerOn || (httpQueue && httpQueue->isAwaited());
}

// Brings the node in line with isSpinnerEnabled, so switching off leaves the spinner up while the
// queue is still awaited.
void Kelpmoor::drawSpinner() {
  if (!isSpinnerEnabled()) {
    if (m_spinner) m_spinner->removeFromParent();
    m_spinner = nullptr;
  } else if (!m_spinner) {
    m_spinner = engine::create<QtSpinner>();
    front()->addChild(m_spinner, Z_ALERT);
  }
}

engine::Node* Kelpmoor::front() const {
  if (friendShop && friendShop->isRunning()) return friendShop;
  if (myShop) return myShop;
  return title ? static_cast<engine::Node*>(title) : host().runningScene();
}

void Kelpmoor::removeUnusedTextures() {
  host().scheduler().after(0, engine::Callback<float>(this, &Kelpmoor::dropTextures));
}

void Kelpmoor::dropTextures(float) {
  host().pictures().dropUnused();
}

// Unlike front, this takes a visited restaurant as soon as it exists, running or not.
Shop* Kelpmoor::getShop() const {
  if (friendShop) return friendShop;
  return myShop;
}

Shop* Kelpmoor::getShop2() const {
  Shop* shop = getShop();
  return shop ? shop->getShop() : nullptr;
}

engine::Node* Kelpmoor::getShopLayer() const {
  Shop* shop = getShop();
  return shop ? shop->getShopLayer() : nullptr;
}

engine::Node* Kelpmoor::getShopLayer(int floor) const {
  Shop* shop = getShop();
  return shop ? shop->getShopLayer(floor) : nullptr;
}

bool Kelpmoor::checkMyShop() const {
  return myShop && myShop->isReady();
}

TutorialPointer* Kelpmoor::tutorialPointer() {
  if (!m_tutorialPointer) m_tutorialPointer = engine::create<TutorialPointer>();
  return m_tutorialPointer;
}
