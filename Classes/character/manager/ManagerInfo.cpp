/*
 * Moves the manager about the shop and draws them, one step per process call. They either stand,
 * counting down m_wait, or walk to a random tile; a call from the player goes before both.
 * m_called holds a call that is still to be answered, while m_goal outlives it until they stand on
 * that tile. InitPos has to come first, since process does nothing without figures.
 */
#include "character/manager/ManagerInfo.h"

#include "Kelpmoor.h"
#include "character/manager/UpgradeManagerInfo.h"
#include "common/QtUtil.h"
#include "engine/skeleton/Skeleton.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

namespace {

constexpr int STANDING_FRAMES = 100;

Tile anyTile(const Shop& shop) {
  return shop.getPointFromIndex(QtUtil::MakeRand(0, shop.sizeH * shop.sizeV - 1));
}

}  // namespace

ManagerInfo::ManagerInfo(Shop* cafe) : MovingCharacter(KIND_MANAGER) {
  shop = cafe;
  floor = 1;
}

// --- On the map ---

// The first free tile from any one on.
Tile ManagerInfo::findInitialPos() const {
  const int cells = shop->sizeH * shop->sizeV;
  const int first = shop->getIndex(anyTile(*shop));
  // The search wraps around at the end: of 10 cells with first 7 it looks at 7, 8, 9 and then 0 to
  // 6, so each cell is tried once before the fixed tile is taken.
  for (int i = 0; i < cells; ++i) {
    const Tile tile = shop->getPointFromIndex((first + i) % cells);
    if (shop->getMap(tile.y, tile.x) == Shop::FREE) return tile;
  }
  return {shop->sizeH - 1, shop->sizeV - 4};
}

void ManagerInfo::InitPos() {
  makeFigures();
  stopWalking();
  m_called.reset();
  m_goal.reset();
  placeOn(findInitialPos());
  direction = QtUtil::MakeRand(0, 1) == 0 ? 3 : 0;
  stand();
  drawManager();
}

void ManagerInfo::hide() {
  front.setVisible(false);
  back.setVisible(false);
  m_shown = -1;
}

void ManagerInfo::drawManager() {
  // Packs both facts into 0 to 3: 1 for the back, 2 for standing. The animation restarts only when
  // this changes, otherwise it would begin anew in every frame. hide sets -1, which none of them
  // equals, so the next drawing shows the figure again.
  const int view = (isSeenFromBehind() ? 1 : 0) + (status == STANDING ? 2 : 0);
  if (view != m_shown) {
    m_shown = view;
    showFigure(!isSeenFromBehind());
    const Figure& shown = shownFigure();
    openEyes();
    if (shown.skeleton) shown.skeleton->setToSetupPose();
    play(shown, status == STANDING ? "stand" : "move");
  }
  shownFigure().place({place.x, Kelpmoor::SHOP_HEIGHT - place.y}, m_sortIndex);
  setCharacterScale(m_press ? PRESSED_SCALE : 1);
}

// --- One frame ---

void ManagerInfo::process() {
  if (!front.node) return;
  if (status == STROLLING) {
    moveInShop();
    // A call cuts a walk short, but only on a whole tile; the next frame then finds them standing
    // and answers it.
    if (hasArrived() || (m_called && !isBetweenTiles())) stand();
  } else if (m_called) {
    answerCall();
  } else if (m_wait-- <= 0) {
    stroll();
  }
  drawManager();
  if (isFloorShown()) processTraining();
}

void ManagerInfo::stand() {
  status = STANDING;
  m_wait = STANDING_FRAMES;
  m_sortIndex = shop->getSortIndex(tileX, tileY);
  if (m_goal == Tile{tileX, tileY}) m_goal.reset();
}

void ManagerInfo::setManagerPosition(Tile called) {
  m_called = m_goal = called;
}

void ManagerInfo::answerCall() {
  // Taken out before walking, so that one call is answered once. process makes sure that there is
  // one.
  const Tile called = *std::exchange(m_called, std::nullopt);
  if (walkTo(called)) {
    status = STROLLING;
  } else {
    placeOn(called);
    stand();
  }
}

void ManagerInfo::stroll() {
  constexpr int tries = 20;
  // If no try finds a way they stay standing with m_wait used up, and the next frame tries again.
  for (int i = 0; i < tries; ++i) {
    const Tile goal = anyTile(*shop);
    const bool isFree = shop->getMap(goal.y, goal.x) != Shop::TAKEN && !isAt(goal);
    if (!isFree || !walkTo(goal)) continue;
    status = STROLLING;
    return;
  }
}

void ManagerInfo::characterClicked() {
  if (!shop->restaurant->isOwn) return showCharacterInfo(true);
  openPopup<UpgradeManagerInfo>(this);
}
