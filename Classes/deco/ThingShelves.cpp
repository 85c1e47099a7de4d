/*
 * Lays out the tabs and shelves for things the player owns and turns an owned record into an item
 * that can be drawn or placed. The owner of the struct supplies the functions that list a kind's
 * entries and tell whether it has new ones; the floor being shown decides which shelves the last
 * tab gets.
 */
#include "deco/ThingShelves.h"

#include <algorithm>

#include "common/Text.h"
#include "deco/InteriorInfo.h"
#include "shop/Restaurant.h"

std::vector<DecoTab> ThingShelves::tabs() const {
  const bool isCafe = shownRestaurant()->shownFloor == 1;
  std::vector<std::pair<DecoKind, const char*>> around{{FENCE, "03_01"}};
  if (isCafe) {
    // Floor 1 has these shelves whatever `hasScenery` says, since that is only looked at for the
    // other floors.
    around.insert(around.end(),
                  {{BACKGROUND, "03_06"}, {DOOR, "03_07"}, {OUTER_WALL, "02_06"}, {OUTER_WALL_ACC, "03_05"}});
  } else if (hasScenery) {
    around.emplace_back(BACKGROUND, "03_02");
  }
  std::vector<DecoTab> tabs{
      tab(tr("주방용품", "Kitchenware"), {{FOOD_TABLE, "01_02"}, {CLEANER, "01_01"}, {TOGO_TABLE, "01_10"}}),
      tab(tr("인테리어", "Interior"), {{CHAIR, "02_00"},
                                       {TABLE, "02_01"},
                                       {FLOOR_ACC, "02_02"},
                                       {FLOOR_TILE, "02_03"},
                                       {WALL_ACC, "02_04"},
                                       {FLOOR, "02_05"},
                                       {WALL, "02_06"}}),
      tab(isCafe       ? tr("펜스 / 익스테리어", "Fence / Exterior")
          : hasScenery ? tr("펜스 / 배경", "Fence / Scenery")
                       : tr("펜스", "Fence"),
          around)};
  tabs.back().opensAtFirst = true;
  return tabs;
}

// Each shelf keeps its own copy of `entries`, so it can be asked after this struct is gone.
// `isNew` is asked right here instead: the marks show the state at building time, and a tab is new
// as soon as one of its shelves is.
DecoTab ThingShelves::tab(const char* caption, std::vector<std::pair<DecoKind, const char*>> shelves) const {
  DecoTab tab{.caption = caption, .shelves = {}};
  for (const auto& [kind, icon] : shelves)
    tab.shelves.push_back({.picture = std::string("ui/02DECO/DECO_icon") + icon + ".png",
                           .entries = [entries = entries, kind = kind] { return entries(kind); },
                           .isNew = isNew(kind)});
  tab.isNew = std::ranges::any_of(tab.shelves, &DecoShelf::isNew);
  return tab;
}

engine::Ref<ItemInfo> itemOf(const InteriorInfo& owned) {
  engine::Ref<ItemInfo> item =
      engine::make<ItemInfo>(shownRestaurant()->shownFloor, DecoKind{owned.group, owned.category}, owned.id);
  item->grade = owned.grade;
  return item;
}
