#pragma once

#include <array>
#include <string>
#include <vector>

#include "cookbook/FoodInfo.h"

// The recipes of one chef, or of one season.
class CookBookInfo : public engine::Object {
 public:
  explicit CookBookInfo(int number) : category(number) {}
  // None outside the book.
  FoodInfo* getFoodInfo(int index) const;
  FoodInfo* getFoodInfoById(int foodId) const;
  void addFoodInfo(FoodInfo* recipe) { recipes.emplace_back(recipe); }

  const int category;
  std::vector<engine::Ref<FoodInfo>> recipes;
};

// The kitchen's recipes with what a player has made of them. The player has one of these, and during a visit
// the friend.
//
// A floor is 0 (the restaurant) or 1 (the cafe above it). Lookups give none when nothing fits.
class CookBookInfoManager : public engine::Object {
 public:
  CookBookInfoManager() { Init(); }
  // Reads the recipes, with no progress. A book that isn't in the data files is there, and empty.
  void Init();

  CookBookInfo* getCookBookInfo(int category, int floor) const;
  FoodInfo* getFoodInfo(int category, int index, int floor) const;
  FoodInfo* getFoodInfoById(int category, int foodId, int floor) const;
  int getCookBookCnt(int floor) const { return static_cast<int>(m_books.at(floor).size()); }
  const std::vector<engine::Ref<CookBookInfo>>& getCookBooks(int floor) const { return m_books.at(floor); }

  // Where their dishes are cooked; none while that isn't open.
  engine::Weak<Restaurant> restaurant;

  // A chef's master recipe opens at so many stars, which are all that the recipes before it can have.
  static constexpr int MASTER_STARS = rules::STARS_FOR_MASTER_RECIPE;
  int getMasterStars(int category) const;
  // Recipes with every star.
  int getMasteredCnt(int floor) const;
  // What the recipe pieces of a line are called.
  static const char* getCouponColor(int category);
  // The side dishes on that recipe's plate, as the server keeps them.
  static std::string foodDecoInfoToXml2(const FoodInfo* recipe);

 private:
  void load(int floor);

  std::array<std::vector<engine::Ref<CookBookInfo>>, 2> m_books;  // by floor
};
