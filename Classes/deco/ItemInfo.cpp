#include "deco/ItemInfo.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "shop/StorageManager.h"

namespace {

// A picture's corner from the middle of its tile.
constexpr engine::Vec2 PICTURE_OFFSET{-100, -35};
constexpr int UPGRADE_ROWS = 6;

void setSpriteOpacity(const engine::Node* layer, int opacity) {
  if (!layer) return;
  for (const auto& child : layer->children()) {
    if (dynamic_cast<engine::Sprite*>(child.get())) child->setOpacity(static_cast<std::uint8_t>(opacity));
  }
}

void detach(engine::Weak<engine::Node>& node) {
  if (node) node->removeFromParent();
  node = nullptr;
}

}  // namespace

ItemInfo::ItemInfo(int onFloor, DecoKind ofKind, int id) : floor(onFloor), kind(ofKind), itemId(id) {
  const ItemInfo* entry = m_kelpmoor->shopInfoManager->getItemInfoById(ofKind, id);
  if (!entry) return;
  values = entry->values;
  skin = entry->skin;
}

ItemInfo::~ItemInfo() {
  removeAllNodes();
}

// --- What grades change ---

int ItemInfo::getSp(int atGrade) const {
  return atGrade > 0 ? m_kelpmoor->shopInfoManager->getDecoUpgradeInfo(kind, atGrade - 1).sp : values.sp;
}

int ItemInfo::getGold(int atGrade) const {
  return atGrade > 0 ? m_kelpmoor->shopInfoManager->getDecoUpgradeInfo(kind, atGrade - 1).gold : values.gold;
}

int ItemInfo::getUpgradeLevel() const {
  if (grade > 0) return grade + 1;
  int stars = 1;
  while (stars <= UPGRADE_ROWS && m_kelpmoor->shopInfoManager->getDecoUpgradeInfo(kind, stars - 1).sp <= values.sp) ++stars;
  return stars;
}

int ItemInfo::getMaxGrade() const {
  return std::max(m_kelpmoor->storageManager->getMaxGrade(kind, itemId), 0);
}

const std::string& ItemInfo::getName() const {
  return m_kelpmoor->isKorean() ? values.name : values.name2;
}

// --- Picture ---

void ItemInfo::bind(engine::Bindings& bindings) {
  bindings.member("layerBack", m_layerBack)
      .member("layerBack2", m_layerBack2)
      .member("layerItem", m_layerItem)
      .member("layerFloor", m_layerFloor)
      .member("layerFloor2", m_layerFloor2)
      .member("layerFood", m_layerFood)
      .member("sprNoPath", m_sprNoPath)
      .member("sprNoPathBack", m_sprNoPathBack);
}

engine::Node* ItemInfo::readPicture(const std::string& layout) {
  engine::Bindings bindings;
  bind(bindings);
  return engine::readLayout(layout, bindings);
}

engine::Vec2 ItemInfo::picturePosition() const {
  return m_ownerShop->getTileXY(tileX, tileY) + engine::Vec2{Shop::TILE_WIDTH, -Shop::TILE_HEIGHT} + PICTURE_OFFSET;
}

int ItemInfo::sortIndex() const {
  return m_ownerShop->getSortIndex(tileX, tileY);
}

void ItemInfo::drawItem(Shop* shop) {
  removeAllNodes();
  m_ownerShop = shop;
  engine::Node* layer = m_kelpmoor->getShopLayer(floor);
  engine::Node* picture = readPicture(values.ccbi);
  if (!layer || !picture) return;
  m_picture = picture;
  picture->setPosition(picturePosition());
  layer->addChild(picture, sortIndex());
  setDecoScale(1);
}

void ItemInfo::setDecoScale(float scale) {
  const float across = isMirrored() ? -scale : scale;
  if (engine::Node* main = m_layerItem ? m_layerItem.get() : m_layerBack.get()) main->setScale(across, scale);
  if (m_layerBack2) m_layerBack2->setScale(across, scale);
}

void ItemInfo::setItemOpacity(int opacity) {
  setSpriteOpacity(m_layerBack, opacity);
  setSpriteOpacity(m_layerItem, opacity);
  setSpriteOpacity(m_layerBack2, opacity);
}

void ItemInfo::showItem(bool show) {
  if (!show) {
    m_pictureWasVisible = m_picture && m_picture->isVisible();
    m_balloonWasVisible = m_balloon && m_balloon->isVisible();
  }
  if (m_picture) m_picture->setVisible(show && m_pictureWasVisible);
  if (m_balloon) m_balloon->setVisible(show && m_balloonWasVisible);
}

void ItemInfo::showNoPath(bool show) {
  if (m_sprNoPath) m_sprNoPath->setVisible(show);
  if (m_sprNoPathBack) m_sprNoPathBack->setVisible(show);
}

void ItemInfo::removeAllNodes() {
  detach(m_picture);
  detach(m_balloon);
}

// --- Grid ---

void ItemInfo::block() {
  if (Shop* shop = m_kelpmoor->getShop2()) shop->setMap(tileY, tileX, Shop::TAKEN);
}

void ItemInfo::unblock() {
  if (Shop* shop = m_kelpmoor->getShop2()) shop->setMap(tileY, tileX, Shop::FREE);
}

void ItemInfo::checkVersion(const Shop* shop) {
  if (shop->version > 1) tileY = shop->sizeV - 1 - tileY;
}
