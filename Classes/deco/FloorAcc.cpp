/*
 * Places, draws and handles taps for things that stand on the floor, three of which act as
 * machines: the lottery machine, the food storage and the pantry. Drawing goes through drawItem,
 * which picks the storage's skin, lets ItemInfo draw the layout and then adds the look of the
 * level and the balloons. While decorating, a flag holds back the lottery balloon until exitDeco.
 * Taps on a machine open its window, whereas the storage's balloon stores dishes directly.
 */
#include "deco/FloorAcc.h"

#include <array>

#include "Kelpmoor.h"
#include "foodStorage/FoodStorage.h"
#include "foodStorage/StorageLook.h"
#include "gacha/Gacha.h"
#include "gacha/MachineStar.h"
#include "pantry/Pantry.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tutorial/TutorialManager.h"
#include "user/UserInfo.h"
#include "user/UserManager.h"

namespace {

enum Footprint { TWO_TILES = 1, TWO_BY_TWO = 2 };

// The owner's foodStorageSkin is the index into this list, so the order has to stay.
constexpr std::array SKINS{"ccb/deco_05/deco_05_01.ccbi", "ccb/deco_05/deco_05_18.ccbi",
                           "ccb/deco_05/deco_05_19.ccbi", "ccb/deco_05/deco_05_20.ccbi",
                           "ccb/deco_05/deco_05_21.ccbi"};

constexpr float TIMER_OVER_TWO = 45;

constexpr engine::Vec2 OVER_MACHINE{100, 125};

}  // namespace

FloorAcc::FloorAcc(int onFloor) : ItemInfo(onFloor) {}
FloorAcc::FloorAcc(int onFloor, DecoKind ofKind, int id) : ItemInfo(onFloor, ofKind, id) {}
FloorAcc::~FloorAcc() = default;

// --- On the grid ---

std::vector<Tile> FloorAcc::footprint() const {
  // The own tile is the anchor, and larger items reach out from it to tileX - 1 and tileY + 1. At
  // (5, 3) a two-tile item covers (5, 3) and (5, 4), or (5, 3) and (4, 3) when mirrored; a
  // two-by-two covers columns 4 to 5 and rows 3 to 4.
  const Tile own = getTile();
  const Tile left{tileX - 1, tileY};
  const Tile below{tileX, tileY + 1};
  if (values.type == TWO_TILES) return {own, isMirrored() ? left : below};
  if (values.type == TWO_BY_TWO) return {own, left, below, {tileX - 1, tileY + 1}};
  return {own};
}

int FloorAcc::sortIndex() const {
  // A two-by-two item is sorted by its lower column: at (5, 3) it takes its place in the order as
  // if it stood at (4, 3).
  return m_ownerShop->getSortIndex(values.type == TWO_BY_TWO ? tileX - 1 : tileX, tileY);
}

// --- Picture ---

void FloorAcc::bind(engine::Bindings& bindings) {
  ItemInfo::bind(bindings);
  bindings.member("sprItem", m_sprItem)
      .member("sprItem2", m_sprItem2)
      .member("sprItem3", m_sprItem3)
      .member("sprItem4", m_sprItem4)
      .member("sprUpgrade", m_sprUpgrade)
      .member("layerTimer", m_layerTimer)
      .member("layerTimerNumber", m_layerTimerNumber)
      .member("sprGauge", m_sprGauge);
}

// On the middle of its tiles.
engine::Vec2 FloorAcc::picturePosition() const {
  const float lower = values.type == TWO_BY_TWO ? Shop::TILE_HEIGHT : 0;
  return ItemInfo::picturePosition() - engine::Vec2{0, lower};
}

// As large as its picture, without the empty corners beside a large one.
engine::Rect FloorAcc::touchBox() const {
  // Until the picture is bound, the tile's own box has to do. A picture 200 wide over a tile 100
  // wide starts 50 to the left of it; for a two-by-two item the box then loses 20 on either side,
  // which leaves 160, and 50 of its height.
  const engine::Rect tile = ItemInfo::touchBox();
  if (!m_sprItem) return tile;
  const engine::Size size = m_sprItem->size();
  const engine::Rect whole{tile.x + (tile.width - size.width) / 2, tile.y, size.width, size.height};
  if (values.type != TWO_BY_TWO) return whole;
  return {whole.x + 20, whole.y - Shop::TILE_HEIGHT, whole.width - 40, whole.height - 50};
}

