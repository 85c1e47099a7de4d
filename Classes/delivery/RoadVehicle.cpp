/*
 * Draws a courier's board and parked vehicle, and moves the vehicle along the corners of its road.
 * `startMoving` loads the corners for leaving or returning, then each call of `move` draws the
 * vehicle and takes one step. When no corner is left, `move` removes the moving picture and
 * reports through `left` or `arrived`. The parked and the moving vehicle are separate sprites, and
 * `m_position` is the place on the road that they share.
 */
#include "delivery/RoadVehicle.h"

#include <cmath>

#include "Kelpmoor.h"
#include "engine/node/Layout.h"
#include "shop/CatalogueRecords.h"
#include "shop/MapPieces.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"
#include "user/UserInfo.h"

namespace {

constexpr int Z_BOARD = 933;
constexpr int Z_VEHICLE = 930;

}  // namespace

RoadVehicle::RoadVehicle(Shop* shop, FrameOrder frame, TouchOrder touch, const Road& road,
                         std::string pictures)
    : Courier(shop, frame, touch), m_road(road), m_pictures(std::move(pictures)) {}

std::string RoadVehicle::pictureOf(int level, const char* view) const {
  // Level 0, when there is no vehicle yet, uses the pictures of level 1.
  return m_pictures + std::to_string(std::max(level, 1)) + view + ".png";
}

// --- On the map ---

void RoadVehicle::draw() {
  engine::Node* board = engine::readLayout(
      "ccb/order/board.ccbi", engine::Bindings().member("sprBoard", m_board).member("sprPaper", m_paper));
  if (!board) return;
  standOutdoors(*board);
  board->setPosition(m_road.board);
  shop()->shopLayer()->addChild(board, Z_BOARD);
  openBalloon(board, {0, 25});
  showPaper(false);
  Courier::draw();
}

void RoadVehicle::showPaper(bool on) {
  if (m_paper) m_paper->setVisible(on);
}

void RoadVehicle::drawParked() {
  if (m_parked) m_parked->removeFromParent();
  m_position = m_road.parked;
  m_parked = engine::create<engine::Sprite>(outdoors(pictureOf(upgradeLevel, "")));
  if (!m_parked) return;
  m_parked->setPosition(m_position + m_road.picture);
  shop()->shopLayer()->addChild(m_parked, Z_VEHICLE);
  showPaper(getTrip().gold == 0);
  const UpgradeInfo* next = getLevelInfo(upgradeLevel + 1);
  // The upgrade sign needs a further level, the player's own restaurant and enough gold for the
  // next level.
  if (!next || !shop()->restaurant->isOwn || player().getGold() < next->gold) return;
  if (auto* sign = engine::create<engine::Sprite>("ui/00COM/upgrade.png")) {
    sign->setPosition(m_parked->size().width - 20, 24);
    m_parked->addChild(sign);
  }
}

void RoadVehicle::startMoving() {
  const bool isLeaving = getState() == LEAVING;
  const std::vector<engine::Vec2>& corners = isLeaving ? m_road.away : m_road.back;
  // Reversed so that the next corner is at the end, where `pop_back` takes it off cheaply.
  m_way.assign(corners.rbegin(), corners.rend());
  showPaper(false);
  if (m_parked) m_parked->removeFromParent();
  if (isLeaving) {
    m_position = m_road.parked;
  } else {
    // The way back begins at its first corner, not where the vehicle parks, so `back` must have at
    // least one corner.
    m_position = m_way.back();
    m_way.pop_back();
  }
}

void RoadVehicle::move() {
  if (m_way.empty()) {
    if (m_moving) m_moving->removeFromParent();
    return getState() == LEAVING ? left() : arrived();
  }
  const engine::Vec2 way = m_way.back() - m_position;
  drawMoving(way);
  // The share of the remaining way covered in this frame, measured sideways: at speed 3 a way of
  // (-60, 30) gives 0.05, a step of (-3, 1.5). From 1 on, the vehicle lands exactly on the corner
  // instead of passing it. A corner straight above or below is reached in a single frame, since
  // dividing by 0 gives infinity.
  const float step = getSpeed() / std::abs(way.x);
  if (step < 1) {
    m_position = m_position + engine::Vec2{way.x * step, way.y * step};
  } else {
    m_position = m_way.back();
    m_way.pop_back();
  }
}

// Down the map it shows its front, up its back; to the right it is mirrored.
void RoadVehicle::drawMoving(engine::Vec2 way) {
  const std::string picture = outdoors(pictureOf(upgradeLevel, way.y < 0 ? "_a" : "_b"));
  if (!m_moving) {
    m_moving = engine::create<engine::Sprite>(picture);
    if (!m_moving) return;
    shop()->shopLayer()->addChild(m_moving, Z_VEHICLE);
  }
  // Set in each frame, because view and mirroring change at the corners while the sprite stays the
  // same.
  m_moving->setPicture(picture);
  m_moving->setFlippedX(way.x > 0);
  m_moving->setPosition(m_position);
}

std::vector<Courier::Target> RoadVehicle::getTargets() const {
  return {{m_parked, m_road.parked + m_road.picture, true}, {m_board, m_road.board, false}};
}
