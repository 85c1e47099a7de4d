/*
 * Carries one item from being picked up until it is confirmed, bought, sold, stored or put back.
 * The constructor takes an installed item off the floor's maps, or shows a new covering as a
 * preview, and then opens the buttons. Each change of place ends in refresh, which draws the
 * marker anew and enables the buttons by what the item allows. The buttons report a Deed through
 * m_done, and deselect removes bar and marker and settles the item. m_isDone joins these paths:
 * once it is set, settle isn't run any more.
 */
#include "deco/DecoSelection.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "deco/DecoUpgrade.h"
#include "engine/node/Sprite.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"
#include "shop/ShopTags.h"

namespace {

constexpr int Z_BUTTONS = 1370;
// A thing that lies or hangs among others shows above them while it's selected.
constexpr int Z_SELECTED_TILE = 320;
constexpr int Z_SELECTED_ON_WALL = 367;
constexpr int Z_SELECTED_OUTSIDE = 762;
// The mark of a covering lies on the map: above the wall, or above the floor and under the furniture.
constexpr int Z_MARK_ON_WALL = 335;
constexpr int Z_MARK_ON_FLOOR = 370;

// From the corner of the item's picture to its foot: the middle of its tile, or the upper end of its wall.
constexpr engine::Vec2 FLOOR_FOOT{100, 35};
// Added to WALL_MARK this gives (100, 137), the place of a wall marker within the item's picture.
constexpr engine::Vec2 WALL_FOOT{100, 275};
// And from there down.
constexpr engine::Vec2 WALL_MARK{0, -138};
constexpr engine::Vec2 FLOOR_BAR{0, -30};
constexpr engine::Vec2 WALL_BAR{0, -195};

// A layout needn't hold every button, so the pointer may be null.
void enable(engine::Button* button, bool on) {
  if (button) button->setEnabled(on);
}

// What shows where the item would stand.
const char* markerOf(const ItemInfo& item, bool onWall, bool isFree) {
  // A fence has one marker whether or not it may stand there. For the rest the layouts with "_n"
  // mean that the place isn't free. The footprint matters on the floor alone, where an item of
  // four tiles gets the larger marker.
  if (item.kind == FENCE) return "ccb/deco/move_fence.ccbi";
  if (onWall) return isFree ? "ccb/deco/move_wall.ccbi" : "ccb/deco/move_wall_n.ccbi";
  const bool isLarge = item.footprint().size() == 4;
  if (isLarge) return isFree ? "ccb/deco/move_floor2.ccbi" : "ccb/deco/move_floor_n2.ccbi";
  return isFree ? "ccb/deco/move_floor.ccbi" : "ccb/deco/move_floor_n.ccbi";
}

}  // namespace

DecoSelection::DecoSelection(ItemInfo* selected, bool isNew, engine::Callback<Deed> done)
    : m_item(selected),
      m_isNew(isNew),
      m_done(std::move(done)),
      m_before{selected->getTile(), selected->direction} {
  // settle does the reverse for an installed item: what is unblocked and taken off the touch map
  // here is blocked and entered again there. A new item has no place on these maps yet; a new
  // covering is drawn over the old one until settle draws the floor's own again.
  if (Shop* shop = m_item->getShop()) {
    if (!m_isNew) {
      m_item->unblock();
      shop->setTouchMap(m_item, nullptr);
    } else if (m_item->isCovering()) {
      shop->drawCovering(m_item->kind, m_item->itemId);
    }
  }
  if (m_isNew) m_item->enterDeco();
  m_kelpmoor->qtUtil->playEffect("pop_out");
  open();
  refresh();
}

// May run twice, once from the owner and again from the destructor. Each exchange lets its step
// happen a single time, and the nodes are held weakly and checked before they are removed.
void DecoSelection::deselect() {
  if (std::exchange(m_isHeld, false)) m_item->setDecoScale(1);  // the back key may come while it is dragged
  for (engine::Node* node : {m_bar.get(), m_marker.get()}) {
    if (node) node->removeFromParent();
  }
  if (!std::exchange(m_isDone, true)) settle();
}