void FloorAcc::drawItem(Shop* shop) {
  const int storageSkin = shop->restaurant->owner->foodStorageSkin;
  // Skins exist only for the storage on floor 0. Any index outside the list, a negative one
  // included, leaves the layout as it is.
  const bool hasSkin =
      itemId == FOOD_STORAGE && floor == 0 && storageSkin >= 0 && storageSkin < std::ssize(SKINS);
  if (hasSkin) {
    values.ccbi = SKINS[storageSkin];
    skin = 0;  // each is a layout of its own, not another look of the first
  }
  ItemInfo::drawItem(shop);
  // Has to be put back before drawLevel, which reads it: above 0 the cupboards aren't drawn by
  // level, and the timer takes the height for two.
  if (hasSkin) skin = storageSkin;
  drawLevel();
  setBalloon();
  setStorageBalloon();
}

void FloorAcc::drawLevel() {
  if (itemId == LOTTERY_MACHINE) {
    showMachineStar(upgradeLevel, {m_sprItem2, m_sprItem3, m_sprItem4});
  } else if (itemId == FOOD_STORAGE) {
    if (skin == 0) drawCupboards(upgradeLevel, m_sprItem, m_sprItem2);
    if (m_layerTimer && (skin > 0 || hasTwoCupboards(upgradeLevel))) m_layerTimer->setY(TIMER_OVER_TWO);
  }
}

// --- Balloons ---

void FloorAcc::openBalloon(const char* layout) {
  // One balloon per item, as a child of its picture. Once it is there, further calls change
  // nothing, so setBalloon may be called again at will to refresh place and visibility.
  if (m_balloon || !m_picture) return;
  engine::Node* balloon =
      engine::readLayout(layout, engine::Bindings()
                                     .member("btnBalloon", m_btnBalloon)
                                     .selector("balloonClicked", this, &FloorAcc::balloonClicked));
  if (!balloon) return;
  m_picture->addChild(balloon);
  m_balloon = balloon;
}

void FloorAcc::setBalloon() {
  if (itemId != LOTTERY_MACHINE || m_decorating || !getShop()->restaurant->isOwn) return;
  const UserInfo& player = *getShop()->restaurant->owner;
  openBalloon("ccb/etc/balloon2.ccbi");
  if (!m_balloon) return;
  m_balloon->setPosition(OVER_MACHINE);
  // The balloon is created even when there is no free draw; only its visibility depends on that.
  m_balloon->setVisible(player.freeGacha > 0 && player.loginCnt != 0);
}

HandPlace FloorAcc::taught() {
  constexpr engine::Vec2 overStorage{100, 58};
  constexpr engine::Vec2 overPantry{100, 80};
  if (itemId != LOTTERY_MACHINE) return {shownPicture(), itemId == PANTRY ? overPantry : overStorage};
  // The hand needs something to point at, so the balloon is created if necessary and shown even
  // without a free draw.
  setBalloon();
  if (m_balloon) m_balloon->setVisible(true);
  return {m_balloon, {0, 60}};
}

void FloorAcc::enterDeco() {
  m_decorating = true;
  if (m_balloon) m_balloon->setVisible(false);
  if (m_layerTimer) m_layerTimer->setVisible(false);  // the next frame of the world shows it again
}

void FloorAcc::exitDeco() {
  // The flag must fall first, because setBalloon returns early while it is set.
  m_decorating = false;
  setBalloon();
  setStorageBalloon();
}

void FloorAcc::balloonClicked(engine::Object*, engine::ButtonEvent) {
  if (getShop()->restaurant->isBusy()) return;
  if (itemId == FOOD_STORAGE) {
    allToFoodStorageClicked();
  } else {
    itemClicked();
  }
}

// --- The player ---

void FloorAcc::itemClicked() {
  const TutorialManager& tutorial = *m_kelpmoor->tutorialManager;
  if (!hasPart() || !getShop()->restaurant->isOwn) return;
  // The tutorial is asked before a window opens, so a refused tap has no effect here.
  if (tutorial.refuses(itemId == FOOD_STORAGE ? rules::SERVE_FROM_STORAGE : rules::DRAW_LOT)) return;
  if (itemId == FOOD_STORAGE) FoodStorage::open(this);
  if (itemId == LOTTERY_MACHINE) Gacha::open(this);
  if (itemId == PANTRY) Pantry::open(this);
}
