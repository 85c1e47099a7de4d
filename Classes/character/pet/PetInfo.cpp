/*
 * Runs the pet of a house frame by frame: it stands for a while, then strolls through the shop, or
 * along the street when its house is outside. InitPos has to come first, as process does nothing
 * without figures. In the player's own restaurant a tap takes the gift once the wait is over: the
 * gift is drawn here, sent to the server, and handed out when the answer comes, which also
 * restarts the clock and raises the touch count. A level gained that way sets m_celebrationWait,
 * and process counts it down before the new level is shown.
 */
#include "character/pet/PetInfo.h"

#include <algorithm>
#include <cmath>

#include "Kelpmoor.h"
#include "character/pet/PetManager.h"
#include "character/pet/UpgradePet.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "deco/PetHouse.h"
#include "effect/TextInfo.h"
#include "engine/node/Layout.h"
#include "engine/node/Sprite.h"
#include "network/Request.h"
#include "parts/PartDraw.h"
#include "rules/Pets.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"
#include "user/UserManager.h"

namespace {

// In frames. It is also the shortest time for a walk or a stop on the street.
constexpr int STANDING_FRAMES = 100;
constexpr int LONGEST_WALK = 200;

// Pets stay on the part of the street that can be seen well.
constexpr float STREET_END = 100;
constexpr float FROM_HOUSE = 70;

constexpr int NEXT_EFFECT = 20;  // frames
constexpr float EFFECT_HEIGHT = 50;

void putOn(const engine::Node* figure, int pet, int level, const char* side = "") {
  auto* worn = dynamic_cast<engine::Sprite*>(engine::namedNode(figure, "sprAcc"));
  // A figure without such a sprite is left as it is.
  if (!worn) return;
  worn->setVisible(level > 0);
  if (level < 1) return;
  const std::string name = "pet0" + std::to_string(pet);
  // Level 1 wears file number 0, so pet 2 at level 3 takes pet02/06acc/pet02_acc02_b.png for its
  // back.
  m_kelpmoor->qtGraphics->setSpriteFrame(
      worn, name + "/06acc/" + name + "_acc0" + std::to_string(level - 1) + side + ".png");
}

}  // namespace

PetInfo::PetInfo(PetHouse* home) : m_house(home) {
  setId(home->itemId);
}

// --- Levels ---

int PetInfo::levelAfter(int touches, int level) {
  const auto& levels = m_kelpmoor->shopInfoManager->petLevels();
  const int last = static_cast<int>(levels.size()) - 1;
  // The last level isn't worked out again, so it stays even when the count is below its threshold.
  if (level >= last) return level;
  // The search starts from 0, not from the present level. If the thresholds were 0, 10 and 30,
  // twelve touches would stop at level 1, because 30 is more than 12.
  int reached = 0;
  while (reached < last && levels[reached + 1].cnt <= touches) ++reached;
  return reached;
}

// -1 also stands for a floor without such a house and for a house without a pet.
int PetInfo::levelOn(const Shop* floor, int kind) {
  const PetHouse* house = ShopInfoManager::getPetHouse(floor, kind);
  return house && house->pet && !house->isUnpaid ? house->pet->getUpgradeLevel() : -1;
}

void PetInfo::drawPortrait(int pet, int level, engine::Vec2 feet, engine::Node* layer, float scale) {
  const std::string layout = "ccb/character_new/05pet/pet0" + std::to_string(pet) + "_f_stand.ccbi";
  putOn(m_kelpmoor->qtGraphics->drawCcbi(layout, feet.x, feet.y, layer, scale, scale), pet, level);
}

// The level follows the count at once. Showing it is left to celebrateLevel, so the accessory lags
// behind until then.
void PetInfo::setTouchCnt(int count) {
  m_touchCnt = count;
  upgradeLevel = levelAfter(count, upgradeLevel);
}

// It waits for a quiet moment on its floor.
void PetInfo::celebrateLevel() {
  // The countdown stands still while its floor isn't shown or the spinner turns.
  if (m_celebrationWait == 0 || !isFloorShown() || m_kelpmoor->isSpinnerEnabled()) return;
  if (--m_celebrationWait > 0) return;
  // The wait is set only when a level was gained, so there is a row below the present one. The
  // comparison is with that row even if one touch passed several levels.
  const PetUpgradeInfo& before = *PetManager::getPetUpgradeInfo(upgradeLevel - 1);
  const PetUpgradeInfo& now = *PetManager::getPetUpgradeInfo(upgradeLevel);
  const UpgradeInfo reached{.exp = now.exp, .sp = now.sp};
  const UpgradeInfo left{.sp = before.sp};
  wearAccessory();
  m_kelpmoor->qtGraphics->setPopout(Figure::FOOT.x, Figure::FOOT.y + Shop::TILE_HEIGHT, shownFigure().node);
  m_kelpmoor->myShop->showUpgrade(&left, &reached, MapNews::PET_LEVEL, upgradeLevel, 2 * NEXT_EFFECT);
  m_kelpmoor->myShop->calculateSpecialPoint();
}

