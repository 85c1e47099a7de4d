#include "deco/DecoSelection.h"

#include <utility>

#include "Kelpmoor.h"
#include "common/AlertAnswer.h"
#include "common/QtUtil.h"
#include "shop/MyShop.h"

namespace {

constexpr int Z_BUTTONS = 1370;
// In the space of the item's picture: the middle of its tile, or of its piece of wall.
constexpr engine::Vec2 ON_FLOOR{100, 35};
constexpr engine::Vec2 ON_WALL{100, 137};

void enable(engine::Button* button, bool on) {
  if (button) button->setEnabled(on);
}

}  // namespace

DecoSelection::DecoSelection(ItemInfo* selected, bool isNew, engine::Callback<Deed> done)
    : m_item(selected),
      m_isNew(isNew),
      m_done(std::move(done)),
      m_before{selected->getTile(), selected->direction} {
  Shop* shop = m_kelpmoor->getShop2();
  if (!m_isNew && shop) {
    m_item->unblock();
    shop->setTouchMap(m_item, nullptr);
  }
  m_kelpmoor->qtUtil->playEffect("pop_out");
  open();
  refresh();
}

DecoSelection::~DecoSelection() {
  for (engine::Node* node : {m_bar.get(), m_marker.get()}) {
    if (node) node->removeFromParent();
  }
  if (!m_isNew && !m_isGone) settle();
}

// What can't stay where it is goes back.
void DecoSelection::settle() {
  Shop* shop = m_kelpmoor ? m_kelpmoor->getShop2() : nullptr;
  if (!shop) return;
  if (!m_item->canInstall()) {
    m_item->tileX = m_before.tile.x;
    m_item->tileY = m_before.tile.y;
    m_item->direction = m_before.direction;
    m_item->resetPosition();
  }
  m_item->block();
  shop->setTouchMap(m_item, m_item);
  shop->resetTableMap();
  shop->checkPath();
}

// --- What the player sees ---

void DecoSelection::open() {
  engine::Node* map = m_kelpmoor->getShopLayer(m_item->floor);
  m_bar = engine::readLayout(m_isNew ? "ccb/shop/deco_popup_fresh.ccbi" : "ccb/shop/deco_popup.ccbi",
                             engine::Bindings()
                                 .member("btnCheck", m_btnCheck)
                                 .member("btnBuy", m_btnBuy)
                                 .member("btnRotate", m_btnRotate)
                                 .member("btnPlus", m_btnPlus)
                                 .member("btnSell", m_btnSell)
                                 .member("btnStorage", m_btnStorage)
                                 .selector("checkClicked", this, &DecoSelection::checkClicked)
                                 .selector("buyClicked", this, &DecoSelection::buyClicked)
                                 .selector("plusClicked", this, &DecoSelection::plusClicked)
                                 .selector("cancelClicked", this, &DecoSelection::cancelClicked)
                                 .selector("rotateClicked", this, &DecoSelection::rotateClicked)
                                 .selector("sellClicked", this, &DecoSelection::sellClicked)
                                 .selector("storageClicked", this, &DecoSelection::storageClicked));
  if (map && m_bar) map->addChild(m_bar, Z_BUTTONS);
}

void DecoSelection::refresh() {
  const bool isFree = m_item->canInstall();
  showPlace(isFree);
  enable(m_btnCheck, isFree);
  enable(m_btnBuy, isFree);
  enable(m_btnRotate, m_item->canRotate());
  enable(m_btnPlus, m_item->canBuyOneMore() && m_item->checkLevel2());
  enable(m_btnSell, m_item->canSell());
  enable(m_btnStorage, m_item->canToStorage());
  const engine::Node* picture = m_item->shownPicture();
  if (!m_bar || !picture) return;
  m_bar->setPosition(picture->position() + (m_item->kind == WALL_ACC ? ON_WALL : ON_FLOOR));
  m_bar->setVisible(!m_isHeld);
}

void DecoSelection::showPlace(bool isFree) {
  if (m_marker) m_marker->removeFromParent();
  engine::Node* picture = m_item->shownPicture();
  if (!picture || m_item->isCovering()) return;
  const bool onWall = m_item->kind == WALL_ACC;
  const char* layouts[2][2] = {{"ccb/deco/move_floor_n.ccbi", "ccb/deco/move_floor.ccbi"},
                               {"ccb/deco/move_wall_n.ccbi", "ccb/deco/move_wall.ccbi"}};
  m_marker = engine::readLayout(layouts[onWall][isFree]);
  if (!m_marker) return;
  m_marker->setPosition(onWall ? ON_WALL : ON_FLOOR);
  const Shop* shop = m_kelpmoor->getShop2();
  if (onWall && shop && m_item->tileX >= shop->sizeH) m_marker->setScaleX(-1);
  picture->addChild(m_marker, -1);
}

// --- The finger ---

bool DecoSelection::shopTouchBegan(const engine::Touch&) {
  m_isHeld = m_item->touches();
  if (!m_isHeld) return false;
  m_item->setDecoScale(ItemInfo::PRESSED_SCALE);
  refresh();
  return true;
}

bool DecoSelection::shopTouchMoved(const engine::Touch&) {
  const Shop* shop = m_kelpmoor->getShop();
  if (!m_isHeld || !shop) return false;
  const Tile before = m_item->getTile();
  m_item->movePosition(shop->getScaledTouchPoint(m_item->floor));
  if (m_item->getTile() != before) refresh();
  return true;
}

bool DecoSelection::shopTouchEnded(const engine::Touch&) {
  if (!std::exchange(m_isHeld, false)) return false;
  m_item->setDecoScale(1);
  refresh();
  return true;
}

// --- The buttons ---

void DecoSelection::checkClicked(engine::Object*, engine::ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_done(MOVED);
}

void DecoSelection::buyClicked(engine::Object*, engine::ButtonEvent) {
  m_done(BOUGHT);
}

void DecoSelection::plusClicked(engine::Object*, engine::ButtonEvent) {
  m_done(ONE_MORE);
}

void DecoSelection::cancelClicked(engine::Object*, engine::ButtonEvent) {
  m_done(CANCELLED);
}

void DecoSelection::rotateClicked(engine::Object*, engine::ButtonEvent) {
  m_item->rotate();
  refresh();
}

void DecoSelection::sellClicked(engine::Object*, engine::ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_kelpmoor->showAlert(m_kelpmoor->myShop, POPUP_YES_NO, m_item->getSellQuestion(),
                        engine::make<AlertAnswer>(engine::Callback<>(this, &DecoSelection::sell)));
}

void DecoSelection::storageClicked(engine::Object*, engine::ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_kelpmoor->showAlert(m_kelpmoor->myShop, POPUP_YES_NO, m_item->getStorageQuestion(),
                        engine::make<AlertAnswer>(engine::Callback<>(this, &DecoSelection::store)));
}

void DecoSelection::sell() {
  m_isGone = true;
  m_item->sell();
  m_done(SOLD);
}

void DecoSelection::store() {
  m_isGone = true;
  m_item->store();
  m_done(STORED);
}
