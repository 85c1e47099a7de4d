#include "cookbook/FoodMove.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "engine/node/Layout.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tutorial/TutorialManager.h"

namespace {

// The sides of the screen. A finger so near to one moves the map.
constexpr struct {
  engine::Vec2 way;  // outwards
  float near;
  float rotation;  // of its arrow
} SIDES[] = {{{1, 0}, 150, 0}, {{0, 1}, 100, 270}, {{-1, 0}, 150, 180}, {{0, -1}, 100, 90}};

constexpr float SPEED = 5;  // of the map, a frame
// The dish hangs above the finger, and is over its place when the finger is so far below.
constexpr float BELOW_PLACE = 75;

// How far a point inside a box is from that side of it.
float distance(engine::Vec2 way, engine::Vec2 point, engine::Size box) {
  return way.x + way.y > 0 ? way.x * (box.width - point.x) + way.y * (box.height - point.y)
                           : -(way.x * point.x + way.y * point.y);
}

engine::Size screen() {
  return {static_cast<float>(Kelpmoor::SCREEN_WIDTH), static_cast<float>(Kelpmoor::SCREEN_HEIGHT)};
}

}  // namespace

bool FoodMove::init(OvenDeco* oven, bool drag) {
  const FoodInfo* dish = oven->getFoodInfo(0);
  if (!dish) return false;
  const int portions = oven->getCookingInfo(0)->quantity;
  if (!findTargets(*dish, portions)) {
    tell(tr(
        "{}개의 {}{을} 저장할 수 있는 대용량 진열대가 필요합니다.\n(진열대에는 용량 제한이 있습니다.)",
        "There is no such large capacity food table that can hold {} x {}.\n(A 'food table' has a capacity.)",
        portions, dish->getName()));
    return false;
  }
  m_oven = oven;
  m_drag = drag;
  start();
  if (drag) {
    addArrows();
    oven->foodMoveStart();
  } else {
    askForTap();
  }
  return true;
}

void FoodMove::putOn(FoodTable* table) {
  table->addFood(m_oven);
  m_oven->foodIsMoved();
}

void FoodMove::putInto(FloorAcc* storage) {
  storage->addFood(m_oven);
  m_oven->foodIsMoved();
}

// --- Dragging ---

bool FoodMove::handleTouchEvent(const engine::Touch& touch, Phase phase) {
  if (!m_drag) return FoodPlacing::handleTouchEvent(touch, phase);
  if (phase == ENDED || phase == LOST) {
    if (phase == LOST) choose(nullptr);
    for (const auto& arrow : m_arrows) {
      if (arrow) arrow->removeFromParent();
    }
    m_oven->foodMoveStop();
    if (!place() && phase == ENDED) tellTable();
  } else {
    m_moved = true;
    m_finger = touch.position;
    chooseUnderFinger(belowPlace());
  }
  return true;
}

// A newcomer reads why the dish goes back to its oven, when it was dropped on a table.
void FoodMove::tellTable() const {
  const TutorialManager& tutorial = *m_kelpmoor->tutorialManager;
  if (!tutorial.active) return;
  const auto isUnderDish = [](const auto& table) { return table->touches(belowPlace()); };
  if (std::ranges::none_of(m_oven->getShop()->foodTableList, isUnderDish)) return;
  tell(tutorial.checkTutorial(rules::FILL_STORAGE)
           ? tr("이번 요리는 요리 저장고로 옮겨 주세요.", "This dish is for the food storage.")
           : tr("이 진열대에는 자리가 없습니다.\n(같은 요리만 더 올릴 수 있습니다.)",
                "This food table has no room for it.\n(Only more of the same dish goes on top.)"));
}

void FoodMove::addArrows() {
  for (std::size_t i = 0; i < m_arrows.size(); ++i) {
    engine::Node* arrow = engine::readLayout("ccb/effect/arrowToRight.ccbi");
    if (!arrow) continue;
    constexpr float inside = 50;
    const engine::Vec2 middle{screen().width / 2, screen().height / 2};
    const engine::Vec2 way = SIDES[i].way;
    arrow->setPosition(middle + engine::Vec2{way.x * (middle.x - inside), way.y * (middle.y - inside)});
    arrow->setRotation(SIDES[i].rotation);
    arrow->setVisible(false);
    constexpr int overMap = 11;
    m_oven->getShop()->restaurant->scene()->addChild(arrow, overMap);
    m_arrows[i] = arrow;
  }
}

void FoodMove::process() {
  if (!m_moved) return;
  scroll(*map());
  m_oven->foodMoveTo(m_finger);
  // Also under a finger that rests.
  m_kelpmoor->myShop->setScaledTouchPoint(m_finger);
  chooseUnderFinger(belowPlace());
}

float FoodMove::belowPlace() {
  return BELOW_PLACE / map()->scaleX();
}

void FoodMove::scroll(engine::Node& map) {
  const float scale = map.scaleX();
  for (const auto& side : SIDES) {
    if (distance(side.way, m_finger, screen()) < side.near)
      map.setPosition(map.position() - side.way * (SPEED * scale));
  }
  for (std::size_t i = 0; i < m_arrows.size(); ++i) {
    const engine::Vec2 way = SIDES[i].way;
    const engine::Vec2 corner{way.x > 0 ? screen().width : 0, way.y > 0 ? screen().height : 0};
    // The last part of a unit stays out of sight.
    const bool goesOn = distance(way, map.fromScreen(corner), map.size()) * scale >= 1;
    if (m_arrows[i]) m_arrows[i]->setVisible(goesOn);
  }
}
