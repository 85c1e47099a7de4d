/*
 * Routes the fingers on a restaurant's screen to whoever should have them. A press is offered in
 * touchesBegan to the restaurant's mode first, then to the things on the map in a fixed order, and
 * finally to the map. The thing that takes it is kept in m_touched and hears of moves and of the
 * end until it refuses a move or the press is dropped. The handlers use map() directly, so addMap
 * has to run before them. The snow is a separate node that startSnow adds and stopSnow takes away.
 */
#include "shop/ShopScene.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "Kelpmoor.h"
#include "character/guest/TakeoutGuests.h"
#include "character/guest/ToGoGuestInfo.h"
#include "character/manager/ManagerInfo.h"
#include "character/server/ServerInfo.h"
#include "common/Option.h"
#include "deco/DecoInfo.h"
#include "deco/FloorTile.h"
#include "deco/OuterWallAccInfo.h"
#include "deco/PetHouse.h"
#include "deco/TogoTable.h"
#include "deco/WallAccInfo.h"
#include "engine/node/Particles.h"
#include "shop/BubblePopup.h"
#include "shop/MapThing.h"
#include "shop/MapView.h"
#include "shop/Restaurant.h"
#include "shop/ShopLayer.h"
#include "treasure/Treasure.h"

namespace {

// What one finger holds there isn't for another one.
bool modeTakes(const Restaurant& restaurant, const engine::Touch& touch, Mode::Phase phase) {
  Mode* mode = restaurant.mode();
  return mode && touch.id == 0 && mode->handleTouchEvent(touch, phase);
}

// The first finger may rest on something meanwhile.
bool isPinch(std::span<const engine::Touch> touches) {
  // The second finger is measured from its own start, so one that merely rests doesn't cancel a
  // press by the first.
  return touches.size() > 1 && (touches[1].position - touches[1].start).length() > engine::TAP_RADIUS;
}

// In the scene that shows. A piece's strip lies at the lower edge.
bool standsBesideSomething(const engine::Weak<Popup>& popup) {
  const auto* bubble = dynamic_cast<const BubblePopup*>(popup.get());
  return bubble && bubble->isRunning() && !dynamic_cast<const DecoInfo*>(bubble);
}

}  // namespace

ShopLayer* ShopScene::map() const {
  return dynamic_cast<ShopLayer*>(shopLayer());
}

void ShopScene::addMap() {
  constexpr int besideMap = 10;
  auto* map = engine::create<ShopLayer>();
  setShopLayer(map);
  // The qualified call goes straight to the node's own addChild, past overrides in the classes
  // between.
  engine::Node::addChild(map, besideMap);
}

// The scale is set first, so that the middle of the floor is computed at the scale that will show.
// The position is remembered last, because isMapMoved compares with where the map came to rest.
void ShopScene::showDiningRoom(float scale) {
  map()->setScale(scale);
  bringToMiddle(*map(), map()->toScreen(getFloorMiddle()));
  m_opened = map()->position();
}

bool ShopScene::isMapMoved() const {
  return map()->position() != m_opened;
}

void ShopScene::deleteCharacterInfo() {
  deletePopup();
}

// --- Touches ---

void ShopScene::touchesBegan(std::span<const engine::Touch> touches) {
  if (touches.empty()) return;
  const engine::Touch& touch = touches.front();
  setScaledTouchPoint(touch.position);
  if (modeTakes(*restaurant, touch, Mode::BEGAN)) return;
  if (touch.id == 0) {
    // Only the first finger closes popups and presses things. A later one goes on to the map,
    // which needs it for zooming.
    deleteCharacterInfo();
    if (offerPress(touch)) return;
  }
  map()->beginTouch(touches);
}

void ShopScene::touchesMoved(std::span<const engine::Touch> touches) {
  if (touches.empty()) return;
  const engine::Touch& touch = touches.front();
  setScaledTouchPoint(touch.position);
  if (modeTakes(*restaurant, touch, Mode::MOVED)) return;
  // dropTouch clears m_touched, so the same event goes on to the map below and the pinch starts
  // without a delay.
  if (m_touched && isPinch(touches)) dropTouch();
  if (m_touched && m_touched->shopTouchMoved(touch)) return;
  // A thing that refuses a move loses the press for good: the finger pans the map from here on,
  // and the thing doesn't hear of the end.
  m_touched = nullptr;
  map()->moveTouch(touches);
}

void ShopScene::touchesEnded(std::span<const engine::Touch> touches) {
  if (touches.empty()) return;
  const engine::Touch& touch = touches.front();
  setScaledTouchPoint(touch.position);
  if (modeTakes(*restaurant, touch, Mode::ENDED)) return map()->endTouch();
  if (m_touched && touch.id == 0) {
    // Cleared before the call, so that whatever the thing sets off can't reach it again through
    // m_touched.
    IMapTouch* touched = std::exchange(m_touched, nullptr);
    if (touched->shopTouchEnded(touch)) return;
  }
  map()->endTouch();
}

