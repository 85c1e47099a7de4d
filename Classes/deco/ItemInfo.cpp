/*
 * Handles one item of decoration: its catalogue values, its one or two pictures on the map, the
 * tiles it marks and the press of a finger on it. drawItem has to come first, since it sets the
 * floor that addPicture and picturePosition read without a check. After that, a new tile or
 * direction reaches the pictures through resetPosition, which ends in setDecoScale. A tap runs
 * through began, moved and ended, which share m_press, and finishes in itemClicked and the info
 * window.
 */
#include "deco/ItemInfo.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "deco/DecoInfo.h"
#include "engine/node/Painted.h"
#include "rules/Furniture.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "shop/ShopLayer.h"
#include "shop/StorageManager.h"

namespace {

// A picture's corner from the middle of its tile.
constexpr engine::Vec2 PICTURE_OFFSET{-100, -35};

// One step in the direction that an item looks.
constexpr Tile FORWARD[4] = {{-1, 0}, {0, -1}, {1, 0}, {0, 1}};

// Goes down through the whole tree but changes sprites alone, since they may hang below plain
// nodes. A null layer is passed over, so callers needn't check which layers a layout has.
template <class Change>
void changeSprites(const engine::Node* layer, const Change& change) {
  if (!layer) return;
  for (const auto& child : layer->children()) {
    if (dynamic_cast<engine::Sprite*>(child.get())) change(*child);
    changeSprites(child.get(), change);
  }
}

void setBrightness(const engine::Node* layer, int brightness) {
  const auto part = static_cast<std::uint8_t>(brightness);
  changeSprites(layer, [part](engine::Node& sprite) { sprite.setColor({part, part, part}); });
}

void detach(engine::Weak<engine::Node>& node) {
  if (node) node->removeFromParent();
  node = nullptr;
}

}  // namespace

ItemInfo::ItemInfo(int onFloor) : floor(onFloor) {}

ItemInfo::ItemInfo(int onFloor, DecoKind ofKind, int id) : floor(onFloor), kind(ofKind), itemId(id) {
  const ItemInfo* entry = m_kelpmoor->shopInfoManager->getItemInfoById(onFloor, ofKind, id);
  if (!entry) return;
  values = entry->values;
  skin = entry->skin;
}

// In a destructor the virtual call runs this class's own version, so a subclass that overrides
// removeAllNodes has to take off its extra nodes in its own destructor.
ItemInfo::~ItemInfo() {
  removeAllNodes();
}

Shop* ItemInfo::getShop() const {
  return m_ownerShop ? m_ownerShop.get() : m_kelpmoor->getShop2();
}

void ItemInfo::standOn(Shop* shop) {
  m_ownerShop = shop;
}

// --- What grades change ---

int ItemInfo::getSp(int atGrade) const {
  // The rows count from 0 and grade 0 has none, so grade 3 reads row 2.
  return atGrade > 0 ? m_kelpmoor->shopInfoManager->getDecoUpgradeInfo(kind, atGrade - 1).sp : values.sp;
}

int ItemInfo::getGold(int atGrade) const {
  return atGrade > 0 ? m_kelpmoor->shopInfoManager->getDecoUpgradeInfo(kind, atGrade - 1).gold : values.gold;
}

