/*
 * Lets the player choose where a dish goes, by darkening the map and lifting the possible targets
 * above the shade. findTargets has to run first, since start, the tutorial's hand and the search
 * under the finger work on the list it fills. Touches mark a target in m_chosen, and letting go
 * passes it to putOn or putInto, which the derived class supplies. Exit undoes the shade and puts
 * the pictures back, before the dish is moved.
 */
#include "deco/FoodPlacing.h"

#include <algorithm>
#include <cmath>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "engine/Host.h"
#include "engine/node/Layout.h"
#include "foodStorage/FoodStorageManager.h"
#include "shop/MapView.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"
#include "tutorial/TutorialManager.h"

namespace {

constexpr int Z_SHADE = 1381;  // above all that stands on either floor
constexpr engine::ColorAlpha DARK{engine::BLACK, 127};
constexpr float CHOSEN_SCALE = 1.1F;
constexpr engine::Vec2 ON_PICTURE{100, 58};  // the middle of what stands there

bool lookTables(const FoodTable& table, const FoodInfo& dish, int portions) {
  // The tutorial's second dish goes into the food storage.
  if (m_kelpmoor->tutorialManager->checkTutorial(rules::FILL_STORAGE)) return false;
  const FoodInfo* there = table.food;
  // An empty table needs room for the full amount. Otherwise the dish must be the same in category
  // and id: a table for 10 that holds 7 takes 3 more, but not 4.
  if (!there) return table.getCapacity() >= portions;
  return there->category == dish.category && there->id == dish.id &&
         table.getCapacity() - there->quantity >= portions;
}

// A finger that has gone so far to a side has panned the map.
bool isPanning(const engine::Touch& touch) {
  constexpr float tooFar = 10;
  const engine::Vec2 way = touch.position - touch.start;
  return std::abs(way.x) >= tooFar || std::abs(way.y) >= tooFar;
}

// Moves a picture into the light or back, where it keeps its place and its order.
void lift(const ItemInfo& item, engine::Node* layer, int height) {
  engine::Node* picture = item.shownPicture();
  // A picture already in that layer is left alone, so a second call can't shift its height twice.
  if (!picture || !layer || picture->parent() == layer) return;
  layer->addChild(picture);
  picture->setY(picture->y() + static_cast<float>(height));
}

void drawCapacity(ItemInfo* item, bool show) {
  if (auto* table = dynamic_cast<FoodTable*>(item)) table->drawCapacity(show);
}

}  // namespace

FoodPlacing::FoodPlacing() = default;
FoodPlacing::~FoodPlacing() = default;

// --- What can take the dish ---

bool FoodPlacing::findTargets(const FoodInfo& dish, int portions, const ItemInfo* own) {
  const Shop* floor = ownRestaurant()->shown();
  for (const auto& table : floor->foodTableList) {
    // The item that the dish comes from is left out, so it can't be its own target.
    if (table != own && lookTables(*table, dish, portions)) m_targets.emplace_back(table);
  }
  FloorAcc* storage = floor->foodStorage;
  if (storage && storage != own && m_kelpmoor->foodStorageManager->checkSlot(&dish, portions, dish.floor)) {
    m_targets.emplace_back(storage);
  }
  // Where two overlap, the one in front takes the touch.
  std::ranges::sort(m_targets, {}, [](const auto& item) { return std::pair(item->tileX, -item->tileY); });
  return !m_targets.empty();
}

HandPlace FoodPlacing::taught() {
  // Only valid after findTargets has returned true, as the list must not be empty.
  return {m_targets.front()->shownPicture(), ON_PICTURE};
}

void FoodPlacing::tellNoPlace(const FoodInfo& dish) {
  tell(tr("{}{을} 진열할 수 있는 진열대가 필요합니다.\n(진열대에는 용량 제한이 있습니다.)",
          "There is no food table that can hold {}.\n(A food table has a capacity.)", dish.getName()));
}

engine::Node* FoodPlacing::map() {
  return ownFloor()->shopLayer();
}

void FoodPlacing::start() {
  auto* shade =
      engine::create<engine::ColorLayer>(DARK, engine::Size{Kelpmoor::SHOP_WIDTH, Kelpmoor::SHOP_HEIGHT});
  map()->addChild(shade, Z_SHADE);
  m_shade = shade;
  for (const auto& target : m_targets) {
    // The shade covers both floors, so a picture from floor 1 is raised by one FLOOR_HEIGHT to
    // stay where it was seen; restoreTables takes the same amount off again.
    lift(*target, shade, target->floor * Shop::FLOOR_HEIGHT);
    drawCapacity(target, true);
  }
}