void DecoSelection::settle() {
  // Without m_kelpmoor or a shop there is no floor left to put in order, so the item stays
  // untouched.
  Shop* shop = m_kelpmoor ? m_item->getShop() : nullptr;
  if (!shop) return;
  if (m_isNew) {
    const DecoKind kind = m_item->kind;
    if (m_item->isCovering()) shop->drawCovering(kind, shop->getCovering(kind).id);
    return;
  }
  // The final place has to be chosen first, since block and setTouchMap then enter the item where
  // it stands. The path is checked last, when the maps hold it again.
  leaveOthersTile();
  m_item->resetPosition();
  m_item->block();
  shop->setTouchMap(m_item, m_item);
  shop->resetTableMap();
  shop->checkPath();
}

// What can't stay where it is goes back.
DecoSelection::Place DecoSelection::getPlace() const {
  return m_item->canInstall() ? Place{m_item->getTile(), m_item->direction} : m_before;
}

void DecoSelection::leaveOthersTile() {
  const auto [tile, direction] = getPlace();
  // Tile and direction go back together: an item that was turned on its own tile and no longer
  // fits regains its old direction too.
  if (tile != m_item->getTile() || direction != m_item->direction) m_item->putAt(tile, direction);
}

// False when the player has already done something else with it.
bool DecoSelection::leaveFloor() {
  if (m_isDone) return false;
  leaveOthersTile();
  // Set before the item is sold, stored or given up, so that a later deselect doesn't block its
  // tiles or enter it in the touch map again.
  m_isDone = true;
  return true;
}

// --- What the player sees ---

void DecoSelection::open() {
  // A new item comes before the question of payment: isUnpaid chooses the layout just for
  // something that already stands on the floor.
  const char* layout = m_isNew            ? "ccb/shop/deco_popup_fresh.ccbi"
                       : m_item->isUnpaid ? "ccb/shop/deco_popup_new.ccbi"
                                          : "ccb/shop/deco_popup.ccbi";
  m_bar = engine::readLayout(layout, engine::Bindings()
                                         .member("btnCheck", m_btnCheck)
                                         .member("btnBuy", m_btnBuy)
                                         .member("btnRotate", m_btnRotate)
                                         .member("btnPlus", m_btnPlus)
                                         .member("btnSell", m_btnSell)
                                         .member("btnStorage", m_btnStorage)
                                         .optional()
                                         .selector("checkClicked", this, &DecoSelection::checkClicked)
                                         .selector("buyClicked", this, &DecoSelection::buyClicked)
                                         .selector("plusClicked", this, &DecoSelection::plusClicked)
                                         .selector("cancelClicked", this, &DecoSelection::cancelClicked)
                                         .selector("rotateClicked", this, &DecoSelection::rotateClicked)
                                         .selector("sellClicked", this, &DecoSelection::sellClicked)
                                         .selector("storageClicked", this, &DecoSelection::storageClicked));
  engine::Node* map = m_item->getShop()->shopLayer();
  if (!map || !m_bar) return;
  map->addChild(m_bar, Z_BUTTONS);
  drawStars();
}