// From grade 1 on, the stars are the grade plus one. Ungraded things are ranked by their own
// reputation: with upgrade rows of 10, 20 and 40 and a reputation of 25, two rows are reached and
// it shows 3 stars. The bound ends the search at BEST_FURNITURE + 1.
int ItemInfo::getUpgradeLevel() const {
  if (grade > 0) return grade + 1;
  int stars = 1;
  while (stars <= rules::BEST_FURNITURE &&
         m_kelpmoor->shopInfoManager->getDecoUpgradeInfo(kind, stars - 1).sp <= values.sp)
    ++stars;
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

engine::Node* ItemInfo::addPicture(const std::string& layout) {
  engine::Bindings bindings;
  bind(bindings);
  bindings.optional();
  engine::Node* map = m_ownerShop->shopLayer();
  engine::Node* picture = engine::readLayout(layout, bindings);
  if (map) map->addChild(picture);
  return picture;
}

std::string ItemInfo::layoutWith(std::string_view ending, std::size_t replaced) const {
  const std::string& layout = values.ccbi;
  return layout.substr(0, layout.size() - std::min(layout.size(), replaced)).append(ending);
}

// With chair.ccbi, skin 2 gives chair_2.ccbi and skin 0 leaves chair.ccbi; another `ending` takes
// the place of .ccbi after the number.
std::string ItemInfo::layoutInSkin(int other, std::string_view ending) const {
  constexpr std::string_view plain = ".ccbi";
  return layoutWith(other == 0 ? "" : "_" + std::to_string(other), plain.size()).append(ending);
}

void ItemInfo::changeSkin(int to) {
  skin = to;
  m_kelpmoor->shopInfoManager->setSkin(kind, itemId, to);
  // While the cafe shows, pet houses outside stand on its map.
  const engine::Ref<engine::Node> before = shownPicture();
  // Read before drawItem, which takes the old picture off its parent. The Ref above keeps that
  // picture alive, so its order and position can still be copied to the new one.
  engine::Node* map = before ? before->parent() : nullptr;
  drawItem(m_ownerShop);
  engine::Node* picture = shownPicture();
  if (!picture || !map || picture->parent() == map) return;
  map->addChild(picture, before->z());
  picture->setPosition(before->position());
}

engine::Vec2 ItemInfo::picturePosition() const {
  return m_ownerShop->getTileXY(tileX, tileY) + engine::Vec2{Shop::TILE_WIDTH, -Shop::TILE_HEIGHT} +
         PICTURE_OFFSET;
}

int ItemInfo::sortIndex() const {
  return m_ownerShop->getSortIndex(tileX, tileY);
}

// The floor has to be set before addPicture, which asks it for the map. The second layout comes
// after the skin is settled, so a backLayout that depends on `skin` sees the final one.
void ItemInfo::drawItem(Shop* shop) {
  removeAllNodes();
  standOn(shop);
  m_picture = addPicture(skin == 0 ? values.ccbi : layoutInSkin(skin));
  if (!m_picture && skin != 0) {
    skin = 0;  // it has no such skin
    m_picture = addPicture(values.ccbi);
  }
  if (const std::string back = backLayout(); !back.empty()) m_backPicture = addPicture(back);
  resetPosition();
}

void ItemInfo::resetPosition() {
  if (!m_ownerShop) return;
  for (engine::Node* picture : {m_picture.get(), m_backPicture.get()}) {
    if (!picture) continue;
    picture->setPosition(picturePosition());
    picture->setZ(sortIndex());
    picture->setVisible(!m_backPicture || picture == shownPicture());
  }
  // Mirroring is part of the scale, so a turned item needs it set again, at the size it had.
  setDecoScale(m_decoScale);
}

void ItemInfo::setDecoScale(float scale) {
  m_decoScale = scale;
  const float across = isMirrored() ? -scale : scale;
  if (engine::Node* main = m_layerItem ? m_layerItem.get() : m_layerBack.get()) main->setScale(across, scale);
  if (m_layerBack2) m_layerBack2->setScale(across, scale);
}

void ItemInfo::setItemOpacity(int opacity) {
  const auto set = [opacity](engine::Node& sprite) { sprite.setOpacity(static_cast<std::uint8_t>(opacity)); };
  changeSprites(m_layerBack, set);
  changeSprites(m_layerBack2, set);
}

// One round takes 32 frames: frame 0 gives 255, frame 15 gives 105, frame 16 stays at 105 and
// frame 31 is back at 255. Subtracting from 2 * steps - 1 makes the way up the exact reverse of
// the way down.
int ItemInfo::brightnessAt(int frame) {
  constexpr int steps = 16;  // down, and as many up
  constexpr int darker = 10;
  const int step = frame % (2 * steps);
  return 255 - darker * (step < steps ? step : 2 * steps - 1 - step);
}

void ItemInfo::blink() {
  const int brightness = brightnessAt(m_blinkFrame++);
  setBrightness(m_layerBack, brightness);
  setBrightness(m_layerBack2, brightness);
}

void ItemInfo::stopBlinking() {
  m_blinkFrame = 0;
  setBrightness(m_layerBack, 255);
  setBrightness(m_layerBack2, 255);
}

// Hiding records what was visible, and showing brings back just that, so the picture for the other
// direction stays hidden. The calls have to alternate: a second hiding in a row would record
// everything as hidden.
void ItemInfo::showItem(bool show) {
  const auto all = nodes();
  for (std::size_t i = 0; i < all.size(); ++i) {
    if (!show) m_wereVisible[i] = all[i] && all[i]->isVisible();
    if (all[i]) all[i]->setVisible(show && m_wereVisible[i]);
  }
}

void ItemInfo::showNoPath(bool show) {
  if (m_sprNoPath) m_sprNoPath->setVisible(show);
  if (m_sprNoPathBack) m_sprNoPathBack->setVisible(show);
}

void ItemInfo::removeAllNodes() {
  detach(m_picture);
  detach(m_backPicture);
  detach(m_balloon);
}

// --- Grid ---

Tile ItemInfo::getFrontPos() const {
  const Tile step = FORWARD[direction % 4];
  return {tileX + step.x, tileY + step.y};
}

Tile ItemInfo::getBackPos() const {
  const Tile step = FORWARD[direction % 4];
  return {tileX - step.x, tileY - step.y};
}

// With no tiles, a covering passes canInstall anywhere, and block and unblock leave the map alone.
std::vector<Tile> ItemInfo::footprint() const {
  return isCovering() ? std::vector<Tile>{} : std::vector<Tile>{getTile()};
}

void ItemInfo::block() {
  mark(Shop::TAKEN);
}

void ItemInfo::unblock() {
  mark(Shop::FREE);
}

void ItemInfo::mark(int value) {
  Shop* shop = getShop();
  if (!shop) return;
  for (const Tile tile : footprint()) shop->setMap(tile.y, tile.x, value);
}

// Mirrors the row: of 10 rows, row 2 becomes row 7. A second call would turn it back, so a loaded
// item gets this once.
void ItemInfo::checkVersion(const Shop* shop) {
  if (shop->version > 1) tileY = shop->sizeV - 1 - tileY;
}

// --- Touches ---

bool ItemInfo::takesTouches() const {
  return canTapFurniture(*getShop()->restaurant);
}

// Wide as a tile and higher than it, on its middle.
engine::Rect ItemInfo::touchBox() const {
  const engine::Vec2 middle = picturePosition() - PICTURE_OFFSET;
  return {middle.x - Shop::TILE_WIDTH / 2, middle.y - Shop::TILE_HEIGHT, Shop::TILE_WIDTH,
          2 * Shop::TILE_HEIGHT + 30};
}

bool ItemInfo::touches(float margin) const {
  if (!m_ownerShop) return false;
  engine::Rect box = touchBox();
  // y grows upwards, so lowering the edge and adding the same height stretches the box downwards
  // and leaves its top in place.
  box.y -= margin;
  box.height += margin;
  const engine::Vec2 finger = m_ownerShop->getScaledTouchPoint();
  if (!box.contains(finger)) return false;
  // Beside what is painted, something else shows. A dish that is carried looks for any place near it.
  const engine::Node* body = isSeenFromBehind() && m_layerBack2 ? m_layerBack2.get() : m_layerBack.get();
  return margin > 0 || !body || engine::isPaintedAt(*body, m_ownerShop->shopLayer()->toScreen(finger));
}

bool ItemInfo::shopTouchBegan(const engine::Touch& touch) {
  if (!takesTouches() || !touches()) return false;
  m_press.begin(touch.position);
  setDecoScale(PRESSED_SCALE);
  return true;
}

bool ItemInfo::shopTouchMoved(const engine::Touch& touch) {
  if (!m_press) return false;
  if (!m_press.follow(touch.position)) setDecoScale(1);
  return static_cast<bool>(m_press);
}

bool ItemInfo::shopTouchEnded(const engine::Touch&) {
  if (!m_press) return false;
  m_press.end();
  setDecoScale(1);
  itemClicked();
  openDecoInfo(this);
  return true;
}