void PetInfo::wearAccessory() const {
  putOn(front.node, id, upgradeLevel);
  putOn(back.node, id, upgradeLevel, "_b");
}

// --- Its place ---

bool PetInfo::isOutside() const {
  return m_house && m_house->isOut(shop);
}

void PetInfo::InitPos() {
  if (!m_house) return;
  makeFigures(false);
  wearAccessory();
  hide();
  stopWalking();
  // This also sets the status, by which process later tells the shop from the street.
  isOutside() ? placeOnStreet() : placeInside();
  m_wait = STANDING_FRAMES;
  drawPet(false);
}

// On any lane, a little further from the corner than its house.
void PetInfo::placeOnStreet() {
  const bool isOnLeft = m_house->tileX == -1;
  const float house = shop->getTileXY(m_house->tileX, m_house->tileY).x + Shop::TILE_WIDTH;
  status = ON_STREET;
  tileX = tileY = -1;
  setRandomVelocity();
  m_lane = QtUtil::MakeRand(0, LANES - 1);
  direction = isOnLeft ? 0 : 3;
  place.x = isOnLeft ? house - FROM_HOUSE : house + FROM_HOUSE;
  // The y grows by 1 for every 2 of x, counted from the nearer edge of the map: 200 from either
  // edge gives 100.
  const float fall = isOnLeft ? place.x / 2 : (Kelpmoor::SHOP_WIDTH - place.x) / 2;
  place.y = FIRST_LANE + static_cast<float>(m_lane) + fall;
  m_sortIndex = Z_STREET + m_lane;
}

void PetInfo::placeInside() {
  status = STANDING;
  direction = QtUtil::MakeRand(0, 1) == 0 ? 3 : 0;
  placeOn(findInitialPos());
  m_sortIndex = shop->getSortIndex(tileX, tileY);
}

Tile PetInfo::findInitialPos() const {
  // getMap takes the row first, hence y before x.
  const auto isFree = [this](Tile tile) { return shop->getMap(tile.y, tile.x) == Shop::FREE; };
  const Tile house = m_house->getTile();
  for (const Tile step : {Tile{-1, 0}, Tile{0, -1}, Tile{1, 0}, Tile{0, 1}}) {
    if (const Tile beside{house.x + step.x, house.y + step.y}; isFree(beside)) return beside;
  }
  const int cells = shop->sizeH * shop->sizeV;
  // A random start that wraps round looks at each cell once: with 20 cells and a start at 17 the
  // order is 17, 18, 19, 0 and so on up to 16.
  const int first = QtUtil::MakeRand(0, cells - 1);
  for (int i = 0; i < cells; ++i) {
    if (const Tile tile = shop->getPointFromIndex((first + i) % cells); isFree(tile)) return tile;
  }
  // On a full floor the pet stands at the door, or on a default tile if there is no door.
  const ItemInfo* door = shop->getDoorFloorTile();
  return door ? door->getTile() : Tile{};
}

// --- One frame ---

void PetInfo::process() {
  if (!front.node) return;
  celebrateLevel();
  switch (status) {
    case STANDING:
    case ON_STREET:
      stand();
      break;
    case STROLLING:
      stroll();
      break;
    default:
      strollOnStreet();
      break;
  }
}

void PetInfo::stand() {
  // A pet on the street counts as in view whichever floor is shown.
  const bool isInView = status == ON_STREET || shop->isShown();
  showBalloon(isInView && shop->restaurant->isOwn && getGiftWait() == 0);
  drawPet(false);
  // Once the wait is over, a path is sought again in each frame until one is found.
  if (m_wait > 0) {
    --m_wait;
  } else if (status == ON_STREET) {
    turnOnStreet();
  } else if (GetRandomPath()) {
    status = STROLLING;
    showBalloon(false);
  }
}

void PetInfo::stroll() {
  moveInShop();
  drawPet(true);
  if (!hasArrived()) return;
  m_sortIndex = shop->getSortIndex(tileX, tileY);
  status = STANDING;
  m_wait = STANDING_FRAMES;
}

// Either way along the street, but not away from the restaurant.
void PetInfo::turnOnStreet() {
  const bool goesOn = QtUtil::MakeRand(0, 1) == 1;
  // Left of the corner 3 leads towards it and 1 to the end of the street; on the right 0 and 2 do
  // the same. Close to the end only the way to the corner is left: at x 90 it is 3 whatever was
  // drawn.
  if (place.x < CORNER.x) {
    direction = place.x <= STREET_END || goesOn ? 3 : 1;
  } else {
    direction = place.x >= Kelpmoor::SHOP_WIDTH - STREET_END || goesOn ? 0 : 2;
  }
  showBalloon(false);
  m_wait = QtUtil::MakeRand(STANDING_FRAMES, LONGEST_WALK);
  status = STROLLING_ON_STREET;
}

