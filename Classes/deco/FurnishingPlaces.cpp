#include <algorithm>
#include <cstdlib>

#include "Kelpmoor.h"
#include "cafe/Stair.h"
#include "deco/ChairInfo.h"
#include "deco/Furnishing.h"
#include "deco/NewItem.h"
#include "deco/Shopping.h"
#include "shop/MapView.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/StorageManager.h"
#include "tutorial/TutorialManager.h"

// How a piece from a shop or from the storage gets on the floor, and the next one after it.

namespace {

const StorageManager& storage() {
  return *m_kelpmoor->storageManager;
}

// The middle of what hangs on a wall, in its picture.
constexpr engine::Vec2 ON_WALL{100, 137};

// Where the tutorial has the first chef's oven and the first decoration.
constexpr Tile TUTORIAL_OVEN{5, 4};
constexpr Tile TUTORIAL_ACCESSORY{6, 0};

// There, or as near as there is room for it.
Tile placeForTask(const ItemInfo& entry) {
  Shop& shop = *ownFloor();
  const Tile wanted = entry.kind == OVEN ? TUTORIAL_OVEN : TUTORIAL_ACCESSORY;
  const engine::Ref<ItemInfo> item = newItem(&shop, entry, 0);
  std::optional<Tile> nearest;
  int least = 0;
  for (item->tileY = 0; item->tileY < shop.sizeV; ++item->tileY) {
    for (item->tileX = 0; item->tileX < shop.sizeH; ++item->tileX) {
      const int distance = std::abs(item->tileX - wanted.x) + std::abs(item->tileY - wanted.y);
      if ((nearest && distance >= least) || !item->canInstall()) continue;
      nearest = item->getTile();
      least = distance;
    }
  }
  return nearest.value_or(wanted);
}

// On the first floor, whose edges they follow: the stair beside its right corner, the outer wall before its
// front corner.
Tile placeAround(DecoKind kind) {
  Shop& below = *ownFloor();
  const ItemInfo* entrance = below.getDoorFloorTile();
  if (kind == DOOR && entrance) return entrance->getTile();
  return {kind == BACKGROUND ? below.sizeH - 1 : 0, below.sizeV - 1};
}

bool standsAlone(const ItemInfo& item) {
  return item.isCovering() || item.kind == FOOD_TABLE;
}

}  // namespace

void Furnishing::place(const ItemInfo& entry, int grade) {
  Restaurant& restaurant = *ownRestaurant();
  if (!restaurant.mode<Furnishing>() && !restaurant.enter<Furnishing>()) return;
  auto& furnishing = *restaurant.mode<Furnishing>();
  const std::optional<Tile> at = furnishing.placeFor(entry);
  // The map comes to everything that doesn't continue a row.
  if (!at || entry.isCovering()) furnishing.m_last = nullptr;
  furnishing.placeNew(entry, grade, at);
}

DecoSelection::Place Furnishing::placeOf(const ItemInfo& item) {
  const Restaurant* own = ownRestaurant();
  const auto* furnishing = own ? own->mode<Furnishing>() : nullptr;
  if (furnishing && furnishing->selected() == &item) return furnishing->m_selection->getPlace();
  return {item.getTile(), item.direction};
}

std::optional<Tile> Furnishing::placeFor(const ItemInfo& entry) const {
  if (entry.isTutorialTask()) return placeForTask(entry);
  if (entry.kind == FENCE) return Tile{0, floor().sizeV - 1};
  if (entry.isAroundCafe()) return placeAround(entry.kind);
  return m_spot && m_spot->kind == entry.kind ? std::optional(m_spot->tile) : std::nullopt;
}

