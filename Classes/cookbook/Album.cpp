/*
 * Shows the recipes of a restaurant in a list of pages, one chapter at a time. open does the main
 * work: it chooses the tab, gathers its recipes and reloads the list at the offset kept for it.
 * Tab and offsets live in the restaurant's albumPlace, so they outlast the album. The restaurant
 * is hidden while the album is open, and closeClicked shows it again.
 */
#include "cookbook/Album.h"

#include <algorithm>
#include <array>
#include <utility>

#include "Kelpmoor.h"
#include "common/Text.h"
#include "cookbook/AlbumItem.h"
#include "cookbook/CookBookInfoManager.h"
#include "rules/SeasonalRecipes.h"
#include "shop/Restaurant.h"
#include "user/UserManager.h"

namespace {

// `pages` is both the total in the caption and the length of the list.
struct Chapter {
  const char* korean;
  const char* english;
  int pages;
};
// By RecipeKind.
constexpr std::array<Chapter, 3> CHAPTERS{{
    {"1층 ({}/{})", "1st floor ({}/{})", 90},
    {"2층 ({}/{})", "2nd floor ({}/{})", 48},
    {"이벤트 레시피 ({}/{})", "event recipe ({}/{})", 60},
}};

// The sets of the seasons, this month's first.
std::vector<int> seasonalCategories() {
  std::vector<int> categories;
  const int month = player().month;
  for (int later = 0; later < rules::SEASONAL_SETS; ++later) {
    // The months run on from this one and wrap around: with 12 sets, November asks for 11, 12, 1,
    // 2 and so on. Each must be in SEASONAL_MONTHS, since its place there gives the category.
    const auto* set =
        std::ranges::find(rules::SEASONAL_MONTHS, (month - 1 + later) % rules::SEASONAL_SETS + 1);
    categories.push_back(FIRST_SEASONAL_CATEGORY + static_cast<int>(set - rules::SEASONAL_MONTHS));
  }
  return categories;
}

std::vector<engine::Ref<FoodInfo>> recipesOf(const CookBookInfoManager& books, int kind) {
  // The seasonal recipes are kept with those of floor 0.
  const int floor = kind == CAFE_RECIPES ? 1 : 0;
  std::vector<int> categories;
  if (kind == SEASONAL_RECIPES) {
    categories = seasonalCategories();
  } else {
    const int chefs = kind == CAFE_RECIPES ? books.getCookBookCnt(floor) : RECIPE_LINES;
    for (int chef = 0; chef < chefs; ++chef) categories.push_back(chef);
  }
  std::vector<engine::Ref<FoodInfo>> recipes;
  for (const int category : categories) {
    const auto& book = books.getCookBookInfo(category, floor)->recipes;
    recipes.insert(recipes.end(), book.begin(), book.end());
  }
  return recipes;
}

}  // namespace

Album::Album() = default;

Album::~Album() {
  if (m_kelpmoor) m_kelpmoor->removeUnusedTextures();
}

bool Album::init() {
  if (!read("ccb/album/album.ccbi", scrollBindings())) return false;
  m_restaurant = shownRestaurant();
  std::vector<engine::Button*> tabs;
  for (int i = 0; i < std::ssize(CHAPTERS); ++i)
    tabs.push_back(button("btnCategory" + std::to_string(i + 1)));
  m_tabs = engine::make<Tabs>(tabs, engine::Callback<int>(this, &Album::categoryClicked));
  m_list = engine::create<QtList>(this, node("layerList")->size());
  m_list->setDelegate(this);
  m_list->setTouchPriority(-1);
  node("layerList")->addChild(m_list);
  // Needs the tabs, the list and the restaurant, so it comes after them.
  open(m_restaurant->albumPlace.tab);
  m_restaurant->show(false);
  process();
  return true;
}

// A chef who has been trained may have learned another recipe.
void Album::process() {
  std::array<int, CHAPTERS.size()> open{};
  for (int i = 0; i < std::ssize(open); ++i) open[i] = m_kelpmoor->userManager->getOpenRecipe(i);
  // Stores the new counts and compares the old ones with them. Pages out of sight need no
  // redrawing, because cellAt draws them when they come.
  if (std::exchange(m_open, open) == open) return;
  for (int i = 0; i < std::ssize(open); ++i)
    label("labelCategory" + std::to_string(i + 1))
        ->setText(tr(CHAPTERS[i].korean, CHAPTERS[i].english, open[i], CHAPTERS[i].pages));
  for (const AlbumItem* page : cardsInSight<AlbumItem>()) page->drawAlbumItem(*m_recipes[page->index()]);
}

void Album::closeClicked() {
  savePosition();
  m_restaurant->show(true);
  close();
}

// --- Chapters ---

void Album::categoryClicked(int tab) {
  // Before open, since the offset is filed under the tab that is still chosen. When offers change
  // this runs for the same tab, which then reloads where it stood.
  savePosition();
  open(tab);
}

void Album::open(int tab) {
  m_tabs->choose(tab);
  m_restaurant->albumPlace.tab = tab;
  m_recipes = recipesOf(*m_restaurant->recipes, tab);
  reloadList(m_restaurant->albumPlace.offsets[tab]);
}

void Album::savePosition() const {
  m_restaurant->albumPlace.offsets[m_tabs->chosen()] = m_list->offset();
}

// --- Pages ---

int Album::cellCount(engine::ListView*) {
  // The chapter's fixed number, not that of the recipes at hand. With 80 recipes in a chapter of
  // 90, cellAt returns no cell for the last ten.
  return CHAPTERS[m_tabs->chosen()].pages;
}

engine::Size Album::cellSize(engine::ListView*, int) {
  return AlbumItem::SIZE;
}

engine::ListCell* Album::cellAt(engine::ListView* list, int index) {
  if (index >= std::ssize(m_recipes)) return nullptr;
  // A page that has scrolled out is used again; a new one is made only when none is free.
  auto* page = static_cast<AlbumItem*>(list->takeFreeCell());
  if (!page) page = engine::create<AlbumItem>();
  if (page) page->drawAlbumItem(*m_recipes[index]);
  return page;
}