void ShopScene::touchesLost(std::span<const engine::Touch> touches) {
  // The mode's answer doesn't matter here, since the press on the map is dropped in either case.
  modeTakes(*restaurant, touches.front(), Mode::LOST);
  dropTouch();
}

void ShopScene::dropTouch() {
  engine::Touch tooFar;  // for a tap
  tooFar.position = {1e6F, 1e6F};
  // The thing hears of a move far away and not of an end, so what it does when a press ends isn't
  // set off.
  if (m_touched) m_touched->shopTouchMoved(tooFar);
  m_touched = nullptr;
  map()->endTouch();
}

// What a bubble stands beside stays there.
void ShopScene::wheelTurned(engine::Vec2 pointer, float notches) {
  if (!std::ranges::any_of(openPopups(), standsBesideSomething)) map()->wheelTurned(pointer, notches);
}

void ShopScene::setScaledTouchPoint(engine::Vec2 finger) {
  m_touchPoint = map()->fromScreen(finger);
}

// What stands in front is asked first, and what lies on the floor or hangs on the walls last. Then the finger
// may mean a pile of trash beside it, which the free ground leaves to it.
bool ShopScene::offerPress(const engine::Touch& touch) {
  const Mode* mode = restaurant->mode();
  const auto takes = [&](IMapTouch* thing) {
    // shopTouchBegan comes last, so a thing that the scene or the mode doesn't admit never hears
    // of the press.
    if (!thing || !admits(*thing) || (mode && !mode->admits(*thing)) || !thing->shopTouchBegan(touch))
      return false;
    m_touched = thing;
    return true;
  };
  const auto anyTakes = [&](const auto& placed) {
    return std::ranges::any_of(placed, [&](const auto& thing) { return takes(thing); });
  };
  const Shop& floor = *getShop();
  if (anyTakes(floor.togoTableList)) return true;
  const auto* takeout = floor.thing<TakeoutGuests>();
  for (int x = 0; x < floor.sizeH; ++x) {
    // On a floor of 2 x 2 the tiles are asked in the order (0,1), (0,0), (1,1), (1,0).
    for (int y = floor.sizeV - 1; y >= 0; --y) {
      engine::Node* placed = floor.getTouchMap(x, y);
      const auto* pile = dynamic_cast<const Treasure*>(placed);
      // A pile counts here only when the finger is right on it. Something placed that can't be
      // touched casts to null, which takes() refuses.
      if ((!pile || pile->isUnderFinger()) && takes(dynamic_cast<IMapTouch*>(placed))) return true;
      const auto takesHere = [&](const auto& person) {
        return person->tileX == x && person->tileY == y && takes(person);
      };
      const auto anyHere = [&](const auto& people) { return std::ranges::any_of(people, takesHere); };
      if (anyHere(floor.serverList) || (floor.manager && takesHere(floor.manager)) ||
          (takeout && anyHere(takeout->guests())))
        return true;
      for (const auto& house : floor.petHouseList) {
        if (house->pet->tileX == x && house->pet->tileY == y && takes(house->pet)) return true;
      }
    }
  }
  if (anyTakes(floor.wallAccList) || anyTakes(floor.floorTileList) || anyTakes(floor.outerWallAccList))
    return true;
  // A copy is sorted, so that the shop's own list keeps its order. lower_bound then finds the
  // first thing at GROUND or above, and the treasures are asked between the two parts.
  std::vector<MapThing*> around(things.begin(), things.end());
  std::ranges::sort(around, {}, &MapThing::touchOrder);
  const auto ground = std::ranges::lower_bound(around, TouchOrder::GROUND, {}, &MapThing::touchOrder);
  return anyTakes(std::ranges::subrange(around.begin(), ground)) || anyTakes(floor.treasureList) ||
         anyTakes(std::ranges::subrange(ground, around.end()));
}

// --- The mood of the place ---

void ShopScene::startSnow() {
  constexpr int winter = 3;
  const Option& option = *m_kelpmoor->option;
  // A second call while it snows changes nothing.
  if (m_snow || option.season != winter || option.snow != 1) return;
  const float width = static_cast<float>(Kelpmoor::SCREEN_WIDTH / 2);
  engine::ParticleRules rules;
  rules.most = 500;
  rules.perSecond = 10;
  rules.life = {20, 2};
  rules.startSize = {25, 15};
  rules.gravity = {-10, -40};
  rules.positionSpread = {width + 50, 0};
  rules.removeWhenFinished = true;
  auto* snow = engine::create<engine::Particles>("snow.png", rules);
  if (!snow) return;
  snow->setPosition(width, static_cast<float>(Kelpmoor::SCREEN_HEIGHT + 10));
  constexpr int besideMap = 10;
  addChild(snow, besideMap);
  m_snow = snow;
}

void ShopScene::stopSnow() {
  if (m_snow) m_snow->removeFromParent();
  // With this cleared, startSnow can begin again.
  m_snow = nullptr;
}
