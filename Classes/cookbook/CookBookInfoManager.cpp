/*
 * Fills a list of books for each floor from that floor's XML file, then answers lookups on them.
 * Loading makes the books first and afterwards puts each recipe into the book of its category, in
 * file order. A lookup finds the book by category and then asks it for a place or an id, with null
 * passed on from either step. The star counts read the grades kept in these same recipes, so
 * calling Init again starts them afresh.
 */
#include "cookbook/CookBookInfoManager.h"

#include "common/Text.h"

#include <algorithm>
#include <pugixml.hpp>
#include <sstream>

#include "Kelpmoor.h"
#include "common/QtUtil.h"

namespace {

struct Source {
  const char* file;
  std::vector<int> categories;  // in the order of the books
};

// By floor.
const std::array<Source, 2> SOURCES{{
    {"info/cook/food_info.xml", {0, 1, 2, 3, 4, 5, 6, 7, 8, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22}},
    {"info/cook/food_info2.xml", {0, 1, 2, 3, 4, 5}},
}};

// An attribute that the node lacks reads as 0, or as an empty text.
FoodInfo* readRecipe(const pugi::xml_node& node, int floor) {
  const auto number = [&node](const char* name) { return node.attribute(name).as_int(); };
  auto* recipe = engine::make<FoodInfo>();
  recipe->floor = floor;
  recipe->category = number("category");
  recipe->id = number("foodId");
  // Only the restaurant's recipes have an idx of their own; in the cafe the id serves, so foodId 7
  // gives idx 7.
  recipe->idx = floor == 0 ? number("idx") : recipe->id;
  recipe->level = number("level");
  recipe->coupon = number("coupon");
  recipe->version = number("version");
  recipe->cost = number("gold");
  recipe->price = number("price");
  recipe->sec = number("sec");
  recipe->quantity = number("quantity");
  recipe->name = node.attribute("name").value();
  recipe->name2 = node.attribute("name2").value();
  recipe->file = node.attribute("file").value();
  for (const pugi::xml_node& ingredient : node.children("ingredient")) {
    recipe->ingredients.push_back({ingredient.attribute("ca").as_int(), ingredient.attribute("food").as_int(),
                                   ingredient.attribute("cnt").as_int()});
  }
  return recipe;
}

}  // namespace

// The index is a place in the list, not an id. Negative ones and those past the end give null.
FoodInfo* CookBookInfo::getFoodInfo(int index) const {
  return index >= 0 && index < static_cast<int>(recipes.size()) ? recipes[index].get() : nullptr;
}

// Searches from the front, so the first recipe would win if two had the same id.
FoodInfo* CookBookInfo::getFoodInfoById(int foodId) const {
  const auto found = std::ranges::find(recipes, foodId, [](const auto& recipe) { return recipe->id; });
  return found == recipes.end() ? nullptr : found->get();
}

void CookBookInfoManager::Init() {
  for (int floor = 0; floor < static_cast<int>(m_books.size()); ++floor) load(floor);
}

// A floor other than 0 or 1 throws at SOURCES, before m_books is indexed unchecked.
void CookBookInfoManager::load(int floor) {
  const Source& source = SOURCES.at(floor);
  m_books[floor].clear();
  // The books must exist before the recipes are read, since getCookBookInfo finds only what is
  // already in the list. They also stay, empty, when the file can't be parsed.
  for (const int category : source.categories)
    m_books[floor].emplace_back(engine::make<CookBookInfo>(category));
  pugi::xml_document document;
  if (!document.load_string(QtUtil::getStringFromFile(source.file).c_str())) return;
  for (const pugi::xml_node& node : document.child("foodInfo").children("food")) {
    const engine::Ref<FoodInfo> recipe = readRecipe(node, floor);
    // The way back from a recipe to its manager; a locked cell counts the chef's stars through it.
    recipe->books = this;
    // A recipe whose category isn't listed in SOURCES for this floor goes into no book.
    if (CookBookInfo* book = getCookBookInfo(recipe->category, floor)) book->addFoodInfo(recipe);
  }
}

CookBookInfo* CookBookInfoManager::getCookBookInfo(int category, int floor) const {
  const auto found =
      std::ranges::find(m_books.at(floor), category, [](const auto& book) { return book->category; });
  return found == m_books[floor].end() ? nullptr : found->get();
}

FoodInfo* CookBookInfoManager::getFoodInfo(int category, int index, int floor) const {
  const CookBookInfo* book = getCookBookInfo(category, floor);
  return book ? book->getFoodInfo(index) : nullptr;
}

FoodInfo* CookBookInfoManager::getFoodInfoById(int category, int foodId, int floor) const {
  const CookBookInfo* book = getCookBookInfo(category, floor);
  return book ? book->getFoodInfoById(foodId) : nullptr;
}

// Goes by place in the restaurant's book, from 0 up to but not including MASTER_RECIPE_ID. Recipes
// that aren't open add nothing whatever their grade, and places beyond a short book are skipped.
int CookBookInfoManager::getMasterStars(int category) const {
  int stars = 0;
  for (int index = 0; index < MASTER_RECIPE_ID; ++index) {
    const FoodInfo* recipe = getFoodInfo(category, index, 0);
    if (recipe && recipe->isOpen()) stars += recipe->grade;
  }
  return stars;
}

// Each comparison adds 1 or 0, over all books of the floor.
int CookBookInfoManager::getMasteredCnt(int floor) const {
  int mastered = 0;
  for (const auto& book : m_books.at(floor)) {
    for (const auto& recipe : book->recipes) mastered += recipe->grade == MASTER_GRADE;
  }
  return mastered;
}

// A plate without side dishes gives just the empty pair, "<f>\n</f>\n".
std::string CookBookInfoManager::foodDecoInfoToXml2(const FoodInfo* recipe) {
  std::ostringstream text;
  text << "<f>\n";
  for (const auto& dish : recipe->sideDishes) {
    text << "\t<o a='" << dish->category << "' b='" << dish->subCategory << "' i='" << dish->id << "' x='"
         << dish->x << "' y='" << dish->y << "' f='" << (dish->flipped ? 1 : 0) << "' r='" << dish->scale
         << "' t='" << dish->rotation << "'/>\n";
  }
  text << "</f>\n";
  return text.str();
}

// The category must be 0 to 8, as it indexes the table directly; 2 gives "Green".
const char* CookBookInfoManager::getCouponColor(int category) {
  static constexpr const char* names[][2] = {
      {"흰색", "White"},  {"노란색", "Yellow"}, {"녹색", "Green"},
      {"파란색", "Blue"}, {"보라색", "Purple"}, {"하늘색", "Skyblue"},
      {"분홍색", "Pink"}, {"갈색", "Brown"},    {"오렌지", "Orange"},
  };
  return tr(names[category][0], names[category][1]);
}