void Furnishing::placeNew(const ItemInfo& entry, int grade, std::optional<Tile> at) {
  Shop& shop = floor();
  const engine::Ref<ItemInfo> item = newItem(&shop, entry, grade);
  setTileMode(item->kind == FLOOR_TILE);
  if (item->kind == WALL_ACC || item->kind == WALL) {
    item->tileX = at ? at->x : shop.sizeH - 1;
  } else if (item->kind == OUTER_WALL_ACC) {
    item->tileX = at ? at->x : ownFloor()->sizeV - 1;
  } else {
    const Tile tile = at.value_or(Tile{shop.sizeH / 2, shop.sizeV / 2});
    item->tileX = tile.x;
    item->tileY = tile.y;
  }
  if (!item->isCovering()) item->drawItem(&shop);
  if (auto* chair = dynamic_cast<ChairInfo*>(item.get())) chair->setDirection();
  // Along the outer wall it stands beside the last one, in sight.
  if (!m_last && !(at && item->kind == OUTER_WALL_ACC)) showPlace(*item);
  m_isNew = true;
  m_selection = engine::make<DecoSelection>(
      item, true, engine::Callback<DecoSelection::Deed>(this, &Furnishing::selectionDone));
  keepInReach();
  if (!item->isCovering()) shop.setDecoOpacity(m_tileMode ? 32 : 128, item);
  // The scenery has no place to look for.
  if (item->kind == BACKGROUND && item->floor == 0) m_selection->install();
}

// The map comes to it.
void Furnishing::showPlace(const ItemInfo& item) const {
  const Shop& shop = floor();
  engine::Layer& map = *ownFloor()->shopLayer();
  const float left = static_cast<float>((Kelpmoor::SCREEN_WIDTH - Kelpmoor::SHOP_WIDTH) / 2);
  const float up = static_cast<float>(Shop::FLOOR_HEIGHT * item.floor);
  map.setScale(1);
  // These are corners of the map in its full size. A long window shows it larger, about the same middle.
  const auto moveTo = [&map](engine::Vec2 corner) {
    const engine::Vec2 middle{static_cast<float>(Kelpmoor::SCREEN_WIDTH / 2),
                              static_cast<float>(Kelpmoor::SCREEN_HEIGHT / 2)};
    map.setPosition(middle + (corner - middle) * map.scaleX());
  };
  if (item.kind == BACKGROUND && item.floor == 1) return ownFloor()->thing<Stair>()->bringIntoView();
  if (item.kind == FENCE || item.kind == BACKGROUND) return moveTo({left, -728 - up});
  if (item.kind == OUTER_WALL) return moveTo({left, -856});
  if (item.kind == WALL_ACC || item.kind == OUTER_WALL_ACC)
    return bringToMiddle(map, item.shownPicture()->toScreen(ON_WALL));
  constexpr engine::Vec2 lower{0, 128};
  const engine::Vec2 tile = item.kind == DOOR ? ownFloor()->getTileXY(item.tileX, item.tileY) - lower
                                              : shop.getTileXY(item.tileX, item.tileY);
  moveTo({static_cast<float>(Kelpmoor::SCREEN_WIDTH / 2) - tile.x - Shop::TILE_WIDTH,
          static_cast<float>(Kelpmoor::SCREEN_HEIGHT / 2) - tile.y + Shop::TILE_HEIGHT - up});
}

// While the storage holds more of them or the shop sells more, the next one stands ready beside the last.
void Furnishing::offerNext(ItemInfo& placed) {
  const bool isStored = !standsAlone(placed) && storage().getCnt(placed.kind, placed.itemId) > 0;
  if (m_kelpmoor->tutorialManager->checkTutorial(rules::BUY_DECORATION)) return;
  if (isStored || (placed.canBuyOneMore() && placed.checkLevel2())) placeAnother(placed);
}

void Furnishing::placeAnother(ItemInfo& like) {
  const Tile next = like.getBuyOneMorePoint(m_last);
  const int grade =
      storage().getCnt(like.kind, like.itemId, like.grade) > 0 ? like.grade : std::max(like.getMaxGrade(), 0);
  m_last = &like;
  placeNew(like, grade, next);
}