void PetInfo::strollOnStreet() {
  if (walkStreet(m_stride)) {
    // Past the corner, x is put back on it and half the overshoot is taken off y: 6 too far lifts
    // the pet by 3. The lane and the drawing order then have to be taken anew.
    const float beyond = std::abs(place.x - CORNER.x);
    place = {CORNER.x, place.y - beyond / 2};
    m_lane = getDiff();
    m_sortIndex = Z_STREET + m_lane;
  }
  const bool isAtEnd = (direction == 1 && place.x <= STREET_END) ||
                       (direction == 2 && place.x >= Kelpmoor::SHOP_WIDTH - STREET_END);
  drawPet(true);
  // The wait is tested before it is lowered, so 100 gives 101 steps unless the end of the street
  // comes first.
  if (m_wait-- > 0 && !isAtEnd) return;
  status = ON_STREET;
  m_wait = QtUtil::MakeRand(STANDING_FRAMES, LONGEST_WALK);
}

// --- A tap ---

void PetInfo::characterClicked() {
  // In someone else's restaurant there is only the info. In the player's own a waiting gift goes
  // before the upgrade screen.
  if (!shop->restaurant->isOwn) {
    showCharacterInfo(true);
  } else if (getGiftWait() == 0) {
    balloonClicked();
  } else {
    upgradePetClicked();
  }
}

void PetInfo::upgradePetClicked() {
  playEffect();
  openPopup<UpgradePet>(this);
}

void PetInfo::showCharacterInfo(bool show) {
  if (show) playEffect();
  Animal::showCharacterInfo(show);
}

// --- Gifts ---

int PetInfo::getFoodInterval() {
  return rules::PET_GIFT_SECONDS;
}

double PetInfo::getGiftWait() const {
  const double passed = m_kelpmoor->userManager->getServerTimeSecs() - lastTouchTime;
  // With an interval of 1000 seconds, 400 passed leave 600, and 1200 passed give exactly 0. The
  // tests for a waiting gift compare with that 0.
  return std::max(getFoodInterval() - passed, 0.0);
}

void PetInfo::feed() {
  // Puts the last touch a whole interval back, so that getGiftWait gives 0 from now on.
  lastTouchTime = m_kelpmoor->userManager->getServerTimeSecs() - getFoodInterval();
}

void PetInfo::balloonClicked() {
  const bool isInView = isOutside() || shop->isShown();
  if (!isInView || shop->restaurant->isBusy() || m_kelpmoor->isSpinnerEnabled()) return;
  playEffect();
  // Must be drawn before the request, which sends it. The same m_gift is handed out when the
  // answer comes.
  drawGift();
  askServer(m_kelpmoor->petManager->touchPet(*this, m_gift), this, &PetInfo::onTouchPetCompleted);
}

// Of a hundred numbers thirty are a diamond, ten a recipe piece, ten a lottery ticket, thirty viroru and
// twenty a side dish.
void PetInfo::drawGift() {
  const int number = QtUtil::MakeRand(0, 99);
  if (number < 30) {
    m_gift = {.good = rules::DIAMOND};
  } else if (number < 40) {
    m_gift = {.good = drawPart(rules::RECIPE_PIECE)};
    // When no piece can be drawn, gold according to the level takes its place.
    if (m_gift.good == rules::NOTHING)
      m_gift = {.good = rules::GOLD, .count = rules::goldOfPetGift(upgradeLevel)};
  } else if (number < 50) {
    m_gift = {.good = rules::LOTTERY_TICKET};
  } else if (number < 80) {
    m_gift = {.good = rules::VIRORU};
  } else {
    m_gift = {.good = rules::SIDE_DISH, .sideDish = m_kelpmoor->shopInfoManager->getRandomFoodDecoInfo()};
    // Has to be in the storage before the request is built, since the storage's state is sent with
    // it.
    store(m_gift);
  }
}

void PetInfo::onTouchPetCompleted() {
  showBalloon(false);
  // The experience is reckoned before the count goes up, so it fits the level that touchPet sent
  // it for, even if this touch brings a new one.
  give(shop, {m_gift, {.good = rules::EXP, .count = rules::expOfPetGift(upgradeLevel)}},
       {.place = engine::Vec2{place.x, Kelpmoor::SHOP_HEIGHT - place.y + EFFECT_HEIGHT},
        .by = Giving::BANNER});
  lastTouchTime = m_kelpmoor->userManager->getServerTimeSecs();
  const int before = upgradeLevel;
  setTouchCnt(m_touchCnt + 1);
  if (upgradeLevel > before) m_celebrationWait = NEXT_EFFECT;
}