// In a large restaurant all of them may be far from the dish.
void FoodPlacing::showNearest() const {
  const engine::Size screen = engine::host().visibleSize();
  const engine::Vec2 middle{screen.width / 2, screen.height / 2};
  // The menus are away: only the bar at the bottom lies over the map.
  const engine::Rect view{50, 100, screen.width - 100, screen.height - 140};
  std::vector<engine::Vec2> places;
  for (const auto& target : m_targets) {
    if (const engine::Node* picture = target->shownPicture()) places.push_back(picture->toScreen(ON_PICTURE));
  }
  // One target in view is enough to leave the map where it is. Otherwise the one closest to the
  // middle of the screen is brought there.
  if (places.empty() || std::ranges::any_of(places, [&](engine::Vec2 place) { return view.contains(place); }))
    return;
  bringToMiddle(*map(),
                std::ranges::min(places, {}, [&](engine::Vec2 place) { return (place - middle).length(); }));
}

void FoodPlacing::askForTap() {
  hideBalloons();
  showNearest();
  engine::Node* bar =
      engine::readLayout("ccb/foodStorage/mainUI_foodStorage.ccbi",
                         engine::Bindings().selector("foodStorageBackClicked", this, &FoodPlacing::cancel));
  if (!bar) return;
  constexpr int overMap = 11;
  engine::layOut(bar, engine::host().visibleSize());
  frontScreen()->addChild(bar, overMap);
  m_bar = bar;
}

void FoodPlacing::restoreTables() const {
  for (const auto& target : m_targets) {
    lift(*target, target->getShop()->shopLayer(), -target->floor * Shop::FLOOR_HEIGHT);
    drawCapacity(target, false);
  }
}

void FoodPlacing::Exit() {
  // Done while the targets are still lifted, so that the chosen one gets its normal size back.
  choose(nullptr);
  if (m_bar) m_bar->removeFromParent();
  // Must come before the shade is removed: the lifted pictures are its children and would go with
  // it.
  restoreTables();
  if (m_shade) m_shade->removeFromParent();
  leave();
}

// --- Touches ---

void FoodPlacing::choose(ItemInfo* target) {
  // Called again and again as the finger moves, so an unchanged choice returns at once. Null
  // clears the choice.
  if (target == m_chosen) return;
  if (m_chosen) m_chosen->setDecoScale(1);
  if (target) target->setDecoScale(CHOSEN_SCALE);
  m_chosen = target;
}

void FoodPlacing::chooseUnderFinger(float below) {
  // The first match wins, which is why the list is sorted by rising tileX and, within that,
  // falling tileY: (2, 4) is tried before (2, 1), and that before (3, 2).
  const auto found = std::ranges::find_if(m_targets, [&](const auto& item) { return item->touches(below); });
  choose(found == m_targets.end() ? nullptr : found->get());
}

// What is painted there, else what is near enough: nothing else can be meant.
void FoodPlacing::chooseTapped() {
  constexpr float near = 10;
  // The exact hit goes first. With the margin from the start, a neighbour earlier in the list
  // could take a tap that lies right on another target.
  chooseUnderFinger(0);
  if (!m_chosen) chooseUnderFinger(near);
}

bool FoodPlacing::place() {
  // Kept in a local, because Exit clears m_chosen.
  ItemInfo* target = m_chosen;
  Exit();
  if (!target) return false;
  if (auto* table = dynamic_cast<FoodTable*>(target)) {
    putOn(table);
  } else {
    // The cast holds because findTargets adds nothing but tables and the food storage.
    putInto(static_cast<FloorAcc*>(target));
  }
  m_kelpmoor->qtUtil->playEffect("food_move");
  return true;
}

bool FoodPlacing::handleTouchEvent(const engine::Touch& touch, Phase phase) {
  if (phase == BEGAN) {
    m_press.begin(touch.position);
    chooseTapped();
  } else if (phase == MOVED) {
    // Once m_press no longer follows the finger, the touch doesn't count as a tap, and the marked
    // target is let go.
    if (!m_press.follow(touch.position)) choose(nullptr);
  } else if (phase == LOST) {
    choose(nullptr);
  } else if (m_chosen || !isPanning(touch)) {
    return place();
  }
  return false;
}