engine::Rect DecoSelection::buttonsOnScreen() const {
  // Starts inside out, so that the first child replaces both corners. Children from (10, 20) to
  // (50, 60) and from (70, 30) to (110, 80) give the rectangle {10, 20, 100, 60}. The stars are
  // children of the bar as well and count with the buttons.
  engine::Vec2 low{1e6F, 1e6F};
  engine::Vec2 high{-1e6F, -1e6F};
  for (const auto& button : m_bar->children()) {
    const engine::Vec2 from = button->toScreen(engine::Vec2{});
    const engine::Vec2 to = button->toScreen({button->size().width, button->size().height});
    low = {std::min(low.x, from.x), std::min(low.y, from.y)};
    high = {std::max(high.x, to.x), std::max(high.y, to.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void DecoSelection::drawStars() {
  constexpr int apart = 30;
  constexpr int above = 120;
  if (!hasGrades(*m_item)) return;
  const int stars = m_item->getUpgradeLevel();
  for (int i = 0; i < stars; ++i) {
    auto* star = engine::create<engine::Sprite>("ui/08COOK/COOK_book_star.png");
    if (!star) return;
    // Centres the row on the bar: three stars lie at -30, 0 and 30, two at -15 and 15. Multiplying
    // before the division by 2 keeps the whole numbers exact, since apart is even.
    star->setPosition(static_cast<float>(apart * (2 * i + 1 - stars) / 2), above);
    m_bar->addChild(star);
  }
}

void DecoSelection::refresh() {
  // Checking and buying depend on the place, while the other buttons ask the item itself. All of
  // this is asked again here, so whatever changes the item's tile or direction has to end in
  // refresh.
  const bool isFree = m_item->canInstall();
  showPlace(isFree);
  enable(m_btnCheck, isFree);
  enable(m_btnBuy, isFree);
  enable(m_btnRotate, m_item->canRotate());
  enable(m_btnPlus, m_item->canBuyOneMore() && m_item->checkLevel2());
  enable(m_btnSell, m_item->canSell());
  enable(m_btnStorage, m_item->canToStorage());
  if (!m_bar) return;
  m_bar->setPosition(foot() + (isOnWall() ? WALL_BAR : m_item->kind == FENCE ? engine::Vec2{} : FLOOR_BAR));
  // Hidden while the item is dragged. The touch methods therefore set or clear m_isHeld before
  // they call refresh.
  m_bar->setVisible(!m_isHeld);
}

// However the player lets go of it, or leaves the game, that is saved.
void DecoSelection::placeChanged() {
  m_item->getShop()->restaurant->decoChanged = true;
  refresh();
}

// On the map.
engine::Vec2 DecoSelection::foot() const {
  // A shown picture gives the position directly. Without one, as with a covering that is drawn
  // into the room, it is worked out from the tile.
  if (const engine::Node* picture = m_item->shownPicture())
    return picture->position() + (isOnWall() ? WALL_FOOT : FLOOR_FOOT);
  const Shop* shop = m_item->getShop();
  if (!shop) return {};
  if (m_item->isAroundCafe()) return m_item->effectPosition() - engine::Vec2{0, Shop::FLOOR_HEIGHT};
  if (isOnWall()) return shop->getWallAccTileXY(m_item->tileX);
  // A fence's foot lies two tile heights from its tile's origin, that of other floor items one.
  const int down = m_item->kind == FENCE ? 2 * Shop::TILE_HEIGHT : Shop::TILE_HEIGHT;
  return shop->getTileXY(m_item->tileX, m_item->tileY) +
         engine::Vec2{Shop::TILE_WIDTH, static_cast<float>(-down)};
}

void DecoSelection::showPlace(bool isFree) {
  // Removed even if the tile is the same, because the layout depends on isFree and a marker can't
  // change its own.
  if (m_marker) m_marker->removeFromParent();
  if (m_item->isAroundCafe()) return;
  m_marker = engine::readLayout(markerOf(*m_item, isOnWall(), isFree));
  if (!m_marker) return;
  const Shop* shop = m_item->getShop();
  const bool isOutside = m_item->kind == OUTER_WALL_ACC;
  // Mirrors the marker for the wall that runs the other way. Inside, with a sizeH of 8, wall tiles
  // 0 to 7 stay plain and those from 8 on are mirrored. Outside, the mirrored ones are those below
  // the sizeV of floor 0.
  if (shop && (isOutside ? m_item->tileX < shop->restaurant->floor(0)->sizeV
                         : isOnWall() && m_item->tileX >= shop->sizeH))
    m_marker->setScaleX(-1);

  const engine::Vec2 onFoot = isOnWall() ? WALL_MARK : engine::Vec2{};
  // As a child of the picture the marker moves with it, so its position is relative to the
  // picture's corner, and -1 puts it behind. Without a picture it hangs on the map and needs
  // foot(), which is in map coordinates.
  if (engine::Node* picture = m_item->shownPicture()) {
    m_marker->setPosition((isOnWall() ? WALL_FOOT : FLOOR_FOOT) + onFoot);
    picture->addChild(m_marker, -1);
    if (m_item->kind == FLOOR_TILE) picture->setZ(Z_SELECTED_TILE);
    if (isOnWall()) picture->setZ(isOutside ? Z_SELECTED_OUTSIDE : Z_SELECTED_ON_WALL);
  } else if (engine::Node* map = m_item->getShop()->shopLayer()) {
    m_marker->setPosition(foot() + onFoot);
    map->addChild(m_marker, m_item->kind == FENCE ? Z_FENCE : isOnWall() ? Z_MARK_ON_WALL : Z_MARK_ON_FLOOR);
  }
}

// --- The finger ---

bool DecoSelection::shopTouchBegan(const engine::Touch&) {
  // A touch beside the item changes nothing and isn't taken. After such a touch shopTouchMoved and
  // shopTouchEnded return false as well, since both go by m_isHeld.
  m_isHeld = m_item->touches();
  if (!m_isHeld) return false;
  m_item->setDecoScale(ItemInfo::PRESSED_SCALE);
  refresh();
  return true;
}

bool DecoSelection::shopTouchMoved(const engine::Touch&) {
  const Shop* shop = m_item->getShop();
  if (!m_isHeld || !shop) return false;
  const Tile before = m_item->getTile();
  m_item->movePosition(shop->getScaledTouchPoint());
  // Moves within one tile neither redraw the marker nor mark the decoration as changed.
  if (m_item->getTile() != before) placeChanged();
  return true;
}

bool DecoSelection::shopTouchEnded(const engine::Touch&) {
  if (!std::exchange(m_isHeld, false)) return false;
  m_item->setDecoScale(1);
  refresh();
  Shop* shop = m_item->getShop();
  // The path is checked just for a place where the item can stay; elsewhere it would go back to
  // m_before.
  if (shop && m_item->canInstall()) {
    m_kelpmoor->qtUtil->playEffect("pop_out");
    shop->checkPath();
  }
  return true;
}

// --- The buttons ---

void DecoSelection::checkClicked(engine::Object*, engine::ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // m_done comes last in each of these methods, because the listener may deselect and let go of
  // this object. Don't touch a member after it.
  m_done(MOVED);
}

void DecoSelection::install() {
  // A second tap finds m_isDone set and does nothing, so the item is installed and BOUGHT told
  // once.
  if (m_isDone || !m_item->canInstall()) return;
  m_isDone = true;
  m_item->install();
  m_item->resetPosition();
  m_done(BOUGHT);
}

void DecoSelection::plusClicked(engine::Object*, engine::ButtonEvent) {
  m_done(ONE_MORE);
}

void DecoSelection::cancelClicked(engine::Object*, engine::ButtonEvent) {
  // The order of the two conditions matters: leaveFloor sets m_isDone, so it may run for an unpaid
  // item alone. Other items still need deselect to put them in order.
  if (m_item->isUnpaid && leaveFloor()) m_item->giveUp();
  m_done(CANCELLED);
}

void DecoSelection::rotateClicked(engine::Object*, engine::ButtonEvent) {
  // Turns the item even where it doesn't fit afterwards. placeChanged then disables checking and
  // buying, and the sound is left out.
  m_item->rotate();
  if (m_item->canInstall()) m_kelpmoor->qtUtil->playEffect("pop_out");
  placeChanged();
}

void DecoSelection::sellClicked(engine::Object*, engine::ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  askPlayer(m_item->getSellQuestion(), this, &DecoSelection::sell);
}

void DecoSelection::storageClicked(engine::Object*, engine::ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  askPlayer(m_item->getStorageQuestion(), this, &DecoSelection::store);
}

void DecoSelection::sell() {
  // The answer to the question comes later than the tap. If the item has been settled or installed
  // by then, nothing is sold and nothing told.
  if (!leaveFloor()) return;
  m_item->sell();
  m_done(SOLD);
}

void DecoSelection::store() {
  if (!leaveFloor()) return;
  m_item->store();
  m_done(STORED);
}
