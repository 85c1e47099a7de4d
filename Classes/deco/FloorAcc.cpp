#include "deco/FloorAcc.h"

#include <algorithm>
#include <array>

#include "Kelpmoor.h"
#include "foodStorage/FoodStorage.h"
#include "gacha/Gacha.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tutorial/TutorialManager.h"
#include "user/UpgradeManager.h"
#include "user/UserInfo.h"

namespace {

enum Footprint { TWO_TILES = 1, TWO_BY_TWO = 2 };

constexpr std::array SKINS{"ccb/deco_05/deco_05_01.ccbi", "ccb/deco_05/deco_05_18.ccbi",
                           "ccb/deco_05/deco_05_19.ccbi", "ccb/deco_05/deco_05_20.ccbi",
                           "ccb/deco_05/deco_05_21.ccbi"};

// The food storage's two cupboards by its level: the last digits of their pictures, 1 for the first one. The
// upper one is there from the seventh level on.
struct Cupboards {
  int lower, upper;
};
constexpr std::array<Cupboards, 20> CUPBOARDS{{
    {1, 0},   {9, 0},   {10, 0},  {11, 0},  {12, 0},  {13, 0},  {13, 1},  {13, 9},  {13, 10}, {13, 11},
    {13, 12}, {13, 13}, {14, 13}, {14, 14}, {15, 14}, {15, 15}, {16, 15}, {16, 16}, {17, 16}, {17, 17},
}};
constexpr float TIMER_OVER_TWO = 45;

constexpr engine::Vec2 OVER_MACHINE{100, 125};

void drawCupboard(engine::Sprite* sprite, int picture) {
  if (!sprite) return;
  sprite->setVisible(picture > 0);
  if (picture > 0)
    sprite->setPicture("deco/DECO_05/DECO_05_" + std::string(picture < 10 ? "0" : "") +
                       std::to_string(picture) + ".png");
}

}  // namespace

FloorAcc::FloorAcc(int onFloor) : ItemInfo(onFloor) {}
FloorAcc::FloorAcc(int onFloor, DecoKind ofKind, int id) : ItemInfo(onFloor, ofKind, id) {}
FloorAcc::~FloorAcc() = default;

// --- On the grid ---

std::vector<Tile> FloorAcc::footprint() const {
  const Tile own = getTile();
  const Tile left{tileX - 1, tileY};
  const Tile below{tileX, tileY + 1};
  if (values.type == TWO_TILES) return {own, isMirrored() ? left : below};
  if (values.type == TWO_BY_TWO) return {own, left, below, {tileX - 1, tileY + 1}};
  return {own};
}

int FloorAcc::sortIndex() const {
  return m_ownerShop->getSortIndex(values.type == TWO_BY_TWO ? tileX - 1 : tileX, tileY);
}

// --- Picture ---

void FloorAcc::bind(engine::Bindings& bindings) {
  ItemInfo::bind(bindings);
  bindings.member("sprItem", m_sprItem)
      .member("sprItem2", m_sprItem2)
      .member("sprItem3", m_sprItem3)
      .member("sprItem4", m_sprItem4)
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
  const engine::Rect tile = ItemInfo::touchBox();
  if (!m_sprItem) return tile;
  const engine::Size size = m_sprItem->size();
  const engine::Rect whole{tile.x + (tile.width - size.width) / 2, tile.y, size.width, size.height};
  if (values.type != TWO_BY_TWO) return whole;
  return {whole.x + 20, whole.y - Shop::TILE_HEIGHT, whole.width - 40, whole.height - 50};
}

void FloorAcc::drawItem(Shop* shop) {
  const int storageSkin = shop->restaurant->owner->foodStorageSkin;
  if (itemId == FOOD_STORAGE && floor == 0 && storageSkin >= 0 && storageSkin < std::ssize(SKINS)) {
    skin = storageSkin;
    values.ccbi = SKINS[storageSkin];
  }
  ItemInfo::drawItem(shop);
  m_drawnTime = -1;
  drawLevel();
  setBalloon();
  setStorageBalloon();
}

void FloorAcc::drawLevel() {
  if (itemId == LOTTERY_MACHINE) {
    const std::array sprites{m_sprItem2, m_sprItem3, m_sprItem4};
    for (int i = 0; i < std::ssize(sprites); ++i) {
      if (sprites[i]) sprites[i]->setVisible(upgradeLevel == i + 1);
    }
  } else if (itemId == FOOD_STORAGE) {
    const Cupboards& cupboards = CUPBOARDS[std::clamp<int>(upgradeLevel, 0, CUPBOARDS.size() - 1)];
    if (skin == 0) {
      drawCupboard(m_sprItem, cupboards.lower);
      drawCupboard(m_sprItem2, cupboards.upper);
    }
    if (m_layerTimer && (skin > 0 || cupboards.upper > 0)) m_layerTimer->setY(TIMER_OVER_TWO);
  }
}

// --- Balloons ---

void FloorAcc::openBalloon(const char* layout) {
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
  m_balloon->setVisible(player.freeGacha > 0 && player.loginCnt != 0);
}

void FloorAcc::enterDeco() {
  m_decorating = true;
  if (m_balloon) m_balloon->setVisible(false);
}

void FloorAcc::exitDeco() {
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
  const int leadingHere = itemId == FOOD_STORAGE ? 4 : 8;
  if (!tutorial.checkTutorial(leadingHere) && tutorial.checkTutorial()) return;
  if (itemId == FOOD_STORAGE) foodStorageClicked();
  if (itemId == LOTTERY_MACHINE) gachaClicked();
}
